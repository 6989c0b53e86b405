#include "presentation/camera/house_tour.h"

#include "engine/transform.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/camera/camera_service.h"

namespace presentation {

using engine::Vector3;

namespace {

// Seconds on the way, and there.
constexpr float Goes = 0.8f, Stays = 0.9f, Rises = 1.3f, Admires = 2.6f;

float Gently(float t) {
  return t * t * (3 - 2 * t);
}

}  // namespace

void HouseTour::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  if (_rooms.empty()) throw engine::JsonException("there are no rooms");
}

void HouseTour::Celebrate() {
  // One look with a target that moves: who steers ends all of it.
  Transform().Position(_rooms[0]);
  const float seconds =
      Stays + (Goes + Stays) * static_cast<float>(_rooms.size()) + Rises + Admires;
  const auto look = di::GetSceneContainer(Owner().Scene())
                        .Resolve<world::ICameraService>()
                        .CreatePreview(Transform(), seconds, "glance");
  (void)look->Focus().Subscribe([tour = engine::Ref(this), look = std::weak_ptr(look)] {
    engine::Sequence walk = tour->Walk();
    if (const auto shown = look.lock()) {
      (void)shown->Disposed().Subscribe([walk]() mutable { walk.Kill(); });
    }
  });
}

engine::Sequence HouseTour::Walk() {
  const engine::Ref<HouseTour> tour(this);
  engine::Sequence walk;
  const auto go = [&](Vector3 place, float seconds) {
    walk.Append(engine::MoveTo(Transform(), place, seconds).Ease(Gently));
  };
  Vector3 middle;
  for (const Vector3 room : _rooms) {
    if (room != _rooms.front()) go(room, Goes);
    middle = middle + room * (1 / static_cast<float>(_rooms.size()));
    walk.AppendCallback([tour, room] { tour->onRoom.Invoke(room); });
    walk.AppendInterval(Stays);
  }
  go(_whole, Rises);
  walk.AppendCallback([tour, middle] { tour->onWhole.Invoke(middle); });
  walk.AppendInterval(Admires);
  go(_afterwards, Goes);
  walk.TiedTo(tour);
  return walk;
}

}  // namespace presentation
