/*
 * Cuts a type's readable name out of the compiler's signature text, so that combat::Weapon reads
 * "combat.Weapon".
 */
#include "runtime/di/type_key.h"

namespace di {

std::string TypeInfo::FullName() const {
  // "... Signature() [with T = combat::Weapon; std::string_view = ...]", or "[T = combat::Weapon]".
  const size_t begin = signature.find("T = ") + 4;
  const size_t end = signature.find_first_of(";]", begin);
  std::string name(signature.substr(begin, end - begin));
  // GCC writes the first form, Clang the second. Both contain "::", so they must go before the
  // dots are put in.
  for (const std::string_view hidden : {"{anonymous}::", "(anonymous namespace)::"}) {
    for (size_t at; (at = name.find(hidden)) != std::string::npos;) name.erase(at, hidden.size());
  }
  for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  return name;
}

}  // namespace di
