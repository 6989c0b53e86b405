/*
 * Keeps the entities of a context in numbered slots and passes their changes on to groups and
 * watchers. A slot is taken from the free list on creation and returns there only when the
 * destroyed entity has been released, so an entity that somebody still retains keeps its slot.
 * Component changes arrive in ComponentChanged, which serves the groups before the watchers;
 * destruction arrives in Destroyed. Groups are made on first request and kept by matcher.
 */
#include "runtime/ecs/context.h"

#include <cstdlib>
#include <new>

#include "engine/text.h"
#include "runtime/ecs/entity_index.h"
#include "runtime/ecs/exceptions.h"
#include "runtime/ecs/temporary_list.h"

namespace ecs {

namespace {

// Most cells are never used. Memory that comes zeroed from the system takes no room before it is.
auto NewCells(size_t count) {
  auto* cells = static_cast<IComponent**>(std::calloc(count, sizeof(IComponent*)));
  if (!cells) throw std::bad_alloc();
  // Memory from calloc must go back through free, hence the deleter of its own.
  return std::unique_ptr<IComponent*[], void (*)(void*)>(cells, &std::free);
}

}  // namespace

ContextBase::ContextBase(ContextInfo info, int startCreationIndex, RetainCounting retainCounting)
    : _info(std::move(info)), _retainCounting(retainCounting), _creationIndex(startCreationIndex) {
  // Component indices are bits of a ComponentMask: 192 components still fit, 193 throw.
  if (TotalComponents() > ComponentMask::Capacity) {
    throw std::length_error(
        engine::Format("{0} has more than {1} components", _info.name, ComponentMask::Capacity));
  }
}

ContextBase::~ContextBase() {
  // Components that are freed now may hold references to entities; these must be empty already.
  _life.reset();
}

void ContextBase::AddSlot() {
  const int slot = static_cast<int>(_entities.size());
  const size_t place = slot % Entity::BlockSize;
  // Slots are numbered without gaps, so a new block is due whenever the place wraps to 0, and the
  // last block is the one this slot belongs to. Slot BlockSize + 1, for example, gets place 1 of
  // the second block.
  if (place == 0) {
    _blocks.push_back({std::make_unique<Entity::Details[]>(Entity::BlockSize),
                       NewCells(TotalComponents() * Entity::BlockSize)});
  }
  Entity& entity = *_entities.emplace_back(&NewEntity(_entityBlocks));
  entity._id.index = slot;
  entity._cells = &_blocks.back().cells[place];
  entity._details = &_blocks.back().details[place];
  entity._details->home = &_home;
  if (_retainCounting == RetainCounting::TrackOwners) {
    entity.GetExtras().owners.emplace();
  }
  _freeSlots.push_back(slot);
}

Entity& ContextBase::CreateEntityBase() {
  if (_freeSlots.empty()) AddSlot();
  // The slot freed last is used first: after 3 and then 5 were freed, 5 comes next. The fresh
  // creation index is what tells the new entity from the former one in that slot.
  Entity& entity = *_entities[_freeSlots.back()];
  _freeSlots.pop_back();
  entity._details->isSlotFree = false;
  entity._details->isEnabled = true;
  entity._id.creationIndex = _creationIndex++;
  // The context's own hold on the entity, given up at the end of Destroyed. It is taken before the
  // listeners run, so that their retaining and releasing can't free the slot.
  entity.Retain(this);
  _onEntityCreated.Raise(*this, entity);
  return entity;
}

EntityArray ContextBase::Snapshot() const {
  std::vector<Entity*>& entities = Renew(_snapshot);
  for (Entity* entity : _entities) {
    if (!entity->_details->isSlotFree) entities.push_back(entity);
  }
  return _snapshot;
}

GroupBase& ContextBase::GetGroupBase(const MatcherBase& matcher) {
  const auto [found, isNew] = _groups.try_emplace(matcher);
  if (!isNew) return *found->second;

  // The group gets the matcher stored as the map's key, not the caller's.
  found->second = NewGroup(found->first);
  GroupBase& group = *found->second;
  group._home = &_home;
  for (Entity* entity : _entities) {
    // Takes in the entities that exist already. The returned event is dropped, so this filling
    // notifies nobody.
    if (entity->IsEnabled()) group.HandleEntity(*entity);
  }
  // Nothing else will tell these of a destroyed entity: it has no component to lose.
  if (matcher.MatchesEmpty()) _groupsOfEmpty.push_back(&group);
  // From now on the group hears of changes to the components its matcher names, and of no others.
  for (int index : matcher.Indices()) _home.components.at(index).groups.push_back(&group);
  return group;
}

// At least one of the two components must be there. Both mean a replacement, which can't change
// who is in a group, so only groups with listeners need to know. One alone means the component was
// added (next) or removed (previous), and membership is worked out again.
void ContextBase::ComponentChanged(Entity& entity, int index, IComponent* previous,
                                   IComponent* next) {
  if (previous && next) {
    const ComponentStore& store = _home.components[index];
    // By position: a listener may ask for a new group, or be the first of an older one.
    for (size_t i = 0, count = store.groups.size(); i < std::min(count, store.heardGroups); ++i) {
      GroupBase& group = *store.groups[i];
      if (group.IsHeard()) group.UpdateEntity(entity, index, *previous, *next);
    }
  } else {
    UpdateGroups(entity, index, next ? *next : *previous);
  }
  for (IWatcher* watcher : _home.components[index].watchers) {
    watcher->OnComponentChanged(entity, previous, next);
  }
}

void ContextBase::UpdateGroups(Entity& entity, int index, IComponent& component) {
  struct Notification {
    GroupBase* group;
    GroupChanged listener;
  };
  if (_home.components[index].groups.empty()) return;
  // All groups are up to date before the first listener runs: it may look into any of them.
  TemporaryList<Notification> notifications;
  for (GroupBase* group : _home.components[index].groups) {
    const Event<GroupChanged>* event = group->HandleEntity(entity);
    if (!event) continue;
    for (const GroupChanged& listener : event->Listeners()) {
      // Copied together with its group, so listeners added or removed during the calls below don't
      // alter who hears of this change.
      notifications->push_back({group, listener});
    }
  }
  for (const Notification& notification : *notifications) {
    notification.listener(*notification.group, entity, index, component);
  }
}

void ContextBase::BeforeDestroy(Entity& entity) {
  _onBeforeEntityDestroyed.Raise(*this, entity);
}

// The context lets go last: until then its hold keeps the slot from being reused, so watchers and
// listeners still see this entity and not a successor.
void ContextBase::Destroyed(Entity& entity) {
  for (GroupBase* group : _groupsOfEmpty) group->RemoveSilently(entity);
  for (IWatcher* watcher : _watchers) watcher->OnDestroyed(entity);
  _onEntityDestroyed.Raise(*this, entity);
  entity.Release(this);
}

void ContextBase::Released(Entity& entity) {
  if (entity.IsEnabled()) {
    throw EntityIsNotDestroyedException(engine::Format("Cannot release {0}!", entity));
  }
  // A second release must not list the slot twice, or two living entities would be given the same
  // one.
  if (entity._details->isSlotFree) return;
  entity._details->isSlotFree = true;
  _freeSlots.push_back(entity.Id().index);
}

void ContextBase::AddWatcher(IWatcher& watcher, std::optional<int> componentIndex) {
  _watchers.push_back(&watcher);
  // Without an index the watcher hears only of destroyed entities.
  if (componentIndex) _home.components.at(*componentIndex).watchers.push_back(&watcher);
}

void ContextBase::RemoveWatcher(IWatcher& watcher) {
  std::erase(_watchers, &watcher);
  // The watcher's index isn't recorded, so all stores are searched.
  for (ComponentStore& store : _home.components) std::erase(store.watchers, &watcher);
}

void ContextBase::DestroyAllEntities() {
  // By position: listeners may create entities.
  for (size_t slot = 0; slot < _entities.size(); ++slot) {
    if (!_entities[slot]->_details->isSlotFree) _entities[slot]->Destroy();
  }

  std::string retained;
  for (Entity* entity : _entities) {
    // What is left over here was destroyed but is still retained by somebody. Enabled entities are
    // not reported.
    if (entity->_details->isSlotFree || entity->IsEnabled()) continue;
    if (!retained.empty()) retained += "\n";
    retained += entity->ToString();
    const Entity::Extras* extras = entity->_details->extras.get();
    if (!extras || !extras->owners) continue;
    // Owners are known only when they are tracked; A and B then add " - A, B" to the entity's
    // line.
    std::string_view separator = " - ";
    for (const Owner& owner : *extras->owners) {
      retained += separator;
      retained += owner.ToString();
      separator = ", ";
    }
  }
  if (!retained.empty()) throw ContextStillHasRetainedEntitiesException(ToString(), retained);
}

void ContextBase::Reset() {
  // Throws when entities are still retained, and the creation index then keeps counting from where
  // it was.
  DestroyAllEntities();
  ResetCreationIndex();
}

void ContextBase::AddEntityIndex(std::unique_ptr<IEntityIndex> entityIndex) {
  const size_t id = entityIndex->Id();
  // The id is the position: adding id 5 to a list of two makes it six long, with empty places
  // between.
  if (id >= _entityIndices.size()) _entityIndices.resize(id + 1);
  if (_entityIndices[id]) {
    throw ContextEntityIndexDoesAlreadyExistException(ToString(), entityIndex->Id());
  }
  _entityIndices[id] = std::move(entityIndex);
}

IEntityIndex& ContextBase::GetEntityIndex(int id) const {
  // A negative id becomes a huge number in the cast and ends in the exception below, as does an
  // empty place.
  if (static_cast<size_t>(id) < _entityIndices.size() && _entityIndices[id]) {
    return *_entityIndices[id];
  }
  throw ContextEntityIndexDoesNotExistException(ToString(), id);
}

}  // namespace ecs
