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
  if (IComponent* component = _components.at(index)) return *component;
  throw EntityDoesNotHaveComponentException(index,
                                            Describe("Cannot get component '{0}' from {1}!", index),
                                            "Test HasComponent before reading it.");
}

std::vector<IComponent*> Entity::GetComponents() const {
  std::vector<IComponent*> present;
  std::copy_if(_components.begin(), _components.end(), std::back_inserter(present),
               [](const IComponent* component) { return component != nullptr; });
  return present;
}

std::vector<IComponent*>& Entity::GetComponentPool(int index) const {
  return _context->_componentPools[index];
}

IComponent& Entity::Keep(std::unique_ptr<IComponent> component) {
  return *_context->_components.emplace_back(std::move(component));
}

void Entity::AddComponent(int index, IComponent& component) {
  constexpr std::string_view failure = "Cannot add component '{0}' to {1}!";
  CheckEnabled(failure, index);
  if (HasComponent(index)) {
    throw EntityAlreadyHasComponentException(index, Describe(failure, index),
                                             "Test HasComponent first, or call ReplaceComponent.");
  }
  _components[index] = &component;
  _context->ComponentChanged(*this, index, nullptr, &component);
  _onComponentAdded.Raise(*this, index, component);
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
  for (int index = 0; index < TotalComponents(); ++index) {
    if (HasComponent(index)) Exchange(index, nullptr);
  }
}

void Entity::Exchange(int index, IComponent* next) {
  IComponent* previous = _components[index];
  _components[index] = next;
  _context->ComponentChanged(*this, index, previous, next);
  if (next) {
    _onComponentReplaced.Raise(*this, index, *previous, *next);
  } else {
    _onComponentRemoved.Raise(*this, index, *previous);
  }
  // Only now: listeners still read the previous values.
  if (next == previous) return;
  previous->Dispose();
  GetComponentPool(index).push_back(previous);
}

void Entity::Destroy() {
  if (!_isEnabled) throw EntityIsNotEnabledException(engine::Format("Cannot destroy {0}!", *this));
  const GenId id = _id;
  _context->BeforeDestroy(*this);
  _onBeforeDestroyEntity.Raise(*this);
  if (!_isEnabled || _id != id) return;  // a listener destroyed it

  _isEnabled = false;
  RemoveAllComponents();

  // The slot may be free once the context let go, and this object another entity before the last
  // listener is called. So the old listeners go first.
  _onComponentAdded.RemoveAllListeners();
  _onComponentReplaced.RemoveAllListeners();
  _onComponentRemoved.RemoveAllListeners();
  _onBeforeDestroyEntity.RemoveAllListeners();
  const Event<EntityEvent> destroyed = _onDestroyEntity.Take();
  _context->Destroyed(*this);
  destroyed.Raise(*this);
}

void Entity::Retain(Owner owner) {
  if (_owners) {
    if (std::find(_owners->begin(), _owners->end(), owner) != _owners->end()) {
      throw EntityIsAlreadyRetainedByOwnerException(ToString(), owner.ToString());
    }
    _owners->push_back(owner);
  }
  ++_retainCount;
}

void Entity::Release(Owner owner) {
  if (_owners && std::erase(*_owners, owner) == 0) {
    throw EntityIsNotRetainedByOwnerException(ToString(), owner.ToString());
  }
  if (--_retainCount != 0) return;
  _context->Released(*this);
  _onEntityReleased.Take().Raise(*this);
}

void Entity::CheckEnabled(std::string_view pattern, int index) const {
  if (!_isEnabled) throw EntityIsNotEnabledException(Describe(pattern, index));
}

std::string Entity::Describe(std::string_view pattern, int index) const {
  return engine::Format(pattern, _context->Info().componentNames[index], *this);
}

}  // namespace ecs
