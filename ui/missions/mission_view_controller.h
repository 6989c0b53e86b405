// The strip that says what to do next, with what is missing for it. A tap shows where it is.
#pragma once

#include "progression/missions/mission_view_controller.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/ecs/entity_ref.h"
#include "ui/currencies/required_currencies_view.h"
#include "ui/framework/ui_controller.h"

namespace config {
class IGameSettingsBase;
}
namespace ecs {
class MarkerContext;
}
namespace engine {
class Animator;
class Button;
class Image;
class Label;
}  // namespace engine
namespace world {
class CameraOperation;
class ICameraService;
}  // namespace world

namespace ui {

class TimerUiView;

class MissionView final : public UiView {
 public:
  engine::Ref<engine::SceneObject> root, uiMissionActiveView;
  engine::Ref<engine::SceneObject> tutorialBackgroundGo;  // draws the eye to the panel
  engine::Ref<engine::Image> icon, slider;
  engine::Ref<engine::Label> textCaption, textProgress;
  engine::Ref<engine::Button> buttonFlyToTarget;
  engine::Ref<RequiredCurrenciesView> requiredCurrenciesView;
  engine::Ref<TimerUiView> timerView;
  engine::Ref<engine::Animator> animator;
  std::string triggerIsActiveMissionNew, triggerIsActiveMissionDone;
};

class MissionViewController final : public UiController<MissionView>,
                                    public progression::IMissionViewController,
                                    public di::IInitializable {
 public:
  MissionViewController(RequiredCurrenciesViewHandler& requiredCurrencies,
                        ecs::MarkerContext& markers, world::ICameraService& cameraService,
                        const config::IGameSettingsBase& gameSettingsBase)
      : _requiredCurrencies(requiredCurrencies),
        _markers(markers),
        _cameraService(cameraService),
        _gameSettingsBase(gameSettingsBase) {}

  void Initialize() override;
  void Init(ecs::MissionEntity& mission) override;
  void Complete(ecs::MissionEntity& mission) override;
  void HideMission() override;
  void FlyToTarget();

 private:
  // Once for each mission.
  void NoteTargetShown();
  // Shown as in sight, whatever stands between it and the player.
  void PingMarker(bool isPing);

  RequiredCurrenciesViewHandler& _requiredCurrencies;
  ecs::MarkerContext& _markers;
  world::ICameraService& _cameraService;
  const config::IGameSettingsBase& _gameSettingsBase;
  ecs::EntityRef<ecs::MissionEntity> _mission;
  engine::SubscriptionSet _missionDispose;
  std::shared_ptr<world::CameraOperation> _look;
  bool _isMissionTold = false;
};

}  // namespace ui
