/*
 * Instantiates the table's base, whose JSON members are defined only in remote_table_code.h.
 */
#include "config/repairable_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<RepairableDataVo, IRepairableBase>;

}  // namespace config
