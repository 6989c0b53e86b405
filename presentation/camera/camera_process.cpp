/*
 * Plays one look: raises the camera's priority, checks at each update whether the view has settled
 * on it, lets the subclass act and lowers the camera again. The operation is shared with the
 * callers, and disposing it ends the look from either side through OnDisposed. One wait runs at a
 * time, held in _process.
 */
#include "presentation/camera/camera_process.h"

#include "engine/time.h"
#include "engine/timers.h"

namespace presentation {

using world::CameraVariables;

ACameraProcess::ACameraProcess(const CameraContext& context,
                               engine::Ref<engine::VirtualCamera> camera,
                               engine::Ref<engine::Transform> target)
    : _context(context), _camera(camera), _target(target) {
  _subscriptions.Add(_operation->Disposed().Subscribe([this] { OnDisposed(); }));
}

void ACameraProcess::Play() {
  if (!_camera) return _operation->Dispose();  // it went with its scene
  _isPlayed = true;
  _context.inputProvider.IsBlockInput(true);
  _camera->Follow(_target);
  _camera->Priority(CameraVariables::SHOW_PRIORITY);
  WaitUntil([this] { return IsShown(); }, [this] { OnArrived(); });
}

void ACameraProcess::GiveWay() {
  if (!GivesWay() || _operation->IsDisposed()) return;
  // A played look ends at once. One that still waits loses patience only in the frames that call
  // this: with 1 second left and frames of 0.25 it goes at the fourth call.
  if (!_isPlayed && (_operation->Patience -= engine::Time::Delta()) > 0) return;
  // Its callers wait for the end of the look.
  if (!_operation->IsCompleted()) _operation->OnComplete();
  _operation->Dispose();
}

void ACameraProcess::Interrupt() {
  _process.Dispose();
  // Cleared so that disposing the waiting operation later doesn't unblock input that another look
  // has blocked. Play sets it again.
  _isPlayed = false;
  _context.inputProvider.IsBlockInput(false);
  Hide();
  _operation->OnInterrupted();
}

void ACameraProcess::OnDisposed() {
  _process.Dispose();
  if (_isPlayed) {
    _context.inputProvider.IsBlockInput(false);
  } else if (_camera && _camera->Priority() == CameraVariables::SHOW_PRIORITY) {
    return;  // another operation shows something with it
  }
  Hide();
}

bool ACameraProcess::IsShown() const {
  const engine::CameraBrain* brain = _context.CameraBrain();
  return brain && _camera.Get() == brain->ActiveVirtualCamera() && !brain->IsBlending();
}
bool ACameraProcess::IsLeft() const {
  const engine::CameraBrain* brain = _context.CameraBrain();
  // Without a brain the view counts as left, so the wait for the way back still ends; IsShown is
  // false then.
  return !brain || (_camera.Get() != brain->ActiveVirtualCamera() && !brain->IsBlending());
}

void ACameraProcess::Hide() {
  if (_camera) _camera->Priority(CameraVariables::HIDE_PRIORITY);
}

void ACameraProcess::WaitUntil(std::function<bool()> condition, std::function<void()> then) {
  Wait(engine::EveryUpdate([this, condition = std::move(condition), then = std::move(then)] {
    if (!condition()) return;
    // Stopped before the callback, which may put a new wait into _process; stopping afterwards
    // would end that one.
    _process.Dispose();
    then();
  }));
}

void ACameraProcess::Wait(engine::Subscription process) {
  _process.Dispose();
  _process = std::move(process);
  _subscriptions.Add(_process);
}

void PreviewCameraProcess::OnArrived() {
  if (_duration <= 0) {
    CompleteLook();
  } else {
    // Set before OnFocus, so a listener that disposes the operation stops this wait as well.
    Wait(engine::After(_duration, [this] { CompleteLook(); }));
  }
  Operation()->OnFocus();
}

void PreviewCameraProcess::CompleteLook() {
  Hide();
  Operation()->OnComplete();
  // One of the listeners may have ended it.
  if (Operation()->IsDisposed()) return;
  // The operation lives until the view is back, and input stays blocked until then.
  WaitUntil([this] { return IsLeft(); }, [this] { Operation()->Dispose(); });
}

}  // namespace presentation
