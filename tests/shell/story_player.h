// Plays the story: who lets him act again and again is led from one mission to the next. He goes
// where the mission points, and for what is missing where the buttons of its panel would lead.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "config/currency_amount.h"
#include "runtime/core/uid.h"
#include "tests/shell/person.h"

namespace ecs {
class MissionEntity;
}
namespace ui {
class CraftUiView;
class DecorUiView;
}  // namespace ui

class StoryPlayer : public Person {
 public:
  using Person::Person;

  // Makes all that he can of what he has, needed or not.
  bool isWasteful = false;
  // Leaves lying what he doesn't come near by chance.
  bool isCareless = false;

  // About a second of play.
  void Act();
  // What that was for.
  const std::string& Doing() const { return _doing; }
  // He carries fruit to the stand, or its money to where he pays.
  bool IsEarning() const { return _isEarning; }
  // Null while the next one isn't there yet.
  ecs::MissionEntity* Mission();

 protected:
  void StandOn(const ecs::GameEntity& zone);
  // Taps what its panel offers.
  void Use(const ecs::GameEntity& building);

  std::string _doing;

 private:
  using Goods = config::CurrencyAmount;

  template <class TMatch>
  ecs::GameEntity* FindOwned(const ecs::GameEntity& owner, TMatch match);
  ecs::GameEntity* FindPayZone(const ecs::GameEntity& thing);

  // What lies about. False when there is nothing near.
  bool PickUp();
  void FollowMission(ecs::MissionEntity& mission);
  void WorkOn(const ecs::GameEntity& thing);
  void Order(ui::CraftUiView& bench);
  void Order(ui::DecorUiView& shop);

  // One step towards so much of it.
  void Fetch(const Goods& goods);
  // False when nothing is missing. What the payee holds is paid already.
  bool FetchMissing(std::span<const Goods> price, const ecs::GameEntity* payee = nullptr);

  std::vector<Goods> _shopping;  // seen in a window, and too dear then
  Goods _crafting;
  bool _isEarning = false;
  int _attempts = 0;                  // to hit something
  std::vector<core::Uid> _leftLying;  // out of reach
};
