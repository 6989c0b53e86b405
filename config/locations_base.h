// The locations' district levels: what they cost, give and open.
#pragma once

#include "config/currency_amount.h"
#include "config/level_curve.h"
#include "config/remote_table.h"

namespace config {

struct LocationFeatureUnlockedVo {
  std::string icon;
  std::string caption;

  template <class V>
  void Fields(V& v) {
    v("icon", icon);
    v("caption", caption);
  }
};

struct LocationsLevelVo {
  // With totals 100, 250 and 450, 100 xp is still level 1, 101 is level 2, and 500 stays at level
  // 3, the last.
  int64_t xpTotal = 0;  // see level_curve.h
  CurrencyAmount moneyAmount;
  ArrayRef<LocationFeatureUnlockedVo> unlockedFeatures;
  ArrayRef<std::string> unlockedHouseIds;
  ArrayRef<std::string> unlockedRoomIds;
  ArrayRef<std::string> unlockedObjectIds;

  template <class V>
  void Fields(V& v) {
    v("xpTotal", xpTotal);
    v("moneyAmount", moneyAmount);
    v("unlockedFeatures", unlockedFeatures);
    v("unlockedHouseIds", unlockedHouseIds);
    v("unlockedRoomIds", unlockedRoomIds);
    v("unlockedObjectIds", unlockedObjectIds);
  }
};

struct LocationVo {
  std::string name;
  GlobalId xpCurrency;
  // Totals must rise from level to level, because the search takes the first one that reaches the
  // xp.
  ArrayRef<LocationsLevelVo> levels;  // level 1 first

  // The curve only refers to levels, so it is made anew for each call and must not outlive this
  // record.
  LevelCurve<LocationsLevelVo> Curve() const { return {levels}; }
  int64_t GetMaxTotalXp() const { return Curve().GetMaxTotalXp(); }
  // Gives 0 when there are no levels.
  int32_t GetLevelByTotalXp(int64_t xp) const { return Curve().GetLevelByTotalXp(xp); }
  int64_t GetNextLevelTotalXp(int32_t level) const { return Curve().GetNextLevelTotalXp(level); }
  // Where the level starts: with the totals above, 0 for level 1 and 100 for level 2, but 450 for
  // the last level.
  int64_t GetLevelTotalXp(int32_t level) const { return Curve().GetLevelTotalXp(level); }
  // Also true for numbers past the last level.
  bool IsLastLevel(int32_t level) const { return Curve().IsLastLevel(level); }

  template <class V>
  void Fields(V& v) {
    v("name", name);
    v("xpCurrency", xpCurrency);
    v("levels", levels);
  }
};

struct LocationsDataVo {
  SerializedMap<std::string, LocationVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class ILocationsBase : public virtual IRemoteBaseObservable {
 public:
  // Throws std::out_of_range for an unknown location.
  virtual const LocationVo& Get(std::string_view name) const = 0;
};

// Needs no OnDataLoaded of its own, as locations are found by name alone and no index is derived.
class LocationsBase final : public ARemoteBase<LocationsDataVo, ILocationsBase> {
 public:
  explicit LocationsBase(const IAppConfigService& appConfig)
      : ARemoteBase("LocationsData", "locations_data", appConfig) {}

  // Returns a reference, so an unknown name has to throw; there is no null to check for.
  const LocationVo& Get(std::string_view name) const override { return Data.dict.At(name); }
};

}  // namespace config
