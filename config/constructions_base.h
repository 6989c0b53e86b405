// Floors and walls: cleaned with one tool, paid for, then installed with another.
#pragma once

#include "config/construction_type.h"
#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct ConstructionVo {
  std::string name;
  EConstructionType type{};
  ArrayRef<CurrencyAmount> price;   // paid between cleaning and installing
  int32_t autoCompletePercent = 0;  // a stage with more parts done finishes by itself
  GlobalId cleanWeaponId;
  GlobalId installWeaponId;
  int32_t cleanDropMax = 0;          // so many parts drop the currency
  CurrencyAmount cleanDropCurrency;  // in total
  int32_t installDropMax = 0;
  CurrencyAmount installDropCurrency;

  template <class V>
  void Fields(V& v) {
    v("name", name), v("type", type), v("price", price),
        v("autoCompletePercent", autoCompletePercent), v("cleanWeaponId", cleanWeaponId),
        v("installWeaponId", installWeaponId), v("cleanDropMax", cleanDropMax),
        v("cleanDropCurrency", cleanDropCurrency), v("installDropMax", installDropMax),
        v("installDropCurrency", installDropCurrency);
  }
};

struct ConstructionsDataVo {
  SerializedMap<GlobalId, ConstructionVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IConstructionsBase : public ILookup<ConstructionVo> {
 public:
};

class ConstructionsBase final : public ARemoteBase<ConstructionsDataVo, IConstructionsBase> {
 public:
  explicit ConstructionsBase(const IAppConfigService& appConfig)
      : ARemoteBase("ConstructionsData", "constructions_data", appConfig) {}

  const ConstructionVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
};

}  // namespace config
