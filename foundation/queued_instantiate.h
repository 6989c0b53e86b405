// Spreads the making of many copies over the ends of several frames.
#pragma once

#include <memory>
#include <utility>

#include "engine/events.h"
#include "engine/log.h"
#include "engine/template.h"

namespace foundation {

class IInstanceInfo {
 public:
  virtual ~IInstanceInfo() = default;
  virtual bool IsDisposed() const = 0;
  virtual void Instantiate() = 0;
};

// One requested copy. Disposing it cancels the request.
template <class T>
class InstanceInfo : public IInstanceInfo {
 public:
  InstanceInfo(engine::Template<T> source, engine::SceneObject* parent)
      : _source(source), _parent(parent), _hasParent(parent != nullptr) {}

  engine::Signal<T&>& Instantiated() { return _instantiated; }
  bool IsDisposed() const override { return _isDisposed; }

  void Instantiate() override {
    if (_isDisposed) {
      engine::Log("[QueuedInstantiate] Try instantiate disposed object: " + engine::TypeName<T>());
      return;
    }
    // Nobody waits for a copy below a parent that is gone.
    if (!_hasParent || _parent) {
      _instantiated.Raise(engine::Instantiate(_source, {.parent = _parent.Get()}));
    }
    Dispose();
  }

  void Dispose() {
    _isDisposed = true;
    _instantiated.UnsubscribeAll();
  }

 private:
  engine::Template<T> _source;
  engine::Ref<engine::SceneObject> _parent;
  engine::Signal<T&> _instantiated;
  bool _hasParent;
  bool _isDisposed = false;
};

struct QueuedInstantiate {
  template <class T>
  static std::shared_ptr<InstanceInfo<T>> Enqueue(engine::Template<T> source,
                                                  engine::SceneObject* parent = nullptr) {
    auto request = std::make_shared<InstanceInfo<T>>(source, parent);
    Enqueue(request);
    return request;
  }

  // Whether the present batch has used up its time.
  static bool IsInstanceLimitReached();

 private:
  static void Enqueue(std::shared_ptr<IInstanceInfo> request);
};

}  // namespace foundation
