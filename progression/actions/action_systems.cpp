/*
 * Moves actions through their life by reacting to components on their entities and to two
 * commands. A new id brings in the rest of its stage and gets its type and configuration; the type
 * lets the handler begin the stage; the start command starts those whose requirements are met;
 * completion is recorded, rewarded and asks for the next round of creation. The systems share two
 * sets in the action context, the completed ids and the active stages, which
 * InitializeActionSystem has to put in place before the others read them.
 */
#include "progression/actions/action_systems.h"

#include <algorithm>

#include "config/game_settings_base.h"
#include "economy/currency_service.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "progression/actions/action_handler.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "world/garbage/garbage_group.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"
#include "world/location/unlock_zone.h"

namespace progression {

using ecs::ActionEntity;
using foundation::GlobalId;
using IdSet = foundation::OrderedSet<GlobalId>;

namespace {

// A mistake in the tables must not stop the story.
template <class F>
void CompleteOnError(std::string_view system, std::string_view what, ActionEntity& action,
                     F&& work) {
  // Only ActionHandlerException is caught here. The failed action is marked complete, so
  // CompleteActionSystem records it and the actions that require it can still open. The action
  // needs its type before this call, as the message reads it.
  try {
    work();
  } catch (const ActionHandlerException& error) {
    engine::LogError(engine::Format("[{0}] {1} action '{2}' with type '{3}' error: {4}", system,
                                    what, action.PrimaryGlobalId()->Value, action.Type()->Value,
                                    error.what()));
    action.IsComplete(true);
  }
}

}  // namespace

void InitializeActionSystem::Initialize() {
  // Active stages start empty, since CreateStageActionsSystem skips a stage that is already in the
  // set. Completed ids are kept if the context has them.
  _actions.ReplaceActiveStages(std::make_shared<IdSet>());
  if (!_actions.HasGlobalIdSet()) _actions.SetGlobalIdSet(std::make_shared<IdSet>());
}

void GarbageGroupInitializeSystem::Initialize() {
  for (world::GarbageGroup* group : _location.Value()->All<world::GarbageGroup>()) {
    if (IsCompleted(_actions, group->actionId)) engine::Destroy(group->Owner());
  }
}

void UnlockZoneInitializeSystem::Initialize() {
  for (world::UnlockZone* zone : _location.Value()->All<world::UnlockZone>()) {
    if (!IsCompleted(_actions, zone->actionId)) {
      zone->SetLocked();
      continue;
    }
    zone->SetUnlocked();
    _navigationService.UpdatePlayerNavMesh();
  }
}

void InitializeActionsSystem::Initialize() {
  // The caches come before the command, as its handling walks the cached graph.
  _actionService.PrepareCaches(_location.Value()->locationName);
  core::CreateCreateAvailableActions(_commandBuffer);
}

void CreateAvailableActionsCmdSystem::Execute(std::span<core::CreateAvailableActionsCmd>) {
  _actionService.CreateAvailableActions();
  // New entities carry just an id at this point, and the start command's system looks at those
  // with a type, so configuration has to come in between.
  core::CreateStartAvailableActions(_commandBuffer);
}

void CreateStageActionsSystem::Execute(const ecs::Entities<ActionEntity>& entities) {
  const auto active = _actions.ActiveStages()->Set;
  for (const ActionEntity& action : entities) {
    const config::ActionVo* actionVo = _actionService.TryGet(action.PrimaryGlobalId()->Value);
    // Add returns false for a stage that is already active. The siblings created below trigger
    // this system again through their own ids, and this check ends that. With two new actions of
    // stage 4, the first brings in the stage and the second is skipped.
    if (!actionVo || !active->Add(actionVo->stageId)) continue;
    _actionService.CreateStageActions(actionVo->stageId);
  }
}

void ConfigureActionSystem::Execute(const ecs::Entities<ActionEntity>& entities) {
  for (ActionEntity& action : entities) {
    const config::ActionVo* actionVo = _actionService.TryGet(action.PrimaryGlobalId()->Value);
    if (!actionVo) continue;
    action.ReplaceType(actionVo->type);
    CompleteOnError("ConfigureActionSystem", "Configure", action, [&] {
      _actionService.GetHandler(actionVo->type).Configure(*actionVo, action);
    });
  }
}

void StartStageActionSystem::Execute(const ecs::Entities<ActionEntity>& entities) {
  for (ActionEntity& action : entities) {
    CompleteOnError("StartStageActionSystem", "Active stage", action,
                    [&] { _actionService.GetHandler(action.Type()->Value).StartStage(action); });
  }
}

void StartAvailableActionsCmdSystem::Execute(std::span<core::StartAvailableActionsCmd>) {
  for (ActionEntity& action : _configured.GetEntities()) {
    const GlobalId id = action.PrimaryGlobalId()->Value;
    // A stage is created as a whole, so entities of actions completed earlier exist too; the id
    // set keeps them from running again. The started check lets the command be repeated at will.
    if (action.IsComplete() || action.IsStarted() || IsCompleted(_actions, id)) continue;
    const config::ActionVo* actionVo = _actionService.TryGet(id);
    if (!actionVo || !AreRequirementsMet(_actions, *actionVo)) continue;
    CompleteOnError("StartAvailableActionsCmdSystem", "Start", action, [&] {
      _actionService.GetHandler(action.Type()->Value).Start(action);
      // Set after Start has returned, so an action whose Start throws is completed without being
      // marked as started.
      action.IsStarted(true);
    });
  }
}

void UpdateActionSystem::Update() {
  for (ActionEntity& action : _running.GetEntities()) {
    _actionService.GetHandler(action.Type()->Value).Update(action);
  }
}

CompleteActionSystem::CompleteActionSystem(ecs::ActionContext& actions,
                                           IActionService& actionService,
                                           core::IGameCommandBuffer& commandBuffer,
                                           const config::IGameSettingsBase& gameSettingsBase)
    : AActionSystem(actions, actionService, ecs::ActionMatcher::Complete()),
      _commandBuffer(commandBuffer),
      _rateAppActionId(gameSettingsBase.Common().ShowRateAppOnCompleteActionId) {}

void CompleteActionSystem::Execute(const ecs::Entities<ActionEntity>& entities) {
  for (const ActionEntity& action : entities) {
    const GlobalId id = action.PrimaryGlobalId()->Value;
    _actions.GlobalIdSet()->Value->Add(id);
    if (id == _rateAppActionId) engine::Publisher().showRateAppPopup();
  }
  // Sent once, after the whole batch is recorded: an action that requires two of these finds both
  // completed.
  core::CreateCreateAvailableActions(_commandBuffer);
}

void CompleteStageActionSystem::Execute(const ecs::Entities<ActionEntity>&) {
  const auto active = _actions.ActiveStages()->Set;
  // Copied because Remove below changes the set while the loop runs.
  const std::vector<GlobalId> stages(active->begin(), active->end());
  for (const GlobalId stage : stages) {
    const auto ids = _actionService.GetStageActions(stage);
    // The check reads the ids that CompleteActionSystem records, so that system has to run first.
    // With actions 1, 2 and 3 in the stage and only 1 and 2 recorded, the stage stays active.
    if (!std::ranges::all_of(ids, [&](GlobalId id) { return IsCompleted(_actions, id); })) continue;
    for (const GlobalId id : ids) {
      ActionEntity* action = GetEntityWithPrimaryGlobalId(_actions, id);
      if (!action) continue;
      // An action whose Configure threw has a type as well, so handlers must expect CompleteStage
      // without a successful Configure before it.
      if (action->HasType())
        _actionService.GetHandler(action->Type()->Value).CompleteStage(*action);
      action->IsDestroyed(true);
    }
    active->Remove(stage);
  }
}

void RewardActionSystem::Execute(const ecs::Entities<ActionEntity>& entities) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  for (const ActionEntity& action : entities) {
    const config::ActionVo* actionVo = _actionService.TryGet(action.PrimaryGlobalId()->Value);
    // The reward is paid out at the player's position, so without a player or its transform
    // nothing is added.
    if (!actionVo || !player || !player->HasTransform()) continue;
    _currencyService.PlayerAdd(actionVo->reward, player->Transform()->Value);
  }
}

BOUND_AS(InitializeActionSystem, ecs::ISystem)
BOUND_AS(GarbageGroupInitializeSystem, ecs::ISystem)
BOUND_AS(UnlockZoneInitializeSystem, ecs::ISystem)
BOUND_AS(InitializeActionsSystem, ecs::ISystem)
BOUND_AS(CreateAvailableActionsCmdSystem, ecs::ISystem)
BOUND_AS(CreateStageActionsSystem, ecs::ISystem)
BOUND_AS(ConfigureActionSystem, ecs::ISystem)
BOUND_AS(StartStageActionSystem, ecs::ISystem)
BOUND_AS(StartAvailableActionsCmdSystem, ecs::ISystem)
BOUND_AS(UpdateActionSystem, ecs::ISystem)
BOUND_AS(CompleteActionSystem, ecs::ISystem)
BOUND_AS(CompleteStageActionSystem, ecs::ISystem)
BOUND_AS(RewardActionSystem, ecs::ISystem)

}  // namespace progression
