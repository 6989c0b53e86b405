#pragma once

#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace services {
class IAdsService;
}
namespace ui {
class InteractProgressView;
}

namespace presentation {

// How far the work on a thing is, as long as it can be worked on.
class ProgressBarFloatingUi final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<ui::InteractProgressView> interactProgressView;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnProgress(ecs::GameEntity&, float value);
  void OnComplete(ecs::GameEntity&);
  void OnIgnoreInteracting(ecs::GameEntity&) { Hide(); }
  void OnIgnoreInteractingRemoved(ecs::GameEntity&) { Show(); }

  services::IAdsService* _adsService = nullptr;
};

}  // namespace presentation
