// From one number to another.
#pragma once

#include "engine/text.h"

namespace media {

struct Range {
  float from = 0;
  float to = 0;

  // Negative when the range runs downwards: from 5 to 2 it is -3.
  float GetDelta() const { return to - from; }
  // Not clamped.
  float At(float time) const { return from + (to - from) * time; }
  std::string ToString() const {
    return engine::Format("{0}: {1}, {2}: {3}", "from", from, "to", to);
  }
  friend bool operator==(const Range&, const Range&) = default;

  template <class V>
  void Fields(V& v) {
    v("from", from);
    v("to", to);
  }
};

}  // namespace media
