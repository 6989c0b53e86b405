#include "runtime/ecs/entity.h"

#include <algorithm>

#include "engine/text.h"
#include "runtime/ecs/context.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

std::string IComponent::ToString() const {
  return engine::TypeName(typeid(*this));
}

std::string Entity::ToString() const {
  std::string components;
  for (const IComponent* component : GetComponents()) {
    if (!components.empty()) components += ", ";
    components += component->ToString();
  }
  return engine::Format("Entity_{0}({1})", _id.index, components);
}

IComponent& Entity::GetComponent(int index) const {
  if (index < 0 || index >= TotalComponents()) {
    throw std::out_of_range(engine::Format("No component has the index {0}", index));
  }
  if (IComponent* component = FindComponent(index)) return *component;
  throw EntityDoesNotHaveComponentException(index,
                                            Describe("Cannot get component '{0}' from {1}!", index),
                                            "Test HasComponent before reading it.");
}

std::vector<IComponent*> Entity::GetComponents() const {
  std::vector<IComponent*> present;
  for (int index = _components.Next(0); index >= 0; index = _components.Next(index + 1)) {
    present.push_back(FindComponent(index));
  }
  return present;
}

int Entity::TotalComponents() const {
  return Context().TotalComponents();
}

void Entity::AddComponent(int index, IComponent& component) {
  constexpr std::string_view failure = "Cannot add component '{0}' to {1}!";
  CheckEnabled(failure, index);
  if (HasComponent(index)) {
    throw EntityAlreadyHasComponentException(index, Describe(failure, index),
                                             "Test HasComponent first, or call ReplaceComponent.");
  }
  std::vector<IComponent*>& bySlot = _home->components[index].bySlot;
  if (bySlot.size() <= static_cast<size_t>(_id.index)) bySlot.resize(_id.index + 1);
  bySlot[_id.index] = &component;
  _components.Add(index);
  Context().ComponentChanged(*this, index, nullptr, &component);
  if (_extras) _extras->componentAdded.Raise(*this, index, component);
}

void Entity::RemoveComponent(int index) {
  constexpr std::string_view failure = "Cannot remove component '{0}' from {1}!";
  CheckEnabled(failure, index);
  if (!HasComponent(index)) {
    throw EntityDoesNotHaveComponentException(index, Describe(failure, index),
                                              "Test HasComponent before removing it.");
  }
  Exchange(index, nullptr);
}

void Entity::ReplaceComponent(int index, IComponent& component) {
  CheckEnabled("Cannot replace component '{0}' on {1}!", index);
  if (HasComponent(index)) {
    Exchange(index, &component);
  } else {
    AddComponent(index, component);
  }
}

void Entity::RemoveAllComponents() {
  for (int index = _components.Next(0); index >= 0; index = _components.Next(index + 1)) {
    Exchange(index, nullptr);
  }
}

void Entity::Exchange(int index, IComponent* next) {
  IComponent* previous = std::exchange(_home->components[index].bySlot[_id.index], next);
  if (!next) _components.Remove(index);
  Context().ComponentChanged(*this, index, previous, next);
  if (_extras && next) _extras->componentReplaced.Raise(*this, index, *previous, *next);
  if (_extras && !next) _extras->componentRemoved.Raise(*this, index, *previous);
  // Only now: listeners still read the previous values.
  if (next == previous) return;
  previous->Dispose();
  GetComponentPool(index).push_back(previous);
}

void Entity::Destroy() {
  if (!_isEnabled) throw EntityIsNotEnabledException(engine::Format("Cannot destroy {0}!", *this));
  const GenId id = _id;
  Context().BeforeDestroy(*this);
  if (_extras) _extras->beforeDestroy.Raise(*this);
  if (!_isEnabled || _id != id) return;  // a listener destroyed it

  _isEnabled = false;
  RemoveAllComponents();

  // The slot may be free once the context let go, and this object another entity before the last
  // listener is called. So the old listeners go first.
  Event<EntityEvent> destroyed;
  if (_extras) {
    _extras->componentAdded.RemoveAllListeners();
    _extras->componentReplaced.RemoveAllListeners();
    _extras->componentRemoved.RemoveAllListeners();
    _extras->beforeDestroy.RemoveAllListeners();
    destroyed = _extras->destroy.Take();
  }
  Context().Destroyed(*this);
  destroyed.Raise(*this);
}

void Entity::AddOwner(Owner owner) {
  if (std::ranges::find(*_extras->owners, owner) != _extras->owners->end()) {
    throw EntityIsAlreadyRetainedByOwnerException(ToString(), owner.ToString());
  }
  _extras->owners->push_back(owner);
}

void Entity::RemoveOwner(Owner owner) {
  if (std::erase(*_extras->owners, owner) == 0) {
    throw EntityIsNotRetainedByOwnerException(ToString(), owner.ToString());
  }
}

void Entity::Free() {
  Context().Released(*this);
  if (_extras) _extras->released.Take().Raise(*this);
}

void Entity::CheckEnabled(std::string_view pattern, int index) const {
  if (!_isEnabled) throw EntityIsNotEnabledException(Describe(pattern, index));
}

std::string Entity::Describe(std::string_view pattern, int index) const {
  return engine::Format(pattern, Context().Info().componentNames[index], *this);
}

}  // namespace ecs
