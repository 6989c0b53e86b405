/*
 * Finds which renderers a frame has to draw and tells their components when they come into view or
 * leave it. Each renderer gets a spot, and spots of modest size are grouped by where they stand on
 * the ground, so that Collect can pass over a whole area with one test. DrawFrame starts a new
 * frame, lets the drawer work, and then has TellVisibility compare what Collect found with what
 * was shown before. If nothing was collected, all renderers count as seen.
 */
#include "engine/gfx/render_world.h"

#include <algorithm>
#include <cmath>

#include "engine/application.h"
#include "engine/transform.h"

namespace engine {

namespace {

bool Touches(const std::array<Plane, 6>& planes, const Bounds& bounds) {
  for (const Plane& plane : planes) {
    const Vector3 n = plane.normal, e = bounds.extents;
    const float reach = std::abs(n.x) * e.x + std::abs(n.y) * e.y + std::abs(n.z) * e.z;
    // The normals point inwards, and reach is how far the box extends along one: with normal (1,
    // 0, 0) and extents (2, 1, 1) it is 2, so a centre at -3 is outside. A box near a corner of
    // the view may pass although it is not seen.
    if (plane.DistanceTo(bounds.center) < -reach) return false;
  }
  return true;
}

// Whether the shadow of what is within so far of a point, thrown along the sun's light, can fall
// into the sphere.
bool Shades(Vector3 point, float size, Vector3 sun, Vector3 center, float radius) {
  const Vector3 toPoint = point - center;
  const float along = Dot(toPoint, sun);
  const float reach = radius + size;
  // The sun must have length 1. With light straight down, radius 10 and size 1, a point 50 above
  // the centre gives along = -50 and passes; one 12 below gives 12, not under 11, and fails.
  return along < reach && (toPoint - sun * along).SqrMagnitude() < reach * reach;
}

constexpr float AreaSize = 12;

}  // namespace

RenderWorld::RenderWorld() {
  (void)Application::Current().OnStep(FrameStep::Draw, [this] { DrawFrame(); });
}

RenderWorld& RenderWorld::Current() {
  return Application::Current().Module<RenderWorld>();
}

void RenderWorld::Add(Renderer& renderer) {
  const uint64_t order = ++_lastOrder;
  auto& spot = _spots[order] = std::make_unique<RenderSpot>(_moves, renderer, order);
  renderer._spot = spot.get();
  spot->Watch(&renderer.Transform());
  // Lets TellVisibility run again when nothing is drawn, so that the newcomer is shown too.
  _isAllShown = false;
}

void RenderWorld::Remove(Renderer& renderer) {
  RenderSpot* spot = std::exchange(renderer._spot, nullptr);
  if (!spot) return;
  // Must come before the erasing, which destroys the spot while its area would still point to it.
  Leave(*spot);
  _spots.erase(spot->order);
  _isAllShown = false;
}

RenderArea& RenderWorld::AreaOf(const RenderSpot& spot) {
  const Vector3 extents = spot.bounds.extents, center = spot.bounds.center;
  const float size = std::max(extents.x, extents.z);
  // Nonsense such as an infinite place ends here too.
  const bool fits = size < AreaSize / 2 && std::abs(center.x) < 1e6f && std::abs(center.z) < 1e6f;
  if (!fits || spot.renderer.ChangesShape()) return _single;
  // Rounds down, also below zero: 30 falls into cell 2 and -3 into cell -1. The limit on the
  // centre keeps the result within an int.
  const auto cell = [](float at) { return static_cast<int>(std::floor(at / AreaSize)); };
  return _areas[{cell(center.x), cell(center.z)}];
}

void RenderWorld::Settle(RenderSpot& spot) {
  spot.bounds = spot.renderer.WorldBounds();
  RenderArea& area = AreaOf(spot);
  if (spot.area != &area) {
    Leave(spot);
    spot.area = &area;
    area.spots.push_back(&spot);
  }
  // Even without a change of area the bounds may differ, so the box is measured again.
  area.isBoxOld = true;
}

void RenderWorld::Leave(RenderSpot& spot) {
  if (!spot.area) return;
  std::erase(spot.area->spots, &spot);
  spot.area->isBoxOld = true;
  spot.area = nullptr;
}

void RenderWorld::Collect(const Camera& camera, Vector3 shadowCenter, float shadowRadius) {
  const std::array<Plane, 6> planes = camera.FrustumPlanes();
  const Vector3 sun = lighting.sunDirection.Normalized();
  Transform& place = camera.Transform();
  queue.Clear();
  queue.cameraPosition = place.Position();
  queue.cameraRotation = place.Rotation();
  queue.cameraForward = place.Forward();

  // Moved spots settle before the search, which relies on their bounds and areas.
  _moves.Take<RenderSpot>([this](RenderSpot& spot) { Settle(spot); });
  _found.clear();
  const auto shades = [&](const Bounds& bounds, float size) {
    return shadowRadius > 0 && Shades(bounds.center, size, sun, shadowCenter, shadowRadius);
  };
  const auto look = [&](const RenderArea& area) {
    for (RenderSpot* spot : area.spots) {
      const bool byCamera = Touches(planes, spot->bounds);
      const bool bySun = shades(spot->bounds, spot->bounds.extents.Magnitude());
      if (byCamera || bySun) _found.push_back({spot, byCamera, bySun});
    }
  };
  // These can change without moving, so their bounds are taken anew each time.
  for (RenderSpot* spot : _single.spots) spot->bounds = spot->renderer.WorldBounds();
  look(_single);
  for (auto& [cell, area] : _areas) {
    if (area.spots.empty()) continue;
    // Measured from the first spot on, so the box can shrink as well as grow.
    if (std::exchange(area.isBoxOld, false)) {
      area.box = area.spots.front()->bounds;
      for (const RenderSpot* spot : area.spots) area.box.Encapsulate(spot->bounds);
    }
    // The balls around what stands at its edge reach out of the ball around the box.
    constexpr float Overhang = 1.4143f;
    // The factor is just over the root of 2. In a box with extents (3, 0, 4), whose ball has
    // radius 5, a spot 3 from the centre with extents (0, 0, 4) reaches 7; 5 * 1.4143 covers that.
    if (Touches(planes, area.box) || shades(area.box, area.box.extents.Magnitude() * Overhang)) {
      look(area);
    }
  }

  // In the order of their adding, so that the queue doesn't depend on how the spots are spread
  // over areas.
  std::ranges::sort(_found, {}, [](const Found& found) { return found.spot->order; });
  for (const Found& found : _found) {
    // What only throws a shadow into view does not count as visible.
    if (found.byCamera) found.spot->seenInFrame = _frame;
    queue.Seen(found.byCamera, found.bySun);
    found.spot->renderer.Collect(queue);
  }
  _isCollected = true;
}

void RenderWorld::DrawFrame() {
  // Counted up first, so that a spot's initial 0 never matches a frame.
  ++_frame;
  _isCollected = false;
  if (drawer) drawer->Draw(*this, Camera::Main());
  TellVisibility();
}

void RenderWorld::Show(RenderSpot& spot) {
  // Whoever is visible already is in the list, so nobody is listed or told twice.
  if (std::exchange(spot.renderer._visible, true)) return;
  _shown.push_back(&spot.renderer);
  _changed.push_back(&spot.renderer);
}

void RenderWorld::TellVisibility() {
  // What nobody draws counts as seen, so that the game runs the same without a display.
  if (!_isCollected && _isAllShown) return;
  _isAllShown = !_isCollected;
  _changed.clear();
  // Drops renderers that are gone, were removed, or were not seen in this frame; the last two
  // kinds are told so below.
  std::erase_if(_shown, [&](const Ref<Renderer>& shown) {
    if (!shown) return true;
    const RenderSpot* spot = shown->_spot;
    if (spot && (!_isCollected || spot->seenInFrame == _frame)) return false;
    shown->_visible = false;
    _changed.push_back(shown);
    return true;
  });
  if (_isCollected) {
    for (const Found& found : _found) {
      if (found.byCamera) Show(*found.spot);
    }
  } else {
    for (const auto& [order, spot] : _spots) Show(*spot);
  }
  // The callbacks run once both lists are settled. One of them may destroy a renderer that is
  // still to come, so each is checked again.
  for (size_t i = 0; i < _changed.size(); ++i) {
    const Ref<Renderer> renderer = _changed[i];
    if (!renderer) continue;
    const bool visible = renderer->_visible;
    for (Component* component : renderer->Owner().GetComponents<Component>()) {
      Guarded([&] { visible ? component->OnBecameVisible() : component->OnBecameInvisible(); });
    }
  }
}

}  // namespace engine
