/*
 * Changes the components of an entity and carries it from destruction to release, telling the
 * context and the entity's own listeners on the way. Replacing and removing meet in Exchange,
 * which swaps the cell, notifies, and only then puts the old component into its store's pool;
 * adding writes the cell itself, having nothing to put away. Destroy empties the entity the same
 * way before the context lets go of it, and Free hands the object back when the last owner
 * releases it. Cells and mask must always change together, since lookups read the cells and loops
 * read the mask.
 */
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
  // FindComponent does not check its index, so a wrong one has to stop here before it addresses a
  // cell outside the block.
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
  const ComponentMask& components = Components();
  // Next gives the first index present at or after its argument, and a negative number when none
  // is left. With components 2 and 5 the loop asks for 0, 3 and 6, and the last answer ends it.
  for (int index = components.Next(0); index >= 0; index = components.Next(index + 1)) {
    present.push_back(FindComponent(index));
  }
  return present;
}

int Entity::TotalComponents() const {
  return Context().TotalComponents();
}

void Entity::AddComponent(int index, IComponent& component) {
  if (!_details->isEnabled || HasComponent(index)) FailToAdd(index);
  // Cell and mask are both written before anyone is told, so listeners already find the component.
  // Component 2 lies 496 cells after the entity's first one.
  _cells[index * BlockSize] = &component;
  _details->components.Add(index);
  if (Store(index).IsWatched()) Context().ComponentChanged(*this, index, nullptr, &component);
  if (Extras* extras = _details->extras.get())
    extras->componentAdded.Raise(*this, index, component);
}

void Entity::FailToAdd(int index) const {
  constexpr std::string_view failure = "Cannot add component '{0}' to {1}!";
  // Checked first, so a destroyed entity is reported as such even if it also has the component.
  CheckEnabled(failure, index);
  throw EntityAlreadyHasComponentException(index, Describe(failure, index),
                                           "Test HasComponent first, or call ReplaceComponent.");
}

void Entity::RemoveComponent(int index) {
  if (!_details->isEnabled || !HasComponent(index)) FailToRemove(index);
  Exchange(index, nullptr);
}

void Entity::FailToRemove(int index) const {
  constexpr std::string_view failure = "Cannot remove component '{0}' from {1}!";
  CheckEnabled(failure, index);
  throw EntityDoesNotHaveComponentException(index, Describe(failure, index),
                                            "Test HasComponent before removing it.");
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
  const ComponentMask& components = Components();
  for (int index = components.Next(0); index >= 0; index = components.Next(index + 1)) {
    Exchange(index, nullptr);
  }
}

// Needs a component in the cell, because the previous one is dereferenced below. Callers test for
// it or walk the mask. A null next means removal.
void Entity::Exchange(int index, IComponent* next) {
  ComponentStore& store = Store(index);
  IComponent* previous = std::exchange(_cells[index * BlockSize], next);
  if (!next) _details->components.Remove(index);
  if (next ? store.HearsReplacements() : store.IsWatched()) {
    Context().ComponentChanged(*this, index, previous, next);
  }
  if (Extras* extras = _details->extras.get()) {
    if (next) {
      extras->componentReplaced.Raise(*this, index, *previous, *next);
    } else {
      extras->componentRemoved.Raise(*this, index, *previous);
    }
  }
  // Only now: listeners still read the previous values.
  if (next == previous) return;
  // A component replaced by itself has raised its events but must not get here: it is still in the
  // cell, and the pool would hand it out a second time.
  previous->Dispose();
  store.left.push_back(previous);
}

void Entity::Destroy() {
  if (!_details->isEnabled)
    throw EntityIsNotEnabledException(engine::Format("Cannot destroy {0}!", *this));
  // A copy, because a listener may destroy this entity and the object may then serve a new,
  // enabled one. Only the differing id tells the two apart.
  const GenId id = _id;
  Context().BeforeDestroy(*this);
  if (Extras* extras = _details->extras.get()) extras->beforeDestroy.Raise(*this);
  if (!_details->isEnabled || _id != id) return;  // a listener destroyed it

  // Disabled before the components go, so that listeners told of the removals can't add new ones.
  // RemoveAllComponents does not test the flag and still works.
  _details->isEnabled = false;
  RemoveAllComponents();

  // The slot may be free once the context let go, and this object another entity before the last
  // listener is called. So the old listeners go first.
  Event<EntityEvent> destroyed;
  if (Extras* extras = _details->extras.get()) {
    // These lists are cleared only after the components have left, so their listeners heard of
    // each removal. The released list stays, as it is raised later in Free.
    extras->componentAdded.RemoveAllListeners();
    extras->componentReplaced.RemoveAllListeners();
    extras->componentRemoved.RemoveAllListeners();
    extras->beforeDestroy.RemoveAllListeners();
    destroyed = extras->destroy.Take();
  }
  Context().Destroyed(*this);
  destroyed.Raise(*this);
}

void Entity::AddOwner(Owner owner) {
  std::vector<Owner>& owners = *_details->extras->owners;
  if (std::ranges::find(owners, owner) != owners.end()) {
    throw EntityIsAlreadyRetainedByOwnerException(ToString(), owner.ToString());
  }
  // Retain counts only after this returns, so a refused owner leaves the count unchanged.
  owners.push_back(owner);
}

void Entity::RemoveOwner(Owner owner) {
  // AddOwner lets an owner in once, so this erases one entry or none. The exception comes before
  // Release lowers the count.
  if (std::erase(*_details->extras->owners, owner) == 0) {
    throw EntityIsNotRetainedByOwnerException(ToString(), owner.ToString());
  }
}

void Entity::Free() {
  Context().Released(*this);
  // Take empties the list before the call, so listeners of this entity do not stay for the next
  // one that uses the object.
  if (Extras* extras = _details->extras.get()) extras->released.Take().Raise(*this);
}

void Entity::CheckEnabled(std::string_view pattern, int index) const {
  if (!_details->isEnabled) throw EntityIsNotEnabledException(Describe(pattern, index));
}

std::string Entity::Describe(std::string_view pattern, int index) const {
  return engine::Format(pattern, Context().Info().componentNames[index], *this);
}

}  // namespace ecs
