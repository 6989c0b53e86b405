/*
 * Moves this object's own transform from place to place while a camera preview made for it runs.
 * Celebrate and ShowWhatIsLeft work out how long their look lasts and give Lead a start and a
 * walk. Lead builds the walk when the look gets Focus and kills it on Interrupted or Complete.
 * Cheer may be reached from the walk or from the end of the look, and _onSeen decides which of
 * them counts.
 */
#include "presentation/camera/house_tour.h"

#include <algorithm>
#include <limits>

#include "engine/transform.h"
#include "presentation/floating_ui/floating_ui_root.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/camera/camera_service.h"

namespace presentation {

using engine::Vector3;

namespace {

// Seconds on the way, and there.
constexpr float Goes = 0.8f, Stays = 0.9f, Rises = 1.3f, Admires = 2.6f;

// Starts and ends without speed: 0 and 1 stay as they are, while a quarter of the time gives about
// 0.16 of the way.
float Gently(float t) {
  return t * t * (3 - 2 * t);
}

}  // namespace

void HouseTour::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  // Celebrate reads the first room and the walk divides by their number, so an empty list is
  // refused here.
  if (_rooms.empty()) throw engine::JsonException("there are no rooms");
}

std::shared_ptr<world::CameraOperation> HouseTour::Lead(Vector3 start, float seconds, Walk walk) {
  Transform().Position(start);
  const auto look = di::GetSceneContainer(Owner().Scene())
                        .Resolve<world::ICameraService>()
                        .CreatePreview(Transform(), seconds, "glance");
  const engine::Ref<HouseTour> tour(this);
  (void)look->Focus().Subscribe([tour, walk] { tour->_walk = ((*tour).*walk)(); });
  (void)look->Interrupted().Subscribe([tour, start] {
    // Back at the start, so that another Focus can build the whole walk anew from there.
    tour->_walk.Kill();
    tour->Transform().Position(start);
  });
  (void)look->Complete().Subscribe([tour] { tour->_walk.Kill(); });
  return look;
}

void HouseTour::Celebrate(std::function<void()> onSeen) {
  _onSeen = std::move(onSeen);
  // One stay longer than the walk itself, which leaves time at the last place. Two rooms give 0.9
  // + 1.7 * 2 + 1.3 + 2.6 = 8.2 seconds, and their walk takes 7.3.
  const float seconds =
      Stays + (Goes + Stays) * static_cast<float>(_rooms.size()) + Rises + Admires;
  const auto look = Lead(_rooms[0], seconds, &HouseTour::WalkThroughRooms);
  look->Patience = std::numeric_limits<float>::infinity();
  // Nobody wants to trade now.
  if (auto* panels =
          di::GetSceneContainer(Owner().Scene()).ResolveOrNull<FloatingUiRootController>()) {
    (void)look->Focus().Subscribe([panels] { panels->ShowPanels(false); });
    (void)look->Interrupted().Subscribe([panels] { panels->ShowPanels(true); });
    (void)look->Complete().Subscribe([panels] { panels->ShowPanels(true); });
  }
  // Whoever goes on is cheered where he is.
  (void)look->Complete().Subscribe([tour = engine::Ref(this)] {
    const ecs::GameEntity* player =
        di::GetSceneContainer(tour->Owner().Scene()).Resolve<ecs::GameContext>().PlayerEntity();
    // Does nothing if the walk has already cheered, as _onSeen is empty by then.
    if (player && player->HasTransform()) tour->Cheer(player->Transform()->Value->Position());
  });
}

void HouseTour::Cheer(Vector3 place) {
  if (!_onSeen) return;
  // Emptied before it is called, so that a second Cheer, even from within the callback, stops at
  // the check above.
  std::exchange(_onSeen, nullptr)();
  onWhole.Invoke(place);
}

void HouseTour::ShowWhatIsLeft() {
  constexpr float InOneLook = 5;
  // Kept in a member because WalkToPlaces reads it later, when the look gets Focus.
  _freePlaces.clear();
  auto& game = di::GetSceneContainer(Owner().Scene()).Resolve<ecs::GameContext>();
  for (const ecs::GameEntity& slot :
       game.GetGroup(ecs::GameMatcher::DecorSlotPresent()).GetEntities()) {
    if (slot.IsLocked() || slot.IsComplete() || slot.HasBlueprintId()) continue;
    const Vector3 place = slot.Transform()->Value->Position();
    // Only places already kept are compared. Of slots at x = 0, 4 and 8 the second is dropped as
    // near the first, and the third stays, being 8 away from it.
    const bool isSeen = std::ranges::any_of(
        _freePlaces, [place](Vector3 seen) { return Distance(seen, place) < InOneLook; });
    if (!isSeen) _freePlaces.push_back(place);
  }
  if (_freePlaces.empty()) return;
  // Exactly as long as the walk: three places take 5.1 seconds. The first move leads to where Lead
  // has put the transform, so it is a pause of 0.8 seconds.
  Lead(_freePlaces[0], (Goes + Stays) * static_cast<float>(_freePlaces.size()),
       &HouseTour::WalkToPlaces);
}

void HouseTour::Go(engine::Sequence& walk, Vector3 place, float seconds) {
  walk.Append(engine::MoveTo(Transform(), place, seconds).Ease(Gently));
}

engine::Sequence HouseTour::WalkThroughRooms() {
  const engine::Ref<HouseTour> tour(this);
  engine::Sequence walk;
  Vector3 middle;
  for (const Vector3 room : _rooms) {
    // Lead has already put the transform in the first room, so the walk begins with a stay.
    if (room != _rooms.front()) Go(walk, room, Goes);
    // Each room adds its share of the mean: rooms at x = 0 and x = 6 give 3.
    middle = middle + room * (1 / static_cast<float>(_rooms.size()));
    walk.AppendCallback([tour, room] { tour->onRoom.Invoke(room); });
    walk.AppendInterval(Stays);
  }
  Go(walk, _whole, Rises);
  walk.AppendCallback([tour, middle] { tour->Cheer(middle); });
  walk.AppendInterval(Admires);
  Go(walk, _afterwards, Goes);
  walk.TiedTo(tour);
  return walk;
}

engine::Sequence HouseTour::WalkToPlaces() {
  engine::Sequence walk;
  for (const Vector3 place : _freePlaces) {
    Go(walk, place, Goes);
    walk.AppendInterval(Stays);
  }
  walk.TiedTo(engine::Ref(this));
  return walk;
}

}  // namespace presentation
