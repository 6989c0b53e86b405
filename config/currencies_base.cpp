/*
 * Lists the currency ids and copies each table row into its asset after a load.
 */
#include "config/currencies_base.h"

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<CurrenciesDataVo, ICurrenciesBase>;

void CurrenciesBase::OnDataLoaded() {
  _ids.clear();
  for (const auto& [id, currency] : Data.dict) {
    _ids.push_back(id);
    // Without an asset the id still stays listed.
    if (const auto& asset = CurrencyAssets::Preload(id, currency.currencyName)) {
      asset->Vo = currency;
    }
  }
}

}  // namespace config
