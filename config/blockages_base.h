// What bars a way until it is paid for.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct BlockageVo {
  // Text, while the table is keyed by GlobalId: TryGet goes by the key and never looks at this
  // field.
  std::string id;
  // The price of opening the way; an array, so that it can name several currencies at once.
  ArrayRef<CurrencyAmount> requiredCurrencies;
  ArrayRef<CurrencyAmount> rewardCurrencies;

  template <class V>
  void Fields(V& v) {
    v("id", id), v("requiredCurrencies", requiredCurrencies),
        v("rewardCurrencies", rewardCurrencies);
  }
};

struct BlockagesDataVo {
  SerializedMap<GlobalId, BlockageVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IBlockagesBase : public ILookup<BlockageVo> {
 public:
};

class BlockagesBase final : public ARemoteBase<BlockagesDataVo, IBlockagesBase> {
 public:
  explicit BlockagesBase(const IAppConfigService& appConfig)
      : ARemoteBase("BlockagesData", "blockages_data", appConfig) {}

  // Null for an id without a record; otherwise a pointer into Data, not a copy.
  const BlockageVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
};

}  // namespace config
