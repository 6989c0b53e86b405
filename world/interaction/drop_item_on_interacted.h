// Things that drop goods when somebody is busy with them: all at once, or one by one as the work
// goes on.
#pragma once

#include <optional>
#include <vector>

#include "config/currency_amount.h"
#include "engine/enum_names.h"
#include "engine/ref.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/game_lookup.h"
#include "runtime/ecs/component_replaced_system.h"
#include "world/interaction/interacting_processor.h"

namespace economy {
class ICurrencyDropService;
}
namespace engine {
class Transform;
}

namespace world {

enum class EDropItemOnInteractedType : int32_t { ByInteract = 0, ByProgress = 1 };
ENUM_NAMES(EDropItemOnInteractedType, ByInteract, ByProgress)

class DropItemOnInteractedValues {
 public:
  EDropItemOnInteractedType dropType = EDropItemOnInteractedType::ByInteract;
  std::vector<config::CurrencyAmount> currencies;
  // Piles of one currency at most, or 0 for a single one.
  int dropObjects = 0;
  // Where it falls; at the thing itself when empty.
  engine::Ref<engine::Transform> point;
  // The same for ByProgress: from the first to the last.
  std::vector<engine::Ref<engine::Transform>> points;

  std::optional<engine::Vector3> GetDropPointByProgress(float progress) const;
};

class DropItemOnInteractingProcessor final : public AInteractingProcessor {
 public:
  explicit DropItemOnInteractingProcessor(economy::ICurrencyDropService& currencyDropService)
      : _currencyDropService(currencyDropService) {}

 protected:
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.HasTransform() && interactable.HasDropItemOnInteracted();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity&) override;

 private:
  economy::ICurrencyDropService& _currencyDropService;
};

class DropItemByProgressSystem final
    : public ecs::ComponentReplacedReactiveSystem<
          ecs::GameEntity, ecs::InteractableProgressComponent, std::optional<float>> {
 public:
  DropItemByProgressSystem(ecs::GameContext& game,
                           economy::ICurrencyDropService& currencyDropService)
      : ComponentReplacedReactiveSystem(
            game, ecs::GameLookup<ecs::InteractableProgressComponent>::Index()),
        _currencyDropService(currencyDropService) {}

 private:
  std::optional<float> GetValue(
      const ecs::InteractableProgressComponent& component) const override {
    return component.Value;
  }
  void OnReplaced(ecs::GameEntity& entity, const std::optional<float>& last,
                  const std::optional<float>& next) override;

  economy::ICurrencyDropService& _currencyDropService;
};

}  // namespace world
