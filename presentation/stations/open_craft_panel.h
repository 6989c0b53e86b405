/*
 * Declares the station panel with the craft button and its alert mark. The station's interaction
 * shows and hides the panel, while the mark is refreshed from outside through ICraftAlertView.
 */
#pragma once

#include "economy/crafting/crafting.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace engine {
class Button;
}
namespace ui {
class IGameWindowController;
}

namespace presentation {

// Opens the work bench for whoever stands there, and tells that something is done.
class OpenCraftStationFloatingUiView final : public FloatingUiView,
                                             public economy::ICraftAlertView,
                                             public di::IInjectable {
 public:
  engine::Ref<engine::Button> buttonCraft;
  // Switched apart from the panel, by the count of Complete orders alone.
  engine::Ref<engine::SceneObject> alertRedGo;

  void InjectMembers(di::Container& container) override;
  void UpdateAlertVisibility() override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnBeginInteract(ecs::GameEntity&, const core::Uid&) { Show(); }
  void OnBeginInteractRemoved(ecs::GameEntity&) { Hide(); }

  // Both pointers are null until InjectMembers has run, which must be before Subscribe or
  // UpdateAlertVisibility.
  ecs::CraftContext* _crafts = nullptr;
  ui::IGameWindowController* _windows = nullptr;
};

}  // namespace presentation
