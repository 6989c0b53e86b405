/*
 * Walks the objects of a level and logs its mistakes, without changing the scene or stopping at
 * the first one. CheckLevel counts the things that must be single, follows the Location to its
 * player and the ground below, then leaves things that belong in a House and garbage groups to two
 * helpers. Most mistakes go through one callback that puts the level's name in front; the house
 * check logs by itself, so that it can attach the object concerned.
 */
#include "shell/composition/level_check.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>

#include "config/design_text.h"
#include "engine/camera.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "presentation/characters/player_ep.h"
#include "presentation/garbage/garbage_ep.h"
#include "presentation/houses/house_ep.h"
#include "presentation/houses/house_places.h"
#include "presentation/interaction/interact_handler_ep.h"
#include "world/garbage/garbage_group.h"
#include "world/garbage/outside_garbage_view.h"
#include "world/location/location_view.h"

namespace shell {
namespace {

using engine::Vector3;
using Tell = std::function<void(std::string_view)>;

template <class T>
std::vector<T*> All(const engine::Scene& level) {
  std::vector<T*> found;
  for (engine::SceneObject* root : level.Roots()) {
    root->GetComponentsInChildren<T>(found, engine::Search::All);
  }
  return found;
}

// Compares in the ground's local space and only along x and z, so height plays no part. With a
// center of 0 and a size of 10, local x from -5 to 5 is carried, both edges included. An obstacle
// carries nobody.
bool CarriesSomebodyAt(const engine::NavMeshSource& ground, Vector3 place) {
  if (ground.isObstacle) return false;
  const Vector3 fromMiddle = ground.Transform().ToLocal(place) - ground.center;
  return std::abs(fromMiddle.x) <= ground.size.x / 2 && std::abs(fromMiddle.z) <= ground.size.z / 2;
}

// The fold over the comma searches the level once for each listed type, in the order given. A
// further type needs only to be named in the call.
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

void CheckGroups(const engine::Scene& level, const Tell& tell) {
  // Shared by all groups, so a piece is told whether it is listed in two groups or twice in the
  // same one.
  std::set<const engine::SceneObject*> grouped;
  for (const world::GarbageGroup* group : All<world::GarbageGroup>(level)) {
    if (group->actionId == foundation::GlobalId::Empty) continue;  // told with its options
    const std::string action = config::NameOfId(group->actionId);
    if (group->outsideGarbages.empty()) {
      tell(engine::Format("the GarbageGroup of {0} is empty", action));
    }
    for (const auto& piece : group->outsideGarbages) {
      // An empty slot has no name to tell and is passed over.
      if (!piece) continue;
      // Only real garbage gets as far as the insert below, so a piece that is none is told as such
      // each time it is listed, and not as a repeated one.
      if (!piece->GetComponent<world::IOutsideGarbageView>()) {
        tell(engine::Format("{0} in the GarbageGroup of {1} is no garbage", piece->Name(), action));
      } else if (!grouped.insert(piece.Get()).second) {
        tell(engine::Format("{0} in the GarbageGroup of {1} is already in one", piece->Name(),
                            action));
      }
    }
  }
}

}  // namespace

void CheckLevel(const engine::Scene& level) {
  const Tell tell = [&](std::string_view mistake) {
    engine::LogError(engine::Format("[Level] {0}: {1}", level.Name(), mistake));
  };
  if (All<engine::Camera>(level).size() > 1) tell("there is more than one GameCamera");
  if (All<world::LocationView>(level).size() > 1) tell("there is more than one Location");
  if (All<presentation::PlayerEp>(level).size() > 1) tell("there is more than one Player");
  if (!level.FindComponent<engine::Camera>()) tell("there is no GameCamera");
  // The chain below ends at its first mistake. The ground is therefore looked for only when there
  // is a Location with a name and a player, and the lambda relies on that when it follows
  // location->player. One fitting ground is enough.
  const auto* location = level.FindComponent<world::LocationView>();
  if (!location) {
    tell("there is no Location");
  } else if (location->locationName.empty()) {
    tell("the Location has no name");
  } else if (!location->player) {
    tell("the Location names no player");
  } else if (std::ranges::none_of(All<engine::NavMeshSource>(level), [&](const auto* ground) {
               return CarriesSomebodyAt(*ground, location->player->Transform().Position());
             })) {
    tell("there is no Ground to walk on where the player stands");
  }
  ExpectInHouse<presentation::RoomEp, presentation::RoomFurnitureEp, presentation::AHousePlaceEp,
                presentation::InteractHandlerEp, presentation::GarbageEp>(level);
  CheckGroups(level, tell);
}

}  // namespace shell
