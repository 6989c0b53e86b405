/*
 * Chooses what the camera shows: the player, or one of the looks that callers have queued. Asking
 * for a look only appends a process and hands out its operation; Update later starts it, and keeps
 * it as the current action until that operation is disposed. While the world is hidden or the
 * player steers, looks that give way are held back, but the others can still start.
 */
#include "presentation/camera/camera_service.h"

#include <algorithm>

#include "config/camera_prefabs_base.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "ui/game/game_window_controller.h"
#include "ui/startup/project_window_controller.h"

namespace presentation {

using world::CameraOperation;
using world::CameraVariables;

const config::CameraSettingsVo& CameraService::Settings() const {
  return _cameraPrefabsBase.Settings();
}

void CameraService::ResetPlayerCamera() {
  SetPlayerCamera(Settings().playerCameraId);
}

void CameraService::SetPlayerCamera(std::string_view cameraId) {
  if (_currentPlayerCamera) {
    _currentPlayerCamera->Priority(CameraVariables::INACTIVE_PLAYER_PRIORITY);
    _currentPlayerCamera->Follow(nullptr);
    _currentPlayerCamera = nullptr;
  }
  const ecs::GameEntity* player = _game.PlayerEntity();
  // A player must exist before a camera is set. The former camera has been let go by now, so none
  // is current after the exception.
  if (!player) throw std::logic_error("[CameraService] There is no player to follow");
  _currentPlayerCamera = GetOrCreate(cameraId);
  _currentPlayerCamera->Priority(CameraVariables::ACTIVE_PLAYER_PRIORITY);
  _currentPlayerCamera->Follow(player->Transform()->Value);
}

std::shared_ptr<CameraOperation> CameraService::CreatePreview(
    const engine::Ref<engine::Transform>& target, float duration, std::string_view customCameraId) {
  const std::string_view id = customCameraId.empty() ? Settings().previewCameraId : customCameraId;
  return Enqueue(
      std::make_unique<PreviewCameraProcess>(_cameraContext, GetOrCreate(id), target, duration));
}

std::shared_ptr<CameraOperation> CameraService::CreateFocusOn(
    const engine::Ref<engine::Transform>& target, std::string_view customCameraId) {
  const std::string_view id = customCameraId.empty() ? Settings().focusOnCameraId : customCameraId;
  return Enqueue(std::make_unique<FocusOnCameraProcess>(_cameraContext, GetOrCreate(id), target));
}

std::shared_ptr<CameraOperation> CameraService::Enqueue(Process process) {
  return _actionQueue.emplace_back(std::move(process))->Operation();
}

const engine::Ref<engine::VirtualCamera>& CameraService::GetOrCreate(std::string_view id) {
  // A camera that went with its scene leaves an empty reference under its id; a new one then takes
  // its place.
  if (const auto* present = _cameraInstances.Find(id); present && *present) return *present;
  return _cameraInstances.Set(std::string(id), engine::Instantiate(_cameraPrefabsBase.Get(id)));
}

std::vector<CameraService::Process>::iterator CameraService::Next(bool isFree) {
  // This moves elements of the queue, so iterators from before a call to Next can't be used after
  // it.
  std::erase_if(_actionQueue,
                [](const Process& process) { return process->Operation()->IsDisposed(); });
  auto next = _actionQueue.end();
  for (auto it = _actionQueue.begin(); it != _actionQueue.end(); ++it) {
    if (!isFree && (*it)->GivesWay()) continue;
    // Strictly greater, so the earlier one wins a tie: of the priorities 1, 3, 3 the second is
    // taken.
    if (next == _actionQueue.end() || (*it)->Operation()->Priority > (*next)->Operation()->Priority)
      next = it;
  }
  return next;
}

bool CameraService::IsWorldHidden() const {
  return _windows.HidesWorld() || _projectWindows.HidesWorld();
}

void CameraService::Update() {
  const bool isHidden = IsWorldHidden(), isSteering = _cameraContext.inputProvider.IsPushed();
  // Checked before steering, so waiting looks lose no patience while the world is hidden.
  if (isHidden) {
    SuspendLook();
  } else if (isSteering) {
    if (_currentAction) _currentAction->GiveWay();
    // Whoever hears of it may ask for another one.
    for (size_t i = 0; i < _actionQueue.size(); ++i) _actionQueue[i]->GiveWay();
  }
  const bool isFree = !isHidden && !isSteering;
  if (_currentAction) {
    const std::shared_ptr<CameraOperation>& current = _currentAction->Operation();
    // What has been seen goes over into the next look, without a way back in between.
    const auto next = current->IsCompleted() ? Next(isFree) : _actionQueue.end();
    // A next look with another camera starts in this same update. One with the same camera has to
    // wait until the current look is disposed.
    if (next != _actionQueue.end() && !(*next)->SharesCamera(*_currentAction)) current->Dispose();
    if (!current->IsDisposed()) return;
    // The reference current points into the action and is dead after this.
    _currentAction.reset();
  }
  const auto next = Next(isFree);
  if (next == _actionQueue.end()) return;
  // Taken out of the queue before it plays: Play may dispose the operation at once, and a listener
  // that asks for another look would make the iterator invalid.
  _currentAction = std::move(*next);
  _actionQueue.erase(next);
  _currentAction->Play();
}

void CameraService::SuspendLook() {
  if (!_currentAction || !_currentAction->GivesWay()) return;
  const std::shared_ptr<CameraOperation> look = _currentAction->Operation();
  // A look that has been seen isn't shown again, so it ends here instead of returning to the
  // queue.
  if (look->IsCompleted() || look->IsDisposed()) return look->Dispose();
  // In front it wins against equal priorities, though a higher one still goes first. The move
  // leaves _currentAction empty, so Update can start another process right away.
  _actionQueue.insert(_actionQueue.begin(), std::move(_currentAction));
  _actionQueue.front()->Interrupt();
}

void CameraService::Dispose() {
  if (_currentAction) _currentAction->Operation()->Dispose();
  // Whoever hears of it may ask for another one.
  for (size_t i = 0; i < _actionQueue.size(); ++i) {
    // The operation is held by a copy while its listeners run, and the loop by index also reaches
    // what they append.
    const auto operation = _actionQueue[i]->Operation();
    operation->Dispose();
  }
}

BOUND_AS(CameraService, world::ICameraService)

}  // namespace presentation
