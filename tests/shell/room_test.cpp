// The renovation of one room with real tools, money and saves. The test only opens each step, as
// the story does, and walks the player about.
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "config/constructions_base.h"
#include "config/design_text.h"
#include "content/scenes.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "presentation/constructions/construction_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "world/location/location_view.h"

namespace {

using ecs::GameEntity;
using engine::Vector3;

constexpr const char* Room = R"({"objects": [
  {"template": "GameCamera"},
  {"template": "Location", "options": {"name": "Yard", "player": "player"}},
  {"template": "Player", "id": "player", "position": [0, 0.2, -3]},
  {"template": "Ground", "options": {"size": [30, 30], "walkable": {"from": [-8, -8], "to": [8, 10]}}},
  {"template": "Floor", "id": "hallFloor", "position": [0, 0, 4.5], "options": {"size": [5.8, 4.8]}},
  {"template": "RoomWalls", "id": "hallWalls", "options": {"paint": "#7fb5ae", "walls": [
    {"from": [-3, 2], "to": [-3, 7], "height": 1.5}, {"from": [-3, 7], "to": [3, 7], "height": 0.85}]}}
]})";

// From one start of the game to the next.
struct Visit {
  Visit(const TemporaryFolder& folder, foundation::GlobalId id)
      : app({.dataFolder = folder.path, .assetsFolder = folder.path / "assets"}), id(id) {
    content::StartGame({});
    for (int i = 0; i < 600 && !(log.Has("game_start") && !engine::FindScene("Splash")); ++i) {
      Run(0.05f);
    }
    Run(1);
  }
  ~Visit() {
    EXPECT_EQ(log.Errors(), 0);
    app.Quit();
  }

  void Run(float seconds) {
    for (; seconds > 0.001f; seconds -= 0.05f) app.Step(0.05f);
  }
  void Stand(Vector3 place, float yaw = 0) {
    Player().NavMeshAgent()->Value->Warp(place);
    Player().Transform()->Value->Rotation(engine::Quaternion::Euler(0, yaw, 0));
  }

  template <class T>
  T& Get() {
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }
  template <class T>
  std::vector<T*> All() {
    return Get<world::ILocationViewHolder>().Value()->All<T>();
  }
  GameEntity& Player() { return *Get<ecs::Contexts>().Game().PlayerEntity(); }
  GameEntity& Construction() {
    return *GetEntityWithPrimaryGlobalId(Get<ecs::Contexts>().Game(), id);
  }
  presentation::ConstructionEp& View() {
    return dynamic_cast<presentation::ConstructionEp&>(*Construction().Linkable()->Value);
  }
  Vector3 Middle() { return View().interactable.values->boxTrigger.point->Position(); }

  // Goes from part to part and turns there, until so many are left.
  void Work(const world::IConstructionView::Parts& parts, long left) {
    const auto isOpen = [](const auto& part) {
      return part && part->Entity() && !part->Entity()->IsComplete();
    };
    for (const auto& part : parts) {
      for (float yaw = 0; yaw < 360 && isOpen(part); yaw += 90) {
        if (std::ranges::count_if(parts, isOpen) <= left) return;
        const Vector3 place = part->Transform().Position();
        Stand(place + (Middle() - place).Normalized() * 0.9f, yaw);
        Run(1.5f);
      }
    }
  }

  engine::LogCapture log;
  engine::Application app;
  foundation::GlobalId id;
};

struct RoomTest : testing::TestWithParam<const char*> {
  RoomTest() {
    const std::filesystem::path assets = folder.path / "assets";
    std::filesystem::copy(engine::AssetsFolder(), assets, std::filesystem::copy_options::recursive);
    std::ofstream(assets / "Levels/Yard.json") << Room;
    // No story: its things don't stand here. One action is named by the settings, and never comes.
    std::ofstream(assets / "RemoteConfigs/ActionGraphData.json")
        << R"({"dict": {"Yard": {"actions": {"installHallWalls": {"id": "installHallWalls",
            "stageId": "hallWallsStage", "type": "None", "requiredActionIds": ["installHallWalls"]}}}}})";
    std::ofstream(assets / "RemoteConfigs/MissionsData.json")
        << R"({"dict": {"Yard": {"missions": []}}})";
    ComeBack();
  }
  void ComeBack() {
    visit.reset();
    visit = std::make_unique<Visit>(folder, config::IdNamed(GetParam()));
  }

  TemporaryFolder folder;
  std::unique_ptr<Visit> visit;
};

TEST_P(RoomTest, IsCleanedPaidAndRebuilt) {
  const config::ConstructionVo settings =
      visit->Get<config::IConstructionsBase>().Get(config::IdNamed(GetParam()));
  for (const foundation::GlobalId tool : {settings.cleanWeaponId, settings.installWeaponId}) {
    const core::Uid player = visit->Player().Uid()->Value;
    if (visit->Get<combat::IWeaponService>().GetWeapon(player, tool)) continue;
    combat::CreateWeapon(visit->Get<ecs::Contexts>().Weapon(), tool, 1, player);
  }
  visit->Stand(visit->Middle());
  visit->Run(1);
  ASSERT_TRUE(visit->Construction().IsLocked()) << "nobody has opened it";

  // Floor and walls wait for different tools.
  for (auto* view : visit->All<presentation::ConstructionEp>()) {
    view->Entity()->IsIgnoreInteracting(false);
  }
  visit->Run(1);
  ASSERT_FALSE(visit->Construction().IsLocked());
  const auto all = std::ssize(visit->View().DirtyParts());
  visit->Work(visit->View().DirtyParts(), all / 2);
  EXPECT_GT(visit->Construction().StageProgress()->Value, 0.4f);
  ComeBack();
  EXPECT_GT(visit->Construction().StageProgress()->Value, 0.4f);
  visit->Stand(visit->Middle());
  visit->Run(1);
  visit->Work(visit->View().DirtyParts(), 0);
  visit->Run(2);
  ASSERT_TRUE(visit->Construction().IsClean());

  ComeBack();
  auto* wallets = &visit->Get<economy::ICurrencyService>();
  wallets->PlayerAdd(settings.price);
  const int64_t money = wallets->PlayerGet(settings.price[0].id);
  visit->Construction().IsCurrencyDropActive(true);
  visit->Stand(visit->View()
                   .FindPresents<presentation::CurrencyDropPlaceEp>()
                   .at(0)
                   ->Transform()
                   .Position());
  visit->Run(15);
  ASSERT_FALSE(visit->Construction().IsLocked());
  // Meanwhile what the dirt hid was picked up.
  EXPECT_GE(wallets->PlayerGet(settings.price[0].id), money - settings.price[0].value);

  ComeBack();
  visit->Stand(visit->Middle());
  visit->Run(1);
  visit->Work(visit->View().FinishParts(), all / 2);
  ComeBack();
  visit->Stand(visit->Middle());
  visit->Run(1);
  visit->Work(visit->View().FinishParts(), 0);
  visit->Run(3);
  ASSERT_TRUE(visit->Construction().IsComplete());
  ComeBack();
  EXPECT_TRUE(visit->Construction().IsComplete());
  EXPECT_TRUE(visit->View().finishConstructionParts[0]->visual->ActiveInHierarchy());
}

INSTANTIATE_TEST_SUITE_P(Rooms, RoomTest, testing::Values("hallFloor", "hallWalls"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
