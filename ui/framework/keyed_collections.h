// Collections whose views have keys or come in a wanted number.
#pragma once

#include <stdexcept>

#include "ui/framework/view_collections.h"

namespace ui {

template <class TView>
class UiResizableListCollection : public UiListCollectionBase<TView> {
 public:
  // The oldest go first.
  void Resize(size_t size) {
    while (this->Count() < size) this->Present(engine::Instantiate(this->viewTemplate));
    while (this->Count() > size) this->RemoveAt(0);
  }
};

template <class TKey>
class IUniqueView {
 public:
  virtual ~IUniqueView() = default;
  virtual TKey Key() const = 0;
};

// Adds access by key to a collection.
template <class TKey, class TView, class TCollection>
class UiKeyedCollection : public TCollection {
 public:
  // Empty without such a view.
  engine::Ref<TView> Find(const TKey& key) const {
    const size_t index = IndexOfKey(key);
    return index < this->Count() ? this->_views[index] : nullptr;
  }
  // These two throw then.
  TView& At(const TKey& key) const { return (*this)[IndexOfKey(key)]; }
  void Remove(const TKey& key) { this->RemoveAt(IndexOfKey(key)); }
  bool Contains(const TKey& key) const { return IndexOfKey(key) < this->Count(); }

 private:
  size_t IndexOfKey(const TKey& key) const {
    size_t index = 0;
    while (index < this->Count() && !(this->_views[index]->Key() == key)) ++index;
    return index;
  }
};

// In the order of creation.
template <class TKey, class TView, class... TParams>
class UiUniqueCollection : public UiKeyedCollection<TKey, TView, UiListCollectionBase<TView>> {
 public:
  TView& Create(TKey key, TParams... params) {
    if (this->Contains(key)) throw std::invalid_argument("There is a view with this key already");
    return this->template Present<TKey, TParams...>(engine::Instantiate(this->viewTemplate),
                                                    std::move(key), std::move(params)...);
  }
};

template <class TKey, class TView>
class UiUniqueStaticCollection : public UiKeyedCollection<TKey, TView, UiStaticCollection<TView>> {
};

}  // namespace ui
