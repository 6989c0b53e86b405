/*
 * Carries the news of a camera operation to its listeners and builds operations from what a level
 * object's template asks for. CreateAction picks the kind, then lets the action's view, if it has
 * one, pass the operation's signals on to its template events.
 */
#include "world/camera/camera_service.h"

#include <stdexcept>

#include "engine/text.h"
#include "world/camera/camera_action.h"

namespace world {

void CameraOperation::OnComplete() {
  // Set before the signal, so that listeners already see the operation as completed.
  _isCompleted = true;
  _complete.Raise();
}

void CameraOperation::Dispose() {
  if (std::exchange(_isDisposed, true)) return;
  // A listener may drop the last handle.
  const auto self = weak_from_this().lock();
  // These three fall silent first, so nothing a Disposed listener does can make them heard again
  // by the old listeners.
  _focus.UnsubscribeAll();
  _interrupted.UnsubscribeAll();
  _complete.UnsubscribeAll();
  _disposed.Raise();
  _disposed.UnsubscribeAll();
}

void CameraActionCv::Subscribe(const std::shared_ptr<CameraOperation>& cameraOperation) {
  // The view may end before the operation does.
  const auto pass = [this](engine::Signal<>& signal, engine::TemplateEvent<>& event) {
    // Kept with the view's own subscriptions, because the lambda refers to an event that lives in
    // the view.
    Subscriptions().Add(signal.Subscribe([&event] { event.Invoke(); }));
  };
  pass(cameraOperation->Focus(), onFocus);
  pass(cameraOperation->Complete(), onComplete);
  pass(cameraOperation->Disposed(), onDisposed);
}

std::shared_ptr<CameraOperation> ICameraService::CreateAction(const CameraAction& action) {
  std::shared_ptr<CameraOperation> operation;
  switch (action.operation) {
    case ECameraOperation::Preview:
      operation = CreatePreview(action.target, action.preview.duration, action.cameraId);
      break;
    case ECameraOperation::FocusOn:
      operation = CreateFocusOn(action.target, action.cameraId);
      break;
    default:
      throw std::out_of_range(engine::Format("No camera operation {0}", action.operation));
  }
  if (action.view) action.view->Subscribe(operation);
  return operation;
}

}  // namespace world
