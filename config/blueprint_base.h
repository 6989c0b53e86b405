// Furniture that can be ordered for decor slots.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct BlueprintVo {
  GlobalId id;
  std::string name;
  // The text by which the index groups records; EBlueprintType lists the kinds.
  std::string blueprintType;
  bool isDefault = false;  // known from the start
  ArrayRef<CurrencyAmount> costAmounts;
  float orderTimeS = 0;
  float reduceTimePerAdS = 0;
  ArrayRef<CurrencyAmount> rewardAmounts;
  std::string visualId;
  std::string icon;

  template <class V>
  void Fields(V& v) {
    v("id", id), v("name", name), v("blueprintType", blueprintType), v("isDefault", isDefault),
        v("costAmounts", costAmounts), v("orderTimeS", orderTimeS),
        v("reduceTimePerAdS", reduceTimePerAdS), v("rewardAmounts", rewardAmounts),
        v("visualId", visualId), v("icon", icon);
  }
};

struct BlueprintDataVo {
  SerializedMap<GlobalId, BlueprintVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IBlueprintBase : public ILookup<BlueprintVo> {
 public:
  // The whole table, for callers that walk through it; a reference to Data, not a copy.
  virtual const SerializedMap<GlobalId, BlueprintVo>& Blueprints() const = 0;
  // Gives ids only; TryGet leads from each to its record. The text must be the one that the
  // records carry.
  virtual std::span<const GlobalId> GetByBlueprintType(std::string_view blueprintType) const = 0;
};

// Keeps the records by id in Data and, beside them, an index from type to ids. The index is
// derived, so it has to follow each change of Data.
class BlueprintBase final : public ARemoteBase<BlueprintDataVo, IBlueprintBase> {
 public:
  explicit BlueprintBase(const IAppConfigService& appConfig)
      : ARemoteBase("BlueprintData", "blueprints_data", appConfig) {}

  const BlueprintVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
  const SerializedMap<GlobalId, BlueprintVo>& Blueprints() const override { return Data.dict; }
  // The span points into the index, which OnDataLoaded clears, so don't keep it across a load.
  std::span<const GlobalId> GetByBlueprintType(std::string_view blueprintType) const override {
    return _byType.Get(blueprintType);
  }

 private:
  void OnDataLoaded() override;

  // Filled by OnDataLoaded alone, with the keys of the dict. If records 3 and 7 both have the type
  // Chair, Chair leads to 3 and 7.
  TableIndex<GlobalId, std::string> _byType;
};

}  // namespace config
