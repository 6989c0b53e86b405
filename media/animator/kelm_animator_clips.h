// The clips of one kind of object, by the keys that code plays.
#pragma once

#include <string>
#include <vector>

#include "media/animator/kelm_animation_clip.h"

namespace media {

struct KelmAnimatorClips : engine::SettingsAsset {
  struct ExtendedBehaviour {
    std::string playOnComplete;  // key; empty for none
    template <class V>
    void Fields(V& v) {
      v("playOnComplete", playOnComplete);
    }
  };
  struct Clip {
    std::string key;
    engine::AssetRef<KelmAnimationClip> value;
    KelmAnimatorClips::ExtendedBehaviour extendedBehaviour;
    template <class V>
    void Fields(V& v) {
      v("key", key);
      v("value", value);
      v("extendedBehaviour", extendedBehaviour);
    }
  };

  bool playOnEnable = false;
  std::string animationKey;  // what plays then
  std::vector<Clip> array;
  template <class V>
  void Fields(V& v) {
    v("playOnEnable", playOnEnable);
    v("animationKey", animationKey);
    v("array", array);
  }
};

}  // namespace media
