/*
 * Shows the level of the player's tool while the game still has targets for it. Each interval
 * boils player, weapon and targets down to one number, and the panel is called only when that
 * number changes.
 */
#include "combat/weapons/weapon_panel_system.h"

#include "combat/player_views.h"
#include "combat/weapons/weapon_service.h"
#include "config/weapons_base.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_entity.h"
#include "runtime/di/binding.h"
#include "world/entity_queries.h"

namespace combat {

int WeaponPanelSystem::FindLevel() const {
  const ecs::GameEntity* player = _game.PlayerEntity();
  const ecs::WeaponEntity* weapon =
      player ? _weaponService.GetWeapon(player->Uid()->Value, _panel->WeaponId()) : nullptr;
  if (!weapon || !weapon->HasInfo()) return 0;
  return world::GetTargetsByGroup(_game, weapon->Info()->Value->targetGroups)->empty()
             ? 0
             : weapon->Level()->Value;
}

void WeaponPanelSystem::UpdateInterval() {
  if (!_panel) return;
  const int level = FindLevel();
  // Unknown is -1, so the first result gets through even when it is 0, which closes the panel.
  if (std::exchange(_level, level) == level) return;
  level > 0 ? _panel->ShowLevel(level) : _panel->Close();
}

BOUND_AS(WeaponPanelSystem, ecs::ISystem)

}  // namespace combat
