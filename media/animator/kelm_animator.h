// Plays short clips on its object and the objects below, by key:
//
//   panel.AddComponent<KelmAnimator>("Animations/Window").Play("hide", [&] { ... });
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/scene_object.h"

namespace media {

class IKelmAnimationClip;
struct KelmAnimatorClips;

class IAnimator {
 public:
  virtual ~IAnimator() = default;
  virtual void Play(const std::string& key) = 0;
  virtual void Play(const std::string& key, std::function<void()> onComplete) = 0;
};

// Runs in game time.
class KelmAnimator : public engine::Component, public IAnimator {
 public:
  KelmAnimator() = default;
  explicit KelmAnimator(std::string clipsPath) : clips(std::move(clipsPath)) {}
  explicit KelmAnimator(std::shared_ptr<KelmAnimatorClips> clips) : clips(std::move(clips)) {}

  // To be set before the object wakes.
  engine::AssetRef<KelmAnimatorClips> clips;

  void Play(const std::string& key) override { Play(key, nullptr); }
  // Ends the clip that plays. A key without a clip completes at once; a disabled animator refuses,
  // and then nobody is called back.
  void Play(const std::string& key, std::function<void()> onComplete) override;
  // For events of templates: does nothing where Play would complain.
  void PlayEvent(const std::string& key);
  // Completes only clips that are told to complete on a kill.
  void Kill();

  // Seconds with the delay; 0 for unknown keys.
  float GetClipDuration(const std::string& key) const;
  float CurrentClipElapsedTimeS() const;

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override { _isDisposed = true; }

 private:
  void PlayInternal(const std::string& key, std::function<void()> onComplete);
  void KillInternal(bool dispose);
  void OnComplete(const std::string& next);
  bool CheckInitialized(std::string_view method, const std::string& key) const;
  bool CheckObjectState(std::string_view method, const std::string& key) const;

  std::vector<std::shared_ptr<IKelmAnimationClip>> _doClips;  // one for each entry of the clips
  std::shared_ptr<IKelmAnimationClip> _currentKelmClip;
  int32_t _killDepth = 0;
  bool _isInitialized = false, _isEnabled = false, _isDisposed = false;
};

}  // namespace media
