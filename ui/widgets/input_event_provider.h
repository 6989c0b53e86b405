// Base of components that take touches by themselves.
#pragma once

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace ui {

// Gives the pointer handlers bodies that only log an error with a name, so a derived component
// overrides those it serves, and a touch reaching one it left out shows in the log.
// OnPointerDrag() appears there as "OnDrag".
class InputEventProvider : public engine::Component, public engine::PointerHandler {
 public:
  void OnPointerDown(const engine::PointerEvent&) override { LogMissing("OnPointerDown"); }
  void OnPointerDrag(const engine::PointerEvent&) override { LogMissing("OnDrag"); }
  void OnPointerUp(const engine::PointerEvent&) override { LogMissing("OnPointerUp"); }

 protected:
  InputEventProvider() = default;

 private:
  static void LogMissing(const char* operation) {
    engine::LogError(engine::Format("[InputEventProvider] {0}", operation));
  }
};

}  // namespace ui
