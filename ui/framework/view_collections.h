// Views of one type that come and go, made from a template:
//
//   class PriceItems final : public UiListCollection<PriceItemView> {};
//   class RewardItems final : public UiPooledCollection<RewardView, RewardVo> {};
//
// The second is filled with Create(reward).
#pragma once

#include <algorithm>
#include <vector>

#include "engine/template.h"
#include "ui/framework/ui_view.h"

namespace ui {

class IUiCollectionBase {
 public:
  virtual ~IUiCollectionBase() = default;
  virtual size_t Count() const = 0;
  virtual void Clear() = 0;
};

// For views that are made for something. They are told before they are shown.
template <class... TParams>
class IParametrizedView {
 public:
  virtual ~IParametrizedView() = default;
  virtual void Parametrize(TParams... params) = 0;
};

// What all collections share: live views in a fixed order.
template <class TView>
class UiViews : public engine::Component, public IUiCollectionBase {
 public:
  size_t Count() const override { return _views.size(); }
  // Throws beyond the end.
  TView& operator[](size_t index) const { return *_views.at(index); }
  // Of handles.
  auto begin() const { return _views.begin(); }
  auto end() const { return _views.end(); }

 protected:
  size_t IndexOf(const TView& view) const {
    return static_cast<size_t>(std::ranges::find(_views, engine::Ref<const TView>(view)) -
                               _views.begin());
  }
  void DestroyAt(size_t index) {
    const engine::Ref<TView> view = _views.at(index);
    if (view) view->Destroy();
    _views.erase(_views.begin() + static_cast<ptrdiff_t>(index));
  }

  std::vector<engine::Ref<TView>> _views;
};

template <class TView>
class UiCollectionBase : public UiViews<TView> {
 public:
  engine::Template<TView> viewTemplate = engine::TemplateOf<TView>();
  // The parent of its views. None: its own object.
  engine::Ref<engine::SceneObject> collectionRoot;

 protected:
  virtual void OnViewCreated(TView& view) {
    view.SetParent(collectionRoot ? *collectionRoot : this->Owner());
    view.Show();
    this->_views.push_back(view);
  }

  template <class... TParams>
  TView& Present(TView& view, TParams... params) {
    if constexpr (sizeof...(TParams) > 0) {
      static_cast<IParametrizedView<TParams...>&>(view).Parametrize(std::move(params)...);
    }
    OnViewCreated(view);
    return view;
  }
};

// Removed views are destroyed.
template <class TView>
class UiListCollectionBase : public UiCollectionBase<TView> {
 public:
  void Remove(const TView& view) { RemoveAt(this->IndexOf(view)); }
  void RemoveAt(size_t index) { this->DestroyAt(index); }
  void Clear() override {
    while (this->Count() > 0) RemoveAt(0);
  }
};

template <class TView, class... TParams>
class UiListCollection : public UiListCollectionBase<TView> {
 public:
  TView& Create(TParams... params) {
    return this->template Present<TParams...>(engine::Instantiate(this->viewTemplate),
                                              std::move(params)...);
  }
};

// Removed views are hidden and used again, the longest unused first.
template <class TView>
class UiPooledCollectionBase : public UiCollectionBase<TView> {
 public:
  // Nothing happens to one that is gone already.
  void Despawn(TView& view) {
    if (std::erase(this->_views, engine::Ref<TView>(view)) == 0) return;
    view.Hide();
    OnDespawn(view);
    _pool.push_back(view);
  }
  void Clear() override {
    while (this->Count() > 0) Despawn((*this)[0]);
  }

 protected:
  virtual void OnDespawn(TView&) {}
  TView& GetFromPoolOrNew() {
    if (_pool.empty()) return engine::Instantiate(this->viewTemplate);
    const engine::Ref<TView> view = _pool.front();
    _pool.erase(_pool.begin());
    return *view;
  }

 private:
  std::vector<engine::Ref<TView>> _pool;
};

template <class TView, class... TParams>
class UiPooledCollection : public UiPooledCollectionBase<TView> {
 public:
  TView& Create(TParams... params) {
    return this->template Present<TParams...>(this->GetFromPoolOrNew(), std::move(params)...);
  }
};

// Of views that stand in the template already.
template <class TView>
class UiStaticCollection : public UiViews<TView> {
 public:
  void Views(std::vector<engine::Ref<TView>> views) { this->_views = std::move(views); }
  void Remove(const TView& view) { RemoveAt(this->IndexOf(view)); }
  void RemoveAt(size_t index) { this->DestroyAt(index); }
  // Only forgets them.
  void Clear() override { this->_views.clear(); }
};

}  // namespace ui
