/*
 * Waits for the first failed start, switches off the loaded scenes, shows one message and quits
 * when no window is open any more.
 */
#include "shell/startup/failed_start.h"

#include "engine/application.h"
#include "engine/scene.h"
#include "engine/scene_object.h"
#include "runtime/di/binding.h"
#include "runtime/di/scene_containers.h"
#include "ui/startup/ok_modal_window.h"

namespace shell {

FailedStart::FailedStart(ui::IProjectWindowController& windows) : _windows(windows) {
  _subscriptions.Add(di::OnStartFailed().Subscribe([this] { Tell(); }));
}

void FailedStart::Tell() {
  // Several steps may fail; the first alone opens the message.
  if (std::exchange(_isTold, true)) return;
  // Whatever woke already stands on something that is missing.
  for (engine::Scene* scene : engine::LoadedScenes()) {
    for (engine::SceneObject* root : scene->Roots()) root->SetActive(false);
  }
  _windows.Reset();
  _windows.OpenOkModal(
      {"Something went wrong", "The game could not start. Your progress is safe."});
}

void FailedStart::Update() {
  // Without _isTold the game would quit whenever no project window is open, also in normal play.
  if (_isTold && _windows.OpenedWindows().empty()) engine::Application::Current().RequestQuit();
}

BOUND_AS(FailedStart)

}  // namespace shell
