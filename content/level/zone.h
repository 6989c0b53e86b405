#pragma once

#include "engine/level.h"
#include "presentation/constructions/roof_view.h"
#include "presentation/interaction/interactable_cv.h"

namespace content {

// The ground of a zone, which is open from the start, and a roof that lifts off for who stands
// there: {"size": [4, 3], "roof": "cabinRoof"}.
class Zone final : public engine::Component, public engine::LevelConfigurable {
 public:
  explicit Zone(std::shared_ptr<world::InteractableValues> values) : _values(std::move(values)) {
    _values->triggerType = world::ETriggerType::Box;
    _values->ignoreInteractingOnAwake = false;
    _values->multipleInteracting = true;  // one does other things there too
  }

  void Configure(const engine::Json& options) override {
    engine::ReadValue(options, *this);
    _values->boxTrigger.bounds.extents = {_size.x / 2, 2, _size.y / 2};
    if (!_roof) return;
    presentation::InteractableCv& view = presentation::ViewOf(*_values);
    view.onBeginInteract.Bind([roof = _roof] { roof->Hide(); });
    view.onStopInteract.Bind([roof = _roof] { roof->Show(); });
  }
  template <class V>
  void Fields(V& v) {
    v("size", _size);
    v("roof", _roof);
  }

 private:
  std::shared_ptr<world::InteractableValues> _values;
  engine::Vector2 _size{2, 2};
  engine::Ref<presentation::RoofView> _roof;
};

}  // namespace content
