// Keeps released items and hands them out again, the one released last first.
#pragma once

#include <functional>
#include <utility>
#include <vector>

namespace foundation {

template <class T>
class IPool {
 public:
  virtual ~IPool() = default;
  virtual T Spawn() = 0;
  // Each spawned item once.
  virtual void Release(T item) = 0;
};

// Implemented by pooled scene objects that want to know their pool.
class IPoolable {
 public:
  virtual ~IPoolable() = default;
  virtual void SetRelease(std::function<void()> release) = 0;
  virtual void OnSpawned() {}
  // The item goes back to its pool.
  virtual void Reset() = 0;
  virtual void Dispose() = 0;
};

// T is a handle or a pointer to what is pooled.
template <class T>
class APool : public IPool<T> {
 public:
  // Fills the pool with as many items as its capacity; without it the pool starts empty.
  virtual void Initialize() {
    _pool.clear();
    for (int i = 0; i < _capacity; ++i) _pool.push_back(InternalCreate());
  }

  T Spawn() final {
    while (!_pool.empty() && !IsUsable(_pool.back())) _pool.pop_back();
    T item = _pool.empty() ? InternalCreate() : TakeLast();
    OnSpawned(item);
    return item;
  }

  void Release(T item) final {
    OnRelease(item);
    _pool.push_back(std::move(item));
  }

  virtual void Dispose() {}
  int PooledCount() const { return static_cast<int>(_pool.size()); }

 protected:
  explicit APool(int capacity) : _capacity(capacity) {
    _pool.reserve(static_cast<size_t>(capacity));
  }

  virtual void OnSpawned(T& /*item*/) {}
  virtual void OnCreated(T& /*item*/) {}
  virtual void OnRelease(T& /*item*/) {}
  virtual T AllocNew() = 0;
  // An idle item that is not is dropped instead of spawned.
  virtual bool IsUsable(const T& /*item*/) const { return true; }

 private:
  T InternalCreate() {
    T item = AllocNew();
    OnCreated(item);
    return item;
  }

  T TakeLast() {
    T item = std::move(_pool.back());
    _pool.pop_back();
    return item;
  }

  int _capacity;
  std::vector<T> _pool;
};

}  // namespace foundation
