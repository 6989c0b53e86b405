// Something to tap.
#pragma once

#include "engine/events.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace engine {

class Button : public Component, public PointerHandler {
 public:
  // Itself, and with all groups above it.
  bool IsInteractable() const;
  bool Interactable() const { return _interactable; }
  void Interactable(bool interactable) { _interactable = interactable; }

  Signal<>& OnClick() { return _onClick; }
  // As a tap would: nothing happens while it can't be tapped.
  void Click();

  void OnPointerDown(const PointerEvent&) override { _pressed = true; }
  void OnPointerUp(const PointerEvent&) override { _pressed = false; }
  void OnPointerClick(const PointerEvent&) override { Click(); }
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  Signal<> _onClick;
  bool _interactable = true, _pressed = false;
};

}  // namespace engine
