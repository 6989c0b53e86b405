#include "config/action_graph_base.h"

#include "config/action_args.h"
#include "config/packed_record.h"
#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<ActionGraphDataVo, IActionGraphBase>;

void PackText(ActionVo& action) {
  WithActionArgs(action.type, [&](auto args) {
    if constexpr (std::is_same_v<decltype(args), NoArgs>) {
      action.args.clear();
    } else {
      ReadWholeDesign(engine::Json::Parse(action.args), args);
      action.args = Pack(args);
    }
  });
}

void UnpackText(ActionVo& action) {
  WithActionArgs(action.type, [&](auto args) {
    if constexpr (!std::is_same_v<decltype(args), NoArgs>) {
      action.args = WriteDesign(Unpack<decltype(args)>(action.args)).Write();
    }
  });
}

std::span<const GlobalId> ActionGraphBase::GetActionCameraZones(GlobalId actionId) const {
  const ActionCameraVo* camera = Data.actionCameraDict.Find(actionId);
  if (!camera) return {};
  return camera->cameraIds;
}

}  // namespace config
