/*
 * Converts between world positions and pixels, and lets the winning virtual camera steer the one
 * that draws. Cameras and virtual cameras stand in lists of the current RenderWorld from OnEnabled
 * to OnDisabled. The brain's ManualUpdate picks from the second list, places the winner by what it
 * follows, then blends its own transform and the field of view of the Camera beside it towards the
 * winner. Projection, HalfView and FrustumPlanes describe the same view volume, so a change to one
 * must reach the others.
 */
#include "engine/camera.h"

#include <algorithm>

#include "engine/application.h"
#include "engine/gfx/render_world.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace engine {

Camera* Camera::Main() {
  const auto& cameras = RenderWorld::Current().cameras;
  return cameras.empty() ? nullptr : cameras.front();
}

void Camera::OnEnabled() {
  RenderWorld::Current().cameras.push_back(this);
}
void Camera::OnDisabled() {
  std::erase(RenderWorld::Current().cameras, this);
}

Matrix4 Camera::View() const {
  // Scale is left out, so a scaled object does not distort the view; ScreenToWorld ignores it
  // likewise.
  return Matrix4::Place(Transform().Position(), Transform().Rotation(), Vector3::One()).Inverse();
}

// Depth near maps to -1 and far to 1. With perspective m[11] makes w the depth: at z = near, m[10]
// and m[14] give -near, and divided by w that is -1.
Matrix4 Camera::Projection(float aspect) const {
  const float depth = _far - _near;
  Matrix4 projection;
  if (_orthographicSize > 0) {
    projection.m[0] = 1 / (_orthographicSize * aspect);
    projection.m[5] = 1 / _orthographicSize;
    projection.m[10] = 2 / depth;
    projection.m[14] = -(_far + _near) / depth;
    return projection;
  }
  const float scale = 1 / std::tan(_fieldOfView * DegreesToRadians / 2);
  projection.m[0] = scale / aspect;
  projection.m[5] = scale;
  projection.m[10] = (_far + _near) / depth;
  projection.m[11] = 1;
  projection.m[14] = -2 * _far * _near / depth;
  projection.m[15] = 0;
  return projection;
}

namespace {

// Half of what the camera sees at a distance of 1 (or anywhere, without perspective).
Vector2 HalfView(const Camera& camera) {
  const Vector2 screen = Application::Current().ScreenSize();
  const float height = camera.OrthographicSize() > 0
                           ? camera.OrthographicSize()
                           : std::tan(camera.FieldOfView() * DegreesToRadians / 2);
  // 1280 by 720 pixels at 40 degrees give a height of about 0.36 and a width of about 0.65.
  return {height * screen.x / std::max(1.0f, screen.y), height};
}

}  // namespace

Vector3 Camera::WorldToScreen(Vector3 world) const {
  const Vector2 screen = Application::Current().ScreenSize(), half = HalfView(*this);
  const Vector3 seen = View().Point(world);
  float depth = 1;
  if (_orthographicSize <= 0) {
    constexpr float Smallest = 1e-6f;
    // Only the divisor is replaced, against division by zero; the returned z stays exact.
    depth = std::abs(seen.z) < Smallest ? Smallest : seen.z;
  }
  return {(seen.x / (half.x * depth) + 1) / 2 * screen.x,
          (seen.y / (half.y * depth) + 1) / 2 * screen.y, seen.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  const Vector2 screen = Application::Current().ScreenSize(), half = HalfView(*this);
  const float depth = _orthographicSize > 0 ? 1 : point.z;
  const Vector3 seen{(point.x / std::max(1.0f, screen.x) * 2 - 1) * half.x * depth,
                     (point.y / std::max(1.0f, screen.y) * 2 - 1) * half.y * depth, point.z};
  return Transform().Position() + Transform().Rotation() * seen;
}

Ray Camera::ScreenRay(Vector2 screen) const {
  // Two points of the same pixel, one unit of depth apart, give the direction with and without
  // perspective. Off the middle they lie further than 1 apart, hence Normalized.
  const Vector3 near = ScreenToWorld({screen.x, screen.y, _near});
  return {near, (ScreenToWorld({screen.x, screen.y, _near + 1}) - near).Normalized()};
}

std::array<Plane, 6> Camera::FrustumPlanes() const {
  const Vector3 position = Transform().Position();
  const Vector3 right = Transform().Right(), up = Transform().Up(), forward = Transform().Forward();
  const Vector2 half = HalfView(*this);
  const auto through = [](Vector3 normal, Vector3 point) {
    normal = normal.Normalized();
    return Plane{normal, -Dot(normal, point)};
  };
  const Plane near = through(forward, position + forward * _near);
  const Plane far = through(-forward, position + forward * _far);
  if (_orthographicSize > 0) {
    return {through(right, position - right * half.x),
            through(-right, position + right * half.x),
            through(up, position - up * half.y),
            through(-up, position + up * half.y),
            near,
            far};
  }
  // With perspective the four sides meet at the camera. The left edge runs along forward - right *
  // half.x, and its dot product with this first normal is half.x - half.x = 0.
  return {through(right + forward * half.x, position),
          through(-right + forward * half.x, position),
          through(up + forward * half.y, position),
          through(-up + forward * half.y, position),
          near,
          far};
}

void VirtualCamera::OnEnabled() {
  RenderWorld::Current().virtualCameras.push_back(this);
}
void VirtualCamera::OnDisabled() {
  std::erase(RenderWorld::Current().virtualCameras, this);
}

void VirtualCamera::LookFrom(float pitch, float yaw, float distance, Vector3 pointOffset) {
  const Quaternion rotation = Quaternion::Euler(pitch, yaw, 0);
  Transform().Rotation(rotation);
  _offset = pointOffset - rotation * Vector3::Forward() * distance;
  _distance = distance;
}

Vector3 VirtualCamera::FittedOffset() const {
  const Vector2 screen = Application::Current().ScreenSize();
  const float halfHeight = std::tan(_fieldOfView * DegreesToRadians / 2);
  const float aspect = screen.x / screen.y;
  // The view is 2 * halfHeight * aspect * distance wide, solved here for the distance. For a least
  // width of 10, halfHeight 0.364 and aspect 0.5 that is about 27.5; a _distance of 10 then moves
  // back by 17.5.
  const float least = _leastWidth / 2 / std::max(halfHeight * aspect, 0.01f);
  const float distance = std::max(_distance, least);
  // Moving the camera to the right shifts the point to the left on screen.
  const float left = aspect > WideScreen ? _leftWhenWide * 2 * halfHeight * distance : 0;
  return _offset - Transform().Forward() * (distance - _distance) + Transform().Right() * left;
}

void CameraBrain::ManualUpdate() {
  const auto& wishes = RenderWorld::Current().virtualCameras;
  VirtualCamera* previous = _active.Get();
  // Starting from the present one, with a strict comparison below, keeps it on a tie. Otherwise
  // the one enabled first wins among equals.
  VirtualCamera* best = previous && previous->IsActive() ? previous : nullptr;
  for (VirtualCamera* wish : wishes) {
    if (!best || wish->Priority() > best->Priority()) best = wish;
  }
  if (!best) return;  // the view stays where it is
  // Must come before the gaps are measured, as they are relative to where the winner stands now.
  if (const Ref<engine::Transform>& target = best->Follow()) {
    best->Transform().Position(target->Position() + best->FittedOffset());
  }

  Camera* camera = Owner().GetComponent<Camera>();
  engine::Transform& view = Transform();
  const engine::Transform& wanted = best->Transform();
  // A null previous does not prove that this is the first view: the old camera may be gone.
  if (best != previous) {
    // The first view of all is simply taken.
    const bool first = _active.InstanceId() == 0;
    _active = best;
    _blendTime = 0;
    _blendSeconds = first ? 0 : _blendDuration;
    // Measured from the view as it stands, even halfway through another blend, so at left = 1 the
    // sums below give back exactly this view.
    _positionGap = view.Position() - wanted.Position();
    _rotationGap = view.Rotation() * wanted.Rotation().Inverse();
    _fieldOfViewGap = camera ? camera->FieldOfView() - best->FieldOfView() : 0;
    // Listeners already find the new camera active, but the view has not moved yet.
    _onActivated.Raise(best, previous);
  } else {
    _blendTime += Time::Delta();
  }
  const float t = _blendSeconds > 0 ? Clamp01(_blendTime / _blendSeconds) : 1;
  // The part of the gaps that remains, eased at both ends: 1 at t = 0, about 0.84 at t = 0.25, 0
  // at t = 1.
  const float left = 1 - t * t * (3 - 2 * t);
  view.Place(wanted.Position() + _positionGap * left,
             Slerp(Quaternion::Identity(), _rotationGap, left) * wanted.Rotation());
  if (camera) camera->FieldOfView(best->FieldOfView() + _fieldOfViewGap * left);
  if (_shakeTime < _shakeSeconds) {
    // Fades with the square: halfway through, a quarter of the strength is left. The condition
    // above also keeps a duration of 0 from dividing.
    const float calm = _shakeTime / _shakeSeconds;
    const float jolt = _shakeStrength * (1 - calm) * (1 - calm);
    view.Position(view.Position() + view.Right() * (jolt * std::sin(_shakeTime * 83)) +
                  view.Up() * (jolt * std::cos(_shakeTime * 67)));
    _shakeTime += Time::Delta();
  }
}

void CameraBrain::Shake(float strength, float seconds) {
  _shakeStrength = strength;
  _shakeSeconds = seconds;
  _shakeTime = 0;
}

}  // namespace engine
