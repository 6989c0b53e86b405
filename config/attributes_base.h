// What things and characters can take and do before buffs.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"
#include "config/target_group.h"

namespace config {

// One kind of record serves things and characters alike, so a measure that means nothing for its
// holder can stay at 0.
struct AttributesVo {
  ETargetGroup targetGroup{};
  int32_t weaponLevel = 0;  // weapons below it do no damage
  float health = 0;
  float moveSpeed = 0;
  float attackSpeed = 0;
  float damage = 0;
  float interactSpeed = 0;
  float countdownSpeed = 0;

  // Pairs each field with its name in the record; a field left out here is not visited.
  template <class V>
  void Fields(V& v) {
    v("targetGroup", targetGroup), v("weaponLevel", weaponLevel), v("health", health),
        v("moveSpeed", moveSpeed), v("attackSpeed", attackSpeed), v("damage", damage),
        v("interactSpeed", interactSpeed), v("countdownSpeed", countdownSpeed);
  }
};

struct AttributesDataVo {
  SerializedMap<GlobalId, AttributesVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

// Adds nothing to the lookup, but gives this table a type of its own to be bound and asked for.
class IAttributesBase : public ILookup<AttributesVo> {
 public:
};

class AttributesBase final : public ARemoteBase<AttributesDataVo, IAttributesBase> {
 public:
  explicit AttributesBase(const IAppConfigService& appConfig)
      : ARemoteBase("AttributesData", "attributes_data", appConfig) {}

  // Null for an id without a record. Otherwise the pointer leads into Data and is good only while
  // that record stays there.
  const AttributesVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
};

}  // namespace config
