// Factories turn one currency into another as long as they are fed.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

// One factory's record. Input and output are each a single currency, while the price may list
// several.
struct FactoryVo {
  std::string name;
  ArrayRef<CurrencyAmount> priceAmount;
  CurrencyAmount inCurrencyAmount;  // for one cycle
  int32_t maxInAmount = 0;
  CurrencyAmount outCurrencyAmount;  // of one cycle
  int32_t maxOutStackAmount = 0;     // a cycle starts only if the output stays below
  float produceDelayS = 0;
  GlobalId attributeId;
  GlobalId factoryBuffId;

  template <class V>
  void Fields(V& v) {
    // The comma operator runs these calls from left to right, so a visitor meets the fields in
    // this order.
    v("name", name), v("priceAmount", priceAmount), v("inCurrencyAmount", inCurrencyAmount),
        v("maxInAmount", maxInAmount), v("outCurrencyAmount", outCurrencyAmount),
        v("maxOutStackAmount", maxOutStackAmount), v("produceDelayS", produceDelayS),
        v("attributeId", attributeId), v("factoryBuffId", factoryBuffId);
  }
};

struct FactoriesDataVo {
  SerializedMap<GlobalId, FactoryVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IFactoriesBase : public ILookup<FactoryVo> {
 public:
  // The ids lead back to records through TryGet. Don't keep the span over a load, since the index
  // behind it is rebuilt.
  virtual std::span<const GlobalId> GetFactoriesWithOutCurrency(GlobalId currencyId) const = 0;
};

class FactoriesBase final : public ARemoteBase<FactoriesDataVo, IFactoriesBase> {
 public:
  explicit FactoriesBase(const IAppConfigService& appConfig)
      : ARemoteBase("FactoriesData", "factories_data", appConfig) {}

  // The pointer leads into Data, which owns the record.
  const FactoryVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
  std::span<const GlobalId> GetFactoriesWithOutCurrency(GlobalId currencyId) const override {
    return _byOutCurrency.Get(currencyId);
  }

 private:
  void OnDataLoaded() override;

  // Derived from Data and no part of Fields, so only OnDataLoaded fills it.
  TableIndex<GlobalId> _byOutCurrency;
};

}  // namespace config
