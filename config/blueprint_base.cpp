/*
 * Instantiates the blueprint table's code and rebuilds its index by type after loading.
 */
#include "config/blueprint_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<BlueprintDataVo, IBlueprintBase>;

void BlueprintBase::OnDataLoaded() {
  // Without this, another load would add to the ids of the one before.
  _byType.Clear();
  for (const auto& [id, blueprint] : Data.dict) _byType.Add(blueprint.blueprintType, id);
}

}  // namespace config
