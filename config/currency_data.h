// How a currency looks and sounds: one asset per currency, named as the currency.
#pragma once

#include "config/currencies_base.h"
#include "config/scriptable_data.h"
#include "engine/template.h"
#include "engine/texture.h"

namespace media {
class AudioData;
}

namespace config {

struct CurrencyData : ScriptableData {
  engine::Template<> view;  // a pile of loot
  engine::Template<> stackModel;
  engine::Template<> stockZoneModel;
  engine::AssetRef<engine::Sprite> icon;
  bool hideInUi = false;
  int32_t maxFlyCount = 1;  // icons that fly for one payment
  engine::AssetRef<media::AudioData> profitSound;
  engine::AssetRef<media::AudioData> spentSound;
  CurrencyVo Vo;  // from the table

  const engine::Template<>& StackModel() const { return stackModel ? stackModel : view; }
  const engine::Template<>& StockZoneModel() const {
    return stockZoneModel ? stockZoneModel : view;
  }

  template <class V>
  void Fields(V& v) {
    v("_id", _id);
    v("view", view);
    v("stackModel", stackModel);
    v("stockZoneModel", stockZoneModel);
    v("icon", icon);
    v("hideInUi", hideInUi);
    v("maxFlyCount", maxFlyCount);
    v("profitSound", profitSound);
    v("spentSound", spentSound);
  }
};

}  // namespace config
