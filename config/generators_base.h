// Generators make a currency out of nothing but time.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

// One generator's record. Unlike a factory it has no input currency, only a price, an output and a
// time.
struct GeneratorVo {
  std::string name;
  ArrayRef<CurrencyAmount> price;
  CurrencyAmount produceCurrency;  // of one cycle
  float produceTimeS = 0;
  int32_t maxAmount = 0;  // holding so much it rests
  bool isOffline = false;
  bool isBuildFull = false;  // filled when bought

  template <class V>
  void Fields(V& v) {
    // One expression joined by commas: the fields are visited from left to right.
    v("name", name), v("price", price), v("produceCurrency", produceCurrency),
        v("produceTimeS", produceTimeS), v("maxAmount", maxAmount), v("isOffline", isOffline),
        v("isBuildFull", isBuildFull);
  }
};

struct GeneratorsDataVo {
  SerializedMap<GlobalId, GeneratorVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IGeneratorsBase : public ILookup<GeneratorVo> {
 public:
  // Finds by what is produced, not by what the price asks for. The span ends with the next load,
  // which rebuilds the index.
  virtual std::span<const GlobalId> GetGeneratorsWithOutCurrencyId(GlobalId currencyId) const = 0;
};

class GeneratorsBase final : public ARemoteBase<GeneratorsDataVo, IGeneratorsBase> {
 public:
  explicit GeneratorsBase(const IAppConfigService& appConfig)
      : ARemoteBase("GeneratorsData", "generators_data", appConfig) {}

  const GeneratorVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
  std::span<const GlobalId> GetGeneratorsWithOutCurrencyId(GlobalId currencyId) const override {
    return _byCurrency.Get(currencyId);
  }

 private:
  // Has to run after Data is filled, because it reads the whole dictionary.
  void OnDataLoaded() override;

  // Holds ids only; the records stay in Data.dict and are fetched with TryGet.
  TableIndex<GlobalId> _byCurrency;
};

}  // namespace config
