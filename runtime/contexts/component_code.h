// For the generated sources of components: how fields print, and how they are let go.
#pragma once

#include "engine/text.h"
#include "foundation/pool.h"
#include "foundation/time_text.h"
#include "runtime/contexts/component_values.h"

namespace ecs {

using foundation::ToHmsString;  // for texts

template <class T>
std::string TextOf(const T& value) {
  if constexpr (requires { ToText(value); }) {
    return ToText(value);
  } else if constexpr (requires { engine::ToText(value); }) {
    return engine::ToText(value);
  } else if constexpr (std::is_enum_v<T>) {
    return engine::ToText(static_cast<int64_t>(value));
  } else {
    return engine::ToText(value.size());  // collections print how many they hold
  }
}

template <class T>
std::string TextOf(const engine::Ref<T>& object) {
  const engine::Object* alive = object.AsObject();
  return alive ? alive->ScenePath() : "";
}

template <class T>
std::string TextOf(const std::shared_ptr<T>& shared) {
  if constexpr (requires { shared->size(); }) {
    return engine::ToText(shared ? shared->size() : 0);
  } else if constexpr (requires { shared->name; }) {
    return shared ? shared->name : "";
  } else if constexpr (requires { shared->ToString(); }) {
    return shared ? shared->ToString() : "";
  } else {
    return shared ? engine::TypeName(typeid(*shared)) : "";
  }
}

std::string TextOf(const foundation::ArrayRef<config::CurrencyAmount>& amounts);

// Views that come from a pool go back when their entity lets them go.
inline void ReturnToPool(engine::Object* object) {
  if (auto* pooled = dynamic_cast<foundation::IPoolable*>(object)) pooled->Dispose();
}

}  // namespace ecs
