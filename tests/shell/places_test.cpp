// What the yard doesn't have but other levels may: each place stands in a small level and acts.
#include "combat/weapons/weapon_operations.h"
#include "config/design_text.h"
#include "economy/currency_service.h"
#include "engine/animator.h"
#include "engine/camera.h"
#include "engine/render.h"
#include "foundation/camera_holder.h"
#include "presentation/blockages/blockage_ep.h"
#include "presentation/constructions/roof_view.h"
#include "presentation/floating_ui/currency_panels.h"
#include "presentation/garbage/garbage_ep.h"
#include "presentation/hiring/hire_assistant_ep.h"
#include "presentation/houses/house_places.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/payment/remaining_price_views.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/bootstrap.h"
#include "tests/shell/small_level.h"
#include "world/ai/action_places.h"
#include "world/entity_queries.h"
#include "world/houses/house_view.h"

namespace {

using ecs::GameEntity;
using engine::Vector3;

// Away is where the player starts, outside the zones, and Garden is the middle of the UnlockZone.
constexpr Vector3 Away{0, 0, -7}, Garden{0, 0, 7};

// Positions of children count from their parent. The cabin stands at x = 8, so its breakage at -4
// is found at 4 and its crate at -8 is found at 0, which is where the tests send the player.
// Moving the cabin means changing those places, too.
constexpr const char* Level = R"({"objects": [
  {"template": "GameCamera"},
  {"template": "Location", "options": {"name": "Yard", "player": "player"}},
  {"template": "Player", "id": "player", "position": [0, 0, -7]},
  {"template": "Ground", "options": {"size": [40, 40],
    "walkable": {"from": [-12, -10], "to": [12, 10]}}},

  {"template": "CameraZone", "position": [-8, 0, -6], "options": {"camera": "glance"}},
  {"template": "CameraZone", "position": [-4, 0, -6],
   "options": {"camera": "preview", "id": "9001"}},

  {"template": "HireAssistant", "position": [8, 0, -6], "options": {"assistant": "gardener"}},

  {"template": "House", "id": "cabin", "position": [8, 0, 0]},
  {"template": "Roof", "id": "cabinRoof", "parent": "cabin", "options": {"size": [5, 5]}},
  {"template": "HouseZone", "parent": "cabin",
   "options": {"handler": "ShowHouseIssue", "size": [4, 4], "roof": "cabinRoof"}},
  {"template": "HouseZone", "parent": "cabin",
   "options": {"handler": "RetrieveHouseMaterials", "size": [4, 4]}},
  {"template": "BreakagePlace", "parent": "cabin", "position": [-4, 0, 0]},
  {"template": "HouseCrate", "parent": "cabin", "position": [-8, 0, 0]},
  {"template": "Room", "id": "room", "parent": "cabin"},
  {"template": "RoomFurniture", "id": "bench", "parent": "room"},
  {"template": "ActionPlace", "parent": "bench", "options": {"animation": "interact"}},
  {"template": "ActionPlace", "parent": "bench", "position": [1, 0, 0]},

  {"template": "Experiment", "options": {"player": "player", "target": "cabin"}},
  {"template": "GateBlockage", "position": [-8, 0, 0]},
  {"template": "UnlockZone", "position": [0, 0, 7],
   "options": {"action": "openGarden", "size": [30, 5], "level": 2}}
]})";

// Whoever pays the gate opens the garden.
constexpr const char* Actions = R"({
  "dict": {"Yard": {"actions": {
    "openGate": {"id": "openGate", "stageId": "entranceStage", "type": "UnlockBlockage",
                 "args": {"BlockageId": "gate"}},
    "openGarden": {"id": "openGarden", "stageId": "entranceStage", "type": "UnlockZone",
                   "requiredActionIds": ["openGate"]}}}},
  "actionCameraDict": {"openGate": {"cameraIds": ["9001"]}}})";

// Each test gets a level of its own, so what one pays or breaks doesn't reach the next.
struct PlacesTest : SmallLevel, testing::Test {
  PlacesTest() : SmallLevel(Level, Actions) {}

  // Zones notice him only as time runs, so standing there has to be followed by some seconds of
  // play.
  void GoTo(Vector3 place, float seconds = 1) {
    visit->Stand(place);
    visit->Run(seconds);
  }
  // Takes the first of its kind. If the level has none, at throws and the test fails instead of
  // reading past the end.
  template <class T>
  T& The() {
    return *visit->All<T>().at(0);
  }
  std::string Camera() {
    return visit->Get<foundation::ICameraBrainHolder>()
        .Value()
        ->ActiveVirtualCamera()
        ->Owner()
        .Name();
  }
  // Adds the whole price to what the player has, then leaves him on the first drop place beneath
  // the thing long enough to hand it over. The thing must still have its entity, as the price is
  // read from there.
  void PayAt(core::EntityPresent& thing) {
    auto& money = visit->Get<economy::ICurrencyService>();
    money.PlayerAdd(thing.Entity()->Price()->Value);
    auto* zone = thing.FindPresents<presentation::CurrencyDropPlaceEp>().at(0);
    GoTo(zone->Transform().Position(), 8);
  }
  // Open means that there is walkable ground in the middle of the garden. The search radius of 0.3
  // is far less than the 2.5 from there to the zone's near edge, so ground in front of it can't
  // answer instead.
  bool IsGardenOpen() {
    engine::Vector3 ground;
    const uint32_t walkable = engine::NavMesh::MaskOf(engine::NavMesh::AreaFromName("Walkable"));
    return engine::NavMesh::SamplePosition(Garden, 0.3f, walkable, ground);
  }
};

TEST_F(PlacesTest, CameraZonesShowThePlayerFromElsewhere) {
  EXPECT_EQ(Camera(), "PlayerCamera");
  GoTo({-8, 0, -6});
  EXPECT_EQ(Camera(), "GlanceCamera");
  GoTo({-4, 0, -6});
  // This zone has the id 9001, which the actions tie to openGate, and openGate requires no other
  // action before it.
  EXPECT_EQ(Camera(), "PreviewCamera") << "an action has opened it";
  GoTo(Away);
  EXPECT_EQ(Camera(), "PlayerCamera");
}

TEST_F(PlacesTest, WhoIsHiredComesAgain) {
  // Workers are the characters that the hiring place owns. Both lambdas look up the place at each
  // call, so they can be used again after ComeBack.
  const auto workers = [&] {
    const world::EntityList found =
        world::GetOwnedEntities(visit->Game(), *The<presentation::HireAssistantEp>().Entity(),
                                ecs::GameMatcher::CharacterType());
    return std::distance(found.begin(), found.end());
  };
  const auto asks = [&] {
    return The<presentation::HireAssistantEp>()
        .Owner()
        .GetComponentInChildren<presentation::SingleRemainingPriceView>();
  };
  EXPECT_EQ(workers(), 0);
  EXPECT_TRUE(asks());
  PayAt(The<presentation::HireAssistantEp>());
  EXPECT_EQ(workers(), 1);
  EXPECT_FALSE(asks());
  visit->Run(6);  // until it is saved
  ComeBack();
  // Nobody has paid a second time, so the worker and the missing price come from what was kept.
  EXPECT_EQ(workers(), 1);
  EXPECT_FALSE(asks());
}

TEST_F(PlacesTest, HousesTellWhatIsBrokenUntilItIsMended) {
  GameEntity& house = *The<world::IHouseView>().Present().Entity();
  auto& places = visit->Get<world::IActionPlaces>();
  const world::EntityList free = places.GetFreeActionPoints(house);
  // The two are the bench's action places. They are found from the house although room and bench
  // lie between.
  ASSERT_EQ(std::distance(free.begin(), free.end()), 2);

  auto& roof = *The<presentation::RoofView>().meshRenderers.at(0);
  auto& breakage = The<presentation::BreakagePlaceEp>();
  ASSERT_TRUE(breakage.Entity());
  const foundation::GlobalId planks = config::IdNamed("planks");
  auto& goods = visit->Get<economy::ICurrencyService>();
  goods.PlayerAdd({planks, 2});
  // Both house zones lie around the cabin's middle, so one visit shows the issue, hides the roof
  // and, given some seconds more, takes the planks.
  GoTo({8, 0, 0});
  EXPECT_EQ(Camera(), "PreviewCamera");
  EXPECT_FALSE(roof.Enabled());
  visit->Run(4);
  GoTo(Away);
  EXPECT_TRUE(roof.Enabled());
  // The planks now belong to the house, which the mending below relies on.
  EXPECT_EQ(goods.Get(house, planks), 2);

  // Here is the breakage, at 8 - 4 = 4 and so outside the house zones, which reach from 6 to 10.
  // The mended place loses its entity, while the object itself can still be asked.
  GoTo({4, 0, 0}, 4);
  EXPECT_FALSE(breakage.Entity());
  GoTo(Away);
  // Comes from outside once more, so that the zone has a new arrival to react to.
  GoTo({8, 0, 0});
  EXPECT_EQ(Camera(), "PlayerCamera") << "nothing is left to show";
}

TEST_F(PlacesTest, JunkInHousesIsBeatenToPieces) {
  // The weapon belongs to the player by his Uid. Without it he would stand before the crate with
  // nothing to strike with.
  combat::CreateWeapon(visit->Get<ecs::Contexts>().Weapon(), config::IdNamed("crowbar"), 1,
                       visit->Player().Uid()->Value);
  // A Ref can tell that its object has been destroyed, where a plain reference would be left
  // dangling.
  const engine::Ref crate(The<presentation::GarbageEp>());
  // One step in front of the crate, which stands at x = 8 - 8 = 0. The blows come by themselves as
  // time runs.
  GoTo({0, 0, -1}, 15);
  EXPECT_FALSE(crate);
}

TEST_F(PlacesTest, APaidGateOpensTheZoneBehind) {
  EXPECT_FALSE(IsGardenOpen());
  // Only the gate is paid. That completes openGate, which openGarden requires, and the zone
  // follows without a price of its own.
  PayAt(The<presentation::BlockageEp>());
  visit->Run(3);
  EXPECT_TRUE(IsGardenOpen());
  // Leaves time before coming back, where the garden has to be open without another payment.
  visit->Run(5);
  ComeBack();
  EXPECT_TRUE(IsGardenOpen());
}

TEST_F(PlacesTest, AnExperimentTurnsThePlayerToItsTarget) {
  const auto* head = visit->Player().Animator()->Value->BoneTransform(engine::HumanBodyBone::Head);
  GoTo(Away, 2);
  // From (0, 0, -7) to the cabin at (8, 0, 0) the way is 8 along x and 7 along z, which gives an x
  // of about 0.75 when he looks straight at it. A head facing along z has 0, so 0.3 already proves
  // a clear turn.
  EXPECT_GT(head->Forward().x, 0.3f);
}

TEST_F(PlacesTest, StartingOverFindsEverything) {
  // Counts the objects that have an entity. After the reset the same number must be bound again,
  // so one that doesn't find its entity shows as a smaller count.
  const auto bound = [&] {
    return std::ranges::count_if(visit->All<core::EntityPresent>(),
                                 [](auto* present) { return present->Entity() != nullptr; });
  };
  const auto before = bound();
  visit->Get<core::Bootstrap>().Reset();
  visit->Run(1);
  EXPECT_EQ(bound(), before);
}

}  // namespace
