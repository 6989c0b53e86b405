#include "presentation/floating_ui/floating_ui_systems.h"

#include <array>

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/ui/rect_transform.h"
#include "foundation/camera_holder.h"
#include "presentation/floating_ui/floating_ui_root.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/binding.h"

namespace presentation {

using engine::Vector2;
using engine::Vector3;

ecs::FloatingUiEntity& CreateFloatingUi(ecs::FloatingUiContext& context, core::Uid ownerUid,
                                        const engine::Template<FloatingUiView>& view,
                                        engine::Transform& pivot, Vector3 offset, int32_t order) {
  ecs::FloatingUiEntity& entity = context.CreateEntity();
  entity.AddOwner(ownerUid);
  entity.AddTemplate(view.Name());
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
      if (!settings.view) {
        engine::LogError(engine::Format(
            "[ConfigureFloatingUiSystem] A panel has no template that is registered: {0}", entity));
      } else if (entity.HasTransform()) {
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
  if (!owner) return entity.IsDestroyed(true);
  const engine::Template<FloatingUiView> source(entity.Template()->Value);
  FloatingUiView& view =
      di::InstantiateTemplate(_container, source, {.parent = &_root.Root().Owner()});
  entity.AddView(view);
  view.Initialize(entity, *owner);
}

void UpdatePositionFloatingUiSystem::LateUpdate() {
  const engine::Ref<engine::Camera>& camera = _gameCameraHolder.Value();
  if (!camera) return;
  for (ecs::FloatingUiEntity& entity : _group.GetEntities()) {
    const ecs::PivotComponent& pivot = *entity.Pivot();
    if (!pivot.Transform) {
      entity.RemovePivot();
      entity.ReplaceDestroyAfterSeconds(2);
      continue;
    }
    Vector3& position = entity.Position()->Value;
    position = pivot.Transform->Position() + pivot.Offset;
    if (entity.HasView()) {
      entity.View()->Value->Transform().Position(camera->WorldToScreen(position));
    }
  }
}

namespace {

// In pixels, without the scale that an animation gives the panel.
engine::Rect ScreenRect(const engine::RectTransform& panel) {
  const float scale = panel.Parent() ? panel.Parent()->WorldScale().x : 1;
  const engine::Rect local = panel.LocalRect();
  const Vector3 place = panel.Position();
  return {place.x + local.x * scale, place.y + local.y * scale, local.width * scale,
          local.height * scale};
}

// By the corner nearest to the middle of the screen.
bool IsOnScreen(const engine::Rect& rect, Vector2 screen) {
  const Vector2 centre = screen / 2;
  const std::array<Vector2, 4> corners{Vector2{rect.x, rect.y}, Vector2{rect.x, rect.YMax()},
                                       Vector2{rect.XMax(), rect.y},
                                       Vector2{rect.XMax(), rect.YMax()}};
  const Vector2 nearest = *std::ranges::min_element(
      corners, {}, [&](Vector2 corner) { return (corner - centre).SqrMagnitude(); });
  return engine::Rect{0, 0, screen.x, screen.y}.Contains(nearest);
}

// How far to move so that [from, from + size] lies within [0, room].
float Inwards(float from, float size, float room) {
  if (size >= room) return (room - size) / 2 - from;
  return engine::Clamp(from, 0.0f, room - size) - from;
}

}  // namespace

void DetectVisibleFloatingUiSystem::LateUpdate() {
  const Vector2 screen =
      engine::Application::Current().ScreenSize() - Vector2{0, _root.HudHeight()};
  for (ecs::FloatingUiEntity& entity : _group.GetEntities()) {
    if (!entity.HasView()) continue;
    engine::RectTransform& panel = engine::RectOf(*entity.View()->Value);
    const engine::Rect rect = ScreenRect(panel);
    const Vector3 place = panel.Position();
    const bool isVisible = place.z > 0 && IsOnScreen(rect, screen);
    entity.IsVisible(isVisible);
    if (!isVisible) continue;
    const Vector3 move{Inwards(rect.x, rect.width, screen.x),
                       Inwards(rect.y, rect.height, screen.y), 0};
    if (move != Vector3()) panel.Position(place + move);
  }
}

BOUND_AS(ConfigureFloatingUiSystem, ecs::ISystem)
BOUND_AS(InstantiateFloatingUiSystem, ecs::ISystem)
BOUND_AS(DestroyAfterSecondsFloatingUiSystem, ecs::ISystem)
BOUND_AS(DestroyFloatingUiSystem, ecs::ISystem)
BOUND_AS(UpdatePositionFloatingUiSystem, ecs::ISystem)
BOUND_AS(DetectVisibleFloatingUiSystem, ecs::ISystem)

}  // namespace presentation
