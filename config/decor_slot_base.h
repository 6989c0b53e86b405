// Places for furniture.
#pragma once

#include "config/remote_table.h"

namespace config {

struct DecorSlotVo {
  std::string name;
  std::string blueprintType;  // the kind of blueprint that fits

  template <class V>
  void Fields(V& v) {
    // The strings are the keys under which a reader or writer finds the members; renaming one
    // changes the form of the data.
    v("name", name), v("blueprintType", blueprintType);
  }
};

struct DecorSlotDataVo {
  SerializedMap<GlobalId, DecorSlotVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IDecorSlotBase : public ILookup<DecorSlotVo> {
 public:
  // Gives the whole table by reference, for going through all slots; TryGet is the way to a single
  // one, and gives null for an unknown id.
  virtual const SerializedMap<GlobalId, DecorSlotVo>& GetData() const = 0;
};

class DecorSlotBase final : public ARemoteBase<DecorSlotDataVo, IDecorSlotBase> {
 public:
  explicit DecorSlotBase(const IAppConfigService& appConfig)
      : ARemoteBase("DecorSlotData", "decor_slots_data", appConfig) {}

  const DecorSlotVo* TryGet(GlobalId id) const override { return Data.dict.Find(id); }
  const SerializedMap<GlobalId, DecorSlotVo>& GetData() const override { return Data.dict; }
};

}  // namespace config
