#include "shell/composition/level_check.h"

#include <algorithm>
#include <cmath>

#include "engine/camera.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "presentation/garbage/garbage_ep.h"
#include "presentation/houses/house_ep.h"
#include "presentation/houses/house_places.h"
#include "presentation/interaction/interact_handler_ep.h"
#include "world/location/location_view.h"

namespace shell {
namespace {

using engine::Vector3;

template <class T>
std::vector<T*> All(const engine::Scene& level) {
  std::vector<T*> found;
  for (engine::SceneObject* root : level.Roots()) {
    root->GetComponentsInChildren<T>(found, engine::Search::All);
  }
  return found;
}

bool CarriesSomebodyAt(const engine::NavMeshSource& ground, Vector3 place) {
  if (ground.isObstacle) return false;
  const Vector3 fromMiddle = ground.Transform().ToLocal(place) - ground.center;
  return std::abs(fromMiddle.x) <= ground.size.x / 2 && std::abs(fromMiddle.z) <= ground.size.z / 2;
}

template <class... TThings>
void ExpectInHouse(const engine::Scene& level) {
  const auto expect = [&](const engine::Component& thing) {
    if (thing.Owner().GetComponentInParent<presentation::HouseEp>()) return;
    engine::LogError(engine::Format("[Level] {0}: {1} does nothing outside of a House: name one as "
                                    "its parent",
                                    level.Name(), thing.Owner().Name()),
                     &thing);
  };
  (std::ranges::for_each(All<TThings>(level), [&](const TThings* thing) { expect(*thing); }), ...);
}

}  // namespace

void CheckLevel(const engine::Scene& level) {
  const auto tell = [&](std::string_view mistake) {
    engine::LogError(engine::Format("[Level] {0}: {1}", level.Name(), mistake));
  };
  if (!level.FindComponent<engine::Camera>()) tell("there is no GameCamera");
  const auto grounds = All<engine::NavMeshSource>(level);
  const auto* location = level.FindComponent<world::LocationView>();
  if (std::ranges::all_of(grounds, &engine::NavMeshSource::isObstacle)) {
    tell("there is no Ground to walk on");
  } else if (!location) {
    tell("there is no Location");
  } else if (!location->player) {
    tell("the Location names no player");
  } else if (std::ranges::none_of(grounds, [&](const engine::NavMeshSource* ground) {
               return CarriesSomebodyAt(*ground, location->player->Transform().Position());
             })) {
    tell("the player stands beside what is walkable of the Ground");
  }
  ExpectInHouse<presentation::RoomEp, presentation::RoomFurnitureEp, presentation::AHousePlaceEp,
                presentation::InteractHandlerEp, presentation::GarbageEp>(level);
}

}  // namespace shell
