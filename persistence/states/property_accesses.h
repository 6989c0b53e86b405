// How one saved property travels between a record and an entity: Read takes it from the record to
// the entity, Write back. Each serves every record that has the member and every entity class that
// has the component; another pair does not compile.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "config/currency_amount.h"
#include "foundation/global_id.h"
#include "foundation/ordered_map.h"

namespace persistence {

// The entity always has the component; saving one without it throws.
#define REQUIRED_PROPERTY(Member, Component, Field)       \
  struct Member##PropertyAccess {                         \
    static void Read(const auto& record, auto& entity) {  \
      entity.Replace##Component(record.Member);           \
    }                                                     \
    static void Write(auto& record, const auto& entity) { \
      record.Member = entity.Component()->Field;          \
    }                                                     \
  };

// Present in the record when the entity has the component.
#define OPTIONAL_PROPERTY(Member, Component, Field)                           \
  struct Member##PropertyAccess {                                             \
    static void Read(const auto& record, auto& entity) {                      \
      if (record.Member) entity.Replace##Component(*record.Member);           \
    }                                                                         \
    static void Write(auto& record, const auto& entity) {                     \
      record.Member.reset();                                                  \
      if (entity.Has##Component()) record.Member = entity.Component()->Field; \
    }                                                                         \
  };

// A flag has no absent state, so it is copied both ways every time. Reading false clears the flag
// on the entity, whereas a missing optional property leaves its component alone.
#define FLAG_PROPERTY(Member)                                                                    \
  struct Member##PropertyAccess {                                                                \
    static void Read(const auto& record, auto& entity) { entity.Is##Member(record.Member); }     \
    static void Write(auto& record, const auto& entity) { record.Member = entity.Is##Member(); } \
  };

// clang-format off
REQUIRED_PROPERTY(Uid,                         Uid,                         Value)
OPTIONAL_PROPERTY(Owner,                       Owner,                       Uid)
OPTIONAL_PROPERTY(Position,                    Position,                    Value)
OPTIONAL_PROPERTY(Rotation,                    Rotation,                    Value)
OPTIONAL_PROPERTY(DropPoint,                   DropPoint,                   Value)
REQUIRED_PROPERTY(UGuid,                       UGuid,                       Value)
FLAG_PROPERTY(Clean)
OPTIONAL_PROPERTY(InteractableProgress,        InteractableProgress,        Value)
FLAG_PROPERTY(Complete)
FLAG_PROPERTY(Walkable)
OPTIONAL_PROPERTY(BlueprintId,                 BlueprintId,                 Value)
OPTIONAL_PROPERTY(Countdown,                   Countdown,                   Seconds)
FLAG_PROPERTY(Locked)
OPTIONAL_PROPERTY(Index,                       Index,                       Value)
OPTIONAL_PROPERTY(Progress,                    Progress,                    Value)
OPTIONAL_PROPERTY(FactoryProduceProgress,      FactoryProduceProgress,      Value)
OPTIONAL_PROPERTY(StageIndex,                  StageIndex,                  Value)
OPTIONAL_PROPERTY(StageProgress,               StageProgress,               Value)
REQUIRED_PROPERTY(CharacterType,               CharacterType,               Value)
OPTIONAL_PROPERTY(Count,                       Count,                       Value)
OPTIONAL_PROPERTY(Health,                      SavedHealth,                 Value)
REQUIRED_PROPERTY(LocationName,                Name,                        Value)
REQUIRED_PROPERTY(PrimaryGlobalId,             PrimaryGlobalId,             Value)
REQUIRED_PROPERTY(LocationLevel,               LocationLevel,               Value)
REQUIRED_PROPERTY(Level,                       Level,                       Value)
OPTIONAL_PROPERTY(LevelUp,                     LevelUp,                     Value)
FLAG_PROPERTY(TutorialComplete)
FLAG_PROPERTY(Celebrated)
REQUIRED_PROPERTY(WeaponId,                    WeaponId,                    Value)
REQUIRED_PROPERTY(BuffId,                      BuffId,                      Value)
REQUIRED_PROPERTY(DurationCountdown,           DurationCountdown,           Seconds)
OPTIONAL_PROPERTY(State,                       State,                       Value)
OPTIONAL_PROPERTY(IndexInSequenceSerializable, IndexInSequenceSerializable, Value)
OPTIONAL_PROPERTY(SequenceUidSerializable,     SequenceUidSerializable,     Value)
OPTIONAL_PROPERTY(IntSerializable,             IntSerializable,             Value)
OPTIONAL_PROPERTY(TargetUidSerializable,       TargetUidSerializable,       Value)
OPTIONAL_PROPERTY(CountdownSerializable,       CountdownSerializableTaskCache, Seconds)
OPTIONAL_PROPERTY(ActionPlaceSerializable,     ActionPlaceSerializable,     Uid)
OPTIONAL_PROPERTY(ServicedInSerializable,      ServicedInSerializable,      Uid)
OPTIONAL_PROPERTY(IndexSerializable,           IndexSerializable,           Value)
OPTIONAL_PROPERTY(ActionPlaceIndexSerializable, ActionPlaceIndexSerializable, Value)
// clang-format on

#undef REQUIRED_PROPERTY
#undef OPTIONAL_PROPERTY
#undef FLAG_PROPERTY

struct TaskTypePropertyAccess {
  // The record keeps the type as a plain number, and the enum is taken from the component, so this
  // code needn't know its name. The numbers are therefore part of the save format: a type written
  // as 3 comes back as whatever has the value 3 then, and renumbering the enum changes old saves.
  static void Read(const auto& record, auto& entity) {
    using Type = std::remove_cvref_t<decltype(entity.TaskType()->Value)>;
    if (record.TaskType) entity.ReplaceTaskType(static_cast<Type>(*record.TaskType));
  }
  static void Write(auto& record, const auto& entity) {
    // The record may be the one of the save before. Without the reset, an entity that has lost its
    // type would be saved with the old one.
    record.TaskType.reset();
    if (entity.HasTaskType()) record.TaskType = static_cast<int32_t>(entity.TaskType()->Value);
  }
};

// One component is spread over two members of the record, which the macros can't do.
struct CurrencyLootPropertyAccess {
  static void Read(const auto& record, auto& entity) {
    entity.ReplaceCurrencyLoot(
        config::CurrencyAmount{record.CurrencyLootId, record.CurrencyLootAmount});
  }
  // Works like a required property: the entity must have the component, as nothing is checked
  // before it is read.
  static void Write(auto& record, const auto& entity) {
    const config::CurrencyAmount& amount = entity.CurrencyLoot()->Value;
    record.CurrencyLootId = amount.id;
    record.CurrencyLootAmount = amount.value;
  }
};

struct GlobalIdSetPropertyAccess {
  static void Read(const auto& record, auto& entity) {
    // The component holds a shared pointer, so it gets a newly built set and the one it had before
    // isn't changed for others who may still hold it. An empty list gives an empty set, and the
    // component is there all the same, which the matchers for GlobalIdSet rely on.
    auto set = std::make_shared<foundation::OrderedSet<foundation::GlobalId>>();
    for (const foundation::GlobalId id : record.GlobalIdSet) set->Add(id);
    entity.ReplaceGlobalIdSet(set);
  }
  static void Write(auto& record, const auto& entity) {
    // Goes through the component and its pointer without a check, so both must be there. The
    // accesses that use this match by GlobalIdSet, which takes care of the component.
    const auto& set = *entity.GlobalIdSet()->Value;
    // Replaces what the record held, in the order in which the set is walked.
    record.GlobalIdSet.assign(set.begin(), set.end());
  }
};

// With those that the currency table doesn't know at the moment.
struct CurrenciesPropertyAccess {
  static void Read(const auto& record, auto& entity) {
    foundation::OrderedMap<foundation::GlobalId, int64_t> currencies;
    // Identifiers and amounts are two lists that belong together by index.
    for (size_t i = 0; i < record.CurrencyIds.size(); ++i) {
      // The checked access throws if there are fewer amounts than identifiers, instead of reading
      // past the end. Surplus amounts are ignored.
      const int64_t amount = record.CurrencyAmounts.at(i);
      // Zeros are dropped and repeated identifiers are added up. The identifiers 3, 5, 3 with the
      // amounts 10, 0, 4 become a single entry of 14 for 3, and 5 gets none.
      if (amount != 0) currencies.GetOrAdd(record.CurrencyIds[i]) += amount;
    }
    // Replaces the amounts instead of adding to them, so reading the same record twice doesn't
    // double anything.
    entity.ReplaceCurrencies(currencies);
  }
  static void Write(auto& record, const auto& entity) {
    // Both lists are emptied, since the loop appends. Clearing only one would shift the pairs
    // against each other.
    record.CurrencyIds.clear();
    record.CurrencyAmounts.clear();
    for (const auto& [id, amount] : entity.Currencies()->Value) {
      record.CurrencyIds.push_back(id);
      record.CurrencyAmounts.push_back(amount);
    }
    // Amounts that the currency table doesn't know are kept in a component of their own. Without
    // it the lists are already complete. With it they have to be added here, or this save would
    // lose them.
    if (!entity.HasUnknownCurrencies()) return;
    // More of them may have come in since.
    for (const auto& [id, amount] : entity.UnknownCurrencies()->Value) record.Add(id, amount);
  }
};

}  // namespace persistence
