// The panels that hang over an object, as its template sets them.
#pragma once

#include <vector>

#include "engine/template.h"

namespace presentation {

class FloatingUiView;

// For panels that others must find by their kind.
enum class EFloatingUiType : uint16_t { DecorChoose = 0 };

struct FloatingUiSettings {
  engine::Template<FloatingUiView> view;
  int32_t order = 0;
  engine::Vector3 pivot{0, 2, 0};  // from the object
};

// By the class of its view.
template <class TView>
FloatingUiSettings FloatingPanel(engine::Vector3 pivot = {0, 2, 0}, int32_t order = 0) {
  return {engine::Template<FloatingUiView>(engine::TemplateOf<TView>()), order, pivot};
}

// For example {FloatingPanel<HealthBarFloatingUi>(), FloatingPanel<DamageFloatingView>()}.
class FloatingUiValues {
 public:
  std::vector<FloatingUiSettings> floatings;
};

}  // namespace presentation
