/*
 * Instantiates the remote table code for the decor slots here.
 */
#include "config/decor_slot_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<DecorSlotDataVo, IDecorSlotBase>;

}  // namespace config
