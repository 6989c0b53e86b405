/*
 * Keeps one location's action graph and the stage lists derived from it, and creates the entity of
 * an action that has none yet. PrepareCaches has to run first, since the lookups and both create
 * methods read what it fills. Completion isn't kept here but read from the id set in the action
 * context.
 */
#include "progression/actions/action_service.h"

#include <algorithm>

#include "engine/log.h"
#include "progression/actions/action_factory.h"
#include "progression/actions/action_handler.h"
#include "runtime/di/binding.h"

namespace progression {

using foundation::GlobalId;

bool IsCompleted(ecs::ActionContext& actions, GlobalId actionId) {
  return actions.GlobalIdSet()->Value->Contains(actionId);
}

bool AreRequirementsMet(ecs::ActionContext& actions, const config::ActionVo& action) {
  // An action without requirements passes at once, as all_of is true for an empty list; with 1 and
  // 2 required and only 1 completed it fails.
  return std::ranges::all_of(action.requiredActionIds,
                             [&](GlobalId required) { return IsCompleted(actions, required); });
}

ActionService::ActionService(ecs::ActionContext& actions,
                             const config::IActionGraphBase& actionGraphBase,
                             IActionFactory& actionFactory)
    : _actions(actions), _actionGraphBase(actionGraphBase), _actionFactory(actionFactory) {}
// Defined here because destroying the handlers needs the complete IActionHandler, which the header
// only forward-declares.
ActionService::~ActionService() = default;

void ActionService::PrepareCaches(std::string_view locationName) {
  // Both are reset before the lookup, so a failed one can't leave the previous location's data
  // behind.
  _stages.Clear();
  _graph = nullptr;
  try {
    _graph = &_actionGraphBase.GetActions(locationName);
  } catch (const std::out_of_range&) {
    engine::LogError(engine::Format("[ActionService] No action graph for '{0}'", locationName));
    return;
  }
  for (const auto& [id, action] : *_graph) {
    if (!_stages.Contains(action.stageId)) _stages.Add(action.stageId, {});
    _stages.At(action.stageId).push_back(id);
  }
}

const config::ActionVo* ActionService::TryGet(GlobalId actionId) const {
  return _graph ? _graph->Find(actionId) : nullptr;
}

// The span points into the stage lists, so the next PrepareCaches invalidates it. The stage must
// be one of the cached graph.
std::span<const GlobalId> ActionService::GetStageActions(GlobalId stageId) const {
  return _stages.At(stageId);
}

void ActionService::CreateMissing(GlobalId actionId) {
  // Keeps one entity per id, so repeated calls for the same action or stage add nothing.
  if (GetEntityWithPrimaryGlobalId(_actions, actionId)) return;
  _actions.CreateEntity().AddPrimaryGlobalId(actionId);
}

void ActionService::CreateAvailableActions() {
  if (!_graph) return;
  for (const auto& [id, action] : *_graph) {
    if (!IsCompleted(_actions, id) && AreRequirementsMet(_actions, action)) CreateMissing(id);
  }
}

void ActionService::CreateStageActions(GlobalId stageId) {
  const auto* stage = _stages.Find(stageId);
  if (!stage) return;
  for (const GlobalId id : *stage) CreateMissing(id);
}

IActionHandler& ActionService::GetHandler(config::EActionType type) {
  auto& handler = _handlers[type];  // newer tables know further types
  if (!handler) handler = _actionFactory.Create(type);
  if (!handler) {
    engine::LogError(engine::Format("[{0}] Cannot create action with type {1}. Use stub.",
                                    "ActionService", type));
    // The stub is stored in the map like a real handler, so the error is logged once per type.
    handler = std::make_unique<AutoCompleteActionHandler>();
  }
  return *handler;
}

BOUND_AS(ActionService, IActionService)

}  // namespace progression
