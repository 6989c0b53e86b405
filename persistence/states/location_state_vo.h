// The progress of one location.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/math.h"
#include "persistence/states/character_state.h"
#include "persistence/states/general_state_vo.h"
#include "persistence/states/wallet_state_vo.h"
#include "persistence/states/world_object_state.h"

namespace persistence {

struct PlayerStateVo {
  // 0 when there is no player.
  core::Uid Uid;
  std::optional<engine::Vector3> Position;
  std::optional<engine::Quaternion> Rotation;
  int32_t Level = 0;
  // While a level-up waits to be taken.
  std::optional<int32_t> LevelUp;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Position), v(3, Rotation), v(4, Level), v(5, LevelUp);
  }
};

struct MissionStateVo {
  core::Uid Uid;
  // In the location's list of missions; absent when none is going on.
  std::optional<int32_t> Index;
  std::optional<float> Progress;
  bool Complete = false;
  bool TutorialComplete = false;
  bool Celebrated = false;  // the end of the story
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Index), v(3, Progress), v(4, Complete), v(5, TutorialComplete),
        v(6, Celebrated);
  }
};

// The actions that are done.
struct ActionStateVo {
  std::vector<foundation::GlobalId> GlobalIdSet;
  template <class V>
  void Keys(V& v) {
    v(1, GlobalIdSet);
  }
};

// The recipes that were crafted here.
struct CraftedStateVo {
  std::vector<foundation::GlobalId> GlobalIdSet;
  template <class V>
  void Keys(V& v) {
    v(1, GlobalIdSet);
  }
};

// A temporary change to what somebody here can do.
struct BuffStateVo {
  core::Uid Uid;
  std::optional<core::Uid> Owner;
  foundation::GlobalId BuffId;
  float DurationCountdown = 0;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Owner), v(3, BuffId), v(4, DurationCountdown);
  }
};

struct LocationStateVo {
  // Raised when older saves need help: see world/location/old_saves.h.
  static constexpr int32_t CurrentRevision = 1;

  std::string AppVersion;
  PlayerStateVo Player;
  std::vector<WalletStateVo> Wallets;
  std::vector<BlockageStateVo> Blockages;
  std::vector<GeneratorStateVo> Generators;
  std::vector<ConstructionStateVo> Constructions;
  std::vector<RepairableStateVo> RepairsObjects;
  std::vector<FactoryStateVo> FactoriesObjects;
  std::vector<CraftStateVo> Crafts;
  std::vector<StationStateVo> Stations;
  std::vector<DecorSlotStateVo> DecorSlots;
  ActionStateVo Actions;
  std::vector<WeaponUpgradeStateVo> WeaponUpgradeObjects;
  MissionStateVo Mission;
  std::vector<OutsideGarbageStateVo> OutsideGarbage;
  std::vector<WeaponLootStateVo> WeaponLoot;
  CraftedStateVo Crafted;
  std::vector<ConverterStateVo> Converters;
  std::vector<BuffStateVo> Buffs;
  // As it was saved with this. Two files are never replaced at once; here what a tool, a design or
  // an offer has cost and the thing itself are kept together, or neither is.
  GeneralStateVo General;
  int32_t Revision = 0;
  std::vector<HireAssistantState> HireAssistants;
  template <class V>
  void Keys(V& v) {
    v(1, AppVersion), v(2, Player), v(3, Wallets), v(4, Blockages), v(5, Generators),
        v(6, Constructions), v(7, RepairsObjects), v(8, FactoriesObjects), v(9, Crafts),
        v(10, Stations), v(11, DecorSlots), v(12, Actions), v(13, WeaponUpgradeObjects),
        v(14, Mission), v(15, OutsideGarbage), v(16, WeaponLoot), v(17, Crafted), v(18, Converters),
        v(19, Buffs), v(20, General), v(21, Revision), v(22, HireAssistants);
  }
};

}  // namespace persistence
