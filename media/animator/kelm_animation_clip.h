// A short animation as designers write it:
//
//   {"duration": 0.25, "ease": "OutBack", "nodes": [
//     {"type": "ScaleXYZNode", "animationType": "ConstantOverall", "rangeOverall": {"to": 1}}]}
#pragma once

#include "engine/assets.h"
#include "media/animator/animation_node.h"
#include "media/animator/ease.h"

namespace media {

class IKelmAnimationClip;

struct KelmAnimationClip : engine::SettingsAsset, std::enable_shared_from_this<KelmAnimationClip> {
  bool loop = false;
  bool completeOnKill = false;
  float delay = 0;     // seconds, of every turn of a loop
  float duration = 0;  // seconds, after the delay
  EEaseType ease = EEaseType::Linear;
  KelmAnimationNodes nodes;

  float Duration() const { return delay + duration; }
  // What plays it on one animator.
  std::shared_ptr<IKelmAnimationClip> Create() const;

  template <class V>
  void Fields(V& v) {
    v("loop", loop);
    v("completeOnKill", completeOnKill);
    v("delay", delay);
    v("duration", duration);
    v("ease", ease);
    v("nodes", nodes);
  }
};

}  // namespace media
