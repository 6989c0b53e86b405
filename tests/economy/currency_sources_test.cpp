// Where the player is sent for what he lacks, with the game's own tables.
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/design_text.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "config/stations_base.h"
#include "economy/sources/currency_source_locators.h"
#include "economy/sources/currency_source_service.h"
#include "economy/sources/next_step_service.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/core/entity_present.h"
#include "tests/economy/economy_fixture.h"
#include "tests/persistence/temporary_data_folder.h"
#include "world/buildings.h"
#include "world/camera/camera_service.h"

namespace economy {
namespace {

using config::IdNamed;
using ecs::GameEntity;

// Takes the camera's place: it remembers what it was asked to show and hands out an operation that
// moves nothing, which the test completes by hand. Settings has no object to return a reference
// to, so a call to it ends the program.
struct Preview : world::ICameraService {
  const config::CameraSettingsVo& Settings() const override { std::abort(); }
  void ResetPlayerCamera() override {}
  void SetPlayerCamera(std::string_view) override {}
  std::shared_ptr<world::CameraOperation> CreatePreview(const engine::Ref<engine::Transform>& place,
                                                        float, std::string_view) override {
    target = place;
    return operation = std::make_shared<world::CameraOperation>();
  }
  std::shared_ptr<world::CameraOperation> CreateFocusOn(const engine::Ref<engine::Transform>&,
                                                        std::string_view) override {
    return nullptr;
  }
  engine::Ref<engine::Transform> target;
  std::shared_ptr<world::CameraOperation> operation;
};

// Serves as both the component linked to the juice stand's entity and the factory's view, which is
// why Present returns the object itself. The input zone is a borrowed pointer that the test has to
// set; until then it is null.
struct Stand final : core::EntityPresent, world::IFactoryView {
  GlobalId Id() const override { return IdNamed("juiceStand"); }
  core::EntityPresent& Present() override { return *this; }
  GameEntity* BuyZone() const override { return nullptr; }
  GameEntity* InputZone() const override { return input; }
  GameEntity* input = nullptr;
};

// TemporaryDataFolder is the first base, so it is set up before the fixture's members and outlives
// them. The tables are initialized in the constructor's body, when the locators and services have
// already been built with them; a table added here needs its own Initialize call.
struct CurrencySourcesTest : TemporaryDataFolder, EconomyTest {
  CurrencySourcesTest() {
    converters.Initialize();
    recipes.Initialize();
    stations.Initialize();
    factories.Initialize();
    generators.Initialize();
    engine::SceneObject& ground = engine::NewObject("Ground");
    // Sources count only where a path leads, so the tests need walkable ground. It lies around the
    // origin with a size of 40; buildings meant to be reached stand within 9 of it, and -60 is
    // beyond its edge.
    ground.AddComponent<engine::NavMeshSource>().size = {40, 0.1f, 40};
    auto& surface = ground.AddComponent<engine::NavMeshSurface>();
    surface.area = engine::NavMesh::AreaFromName("Trajectory");
    surface.Build();
    player.AddPosition({});
  }
  GameEntity& Build(const char* name, float x) {
    // The uid is the id's own value, so building the same name twice in a test would give two
    // entities one uid.
    const GlobalId id = IdNamed(name);
    GameEntity& building = AddEntity(core::Uid(id.value));
    building.AddPrimaryGlobalId(id);
    building.AddTransform(engine::NewObject(name).Transform());
    building.AddPosition({x, 0, 0});
    // Locked stands for not yet bought; tests unlock what the player should own.
    building.IsLocked(true);
    return building;
  }

  GameEntity& AddStock(const GameEntity& building, uint32_t uid) {
    GameEntity& stock = AddEntity(core::Uid(uid));
    stock.AddOwner(building.Uid()->Value);
    stock.IsStockPresent(true);
    return stock;
  }

  config::ConvertersBase converters{appConfig};
  config::CraftBase recipes{appConfig};
  config::StationsBase stations{appConfig};
  config::FactoriesBase factories{appConfig};
  config::GeneratorsBase generators{appConfig};
  ConverterCurrencySourceLocator converterLocator{game, converters};
  FactoryCurrencySourceLocator factoryLocator{game, factories};
  GeneratorCurrencySourceLocator generatorLocator{game, generators};
  LootCurrencySourceLocator lootLocator{game};
  CraftCurrencySourceLocator craftLocator{game, stations, recipes};
  const std::vector<ICurrencySourceLocator*> locators{
      &converterLocator, &craftLocator, &factoryLocator, &generatorLocator, &lootLocator};
  Preview camera;
  NextStepService nextSteps{game,    contexts.Craft(), contexts.Weapon(), contexts.Attribute(),
                            recipes, converters,       factories,         currencyService,
                            locators};
  CurrencySourceService service{game, contexts.Marker(), camera, nextSteps, locators};
  GameEntity& player = AddPlayer();
};

TEST_F(CurrencySourcesTest, OnlyWhatYieldsItIsProposed) {
  GameEntity& sawmill = Build("sawmill", 5);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("planks")), nullptr) << "not bought";
  sawmill.IsLocked(false);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("planks")), &sawmill);
  GameEntity& trader = Build("woodTrader", 5);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("wood")), nullptr) << "not for sale";
  // The trader is still locked here: for him the active drop decides, not the purchase.
  trader.IsCurrencyDropActive(true);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("wood")), &trader) << "for sale";

  GameEntity &tree = Build("appleTree", 9), &bushes = Build("berryBushes", -6);
  // Both are locked, so distance decides: 6 beats 9.
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("food")), &bushes);
  // Owned outranks near: the unlocked tree at 9 now wins over the locked bushes at 6.
  tree.IsLocked(false);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("food")), &tree) << "has some already";
  tree.IsLocked(true);
  bushes.ReplacePosition({-60, 0, 0});
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("food")), &tree) << "no way leads there";
}

TEST_F(CurrencySourcesTest, WhatLiesAboutIsASourceToo) {
  GameEntity& planks = game.CreateEntity();
  planks.AddPosition({3, 0, 0});
  planks.AddTransform(engine::NewObject("Planks").Transform());
  planks.AddCurrencyLoot({IdNamed("planks"), 2});
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("tiles")), nullptr);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("planks")), &planks);
  // At 5 it is farther away than the planks at 3, yet the loot no longer wins.
  Build("sawmill", 5).IsLocked(false);
  EXPECT_NE(service.GetNearestSourceEntity(player, IdNamed("planks")), &planks) << "makes more";
}

// Four apples are sold for sixteen coins, twelve pieces of wood make eight planks.
TEST_F(CurrencySourcesTest, WhoLacksSomethingIsLedToWhereHeCanGoOn) {
  GameEntity &tree = Build("appleTree", 5), &juice = Build("juiceStand", 9);
  GameEntity &trader = Build("woodTrader", -5), &bench = Build("workbench", -9);
  const GameEntity &apples = AddStock(tree, 901), &till = AddStock(juice, 902);
  auto& stand = engine::NewObject("Stand").AddComponent<Stand>();
  stand.input = &AddEntity(core::Uid(903));
  juice.AddLinkable(&stand);
  juice.IsFactoryPresent(true);
  trader.IsConverterPresent(true);
  bench.IsStationPresent(true);
  for (GameEntity* building : {&tree, &juice, &trader, &bench}) building->IsLocked(false);

  const GlobalId money = IdNamed("money"), food = IdNamed("food"), wood = IdNamed("wood");
  // held goes into the player's wallet and atStand into the juice stand's; step is the entity he
  // should be led to.
  struct Case {
    GlobalId wanted;
    int64_t missing;
    std::vector<config::CurrencyAmount> held, atStand;
    const GameEntity* step;
  };
  // 16 coins take 4 apples, so 3 in hand lead to the tree and 4 to the stand's input. 100 coins
  // take 25, so 4 are too few, but food or coins already at the stand lead to its till. 12 pieces
  // of wood cover 8 planks; for a ninth, wood is short, which leads to the trader with 16 apples
  // in hand and to the tree with none.
  for (const auto& [wanted, missing, held, atStand, step] :
       {Case{food, 10, {}, {}, &apples},
        {money, 16, {{food, 3}}, {}, &apples},
        {money, 16, {{food, 4}}, {}, stand.input},
        {money, 100, {{food, 4}}, {}, &apples},
        {money, 100, {}, {{food, 4}}, &till},
        {money, 100, {}, {{money, 1}}, &till},
        {wood, 3, {{food, 4}}, {}, &trader},
        {IdNamed("planks"), 8, {{wood, 12}}, {}, &bench},
        {IdNamed("planks"), 9, {{wood, 12}, {food, 16}}, {}, &trader},
        {IdNamed("planks"), 9, {{wood, 12}}, {}, &apples}}) {
    // All cases share this line number, so the text is what tells them apart in a failure.
    const testing::ScopedTrace trace(__FILE__, __LINE__,
                                     engine::Format("{0} of {1}", missing, wanted));
    for (const auto& amount : held) currencyService.PlayerAdd(amount);
    currencyService.Add(juice, atStand);
    EXPECT_EQ(nextSteps.GetNextStep(player, wanted, missing), step);
    for (const auto& amount : held) currencyService.PlayerSub(amount);
    currencyService.Sub(juice, atStand);
  }

  // An unpaid price on the stand makes the stand itself the next step towards coins.
  juice.AddPrice({{IdNamed("stone"), 5}});
  EXPECT_EQ(nextSteps.GetNextStep(player, money, 1), &juice) << "nobody has stone";
  currencyService.PlayerAdd(config::CurrencyAmount{wood, 1});
  // This price can be worked for: 4 - 1 leaves 3 pieces of wood to get, the trader takes food for
  // them, and food starts at the tree.
  juice.ReplacePrice({{wood, 4}});
  EXPECT_EQ(nextSteps.GetNextStep(player, money, 1), &apples) << "to be traded for three more";
}

TEST_F(CurrencySourcesTest, ASourceIsMarkedWhileTheCameraShowsIt) {
  int shown = 0;
  const auto ping = [&] {
    return service.PingNearestSource(
        IdNamed("food"), [&] { ++shown; }, 1);
  };
  EXPECT_FALSE(ping());
  const GameEntity& tree = Build("appleTree", 9);
  ASSERT_TRUE(ping());
  EXPECT_EQ(camera.target, tree.Transform()->Value);
  const auto& markers = contexts.Marker().GetGroup(ecs::MarkerMatcher::TargetTransform());
  ASSERT_EQ(markers.Count(), 1);
  // Completing the operation by hand runs the callback and flags the marker as destroyed; it is
  // still in the group, as no cleanup runs here.
  camera.operation->OnComplete();
  EXPECT_EQ(shown, 1);
  EXPECT_TRUE(markers.GetEntities().begin()->IsDestroyed());
}

}  // namespace
}  // namespace economy
