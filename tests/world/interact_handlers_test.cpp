// Things that do something of their own when somebody stands there.
#include "world/interaction/interact_handlers.h"

#include "runtime/core/entity_link.h"
#include "tests/world/standing_fixture.h"
#include "world/camera/camera_service.h"
#include "world/camera/camera_zones.h"
#include "world/interaction/drop_item_on_interacted.h"
#include "world/interaction/locked_visual.h"

namespace world {
namespace {

using config::CurrencyAmount;
using ecs::GameEntity;
using testing::ElementsAre;

// Notes each request as text, so one list shows which calls came and in what order. A preview is
// noted under the name of the object it looks at. Settings has nothing to return and aborts.
struct Cameras : ICameraService {
  const config::CameraSettingsVo& Settings() const override { std::abort(); }
  void ResetPlayerCamera() override { told.emplace_back("reset"); }
  void SetPlayerCamera(std::string_view cameraId) override { told.emplace_back(cameraId); }
  std::shared_ptr<CameraOperation> CreatePreview(const engine::Ref<engine::Transform>& target,
                                                 float, std::string_view) override {
    told.push_back(target->Owner().Name());
    return std::make_shared<CameraOperation>();
  }
  std::shared_ptr<CameraOperation> CreateFocusOn(const engine::Ref<engine::Transform>&,
                                                 std::string_view) override {
    return nullptr;
  }
  std::vector<std::string> Take() { return std::exchange(told, {}); }
  std::vector<std::string> told;
};

// Lets the player walk to things at x = 5 while handlers and drop systems run with the usual
// frame. Each handler is registered by its type; the types left out are used to check what happens
// without one.
struct InteractHandlersTest : StandingTest {
  InteractHandlersTest() {
    more.Add(initializeHandlers).Add(dropProcess).Add(dropByProgress);
    // Without a model the piles wouldn't stay.
    loot.Deactivate();
  }
  GameEntity& NewZone(EInteractHandler type) {
    GameEntity& zone = NewInteractable({5, 0, 0});
    zone.AddInteractHandler(std::make_shared<InteractHandlerValues>(InteractHandlerValues{type}));
    // The handler system needs a frame to pick up the new zone before somebody walks in.
    Frame();
    return zone;
  }
  // Goes there and back with time to settle at both ends, so entering and leaving both happen and
  // the next visit starts from the same place.
  void Visit() {
    Walk(player, {5, 0, 0});
    Frames(0.2f);
    Walk(player, {});
    Frames(0.2f);
  }
  // Their amounts, in the order in which they fell.
  std::vector<int64_t> Piles() {
    std::vector<int64_t> piles;
    for (GameEntity& pile : groups.GetCurrencyLoot()) {
      piles.push_back(pile.CurrencyLoot()->Value.value);
      // Marked here and cleared away by Cleanup below, so the next call counts only piles that
      // fell after this one.
      pile.IsDestroyed(true);
    }
    cleanup.Cleanup();
    return piles;
  }

  GameEntity& player = NewCharacter({});
  Cameras cameras;
  RetrieveHouseMaterialsInteractHandler materials{game, currencyService};
  ShowHouseIssueInteractHandler issues{game, cameras};
  CameraZoneInteractHandler cameraZones{game, cameras};
  InteractHandlerSystem initializeHandlers{game, {&materials, &issues, &cameraZones}};
  DropItemOnInteractingProcessor dropItems{drops};
  ProcessInteractingSystem dropProcess{game, {&dropItems}};
  DropItemByProgressSystem dropByProgress{game, drops};
};

TEST_F(InteractHandlersTest, MaterialsStayAtTheHouse) {
  GameEntity& zone = NewZone(EInteractHandler::RetrieveHouseMaterials);
  for (const auto& [id, value] : {std::pair(Money, 30), {Planks, 12}, {Stone, 5}}) {
    currencyService.Add(player, CurrencyAmount{id, value});
  }
  // Without an owner there is nowhere to put the materials, so the player has to keep them.
  Visit();
  EXPECT_EQ(currencyService.Get(player, Planks), 12) << "the zone belongs to nobody";
  GameEntity& house = NewEntity({});
  zone.AddOwner(house.Uid()->Value);
  Visit();
  // Money is no building material and stays with the player. Planks and stone move over in full:
  // 12 and 5.
  EXPECT_EQ(currencyService.Get(player, Money), 30);
  EXPECT_EQ(currencyService.Get(player, Planks) + currencyService.Get(player, Stone), 0);
  EXPECT_EQ(currencyService.Get(house, Planks), 12);
  EXPECT_EQ(currencyService.Get(house, Stone), 5);
}

TEST_F(InteractHandlersTest, ZonesSteerTheCamera) {
  GameEntity& zone = NewZone(EInteractHandler::CameraZone);
  zone.AddCameraId(std::make_shared<CameraIdValues>(CameraIdValues{"Far"}));
  Visit();
  // The zone's own camera is set on entering, and the player's camera returns on leaving.
  EXPECT_THAT(cameras.Take(), ElementsAre("Far", "reset"));
  // The next zone stands at the same spot, so this one would otherwise add its camera to the list.
  zone.IsDestroyed(true);

  GameEntity& house = NewEntity({});
  house.IsHousePresent(true);
  for (int i = 0; i < 2; ++i) {
    GameEntity& place = NewEntity({});
    place.AddOwner(house.Uid()->Value);
    place.AddIndex(i);
    // Only the first of the two places is broken, so a single preview is expected, and leaving the
    // zone adds nothing to the list.
    place.IsBreakagePlacePresent(i == 0);
  }
  GameEntity& issue = NewZone(EInteractHandler::ShowHouseIssue);
  issue.AddOwner(house.Uid()->Value);
  ValuesOf(issue).interactCounterEnabled = true;
  Visit();
  EXPECT_THAT(cameras.Take(), ElementsAre("Thing")) << "what is broken, once";

  // No handler of this type was given to the system, which logs that and carries on.
  NewZone(EInteractHandler::LeaveHouseZone);
  EXPECT_TRUE(log.Has("[IInteractHandler] No handler of type 'LeaveHouseZone' for entity"));
}

TEST_F(InteractHandlersTest, GoodsFallAtOnceOrAsTheWorkGoesOn) {
  GameEntity& bush = NewInteractable({5, 0, 0});
  auto values = std::make_shared<DropItemOnInteractedValues>();
  values->currencies = {{Planks, 10}};
  values->dropObjects = 3;
  bush.AddDropItemOnInteracted(values);
  ValuesOf(bush).interactCounterEnabled = true;
  Visit();
  // 10 doesn't divide by 3, yet nothing may be lost. The running shares 3.33, 6.67 and 10 round to
  // 3, 7 and 10, which makes piles of 3, 4 and 3.
  EXPECT_THAT(Piles(), ElementsAre(3, 4, 3));

  values->dropType = EDropItemOnInteractedType::ByProgress;
  values->currencies = {{Planks, 4}};
  const struct {
    float progress;
    size_t piles;
  } steps[] = {{0, 0}, {0.3f, 1}, {0.6f, 1}, {1, 2}, {0, 0}, {1, 4}};
  for (const auto& [progress, piles] : steps) {
    bush.ReplaceInteractableProgress(progress);
    dropByProgress.Update();
    EXPECT_EQ(Piles().size(), piles) << progress;
  }
  for (float x : {1.0f, 2.0f, 3.0f})
    values->points.push_back(NewEntity({x, 0, 0}).Transform()->Value);
  EXPECT_EQ(values->GetDropPointByProgress(0.5f)->x, 2);
  // Full progress must give the last point, not one past the end.
  EXPECT_EQ(values->GetDropPointByProgress(1)->x, 3);
}

// The smallest thing with a locked visual; the component is tied to its door when the door is
// made.
struct Door final : core::EntityPresent {
  core::CpInit<ecs::LockedVisualComponent> lockedVisual{*this};
};

TEST_F(InteractHandlersTest, ThingsStartLockedUnlessSavedOtherwise) {
  for (const bool isSaved : {false, true}) {
    engine::SceneObject& object = engine::NewObject("Door");
    object.AddComponent<core::EntityLink>();
    auto& door = object.AddComponent<Door>();
    std::string told;
    door.lockedVisual.values = std::make_shared<LockedVisualValues>();
    door.lockedVisual.values->view = std::make_shared<LockedVisualCv>();
    // Bound before the door is initialized, so the first report isn't missed.
    door.lockedVisual.values->view->onLocked.Bind([&] { told += "locked "; });
    door.lockedVisual.values->view->onUnlocked.Bind([&] { told += "unlocked "; });
    GameEntity& entity = game.CreateEntity();
    // Neither entity has its locked flag set by the test. A new one becomes locked by default,
    // while a loaded one without the flag counts as unlocked.
    entity.IsLoaded(isSaved);
    core::Initialize(door, entity, game);
    events.Update();
    EXPECT_EQ(told, isSaved ? "unlocked " : "locked ");
    // The callbacks refer to this pass's text, so the door lets go of its entity before that text
    // is gone.
    door.Unlink();
  }
}

}  // namespace
}  // namespace world
