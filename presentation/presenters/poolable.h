#pragma once

#include <functional>
#include <utility>

#include "engine/scene_object.h"
#include "foundation/pool.h"

namespace presentation {

// A view that may come from a pool. Dispose gives it back, once for each time it was spawned: what
// happens on the way may dispose it again.
template <class TView>
class Poolable : public TView, public foundation::IPoolable {
 public:
  void SetRelease(std::function<void()> release) override { _release = std::move(release); }
  void OnSpawned() override { _isReleased = false; }
  void Reset() override { OnReset(); }
  void Dispose() override {
    if (!_release || this->IsDestroyPending() || std::exchange(_isReleased, true)) return;
    OnDisposed();
    _release();
  }

 protected:
  bool HasPool() const { return static_cast<bool>(_release); }
  virtual void OnReset() {}
  virtual void OnDisposed() {}

 private:
  std::function<void()> _release;
  bool _isReleased = false;
};

}  // namespace presentation
