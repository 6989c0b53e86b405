// The logic of a view that an entity carries with it (its component UiViews). The view is hidden at
// first; while it is shown the joystick makes room for it.
//
//   class DoorViewHandler final : public AGameEntityViewHandler<DoorView> { ... };
//   BindGameEntityViewHandler<DoorView, DoorViewHandler>(builder);
#pragma once

#include "engine/delegate.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/core/ui_view_initialize_system.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"
#include "runtime/ecs/entity_ref.h"
#include "ui/framework/ui_view.h"
#include "ui/game/j_pad_controller.h"

namespace ui {

template <std::derived_from<UiView> TView>
class AGameEntityViewHandler : public core::IEntityViewHandler, public di::IInjectable {
 public:
  // Leave comes first: it empties _entity, so an End set off by disposing _viewEnd finds nothing
  // to do and can't call OnDispose on a half-destroyed object.
  ~AGameEntityViewHandler() override {
    Leave();
    _viewEnd.Dispose();
  }

  // Must run before Initialize, which needs the container, and before the first Show or Hide,
  // which need the pad.
  void InjectMembers(di::Container& container) override {
    _container = &container;
    _jPadController = &container.Resolve<JPadController>();
  }

  // A wrong type of entity or view throws std::bad_cast here. The derived Initialize comes last,
  // when the view is injected, hidden and already watched for its end.
  void Initialize(ecs::Entity& entity, engine::Object& view) final {
    auto& gameEntity = dynamic_cast<ecs::GameEntity&>(entity);
    _view = dynamic_cast<TView&>(view);
    di::InjectObject(_view->Owner(), *_container, di::InjectionStrategy::Recursive);
    _entity = ecs::EntityRef(gameEntity);
    entity.OnBeforeDestroyEntity().AddListener(
        engine::Bind<&AGameEntityViewHandler::OnBeforeDestroyEntity>(this));
    // Ties the handler to the view's lifetime as well as to the entity's, as either may end first.
    _viewEnd = engine::Subscription::Of([this] { End(); });
    _view->Lifetime().Add(_viewEnd);
    // Hides the view itself and not through Hide(), so OnHide doesn't give back room that was
    // never taken from the pad.
    _view->Hide();
    Initialize(gameEntity, *_view);
  }

  bool IsShow() const { return _view->IsShow(); }
  // Whether anything changed.
  bool Show() {
    if (IsShow()) return false;
    _view->Show();
    OnShow();
    return true;
  }
  bool Hide() {
    if (!IsShow()) return false;
    _view->Hide();
    OnHide();
    return true;
  }

 protected:
  virtual void Initialize(ecs::GameEntity& entity, TView& view) = 0;
  // The pad counts these calls: two shown views make 2, hiding one leaves 1 and the pad stays
  // small, hiding the other makes 0 and it grows back. An override that drops the base call in
  // only one of the two hooks breaks that balance.
  virtual void OnShow() { _jPadController->SetJPadMinimized(true); }
  virtual void OnHide() { _jPadController->SetJPadMinimized(false); }
  // The entity or the view is about to go.
  virtual void OnDispose() {}

  TView& View() const { return *_view; }

 private:
  void OnBeforeDestroyEntity(ecs::Entity&) { End(); }
  // Reached from both the entity and the view. Only the first call gets true from Leave, so
  // OnDispose isn't run twice.
  void End() {
    if (Leave()) OnDispose();
  }
  bool Leave() {
    // The reference is emptied before the listener is removed, which makes a second call return
    // false.
    ecs::GameEntity* entity = std::exchange(_entity, {}).Get();
    if (!entity) return false;
    entity->OnBeforeDestroyEntity().RemoveListener(
        engine::Bind<&AGameEntityViewHandler::OnBeforeDestroyEntity>(this));
    return true;
  }

  di::Container* _container = nullptr;
  JPadController* _jPadController = nullptr;
  engine::Ref<TView> _view;
  ecs::EntityRef<ecs::GameEntity> _entity;
  engine::Subscription _viewEnd;
};

// Ties a type of view to its handler: ViewType tells which view it serves, and Create resolves the
// handler for it.
template <class TView, class THandler>
class EntityViewHandlerFactory final : public core::IEntityViewHandlerFactory {
 public:
  explicit EntityViewHandlerFactory(di::Container& container) : _container(container) {}
  const std::type_info& ViewType() const override { return typeid(TView); }
  core::IEntityViewHandler& Create() override { return _container.Resolve<THandler>(); }

 private:
  di::Container& _container;
};

// Each view gets a handler of its own.
template <class TView, std::derived_from<AGameEntityViewHandler<TView>> THandler>
void BindGameEntityViewHandler(di::ContainerBuilder& builder) {
  using Factory = EntityViewHandlerFactory<TView, THandler>;
  // Transient, so that each Create makes a new handler with its own view and entity, while the
  // factory itself is a singleton.
  builder.AddTransient<THandler>();
  builder.AddSingleton<Factory, core::IEntityViewHandlerFactory>(
      [](di::Container& container) { return std::make_unique<Factory>(container); });
}

}  // namespace ui
