// What the template of a presenter says about the components of its entity, and small views of
// single components.
//
//   struct FactoryValues : core::CpViewHolder<FactoryCpView> { float interval = 1; };
//   core::CpInit<ecs::FactoryComponent> factory{*this};   // in the presenter; the template sets it
#pragma once

#include <memory>

#include "engine/events.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/contexts/game_lookup.h"
#include "runtime/di/services.h"

namespace core {

class EntityPresent;

class ICpView {
 public:
  virtual ~ICpView() = default;
  // Once, before the first entity.
  virtual void Awake() = 0;
  virtual void Subscribe(ecs::GameEntity& entity) = 0;
  virtual void Unsubscribe() = 0;
  // The presenter stays without entity.
  virtual void OnClear() = 0;
};

class ICpInit : public ICpView {
 public:
  // Belongs to this presenter, as a field of it.
  explicit ICpInit(EntityPresent& present);
  ICpInit(const ICpInit&) = delete;
  ICpInit& operator=(const ICpInit&) = delete;

  virtual bool Enabled() const = 0;
  virtual void Initialize(ecs::GameEntity& entity) = 0;
};

class ICpViewHolder {
 public:
  virtual ~ICpViewHolder() = default;
  virtual ICpView* View() const = 0;
};

template <class TView>
class CpViewHolder : public ICpViewHolder {
 public:
  std::shared_ptr<TView> view;
  ICpView* View() const override { return view.get(); }
};

// Gives the presenter's entity a component with these values.
template <class TComponent>
class CpInit final : public ICpInit {
 public:
  bool enabled = true;
  decltype(TComponent::Value) values{};

  explicit CpInit(EntityPresent& present, bool enabled = true)
      : ICpInit(present), enabled(enabled) {}

  static int Index() { return ecs::GameLookup<TComponent>::Index(); }
  bool Enabled() const override { return enabled; }

  void Initialize(ecs::GameEntity& entity) override {
    auto& component = entity.template CreateComponent<TComponent>(Index());
    component.Value = values;
    entity.AddComponent(Index(), component);
    if (auto* initializable = As<di::IInitializable>()) initializable->Initialize();
  }

  void Awake() override {
    if (ICpView* view = View()) view->Awake();
  }
  void Subscribe(ecs::GameEntity& entity) override {
    _subscribed = View();
    if (!_subscribed) return;
    _entity = &entity;
    entity.OnComponentRemoved().AddListener(engine::Bind<&CpInit::OnComponentRemoved>(this));
    _subscribed->Subscribe(entity);
  }
  void Unsubscribe() override {
    ICpView* view = std::exchange(_subscribed, nullptr);
    if (!view) return;
    _entity->OnComponentRemoved().RemoveListener(engine::Bind<&CpInit::OnComponentRemoved>(this));
    view->Unsubscribe();
  }
  void OnClear() override {
    if (ICpView* view = View()) view->OnClear();
  }

 private:
  // A view does not outlive its component.
  void OnComponentRemoved(ecs::Entity&, int index, ecs::IComponent&) {
    if (index == Index()) Unsubscribe();
  }

  template <class T>
  T* As() const {
    if constexpr (requires { *values; }) {
      if constexpr (std::is_polymorphic_v<std::remove_reference_t<decltype(*values)>>) {
        return values ? dynamic_cast<T*>(&*values) : nullptr;
      }
    }
    return nullptr;
  }
  ICpView* View() const {
    const auto* holder = As<const ICpViewHolder>();
    return holder ? holder->View() : nullptr;
  }

  ICpView* _subscribed = nullptr;
  ecs::GameEntity* _entity = nullptr;
};

// Watches one component of a Game entity.
template <class TComponent>
class GameCpView : public ICpView {
 public:
  void Awake() final { OnAwake(); }
  void Subscribe(ecs::GameEntity& entity) final {
    _value = static_cast<TComponent&>(entity.GetComponent(ecs::GameLookup<TComponent>::Index()))
                 .Value.get();
    _entity = &entity;
    OnSubscribe(entity);
  }
  void Unsubscribe() final {
    _subscriptions.Clear();
    OnUnsubscribe();
  }
  void OnClear() final {
    _entity = nullptr;
    OnCleared();
  }

 protected:
  using Values = typename decltype(TComponent::Value)::element_type;
  Values& Value() const { return *_value; }
  ecs::GameEntity* Entity() const { return _entity; }
  // End when the view or its component leaves the entity.
  engine::SubscriptionSet& Subscriptions() { return _subscriptions; }

  virtual void OnAwake() {}
  virtual void OnSubscribe(ecs::GameEntity& entity) = 0;
  virtual void OnUnsubscribe() {}
  virtual void OnCleared() {}

 private:
  // They hold this view, so they outlive it.
  Values* _value = nullptr;
  ecs::GameEntity* _entity = nullptr;
  engine::SubscriptionSet _subscriptions;
};

}  // namespace core
