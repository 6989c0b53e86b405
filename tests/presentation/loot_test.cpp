/*
 * Drops piles of currency in a simulated world and steps frames to check when they fall, fly to a
 * character, enter the wallet and return to the pool. LootTest registers a loot template and makes
 * it the view of Money, so drops.DropOnGround leads to a real scene object that Piles can locate
 * through its entity. A second group of tests, on the plain StandingTest fixture, binds a Well to
 * an entity that already has progress and watches a Bar while the interaction is resumed. Time
 * passes only through Frame and Frames, so the seconds between two checks decide what they may
 * expect.
 */
#include "config/currency_data.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/loot/currency_loot_ep.h"
#include "runtime/core/entity_link.h"
#include "tests/world/standing_fixture.h"
#include "ui/widgets/progress_view.h"

namespace presentation {
namespace {

using config::CurrencyAmount;
using ecs::GameEntity;
using engine::Vector3;

struct LootTest : world::StandingTest {
  LootTest() {
    engine::RegisterTemplate(
        "TestLoot", []() -> auto& {
          engine::SceneObject& object = engine::NewObject("Loot");
          object.AddComponent<core::EntityLink>();
          auto& loot = object.AddComponent<CurrencyLootEp>();
          loot.interactable.values->multipleInteracting = true;
          return loot;
        });
    config::CurrencyAssets::Get(Money)->view = engine::Template<>("TestLoot");
  }

  // Copies the positions out of the group, so the result stays valid after the piles are collected
  // and their entities are gone.
  std::vector<Vector3> Piles() const {
    std::vector<Vector3> places;
    for (const GameEntity& pile : groups.GetCurrencyLoot()) {
      places.push_back(pile.Transform()->Value->Position());
    }
    return places;
  }
  int64_t InWallet(const GameEntity& entity) { return currencyService.Get(entity, Money); }

  GameEntity& player = NewCharacter({0, 0, 1});
};

TEST_F(LootTest, FallsThenFliesToWhoeverIsNear) {
  // The pile lands at the origin, one unit from the player at z = 1, which is near enough to be
  // collected without a step.
  GameEntity& pile = drops.DropOnGround({Money, 5}, {});
  Frames(0.4f);
  EXPECT_FALSE(player.HasInteracting());
  EXPECT_TRUE(pile.IsIgnoreInteracting()) << "still falling";
  // Taken while the entity is still linked, because the object is looked at again after the pile
  // has been collected.
  const engine::Ref<core::EntityPresent> object = pile.Linkable()->Value;
  Frames(0.5f);
  EXPECT_EQ(InWallet(player), 0);
  Walk(player, {0, 0, 3});  // it follows
  Frames(0.3f);
  EXPECT_EQ(InWallet(player), 5);
  EXPECT_TRUE(Piles().empty());
  EXPECT_EQ(object->Transform().Position(), economy::CurrencyLootPool::HiddenPosition);

  // All four that were made at first are used before a new one.
  for (int i = 0; i < 4; ++i) drops.DropOnGround({Money, 1}, {9, 0, 9});
  // With four drops it doesn't matter in which order the pool hands out its objects: the one
  // collected above must be among them and has left its hidden place.
  Frame();
  EXPECT_LT(object->Transform().Position().y, 1);
}

TEST_F(LootTest, WhatTheWalletRefusesCanBeTakenLater) {
  // Two piles of 5 meet a limit of 8, so one goes in whole, the other gives 3 and stays on the
  // ground with 2. Once the wallet is emptied, those 2 follow.
  economy::SetLimit(currencyService.GetOrCreateWallet(player), Money, 8);
  drops.DropOnGround({Money, 5}, {});
  drops.DropOnGround({Money, 5}, {});
  Frames(2);
  EXPECT_EQ(InWallet(player), 8);
  ASSERT_EQ(Piles().size(), 1u);
  currencyService.Sub(player, CurrencyAmount{Money, 8});
  Frames(2);
  EXPECT_EQ(InWallet(player), 2);
  EXPECT_TRUE(Piles().empty());
}

TEST_F(LootTest, OutlivesItsCollector) {
  drops.DropOnGround({Money, 5}, {});
  // Late enough for the flight to matter, yet before the money arrives: in the first test the
  // wallet still reads 0 after 0.9 seconds.
  Frames(0.7f);
  Destroy(player.Transform()->Value->Owner());
  player.IsDestroyed(true);
  Frames(1);
  // Has to stop the test on failure, since the next line takes the first pile by index.
  ASSERT_EQ(Piles().size(), 1u);
  GameEntity& next = NewCharacter(Piles()[0]);
  Frames(1);
  EXPECT_EQ(InWallet(next), 5);
}

TEST_F(LootTest, OfNothingOrWithoutModelIsTold) {
  drops.DropOnGround({Money, 0}, {});
  // The fixture gives a view to Money alone, so there is no pool for Stone. Both drops must be
  // removed as well as logged, or the group would not be empty.
  drops.DropOnGround({Stone, 1}, {});
  Frame();
  EXPECT_TRUE(log.Has("[CurrencyLootInstantiateSystem] Has empty currency loot"));
  EXPECT_TRUE(log.Has("[CurrencyLootInstantiateSystem] No pool for currency: 3"));
  EXPECT_TRUE(groups.GetCurrencyLoot().empty());
}

struct Bar final : ui::AProgressView {
  void OnProgress(float value) override { shown = value; }
  // Starts outside the values the test expects, so a bar that was never told anything can't pass
  // for one that shows 0.
  float shown = -1;
};
struct Well final : AObjectEp {
  core::CpInit<ecs::InteractableComponent> interactable{*this};
};

using InteractableCvTest = world::StandingTest;

TEST_F(InteractableCvTest, SavedWorkGoesOnWhereItStopped) {
  engine::SceneObject& object = engine::NewObject("Well");
  object.AddComponent<core::EntityLink>();
  auto& well = object.AddComponent<Well>();
  well.interactable.values = std::make_shared<world::InteractableValues>();
  world::InteractableValues& values = *well.interactable.values;
  values.interactType = world::EInteractType::Timeout;
  auto& bar = engine::NewObject("Bar").AddComponent<Bar>();
  ViewOf(values).progressView = bar;

  GameEntity& entity = game.CreateEntity();
  // Added before Initialize, as a loaded game would have it. The bar must show 0.5 at once, with
  // no frame in between.
  entity.AddInteractableProgress(0.5f);
  core::Initialize(well, entity, game);
  EXPECT_EQ(bar.shown, 0.5f);
  NewCharacter({});
  Frames(0.5f);
  EXPECT_FALSE(entity.HasInTriggerInteract()) << "closed until a system opens it";
  EXPECT_FALSE(bar.Owner().ActiveSelf());

  entity.IsIgnoreInteracting(false);
  // From 0.5 the bar gains about 0.45 in 0.9 seconds and reaches 0.95; the tolerance allows for
  // the length of a frame. Another 0.2 seconds carry it past 1, which completes the interaction.
  Frames(0.9f);
  EXPECT_TRUE(bar.Owner().ActiveSelf());
  EXPECT_NEAR(bar.shown, 0.95f, 0.03f);
  Frames(0.2f);
  EXPECT_TRUE(entity.HasInteracted());
}

}  // namespace
}  // namespace presentation
