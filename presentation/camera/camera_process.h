// What a camera operation does while it is played.
#pragma once

#include <memory>

#include "engine/camera.h"
#include "engine/events.h"
#include "foundation/camera_holder.h"
#include "runtime/core/input_provider.h"
#include "world/camera/camera_service.h"

namespace presentation {

struct CameraContext {
  foundation::ICameraBrainHolder& cameraBrainHolder;
  core::IInputProvider& inputProvider;

  // Null before the scene has one.
  engine::CameraBrain* CameraBrain() const { return cameraBrainHolder.Value().Get(); }
};

class ACameraProcess {
 public:
  ACameraProcess(const CameraContext& context, engine::Ref<engine::VirtualCamera> camera,
                 engine::Ref<engine::Transform> target);
  virtual ~ACameraProcess() = default;

  const std::shared_ptr<world::CameraOperation>& Operation() const { return _operation; }
  void Play();
  // Who wants to go on isn't kept.
  virtual bool GivesWay() const = 0;
  // While the player steers: a look ends, and one that hasn't begun is given up after a while.
  void GiveWay();
  // As if it hadn't been played yet.
  void Interrupt();
  bool SharesCamera(const ACameraProcess& other) const { return _camera == other._camera; }

 protected:
  virtual void OnArrived() = 0;
  virtual void OnDisposed();

  // The view rests on the camera, or on any other one.
  bool IsShown() const;
  bool IsLeft() const;
  void Hide();
  // Replaces what it waited for.
  void WaitUntil(std::function<bool()> condition, std::function<void()> then);
  void Wait(engine::Subscription process);

 private:
  CameraContext _context;
  engine::Ref<engine::VirtualCamera> _camera;
  engine::Ref<engine::Transform> _target;
  std::shared_ptr<world::CameraOperation> _operation = std::make_shared<world::CameraOperation>();
  engine::Subscription _process;
  engine::SubscriptionSet _subscriptions;
  bool _isPlayed = false;
};

// Stays for some seconds, then goes back.
class PreviewCameraProcess final : public ACameraProcess {
 public:
  PreviewCameraProcess(const CameraContext& context, engine::Ref<engine::VirtualCamera> camera,
                       engine::Ref<engine::Transform> target, float duration)
      : ACameraProcess(context, camera, target), _duration(duration) {}
  bool GivesWay() const override { return true; }

 private:
  void OnArrived() override;
  void CompleteLook();

  float _duration;
};

// Stays until its operation is disposed.
class FocusOnCameraProcess final : public ACameraProcess {
 public:
  using ACameraProcess::ACameraProcess;
  bool GivesWay() const override { return false; }

 private:
  void OnArrived() override { Operation()->OnFocus(); }
  void OnDisposed() override {
    ACameraProcess::OnDisposed();
    Operation()->OnComplete();
  }
};

}  // namespace presentation
