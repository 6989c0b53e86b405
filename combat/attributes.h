// The numbers of things that fight, move, interact or produce. They stand on an attribute entity
// that shares the thing's uid:
//
//   if (auto* attributes = core::TryGetNotDestroyedEntity(attributeContext, uid))
//     speed = GetFinal(*attributes, EAttributeType::MoveSpeed);
//
// The final value is Base x Mul + Add. Two buffs of +0.2 make a Mul of 1.4.
#pragma once

#include <cstdint>

namespace ecs {
class AttributeEntity;
}

namespace combat {

enum class EAttributeType : uint8_t {
  Damage = 0,
  HealthMax = 1,
  AttackSpeed = 2,
  MoveSpeed = 3,
  InteractSpeed = 4,
  CountdownSpeed = 5,
};

// Each tells collectors and listeners. All but Add need the attribute to be there, and throw
// without.
void Add(ecs::AttributeEntity& entity, EAttributeType type, float baseValue);
void SetBase(ecs::AttributeEntity& entity, EAttributeType type, float value);
void IncAdd(ecs::AttributeEntity& entity, EAttributeType type, float value);
void SubAdd(ecs::AttributeEntity& entity, EAttributeType type, float value);
void IncMul(ecs::AttributeEntity& entity, EAttributeType type, float value);
void SubMul(ecs::AttributeEntity& entity, EAttributeType type, float value);

float GetBase(const ecs::AttributeEntity& entity, EAttributeType type);
float GetFinal(const ecs::AttributeEntity& entity, EAttributeType type);

}  // namespace combat
