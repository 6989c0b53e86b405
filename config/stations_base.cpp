/*
 * Instantiates the table's base and finds a station by type, scanning in table order and giving
 * Empty when none matches.
 */
#include "config/stations_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<StationsDataVo, IStationsBase>;

GlobalId StationsBase::GetIdByType(EStationType type) const {
  for (const auto& [id, station] : Data.stationsById) {
    if (station.type == type) return id;
  }
  return GlobalId::Empty;
}

}  // namespace config
