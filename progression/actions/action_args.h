// What an action names, unpacked.
#pragma once

#include "config/action_graph_base.h"
#include "persistence/serializer/byte_convertable.h"
#include "runtime/contexts/action_entity.h"

namespace progression {

struct ActionArgs final : persistence::IByteConvertable {
  foundation::GlobalId id;
  int32_t level = 0;  // of a weapon

  std::string ToString() const override;
};

// Throws ActionHandlerException for a damaged text.
ActionArgs ReadArgs(const config::ActionVo& actionVo);
void AddArgs(ecs::ActionEntity& action, const config::ActionVo& actionVo);
const ActionArgs& ArgsOf(const ecs::ActionEntity& action);

}  // namespace progression
