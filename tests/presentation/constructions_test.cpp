// The road of a floor: dirty, clean, paid, built. Players leave anywhere on it, and come back.
#include "config/constructions_base.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "media/animator/kelm_animator.h"
#include "persistence/dao/app_version_service.h"
#include "persistence/states/location_state_access.h"
#include "persistence/states/location_state_vo.h"
#include "presentation/constructions/construction_ep.h"
#include "presentation/constructions/construction_progress_view.h"
#include "presentation/weapons/equip_weapon_ep.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_systems.h"
#include "services/ads_service.h"
#include "tests/economy/economy_fixture.h"
#include "tests/persistence/temporary_data_folder.h"
#include "world/constructions/construction_stages.h"
#include "world/constructions/construction_systems.h"
#include "world/entity_operations.h"
#include "world/frame_systems.h"
#include "world/location/location_view.h"

namespace presentation {
namespace {

using config::CurrencyAmount;
using ecs::GameEntity;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr foundation::GlobalId FloorId = 107, Broom = 1, Hammer = 2, Money = 1, Xp = 5;

// Places are noted, but the callbacks are not called. A floor that waited for the end of an ad
// would get stuck in these tests.
struct Ads : services::IAdsService {
  void ShowInterstitial(std::string_view place, std::function<void()>) override {
    shown.emplace_back(place);
  }
  void ShowRewarded(std::string_view, std::function<void()>, std::function<void()>) override {}
  std::vector<std::string> shown;
};

struct FixedVersion : persistence::IAppVersionService {
  persistence::Version Version() const override { return {2, 0, 0}; }
};

// The link is added before the present itself, so it is already on the object when T is created.
template <class T>
T& NewPresent(const char* name) {
  engine::SceneObject& object = engine::NewObject(name);
  object.AddComponent<core::EntityLink>();
  return object.AddComponent<T>();
}

// The game from one start to the next. As many parts to clean as to build.
struct Visit {
  Visit(const config::IConstructionsBase& table, const config::CurrenciesBase& currencies,
        const persistence::LocationStateVo* saved, int parts = 10)
      : walletService(contexts.Wallet(), currencies), table(table) {
    location.playerNavMeshSurface = location.trajectoryNavigation =
        location.Owner().AddComponent<engine::NavMeshSurface>();
    holder.Value(location);
    view.constructionId = FloorId;
    view.ownedPresents = {zone};
    view.onFinished.Bind([this] { seen.emplace_back("finished"); });
    view.onLastPart.Bind([this](float) { seen.emplace_back("last part"); });
    view.onUnfinished.Bind([this] { seen.emplace_back("unfinished"); });
    for (int i = 0; i < parts; ++i) {
      auto& dirt = NewPresent<DirtyConstructionPartEp>("Dirt");
      view.dirtyConstructionParts.emplace_back(dirt);
      Watch(dirt);
      auto& plank = NewPresent<FinishConstructionPartEp>("Plank");
      // Keeps the plank after its work is done, so the tests can still look at its visual when its
      // entity is gone. Dirt has no such setting here and disappears once the floor is clean.
      plank.autoDestroy = false;
      plank.visual = engine::NewObject("Visual", &plank.Owner());
      view.finishConstructionParts.emplace_back(plank);
      Watch(plank);
    }
    // What was saved must be in the contexts before the ids and the floor are set up, so that
    // initialize goes on from it instead of starting a new floor.
    if (saved) state.Read(*saved);
    gameUid.Initialize();
    initialize.Initialize();
  }
  // The scene is shared by one visit and the next, so all its roots are destroyed here. This
  // happens in the body, while the contexts and systems the presents are tied to are still alive.
  ~Visit() {
    for (engine::SceneObject* root : engine::ActiveScene().Roots()) engine::Destroy(*root);
    engine::Application::Current().Step(0.01f);
  }
  // onComplete tells of a part finished during this visit, onCompleted of one that was found
  // finished on loading. Two counters keep them apart, so a restart that replays old work as new
  // is noticed.
  void Watch(AConstructionPartEp& part) {
    part.onComplete.Bind([this] { ++completedNow; });
    part.onCompleted.Bind([this] { ++completedBefore; });
  }

  // The order matters: stages are added before they are updated, and a price before it can be
  // paid, so a step can take effect in the same frame. Events then tell the views, and cleanup
  // comes last, when everybody has seen the frame's changes.
  void Frame(float seconds = 0.1f) {
    engine::Application::Current().Step(seconds);
    addStages.Update();
    addPrice.Update();
    sell.Update();
    stages.Update();
    events.Update();
    cleanup.Cleanup();
  }
  // As a tool does.
  template <class TParts>
  void Work(const TParts& parts, int count) {
    for (const auto& part : parts) {
      if (count == 0) break;
      // Finished parts don't count, so after a restart the same call goes on with the next ones.
      // With 5 done, Work(parts, 3) finishes the sixth to the eighth.
      if (part->Entity()->IsComplete()) continue;
      world::SetConstructionPartComplete(*part->Entity());
      --count;
    }
    Frame();
  }
  GameEntity& Floor() { return *view.Entity(); }
  int DropsOf(const auto& parts) {
    return static_cast<int>(std::ranges::count_if(
        parts, [](const auto& part) { return part->Entity()->HasDropCurrencyOnDead(); }));
  }

  // Members are built in this order, and later ones hold references to earlier ones: the systems
  // at the end need the contexts, table, ads, wallets and holder to exist already.
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  core::GameCommandBuffer buffer;
  economy::WalletService walletService;
  economy::CurrencyService wallets{game, walletService, buffer};
  const config::IConstructionsBase& table;
  FixedVersion version;
  persistence::LocationStateAccess state{game,
                                         contexts.Wallet(),
                                         contexts.Craft(),
                                         contexts.Action(),
                                         contexts.Mission(),
                                         contexts.Location(),
                                         contexts.Attribute(),
                                         contexts.Buff(),
                                         version};
  Ads ads;

  // A reference only: the scene owns the object, as it does the floor and the zone. They go in the
  // destructor, not with the members.
  world::LocationView& location = engine::NewObject("Location").AddComponent<world::LocationView>();
  world::LocationViewHolder holder;
  ConstructionEp& view = NewPresent<ConstructionEp>("Floor");
  EquipWeaponEp& zone = NewPresent<EquipWeaponEp>("Zone");
  std::vector<std::string> seen;
  int completedNow = 0, completedBefore = 0;

  world::GameUidEntitySystem gameUid{game};
  world::ConstructionStageProcessorFactory factory{game, table, ads};
  world::ConstructionInteractingProcessor begin{table};
  world::ConstructionInitializeSystem initialize{game, holder, table};
  world::AddStageProcessorConstructionSystem addStages{game, factory};
  world::AddPriceConstructionSystem addPrice{game, table};
  world::UnlockByPriceConstructionSystem sell{game, wallets, ads, table};
  world::StagesUpdateSystem stages{game};
  ecs::GameEventSystems events{game};
  ecs::GameCleanupSystems cleanup{game};
};

struct ConstructionsTest : TemporaryDataFolder, economy::EconomyTest {
  ConstructionsTest() {
    // With the usual 10 parts, autoCompletePercent stands for 8 of them. Cleaning and installing
    // have their own weapon and drops, which lets the tests see which stage the floor is in.
    table.Data.dict.Add(FloorId, {.name = "hall_floor",
                                  .price = std::vector<CurrencyAmount>{{Money, 40}},
                                  .autoCompletePercent = 80,
                                  .cleanWeaponId = Broom,
                                  .installWeaponId = Hammer,
                                  .cleanDropMax = 4,
                                  .cleanDropCurrency = {Money, 25},
                                  .installDropMax = 2,
                                  .installDropCurrency = {Xp, 4}});
    visit = std::make_unique<Visit>(table, currenciesBase, nullptr);
  }
  // An error logged anywhere on the way fails the test, even if every value was right.
  ~ConstructionsTest() override { EXPECT_EQ(log.Errors(), 0); }

  void ComeBack() {
    persistence::LocationStateVo saved;
    visit->state.Write(saved);
    const int parts = static_cast<int>(visit->view.dirtyConstructionParts.size());
    // The old visit must be gone before the new one is built. Assigning directly would build the
    // new one first, and the old destructor would then destroy its objects along with its own.
    visit.reset();
    visit = std::make_unique<Visit>(table, currenciesBase, &saved, parts);
    // One frame brings the loaded state to the views, so callers can check it right away.
    visit->Frame();
  }

  config::ConstructionsBase table{appConfig};
  std::unique_ptr<Visit> visit;
};

TEST_F(ConstructionsTest, TheRoadGoesOnAfterEveryRestart) {
  visit->Frame();
  ComeBack();
  // seen begins empty with each visit, so this is what the loaded floor reported and not something
  // left from before.
  EXPECT_THAT(visit->seen, ElementsAre("unfinished"));
  EXPECT_FALSE(visit->view.finishConstructionParts[0]->visual->ActiveSelf());
  EXPECT_TRUE(visit->Floor().IsLocked());
  EXPECT_FALSE(visit->Floor().HasStagesProcessor()) << "nobody has begun";

  GameEntity& player = visit->game.CreateEntity();
  visit->begin.Process(visit->Floor(), player);
  visit->Frame();
  EXPECT_TRUE(visit->Floor().IsIgnoreInteracting());
  EXPECT_EQ(visit->zone.Entity()->EquipWeapon()->Value->weaponId, Broom);
  EXPECT_FALSE(visit->zone.Entity()->IsIgnoreInteracting());
  // The 25 Money lies in four parts, and the last part also gets a drop, of 0, which makes five.
  // DropsAreSpreadEvenly shows the same numbers one by one.
  EXPECT_EQ(visit->DropsOf(visit->view.dirtyConstructionParts), 5);
  visit->Work(visit->view.dirtyConstructionParts, 5);
  EXPECT_EQ(visit->completedNow, 5);

  ComeBack();
  EXPECT_EQ(visit->completedBefore, 5);
  EXPECT_EQ(visit->completedNow, 0);
  // 5 from the last visit and 3 now make 8 of 10, or 0.8. The ninth part then brings the tenth
  // along, so this visit counts 3 + 1 + 1 = 5.
  visit->Work(visit->view.dirtyConstructionParts, 3);
  EXPECT_FLOAT_EQ(visit->Floor().StageProgress()->Value, 0.8f);
  visit->Work(visit->view.dirtyConstructionParts, 1);
  EXPECT_EQ(visit->completedNow, 5) << "the last one is done by itself";
  EXPECT_FALSE(visit->Floor().IsClean());
  // The parts are all done, but the floor turns clean only after a while; these 12 frames give it
  // 1.2 seconds.
  for (int i = 0; i < 12; ++i) visit->Frame();
  EXPECT_TRUE(visit->Floor().IsClean());
  EXPECT_TRUE(visit->zone.Entity()->IsIgnoreInteracting());
  EXPECT_THAT(visit->ads.shown, ElementsAre("ad_interstitial_clean_floor"));

  ComeBack();
  EXPECT_TRUE(visit->Floor().IsIgnoreInteracting()) << "only to be paid";
  EXPECT_FALSE(visit->view.dirtyConstructionParts[0]);
  // Part of the price, carried over the next restart: 15 and 25 make the 40 asked.
  visit->wallets.Add(visit->Floor(), CurrencyAmount{Money, 15});
  ComeBack();
  visit->wallets.Add(visit->Floor(), CurrencyAmount{Money, 25});
  visit->Frame();
  EXPECT_TRUE(visit->Floor().HasPrice()) << "nobody has opened the sale";
  // The full amount alone doesn't sell the floor, the drop must be active too. The sale then takes
  // the 40, closes the drop and hands the zone the Hammer, all in one frame.
  visit->Floor().IsCurrencyDropActive(true);
  visit->Frame();
  EXPECT_FALSE(visit->Floor().HasPrice() || visit->Floor().IsCurrencyDropActive());
  EXPECT_EQ(visit->wallets.Get(visit->Floor(), Money), 0);
  EXPECT_EQ(visit->zone.Entity()->EquipWeapon()->Value->weaponId, Hammer);

  ComeBack();
  EXPECT_FALSE(visit->Floor().HasPrice()) << "paid once";
  // All ten are finished at once, yet the floor isn't complete in the same frame. Leaving now must
  // not lose them: the next visit finds 10 done and completes the floor by itself within 2.2
  // seconds.
  visit->Work(visit->view.finishConstructionParts, 10);
  EXPECT_FALSE(visit->Floor().IsComplete());
  ComeBack();
  EXPECT_EQ(visit->completedBefore, 10) << "left while the last part was still settling";
  for (int i = 0; i < 22; ++i) visit->Frame();
  EXPECT_TRUE(visit->Floor().IsComplete());
  EXPECT_FALSE(visit->Floor().HasStagesProcessor());
  EXPECT_THAT(visit->seen, ElementsAre("unfinished", "last part", "finished"));
  EXPECT_FALSE(visit->view.finishConstructionParts[0]->Entity());
  EXPECT_THAT(visit->ads.shown, ElementsAre("ad_interstitial_fix_floor"));

  // A finished floor reports just that: no last part and no ad a second time, and its planks are
  // visible although their entities are gone.
  ComeBack();
  EXPECT_THAT(visit->seen, ElementsAre("finished"));
  EXPECT_TRUE(visit->view.finishConstructionParts[9]->visual->ActiveSelf());
  EXPECT_THAT(visit->ads.shown, IsEmpty());
}

TEST_F(ConstructionsTest, EveryCleanedPartStaysClean) {
  // StageProgress is a float fraction, and turning such a fraction back into a number of parts can
  // lose one to rounding. None of these counts divides evenly, and the floor is left and loaded
  // after every single part.
  for (const int parts : {22, 23, 29, 37, 38, 41}) {
    // Cleared first for the same reason as in ComeBack: the old destructor empties the whole
    // scene.
    visit.reset();
    visit = std::make_unique<Visit>(table, currenciesBase, nullptr, parts);
    GameEntity& player = visit->game.CreateEntity();
    visit->begin.Process(visit->Floor(), player);
    visit->Frame();
    // done / parts <= 0.8 in whole numbers, so that no rounding enters the test itself. With 22
    // parts it stops at 17, since 1700 <= 1760 but 1800 is more, and no part is finished
    // automatically.
    for (int done = 1; done * 100 <= parts * 80; ++done) {
      visit->Work(visit->view.dirtyConstructionParts, 1);
      ComeBack();
      // Stops at the first loss, because done would no longer match the floor in the rounds after
      // it.
      ASSERT_EQ(visit->completedBefore, done) << "of " << parts;
    }
  }
}

// The whole amount lies among the parts, and never more.
TEST_F(ConstructionsTest, DropsAreSpreadEvenly) {
  // Shares come from a running total cut to whole numbers, so nothing is lost: 25 over 4 runs 6,
  // 12, 18, 25 and gives 6, 6, 6, 7. With 4 parts and a max of 9 each part gets one, and 7 splits
  // into 1, 2, 2, 2. At progress 0.5 half of the 10 is left, and it lies on the last part. A max
  // of 0 gives no drops.
  const struct {
    int parts, value, max;
    float progress;
    std::vector<int64_t> expected;  // -1 for none
  } cases[] = {{10, 25, 4, 0, {-1, 6, -1, 6, -1, 6, -1, 7, -1, 0}},
               {4, 7, 9, 0, {1, 2, 2, 2}},
               {5, 10, 2, 0.5f, {-1, -1, -1, -1, 5}},
               {3, 10, 0, 0, {-1, -1, -1}}};
  for (const auto& [count, value, max, progress, expected] : cases) {
    std::vector<GameEntity*> parts;
    for (int i = 0; i < count; ++i) parts.push_back(&game.CreateEntity());
    world::AddDropCurrencyOnDead(parts, {Money, value}, max, progress);
    std::vector<int64_t> drops;
    for (const GameEntity* part : parts) {
      // A drop of 0 and no drop at all are different results, so a missing one is noted as -1.
      drops.push_back(
          part->HasDropCurrencyOnDead() ? part->DropCurrencyOnDead()->Currencies[0].value : -1);
    }
    EXPECT_EQ(drops, expected) << count << " parts";
  }
}

TEST_F(ConstructionsTest, RowsAttachOneAfterTheOther) {
  auto& row = engine::NewObject("Row").AddComponent<ConstructionProgressView>();
  for (int i = 0; i < 10; ++i) {
    auto& part = engine::NewObject("Part", &row.Owner()).AddComponent<ConstructionPart>();
    part.animator = part.Owner().AddComponent<media::KelmAnimator>("Animations/Building");
    row.parts.emplace_back(part);
  }
  const auto delays = [&] {
    std::vector<int> tenths;
    // Rounded to whole tenths, so the lists can be compared without float noise.
    for (const auto& part : row.parts)
      tenths.push_back(static_cast<int>(std::lround(part->Delay() * 10)));
    return tenths;
  };
  app.Step(0.1f);
  // Half of the ten parts start, each 0.2 seconds after the one before. The other five have no
  // delay yet.
  row.SetAttachProgress(0.5f, true);
  EXPECT_THAT(delays(), ElementsAre(2, 4, 6, 8, 10, 0, 0, 0, 0, 0));
  // 0.3 seconds pass, so the delays 2, 4, 6, 8, 10 become 0, 1, 3, 5, 7. The next five then line
  // up behind the last one still waiting, at 7 + 2 = 9 and on to 17, instead of starting at once
  // beside it.
  for (int i = 0; i < 3; ++i) app.Step(0.1f);
  row.SetAttachProgress(1, true);
  EXPECT_THAT(delays(), ElementsAre(0, 1, 3, 5, 7, 9, 11, 13, 15, 17));
  // 0.2 of ten is the first two parts. The second was still waiting with 0.1 left; it drops that
  // delay and is detached at once, while the rest keep their places in the row.
  row.SetDetachProgress(0.2f, false);
  EXPECT_THAT(delays(), ElementsAre(0, 0, 3, 5, 7, 9, 11, 13, 15, 17));
  EXPECT_EQ(row.parts[1]->PartState(), ConstructionPart::EPartState::Detached);
}

}  // namespace
}  // namespace presentation
