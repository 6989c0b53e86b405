// The piles of goods on backs and in stocks.
#include "config/currency_data.h"
#include "engine/transform.h"
#include "presentation/payment/backpack_stacking_view.h"
#include "presentation/payment/stock_stacking_view.h"
#include "tests/economy/economy_fixture.h"

namespace presentation {
namespace {

using engine::SceneObject;
using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

// Registers plain named objects as models and decides how many units one of them stands for: 2
// planks or 1 stone. Tests can then tell from names and places which goods are shown.
struct StackingTest : economy::EconomyTest {
  StackingTest() {
    for (const char* name : {"Plank", "Lump"}) {
      engine::RegisterTemplate(name, [name]() -> SceneObject& { return engine::NewObject(name); });
    }
    SetStack(Planks, "Plank", 2);
    SetStack(Stone, "Lump", 1);
  }
  // Writes to the shared currency assets, so a later call replaces the earlier setting, and views
  // that read the asset afterwards see the new number.
  static void SetStack(foundation::GlobalId id, const char* model, int amountInStack) {
    auto& data = *config::CurrencyAssets::Get(id);
    data.view = engine::Template<>(model);
    data.Vo.amountInStack = amountInStack;
  }
  static std::shared_ptr<economy::CurrencyFilter> Goods() {
    auto filter = std::make_shared<economy::CurrencyFilter>();
    filter->filter = {Planks, Stone};
    return filter;
  }
  // At the default step, Frames(40) is two seconds, which the tests use to let all queued
  // movements finish.
  void Frames(int count, float seconds = 0.05f) {
    for (int i = 0; i < count; ++i) app.Step(seconds);
  }
  // From the lowest up, or in the order of their places: "Plank 0.2".
  static std::vector<std::string> Models(const SceneObject& root, float Vector3::*axis) {
    std::vector<std::pair<float, std::string>> models;
    for (size_t i = 0; i < root.ChildCount(); ++i) {
      const SceneObject& model = root.Child(i);
      // The place comes first in the pair, so sorting goes by place and uses the name only for
      // equal places.
      models.emplace_back(model.Transform().LocalPosition().*axis, model.Name());
    }
    std::ranges::sort(models);
    std::vector<std::string> lines;
    for (const auto& [place, name] : models) {
      // Places are given in tenths and rounded, so 0.2 becomes 2 and small float errors don't
      // break a comparison.
      lines.push_back(engine::Format("{0} {1}", name, std::lround(place * 10)));
    }
    return lines;
  }
};

struct BackpackTest : StackingTest {
  BackpackTest() {
    view.root = view.Transform();
    view.filter = Goods();
    // Equals one tenth, so the numbers that Pile returns are the levels of the pile: 0, 1, 2 and
    // so on.
    view.stackItemHeight = 0.1f;
    view.onNotEmpty.Bind([this] { events += "+"; });
    view.onEmpty.Bind([this] { events += "-"; });
  }
  std::vector<std::string> Pile() const { return Models(view.Owner(), &Vector3::y); }

  BackpackStackingView& view = engine::NewObject("Back").AddComponent<BackpackStackingView>();
  std::string events;
};

TEST_F(BackpackTest, GrowsUnitByUnitAndFallsTogether) {
  view.Add({Planks, 5}, std::nullopt);
  // Money isn't in the filter, so it must add no model; otherwise the counts below would go past
  // 3.
  view.Add({Money, 5}, std::nullopt);
  // One unit arrives in a frame and a model holds two planks, so 5 planks give 1, 1, 2, 2, 3
  // models. The sixth frame has nothing left to add.
  const size_t expected[] = {1, 1, 2, 2, 3, 3};
  for (const size_t models : expected) {
    Frames(1);
    EXPECT_EQ(view.Owner().ChildCount(), models);
  }
  view.Add({Stone, 1}, std::nullopt);
  Frames(40);
  EXPECT_THAT(Pile(), ElementsAre("Plank 0", "Plank 1", "Plank 2", "Lump 3"));
  // One of 5 planks is left, which needs one model. The two above it vanish and the lump sinks
  // from level 3 to level 1.
  view.Remove({Planks, 4}, {});
  Frames(40);
  EXPECT_THAT(Pile(), ElementsAre("Plank 0", "Lump 1"));
  view.Remove({Planks, 1}, {});
  view.Remove({Stone, 1}, {});
  Frames(40);
  EXPECT_THAT(Pile(), IsEmpty());
  // Told only when the pile as a whole starts or ends. Running out of planks while the stone is
  // still there gives no event.
  EXPECT_EQ(events, "+-");
}

TEST_F(BackpackTest, WhatIsStillAppearingIsRemovedAfterwards) {
  view.Add({Planks, 1}, std::nullopt);
  view.Remove({Planks, 1}, {});
  Frames(3);
  // The removal is already requested, but it waits until the model has finished appearing.
  EXPECT_EQ(view.Owner().ChildCount(), 1u);
  Frames(20);
  EXPECT_EQ(view.Owner().ChildCount(), 0u);
}

TEST_F(BackpackTest, NothingBlocksTheQueue) {
  view.Remove({Stone, 3}, {});  // carried before anybody could see it
  view.Add({Planks, 1}, std::nullopt);
  Frames(2);
  EXPECT_THAT(Pile(), testing::SizeIs(1));
}

TEST_F(BackpackTest, ThousandsOfUnitsAreCarriedWithoutBeingSeen) {
  // 5000 planks would need 2500 models, but only 3 are shown, and the stones find no room. After
  // 4990 are taken, 10 planks still fill 5 models, so the view doesn't change. After 8 more, 2
  // planks need one model and the stones get the free places.
  view.maxItems = 3;
  view.Add({Planks, 5000}, std::nullopt);
  view.Add({Stone, 2}, std::nullopt);
  Frames(40);
  EXPECT_THAT(Pile(), ElementsAre("Plank 0", "Plank 1", "Plank 2"));
  view.Remove({Planks, 4990}, {});
  Frames(40);
  EXPECT_THAT(Pile(), testing::SizeIs(3));
  view.Remove({Planks, 8}, {});
  Frames(60);
  EXPECT_THAT(Pile(), ElementsAre("Plank 0", "Lump 1", "Lump 2"));
}

TEST_F(BackpackTest, CanBeHidden) {
  view.Add({Stone, 2}, std::nullopt);
  Frames(1);
  view.SetVisible(false);
  // The second lump is made while the view is hidden, so it has to start inactive as well.
  Frames(1);
  EXPECT_FALSE(view.Owner().Child(0).ActiveSelf());
  EXPECT_FALSE(view.Owner().Child(1).ActiveSelf());
  view.SetVisible(true);
  EXPECT_TRUE(view.Owner().Child(1).ActiveSelf());
}

struct StockTest : StackingTest {
  StockTest() {
    view.filter = Goods();
    // Four places, a tenth apart along x, so "Plank 2" means the third place.
    for (int i = 0; i < 4; ++i) view.points.push_back({0.1f * static_cast<float>(i), 0, 0});
    SetStack(Planks, "Plank", 10);
  }
  // Changes the stock, lets the movements finish and returns the models by place. It hides the
  // inherited Goods, which the constructor needs for the filter, hence the using declaration below
  // it.
  std::vector<std::string> Goods(int64_t add, int64_t remove = 0) {
    view.Add({Planks, add}, Vector3{5, 0, 5});
    view.Remove({Planks, remove}, view.Transform());
    Frames(40);
    return Models(view.Owner(), &Vector3::x);
  }
  using StackingTest::Goods;

  StockStackingView& view = engine::NewObject("Stock").AddComponent<StockStackingView>();
};

TEST_F(StockTest, EachModelHasItsPlace) {
  // At 10 units to a model, rounded up, the stock goes through 25, 13, 20, 21 and 0 units, which
  // gives 3, 2, 2, 3 and 0 models.
  EXPECT_THAT(Goods(25), ElementsAre("Plank 0", "Plank 1", "Plank 2"));
  EXPECT_THAT(Goods(0, 12), ElementsAre("Plank 0", "Plank 1"));
  EXPECT_THAT(Goods(7), ElementsAre("Plank 0", "Plank 1")) << "both become full";
  EXPECT_THAT(Goods(1), ElementsAre("Plank 0", "Plank 1", "Plank 2"));
  EXPECT_THAT(Goods(0, 21), IsEmpty());
}

TEST_F(StockTest, ShowsAsMuchAsThereIsRoomFor) {
  EXPECT_THAT(Goods(5000), testing::SizeIs(4));
  EXPECT_THAT(Goods(0, 4900), testing::SizeIs(4)) << "a hundred are left";
  // 15 units are left of the 100, which is one full model and one begun.
  EXPECT_THAT(Goods(0, 85), testing::SizeIs(2));
}

TEST_F(StockTest, ModelsStandForOneUnitAtLeast) {
  view.shouldConvertAtDrop = true;
  // 10 * 0.25 is 2.5 and becomes 2, so 4 units show as 2 models.
  view.convertAtDropFactor = 0.25f;  // of 10 is 2, halves go to the even number
  EXPECT_THAT(Goods(4), testing::SizeIs(2));
  Goods(0, 4);
  // Now 2 * 0.25 is 0.5, which would round to 0 units for a model. The lower bound of 1 applies
  // instead, and 3 units need 3 models.
  SetStack(Planks, "Plank", 2);
  EXPECT_THAT(Goods(3), testing::SizeIs(3));
}

}  // namespace
}  // namespace presentation
