/*
 * Binds the mission strip to one mission entity at a time and leads the camera to its target. Init
 * replaces the subscriptions of the mission before, and from then on changes of the entity go
 * straight to the view. FlyToTarget starts a camera look whose events ping the marker, tell the
 * mission that its target was seen and open the button again. Complete ends the look, lets go of
 * the entity and plays the closing animation. The shared state is _mission, _missionDispose and
 * _look, and since the entity can go at any time, callbacks ask _mission for it anew.
 */
#include "ui/missions/mission_view_controller.h"

#include "config/game_settings_base.h"
#include "config/missions_base.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/audio/audio_names.h"
#include "media/behaviours/animator_extensions.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/di/binding.h"
#include "ui/game/timer_ui_view.h"
#include "ui/widgets/audio_extensions.h"
#include "world/camera/camera_service.h"

namespace ui {

using ecs::MissionEntity;

void MissionViewController::Initialize() {
  AddAudioEvent(*View().buttonFlyToTarget, media::AudioNames::CLICK_BUTTON);
  // He is led there first, and at once.
  _requiredCurrencies.Initialize(*View().requiredCurrenciesView, [this](foundation::GlobalId id) {
    // The handler is set up once for all missions, so the current one is looked up at the time of
    // the tap.
    MissionEntity* mission = _mission.Get();
    if (!mission) return;
    mission->ReplaceAskedFor(id);
    mission->IsTargetShown(true);
  });
  // Hidden until the first Init. HideMission later hides only the inner part.
  View().root->SetActive(false);
}

// Clearing first lets a new mission take over without a Complete for the last one; otherwise both
// would write to the same labels.
void MissionViewController::Init(MissionEntity& mission) {
  _missionDispose.Clear();
  _mission = ecs::EntityRef(mission);
  _isMissionTold = false;
  MissionView& view = View();
  view.root->SetActive(true);
  view.uiMissionActiveView->SetActive(true);
  view.animator->SetTrigger(view.triggerIsActiveMissionNew);

  const auto add = [this](engine::Subscription subscription) {
    _missionDispose.Add(std::move(subscription));
  };
  add(mission.SubscribeCaption(
      [&view](MissionEntity&, const std::string& caption) { view.textCaption->Text(caption); },
      true));
  add(mission.SubscribeIcon(
      [&view](MissionEntity&, const std::shared_ptr<engine::Sprite>& icon) {
        view.icon->Sprite(icon);
      },
      true));
  add(mission.SubscribeProgress(
      [&view](MissionEntity&, float progress) { view.slider->FillAmount(progress); }, true));
  add(mission.SubscribeProgressText(
      [&view](MissionEntity&, const std::string& text) { view.textProgress->Text(text); }, true));
  add(mission.SubscribeRequiredCurrencies(
      [this](MissionEntity&, core::Uid walletUid, const auto& currencies) {
        _requiredCurrencies.Show(walletUid, currencies);
      },
      true));
  add(mission.SubscribeRequiredCurrenciesRemoved(
      [this](MissionEntity&) { _requiredCurrencies.Clear(); }, false));
  // It comes in every frame.
  add(mission.SubscribeTimer(
      [&view](MissionEntity&, float remainder, float duration) {
        // Show is called only when the timer isn't visible yet, not again with each update.
        if (!view.timerView->Owner().ActiveSelf()) view.timerView->Show();
        // The share that has passed: 30 left of 120 gives 0.75. A duration of 0 counts as full,
        // which avoids dividing by zero.
        view.timerView->Refresh(remainder, duration > 0 ? 1 - remainder / duration : 1);
      },
      true));
  add(mission.SubscribeTimerRemoved(
      [&view](MissionEntity&) {
        view.timerView->Completed();
        view.timerView->Hide();
      },
      false));
  // Must come before the flight below, which shuts the button for as long as the look lasts.
  view.buttonFlyToTarget->Interactable(true);
  add(view.buttonFlyToTarget->OnClick().Subscribe([this] { FlyToTarget(); }));
  // A mission that doesn't lead there by itself counts as shown at once. Otherwise the end of the
  // look marks it.
  const bool leads = mission.HasData() && mission.Data()->Value->autoFlyToTarget;
  leads ? FlyToTarget() : mission.IsTargetShown(true);
}

void MissionViewController::FlyToTarget() {
  MissionEntity* mission = _mission.Get();
  if (!mission) return;
  // With nowhere to look, the target counts as shown, so that whatever waits for this mark isn't
  // held up.
  if (!mission->HasTargetTransform() || !mission->TargetTransform()->Value) {
    return mission->IsTargetShown(true);
  }
  View().buttonFlyToTarget->Interactable(false);
  _look = _cameraService.CreatePreview(mission->TargetTransform()->Value,
                                       _gameSettingsBase.Common().MissionDurationLockToTarget);
  // A new mission gets its marker later in this frame.
  (void)_look->Focus().Subscribe([this] {
    PingMarker(true);
    NoteTargetShown();
  });
  // Whoever steers finds it by himself.
  (void)_look->Complete().Subscribe([this] { NoteTargetShown(); });
  // Also when the look is given up.
  (void)_look->Disposed().Subscribe([this, view = engine::Ref(View())] {
    // The look can outlive the view, so this is checked before anything else is touched.
    if (!view) return;
    PingMarker(false);
    view->buttonFlyToTarget->Interactable(true);
    if (MissionEntity* shown = _mission.Get()) shown->IsTargetShown(true);
  });
}

void MissionViewController::NoteTargetShown() {
  const MissionEntity* mission = _mission.Get();
  // The exchange comes first, so the first call uses up the turn even if it finds no mission to
  // tell. Focus and Complete may both come for one look, and only the earlier one counts. Init
  // starts afresh.
  if (std::exchange(_isMissionTold, true) || !mission || !mission->HasMission()) return;
  mission->Mission()->Value->OnTargetShown();
}

void MissionViewController::PingMarker(bool isPing) {
  const MissionEntity* mission = _mission.Get();
  if (!mission || !mission->HasIndicator()) return;
  // Looked up by its Uid each time, as the marker may not be there yet or may have gone.
  if (auto* marker = GetEntityWithUid(_markers, mission->Indicator()->Uid)) marker->IsPing(isPing);
}

void MissionViewController::Complete(MissionEntity& mission) {
  MissionView& view = View();
  // Behind a window it may still wait to lead there.
  if (_look) std::exchange(_look, nullptr)->Dispose();
  // Only after the look is disposed: its last callback still needs _mission to stop the ping and
  // mark the target as shown.
  _mission = {};
  _missionDispose.Clear();
  _requiredCurrencies.Clear();
  // The subscriptions are gone by now, so no late progress can overwrite the full bar.
  view.slider->FillAmount(1);
  view.timerView->Hide();
  view.animator->SetTrigger(view.triggerIsActiveMissionDone);
  // The entity lives on for as long as the closing animation lasts.
  mission.ReplaceDestroyAfterSeconds(media::GetAnimationDuration(*view.animator, "UiMissionsDone"));
}

void MissionViewController::HideMission() {
  // The subscriptions stay, so the hidden part is kept up to date; Init shows it again.
  View().uiMissionActiveView->SetActive(false);
}

BOUND_AS(MissionViewController, MissionViewController, progression::IMissionViewController)
BOUND_VIEW(MissionView)

}  // namespace ui
