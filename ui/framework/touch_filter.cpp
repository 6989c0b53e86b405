/*
 * Answers the canvas when it asks whether an element can be touched; OnCreated installs the check
 * and needs a Canvas on the same object.
 */
#include "ui/framework/touch_filter.h"

#include <algorithm>

#include "engine/ui/canvas.h"

namespace ui {

void CustomGraphicRaycaster::OnCreated() {
  Owner().GetComponent<engine::Canvas>()->touchFilter = [this](const engine::SceneObject& element) {
    return Allows(element);
  };
}

void CustomGraphicRaycaster::SetFilter(std::span<const uint64_t> ids) {
  _filter.insert(_filter.end(), ids.begin(), ids.end());
}

bool CustomGraphicRaycaster::Allows(const engine::SceneObject& element) const {
  // Blocking everything wins over the filter.
  if (_blockAll) return false;
  return _filter.empty() || std::ranges::find(_filter, element.InstanceId()) != _filter.end();
}

}  // namespace ui
