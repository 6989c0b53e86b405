#include "presentation/markers/marker_service.h"

#include <cmath>

#include "engine/camera.h"
#include "foundation/camera_holder.h"
#include "presentation/markers/marker_views.h"
#include "runtime/di/binding.h"

namespace presentation {

using engine::Vector2;
using engine::Vector3;

namespace {

// Where the way from the centre to the point crosses the border.
Vector2 PinToBorder(Vector2 point, const engine::Rect& area) {
  if (std::abs(point.x / area.width) > std::abs(point.y / area.height)) {
    const float x = std::copysign(area.width / 2, point.x);
    return {x, x * point.y / point.x};
  }
  const float y = std::copysign(area.height / 2, point.y);
  return {y * point.x / point.y, y};
}

}  // namespace

ScreenPositionResult MarkerService::CalculateScreenPosition(Vector3 worldPosition) const {
  const engine::Ref<engine::Camera>& camera = _gameCameraHolder.Value();
  if (!camera) return {};
  const engine::RectTransform& root = *_view->containerRoot;
  const engine::Rect area = root.LocalRect();
  const Vector3 screen = camera->WorldToScreen(worldPosition);
  const Vector3 local = root.ToLocal({screen.x, screen.y, 0});

  ScreenPositionResult result;
  Vector2 point{local.x, local.y};
  result.IsOnScreen = area.Contains(point);
  if (!result.IsOnScreen) {
    if (screen.z < 0) point *= -1;  // it was mirrored
    point = PinToBorder(point, area);
  }
  if (_view->covered) {
    const engine::Bounds covered = _view->covered->WorldBounds();
    const Vector3 corner = root.ToLocal({covered.Max().x, covered.Min().y, 0});
    if (point.x < corner.x && point.y > corner.y) {
      point.x = corner.x;
      result.IsOnScreen = false;
    }
  }
  if (!result.IsOnScreen) {
    // From straight down.
    const float turn = std::atan2(point.x, -point.y) * engine::RadiansToDegrees;
    result.Rotation = engine::Quaternion::Euler(0, 0, turn);
  }
  const Vector3 place = root.ToWorld({point.x, point.y, 0});
  result.Position = {place.x, place.y};
  return result;
}

BOUND_AS(MarkerService, IMarkerService)

}  // namespace presentation
