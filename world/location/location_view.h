// What the game must know of a level's scene. One stands in every level.
#pragma once

#include <string>
#include <vector>

#include "engine/level.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/timeline.h"
#include "engine/transform.h"
#include "foundation/holder.h"
#include "runtime/core/entity_present.h"

namespace world {

class LocationView final : public engine::Component, public engine::LevelConfigurable {
 public:
  // Names its saved state, its district and its settings.
  std::string locationName;
  // Played at the first start. May be missing.
  engine::Ref<engine::TimelinePlayer> introPlayable;
  engine::Ref<core::EntityPresent> player;
  engine::Ref<engine::NavMeshSurface> playerNavMeshSurface, trajectoryNavigation;

  void Configure(const engine::Json& options) override {
    ReadValue(options, *this);
    // Where the level puts the player, wherever he was saved.
    if (player) playerNavMeshSurface->entrance = player->Transform().Position();
  }
  template <class V>
  void Fields(V& v) {
    v("name", locationName);
    v("player", player);
    v("intro", introPlayable);
  }
  void OnStarted() override {
    // What the level holds outlives its entities: starting over needs it again.
    for (core::EntityPresent* present : All<core::EntityPresent>()) present->autoDestroy = false;
    // Nobody can walk before.
    playerNavMeshSurface->RequestUpdate();
    trajectoryNavigation->RequestUpdate();
  }

  // All objects of one kind, in the level's order: All<ConstructionEp>(). T may be an interface.
  // Searches the whole scene: for the start, not for every frame.
  template <class T>
  std::vector<T*> All() const {
    std::vector<T*> found;
    for (engine::SceneObject* root : Owner().Scene().Roots()) {
      root->GetComponentsInChildren<T>(found, engine::Search::All);
    }
    return found;
  }
};

class ILocationViewHolder : public foundation::IHolder<engine::Ref<LocationView>> {};
class LocationViewHolder final
    : public foundation::AHolder<engine::Ref<LocationView>, ILocationViewHolder> {};

}  // namespace world
