/*
 * Instantiates the remote table code for floors and walls here.
 */
#include "config/constructions_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<ConstructionsDataVo, IConstructionsBase>;

}  // namespace config
