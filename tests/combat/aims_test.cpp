/*
 * Checks which targets an aim picks and what it reports about them: the shape of its area, its
 * limit on targets, and its answer to wrong content. The tests add aim rows with JSON parameters
 * and place things around a hero at the origin, then Find passes the list through the aim's
 * filter.
 */
#include <cmath>

#include "config/aim_type.h"
#include "tests/combat/combat_fixture.h"

namespace combat {
namespace {

using config::EAimType;

struct AimsTest : CombatTest {
  std::vector<TargetInfo> Find(foundation::GlobalId aim) {
    std::vector<TargetInfo> found;
    aims.Get(aim).Filter(hero, targets, found);
    return found;
  }
  // At this distance and so many degrees to the left of the hero's view.
  void AddTarget(float distance, float left = 0, float height = 0) {
    // The yaw is negated because positive angles turn to the right. Turning about the vertical
    // axis leaves the height as it was.
    const engine::Quaternion turn = engine::Quaternion::Euler(0, -left, 0);
    targets.push_back(&Thing(turn * engine::Vector3{0, height, distance}));
  }
  void AddAim(int id, EAimType type, int maxTargets, std::string parameters) {
    weaponsBase.Data.aimById.Add(id, {type, maxTargets, std::move(parameters)});
  }

  ecs::GameEntity& hero = Thing({});
  std::vector<ecs::GameEntity*> targets;
};

// Aim 1 is a ball of radius 2 centred 1 ahead, so it ends at distance 3 and height counts. Aim 2
// reports (distance - 1) / 2, so 0.5 gives -0.25, and it ignores height. Targets nearer than
// radiusMin are found even behind the hero. Aim 3 reports (left + 45) / 90, from 0 at the right
// edge to 1 at the left.
TEST_F(AimsTest, Areas) {
  AddAim(1, EAimType::FrontRadius, 0, R"({"distance": 1, "radius": 2})");
  const std::string sector = R"({"distance": 0, "radiusMin": 1, "radiusMax": 3, "angle": 90})";
  AddAim(2, EAimType::FrontSectorRadius, 0, sector);
  AddAim(3, EAimType::LeftSectorRadius, 0, sector);
  // Means that nothing was found; it is far below the lowest real result, -0.5.
  constexpr float Outside = -100;
  const struct {
    int aim;
    float distance, left, height, percentage;
  } cases[] = {
      {1, 3, 0, 0, 1},          {1, 3.01f, 0, 0, Outside}, {1, 1, 0, 3, Outside},
      {2, 0.5f, 0, 0, -0.25f},  {2, 3, 0, 9, 1},           {2, 3.1f, 0, 0, Outside},
      {2, 2, 44.9f, 0, 0.5f},   {2, 2, 46, 0, Outside},    {2, 0, 0, 0, -0.5f},
      {3, 2, -44.99f, 0, 0},    {3, 2, 0, 0, 0.5f},        {3, 2, 44.99f, 0, 1},
      {2, 0.2f, 180, 0, -0.4f},
  };
  for (const auto& each : cases) {
    targets.clear();
    AddTarget(each.distance, each.left, each.height);
    const std::vector<TargetInfo> found = Find(each.aim);
    const float percentage = found.empty() ? Outside : found[0].AttackAreaPercentageFromBeginning;
    EXPECT_NEAR(percentage, each.percentage, 1e-3f)
        << each.aim << ": " << each.distance << " " << each.left;
  }
}

TEST_F(AimsTest, TheFirstLivingTargetsCount) {
  AddAim(1, EAimType::FrontRadius, 2, R"({"distance": 0, "radius": 5})");
  // The distances are 4, 3, 2, 1 and 0. The first two drop out below, and the limit of 2 then
  // takes the next in list order, not the nearest.
  for (int i = 0; i < 5; ++i) AddTarget(static_cast<float>(4 - i));
  targets[0]->IsDead(true);
  targets[1]->RemoveTransform();
  const std::vector<TargetInfo> found = Find(1);
  ASSERT_EQ(found.size(), 2u);
  EXPECT_EQ(found[0].GetEntity(), targets[2]);
  EXPECT_EQ(found[0].TargetDirectionFromAimCenter, (engine::Vector2{0, 1}));
}

TEST_F(AimsTest, WrongContentFindsNothing) {
  AddTarget(1);
  AddAim(1, EAimType::None, 0, "{}");
  AddAim(2, EAimType::FrontRadius, 0, "nonsense");
  // Aims 1 and 2 are asked for twice but log one error each, so a failed aim is not built again.
  // Aim 3 has no row at all.
  for (const int aim : {1, 1, 2, 2, 3}) EXPECT_TRUE(Find(aim).empty());
  EXPECT_EQ(log.Errors("[AimService] No aim factory for type 'None'. Return stub."), 1);
  EXPECT_EQ(log.Errors("[AimService] Wrong parameters of aim"), 1);
}

}  // namespace
}  // namespace combat
