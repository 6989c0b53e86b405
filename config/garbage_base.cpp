/*
 * OnDataLoaded clears and refills the currency index; garbage that drops three currencies is
 * entered under all three.
 */
#include "config/garbage_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<GarbageDataVo, IGarbageBase>;

void GarbageBase::OnDataLoaded() {
  _byCurrency.Clear();
  for (const auto& [id, garbage] : Data.garbageById) {
    for (const CurrencyAmount& amount : garbage.currencies) _byCurrency.Add(amount.id, id);
  }
}

}  // namespace config
