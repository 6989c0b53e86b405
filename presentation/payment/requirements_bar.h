// A panel over a pay zone that says what is still to pay. It is there while the zone is open.
#pragma once

#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace presentation {

class RequirementsBarEp final : public AObjectEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};

  // With the default values, for the template to change.
  RequirementsBarEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    floatingUi.values = std::make_shared<FloatingUiValues>();
  }
};

class RequirementsBarActivationWithCurrencyDropSystem final
    : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit RequirementsBarActivationWithCurrencyDropSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::CurrencyDropPlace().Added(),
                              ecs::GameMatcher::IgnoreInteracting().AddedOrRemoved()}) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;
};

}  // namespace presentation
