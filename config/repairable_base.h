// Broken things that reward whoever repairs them.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct RepairableVo {
  // The currency has to exist in CurrenciesData, which table_check.cpp looks up.
  CurrencyAmount rewardCurrency;
  float repairTimeS = 0;

  template <class V>
  void Fields(V& v) {
    v("rewardCurrency", rewardCurrency), v("repairTimeS", repairTimeS);
  }
};

struct RepairableDataVo {
  // These ids share one space with other world objects, so one that a station also uses is
  // reported.
  SerializedMap<GlobalId, RepairableVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IRepairableBase : public ILookup<RepairableVo> {
 public:
};

class RepairableBase final : public ARemoteBase<RepairableDataVo, IRepairableBase> {
 public:
  explicit RepairableBase(const IAppConfigService& appConfig)
      : ARemoteBase("RepairableData", "repairables_data", appConfig) {}

  // Null for an unknown id, on which Has and the throwing Get of ILookup build.
  const RepairableVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
};

}  // namespace config
