// Where the player is sent for what he lacks, with the game's own tables.
#include "config/converters_base.h"
#include "config/design_text.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "economy/sources/currency_source_locators.h"
#include "economy/sources/currency_source_service.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "runtime/contexts/marker_context.h"
#include "tests/economy/economy_fixture.h"
#include "tests/persistence/temporary_data_folder.h"
#include "world/camera/camera_service.h"

namespace economy {
namespace {

using config::IdNamed;
using ecs::GameEntity;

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

struct CurrencySourcesTest : TemporaryDataFolder, EconomyTest {
  CurrencySourcesTest() {
    converters.Initialize();
    factories.Initialize();
    generators.Initialize();
    engine::SceneObject& ground = engine::NewObject("Ground");
    ground.AddComponent<engine::NavMeshSource>().size = {40, 0.1f, 40};
    auto& surface = ground.AddComponent<engine::NavMeshSurface>();
    surface.area = engine::NavMesh::AreaFromName("Trajectory");
    surface.Build();
    player.AddPosition({});
  }
  GameEntity& Build(const char* name, float x) {
    const GlobalId id = IdNamed(name);
    GameEntity& building = AddEntity(core::Uid(id.value));
    building.AddPrimaryGlobalId(id);
    building.AddTransform(engine::NewObject(name).Transform());
    building.AddPosition({x, 0, 0});
    building.IsLocked(true);
    return building;
  }

  config::ConvertersBase converters{appConfig};
  config::FactoriesBase factories{appConfig};
  config::GeneratorsBase generators{appConfig};
  ConverterCurrencySourceLocator converterLocator{game, converters};
  FactoryCurrencySourceLocator factoryLocator{game, factories};
  GeneratorCurrencySourceLocator generatorLocator{game, generators};
  LootCurrencySourceLocator lootLocator{game};
  Preview camera;
  CurrencySourceService service{
      game,
      contexts.Marker(),
      camera,
      {&converterLocator, &factoryLocator, &generatorLocator, &lootLocator}};
  GameEntity& player = AddPlayer();
};

TEST_F(CurrencySourcesTest, OnlyWhatYieldsItIsProposed) {
  GameEntity& sawmill = Build("sawmill", 5);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("planks")), nullptr) << "not bought";
  sawmill.IsLocked(false);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("planks")), &sawmill);
  GameEntity& trader = Build("woodTrader", 5);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("wood")), nullptr) << "not for sale";
  trader.IsCurrencyDropActive(true);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("wood")), &trader) << "for sale";

  GameEntity &tree = Build("appleTree", 9), &bushes = Build("berryBushes", -6);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("food")), &bushes);
  tree.IsLocked(false);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("food")), &tree) << "has some already";
  tree.IsLocked(true);
  bushes.ReplacePosition({-60, 0, 0});
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("food")), &tree) << "no way leads there";
}

TEST_F(CurrencySourcesTest, WhatLiesAboutIsASourceToo) {
  GameEntity& planks = game.CreateEntity();
  planks.AddPosition({3, 0, 0});
  planks.AddCurrencyLoot({IdNamed("planks"), 2});
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("tiles")), nullptr);
  EXPECT_EQ(service.GetNearestSourceEntity(player, IdNamed("planks")), &planks);
  Build("sawmill", 5).IsLocked(false);
  EXPECT_NE(service.GetNearestSourceEntity(player, IdNamed("planks")), &planks) << "makes more";
}

TEST_F(CurrencySourcesTest, ASourceIsMarkedWhileTheCameraShowsIt) {
  int shown = 0;
  const auto ping = [&] { return service.PingNearestSource(IdNamed("food"), [&] { ++shown; }); };
  EXPECT_FALSE(ping());
  const GameEntity& tree = Build("appleTree", 9);
  ASSERT_TRUE(ping());
  EXPECT_EQ(camera.target, tree.Transform()->Value);
  const auto& markers = contexts.Marker().GetGroup(ecs::MarkerMatcher::TargetTransform());
  ASSERT_EQ(markers.Count(), 1);
  camera.operation->OnComplete();
  EXPECT_EQ(shown, 1);
  EXPECT_TRUE(markers.GetEntities().begin()->IsDestroyed());
}

}  // namespace
}  // namespace economy
