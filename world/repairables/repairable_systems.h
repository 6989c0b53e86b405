// Broken things: whoever stands at one for a while repairs it, and is rewarded once.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"
#include "world/interaction/interacting_processor.h"
#include "world/object_reward.h"

namespace config {
class IRepairableBase;
}

namespace world {

class ILocationViewHolder;

// Decides for each thing by its Complete flag: a finished one is closed to interaction, another
// gets the action that makes it repairable.
class RepairableInitializeSystem final : public ecs::IInitializeSystem {
 public:
  RepairableInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                             const config::IRepairableBase& repairableBase)
      : _game(game), _locationViewHolder(locationViewHolder), _repairableBase(repairableBase) {}
  // Walks the views of the location, so that must be loaded first.
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  // Also decides which views take part, as those with an unknown id are passed over.
  const config::IRepairableBase& _repairableBase;
};

// The time is over.
class RepairableInteractProcessor final : public AInteractingProcessor {
 protected:
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    // OnInteracting sets the ignore flag, so the same thing can't be finished twice.
    return interactable.IsRepairablePresent() && interactable.HasInteractable() &&
           !interactable.IsIgnoreInteracting();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity&) override {
    // This flag is what starts CompleteRepairableSystem; no reward is given here.
    interactable.IsComplete(true);
    interactable.IsRemoveInteract(true);
    interactable.IsIgnoreInteracting(true);
  }
};

// What was repaired before has no action any more, and is not rewarded again.
class CompleteRepairableSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  CompleteRepairableSystem(ecs::GameContext& game, const config::IRepairableBase& repairableBase,
                           economy::ICurrencyService& currencyService,
                           economy::ICurrencyDropService& currencyDropService)
      : ReactiveSystem(game, {ecs::GameMatcher::Complete().Added().InPlay()}),
        _repairableBase(repairableBase),
        _reward(game, currencyService, currencyDropService) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    // OnInteracting leaves the action in place, so a thing finished just now still passes.
    return ReactiveSystem::Filter(entity) && entity.IsRepairablePresent() &&
           entity.HasInteractableAction();
  }
  // Each thing in the batch is paid by its own config. That is looked up without a null check,
  // which rests on Initialize having set up only things that have one.
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  const config::IRepairableBase& _repairableBase;
  ObjectReward _reward;
};

}  // namespace world
