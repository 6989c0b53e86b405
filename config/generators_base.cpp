/*
 * OnDataLoaded clears the index and enters each generator's id under the currency it produces.
 */
#include "config/generators_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<GeneratorsDataVo, IGeneratorsBase>;

void GeneratorsBase::OnDataLoaded() {
  _byCurrency.Clear();
  for (const auto& [id, generator] : Data.dict) _byCurrency.Add(generator.produceCurrency.id, id);
}

}  // namespace config
