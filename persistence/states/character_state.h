// Records of characters and of what comes and goes around them. But for the spots of hired workers
// no file holds them yet: they begin anew with every start.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/math.h"
#include "foundation/uguid.h"
#include "runtime/core/uid.h"

namespace config {
// The stated underlying type makes the enumeration complete without its values, which is enough to
// hold it as a member and to store it as two bytes.
enum class ECharacterType : uint16_t;
}

namespace persistence {

// The optional members tell a missing component from one with a zero value; an absent one costs a
// single byte after its table entry.
struct CharacterStateVo {
  core::Uid Uid;
  std::optional<engine::Vector3> Position;
  std::optional<engine::Quaternion> Rotation;
  std::optional<int32_t> StageIndex;
  std::optional<float> StageProgress;
  bool Complete = false;
  // A record that lacks key 7 leaves this at zero, whether or not the enumeration has a name for
  // that value.
  config::ECharacterType CharacterType{};
  std::optional<core::Uid> Owner;
  // Runs three times for one write, to count the members, to write the keys and to write the
  // values, so it must visit the same members in the same order each time.
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Position), v(3, Rotation), v(4, StageIndex), v(5, StageProgress),
        v(6, Complete), v(7, CharacterType), v(8, Owner);
  }
};

// With owner and index present a record takes 34 bytes: 2 for the count, 18 for three entries,
// then 4, 5 and 5 for the values. Without both it takes 26.
struct BreakageStateVo {
  core::Uid Uid;
  std::optional<core::Uid> Owner;
  std::optional<int32_t> Index;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Owner), v(3, Index);
  }
};

struct CurrencyLootStateVo {
  core::Uid Uid;
  std::optional<core::Uid> Owner;
  std::optional<engine::Vector3> Position;
  std::optional<engine::Quaternion> Rotation;
  int64_t CurrencyLootId = 0;
  int64_t CurrencyLootAmount = 0;
  std::optional<engine::Vector3> DropPoint;
  template <class V>
  void Keys(V& v) {
    // The numbers decide what a value means when it is read; renaming a member changes nothing in
    // the bytes, while renumbering it would make older records give their values to the wrong
    // member.
    v(1, Uid), v(2, Owner), v(3, Position), v(4, Rotation), v(5, CurrencyLootId),
        v(6, CurrencyLootAmount), v(7, DropPoint);
  }
};

// Nothing is optional here, so a missing key reads as the member's initial value and cannot be
// told from a saved one.
struct HireAssistantState {
  core::Uid Uid;
  foundation::UGuid UGuid;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, UGuid), v(3, Complete);
  }
};

// What a character was about to do.
struct AiStateVo {
  core::Uid Uid;
  std::optional<int32_t> TaskType;
  std::optional<int32_t> State;
  std::optional<core::Uid> TargetUidSerializable;
  std::optional<int32_t> IntSerializable;
  std::optional<int32_t> IndexInSequenceSerializable;
  std::optional<float> CountdownSerializable;
  std::optional<core::Uid> SequenceUidSerializable;
  // Belongs to the format only.
  bool SpecialActivityVisitedSerializable = false;
  std::optional<core::Uid> ActionPlaceSerializable;
  std::optional<core::Uid> ServicedInSerializable;
  std::optional<int32_t> IndexSerializable;
  std::optional<int32_t> ActionPlaceIndexSerializable;
  template <class V>
  void Keys(V& v) {
    // The order of this table alone decides the bytes. AiStateAccess lists its properties in a
    // slightly different order, which does not matter to the format, but the keys here must ascend
    // or writing throws.
    v(1, Uid), v(2, TaskType), v(3, State), v(4, TargetUidSerializable), v(5, IntSerializable),
        v(6, IndexInSequenceSerializable), v(7, CountdownSerializable),
        v(8, SequenceUidSerializable), v(9, SpecialActivityVisitedSerializable),
        v(10, ActionPlaceSerializable), v(11, ServicedInSerializable), v(12, IndexSerializable),
        v(13, ActionPlaceIndexSerializable);
  }
};

}  // namespace persistence
