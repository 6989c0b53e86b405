// Plays for the first time: knows nothing but what the screen shows and does what anybody would
// make of it. He goes where a pin or an arrow sends him, takes what lies about, taps what is
// offered there, and taps the badge of what he lacks.
#pragma once

#include <map>

#include "tests/shell/person.h"

namespace ui {
class PriceUiView;
class RequiredPriceUiView;
}  // namespace ui

class Newcomer final : public Person {
 public:
  using Person::Person;

  // So long nothing has happened, and he knows no further.
  static constexpr float Lost = 6;

  // Taps the badges of what he lacks, or goes by pins and arrows alone.
  bool asks = true;

  // About a second of play.
  void Act();
  // What that was for.
  const std::string& Doing() const { return _doing; }
  // How long nothing has happened where he was sent.
  float LostSeconds() const { return Time() - _quietSince; }
  // What the strip asks for.
  const std::string& Mission() const { return _mission; }
  // All that can be read.
  std::string ReadScreen();

 private:
  // To where a tap on what he lacks has led his eye. From there on he follows the signs again.
  struct Errand {
    engine::Vector3 place;
    foundation::GlobalId goods = {};  // when their badge goes he has enough
    float stood = 0;                  // there, in vain
  };

  bool IsLost() const { return LostSeconds() > Lost; }
  // Blows may bounce off.
  bool IsWorking() { return IsStriking() && Time() - _changedAt < 3; }
  // Whether anything is going on.
  void Notice();
  bool HasChanged(const void* element, std::string shown);
  bool IsBeside(const engine::Component& element);
  // The strip's badges of what is missing.
  std::vector<const ui::RequiredPriceUiView*> FindBadges();
  // Over the ground that they stand on.
  std::vector<engine::Vector3> FindPins();
  // The ways that arrows point, at his feet and at the screen's border.
  std::optional<engine::Vector3> FindArrowAtFeet();
  std::optional<engine::Vector3> FindArrowAtBorder();
  engine::Vector3 GroundAt(engine::Vector2 screen);
  engine::Vector2 OnScreen(engine::Vector3 place);

  bool FollowFinger();
  bool UseWindow();
  bool Craft();
  bool Choose();
  // It has nothing for him, unless he sees what he lacks for it.
  void LeaveWindow();
  bool PickUp();
  bool AskForMissing();
  // Taps a price or badge, and looks where that leads him.
  bool AskWhere(const ui::PriceUiView& price);
  // The red ones can be tapped.
  const ui::PriceUiView* FindRedPrice();
  void GoOn();
  // For a second, straight to where no arrow leads him round something. True when he is there, or
  // as near as he gets.
  bool Approach(engine::Vector3 place);
  // No sign has led him there.
  void GoAround(engine::Vector3 place);
  bool TapOffer();
  // He has arrived, and nothing happens by itself.
  void TryAt(engine::Vector3 place);
  std::optional<engine::Vector3> FindPlate();

  std::string _doing, _mission;
  std::map<const void*, std::string> _seen;
  float _quietSince = 0, _changedAt = 0;
  engine::Vector3 _quietPlace;
  std::optional<Errand> _errand;
  std::optional<engine::Vector3> _pin;       // the last one that he saw
  std::vector<foundation::GlobalId> _asked;  // in this mission
  std::vector<engine::Vector3> _lying, _leftLying;
  float _refusedUntil = 0;  // a window that had nothing for him
  int _tries = 0;
};
