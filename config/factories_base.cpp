/*
 * OnDataLoaded refills the index from output currency to factory ids, cleared first so that old
 * entries go.
 */
#include "config/factories_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<FactoriesDataVo, IFactoriesBase>;

void FactoriesBase::OnDataLoaded() {
  _byOutCurrency.Clear();
  for (const auto& [id, factory] : Data.dict) _byOutCurrency.Add(factory.outCurrencyAmount.id, id);
}

}  // namespace config
