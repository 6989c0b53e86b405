// Junk outside the houses, beaten to pieces for what is in it.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct GarbageVo {
  std::string name;
  GlobalId attributeId;
  float finalDropPercent = 0;  // the share kept back until the end, 0..1
  int32_t finalDropMax = 0;    // so many pieces of loot at most
  int32_t regularDropMax = 0;
  ArrayRef<CurrencyAmount> currencies;  // all that it drops

  template <class V>
  void Fields(V& v) {
    v("name", name), v("attributeId", attributeId), v("finalDropPercent", finalDropPercent),
        v("finalDropMax", finalDropMax), v("regularDropMax", regularDropMax),
        v("currencies", currencies);
  }
};

struct GarbageDataVo {
  SerializedMap<GlobalId, GarbageVo> garbageById;

  template <class V>
  void Fields(V& v) {
    v("garbageById", garbageById);
  }
};

class IGarbageBase : public ILookup<GarbageVo> {
 public:
  // One that drops the currency twice is listed twice.
  virtual std::span<const GlobalId> GetGarbageWithCurrencyId(GlobalId currencyId) const = 0;
};

class GarbageBase final : public ARemoteBase<GarbageDataVo, IGarbageBase> {
 public:
  explicit GarbageBase(const IAppConfigService& appConfig)
      : ARemoteBase("GarbageData", "", appConfig) {}

  const GarbageVo* TryGet(GlobalId id) const override { return Data.garbageById.Find(id); }
  std::span<const GlobalId> GetGarbageWithCurrencyId(GlobalId currencyId) const override {
    return _byCurrency.Get(currencyId);
  }
  const SerializedMap<GlobalId, GarbageVo>& Garbages() const { return Data.garbageById; }

 private:
  void OnDataLoaded() override;

  TableIndex<GlobalId> _byCurrency;
};

}  // namespace config
