// Easings by name: from linear time to how far something is.
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace media {

// "Unset" and the internal ones ease as OutQuad.
enum class EEaseType : uint8_t {
  // ReadJson casts a number from a clip straight to this enum, so the order here is part of the
  // data: 6 means OutQuad, and a new entry in the middle would shift the meaning of those after
  // it.
  Unset,
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InElastic,
  OutElastic,
  InOutElastic,
  InBack,
  OutBack,
  InOutBack,
  InBounce,
  OutBounce,
  InOutBounce,
  Flash,
  InFlash,
  OutFlash,
  InOutFlash,
  INTERNAL_Zero,
  INTERNAL_Custom,
};
ENUM_NAMES(EEaseType, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad,
           InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint,
           InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic,
           OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce,
           Flash, InFlash, OutFlash, InOutFlash, INTERNAL_Zero, INTERNAL_Custom)

using EaseFunction = float (*)(float time, float duration, float overshootOrAmplitude,
                               float period);

struct EaseManager {
  // Unknown types get the default, OutQuad.
  static EaseFunction GetEaseFunction(EEaseType ease);
  // Looks the function up with each call. KelmClip asks GetEaseFunction once instead, keeps the
  // pointer and passes a duration of 1, so that time is already the share of the play, from 0 to
  // 1.
  static float Evaluate(EEaseType ease, float time, float duration, float overshootOrAmplitude,
                        float period) {
    return GetEaseFunction(ease)(time, duration, overshootOrAmplitude, period);
  }
};

}  // namespace media
