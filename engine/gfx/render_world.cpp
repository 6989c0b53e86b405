#include "engine/gfx/render_world.h"

#include <algorithm>

#include "engine/application.h"
#include "engine/transform.h"

namespace engine {

namespace {

bool Touches(const std::array<Plane, 6>& planes, const Bounds& bounds) {
  for (const Plane& plane : planes) {
    const Vector3 n = plane.normal, e = bounds.extents;
    const float reach = std::abs(n.x) * e.x + std::abs(n.y) * e.y + std::abs(n.z) * e.z;
    if (plane.DistanceTo(bounds.center) < -reach) return false;
  }
  return true;
}

// Whether its shadow, thrown along the sun's light, can fall into the sphere.
bool Shades(const Bounds& bounds, Vector3 sun, Vector3 center, float radius) {
  const Vector3 toBounds = bounds.center - center;
  const float along = Dot(toBounds, sun);
  const float reach = radius + bounds.extents.Magnitude();
  return along < reach && (toBounds - sun * along).SqrMagnitude() < reach * reach;
}

}  // namespace

RenderWorld::RenderWorld() {
  (void)Application::Current().OnStep(FrameStep::Draw, [this] { DrawFrame(); });
}

RenderWorld& RenderWorld::Current() {
  return Application::Current().Module<RenderWorld>();
}

void RenderWorld::Add(Renderer& renderer) {
  _renderers.push_back(&renderer);
}

void RenderWorld::Remove(Renderer& renderer) {
  std::erase(_renderers, &renderer);
  if (renderer._visible) _left.push_back(&renderer);
}

void RenderWorld::Collect(const Camera& camera, Vector3 shadowCenter, float shadowRadius) {
  const std::array<Plane, 6> planes = camera.FrustumPlanes();
  const Vector3 sun = lighting.sunDirection.Normalized();
  Transform& place = camera.Transform();
  queue.Clear();
  _seen.resize(_renderers.size());
  queue.cameraPosition = place.Position();
  queue.cameraRotation = place.Rotation();
  queue.cameraForward = place.Forward();
  for (size_t i = 0; i < _renderers.size(); ++i) {
    const Renderer& renderer = *_renderers[i];
    const Bounds bounds = renderer.WorldBounds();
    const bool byCamera = Touches(planes, bounds);
    const bool bySun = shadowRadius > 0 && Shades(bounds, sun, shadowCenter, shadowRadius);
    _seen[i] = byCamera;
    if (!byCamera && !bySun) continue;
    queue.Seen(byCamera, bySun);
    renderer.Collect(queue);
  }
}

void RenderWorld::DrawFrame() {
  // What nobody draws counts as seen, so that the game runs the same without a display.
  _seen.assign(_renderers.size(), true);
  if (drawer) drawer->Draw(*this, Camera::Main());
  TellVisibility();
}

void RenderWorld::TellVisibility() {
  std::vector<Ref<Renderer>> changed;
  for (size_t i = 0; i < _renderers.size(); ++i) {
    if (_renderers[i]->_visible == _seen[i]) continue;
    _renderers[i]->_visible = _seen[i];
    changed.push_back(_renderers[i]);
  }
  for (const Ref<Renderer>& renderer : _left) {
    if (!renderer || !renderer->_visible || renderer->IsActive()) continue;
    renderer->_visible = false;
    changed.push_back(renderer);
  }
  _left.clear();
  for (const Ref<Renderer>& renderer : changed) {
    if (!renderer) continue;
    const bool visible = renderer->_visible;
    for (Component* component : renderer->Owner().GetComponents<Component>()) {
      Guarded([&] { visible ? component->OnBecameVisible() : component->OnBecameInvisible(); });
    }
  }
}

}  // namespace engine
