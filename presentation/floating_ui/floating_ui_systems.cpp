/*
 * Turns the panel settings on objects of the world into entities of their own, and those entities
 * into views on the screen. ConfigureFloatingUiSystem makes an entity for each setting that has an
 * existing template and an object with a transform. InstantiateFloatingUiSystem picks the entities
 * up by their template, makes the view under the common root and links it to entity and owner. The
 * owner is passed on by uid, so the second step has to look it up again.
 */
#include "presentation/floating_ui/floating_ui_systems.h"

#include "engine/log.h"
#include "presentation/floating_ui/floating_ui_root.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/binding.h"

namespace presentation {

using engine::Vector3;

ecs::FloatingUiEntity& CreateFloatingUi(ecs::FloatingUiContext& context, core::Uid ownerUid,
                                        const std::string& view, engine::Transform& pivot,
                                        Vector3 offset, int32_t order) {
  ecs::FloatingUiEntity& entity = context.CreateEntity();
  entity.AddOwner(ownerUid);
  entity.AddTemplate(view);
  entity.AddPivot(pivot, offset);
  entity.AddPosition(pivot.Position());
  entity.AddOrder(order);
  return entity;
}

void ConfigureFloatingUiSystem::Execute(const ecs::Entities<ecs::GameEntity>& entities) {
  for (const ecs::GameEntity& entity : entities) {
    const auto& values = entity.FloatingUi()->Value;
    if (!values) continue;
    for (const FloatingUiSettings& settings : values->floatings) {
      if (!engine::FindTemplate(settings.view)) {
        engine::LogError(engine::Format(
            "[ConfigureFloatingUiSystem] There is no template \"{0}\" for a panel of {1}",
            settings.view, entity));
      } else if (entity.HasTransform()) {
        // What the settings call pivot is the offset here; the pivot handed over is the object's
        // own transform.
        CreateFloatingUi(_floatingUi, entity.Uid()->Value, settings.view,
                         *entity.Transform()->Value, settings.pivot, settings.order);
      } else {
        engine::LogError(engine::Format("[{0}] {1}", "ConfigureFloatingUiSystem", entity));
      }
    }
  }
}

void InstantiateFloatingUiSystem::Execute(const ecs::Entities<ecs::FloatingUiEntity>& entities) {
  for (ecs::FloatingUiEntity& entity : entities) {
    // What one panel throws must not cost the others.
    if (!entity.HasView()) engine::Guarded([&] { Instantiate(entity); });
  }
}

void InstantiateFloatingUiSystem::Instantiate(ecs::FloatingUiEntity& entity) {
  ecs::GameEntity* owner = GetEntityWithUid(_game, entity.Owner()->Uid);
  // The object can be gone before its panel is made; then the entity has nothing to hang over and
  // goes too.
  if (!owner) return entity.IsDestroyed(true);
  const engine::Template<FloatingUiView> source(entity.Template()->Value);
  FloatingUiView& view =
      di::InstantiateTemplate(_container, source, {.parent = &_root.Root().Owner()});
  // Recorded before Initialize, so that an entity whose Initialize throws still has its view and
  // Execute doesn't make a second one.
  entity.AddView(view);
  // The first sibling lies below the others, so a panel that takes no room can't cover one that
  // does.
  if (!view.takesRoom) view.Owner().SetSiblingIndex(0);
  view.Initialize(entity, *owner);
}

BOUND_AS(ConfigureFloatingUiSystem, ecs::ISystem)
BOUND_AS(InstantiateFloatingUiSystem, ecs::ISystem)
BOUND_AS(DestroyAfterSecondsFloatingUiSystem, ecs::ISystem)
BOUND_AS(DestroyFloatingUiSystem, ecs::ISystem)

}  // namespace presentation
