// To get rid of a group of garbage.
#pragma once

#include <span>

#include "progression/missions/mission.h"
#include "world/entity_queries.h"
#include "world/location/location_view.h"

namespace economy {
class ICurrencyService;
}
namespace ecs {
class ActionContext;
class AttributeContext;
class GameContext;
class WeaponContext;
}  // namespace ecs

namespace progression {

// MissionFactory has the container construct this and passes no arguments itself, so another
// dependency means one more constructor parameter and no change there.
class DestroyGarbageGroupMission final : public AMission {
 public:
  DestroyGarbageGroupMission(ecs::GameContext& game, ecs::ActionContext& actions,
                             ecs::WeaponContext& weapons, ecs::AttributeContext& attributes,
                             economy::ICurrencyService& currencyService,
                             world::ILocationViewHolder& location)
      : _game(game),
        _actions(actions),
        _weapons(weapons),
        _attributes(attributes),
        _currencyService(currencyService),
        _location(location) {}

  void Initialize() override;
  void Execute() override;
  void OnTargetShown() override;

 private:
  using Pieces = std::span<ecs::GameEntity* const>;

  world::EntityList FindLeft() const;
  // Pieces is a view that owns nothing, so the list behind it must stay alive for the whole call.
  void TargetNearest(Pieces left);
  void AskForFuel(Pieces left);

  // These references are borrowed, so what they refer to must outlive the mission.
  ecs::GameContext& _game;
  ecs::ActionContext& _actions;
  ecs::WeaponContext& _weapons;
  ecs::AttributeContext& _attributes;
  economy::ICurrencyService& _currencyService;
  world::ILocationViewHolder& _location;
  engine::Ref<engine::SceneObject> _group;
  std::vector<engine::Ref<engine::SceneObject>> _pieces;
  // The start value of -1 is no possible count, so the first real count differs from it even when
  // that is 0.
  int _destroyed = -1;  // that the player was told of
};

}  // namespace progression
