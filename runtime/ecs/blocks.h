#pragma once

#include <algorithm>
#include <memory>
#include <vector>

namespace ecs {

// Makes objects in blocks and keeps them for life, so that those made one after the other lie side
// by side and a loop over them doesn't wait for memory.
template <class TBase>
class Blocks {
 public:
  template <class T>
  T& New() {
    if (_unused.empty()) {
      const std::shared_ptr<T[]> block = std::make_unique<T[]>(_nextSize);
      for (size_t i = _nextSize; i-- > 0;) _unused.push_back(&block[i]);
      _blocks.push_back(block);
      // Of most kinds there are few.
      _nextSize = std::min<size_t>(_nextSize * 2, 256);
    }
    TBase& next = *_unused.back();
    _unused.pop_back();
    return static_cast<T&>(next);
  }

 private:
  std::vector<TBase*> _unused;  // the next one last
  std::vector<std::shared_ptr<void>> _blocks;
  size_t _nextSize = 1;
};

}  // namespace ecs
