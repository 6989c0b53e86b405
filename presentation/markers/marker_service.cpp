/*
 * Turns world positions into places for markers on the screen, in three ways.
 * CalculateScreenPosition keeps a marker within a rectangle, moves it off the HUD, the player and
 * open panels, and turns it towards its target. The ellipse variant puts whatever is out of focus
 * on the edge of the view's ellipse, and the last one converts without limiting. All three project
 * through the current camera and return a default result while there is none.
 */
#include "presentation/markers/marker_service.h"

#include <algorithm>
#include <cmath>

#include "engine/camera.h"
#include "engine/ui/canvas.h"
#include "foundation/camera_holder.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "presentation/free_place.h"
#include "presentation/markers/marker_views.h"
#include "presentation/player_place.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/di/binding.h"
#include "ui/game/hud_part.h"

namespace presentation {

using engine::Vector2;
using engine::Vector3;

namespace {

// In units of the container; at a world scale of 0.5 the marker is 44 pixels wide.
constexpr float MarkerSize = 88;

// Where the way from the centre to the point crosses the border.
Vector2 PinToBorder(Vector2 point, const engine::Rect& area) {
  // The area is taken as centred on the origin. Comparing shares of its size tells which side is
  // hit first: in an area of 200 by 100, the point (300, 50) has 1.5 against 0.5, so it lands on
  // the right side at (100, 16.7). The centre itself must not be passed, as it would divide 0 by
  // 0.
  if (std::abs(point.x / area.width) > std::abs(point.y / area.height)) {
    const float x = std::copysign(area.width / 2, point.x);
    return {x, x * point.y / point.x};
  }
  const float y = std::copysign(area.height / 2, point.y);
  return {y * point.x / point.y, y};
}

}  // namespace

MarkerService::MarkerService(foundation::IGameCameraHolder& gameCameraHolder, MarkerUiView& view,
                             ecs::GameContext& game, ecs::FloatingUiContext& floatingUi)
    : _gameCameraHolder(gameCameraHolder),
      _view(view),
      _game(game),
      _panels(floatingUi.GetGroup(ecs::FloatingUiMatcher::AllOf(
          ecs::FloatingUiMatcher::Showed(), ecs::FloatingUiMatcher::Visible()))) {}

ScreenPositionResult MarkerService::CalculateScreenPosition(Vector3 worldPosition) const {
  const engine::Ref<engine::Camera>& camera = _gameCameraHolder.Value();
  if (!camera) return {};
  const engine::RectTransform& root = *_view->containerRoot;
  const engine::Rect area = root.LocalRect();
  const Vector3 screen = camera->WorldToScreen(worldPosition);
  const Vector3 local = root.ToLocal({screen.x, screen.y, 0});

  const float size = MarkerSize * root.WorldScale().x;
  // In pixels, and of the marker's own size.
  const auto boxAt = [&](Vector2 point) -> engine::Rect {
    const Vector3 place = root.ToWorld({point.x, point.y, 0});
    return {place.x - size / 2, place.y - size / 2, size, size};
  };
  const std::vector<engine::Rect>& hud = ui::CoveredByHud();
  const auto isCovered = [&](Vector2 point) {
    // Only the centre of the marker counts, so one that merely touches the HUD with its edge is
    // not covered.
    return std::ranges::any_of(hud, [box = boxAt(point).Center()](const engine::Rect& part) {
      return part.Contains(box);
    });
  };

  ScreenPositionResult result;
  Vector2 point{local.x, local.y};
  const bool isInside = area.Contains(point);
  result.IsOnScreen = isInside && !isCovered(point);
  if (!result.IsOnScreen) {
    // A point inside that the HUD covers stays where it is, and NearestFree then looks for room
    // from there.
    if (!isInside) {
      if (screen.z < 0) point *= -1;  // it was mirrored
      point = PinToBorder(point, area);
    }
    // The area grown by half a marker on each side, so that a marker centred on the border still
    // fits: 200 by 100 becomes 288 by 188 at scale 1.
    const engine::Rect from = boxAt({area.x, area.y}), to = boxAt({area.XMax(), area.YMax()});
    const engine::Rect room{from.x, from.y, to.XMax() - from.x, to.YMax() - from.y};
    // It may point at something that is still seen: beside that, not over it.
    constexpr float TargetSize = 140;
    const float half = TargetSize / 2 * root.WorldScale().x;
    // Filled anew on each call; assigning keeps the memory already reserved.
    _taken = hud;
    _taken.push_back(PlayerOnScreen(_game, *camera));
    for (const ecs::FloatingUiEntity& panel : _panels.GetEntities()) {
      if (!panel.HasView() || !panel.View()->Value->takesRoom) continue;
      const engine::Bounds box = engine::RectOf(*panel.View()->Value).WorldBounds();
      _taken.push_back({box.Min().x, box.Min().y, box.Size().x, box.Size().y});
    }
    _taken.push_back({screen.x - half, screen.y - half, 2 * half, 2 * half});
    const engine::Rect pinned = boxAt(point), free = NearestFree(pinned, room, _taken);
    // A marker that was moved aside points from its new place to the target instead of from the
    // centre. Behind the camera the projected pixels are mirrored, so there the direction from the
    // centre stays. A zero way has no angle and is not used either.
    if (free != pinned && screen.z > 0) {
      const Vector2 way = Vector2{screen.x, screen.y} - free.Center();
      if (way != Vector2()) point = way;
    }
    // From straight down.
    const float turn = std::atan2(point.x, -point.y) * engine::RadiansToDegrees;
    // Pointing down gives 0 degrees, right gives 90 and up gives 180.
    result.Rotation = engine::Quaternion::Euler(0, 0, turn);
    result.Position = free.Center();
    return result;
  }
  const Vector3 place = root.ToWorld({point.x, point.y, 0});
  result.Position = {place.x, place.y};
  return result;
}

ScreenPositionResult MarkerService::GetMarkerScreenPositionClampByEllipse(
    Vector3 worldPosition) const {
  const engine::Ref<engine::Camera>& camera = _gameCameraHolder.Value();
  if (!camera) return {};
  const engine::Transform& eye = camera->Transform();
  const Vector3 way = (worldPosition - eye.Position()).Normalized();
  const Vector3 screen = camera->WorldToScreen(worldPosition);
  // A point behind the camera can also project into the ellipse, hence the check that it lies
  // ahead.
  if (Dot(way, eye.Forward()) > 0 && MarkerInFocus(screen)) return {{screen.x, screen.y}};
  // Taken from the camera's own axes and not from the pixels, so a target behind needs no
  // mirroring.
  const Vector2 side = Vector2{Dot(way, eye.Right()), Dot(way, eye.Up())}.Normalized();
  return {.Position = _view->VisibilityEllipse().NormalizedToPointOnEllipse(side),
          .IsOnScreen = false};
}

ScreenPositionResult MarkerService::GetMarkerScreenPositionWithoutClamp(
    Vector3 worldPosition) const {
  constexpr float WellAhead = 0.2f;
  const engine::Ref<engine::Camera>& camera = _gameCameraHolder.Value();
  if (!camera) return {};
  const Vector3 screen = camera->WorldToScreen(worldPosition);
  Vector2 local;
  if (!engine::ScreenToLocal(*_view->containerRoot, {screen.x, screen.y}, local)) return {};
  const engine::Transform& eye = camera->Transform();
  const Vector3 way = (worldPosition - eye.Position()).Normalized();
  // The dot product of unit vectors is a cosine, so 0.2 accepts targets up to about 78 degrees
  // from the camera's forward direction.
  return {.Position = local, .IsOnScreen = Dot(way, eye.Forward()) > WellAhead};
}

bool MarkerService::MarkerInFocus(Vector3 markerPosition) const {
  return _view->VisibilityEllipse().Contains(markerPosition.x, markerPosition.y);
}

BOUND_AS(MarkerService, IMarkerService)

}  // namespace presentation
