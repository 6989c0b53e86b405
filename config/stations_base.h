// Work benches: for crafting, for better tools.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"
#include "config/station_type.h"

namespace config {

struct StationsVo {
  std::string name;
  // Craft by default, as the enumerator with value 0.
  EStationType type{};
  // Each currency named here has to exist in CurrenciesData, or the table check reports it.
  ArrayRef<CurrencyAmount> price;

  template <class V>
  void Fields(V& v) {
    v("name", name), v("type", type), v("price", price);
  }
};

struct StationsDataVo {
  SerializedMap<GlobalId, StationsVo> stationsById;

  template <class V>
  void Fields(V& v) {
    v("stationsById", stationsById);
  }
};

class IStationsBase : public ILookup<StationsVo> {
 public:
  // The first of its type, or none.
  virtual GlobalId GetIdByType(EStationType type) const = 0;
};

class StationsBase final : public ARemoteBase<StationsDataVo, IStationsBase> {
 public:
  // The table check knows this table as StationsData; under another name, references to stations
  // would go unchecked.
  explicit StationsBase(const IAppConfigService& appConfig)
      : ARemoteBase("StationsData", "stations_data", appConfig) {}

  // The pointer leads into Data, so don't keep it past a replacement of the table.
  const StationsVo* TryGet(GlobalId id) const override { return Data.stationsById.Find(id); }
  GlobalId GetIdByType(EStationType type) const override;
  const SerializedMap<GlobalId, StationsVo>& GetData() const { return Data.stationsById; }
};

}  // namespace config
