// The panels that hang over an object, as its template sets them.
#pragma once

#include <string>
#include <vector>

#include "engine/math.h"
#include "engine/text.h"

namespace presentation {

// For panels that others must find by their kind.
enum class EFloatingUiType : uint16_t { DecorChoose = 0 };

struct FloatingUiSettings {
  std::string view;  // a template with a FloatingUiView
  int32_t order = 0;
  engine::Vector3 pivot{0, 2, 0};  // from the object
};

// By the class of its view.
template <class TView>
FloatingUiSettings FloatingPanel(engine::Vector3 pivot = {0, 2, 0}, int32_t order = 0) {
  return {engine::TypeName<TView>(), order, pivot};
}

// For example {FloatingPanel<HealthBarFloatingUi>(), FloatingPanel<DamageFloatingView>()}.
class FloatingUiValues {
 public:
  std::vector<FloatingUiSettings> floatings;
};

}  // namespace presentation
