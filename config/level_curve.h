// The experience curve that player and districts share. Each level's record holds the highest total
// that still belongs to it (xpTotal); levels count from 1. The last level costs its own total, not
// the one before it.
#pragma once

#include <cstdint>

#include "foundation/array_ref.h"

namespace config {

template <class TLevel>
struct LevelCurve {
  const foundation::ArrayRef<TLevel>& levels;

  int64_t GetMaxTotalXp() const { return levels.empty() ? 0 : Total(Count()); }
  int32_t GetLevelByTotalXp(int64_t xp) const {
    for (int32_t level = 1; level <= Count(); ++level) {
      if (Total(level) >= xp) return level;
    }
    return Count();
  }
  int64_t GetNextLevelTotalXp(int32_t level) const {
    if (level < 1) return 0;
    return level < Count() ? Total(level) : GetMaxTotalXp();
  }
  int64_t GetLevelTotalXp(int32_t level) const {
    if (level < 2) return 0;
    return level < Count() ? Total(level - 1) : GetMaxTotalXp();
  }
  bool IsLastLevel(int32_t level) const { return level >= Count(); }

 private:
  int32_t Count() const { return levels.Length(); }
  int64_t Total(int32_t level) const { return levels[static_cast<size_t>(level) - 1].xpTotal; }
};

}  // namespace config
