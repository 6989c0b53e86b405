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
  // "{}" or another table's text would pass for an empty table.
  const engine::Json known = engine::ToJson(TData());
  if (std::ranges::none_of(json.Members(), [&](const auto& member) {
        return known.Find(member.first) != nullptr;
      })) {
    throw engine::JsonException("holds nothing of this table");
  }
  TData data = Data;
  engine::ReadValue(json, data);
  Data = std::move(data);
}

template <class TData, class TInterface>
void ARemoteBase<TData, TInterface>::ReadDesignJson(const engine::Json& json) {
  TData data;
  ReadWholeDesign(json, data);
  Data = std::move(data);
}

}  // namespace config
