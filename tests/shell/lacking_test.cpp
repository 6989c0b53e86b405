// Whoever lacks something sees where to get it: at prices, at work, and in every mission.
#include <gtest/gtest.h>

#include "combat/weapons/weapon_operations.h"
#include "config/design_text.h"
#include "economy/currency_service.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "presentation/floating_ui/currency_panels.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/weapon_context.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/person.h"
#include "ui/weapons/weapon_panel_window.h"
#include "world/entity_queries.h"

namespace {

using config::IdNamed;
using ecs::GameEntity;
using engine::Vector3;

struct LackingTest : testing::Test {
  GameEntity& Thing(const char* name) {
    // Dereferenced unchecked: the name has to be that of a thing in the game.
    return *GetEntityWithPrimaryGlobalId(person.Contexts().Game(), IdNamed(name));
  }
  Vector3 PlaceOf(const GameEntity& thing) { return thing.Transform()->Value->Position(); }
  void StandAt(Vector3 place) {
    // Puts him there at once, without a walk on which he could touch something else. The second
    // after it gives the game time to react.
    person.Self().NavMeshAgent()->Value->Warp(place);
    person.Wait(1);
  }
  void GiveTool(const char* name) {
    combat::CreateWeapon(person.Contexts().Weapon(), IdNamed(name), 1, person.Self().Uid()->Value);
    person.Wait(1);
  }
  void Begin(int mission) {
    ecs::MissionEntity& current = *person.Contexts().Mission().CurrentEntity();
    // Lets the game itself move on to the wanted mission by ending the one before. For mission 60
    // the index becomes 58, so the next is 59, the sixtieth when counted from zero.
    current.ReplaceIndex(mission - 2);
    current.IsComplete(true);
    person.Wait(4);
  }
  bool IsShown(const GameEntity& thing) {
    for (const ecs::MarkerEntity& marker :
         person.Contexts().Marker().GetGroup(ecs::MarkerMatcher::TargetTransform()).GetEntities()) {
      // Compares the transforms themselves, not positions: a marker for something else at the same
      // spot doesn't count.
      if (marker.TargetTransform()->Value == thing.Transform()->Value) return true;
    }
    return false;
  }

  // Declared before the person, so it is there before he starts and goes only after he has gone.
  TemporaryFolder folder;
  Person person{folder.path};
};

TEST_F(LackingTest, WhoStopsAtAPriceIsLedToWhatHeHasNoneOf) {
  GameEntity& trader = Thing("woodTrader");
  trader.IsCurrencyDropActive(true);
  GameEntity& tree = Thing("appleTree");
  // Without lock and price the tree is a source that is open to him, which the hint can lead to.
  tree.IsLocked(false);
  tree.RemovePrice();
  person.Wait(4);  // until he has seen it
  const Vector3 place = PlaceOf(*world::FindOwnerCurrencyDrop(person.Contexts().Game(), trader));
  // One piece lets him begin to pay. The trader takes it, and from then on he has none of what the
  // price still asks for.
  person.Get<economy::ICurrencyService>().PlayerAdd({IdNamed("food"), 1});
  StandAt(place);
  person.Wait(1);
  EXPECT_EQ(person.Held(IdNamed("food")), 0);
  const auto* hint = person.FindShown<presentation::NotEnoughCurrencyFloatingUi>();
  ASSERT_TRUE(hint);
  person.Tap(*hint->sourceBtn);
  // The marker belongs to the stock that the tree owns, not to the tree.
  EXPECT_TRUE(IsShown(
      *world::GetOwnedEntities(person.Contexts().Game(), tree, ecs::GameMatcher::StockPresent())
           ->front()));
}

TEST_F(LackingTest, TooWeakToolsPointToWhereTheyAreMadeBetter) {
  GiveTool("crowbar");
  GameEntity& shed = Thing("toolShed");
  StandAt({-4.4f, 0, -2.2f});  // at the rubble
  GameEntity& plate = *world::FindOwnerCurrencyDrop(person.Contexts().Game(), shed);
  // The plate must be for sale and he must be able to pay before it is shown. The test adds one
  // condition after the other and strikes in between.
  EXPECT_FALSE(IsShown(plate)) << "not for sale";
  plate.IsCurrencyDropActive(true);
  // A short push forward at the rubble, then a second of standing still for the blow and what
  // follows from it.
  const auto strike = [&] {
    person.Steer({0, 0, 1});
    person.Wait(0.2f);
    person.StopSteering();
    person.Wait(1);
  };
  strike();
  EXPECT_FALSE(IsShown(plate)) << "too dear";
  for (const config::CurrencyAmount& amount : shed.Price()->Value) {
    person.Get<economy::ICurrencyService>().PlayerAdd(amount);
  }
  strike();
  EXPECT_TRUE(IsShown(plate));
  // Away from the rubble the hint has to go again, though he could still pay.
  StandAt({0, 0, -8});
  person.Wait(5);
  EXPECT_FALSE(IsShown(plate));
}

TEST_F(LackingTest, HungryToolsAskForFuelWhileThereIsWork) {
  constexpr int BreakConcrete = 60;
  GiveTool("jackhammer");
  EXPECT_TRUE(person.FindShown<ui::WeaponPanelUiView>());
  Begin(BreakConcrete);
  // Taken after Begin, so that it is the new mission and not the one that was ended to get there.
  const ecs::MissionEntity& mission = *person.Contexts().Mission().CurrentEntity();
  ASSERT_TRUE(mission.HasRequiredCurrencies());
  const config::CurrencyAmount fuel = mission.RequiredCurrencies()->Currencies[0];
  EXPECT_EQ(fuel.id, IdNamed("food"));
  // 32 pieces of food. Giving exactly that much must be enough to clear the demand below.
  EXPECT_EQ(fuel.value, 8 * 4) << "blows";
  person.Get<economy::ICurrencyService>().PlayerAdd(fuel);
  person.Wait(0.2f);
  EXPECT_FALSE(mission.HasRequiredCurrencies());
  // With every block done there is no work left for the tool, and its panel has to go.
  for (GameEntity& block : GetEntitiesWithTargetGroup(person.Contexts().Game(),
                                                      config::ETargetGroup::ConcreteGarbage)) {
    block.IsComplete(true);
  }
  person.Wait(2);
  EXPECT_FALSE(person.FindShown<ui::WeaponPanelUiView>());
}

}  // namespace
