// The currencies: everything that can be owned, paid and carried.
#pragma once

#include "config/currency_trait.h"
#include "config/remote_table.h"

namespace config {

struct CurrencyVo {
  std::string currencyName;  // also of its asset
  int32_t order = 0;         // in the HUD
  ECurrencyTrait currencyTrait{};
  float weight = 0;
  int32_t amountInStack = 0;  // units shown by one piece of a pile
  bool playDropAnimation = false;

  template <class V>
  void Fields(V& v) {
    v("currencyName", currencyName);
    v("order", order);
    v("currencyTrait", currencyTrait);
    v("weight", weight);
    v("amountInStack", amountInStack);
    v("playDropAnimation", playDropAnimation);
  }
};

struct CurrenciesDataVo {
  SerializedMap<GlobalId, CurrencyVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class ICurrenciesBase : public ILookup<CurrencyVo>, public virtual IRemoteBaseObservable {
 public:
  virtual std::span<const GlobalId> CurrencyIds() const = 0;
};

class CurrenciesBase final : public ARemoteBase<CurrenciesDataVo, ICurrenciesBase> {
 public:
  explicit CurrenciesBase(const IAppConfigService& appConfig)
      : ARemoteBase("CurrenciesData", "currencies_data", appConfig) {}

  const CurrencyVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
  std::span<const GlobalId> CurrencyIds() const override { return _ids; }

 private:
  void OnDataLoaded() override;

  std::vector<GlobalId> _ids;
};

}  // namespace config
