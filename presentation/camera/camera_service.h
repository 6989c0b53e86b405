/*
 * Owns the cameras and the looks that use them. A process belongs either to the queue or to
 * _currentAction, since Update moves it from one to the other before playing it. Callers share
 * just its operation, which outlives the process if they keep it. Looks with the same camera id
 * share one instance, so two of them can't be blended into each other.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/camera.h"
#include "foundation/ordered_map.h"
#include "presentation/camera/camera_process.h"

namespace config {
class ICameraPrefabsBase;
}
namespace ecs {
class GameContext;
}
namespace ui {
class IGameWindowController;
class IProjectWindowController;
}  // namespace ui

namespace presentation {

class CameraService final : public world::ICameraService,
                            public di::IUpdatable,
                            public di::IDisposable {
 public:
  // The arguments are kept as references and must outlive the service.
  CameraService(ecs::GameContext& game, const config::ICameraPrefabsBase& cameraPrefabsBase,
                foundation::ICameraBrainHolder& cameraBrainHolder,
                core::IInputProvider& inputProvider, const ui::IGameWindowController& windows,
                const ui::IProjectWindowController& projectWindows)
      : _game(game),
        _cameraPrefabsBase(cameraPrefabsBase),
        _windows(windows),
        _projectWindows(projectWindows),
        _cameraContext{cameraBrainHolder, inputProvider} {}

  const config::CameraSettingsVo& Settings() const override;
  void ResetPlayerCamera() override;
  void SetPlayerCamera(std::string_view cameraId) override;
  // An empty customCameraId means the preview camera of the settings.
  std::shared_ptr<world::CameraOperation> CreatePreview(
      const engine::Ref<engine::Transform>& target, float duration,
      std::string_view customCameraId) override;
  std::shared_ptr<world::CameraOperation> CreateFocusOn(
      const engine::Ref<engine::Transform>& target, std::string_view customCameraId) override;

  // Queued looks start only here, one at most in each call.
  void Update() override;
  void Dispose() override;

 private:
  using Process = std::unique_ptr<ACameraProcess>;

  std::shared_ptr<world::CameraOperation> Enqueue(Process process);
  // Of the same priority, the one that came first.
  std::vector<Process>::iterator Next(bool isFree);
  bool IsWorldHidden() const;
  // It waits again, before all others.
  void SuspendLook();
  // One for each id, as long as the scene lives.
  const engine::Ref<engine::VirtualCamera>& GetOrCreate(std::string_view id);

  ecs::GameContext& _game;
  const config::ICameraPrefabsBase& _cameraPrefabsBase;
  const ui::IGameWindowController& _windows;
  const ui::IProjectWindowController& _projectWindows;
  CameraContext _cameraContext;
  foundation::OrderedMap<std::string, engine::Ref<engine::VirtualCamera>> _cameraInstances;
  // Empty until SetPlayerCamera has succeeded.
  engine::Ref<engine::VirtualCamera> _currentPlayerCamera;
  // Null while no look is played.
  Process _currentAction;
  // In order of arrival, except that a suspended look returns to the front. Disposed ones stay
  // until Next clears them out.
  std::vector<Process> _actionQueue;
};

}  // namespace presentation
