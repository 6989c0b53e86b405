/*
 * Plays one clip at a time for an object, chosen by key. OnCreated makes a player for each entry
 * of the clips, and the two lists share their indexes from then on. Play first ends what is
 * running, then starts the new clip with a context that leads back to OnComplete, which may play
 * the follow-up named in the entry. Such calls nest, and _killDepth counts the kills across them.
 */
#include "media/animator/kelm_animator.h"

#include "engine/log.h"
#include "media/animator/kelm_clip.h"

namespace media {
namespace {

// Clips that complete when killed can start each other for ever; deeper kills tell nobody.
constexpr int32_t MaxKillDepth = 16;

}  // namespace

void KelmAnimator::OnCreated() {
  if (clips) {
    for (const KelmAnimatorClips::Clip& entry : clips.Get()->array) {
      // An entry without a clip still takes its place, as PlayInternal uses one index for both
      // lists.
      _doClips.push_back(entry.value ? entry.value.Get()->Create() : IKelmAnimationClip::Stub());
    }
  }
  _isInitialized = true;
}

void KelmAnimator::OnEnabled() {
  _isEnabled = true;
  if (clips && clips.Get()->playOnEnable) Play(clips.Get()->animationKey);
}

void KelmAnimator::OnDisabled() {
  _isEnabled = false;
  KillInternal(true);
}

void KelmAnimator::Play(const std::string& key, std::function<void()> onComplete) {
  if (!CheckObjectState("Play(string key, Action onComplete)", key)) return;
  // A count above 0 means that this call comes from within another Play or Kill, which will reset
  // it. Resetting it here would let a chain of kills start counting afresh.
  const bool outermost = _killDepth == 0;
  PlayInternal(key, std::move(onComplete));
  if (outermost) _killDepth = 0;
}

void KelmAnimator::PlayEvent(const std::string& key) {
  if (_isInitialized && _isEnabled && !_isDisposed) Play(key);
}

void KelmAnimator::Kill() {
  KillInternal(false);
  _killDepth = 0;
}

void KelmAnimator::PlayInternal(const std::string& key, std::function<void()> onComplete) {
  // One that completes may start the next.
  while (_currentKelmClip) KillInternal(false);
  for (size_t i = 0; i < _doClips.size(); ++i) {
    const KelmAnimatorClips::Clip& entry = clips.Get()->array[i];
    if (entry.key != key) continue;
    // Set before Play, because a stub completes inside it and may already have started the
    // follow-up, which a later assignment would overwrite. With duplicate keys the first entry
    // wins.
    const auto clip = _currentKelmClip = _doClips[i];
    if (!clip->Initialized()) clip->Initialize(Transform());
    const auto onClipComplete = [this](const KelmAnimatorClips::Clip& completed) {
      OnComplete(completed.extendedBehaviour.playOnComplete);
    };
    clip->Play({entry, onClipComplete, std::move(onComplete)});
    return;
  }
  if (onComplete) engine::Guarded(onComplete);
}

void KelmAnimator::KillInternal(bool dispose) {
  if (_isDisposed || !_currentKelmClip) return;
  // Cleared before the kill, so that a Play from the completion finds nothing left to end.
  const auto clip = std::exchange(_currentKelmClip, nullptr);
  // Say A and B complete on kill and each names the other as its follow-up. Playing C then kills
  // A, B, A and so on; the 17th kill disposes, nobody is told, the loop in PlayInternal ends and C
  // starts.
  clip->Kill(dispose || ++_killDepth > MaxKillDepth);
}

void KelmAnimator::OnComplete(const std::string& next) {
  if (_isEnabled && !_isDisposed && !next.empty()) Play(next);
}

float KelmAnimator::GetClipDuration(const std::string& key) const {
  if (!CheckInitialized("GetClipDuration(string key)", key) || !clips) return 0;
  const auto& entries = clips.Get()->array;
  const auto entry = std::ranges::find(entries, key, &KelmAnimatorClips::Clip::key);
  return entry != entries.end() && entry->value ? entry->value.Get()->Duration() : 0;
}

float KelmAnimator::CurrentClipElapsedTimeS() const {
  return _currentKelmClip ? _currentKelmClip->ElapsedTimeS() : 0;
}

bool KelmAnimator::CheckInitialized(std::string_view method, const std::string& key) const {
  if (_isInitialized && !_isDisposed) return true;
  const std::string call =
      engine::Format("[KelmAnimator] Execute method {0} with args '{1}'. ", method, key);
  if (_isDisposed) {
    engine::LogError(call + "Method invoked on disposed object");
  } else {
    engine::LogError(call + "Method invoked but object '" + ScenePath() + "' is not initialized",
                     &Owner());
  }
  return false;
}

bool KelmAnimator::CheckObjectState(std::string_view method, const std::string& key) const {
  if (!CheckInitialized(method, key)) return false;
  if (!_isEnabled) {
    engine::LogError(engine::Format("[KelmAnimator] Execute method {0} with args '{1}'. Method "
                                    "invoked on disabled object '{2}'",
                                    method, key, ScenePath()),
                     &Owner());
  }
  return _isEnabled;
}

}  // namespace media
