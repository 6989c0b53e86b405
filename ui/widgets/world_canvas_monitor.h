// Canvases that stand in the world are painted only while the camera sees them, and may turn to it.
#pragma once

#include "engine/scene_object.h"
#include "runtime/di/services.h"

namespace engine {
class Canvas;
}

namespace ui {

enum class ERotationType : uint8_t { LookAt = 0, AroundY = 1 };

// Stands beside the canvas and puts it under the monitor's eyes while it is active.
class WorldCanvasInspector final : public engine::Component {
 public:
  engine::Ref<engine::Canvas> canvas;
  bool isBillboard = true;
  ERotationType rotationType = ERotationType::LookAt;
  // Or only when it appears.
  bool updateEveryFrame = false;

  void UpdateBillboard();
  // Half of the longer side.
  float CanvasBoundsHalf() const;

  void OnEnabled() override;
  void OnDisabled() override;
};

class WorldCanvasMonitor final : public di::INonLazy, public di::ILateUpdatable {
 public:
  // Meanwhile every canvas stays as it is, painted or not.
  void DisableLogic(bool value) { _disableLogic = value; }
  void LateUpdate() override;

 private:
  void ShowWhatIsSeen() const;

  float _secondsToCheck = 0;
  bool _disableLogic = false;
};

}  // namespace ui
