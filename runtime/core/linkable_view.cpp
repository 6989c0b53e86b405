/*
 * Holds the one instantiation that the header declares as extern.
 */
#include "runtime/core/linkable_view.h"

namespace core {

template class ALinkableView<engine::Component>;

}  // namespace core
