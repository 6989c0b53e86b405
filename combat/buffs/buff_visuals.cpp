/*
 * Spawns the effects configured for a buff inside an entity's containers and keeps on the buff the
 * subscriptions that dispose them. CreateVfxBuffSystem works off the buffs flagged as waiting, and
 * RemoveVfxBuffSystem disposes the effects of destroyed ones. ClearVfx disposes them too but
 * raises the flag again, so that a later update spawns them anew.
 */
#include "combat/buffs/buff_visuals.h"

#include "config/buff_visual_data.h"
#include "config/buffs_base.h"
#include "media/effects/vfx_object.h"
#include "runtime/contexts/game_context.h"
#include "world/vfx_container_view.h"
#include "world/vfx_service.h"

namespace combat {
namespace {

void End(const ecs::BuffEntity& buff) {
  for (engine::Subscription& effect : *buff.Vfx()->List) effect.Dispose();
}

}  // namespace

void ApplyVisual(const ecs::GameEntity& entity, ecs::BuffEntity& buff,
                 const config::IBuffsBase& buffsBase, world::IVfxService& vfxService) {
  const auto visual = buffsBase.GetVisual(buff.BuffId()->Value);
  if (!visual) return;
  auto shown = std::make_shared<std::vector<engine::Subscription>>();
  for (const config::BuffVfxInfo& info : visual->vfxInfos) {
    media::VfxObject* effect = vfxService.CreateVfx(info.name);
    if (!effect) continue;
    engine::Transform& container = *entity.VfxContainer()->Value->GetContainer(info.container);
    effect->Owner().SetParent(&container.Owner());
    effect->Transform().LocalPosition({});
    if (info.alignWithParent) effect->Transform().Rotation(container.Rotation());
    // Effects that end by time stay out of the list, so the end of the buff does not cut them
    // short.
    if (effect->KillByTime()) continue;
    shown->push_back(engine::Subscription::Of([effect = engine::Ref(*effect)] {
      if (effect) effect->Dispose();
    }));
  }
  buff.AddVfx(shown);
}

void ClearVfx(ecs::BuffContext& buffs) {
  for (ecs::BuffEntity& buff : buffs.GetGroup(ecs::BuffMatcher::BuffId()).GetEntities()) {
    if (buff.HasVfx()) {
      End(buff);
      buff.RemoveVfx();
    }
    buff.IsWaitVfx(true);
  }
}

void CreateVfxBuffSystem::Update() {
  const ecs::GameEntity* player = _game.PlayerEntity();
  // Without a player or its container the flags stay set, and the buffs are tried again in a later
  // update.
  if (_waiting.Count() == 0 || !player || !player->HasVfxContainer()) return;
  for (ecs::BuffEntity& buff : _waiting.GetEntities()) {
    buff.IsWaitVfx(false);
    if (!buff.IsDestroyed()) ApplyVisual(*player, buff, _buffsBase, _vfxService);
  }
}

void RemoveVfxBuffSystem::Execute(const ecs::Entities<ecs::BuffEntity>& buffs) {
  for (const ecs::BuffEntity& buff : buffs) End(buff);
}

}  // namespace combat
