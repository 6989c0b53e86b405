/*
 * Lets callers handle attributes by enum value although each is a component type of its own. A
 * table maps the value to a component index and to functions that create the component or view it
 * as the common base. Changes go through one helper that replaces the component, so that
 * collectors and listeners hear of them. Modifiers are changed by increments, which lets several
 * sources add theirs and take them back independently.
 */
#include "combat/attributes.h"

#include <array>

#include "runtime/contexts/attribute_entity.h"

namespace combat {
namespace {

using ecs::AAttributeComponent;
using ecs::AttributeEntity;
using Lookup = ecs::AttributeComponentsLookup;

// Carries what is lost once the component type is known only at run time: its index, the cast to
// the base and the way to create it.
struct AttributeInfo {
  int index;
  AAttributeComponent& (*of)(ecs::IComponent&);
  ecs::IComponent& (*create)(AttributeEntity&, int index);
};

// The lambdas capture nothing, so they turn into plain function pointers and the table can be
// constexpr. The cast is unchecked: T must be the component that lives at the given index.
template <class T>
constexpr AttributeInfo Info(int index) {
  return {
      index,
      [](ecs::IComponent& component) -> AAttributeComponent& { return static_cast<T&>(component); },
      [](AttributeEntity& entity, int i) -> ecs::IComponent& {
        return entity.CreateComponent<T>(i);
      }};
}

const AttributeInfo& InfoOf(EAttributeType type) {
  // By type.
  static constexpr std::array<AttributeInfo, 6> infos{
      Info<ecs::DamageComponent>(Lookup::Damage),
      Info<ecs::HealthMaxComponent>(Lookup::HealthMax),
      Info<ecs::AttackSpeedComponent>(Lookup::AttackSpeed),
      Info<ecs::MoveSpeedComponent>(Lookup::MoveSpeed),
      Info<ecs::InteractSpeedComponent>(Lookup::InteractSpeed),
      Info<ecs::ProduceSpeedComponent>(Lookup::ProduceSpeed),
  };
  // The enum's number is the row, so both must keep the same order; CountdownSpeed, 5, takes the
  // ProduceSpeed row. A number beyond the table throws.
  return infos.at(static_cast<size_t>(type));
}

void Change(AttributeEntity& entity, EAttributeType type, float AAttributeComponent::*field,
            float value) {
  const AttributeInfo& info = InfoOf(type);
  ecs::IComponent& component = entity.GetComponent(info.index);
  // Edits the stored component in place, so it holds the new value by the time the replacement is
  // announced.
  info.of(component).*field = value;
  entity.ReplaceComponent(info.index, component);  // by itself: who watches it is told
}

const AAttributeComponent& Find(const AttributeEntity& entity, EAttributeType type) {
  const AttributeInfo& info = InfoOf(type);
  return info.of(entity.GetComponent(info.index));
}

}  // namespace

void Add(AttributeEntity& entity, EAttributeType type, float baseValue) {
  const AttributeInfo& info = InfoOf(type);
  ecs::IComponent& component = info.create(entity, info.index);
  // Neutral modifiers: a base of 5 gives a final value of 5 x 1 + 0 = 5.
  info.of(component) = {baseValue, 0, 1};
  // Added only once its numbers are set, so that those who are told of it do not see unfinished
  // values.
  entity.AddComponent(info.index, component);
}

void SetBase(AttributeEntity& entity, EAttributeType type, float value) {
  Change(entity, type, &AAttributeComponent::Base, value);
}
void IncAdd(AttributeEntity& entity, EAttributeType type, float value) {
  Change(entity, type, &AAttributeComponent::Add, Find(entity, type).Add + value);
}
void SubAdd(AttributeEntity& entity, EAttributeType type, float value) {
  IncAdd(entity, type, -value);
}
void IncMul(AttributeEntity& entity, EAttributeType type, float value) {
  // Shares are summed, not multiplied: -0.3 and +0.2 make 1 - 0.3 + 0.2 = 0.9.
  Change(entity, type, &AAttributeComponent::Mul, Find(entity, type).Mul + value);
}
void SubMul(AttributeEntity& entity, EAttributeType type, float value) {
  IncMul(entity, type, -value);
}

float GetBase(const AttributeEntity& entity, EAttributeType type) {
  return Find(entity, type).Base;
}
float GetFinal(const AttributeEntity& entity, EAttributeType type) {
  return Find(entity, type).Final();
}

}  // namespace combat
