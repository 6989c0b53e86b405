// Nobody is ever shut in: not where he left the game, and not by his own furniture.
#include <gmock/gmock.h>

#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "config/design_text.h"
#include "config/missions_base.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "foundation/nav_mesh_utility.h"
#include "presentation/constructions/construction_ep.h"
#include "presentation/markers/marker_views.h"
#include "presentation/presenters/model_view.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/contexts/mission_context.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/story_player.h"
#include "world/interaction/interactable_values.h"
#include "world/markers.h"

namespace {

using ecs::GameEntity;
using ecs::GameMatcher;
using engine::Vector3;

constexpr Vector3 Entrance{0, 0, -13.2f};

// All over the yard, some of it where nobody can stand.
Vector3 SomePlace(int number) {
  // Between the house and its hedge, in corners of rooms, in furniture.
  constexpr Vector3 Narrow[] = {{8.5f, 0.16f, 3.5f}, {8.6f, 0.16f, 10}, {6.4f, 0.16f, 1.5f},
                                {9.8f, 0, 7},        {6.4f, 0.16f, 13}, {2.6f, 0.16f, 13}};
  // Each third number takes the next narrow place: 0 gives the first, 3 the second, 15 the last
  // and 18 the first again.
  if (number % 3 == 0) return Narrow[number / 3 % std::size(Narrow)];
  // Spreads the other numbers without chance, so a failure can be repeated. The result lies from 0
  // to just below 1. Number 1 gives 37/101 and 23/101, hence x = -1.6 and z = -9.2. As 101 is
  // prime, places repeat only after 101 numbers.
  const auto part = [&](int step) { return static_cast<float>(number * step % 101) / 101; };
  return {-13 + 31 * part(37), 0, -16 + 30 * part(23)};
}

// A found path is not enough, since it may stop short of the goal; its status must be complete as
// well.
bool LeadsToEntrance(Vector3 place) {
  engine::NavMeshPath path;
  return engine::NavMesh::CalculatePath(place, Entrance, engine::NavMesh::MaskOf(0), path) &&
         path.Status() == engine::NavMeshPathStatus::Complete;
}

// Plays the story through. At each new mission he is put somewhere, the game is closed and started
// again from its folder, and he must then stand on the mesh with a way to the entrance.
TEST(WayOut, IsThereForWhoLeavesAtEachMissionAnywhere) {
  constexpr float Stuck = 400;
  const TemporaryFolder folder;
  auto player = std::make_unique<StoryPlayer>(folder.path);
  int index = -1, visits = 0;
  for (bool isOver = false; !isOver;) {
    player->Act();
    // Ends a story that no longer moves on, and names the mission and what the player was busy
    // with.
    ASSERT_LT(player->Time(), Stuck) << index << ": " << player->Doing();
    const ecs::MissionEntity* mission = player->Mission();
    if (!mission || !mission->HasIndex()) continue;
    // Worked out before the check for a known index below. The last mission is completed long
    // after its visit, and the loop would otherwise never notice the end.
    isOver = mission->IsComplete() && !player->Get<config::IMissionsBase>().HasMissionIndex(
                                          "Yard", mission->Index()->Value + 1);
    if (mission->Index()->Value == index) continue;
    index = mission->Index()->Value;
    const Vector3 place = SomePlace(visits++);
    // Sets only the stored position and does not ask the navigation mesh, so he may well end up
    // inside a wall or furniture. Getting him out is up to the next start.
    player->Self().ReplacePosition(place);
    // The old game has to be gone first. The assignment alone would construct the new player while
    // the old one still ran on the same folder.
    player.reset();
    player = std::make_unique<StoryPlayer>(folder.path);
    ASSERT_TRUE(player->Self().NavMeshAgent()->Value->IsOnNavMesh()) << place.ToString();
    ASSERT_TRUE(LeadsToEntrance(player->Place())) << index << ": " << place.ToString();
  }
  // Guards against a story that ends early and would pass with hardly any place tried.
  EXPECT_GT(visits, 50);
}

// For each building he stands on its empty plot while it appears. The plot must stop being ground,
// and he must be moved to ground with a way out. A restart then shows whether the plots stay
// closed.
TEST(WayOut, LeadsOverEmptyPlotsAndOutOfWhatRisesThere) {
  const TemporaryFolder folder;
  auto player = std::make_unique<Person>(folder.path);
  const auto isGround = [](Vector3 place) {
    Vector3 ground;
    // The small radius matters: with a larger one, free ground beside a building would count as
    // ground under it.
    return engine::NavMesh::SamplePosition(place, 0.15f, engine::NavMesh::MaskOf(0), ground);
  };
  ecs::GameContext& game = player->Contexts().Game();
  // Opens the blocked ways and clears the junk, so that a failure below comes from the buildings
  // and not from these.
  for (GameEntity& way : game.GetGroup(GameMatcher::BlockagePresent()).GetEntities()) {
    way.IsComplete(true);
  }
  for (GameEntity& junk : game.GetGroup(GameMatcher::OutsideGarbagePresent()).GetEntities()) {
    junk.IsDead(true);
  }
  player->Wait(4);
  std::vector<Vector3> built;
  for (const char* name : {"workbench", "toolShed", "appleTree", "juiceStand", "berryBushes",
                           "cleaningCart", "anvil", "sawmill"}) {
    GameEntity& building = *GetEntityWithPrimaryGlobalId(game, config::IdNamed(name));
    // Slightly off the building's origin. The same point is tested before it rises, after it and
    // after the restart.
    const Vector3 place = building.Transform()->Value->Position() + Vector3{0, 0, 0.6f};
    EXPECT_TRUE(isGround(place)) << name;
    player->Self().NavMeshAgent()->Value->Warp(place);
    building.RemovePrice();
    building.IsLocked(false);
    // Only stations are completed; for the others, removing the price and the lock has to be
    // enough.
    if (building.IsStationPresent()) building.IsComplete(true);
    player->Wait(4);
    EXPECT_FALSE(isGround(place)) << name;
    EXPECT_TRUE(isGround(player->Place()) && LeadsToEntrance(player->Place())) << name;
    built.push_back(place);
  }
  // Closes the first game before the second opens the folder, as the assignment would otherwise
  // overlap them.
  player.reset();
  player = std::make_unique<Person>(folder.path);
  for (const Vector3 place : built) EXPECT_FALSE(isGround(place)) << place.ToString();
}

// Tests call TidyUp first, so that blocked ways do not count against the furniture. Order then
// puts parcels in the slots, and Unpack turns them into furniture.
struct FurnishedTest : testing::Test {
  ecs::GameContext& Game() { return player.Contexts().Game(); }
  auto Slots() { return Game().GetGroup(GameMatcher::DecorSlotPresent()).GetEntities(); }
  void TidyUp() {
    for (GameEntity& way : Game().GetGroup(GameMatcher::BlockagePresent()).GetEntities()) {
      way.IsComplete(true);
    }
    for (GameEntity& junk : Game().GetGroup(GameMatcher::OutsideGarbagePresent()).GetEntities()) {
      junk.IsDead(true);
    }
    player.Wait(4);
  }
  Vector3 PlaceOf(const char* slot) {
    return GetEntityWithPrimaryGlobalId(Game(), config::IdNamed(slot))
        ->Transform()
        ->Value->Position();
  }
  // The one of this number of each kind, if there are so many.
  void Order(size_t choice) {
    // Models of the former choice are destroyed first, so that they do not stand among the new
    // ones.
    for (auto* model : player.FindAll<presentation::FurnitureModel>()) engine::Destroy(*model);
    const auto& blueprints = player.Get<config::IBlueprintBase>();
    for (GameEntity& slot : Slots()) {
      const auto& place = player.Get<config::IDecorSlotBase>().Get(slot.PrimaryGlobalId()->Value);
      const auto kinds = blueprints.GetByBlueprintType(place.blueprintType);
      slot.IsComplete(false);
      // Falls back to the last kind if there are fewer: choice 1 with a single blueprint takes
      // number 0. Each slot's type needs at least one blueprint, because size() - 1 wraps around
      // at zero.
      slot.ReplaceBlueprintId(kinds[std::min(choice, kinds.size() - 1)]);
    }
    player.Wait(1);
  }
  void Unpack() {
    for (GameEntity& slot : Slots()) slot.IsComplete(true);
    player.Wait(1);
  }
  // Tries a grid of 25 by 25 points, three units to each side, and is content with the first that
  // works: near ground, inside the thing's trigger and connected to the entrance. Ground that is
  // close but walled off does not count.
  bool CanStandAt(const GameEntity& thing) {
    const world::InteractableValues& values = *thing.Interactable()->Value;
    const engine::Transform& transform = *thing.Transform()->Value;
    const engine::Ref<engine::Transform>& point = GetTriggerPoint(values);
    // A thing may name a separate point for its trigger; without one, its own position is the
    // middle.
    const Vector3 middle = (point ? *point : transform).Position();
    constexpr float Reach = 3, Step = 0.25f;
    for (float x = -Reach; x <= Reach; x += Step) {
      for (float z = -Reach; z <= Reach; z += Step) {
        Vector3 ground;
        // The trigger is asked about the ground found, not the grid point, since that is where he
        // would really stand. The path comes last, so it is only calculated for points that passed
        // the rest.
        if (engine::NavMesh::SamplePosition(middle + Vector3{x, 0, z}, 0.3f,
                                            engine::NavMesh::MaskOf(0), ground) &&
            (values.triggerType == world::ETriggerType::Box
                 ? values.boxTrigger.Contains(transform, ground)
                 : values.sphereTrigger.Contains(transform, ground)) &&
            LeadsToEntrance(ground)) {
          return true;
        }
      }
    }
    return false;
  }
  // Checks three things: the doorways are passable, each interactable with a transform can be
  // reached, and the walls still have ground within reach of a tool. The text tells which stage of
  // furnishing failed.
  void ExpectRoom(const std::string& when) {
    constexpr Vector3 Doors[] = {
        {0, 0.16f, 2}, {0, 0.16f, 7}, {3, 0.16f, 4.15f}, {3, 0.16f, 9.35f}};
    for (const Vector3 door : Doors) EXPECT_TRUE(LeadsToEntrance(door)) << when << door.ToString();
    for (const GameEntity& thing : Game().GetGroup(GameMatcher::Interactable()).GetEntities()) {
      // Without a transform there is no place to stand at.
      if (!thing.HasTransform()) continue;
      EXPECT_TRUE(CanStandAt(thing)) << when << thing.Transform()->Value->Owner().ScenePath();
    }
    // Walls may be painted after the room is furnished.
    for (const auto* room : player.FindAll<presentation::ConstructionEp>()) {
      for (const auto& part : room->DirtyParts()) {
        constexpr float ToolReach = 1.5f;
        Vector3 ground;
        EXPECT_TRUE(engine::NavMesh::SamplePosition(part->Transform().Position(), ToolReach,
                                                    engine::NavMesh::MaskOf(0), ground))
            << when << part->Transform().Position().ToString() << room->Owner().Name();
      }
    }
  }

  // Must stay before the player, who is constructed from its path and destroyed before it.
  const TemporaryFolder folder;
  StoryPlayer player{folder.path};
};

// Goods come to lie on the nearest ground, which must not be behind the wall.
TEST_F(FurnishedTest, WhatIsFoundInARoomLiesInIt) {
  TidyUp();
  for (const auto* room : player.FindAll<presentation::ConstructionEp>()) {
    // Starts inside out, so the first part sets both corners. Parts at x = 2 and x = 5 give a box
    // from 2 to 5, and with the margin ground from 1.7 to 5.3 passes. Height is ignored.
    Vector3 from{1000, 0, 1000}, to = -from;
    for (const auto& part : room->DirtyParts()) {
      const Vector3 place = part->Transform().Position();
      from = {std::min(from.x, place.x), 0, std::min(from.z, place.z)};
      to = {std::max(to.x, place.x), 0, std::max(to.z, place.z)};
    }
    constexpr float Margin = 0.3f;
    for (const auto& part : room->DirtyParts()) {
      const Vector3 place = part->Transform().Position();
      const Vector3 ground = foundation::NearestGround(place, engine::NavMesh::MaskOf(0));
      EXPECT_TRUE(ground.x > from.x - Margin && ground.x < to.x + Margin &&
                  ground.z > from.z - Margin && ground.z < to.z + Margin)
          << room->Owner().Name() << place.ToString() << ground.ToString();
    }
  }
}

// He stands in a chair's ring, and its button hangs before the wall that he is led to.
TEST_F(FurnishedTest, ButtonsOfFurnitureLeaveRoomForThePin) {
  TidyUp();
  GameEntity& chair = *GetEntityWithPrimaryGlobalId(Game(), config::IdNamed("kitchenChair2"));
  chair.IsLocked(false);
  player.Self().NavMeshAgent()->Value->Warp({7.7f, 0.16f, 4.8f});
  // A bare object stands in for the wall, so the indicator has a target at a known spot behind the
  // chair's button.
  engine::Transform& wall = engine::NewObject("Wall").Transform();
  wall.Position({7.7f, 0.6f, 6.6f});
  const ecs::MarkerEntity& marker = world::CreateIndicator(player.Contexts().Marker(), wall);
  player.Wait(3);
  // Without this button the pin would have nothing to make room for, and the check below would
  // prove little.
  EXPECT_TRUE(player.FindButton("Choose"));
  const engine::SceneObject& pin = *marker.View()->Value->Owner().Find("Pin");
  EXPECT_TRUE(pin.ActiveInHierarchy());
  EXPECT_GT(engine::RectOf(pin).AnchoredPosition().y, 100) << "upright";
}

TEST_F(FurnishedTest, RoomsLeaveRoomForEverybody) {
  TidyUp();
  for (const size_t choice : {0, 1}) {
    const std::string name = engine::Format("choice {0}: ", choice);
    engine::NavMeshAgent& agent = *player.Self().NavMeshAgent()->Value;
    const Vector3 bed = PlaceOf("bedroomBed");
    // He stands where the bed will be, so the parcel appears right on top of him and has to push
    // him out.
    ASSERT_TRUE(agent.Warp(bed));
    Order(choice);
    EXPECT_TRUE(agent.IsOnNavMesh() && Distance(player.Place(), bed) > 0.6f) << name;
    ExpectRoom(name + "parcels, ");
    // Placed afresh before unpacking, one unit from the bed's middle, to see that the furniture
    // leaves him on the mesh and not inside it.
    agent.Warp(bed + Vector3{0, 0, 1});
    Unpack();
    EXPECT_TRUE(agent.IsOnNavMesh() && Distance(player.Place(), bed) > 0.9f) << name;
    ExpectRoom(name + "furniture, ");
  }
}

}  // namespace
