/*
 * Shows a craft button while somebody interacts with the station, and a mark while finished orders
 * wait. Clicking opens CraftWindow; the mark is worked out from the craft context, not stored.
 */
#include "presentation/stations/open_craft_panel.h"

#include "engine/ui/button.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/di/container.h"
#include "ui/crafting/craft_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"

namespace presentation {

void OpenCraftStationFloatingUiView::InjectMembers(di::Container& container) {
  _crafts = &container.Resolve<ecs::CraftContext>();
  _windows = &container.Resolve<ui::IGameWindowController>();
}

void OpenCraftStationFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                               engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  using View = OpenCraftStationFloatingUiView;
  ecs::GameEntity& station = OwnerEntity();
  unsubscribe.Add(station.SubscribeBeginInteract(engine::Bind<&View::OnBeginInteract>(this), true));
  unsubscribe.Add(station.SubscribeBeginInteractRemoved(
      engine::Bind<&View::OnBeginInteractRemoved>(this), false));
  ui::AddAudioEvents(*this);
  // The click belongs to the same set as the station's events, so it ends with them.
  unsubscribe.Add(buttonCraft->OnClick().Subscribe([this] { _windows->Open<ui::CraftWindow>(); }));
  // Orders may be Complete before this view exists. Nothing here listens for later ones: the mark
  // changes when UpdateAlertVisibility is called again.
  UpdateAlertVisibility();
}

void OpenCraftStationFloatingUiView::UpdateAlertVisibility() {
  alertRedGo->SetActive(_crafts->GetGroup(ecs::CraftMatcher::Complete()).Count() > 0);
}

}  // namespace presentation
