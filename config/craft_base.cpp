/*
 * Instantiates the recipes' table and indexes it by product, so that a currency leads to its
 * recipe.
 */
#include "config/craft_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<CraftDataVo, ICraftBase>;

GlobalId CraftBase::TryGetCraftId(GlobalId currencyId) const {
  const GlobalId* id = _craftByProduct.Find(currencyId);
  return id ? *id : GlobalId::Empty;
}

void CraftBase::OnDataLoaded() {
  _craftByProduct.Clear();
  for (const auto& [id, craft] : Data.craftById) {
    // The first recipe for a product wins; a later one is logged but stays in Data.craftById.
    if (_craftByProduct.TryAdd(craft.outCurrency.id, id)) continue;
    engine::LogError(engine::Format("[{0}] Duplicate output '{1}' currency in craft id '{2}'",
                                    "CraftBase", craft.outCurrency.id, id));
  }
}

}  // namespace config
