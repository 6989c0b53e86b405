/*
 * Reacts when UiViews is added to a Game entity and passes each view to a handler made by the
 * factory for its class. The constructor builds the lookup by type, and Execute uses it for every
 * view. A null view or one without a factory is logged and skipped, and the rest still get their
 * handlers.
 */
#include "runtime/core/ui_view_initialize_system.h"

#include "engine/log.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"

namespace core {

GameUiViewInitializeSystem::GameUiViewInitializeSystem(
    ecs::GameContext& game, std::vector<IEntityViewHandlerFactory*> factories)
    : ReactiveSystem(game, {ecs::GameMatcher::UiViews().Added()}) {
  for (IEntityViewHandlerFactory* factory : factories) {
    const std::type_info& type = factory->ViewType();
    // The first factory for a type stays; a later one is logged and dropped.
    if (_entityViewHandlerFactories.emplace(type, factory).second) continue;
    engine::LogError(engine::Format("[{0}] Cannot add factory for type: {1}",
                                    engine::TypeName(typeid(*this)), engine::TypeName(type)));
  }
}

bool GameUiViewInitializeSystem::Filter(ecs::GameEntity& entity) {
  // The entity may have lost the component or been flagged since the change was collected.
  return entity.HasUiViews() && !entity.IsDestroyed();
}

void GameUiViewInitializeSystem::Execute(const ecs::Entities<ecs::GameEntity>& entities) {
  const std::string name = engine::TypeName(typeid(*this));
  for (ecs::GameEntity& entity : entities) {
    const auto views = entity.UiViews()->Array;
    for (const auto& view : views) {
      engine::Object* object = view.AsObject();
      if (!object) {
        const engine::Object* context =
            entity.HasTransform() ? entity.Transform()->Value.AsObject() : nullptr;
        engine::LogError(engine::Format("[{0}] View null in entity: {1}", name, entity), context);
        continue;
      }
      // Looks up the object's runtime class, so a factory for a base class does not match.
      const auto found = _entityViewHandlerFactories.find(typeid(*object));
      if (found == _entityViewHandlerFactories.end()) {
        engine::LogError(
            engine::Format("[{0}] No view factory: {1}", name, engine::TypeName(typeid(*object))));
        continue;
      }
      found->second->Create().Initialize(entity, *object);
    }
  }
}

BOUND_AS(GameUiViewInitializeSystem, ecs::ISystem)

}  // namespace core
