/*
 * Active inspectors enter themselves in a shared list, which the monitor walks after each frame's
 * updates. It turns those that want it every frame, and about ten times a second compares each
 * canvas with the main camera's view to switch it on or off.
 */
#include "ui/widgets/world_canvas_monitor.h"

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"
#include "runtime/di/binding.h"

namespace ui {
namespace {

using engine::Vector3;

// The active ones.
struct Inspectors : std::vector<WorldCanvasInspector*> {
  static Inspectors& Current() { return engine::Application::Current().Module<Inspectors>(); }
};

// Tests a cube around the place. For each plane it takes the corner farthest along the normal; if
// even that one is outside, the whole cube is.
bool IsInView(const std::array<engine::Plane, 6>& planes, Vector3 place, float half) {
  return std::ranges::all_of(planes, [&](const engine::Plane& plane) {
    const auto towards = [&](float normal) { return normal > 0 ? half : -half; };
    const Vector3& normal = plane.normal;
    return plane.IsInside(place + Vector3{towards(normal.x), towards(normal.y), towards(normal.z)});
  });
}

}  // namespace

void WorldCanvasInspector::OnEnabled() {
  Inspectors::Current().push_back(this);
  UpdateBillboard();
}

void WorldCanvasInspector::OnDisabled() {
  // The list holds plain pointers, so an inspector must leave it before it goes.
  std::erase(Inspectors::Current(), this);
}

// In world units, if no parent is scaled: 300 by 200 at scale 0.01 gives 1.5.
float WorldCanvasInspector::CanvasBoundsHalf() const {
  const engine::RectTransform& rect = RectOf(*canvas);
  const Vector3 scale = rect.LocalScale();
  return std::max(scale.x * rect.Size().x, scale.y * rect.Size().y) / 2;
}

void WorldCanvasInspector::UpdateBillboard() {
  const engine::Camera* camera = isBillboard && canvas ? canvas->Camera() : nullptr;
  if (!camera) return;
  const Vector3 forward = camera->Transform().Forward();
  // Takes the camera's own direction, not the line to it, so such canvases stand parallel to the
  // screen.
  if (rotationType == ERotationType::LookAt) return Transform().Forward(forward);
  // Without its height the direction gives only the turn around y; the tilt of the object is kept.
  const float yaw = engine::Quaternion::LookRotation({forward.x, 0, forward.z}).EulerAngles().y;
  const Vector3 own = Transform().EulerAngles();
  Transform().Rotation(engine::Quaternion::Euler(own.x, yaw, own.z));
}

void WorldCanvasMonitor::LateUpdate() {
  for (WorldCanvasInspector* inspector : Inspectors::Current()) {
    if (inspector->updateEveryFrame) inspector->UpdateBillboard();
  }
  // Unscaled, so the checks go on while game time stands still.
  _secondsToCheck -= engine::Time::UnscaledDelta();
  if (_secondsToCheck > 0) return;
  _secondsToCheck = 0.1f;
  if (!_disableLogic) ShowWhatIsSeen();
}

void WorldCanvasMonitor::ShowWhatIsSeen() const {
  const engine::Camera* camera = engine::Camera::Main();
  if (!camera) return;
  const std::array<engine::Plane, 6> planes = camera->FrustumPlanes();
  for (const WorldCanvasInspector* inspector : Inspectors::Current()) {
    engine::Canvas* canvas = inspector->canvas.Get();
    if (!canvas) continue;
    const bool isSeen =
        IsInView(planes, inspector->Transform().Position(), inspector->CanvasBoundsHalf());
    if (canvas->Enabled() != isSeen) canvas->Enabled(isSeen);
  }
}

BOUND_AS(WorldCanvasMonitor)

}  // namespace ui
