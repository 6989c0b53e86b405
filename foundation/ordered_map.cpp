/*
 * Builds the messages and throws the standard exceptions for a duplicate or a missing key in the
 * map.
 */
#include "foundation/ordered_map.h"

namespace foundation::detail {

void ThrowDuplicateKey(const std::string& key) {
  throw std::invalid_argument("An item with the same key has already been added: " + key);
}

void ThrowMissingKey(const std::string& key) {
  throw std::out_of_range("The given key is not present: " + key);
}

}  // namespace foundation::detail
