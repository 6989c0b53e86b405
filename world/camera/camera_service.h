// Which camera shows the world: one follows the player, and short operations show something else
// for a while, one after the other.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/events.h"
#include "engine/ref.h"
#include "runtime/di/services.h"

namespace config {
struct CameraSettingsVo;
}
namespace engine {
class Transform;
}

namespace world {

class CameraAction;

// Priorities of virtual cameras, and those that operations may have.
struct CameraVariables {
  static constexpr int32_t ACTIVE_PLAYER_PRIORITY = 10;
  static constexpr int32_t INACTIVE_PLAYER_PRIORITY = 0;
  static constexpr int32_t SHOW_PRIORITY = 100;
  static constexpr int32_t HIDE_PRIORITY = -100;

  static constexpr int32_t PRIORITY_HIGH = 10;
  static constexpr int32_t PRIORITY_MEDIUM = 5;
  static constexpr int32_t PRIORITY_LOW = 1;
  static constexpr int32_t PRIORITY_DEFAULT = 0;
};

// Whoever asked for a look at something listens here, and may end it at any time. Once disposed it
// tells nothing more.
class CameraOperation final : public di::IDisposable,
                              public std::enable_shared_from_this<CameraOperation> {
 public:
  // Higher ones are played first.
  int32_t Priority = CameraVariables::PRIORITY_DEFAULT;
  // For so many seconds of steering a look waits to begin, then it is given up.
  float Patience = 2;

  bool IsCompleted() const { return _isCompleted; }
  bool IsDisposed() const { return _isDisposed; }
  // The camera has arrived. It does so again after an interruption.
  engine::Signal<>& Focus() { return _focus; }
  // Something hides the world. The look begins anew when that has gone.
  engine::Signal<>& Interrupted() { return _interrupted; }
  // It has looked long enough. Never comes when the owner decides how long that is.
  engine::Signal<>& Complete() { return _complete; }
  engine::Signal<>& Disposed() { return _disposed; }

  void OnFocus() { _focus.Raise(); }
  void OnInterrupted() { _interrupted.Raise(); }
  void OnComplete();
  void Dispose() override;

 private:
  engine::Signal<> _focus, _interrupted, _complete, _disposed;
  bool _isCompleted = false, _isDisposed = false;
};

class ICameraService {
 public:
  virtual ~ICameraService() = default;
  virtual const config::CameraSettingsVo& Settings() const = 0;
  virtual void ResetPlayerCamera() = 0;
  // The player must exist.
  virtual void SetPlayerCamera(std::string_view cameraId) = 0;
  // As an object of the level wants it. Throws std::out_of_range for an unknown kind.
  std::shared_ptr<CameraOperation> CreateAction(const CameraAction& action);
  // Both start in a later frame, and block the player's input while they show something. An empty
  // id means the camera that the settings name.
  //
  // Goes there, stays for some seconds, comes back and disposes itself. It waits while a window
  // hides the world. It doesn't begin while the player steers, and is complete at once when he
  // does.
  virtual std::shared_ptr<CameraOperation> CreatePreview(
      const engine::Ref<engine::Transform>& target, float duration,
      std::string_view customCameraId = "") = 0;
  // Stays there until disposed.
  virtual std::shared_ptr<CameraOperation> CreateFocusOn(
      const engine::Ref<engine::Transform>& target, std::string_view customCameraId = "") = 0;
};

}  // namespace world
