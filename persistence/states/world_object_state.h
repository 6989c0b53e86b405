// What is saved of the things that stand in a location. An optional member is present when the
// entity had the component.
#pragma once

#include <cstdint>
#include <optional>

#include "foundation/global_id.h"
#include "runtime/core/uid.h"

namespace persistence {

struct BlockageStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  bool Locked = false;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Locked), v(4, Complete);
  }
};

struct GeneratorStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  std::optional<float> Countdown;
  bool Locked = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Countdown), v(4, Locked);
  }
};

struct ConstructionStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  std::optional<int32_t> StageIndex;
  std::optional<float> StageProgress;
  bool Locked = false;
  bool Clean = false;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, StageIndex), v(4, StageProgress), v(5, Locked),
        v(6, Clean), v(7, Complete);
  }
};

struct RepairableStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  std::optional<float> InteractableProgress;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, InteractableProgress), v(4, Complete);
  }
};

struct FactoryStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  bool Locked = false;
  // The share of the running production that is still to come.
  std::optional<float> Progress;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Locked), v(4, Progress);
  }
};

// An order at a craft station; the identifier is its recipe's.
struct CraftStateVo {
  int64_t PrimaryGlobalId = 0;
  bool Complete = false;
  std::optional<float> Progress;
  template <class V>
  void Keys(V& v) {
    v(1, PrimaryGlobalId), v(2, Complete), v(3, Progress);
  }
};

struct StationStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Complete);
  }
};

struct DecorSlotStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  std::optional<float> Countdown;
  std::optional<float> Progress;
  std::optional<foundation::GlobalId> BlueprintId;
  bool Complete = false;
  // Not carried to the entity, which is locked anew at each start unless it is in use.
  bool Locked = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Countdown), v(4, Progress), v(5, BlueprintId),
        v(6, Complete), v(7, Locked);
  }
};

struct WeaponUpgradeStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  bool Locked = false;
  std::optional<float> Countdown;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Locked), v(4, Countdown), v(5, Complete);
  }
};

struct ConverterStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  bool Locked = false;
  // How many times it converts at once.
  std::optional<int32_t> Count;
  std::optional<float> Countdown;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Locked), v(4, Count), v(5, Countdown), v(6, Complete);
  }
};

struct OutsideGarbageStateVo {
  core::Uid Uid;
  // The place in the location's list, which may therefore only grow at its end.
  std::optional<int32_t> Index;
  bool Complete = false;
  bool Walkable = false;
  // What is left of it; absent when nobody has seen it yet, and in older files.
  std::optional<float> Health;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Index), v(3, Complete), v(4, Walkable), v(5, Health);
  }
};

struct WeaponLootStateVo {
  core::Uid Uid;
  int64_t PrimaryGlobalId = 0;
  bool Complete = false;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, PrimaryGlobalId), v(3, Complete);
  }
};

}  // namespace persistence
