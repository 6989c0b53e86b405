// Pools copies of a template whose dependencies a container fills in.
#pragma once

#include "foundation/object_pool.h"
#include "runtime/di/container.h"

namespace di {

template <class TView>
class DiObjectPool : public foundation::ObjectPool<TView> {
 public:
  DiObjectPool(Container& container, engine::Template<TView> source, int capacity)
      : foundation::ObjectPool<TView>(source, capacity), _container(container) {}

 protected:
  engine::Ref<TView> AllocNew() override {
    engine::Ref<TView> item = foundation::ObjectPool<TView>::AllocNew();
    _container.Inject(*item);
    return item;
  }

 private:
  Container& _container;
};

}  // namespace di
