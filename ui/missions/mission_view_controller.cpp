#include "ui/missions/mission_view_controller.h"

#include "config/game_settings_base.h"
#include "config/missions_base.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/audio/audio_names.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/core/input_provider.h"
#include "runtime/di/binding.h"
#include "ui/game/timer_ui_view.h"
#include "ui/widgets/audio_extensions.h"
#include "world/camera/camera_service.h"
#include "world/markers.h"

namespace ui {

using ecs::MissionEntity;

void MissionViewController::Initialize() {
  AddAudioEvent(*View().buttonFlyToTarget, media::AudioNames::CLICK_BUTTON);
  _requiredCurrencies.Initialize(*View().requiredCurrenciesView);
  View().root->SetActive(false);
}

void MissionViewController::Init(MissionEntity& mission) {
  _missionDispose.Clear();
  _mission = ecs::EntityRef(mission);
  MissionView& view = View();
  view.root->SetActive(true);
  view.uiMissionActiveView->SetActive(true);
  Pop();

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
        if (!view.timerView->Owner().ActiveSelf()) view.timerView->Show();
        view.timerView->Refresh(remainder, duration > 0 ? 1 - remainder / duration : 1);
      },
      true));
  add(mission.SubscribeTimerRemoved([&view](MissionEntity&) { view.timerView->Completed(); },
                                    false));
  view.buttonFlyToTarget->Interactable(true);
  add(view.buttonFlyToTarget->OnClick().Subscribe([this] { FlyToTarget(); }));
  if (mission.HasData() && mission.Data()->Value->autoFlyToTarget) FlyToTarget();
}

void MissionViewController::FlyToTarget() {
  MissionEntity* mission = _mission.Get();
  if (!mission || !mission->HasTargetTransform() || !mission->TargetTransform()->Value) return;
  const engine::Ref<engine::Transform> target = mission->TargetTransform()->Value;
  const core::Uid owner = mission->Uid()->Value;
  ecs::MarkerEntity* marker = world::GetTargetMarkerWithOwner(_markers, owner, *target);
  if (!marker) marker = &world::CreateIndicator(_markers, *target, owner);
  marker->IsPing(true);

  _inputProvider.IsBlockInput(true);
  View().buttonFlyToTarget->Interactable(false);
  const auto look =
      _cameraService.CreatePreview(target, _gameSettingsBase.Common().MissionDurationLockToTarget);
  // Also when the look is given up.
  (void)look->Disposed().Subscribe(
      [this, marker = ecs::EntityRef(*marker), view = engine::Ref(View())] {
        if (ecs::MarkerEntity* pinged = marker.Get()) pinged->IsPing(false);
        if (!view) return;
        view->buttonFlyToTarget->Interactable(true);
        _inputProvider.IsBlockInput(false);
      });
}

void MissionViewController::Complete(MissionEntity& mission) {
  constexpr float Celebration = 1.2f;
  _mission = {};
  _missionDispose.Clear();
  _requiredCurrencies.Clear();
  View().slider->FillAmount(1);
  View().timerView->Hide();
  Pop();
  mission.ReplaceDestroyAfterSeconds(Celebration);
}

void MissionViewController::HideMission() {
  View().uiMissionActiveView->SetActive(false);
}

void MissionViewController::Pop() {
  engine::Transform& panel = View().uiMissionActiveView->Transform();
  panel.LocalScale(engine::Vector3::One());
  engine::PunchScale(panel, engine::Vector3::One() * 0.08f, 0.35f, 4).TiedTo(&panel);
}

BOUND_AS(MissionViewController, MissionViewController, progression::IMissionViewController)
BOUND_VIEW(MissionView)

}  // namespace ui
