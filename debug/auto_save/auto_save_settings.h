#pragma once

#include <cstdint>

namespace debug {

// From assets/Configs/AutoSaveSettings.json.
struct AutoSaveSettings {
  static constexpr const char* ASSET = "Configs/AutoSaveSettings";

  // Whether runs are recorded.
  bool isEnable = false;
  // So many of them are kept.
  int32_t maxSessionCount = 5;
  // Seconds that a replay from the middle of a run waits until the game can be played.
  float delayBeforeReplay = 4;

  template <class V>
  void Fields(V& v) {
    v("isEnable", isEnable);
    v("maxSessionCount", maxSessionCount);
    v("delayBeforeReplay", delayBeforeReplay);
  }
};

}  // namespace debug
