// Plays one clip on one animator.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/events.h"
#include "media/animator/kelm_animator_clips.h"

namespace media {

// Whom to tell at the end: the animator first, then whoever asked to play.
class PlayContext {
 public:
  using OnClipComplete = std::function<void(const KelmAnimatorClips::Clip&)>;

  PlayContext() = default;
  PlayContext(KelmAnimatorClips::Clip clip, OnClipComplete onClipComplete,
              std::function<void()> onComplete)
      : _clip(std::move(clip)),
        _onClipComplete(std::move(onClipComplete)),
        _onComplete(std::move(onComplete)) {}

  void Complete() const;

 private:
  KelmAnimatorClips::Clip _clip;
  OnClipComplete _onClipComplete;
  std::function<void()> _onComplete;
};

class IKelmAnimationClip {
 public:
  // For entries without a clip: completes as soon as it is played.
  static const std::shared_ptr<IKelmAnimationClip>& Stub();

  virtual ~IKelmAnimationClip() = default;
  virtual bool Initialized() const = 0;
  // Since the last play, with delay and loops.
  virtual float ElapsedTimeS() const = 0;
  virtual void Initialize(engine::Transform& transform) = 0;
  virtual void Play(PlayContext context) = 0;
  // To dispose is to stop without telling anybody, whatever the clip's settings say.
  virtual void Kill(bool dispose) = 0;
};

class KelmClip final : public IKelmAnimationClip {
 public:
  explicit KelmClip(std::shared_ptr<const KelmAnimationClip> clip) : _clip(std::move(clip)) {}
  ~KelmClip() override { Dispose(); }

  bool Initialized() const override { return _transform != nullptr; }
  float ElapsedTimeS() const override { return static_cast<float>(_elapsedTimeS); }
  void Initialize(engine::Transform& transform) override;
  void Play(PlayContext context) override;
  void Kill(bool dispose) override;

 private:
  void OnUpdate();
  void Update(float time);
  float Eased(float time) const;
  void Finish();
  PlayContext Dispose();

  std::shared_ptr<const KelmAnimationClip> _clip;
  engine::Transform* _transform = nullptr;  // the animator's, which owns this
  std::vector<std::shared_ptr<IKelmAnimation>> _animations;
  EaseFunction _easeFunction = nullptr;
  double _elapsedTimeS = 0;
  double _turns = 0;  // of a loop, that have ended
  PlayContext _playContext;
  engine::Subscription _updateDisposable;
};

}  // namespace media
