// Shows the player's newest buff with the time it has left.
#pragma once

#include "runtime/core/linkable_ui_view.h"
#include "ui/framework/ui_controller.h"

namespace ecs {
class BuffContext;
class BuffEntity;
}  // namespace ecs
namespace engine {
class Label;
}

namespace ui {

// Hidden from its creation on; Subscribe turns it on with a linked buff and OnClear hides it
// again, so an empty timer isn't seen.
class UiBuffIconItemView final : public core::LinkableUiView<UiView, ecs::BuffEntity> {
 public:
  engine::Ref<engine::Label> timerText;

  void OnCreated() override { Owner().SetActive(false); }

 protected:
  void Subscribe(ecs::BuffEntity& buff, engine::SubscriptionSet& unsubscribe) override;
  void OnClear() override { Owner().SetActive(false); }

 private:
  void OnDuration(ecs::BuffEntity&, float seconds);
};

class UiBuffIconView final : public UiView {
 public:
  engine::Ref<UiBuffIconItemView> iconView;
};

class UiBuffIconPresenter final : public UiController<UiBuffIconView>, public di::IInitializable {
 public:
  explicit UiBuffIconPresenter(ecs::BuffContext& buffs) : _buffs(buffs) {}
  // The callback is bound to this presenter, so the subscription has to end before the presenter
  // does.
  ~UiBuffIconPresenter() override { _anyApplied.Dispose(); }

  void Initialize() override;

 private:
  void OnAnyApplied(ecs::BuffEntity& buff);

  ecs::BuffContext& _buffs;
  // Outlasts the single buffs: it is made once in Initialize and brings in each new one.
  engine::Subscription _anyApplied;
};

}  // namespace ui
