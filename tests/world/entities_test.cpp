/*
 * Checks the helpers that create, find and move entities, and the text helpers that cut house and
 * room names out of object ids. Most lookups follow ownership, from furniture to room to house, or
 * filter by flags and component values, so each test also adds entities that must be left out. The
 * rest covers distance to an interactable, reachability on a navigation mesh, and listeners that
 * are told within the call that changes a component.
 */
#include "config/target_group.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "tests/world/world_fixture.h"
#include "world/entity_factory.h"
#include "world/entity_operations.h"
#include "world/entity_queries.h"
#include "world/interaction/interactable_values.h"
#include "world/object_id_text.h"
#include "world/payment/currency_drop_place_values.h"

namespace world {
namespace {

using config::ETargetGroup;
using ecs::GameEntity;
using engine::Quaternion;
using engine::Vector3;
using testing::ElementsAre;

struct EntitiesTest : WorldTest {};

// Returns a copy, so the matchers can compare it after the list itself is gone. The pointers in it
// still refer to entities of the game context.
std::vector<GameEntity*> AsVector(EntityList list) {
  return *list;
}

TEST_F(EntitiesTest, WhatBelongsToAHouse) {
  GameEntity& house = game.CreateEntity();
  house.IsHousePresent(true);
  GameEntity &hall = OwnedBy(house), &cellar = OwnedBy(house);
  // Owned by the house but not a room, so it must not show up among the rooms.
  OwnedBy(house);
  hall.IsRoomPresent(true);
  cellar.IsRoomPresent(true);
  hall.IsComplete(true);
  GameEntity& chair = CreateRoomFurniture(game, hall.Uid()->Value);
  chair.IsComplete(true);
  // Left out because it isn't complete itself. The next piece is complete, but its room, the
  // cellar, is not. Only the chair passes both conditions.
  CreateRoomFurniture(game, hall.Uid()->Value);
  CreateRoomFurniture(game, cellar.Uid()->Value).IsComplete(true);

  EXPECT_THAT(AsVector(GetRoomsFromHouseEntity(game, house)), ElementsAre(&hall, &cellar));
  EXPECT_THAT(AsVector(GetFurnitureFromHouse(game, house)), ElementsAre(&chair));
  EXPECT_EQ(FindParentHouseEntity(game, chair), &house);
  EXPECT_EQ(FindParentRoomEntity(game, chair), &hall);
  EXPECT_EQ(FindParentRoomEntity(game, house), nullptr);

  // The hall and the chair outlive the house. The search has to end with null when an owner on the
  // way up no longer exists.
  house.Destroy();
  EXPECT_EQ(FindParentHouseEntity(game, chair), nullptr);
}

TEST_F(EntitiesTest, PlacesAndHandlersOfAnOwner) {
  GameEntity& owner = game.CreateEntity();
  EXPECT_EQ(FindOwnerCurrencyDrop(game, owner), nullptr);
  const auto place = [&](ECurrencyDropFilter filter) -> GameEntity& {
    auto values = std::make_shared<CurrencyDropPlaceValues>();
    values->currencyFilter = filter;
    GameEntity& entity = OwnedBy(owner);
    entity.AddCurrencyDropPlace(values);
    return entity;
  };
  // A drop place alone isn't enough: only one with the OwnerPrice filter counts as the owner's.
  place(ECurrencyDropFilter::CurrencyFilter);
  EXPECT_EQ(FindOwnerCurrencyDrop(game, owner), nullptr);
  GameEntity& pays = place(ECurrencyDropFilter::OwnerPrice);
  EXPECT_EQ(FindOwnerCurrencyDrop(game, owner), &pays);

  pays.AddInteractHandler(
      std::make_shared<InteractHandlerValues>(InteractHandlerValues{EInteractHandler::CameraZone}));
  EXPECT_EQ(GetChildInteractHandler(game, owner, EInteractHandler::CameraZone), &pays);
  EXPECT_EQ(GetChildInteractHandler(game, owner, EInteractHandler::ShowHouseIssue), nullptr);
}

TEST_F(EntitiesTest, NearAnInteractableIsAtItsPoint) {
  GameEntity &zone = game.CreateEntity(), &tenant = CreateTenant(game, {5, 0, 0.3f}, {});
  EXPECT_FALSE(IsEntityNearInteractable(zone, tenant));
  auto values = std::make_shared<InteractableValues>();
  zone.AddInteractable(values);
  // The zone is interactable now but has no point, which must give false rather than a distance to
  // nowhere.
  EXPECT_FALSE(IsEntityNearInteractable(zone, tenant));
  engine::Transform& point = engine::NewObject("Point").Transform();
  point.Position({5, 0, 0});
  // The zone shares these values, so a point set afterwards counts at once. The tenant is 0.3
  // away, which is near; 0.4 in the last step is too far.
  values->sphereTrigger.point = point;
  EXPECT_TRUE(IsEntityNearInteractable(zone, tenant));
  tenant.ReplacePosition({5.4f, 0, 0});
  EXPECT_FALSE(IsEntityNearInteractable(zone, tenant));
}

TEST_F(EntitiesTest, TargetsComeGroupByGroup) {
  const auto target = [&](ETargetGroup group) -> GameEntity& {
    GameEntity& entity = game.CreateEntity();
    entity.AddTargetGroup(group);
    return entity;
  };
  GameEntity &leaves = target(ETargetGroup::Garbage),
             &stone = target(ETargetGroup::ConcreteGarbage), &crate = target(ETargetGroup::Garbage);
  target(ETargetGroup::Garbage).IsIgnoreInteracting(true);
  // The order of the groups comes first and the order of creation second: stone leads though
  // leaves is older, and leaves comes before crate. The piece that ignores interaction is skipped.
  const ETargetGroup groups[] = {ETargetGroup::ConcreteGarbage, ETargetGroup::Garbage};
  EXPECT_THAT(AsVector(GetTargetsByGroup(game, groups)), ElementsAre(&stone, &leaves, &crate));
  EXPECT_THAT(AsVector(GetTargetsByGroup(game, {})), ElementsAre());
}

TEST_F(EntitiesTest, TheNearestBehindAWallIsNotReachable) {
  engine::SceneObject& ground = engine::NewObject("Ground");
  ground.AddComponent<engine::NavMeshSource>().size = {20, 0.1f, 20};
  auto& wall = ground.AddComponent<engine::NavMeshSource>();
  wall.isObstacle = true;
  wall.center = {2, 0, 0};
  // As long as the ground is deep, so no path leads around it. It blocks x from 1.75 to 2.25.
  wall.size = {0.5f, 2, 20};
  auto& surface = ground.AddComponent<engine::NavMeshSurface>();
  surface.area = engine::NavMesh::AreaFromName("Trajectory");
  surface.Build();

  // The first entity has no position. It can't be chosen but keeps index 0, so the tenants below
  // have indices 1 to 3.
  std::vector<GameEntity*> entities{&game.CreateEntity()};
  EXPECT_EQ(FindNearestReachableEntityIndex({}, entities), -1);
  for (const float x : {-8.0f, 4.0f, -6.0f}) {
    entities.push_back(&CreateTenant(game, {x, 0, 0}, {}));
  }
  // From the origin, x = 4 is closest but lies behind the wall, and -6 beats -8, which gives index
  // 3. From x = 8 the same wall shuts off the other two, leaving index 2.
  EXPECT_EQ(FindNearestReachableEntityIndex({}, entities), 3);
  EXPECT_EQ(FindNearestReachableEntityIndex({8, 0, 0}, entities), 2);
}

TEST_F(EntitiesTest, MovingTellsListenersAtOnce) {
  GameEntity& tenant = CreateTenant(game, {}, {});
  tenant.AddLookDirection({});
  std::vector<Vector3> told;
  // With false the listener isn't called for the position the tenant already has, so only the
  // later move is recorded.
  const auto subscription = tenant.SubscribePosition(
      [&](GameEntity&, const Vector3& value) { told.push_back(value); }, false);
  SetPositionAndRotation(tenant, {1, 2, 3}, Quaternion::Euler(0, 90, 0));
  EXPECT_THAT(told, ElementsAre(Vector3{1, 2, 3}));
  EXPECT_NEAR(tenant.LookDirection()->Value.x, 1, 1e-5f);
}

TEST_F(EntitiesTest, RemovedComponentsAreToldWhileSomebodyListens) {
  GameEntity& entity = game.CreateEntity();
  std::vector<float> told;
  auto subscription = SubscribeOnComponentRemoved<ecs::CountdownComponent>(
      entity,
      [&](GameEntity&, ecs::CountdownComponent& removed) { told.push_back(removed.Seconds); });
  entity.AddLevel(1);
  entity.RemoveLevel();
  entity.AddCountdown(3);
  entity.RemoveCountdown();
  // After this the second countdown comes and goes untold. The level removed earlier wasn't told
  // either, as it is another component.
  subscription.Dispose();
  entity.AddCountdown(4);
  entity.RemoveCountdown();
  EXPECT_THAT(told, ElementsAre(3));
}

TEST(ObjectIdText, NamesHouseAndRoom) {
  EXPECT_EQ(GetHouseId("H12R3Bed"), "H12");
  EXPECT_EQ(GetRoomId("H12R3Bed"), "H12R3");
  // The R needs a number after it; without one there is no room to name.
  EXPECT_THROW(GetRoomId("H12R"), std::invalid_argument);
  std::string_view result = "old";
  // There is no leading H. On failure the result is emptied, so a caller doesn't go on with the
  // old value.
  EXPECT_FALSE(TryGetHouseId("12R3", result));
  EXPECT_EQ(result, "");
}

}  // namespace
}  // namespace world
