#pragma once

#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/contexts/craft_entity.h"
#include "runtime/di/services.h"

namespace config {
class ICraftBase;
}
namespace ecs {
class CraftContext;
}
namespace engine {
class Image;
class Label;
}  // namespace engine

namespace presentation {

// The order at the work bench that has come farthest. It shows when there is a new one, and then
// whenever somebody stands there.
class CraftTimerFloatingUiView final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<engine::Image> icon, barFill;
  engine::Ref<engine::Label> timerTxt;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnBeginInteract(ecs::GameEntity&, const core::Uid&) {
    if (_order) Show();
  }
  void OnBeginInteractRemoved(ecs::GameEntity&) { Hide(); }
  void OnFastest(ecs::CraftEntity& order);
  void OnFastestRemoved(ecs::CraftEntity& order);
  void OnCountdown(ecs::CraftEntity& order, float seconds);

  const config::ICraftBase* _craftBase = nullptr;
  ecs::CraftContext* _crafts = nullptr;
  ecs::EntityRef<ecs::CraftEntity> _order;
  engine::SubscriptionSet _countdown;  // of that order
};

}  // namespace presentation
