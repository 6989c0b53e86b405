/*
 * Lets camera zones interact according to the running actions. When an action starts, the zones of
 * all running actions are gathered and compared with the list kept in the action context; when one
 * completes and none is left running, the zones on that list are switched off and the list is
 * removed. Both systems rely on the list naming the zones that were switched on last.
 */
#include "progression/actions/camera_zone_systems.h"

#include "config/action_graph_base.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"

namespace progression {

using ecs::ActionEntity;
using ecs::ActionMatcher;
using foundation::GlobalId;

namespace {

// Destroyed actions are left out too, so they neither keep a zone on nor count as running.
ecs::Group<ActionEntity>& Running(ecs::ActionContext& actions) {
  return actions.GetGroup(ActionMatcher::AllOf(ActionMatcher::Started())
                              .NoneOf(ActionMatcher::Complete(), ActionMatcher::Destroyed()));
}

// On means that the zone stops ignoring interaction, hence the negation. An id without an entity
// is passed over.
void Switch(ecs::GameContext& game, GlobalId zoneId, bool on) {
  if (auto* zone = GetEntityWithPrimaryGlobalId(game, zoneId)) zone->IsIgnoreInteracting(!on);
}

}  // namespace

ActiveCameraZoneActionSystem::ActiveCameraZoneActionSystem(
    ecs::ActionContext& actions, ecs::GameContext& game,
    const config::IActionGraphBase& actionGraphBase)
    : ReactiveSystem(actions, {ActionMatcher::Started().Added()}),
      _actions(actions),
      _game(game),
      _actionGraphBase(actionGraphBase),
      _running(Running(actions)) {}

void ActiveCameraZoneActionSystem::Execute(const ecs::Entities<ActionEntity>&) {
  // A set, since two running actions may name the same zone. With 1 and 2 stored and 2 and 3
  // wanted, 1 is switched off, 2 and 3 are switched on, and 2 and 3 are stored.
  foundation::OrderedSet<GlobalId> wanted;
  for (const ActionEntity& action : _running.GetEntities()) {
    for (const GlobalId id :
         _actionGraphBase.GetActionCameraZones(action.PrimaryGlobalId()->Value)) {
      wanted.Add(id);
    }
  }
  if (_actions.HasCameraZone()) {
    for (const GlobalId id : _actions.CameraZone()->Ids) {
      if (!wanted.Contains(id)) Switch(_game, id, false);
    }
  }
  for (const GlobalId id : wanted) Switch(_game, id, true);
  _actions.ReplaceCameraZone(std::vector<GlobalId>(wanted.begin(), wanted.end()));
}

DisableAllCameraZoneActionSystem::DisableAllCameraZoneActionSystem(ecs::ActionContext& actions,
                                                                   ecs::GameContext& game)
    : ReactiveSystem(actions, {ActionMatcher::Complete().Added()}),
      _actions(actions),
      _game(game),
      _running(Running(actions)) {}

void DisableAllCameraZoneActionSystem::Execute(const ecs::Entities<ActionEntity>&) {
  if (_running.Count() > 0 || !_actions.HasCameraZone()) return;
  for (const GlobalId id : _actions.CameraZone()->Ids) Switch(_game, id, false);
  // Without the list, further completions return early and the next start has nothing to switch
  // off.
  _actions.RemoveCameraZone();
}

BOUND_AS(ActiveCameraZoneActionSystem, ecs::ISystem)
BOUND_AS(DisableAllCameraZoneActionSystem, ecs::ISystem)

}  // namespace progression
