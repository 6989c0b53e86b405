/*
 * Picks a template by name, at random where the name has several; an unknown name and an empty
 * list throw alike.
 */
#include "config/prefab_base.h"

#include "engine/assets.h"
#include "engine/random.h"

namespace config {

engine::Template<> PrefabBase::Get(std::string_view name) const {
  const Prefabs* named = prefabs.Find(name);
  if (!named || named->array.empty()) {
    throw std::out_of_range(engine::Format("[PrefabBase] No prefab with name: {0}", name));
  }
  const int count = named->array.Length();
  // A single template needs no draw, so Random isn't called for it.
  return named->array[static_cast<size_t>(count < 2 ? 0 : engine::Random::Range(0, count))];
}

}  // namespace config
