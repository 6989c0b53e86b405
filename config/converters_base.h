// Converters change what the player brings into something else.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

// What goes in, what comes out and what is paid besides; a converter has one input and one output,
// but its price may mix currencies.
struct ConverterVo {
  CurrencyAmount inCurrency;
  CurrencyAmount outCurrency;
  ArrayRef<CurrencyAmount> priceCurrency;
  float convertDurationS = 0;

  template <class V>
  void Fields(V& v) {
    v("inCurrency", inCurrency), v("outCurrency", outCurrency), v("priceCurrency", priceCurrency),
        v("convertDurationS", convertDurationS);
  }
};

struct ConvertersDataVo {
  SerializedMap<GlobalId, ConverterVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IConvertersBase : public ILookup<ConverterVo> {
 public:
  // The span owns nothing: don't keep it over a table load, which clears and refills the index
  // behind it.
  virtual std::span<const GlobalId> GetConvertersWithOutCurrencyId(GlobalId currencyId) const = 0;
};

class ConvertersBase final : public ARemoteBase<ConvertersDataVo, IConvertersBase> {
 public:
  explicit ConvertersBase(const IAppConfigService& appConfig)
      : ARemoteBase("ConvertersData", "converters_data", appConfig) {}

  const ConverterVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
  std::span<const GlobalId> GetConvertersWithOutCurrencyId(GlobalId currencyId) const override {
    return _byOutCurrency.Get(currencyId);
  }

 private:
  void OnDataLoaded() override;

  // Derived from Data.dict and rebuilt by OnDataLoaded. It holds ids, not records, so a caller
  // goes on to TryGet for the converter itself.
  TableIndex<GlobalId> _byOutCurrency;
};

}  // namespace config
