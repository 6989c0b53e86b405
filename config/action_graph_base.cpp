/*
 * Converts the arguments of actions between packed form and text, and finds the camera zones of an
 * action.
 */
#include "config/action_graph_base.h"

#include "config/action_args.h"
#include "config/packed_design.h"
#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<ActionGraphDataVo, IActionGraphBase>;

void PackText(ActionVo& action) {
  // The action's type picks T, so type must be set before args is converted, here and in
  // UnpackText.
  WithActionArgs(action.type, [&]<class T>(T) {
    const std::string packed = PackDesign<T>(action.args);
    action.args = std::same_as<T, NoArgs> ? "" : packed;
  });
}

void UnpackText(ActionVo& action) {
  WithActionArgs(action.type, [&]<class T>(T) {
    if constexpr (!std::same_as<T, NoArgs>) action.args = UnpackDesign<T>(action.args);
  });
}

std::span<const GlobalId> ActionGraphBase::GetActionCameraZones(GlobalId actionId) const {
  const ActionCameraVo* camera = Data.actionCameraDict.Find(actionId);
  // An action without a camera record is normal and gives an empty span.
  if (!camera) return {};
  return camera->cameraIds;
}

}  // namespace config
