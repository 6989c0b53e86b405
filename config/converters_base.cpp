/*
 * Instantiates the converters' table and, after a load, rebuilds the index from output currency to
 * converter ids.
 */
#include "config/converters_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<ConvertersDataVo, IConvertersBase>;

void ConvertersBase::OnDataLoaded() {
  _byOutCurrency.Clear();
  for (const auto& [id, converter] : Data.dict) _byOutCurrency.Add(converter.outCurrency.id, id);
}

}  // namespace config
