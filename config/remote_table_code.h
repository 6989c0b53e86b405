// How a table reads and writes its record. For the .cpp files of tables only.
#pragma once

#include "config/design_text.h"
#include "config/remote_table.h"
#include "engine/json.h"
#include "engine/log.h"

namespace config {

template <class TData, class TInterface>
engine::Json ARemoteBase<TData, TInterface>::ToRemoteJson() const {
  return engine::ToJson(Data);
}

template <class TData, class TInterface>
engine::Json ARemoteBase<TData, TInterface>::ToDesignJson() const {
  return WriteDesign(Data);
}

template <class TData, class TInterface>
void ARemoteBase<TData, TInterface>::ReadRemoteJson(const engine::Json& json) {
  Data = engine::FromJson<TData>(json);
}

template <class TData, class TInterface>
void ARemoteBase<TData, TInterface>::ReadDesignJson(const engine::Json& json) {
  TData data;
  ReadDesign(json, data);
  Data = std::move(data);
}

}  // namespace config
