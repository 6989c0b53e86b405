/*
 * Runs the markers from creation to removal and places them on the screen. One system creates
 * missing views, one flags markers whose owner has an empty Uid, and one destroys a mission's
 * markers just before the mission goes. MarkerPositionSystem then asks the marker service for each
 * target's place, tells the marker's view what it has to keep clear of, and passes place and
 * rotation to the listeners.
 */
#include "presentation/markers/marker_systems.h"

#include "engine/camera.h"
#include "engine/transform.h"
#include "foundation/camera_holder.h"
#include "foundation/nav_mesh_utility.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "presentation/markers/marker_service.h"
#include "presentation/markers/marker_views.h"
#include "presentation/player_place.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"

namespace presentation {

using ecs::MarkerEntity;

namespace {

// Over his own head a pin tells him nothing, unless he stands beside a plate that waits for him.
bool IsAtTarget(const ecs::GameEntity& player, const engine::Transform& target) {
  // Measured on the ground, without height: an offset of (0.5, 3, 0.6) is 0.78 long and counts as
  // here.
  constexpr float Here = 0.8f;
  const engine::Vector3 way = target.Position() - player.Position()->Value;
  if (engine::Vector2{way.x, way.z}.Magnitude() >= Here) return false;
  const auto* present = target.Owner().GetComponent<core::EntityPresent>();
  const ecs::GameEntity* plate = present ? present->Entity() : nullptr;
  // A target without an entity, or one with no active currency drop, needs nothing more than the
  // player being near.
  if (!plate || !plate->IsCurrencyDropActive()) return true;
  return plate->HasInTriggerInteract() && plate->InTriggerInteract()->Uid == player.Uid()->Value;
}

}  // namespace

void CreateMarkerSystem::Execute(const ecs::Entities<MarkerEntity>& markers) {
  for (MarkerEntity& marker : markers) {
    // Markers that already have a view are passed over, so none gets a second one.
    if (!marker.HasView()) _controller.Create(marker);
  }
}

void PingRemovedMarkerSystem::Execute(const ecs::Entities<MarkerEntity>& markers) {
  for (MarkerEntity& marker : markers) {
    // A marker without an owner component is left alone; only an owner that was set to the empty
    // Uid counts.
    if (marker.HasOwner() && marker.Owner()->Uid == core::Uid::Empty) marker.IsDestroyed(true);
  }
}

void DestroyMissionMarkerSystem::Initialize() {
  _missions.OnBeforeEntityDestroyed().AddListener(
      engine::Bind<&DestroyMissionMarkerSystem::OnBeforeMissionDestroyed>(this));
}
void DestroyMissionMarkerSystem::TearDown() {
  // Has to name the same method and object as in Initialize to match the listener added there.
  _missions.OnBeforeEntityDestroyed().RemoveListener(
      engine::Bind<&DestroyMissionMarkerSystem::OnBeforeMissionDestroyed>(this));
}
void DestroyMissionMarkerSystem::OnBeforeMissionDestroyed(ecs::ContextBase&, ecs::Entity& entity) {
  // The cast relies on the listener being added to _missions alone. Running before the destruction
  // is what lets the Uid still be read.
  const auto& mission = static_cast<const ecs::MissionEntity&>(entity);
  if (mission.HasUid()) world::DestroyMarkers(_markers, mission.Uid()->Value);
}

// Who stands at the target reads its panel; for others it hangs over the pin. That hangs before
// nobody's face.
void MarkerPositionSystem::KeepClear(MarkerItemUiView& item, const engine::Transform& target,
                                     engine::Vector2 place) const {
  constexpr float HalfWidth = 20;  // of its middle
  const float half = HalfWidth * item.Transform().WorldScale().x;
  // Ceiling and taken are built anew on each call; the largest float means that nothing hangs
  // above.
  item.ceiling = std::numeric_limits<float>::max();
  item.taken.clear();
  bool isServed = false;
  for (const ecs::FloatingUiEntity& panel : _panels.GetEntities()) {
    const ecs::GameEntity* owner = GetEntityWithUid(_game, panel.Owner()->Uid);
    // Such a panel neither takes room nor lowers the ceiling, and can't make the pin give way.
    if (!owner || !panel.HasView() || !panel.View()->Value->takesRoom) continue;
    // A button can be tapped from beside the thing, but a sign says nothing about where to stand.
    const bool isItsPanel = owner->HasTransform() && owner->Transform()->Value.Get() == &target;
    isServed |= isItsPanel && (owner->HasBeginInteract() ||
                               (panel.View()->Value->HasButton() && IsPlayerAt(_game, *owner)));
    const engine::Bounds box = engine::RectOf(*panel.View()->Value).WorldBounds();
    item.taken.push_back({box.Min().x, box.Min().y, box.Size().x, box.Size().y});
    // Above means overlapping sideways and having its middle higher than the place. With a half of
    // 20, a panel 120 wide centred at x = 150 overlaps a place at x = 100, since 50 is less than
    // 60 + 20. The lowest of several such panels sets the ceiling.
    const bool isAbove =
        std::abs(box.center.x - place.x) < box.extents.x + half && place.y < box.center.y;
    if (isAbove) item.ceiling = std::min(item.ceiling, box.Min().y);
  }
  // The player is dereferenced unchecked, which holds because LateUpdate returns early without
  // one.
  item.GivesWay(isServed || IsAtTarget(*_game.PlayerEntity(), target));

  constexpr float PinHalf = 36, AtTarget = 12;
  const float scale = item.Transform().WorldScale().x;
  const engine::Rect person =
      _camera.Value() ? PlayerOnScreen(_game, *_camera.Value()) : engine::Rect{};
  item.taken.push_back(person);
  // The player limits the pin only if his box begins clearly above the place: at scale 1 and a
  // place at y = 100, a box from 105 is ignored, while one from 130 lowers the ceiling to 130.
  const bool isBehind =
      std::abs(person.Center().x - place.x) < person.width / 2 + PinHalf * scale &&
      person.y > place.y + AtTarget * scale;
  if (isBehind) item.ceiling = std::min(item.ceiling, person.y);
}

void MarkerPositionSystem::LateUpdate() {
  if (_group.Count() == 0) return;
  const ecs::GameEntity* player = _game.PlayerEntity();
  // Both the path check below and KeepClear need the player, so without him no marker is updated.
  if (!player || !player->HasPosition()) return;
  const uint32_t mask = foundation::NavMeshAreas::TrajectoryMask();
  for (MarkerEntity& marker : _group.GetEntities()) {
    const engine::Ref<engine::Transform>& target = marker.TargetTransform()->Value;
    // A marker whose target is gone keeps its last place and its last IsOnScreen.
    if (!target) continue;
    const ScreenPositionResult place = _service.CalculateScreenPosition(target->Position());
    // Comes before the listeners, so the view has this frame's ceiling and taken when it is given
    // its new position.
    if (marker.HasView()) KeepClear(*marker.View()->Value, *target, place.Position);
    // A ping needs only to be on the screen, while other markers also need a path from the player
    // without obstacles. The order of the conditions spares the path query for pings and for what
    // is off the screen.
    marker.IsOnScreen(place.IsOnScreen && (marker.IsPing() || !foundation::IsPathHasObstacles(
                                                                  player->Position()->Value,
                                                                  target->Position(), mask)));
    if (marker.HasMarkerPositionListener()) {
      marker.MarkerPositionListener()->Invoke(
          marker, engine::Vector3{place.Position.x, place.Position.y, 0});
    }
    if (marker.HasMarkerRotationListener()) {
      marker.MarkerRotationListener()->Invoke(marker, place.Rotation);
    }
  }
}

BOUND_AS(CreateMarkerSystem, ecs::ISystem)
BOUND_AS(PingRemovedMarkerSystem, ecs::ISystem)
BOUND_AS(DestroyMissionMarkerSystem, ecs::ISystem)
BOUND_AS(MarkerPositionSystem, ecs::ISystem)

}  // namespace presentation
