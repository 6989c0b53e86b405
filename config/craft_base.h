// What can be made at the craft station, and of what.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

// A recipe takes several currencies but makes one, which is why the product alone can serve as the
// key of the reverse lookup.
struct CraftVo {
  bool isUnique = false;
  ArrayRef<CurrencyAmount> inCurrency;
  CurrencyAmount outCurrency;
  int32_t requiredPlayerLevel = 0;
  float produceTimeSeconds = 0;
  float adSkipTimeDuration = 0;

  template <class V>
  void Fields(V& v) {
    v("isUnique", isUnique), v("inCurrency", inCurrency), v("outCurrency", outCurrency),
        v("requiredPlayerLevel", requiredPlayerLevel), v("produceTimeSeconds", produceTimeSeconds),
        v("adSkipTimeDuration", adSkipTimeDuration);
  }
};

struct CraftDataVo {
  SerializedMap<GlobalId, CraftVo> craftById;

  template <class V>
  void Fields(V& v) {
    v("craftById", craftById);
  }
};

class ICraftBase : public ILookup<CraftVo> {
 public:
  // The live table, not a copy: it also holds recipes whose product another recipe already
  // claimed, which TryGetCraftId never returns.
  virtual const SerializedMap<GlobalId, CraftVo>& Dictionary() const = 0;
  // The recipe that makes the currency, or none.
  virtual GlobalId TryGetCraftId(GlobalId currencyId) const = 0;
  // Empty stands for "no recipe" here, so a recipe must not have the empty id itself.
  bool IsCrafted(GlobalId currencyId) const { return TryGetCraftId(currencyId) != GlobalId::Empty; }
};

class CraftBase final : public ARemoteBase<CraftDataVo, ICraftBase> {
 public:
  explicit CraftBase(const IAppConfigService& appConfig)
      : ARemoteBase("CraftData", "craft_data", appConfig) {}

  const CraftVo* TryGet(GlobalId id) const override { return Data.craftById.Find(id); }
  const SerializedMap<GlobalId, CraftVo>& Dictionary() const override { return Data.craftById; }
  GlobalId TryGetCraftId(GlobalId currencyId) const override;

 private:
  void OnDataLoaded() override;

  // Product currency to recipe id, filled from Data.craftById by OnDataLoaded; before that,
  // TryGetCraftId finds nothing.
  foundation::OrderedMap<GlobalId, GlobalId> _craftByProduct;
};

}  // namespace config
