/*
 * Indexes helpers by the room that unlocks them, and answers a missing extra parameter with a
 * shared empty set, so callers need no null check.
 */
#include "config/hire_assistants_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<HireAssistantsVo, IHireAssistantsBase>;

const ExtraParamValues& HireAssistantVo::GetExtraParam(std::string_view name) const {
  const ExtraParamValues* values = extraParams.Find(name);
  return values ? *values : ExtraParamValues::Empty;
}

void HireAssistantsBase::OnDataLoaded() {
  _byRoom.Clear();
  for (const auto& [id, assistant] : Data.dict) _byRoom.Add(assistant.requiredRoomId, id);
}

}  // namespace config
