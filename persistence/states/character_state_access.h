// Copies characters, breakages, loot, hire assistants and what characters were about to do to and
// from records.
#pragma once

#include "persistence/states/character_state.h"
#include "persistence/states/entity_access.h"
#include "persistence/states/property_accesses.h"
#include "runtime/contexts/ai_context.h"
#include "runtime/contexts/game_context.h"

namespace persistence {

// The record has neither a WeaponId nor a PrimaryGlobalId, so it does not count as lasting: once a
// character is gone, the next Write drops its record. The same holds for the other kinds below.
class CharacterStateAccess
    : public AMultipleEntityGroupAccess<
          ecs::GameEntity, CharacterStateVo, UidPropertyAccess, CharacterTypePropertyAccess,
          StageIndexPropertyAccess, StageProgressPropertyAccess, PositionPropertyAccess,
          RotationPropertyAccess, CompletePropertyAccess, OwnerPropertyAccess> {
 public:
  explicit CharacterStateAccess(ecs::GameContext& context)
      : AMultipleEntityGroupAccess(context, ecs::GameMatcher::CharacterType()) {}

 protected:
  bool Filter(const ecs::GameEntity& character) const override {
    // This replaces the base filter, so the check for destroyed entities has to be repeated. Of a
    // player, a worker and a destroyed worker, just the second one gets a record.
    return !character.IsPlayer() && !character.IsDestroyed();
  }
};

// The flag that puts a place into the group is not part of the record. Reading therefore copies
// the three properties first and sets the flag afterwards.
class BreakageStateAccess
    : public AMultipleEntityGroupAccess<ecs::GameEntity, BreakageStateVo, UidPropertyAccess,
                                        OwnerPropertyAccess, IndexPropertyAccess> {
 public:
  explicit BreakageStateAccess(ecs::GameContext& context)
      : AMultipleEntityGroupAccess(context, ecs::GameMatcher::BreakagePlacePresent()) {}

 protected:
  bool Filter(const ecs::GameEntity& place) const override {
    // All three parts must be there for a place to be saved, although owner and index are optional
    // in the record. A place lacking one is passed over without a log entry.
    return place.HasUid() && place.HasOwner() && place.HasIndex() && !place.IsDestroyed();
  }
  // Without the flag a loaded place would not match the group, and the next Write would leave it
  // out.
  void OnEntitySetState(ecs::GameEntity& place) override { place.IsBreakagePlacePresent(true); }
};

// Keeps the base filter, so all loot of the group that is not destroyed is saved. DropPoint is
// read before the loot itself, since properties are applied in the order listed here and not by
// key.
class CurrencyLootStateAccess
    : public AMultipleEntityGroupAccess<ecs::GameEntity, CurrencyLootStateVo, UidPropertyAccess,
                                        OwnerPropertyAccess, PositionPropertyAccess,
                                        RotationPropertyAccess, DropPointPropertyAccess,
                                        CurrencyLootPropertyAccess> {
 public:
  explicit CurrencyLootStateAccess(ecs::GameContext& context)
      : AMultipleEntityGroupAccess(context, ecs::GameMatcher::CurrencyLoot()) {}
};

// Like a breakage, an assistant is recognised by a flag that its record does not hold.
class HireAssistantAccess
    : public AMultipleEntityGroupAccess<ecs::GameEntity, HireAssistantState, UidPropertyAccess,
                                        UGuidPropertyAccess, CompletePropertyAccess> {
 public:
  explicit HireAssistantAccess(ecs::GameContext& context)
      : AMultipleEntityGroupAccess(context, ecs::GameMatcher::HireAssistantPresent()) {}

 protected:
  // Runs after all properties were read, and inside the same try block: an exception here also
  // destroys the new entity and leaves the other records unaffected.
  void OnEntitySetState(ecs::GameEntity& assistant) override {
    assistant.IsHireAssistantPresent(true);
  }
};

// Works on entities of the AI context, unlike the others here. A record refers to other entities
// by uid, never by pointer, so the order in which the kinds are loaded does not affect the copying
// of its fields.
class AiStateAccess
    : public AMultipleEntityGroupAccess<
          ecs::AiEntity, AiStateVo, UidPropertyAccess, TaskTypePropertyAccess, StatePropertyAccess,
          TargetUidSerializablePropertyAccess, IntSerializablePropertyAccess,
          CountdownSerializablePropertyAccess, IndexInSequenceSerializablePropertyAccess,
          SequenceUidSerializablePropertyAccess, ActionPlaceSerializablePropertyAccess,
          ServicedInSerializablePropertyAccess, IndexSerializablePropertyAccess,
          ActionPlaceIndexSerializablePropertyAccess> {
 public:
  explicit AiStateAccess(ecs::AiContext& context)
      : AMultipleEntityGroupAccess(context, ecs::AiMatcher::TaskProcessor()) {}
};

}  // namespace persistence
