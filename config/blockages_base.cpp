/*
 * Instantiates the remote table code for the blockages table.
 */
#include "config/blockages_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<BlockagesDataVo, IBlockagesBase>;

}  // namespace config
