// What unlocks what: each action waits for others, opens something in the world, and rewards.
#pragma once

#include "config/action_type.h"
#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct ActionVo {
  GlobalId id;
  GlobalId stageId;
  EActionType type{};
  std::string args;  // packed, see action_args.h
  ArrayRef<GlobalId> requiredActionIds;
  ArrayRef<CurrencyAmount> reward;

  template <class V>
  void Fields(V& v) {
    v("id", id), v("stageId", stageId), v("type", type), v("args", args),
        v("requiredActionIds", requiredActionIds), v("reward", reward);
  }
};

struct LocationActionGraphVo {
  SerializedMap<GlobalId, ActionVo> actions;

  template <class V>
  void Fields(V& v) {
    v("actions", actions);
  }
};

struct ActionCameraVo {
  ArrayRef<GlobalId> cameraIds;  // camera zones that are on while the action runs

  template <class V>
  void Fields(V& v) {
    v("cameraIds", cameraIds);
  }
};

struct ActionGraphDataVo {
  SerializedMap<std::string, LocationActionGraphVo> dict;
  SerializedMap<GlobalId, ActionCameraVo> actionCameraDict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict), v("actionCameraDict", actionCameraDict);
  }
};

// Between the packed arguments and JSON text, for tables that people write.
void PackText(ActionVo& action);
void UnpackText(ActionVo& action);

class IActionGraphBase {
 public:
  virtual ~IActionGraphBase() = default;
  // Throws std::out_of_range for a location without actions.
  virtual const SerializedMap<GlobalId, ActionVo>& GetActions(
      std::string_view locationId) const = 0;
  virtual std::span<const GlobalId> GetActionCameraZones(GlobalId actionId) const = 0;
};

class ActionGraphBase final : public ARemoteBase<ActionGraphDataVo, IActionGraphBase> {
 public:
  explicit ActionGraphBase(const IAppConfigService& appConfig)
      : ARemoteBase("ActionGraphData", "action_graph_data", appConfig) {}

  const SerializedMap<GlobalId, ActionVo>& GetActions(std::string_view locationId) const override {
    return Data.dict.At(locationId).actions;
  }
  std::span<const GlobalId> GetActionCameraZones(GlobalId actionId) const override;
};

}  // namespace config
