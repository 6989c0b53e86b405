// Make the panels that templates of the world ask for, and end them with their objects.
#pragma once

#include "engine/template.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/core/destroy_with_game_entity_system.h"
#include "runtime/ecs/reactive_system.h"

namespace di {
class Container;
}

namespace presentation {

class FloatingUiRootController;
class FloatingUiView;

// The panel hangs at an offset from the pivot, and belongs to the Game entity with this uid.
ecs::FloatingUiEntity& CreateFloatingUi(ecs::FloatingUiContext& context, core::Uid ownerUid,
                                        const std::string& view, engine::Transform& pivot,
                                        engine::Vector3 offset, int32_t order);

// Runs for Game entities that have been given a FloatingUi component. A component without values
// is passed over. A setting with an unknown template, or on an entity without a transform, ends in
// a log line instead of a panel, and the remaining settings are still handled.
class ConfigureFloatingUiSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ConfigureFloatingUiSystem(ecs::GameContext& game, ecs::FloatingUiContext& floatingUi)
      : ReactiveSystem(game, {ecs::GameMatcher::FloatingUi().Added()}), _floatingUi(floatingUi) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::FloatingUiContext& _floatingUi;
};

// Gives a view to panel entities that have received a template; one that already has a view is
// left alone. Instantiate reads the owner and the template without a check, so both must be on the
// entity when this runs, as they are after CreateFloatingUi.
class InstantiateFloatingUiSystem final : public ecs::ReactiveSystem<ecs::FloatingUiEntity> {
 public:
  InstantiateFloatingUiSystem(ecs::FloatingUiContext& floatingUi, FloatingUiRootController& root,
                              di::Container& container, ecs::GameContext& game)
      : ReactiveSystem(floatingUi, {ecs::FloatingUiMatcher::Template().Added()}),
        _root(root),
        _container(container),
        _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::FloatingUiEntity>& entities) override;
  void Instantiate(ecs::FloatingUiEntity& entity);

  FloatingUiRootController& _root;
  di::Container& _container;
  ecs::GameContext& _game;
};

// The countdown is left to the base; this only says which context it works on. The component type
// and the lookup index must name the same component.
class DestroyAfterSecondsFloatingUiSystem final
    : public core::ADestroyAfterSecondsSystem<ecs::FloatingUiEntity,
                                              ecs::DestroyAfterSecondsComponent> {
 public:
  DestroyAfterSecondsFloatingUiSystem(ecs::FloatingUiContext& floatingUi,
                                      core::ITimeProvider& timeProvider)
      : ADestroyAfterSecondsSystem(floatingUi, timeProvider,
                                   ecs::FloatingUiComponentsLookup::DestroyAfterSeconds) {}
};

// Ends panels together with the Game entity they belong to. The base asks by uid, and the answer
// is a set because one object can have several panels: two entries in its floatings give two
// entities with the same owner uid.
class DestroyFloatingUiSystem final
    : public core::ADestroyMultipleWithGameEntitySystem<ecs::FloatingUiEntity> {
 public:
  DestroyFloatingUiSystem(ecs::GameContext& game, ecs::FloatingUiContext& floatingUi)
      : ADestroyMultipleWithGameEntitySystem(game), _floatingUi(floatingUi) {}

 private:
  ecs::Entities<ecs::FloatingUiEntity> GetDestroyableEntity(core::Uid uid) override {
    return GetEntitiesWithOwner(_floatingUi, uid);
  }

  ecs::FloatingUiContext& _floatingUi;
};

}  // namespace presentation
