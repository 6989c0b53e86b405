/*
 * Gives a game entity its attribute entity, filled from the configured record and tied to it by
 * the same uid. Attributes that exist already are returned as they are, so a second call neither
 * resets health nor drops modifiers.
 */
#include "combat/attribute_service.h"

#include "combat/attributes.h"
#include "config/attributes_base.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/di/binding.h"

namespace combat {

ecs::AttributeEntity* AttributeService::Initialize(ecs::GameEntity& entity) {
  const core::Uid uid = entity.Uid()->Value;
  if (ecs::AttributeEntity* present = GetEntityWithUid(_attributes, uid)) return present;
  const config::AttributesVo* record = _attributesBase.TryGet(entity.AttributeId()->Value);
  // Leaves before anything is created or changed, so a failed call has no traces.
  if (!record) return nullptr;

  entity.ReplaceTargetGroup(record->targetGroup);
  ecs::AttributeEntity& attributes = _attributes.CreateEntity();
  attributes.AddUid(uid);
  Add(attributes, EAttributeType::HealthMax, record->health);
  // Garbage may have been half broken before.
  const float saved = entity.HasSavedHealth() ? entity.SavedHealth()->Value : record->health;
  // With a configured health of 100, a saved 40 stays 40, 150 becomes 100 and -1 becomes 100. A
  // saved 0 is kept, and HealthChangeAttributeSystem then marks the entity dead.
  attributes.AddHealth(saved >= 0 ? std::min(saved, record->health) : record->health);
  Add(attributes, EAttributeType::MoveSpeed, record->moveSpeed);
  Add(attributes, EAttributeType::AttackSpeed, record->attackSpeed);
  Add(attributes, EAttributeType::Damage, record->damage);
  Add(attributes, EAttributeType::InteractSpeed, record->interactSpeed);
  Add(attributes, EAttributeType::CountdownSpeed, record->countdownSpeed);
  attributes.AddWeaponLevel(record->weaponLevel);
  return &attributes;
}

BOUND_AS(AttributeService, IAttributeService)

}  // namespace combat
