// The graph of what unlocks what in this location.
#pragma once

#include <map>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "config/action_graph_base.h"
#include "runtime/contexts/action_context.h"

namespace progression {

class IActionFactory;
class IActionHandler;

class IActionService {
 public:
  virtual ~IActionService() = default;
  // Without a graph there is nothing to do, and an error in the log.
  virtual void PrepareCaches(std::string_view locationName) = 0;
  // Null when the location has no such action.
  virtual const config::ActionVo* TryGet(foundation::GlobalId actionId) const = 0;
  virtual std::span<const foundation::GlobalId> GetStageActions(
      foundation::GlobalId stageId) const = 0;
  // Those whose requirements are met, and for which there are no entities yet.
  virtual void CreateAvailableActions() = 0;
  // Also those that are done.
  virtual void CreateStageActions(foundation::GlobalId stageId) = 0;
  virtual IActionHandler& GetHandler(config::EActionType type) = 0;
};

class ActionService final : public IActionService {
 public:
  ActionService(ecs::ActionContext& actions, const config::IActionGraphBase& actionGraphBase,
                IActionFactory& actionFactory);
  ~ActionService() override;

  void PrepareCaches(std::string_view locationName) override;
  const config::ActionVo* TryGet(foundation::GlobalId actionId) const override;
  std::span<const foundation::GlobalId> GetStageActions(
      foundation::GlobalId stageId) const override;
  void CreateAvailableActions() override;
  void CreateStageActions(foundation::GlobalId stageId) override;
  IActionHandler& GetHandler(config::EActionType type) override;

 private:
  void CreateMissing(foundation::GlobalId actionId);

  ecs::ActionContext& _actions;
  const config::IActionGraphBase& _actionGraphBase;
  IActionFactory& _actionFactory;
  const config::SerializedMap<foundation::GlobalId, config::ActionVo>* _graph = nullptr;
  foundation::OrderedMap<foundation::GlobalId, std::vector<foundation::GlobalId>> _stages;
  std::map<config::EActionType, std::unique_ptr<IActionHandler>> _handlers;
};

bool IsCompleted(ecs::ActionContext& actions, foundation::GlobalId actionId);
bool AreRequirementsMet(ecs::ActionContext& actions, const config::ActionVo& action);

}  // namespace progression
