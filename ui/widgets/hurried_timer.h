// The time until something is ready. An advertisement makes it shorter; while a tutorial runs that
// is free.
#pragma once

#include <string>

#include "engine/events.h"
#include "engine/scene_object.h"

namespace ecs {
class MissionContext;
}
namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
namespace services {
class IAdsService;
}

namespace ui {

class UiRewardedSmartButton;

class HurriedTimer final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> bar;
  engine::Ref<engine::Image> fillImg;
  engine::Ref<engine::Label> timeTxt;
  // One of them is seen. Where no advertisement is ever asked for there is only the free one.
  engine::Ref<UiRewardedSmartButton> speedUpBtn;
  engine::Ref<engine::Button> speedUpFreeBtn;
  engine::Ref<engine::Label> savedTxt, savedFreeTxt;  // the seconds, at their buttons

  void Initialize(ecs::MissionContext& missions, services::IAdsService& adsService);
  // How many seconds the advertisement of that place saves; 0 where waits are too short for one.
  void Offer(std::string place, float savedSeconds);

  void Refresh(float leftSeconds, float progress);
  void Hide();

  // Told with the click, whatever becomes of the advertisement.
  engine::Signal<>& OnAsked() { return _onAsked; }
  // That many seconds are saved now.
  engine::Signal<float>& OnSaved() { return _onSaved; }

 private:
  bool IsFree() const;
  void SpeedUp();

  ecs::MissionContext* _missions = nullptr;
  services::IAdsService* _adsService = nullptr;
  std::string _place;
  float _savedSeconds = 0;
  engine::Signal<> _onAsked;
  engine::Signal<float> _onSaved;
};

}  // namespace ui
