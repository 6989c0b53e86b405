// What buffs show on their holders. No buff has a visual yet, so nothing binds these.
#pragma once

#include "runtime/contexts/buff_context.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IBuffsBase;
}
namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs
namespace world {
class IVfxService;
}

namespace combat {

// Attaches the buff's effects to the thing, for as long as the buff lasts.
void ApplyVisual(const ecs::GameEntity& entity, ecs::BuffEntity& buff,
                 const config::IBuffsBase& buffsBase, world::IVfxService& vfxService);

// Ends what all buffs show, until it is attached anew.
void ClearVfx(ecs::BuffContext& buffs);

// The player gets all effects, whoever has the buff.
class CreateVfxBuffSystem final : public ecs::IUpdateSystem {
 public:
  CreateVfxBuffSystem(ecs::BuffContext& buffs, ecs::GameContext& game,
                      const config::IBuffsBase& buffsBase, world::IVfxService& vfxService)
      : _waiting(buffs.GetGroup(ecs::BuffMatcher::WaitVfx())),
        _game(game),
        _buffsBase(buffsBase),
        _vfxService(vfxService) {}
  void Update() override;

 private:
  ecs::Group<ecs::BuffEntity>& _waiting;
  ecs::GameContext& _game;
  const config::IBuffsBase& _buffsBase;
  world::IVfxService& _vfxService;
};

class RemoveVfxBuffSystem final : public ecs::ReactiveSystem<ecs::BuffEntity> {
 public:
  explicit RemoveVfxBuffSystem(ecs::BuffContext& buffs)
      : ReactiveSystem(buffs, {ecs::BuffMatcher::Destroyed().Added()}) {}

 private:
  bool Filter(ecs::BuffEntity& buff) override { return buff.HasVfx() && buff.IsDestroyed(); }
  void Execute(const ecs::Entities<ecs::BuffEntity>& buffs) override;
};

}  // namespace combat
