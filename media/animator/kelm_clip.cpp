/*
 * Drives a clip from its first frame to its end. Initialize builds the animations from the nodes,
 * and Play begins them and subscribes to the frame updates. Each frame turns the elapsed seconds
 * into a share of the play, takes out the delay, eases the rest and hands it to the animations.
 * Finish and Kill both go through Dispose, which gives up the subscription and the context
 * together, so a play reports its end at most once.
 */
#include "media/animator/kelm_clip.h"

#include "engine/log.h"
#include "engine/time.h"
#include "engine/timers.h"
#include "engine/transform.h"

namespace media {
namespace {

constexpr float DEFAULT_EASE_OVERSHOOT_OR_AMPLITUDE = 1.70158f;
constexpr float DEFAULT_EASE_PERIOD = 0;

class KelmAnimationClipStub final : public IKelmAnimationClip {
 public:
  bool Initialized() const override { return true; }
  float ElapsedTimeS() const override { return 0; }
  void Initialize(engine::Transform&) override {}
  void Play(PlayContext context) override { context.Complete(); }
  void Kill(bool) override {}
};

// One broken node neither stops the others nor the clip's end.
template <class Action>
void ForEach(const std::vector<std::shared_ptr<IKelmAnimation>>& animations, Action action) {
  for (const auto& animation : animations) {
    try {
      action(*animation);
    } catch (...) {
      engine::LogCaughtException();
    }
  }
}

}  // namespace

const std::shared_ptr<KelmAnimationStub>& KelmAnimationStub::Instance() {
  static const auto instance = std::make_shared<KelmAnimationStub>();
  return instance;
}

const std::shared_ptr<IKelmAnimationClip>& IKelmAnimationClip::Stub() {
  static const std::shared_ptr<IKelmAnimationClip> stub = std::make_shared<KelmAnimationClipStub>();
  return stub;
}

std::shared_ptr<IKelmAnimationClip> KelmAnimationClip::Create() const {
  return std::make_shared<KelmClip>(shared_from_this());
}

void PlayContext::Complete() const {
  // The follow-up clip starts here, before the caller hears of the end; a caller that then plays
  // something itself ends that follow-up.
  if (_onClipComplete) engine::Guarded([this] { _onClipComplete(_clip); });
  if (_onComplete) engine::Guarded(_onComplete);
}

void KelmClip::Initialize(engine::Transform& transform) {
  _transform = &transform;
  _easeFunction = EaseManager::GetEaseFunction(_clip->ease);
  for (const auto& node : _clip->nodes) {
    if (node) {
      _animations.push_back(node->Create());
    } else {
      engine::LogError(engine::Format("[KelmAnimationClip] Node is NULL in clip '{0}'. Stub used "
                                      "for avoid exceptions.",
                                      _clip->assetName),
                       &transform);
      _animations.push_back(KelmAnimationStub::Instance());
    }
  }
  ForEach(_animations, [&](IKelmAnimation& animation) { animation.Initialize(transform); });
}

void KelmClip::Play(PlayContext context) {
  Dispose();
  _playContext = std::move(context);
  _elapsedTimeS = 0;
  // Subscribed before the animations run, so that a Kill from one of them finds an active play to
  // end.
  _updateDisposable = engine::EveryUpdate([this] { OnUpdate(); });
  ForEach(_animations, [&](IKelmAnimation& animation) { animation.OnBegin(*_transform); });
  Update(0);
}

void KelmClip::OnUpdate() {
  _elapsedTimeS += engine::Time::Delta();
  const double total = _clip->Duration();
  // Without any length it is at its end from the first frame on.
  double t = total > 0 ? _elapsedTimeS / total : std::numeric_limits<double>::infinity();
  if (t > 1 && !_clip->loop) return Finish();
  if (std::isinf(t)) {
    t = 1;
  } else if (t > 1) {
    // A long frame can end several turns at once: with a length of 2 seconds and 5 elapsed, t is
    // 2.5, OnTurn comes once for both turns, and the new turn goes on at 0.5.
    const double turns = std::floor(t);
    if (turns > _turns) {
      _turns = turns;
      ForEach(_animations, [&](IKelmAnimation& each) { each.OnTurn(Eased(1), *_transform); });
      // Dispose sets _turns to 0, so a difference shows that this play was killed or restarted,
      // and the time worked out above no longer applies.
      if (_turns != turns) return;  // an event ended this play
    }
    t -= turns;
  }
  if (_clip->delay > 0) {
    const double delay = _clip->delay / total;
    // With a delay of 0.5 and a duration of 1.5, 1.25 seconds give t = 0.625 and a delay share of
    // 0.25, hence 0.375 / 0.75 = 0.5. For a clip that is all delay the share is 1, which t does
    // not exceed here, so nothing is divided by 0.
    t = t > delay ? (t - delay) / (1 - delay) : 0;
  }
  Update(static_cast<float>(t));
}

float KelmClip::Eased(float time) const {
  return _easeFunction(time, 1, DEFAULT_EASE_OVERSHOOT_OR_AMPLITUDE, DEFAULT_EASE_PERIOD);
}

void KelmClip::Update(float time) {
  const float eased = Eased(time);
  ForEach(_animations, [&](IKelmAnimation& animation) { animation.OnUpdate(eased, *_transform); });
}

// Ends the play before the last update: an event in it may kill or replay this very clip.
void KelmClip::Finish() {
  const PlayContext context = Dispose();
  Update(1);
  context.Complete();
}

PlayContext KelmClip::Dispose() {
  std::exchange(_updateDisposable, {}).Dispose();
  _turns = 0;
  return std::exchange(_playContext, {});
}

void KelmClip::Kill(bool dispose) {
  // A play that has already ended must not complete a second time.
  if (!_updateDisposable.IsActive()) return;
  if (dispose || !_clip->completeOnKill) {
    Dispose();
  } else {
    Finish();
  }
}

}  // namespace media
