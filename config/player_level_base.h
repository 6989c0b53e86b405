// What the player's levels cost and give.
#pragma once

#include "config/currency_amount.h"
#include "config/level_curve.h"
#include "config/remote_table.h"

namespace config {

struct PlayerLevelVo {
  // table_check.cpp lists this and xpTotal as needed, and looks the id up in CurrenciesData.
  GlobalId xpCurrency;
  int64_t xpTotal = 0;  // see level_curve.h
  CurrencyAmount reward;
  // Each id is looked up in BlueprintData when the tables are checked.
  ArrayRef<GlobalId> blueprintRewardID;

  template <class V>
  void Fields(V& v) {
    v("xpCurrency", xpCurrency);
    v("xpTotal", xpTotal);
    v("reward", reward);
    v("blueprintRewardID", blueprintRewardID);
  }
};

struct PlayerLevelDataVo {
  // Get subtracts 1 from the level: of 10 levels, level 3 is at index 2 and level 12 is cut to
  // index 9.
  ArrayRef<PlayerLevelVo> levelById;  // level 1 first

  template <class V>
  void Fields(V& v) {
    v("levelById", levelById);
  }
};

// Implementers supply only GetAllLevelsData; the other answers are worked out from it, so they
// follow whatever data it returns at that moment.
class IPlayerLevelBase {
 public:
  virtual ~IPlayerLevelBase() = default;
  virtual const ArrayRef<PlayerLevelVo>& GetAllLevelsData() const = 0;

  // Beyond the last level, the last. Without any, one that costs and gives nothing.
  const PlayerLevelVo& Get(int32_t level) const;
  int64_t GetMaxTotalXp() const { return Curve().GetMaxTotalXp(); }
  int32_t GetLevelByTotalXp(int64_t xp) const { return Curve().GetLevelByTotalXp(xp); }
  int64_t GetNextLevelTotalXp(int32_t level) const { return Curve().GetNextLevelTotalXp(level); }
  int64_t GetLevelTotalXp(int32_t level) const { return Curve().GetLevelTotalXp(level); }
  bool IsLastLevel(int32_t level) const { return Curve().IsLastLevel(level); }

 private:
  // Built anew for each question instead of kept, so no curve outlives a replaced table.
  LevelCurve<PlayerLevelVo> Curve() const { return {GetAllLevelsData()}; }
};

class PlayerLevelBase final : public ARemoteBase<PlayerLevelDataVo, IPlayerLevelBase> {
 public:
  explicit PlayerLevelBase(const IAppConfigService& appConfig)
      : ARemoteBase("PlayerLevelData", "player_level_data", appConfig) {}

  const ArrayRef<PlayerLevelVo>& GetAllLevelsData() const override { return Data.levelById; }
};

}  // namespace config
