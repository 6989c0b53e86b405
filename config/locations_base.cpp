/*
 * Instantiates the shared table code for the locations data.
 */
#include "config/locations_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<LocationsDataVo, ILocationsBase>;

}  // namespace config
