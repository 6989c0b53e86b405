/*
 * Gives each house view of the location an entity and then prepares the garbage found in the game.
 * Garbage gets its attribute id from its config, and its tool is chosen by the target group of
 * those attributes.
 */
#include "world/houses/house_initialize_system.h"

#include "config/attributes_base.h"
#include "config/garbage_base.h"
#include "engine/log.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "world/houses/house_view.h"
#include "world/interaction/equip_weapon_values.h"
#include "world/location/location_view.h"

namespace world {

void HouseInitializeSystem::Initialize() {
  for (IHouseView* house : _locationViewHolder.Value()->All<IHouseView>()) {
    core::Initialize(house->Present(), _game);
  }
  // Comes after the loop because binding a house also binds what stands in it, which can include
  // garbage.
  ConfigureGarbage();
}

void HouseInitializeSystem::ConfigureGarbage() {
  for (ecs::GameEntity& garbage :
       _game.GetGroup(ecs::GameMatcher::GarbagePresent()).GetEntities()) {
    const config::GarbageVo* kind = _garbageBase.TryGet(garbage.GlobalId()->Value);
    // Stays null when either the garbage or its attributes are not in the tables, so the single
    // check below covers both cases.
    const auto* attributes = kind ? _attributesBase.TryGet(kind->attributeId) : nullptr;
    if (!attributes) {
      engine::LogError(engine::Format("[HouseInitializeSystem] No garbage with id {0}",
                                      garbage.GlobalId()->Value));
      continue;
    }
    garbage.ReplaceAttributeId(kind->attributeId);
    // Switches from a fixed weapon to a choice by target group. The level is left at its default
    // of 0, so no minimum is set.
    garbage.EquipWeapon()->Value->SetTargetGroup(attributes->targetGroup);
  }
}

BOUND_AS(HouseInitializeSystem, ecs::ISystem)

}  // namespace world
