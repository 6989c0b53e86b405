// A buff is an entity that names its owner. While it is applied it changes one of the owner's
// attributes; it ends when its time is over or somebody removes it.
#pragma once

#include "runtime/contexts/buff_context.h"
#include "runtime/core/add_uid_entity_system.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/countdown_system.h"
#include "runtime/ecs/command_system.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IBuffsBase;
}
namespace ecs {
class AttributeContext;
class GameContext;
}  // namespace ecs

namespace combat {

class IBuffService;

class BuffUidEntitySystem final : public core::AAddUidEntitySystem<ecs::BuffEntity> {
 public:
  explicit BuffUidEntitySystem(ecs::BuffContext& buffs) : AAddUidEntitySystem(buffs) {}
};

// Holds the listeners that want to know of every buff. Made at once, so that views find it; a reset
// of the contexts takes it away.
class InitializeSingletonBuffSystem final : public ecs::IInitializeSystem {
 public:
  explicit InitializeSingletonBuffSystem(ecs::BuffContext& buffs) : _buffs(buffs) {
    _buffs.IsSingleton(true);
  }
  void Initialize() override { _buffs.IsSingleton(true); }

 private:
  ecs::BuffContext& _buffs;
};

class RemoveBuffCommandSystem final : public ecs::ForEachCommandUpdateSystem<core::RemoveBuffCmd> {
 public:
  RemoveBuffCommandSystem(core::IGameCommandBuffer& commandBuffer, IBuffService& buffService)
      : ForEachCommandUpdateSystem(commandBuffer), _buffService(buffService) {}

 private:
  void Execute(core::RemoveBuffCmd& command) override;

  IBuffService& _buffService;
};

class ApplyBuffSystem final : public ecs::ReactiveSystem<ecs::BuffEntity> {
 public:
  ApplyBuffSystem(ecs::BuffContext& buffs, ecs::GameContext& game,
                  ecs::AttributeContext& attributes, const config::IBuffsBase& buffsBase,
                  IBuffService& buffService)
      : ReactiveSystem(buffs, {ecs::BuffMatcher::BuffId().Added()}),
        _game(game),
        _attributes(attributes),
        _buffsBase(buffsBase),
        _buffService(buffService) {}

 private:
  void Execute(const ecs::Entities<ecs::BuffEntity>& buffs) override;

  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  const config::IBuffsBase& _buffsBase;
  IBuffService& _buffService;
};

class DurationCountdownSystem final
    : public core::ACountdownSystem<ecs::BuffEntity, ecs::DurationCountdownComponent> {
 public:
  DurationCountdownSystem(ecs::BuffContext& buffs, core::ITimeProvider& timeProvider)
      : ACountdownSystem(buffs, timeProvider, ecs::BuffComponentsLookup::DurationCountdown) {}

 private:
  bool Filter(ecs::BuffEntity& buff) override { return buff.IsApplied() && !buff.IsDestroyed(); }
};

// Its time is over.
class DestroyBuffSystem final : public ecs::ReactiveSystem<ecs::BuffEntity> {
 public:
  explicit DestroyBuffSystem(ecs::BuffContext& buffs)
      : ReactiveSystem(buffs, {ecs::BuffMatcher::DurationCountdown().Removed()}) {}

 private:
  void Execute(const ecs::Entities<ecs::BuffEntity>& buffs) override;
};

// Takes back what the buff changed.
class RemoveBuffSystem final : public ecs::ReactiveSystem<ecs::BuffEntity> {
 public:
  RemoveBuffSystem(ecs::BuffContext& buffs, ecs::AttributeContext& attributes,
                   const config::IBuffsBase& buffsBase)
      : ReactiveSystem(buffs, {ecs::BuffMatcher::Destroyed().Added()}),
        _attributes(attributes),
        _buffsBase(buffsBase) {}

 private:
  bool Filter(ecs::BuffEntity& buff) override { return buff.IsApplied() && buff.IsDestroyed(); }
  void Execute(const ecs::Entities<ecs::BuffEntity>& buffs) override;

  ecs::AttributeContext& _attributes;
  const config::IBuffsBase& _buffsBase;
};

}  // namespace combat
