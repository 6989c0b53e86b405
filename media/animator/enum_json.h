// Enumerations stand in clips by their names, so that people can write them; numbers do as well.
#pragma once

#include "engine/enum_names.h"
#include "engine/json.h"

namespace media {

template <engine::NamedEnum E>
void ReadJson(const engine::Json& json, E& value) {
  if (json.IsNumber()) {
    value = static_cast<E>(json.AsInteger());
    return;
  }
  const auto parsed = engine::ParseEnum<E>(json.AsText());
  if (!parsed) throw engine::JsonException("nothing is named \"" + json.AsText() + "\"");
  value = *parsed;
}
template <engine::NamedEnum E>
engine::Json WriteJson(const E& value) {
  return engine::ToText<E>(value);
}

}  // namespace media
