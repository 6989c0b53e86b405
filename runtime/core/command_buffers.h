// The command buffers of the two scopes, told apart by type, and the commands that several systems
// and services send.
#pragma once

#include "foundation/global_id.h"
#include "runtime/core/uid.h"
#include "runtime/ecs/command_buffer.h"

namespace core {

class IGameCommandBuffer : public ecs::CommandBuffer {};
class GameCommandBuffer final : public IGameCommandBuffer {};

class IProjectCommandBuffer : public ecs::CommandBuffer {};
class ProjectCommandBuffer final : public IProjectCommandBuffer {};

// A new player has seen the story; the location goes on with it.
struct StartIntroCmd {};
struct CreateAvailableActionsCmd {};
struct StartAvailableActionsCmd {};
struct UpdateSequenceCmd {
  core::Uid Uid;
};
struct RemoveBuffCmd {
  Uid TargetUid;
  foundation::GlobalId BuffId;
};
struct DecorSlotSpeedUpCmd {
  foundation::GlobalId Id;
};
struct DecorSlotUnpackCmd {
  foundation::GlobalId Id;
};
struct UpdateRemainingPriceCmd {
  core::Uid Uid;
};

inline void CreateCreateAvailableActions(ecs::CommandBuffer& buffer) {
  buffer.Create<CreateAvailableActionsCmd>();
}
inline void CreateStartAvailableActions(ecs::CommandBuffer& buffer) {
  buffer.Create<StartAvailableActionsCmd>();
}
inline void CreateUpdateSequence(ecs::CommandBuffer& buffer, Uid uid) {
  buffer.Create<UpdateSequenceCmd>() = {uid};
}
inline void CreateRemoveBuff(ecs::CommandBuffer& buffer, Uid targetUid,
                             foundation::GlobalId buffId) {
  buffer.Create<RemoveBuffCmd>() = {targetUid, buffId};
}
inline void CreateDecorSlotSpeedUp(ecs::CommandBuffer& buffer, foundation::GlobalId id) {
  buffer.Create<DecorSlotSpeedUpCmd>() = {id};
}
inline void CreateDecorSlotUnpack(ecs::CommandBuffer& buffer, foundation::GlobalId id) {
  buffer.Create<DecorSlotUnpackCmd>() = {id};
}
inline void CreateUpdateRemainingPrice(ecs::CommandBuffer& buffer, Uid uid) {
  buffer.Create<UpdateRemainingPriceCmd>() = {uid};
}

}  // namespace core
