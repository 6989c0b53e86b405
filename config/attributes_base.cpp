/*
 * Instantiates the remote table code for the attributes table.
 */
#include "config/attributes_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<AttributesDataVo, IAttributesBase>;

}  // namespace config
