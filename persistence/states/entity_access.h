// Copies saved records to entities and back. A saved kind names its entity class, its record and
// the properties that travel between them, in order:
//
//   struct StationAccess : AMultipleEntityGroupAccess<ecs::GameEntity, StationStateVo,
//                              UidPropertyAccess, PrimaryGlobalIdPropertyAccess> {
//     explicit StationAccess(ecs::GameContext& context)
//         : AMultipleEntityGroupAccess(context, ecs::GameMatcher::StationPresent()) {}
//   };
//
// One record or entity that fails is logged and left out; the others are read and written.
#pragma once

#include <algorithm>
#include <exception>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "runtime/core/uid_generator.h"
#include "runtime/ecs/context.h"

namespace persistence {

namespace detail {
void LogFailedRead(const std::type_info& access, const std::type_info& record,
                   const std::exception& cause);
void LogFailedWrite(const std::type_info& access, const ecs::Entity& entity,
                    const std::exception& cause);
void LogSeveral(const std::type_info& access);

// By which the record of a thing that stays for good knows it; others have none.
auto LastingId(const auto& record) {
  if constexpr (requires { record.WeaponId; }) {
    return record.WeaponId;
  } else if constexpr (requires { record.Uid, record.PrimaryGlobalId; }) {
    return record.PrimaryGlobalId;
  }
}
template <class TState>
concept LastingState = !std::is_void_v<decltype(LastingId(std::declval<const TState&>()))>;
}  // namespace detail

template <class TEntity, class TState, class... Properties>
class EntityAccess {
 protected:
  EntityAccess(ecs::Context<TEntity>& context, const ecs::Matcher<TEntity>& matcher)
      : _context(context), _group(context.GetGroup(matcher)) {}
  ~EntityAccess() = default;

  // Whether an entity of the group is saved.
  virtual bool Filter(const TEntity& entity) const {
    if constexpr (requires { entity.IsDestroyed(); }) return !entity.IsDestroyed();
    return true;
  }
  // What a loaded entity needs besides its properties.
  virtual void OnEntitySetState(TEntity&) {}

  void ReadEntity(const TState& record) {
    TEntity& entity = _context.CreateEntity();
    try {
      (Properties::Read(record, entity), ...);
      entity.IsLoaded(true);
      OnEntitySetState(entity);
      if constexpr (requires { entity.Uid(); }) {
        core::UidGenerator::UpdateMaxLoadedUid(entity.Uid()->Value);
      }
    } catch (const std::exception& exception) {
      detail::LogFailedRead(typeid(*this), typeid(TState), exception);
      entity.Destroy();
    }
  }

  // Every property is written, so a used record may be given.
  bool WriteEntity(TState& record, const TEntity& entity) const {
    try {
      (Properties::Write(record, entity), ...);
      return true;
    } catch (const std::exception& exception) {
      detail::LogFailedWrite(typeid(*this), entity, exception);
      return false;
    }
  }

  ecs::Entities<TEntity> Saved() const { return _group.GetEntities(); }

 private:
  ecs::Context<TEntity>& _context;
  ecs::Group<TEntity>& _group;
};

// A list of records, each standing for one entity.
//
// Design tables and levels may lose a thing and have it again in another version. What the player
// reached with it stays in the save until then.
template <class TEntity, class TState, class... Properties>
class AMultipleEntityGroupAccess : public EntityAccess<TEntity, TState, Properties...> {
 public:
  using EntityAccess<TEntity, TState, Properties...>::EntityAccess;

  void Read(const std::vector<TState>& records) {
    for (const TState& record : records) this->ReadEntity(record);
    if constexpr (detail::LastingState<TState>) _loaded = records;
  }

  // Records of the save before are filled anew, so that steady saving allocates nothing.
  void Write(std::vector<TState>& records) const {
    size_t count = 0;
    for (const TEntity& entity : this->Saved()) {
      if (!this->Filter(entity)) continue;
      if (count == records.size()) records.emplace_back();
      count += this->WriteEntity(records[count], entity);
    }
    records.resize(count);
    if constexpr (detail::LastingState<TState>) {
      for (const TState& loaded : _loaded) {
        const auto isSame = [id = detail::LastingId(loaded)](const TState& record) {
          return detail::LastingId(record) == id;
        };
        if (std::ranges::none_of(records, isSame)) records.push_back(loaded);
      }
    }
  }

 protected:
  // Null for one that is new since the start.
  const TState* LoadedWithSameId(const TState& record) const {
    const auto isSame = [&](const TState& loaded) {
      return detail::LastingId(loaded) == detail::LastingId(record);
    };
    const auto found = std::ranges::find_if(_loaded, isSame);
    return found == _loaded.end() ? nullptr : &*found;
  }

 private:
  std::vector<TState> _loaded;
};

// One record that stands for one entity, or for none.
template <class TEntity, class TState, class... Properties>
class ASingleEntityAccess : public EntityAccess<TEntity, TState, Properties...> {
 public:
  using EntityAccess<TEntity, TState, Properties...>::EntityAccess;

  void Read(const TState& record) {
    if (!IsStateEmpty(record)) this->ReadEntity(record);
  }

  void Write(TState& record) const {
    const ecs::Entities<TEntity> entities = this->Saved();
    if (entities.size() > 1) detail::LogSeveral(typeid(*this));
    if (entities.empty() || !this->Filter(entities[0]) || !this->WriteEntity(record, entities[0])) {
      record = {};
    }
  }

 protected:
  virtual bool IsStateEmpty(const TState&) const { return false; }
};

}  // namespace persistence
