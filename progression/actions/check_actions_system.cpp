/*
 * Compares the objects of the level with the action graph of its location once at the start, and
 * logs the mismatches without changing anything. It goes both ways: from garbage groups and unlock
 * zones to the actions they name, then from actions not yet completed to the things they need. The
 * level, its entities and the completed ids must be in place before it runs.
 */
#include "progression/actions/check_actions_system.h"

#include <set>

#include "config/action_graph_base.h"
#include "config/design_text.h"
#include "engine/log.h"
#include "progression/actions/action_args.h"
#include "progression/actions/action_handler.h"
#include "progression/actions/action_service.h"
#include "progression/actions/world_action_handler.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "world/garbage/garbage_group.h"
#include "world/location/location_view.h"
#include "world/location/unlock_zone.h"

namespace progression {

using config::EActionType;
using foundation::GlobalId;

void CheckActionsSystem::Initialize() {
  const world::LocationView& level = *_location.Value();
  // Patterns that use only {0} leave out the second id.
  const auto tell = [&](std::string_view pattern, GlobalId first, GlobalId second = {}) {
    engine::LogError(
        engine::Format("[Level] {0}: {1}", level.locationName,
                       engine::Format(pattern, config::NameOfId(first), config::NameOfId(second))));
  };
  const config::SerializedMap<GlobalId, config::ActionVo>* graph = nullptr;
  try {
    graph = &_actionGraphBase.GetActions(level.locationName);
  } catch (const std::out_of_range&) {
    return;  // which is told already
  }

  // Filled while the groups are checked, then used below to find garbage actions that no group
  // names.
  std::set<GlobalId> groups;
  const auto expectAction = [&](GlobalId id, EActionType type, std::string_view pattern) {
    if (id == GlobalId::Empty) return;  // its options were wrong, and that is told
    // An action of another type is reported like a missing one, because the object would be tied
    // to an action that isn't meant for it.
    const config::ActionVo* action = graph->Find(id);
    if (!action || action->type != type) tell(pattern, id);
  };
  for (const auto* group : level.All<world::GarbageGroup>()) {
    groups.insert(group->actionId);
    expectAction(group->actionId, EActionType::DestroyGarbage,
                 "a GarbageGroup is for {0}, which is no DestroyGarbage action of this level");
  }
  for (const auto* zone : level.All<world::UnlockZone>()) {
    expectAction(zone->actionId, EActionType::UnlockZone,
                 "an UnlockZone waits for {0}, which is no UnlockZone action of this level");
  }

  for (const auto& [id, action] : *graph) {
    if (IsCompleted(_actions, id)) continue;  // its things may be gone
    if (action.type == EActionType::DestroyGarbage && !groups.contains(id)) {
      tell("{0} has no GarbageGroup", id);
    }
    // The other types have no row in the world action table, so there is no target to look up.
    if (!FindWorldAction(action.type)) continue;
    // Arguments that can't be read throw. Catching inside the loop lets the check go on with the
    // next action.
    try {
      const GlobalId thing = ReadArgs(action).id;
      if (!GetEntityWithPrimaryGlobalId(_game, thing))
        tell("{0} opens {1}, which is missing", id, thing);
    } catch (const ActionHandlerException&) {
      // Told when it begins.
    }
  }
}

BOUND_AS(CheckActionsSystem, ecs::ISystem)

}  // namespace progression
