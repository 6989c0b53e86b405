// Pools copies of a template.
#pragma once

#include <memory>
#include <string_view>

#include "engine/template.h"
#include "foundation/pool.h"

namespace foundation {

// T is a component of the template's copies.
template <class T>
class ObjectPool : public APool<engine::Ref<T>> {
 public:
  ObjectPool(engine::Template<T> source, int capacity)
      : APool<engine::Ref<T>>(capacity), _source(source) {}

 protected:
  engine::Ref<T> AllocNew() override { return engine::Instantiate(_source); }

  void OnCreated(engine::Ref<T>& item) override {
    IPoolable* poolable = dynamic_cast<IPoolable*>(item.Get());
    if (!poolable) return;
    // An item may outlive its pool, and then has nowhere to go.
    poolable->SetRelease([item, pool = std::weak_ptr<ObjectPool*>(_self)] {
      if (const auto self = pool.lock()) {
        (*self)->Release(item);
      } else if (item) {
        engine::Destroy(item->Owner());
      }
    });
  }

  void OnSpawned(engine::Ref<T>& item) override {
    if (IPoolable* poolable = dynamic_cast<IPoolable*>(item.Get())) poolable->OnSpawned();
  }

  void OnRelease(engine::Ref<T>& item) override {
    if (IPoolable* poolable = dynamic_cast<IPoolable*>(&*item)) poolable->Reset();
    if (item->Owner().Parent()) item->Owner().SetParent(nullptr);
  }

  // An idle copy can go with the scene it stands in.
  bool IsUsable(const engine::Ref<T>& item) const override { return static_cast<bool>(item); }

 private:
  engine::Template<T> _source;
  std::shared_ptr<ObjectPool*> _self = std::make_shared<ObjectPool*>(this);
};

}  // namespace foundation
