/*
 * Runs four character systems by hand in a small world and checks what each leaves on its
 * entities: how stick input becomes velocity and look direction, how fast that direction turns a
 * transform, who gets attributes and wallet limits, and how passed levels are paid out. A test
 * fills whatever config it needs, adds its entities and calls Update itself, so a frame passes
 * only where a test asks for one. Game entities and their attributes live in separate contexts and
 * are matched by uid.
 */
#include "combat/attributes.h"
#include "config/character_type.h"
#include "config/characters_base.h"
#include "config/game_settings_base.h"
#include "config/player_level_base.h"
#include "economy/blueprints.h"
#include "engine/camera.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "foundation/camera_holder.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/input_context.h"
#include "tests/economy/economy_fixture.h"
#include "tests/world/world_fixture.h"
#include "world/characters/character_systems.h"
#include "world/player/player_systems.h"

namespace world {
namespace {

using combat::EAttributeType;
using config::ECharacterType;
using ecs::GameEntity;
using engine::Quaternion;
using engine::Vector3;

struct WorldCharactersTest : economy::EconomyTest {
  // The attributes sit on an entity of another context that carries the same uid. MoveSpeed starts
  // at 4, and a test changes it through the returned reference.
  ecs::AttributeEntity& AddAttributes(const GameEntity& entity) {
    ecs::AttributeEntity& attributes = contexts.Attribute().CreateEntity();
    attributes.AddUid(entity.Uid()->Value);
    Add(attributes, EAttributeType::MoveSpeed, 4);
    return attributes;
  }
  FakeTime time;
};

TEST_F(WorldCharactersTest, UpIsAwayFromTheCamera) {
  GameEntity& player = AddPlayer();
  engine::SceneObject& object = engine::NewObject("Player");
  auto& agent = object.AddComponent<engine::NavMeshAgent>();
  agent.Speed(4);
  player.AddNavMeshAgent(agent);
  auto& camera = engine::NewObject("Camera").AddComponent<engine::Camera>();
  // Yaw 90 points the camera along +x, and the pitch of 45 must not shorten the step: half a stick
  // up at speed 4 gives 4 × 0.5 = 2 along x.
  camera.Transform().Rotation(Quaternion::Euler(45, 90, 0));
  foundation::GameCameraHolder holder;
  holder.Value(camera);
  ecs::InputEntity& input = contexts.Input().CreateEntity();
  input.IsSingleton(true);
  MovePlayerInputSystem system(contexts.Input(), game, holder);

  input.AddMoveVelocity({0, 0.5f});
  system.Update();
  EXPECT_NEAR(Distance(player.Velocity()->Value, {2, 0, 0}), 0, 1e-4f);
  EXPECT_NEAR(Distance(player.LookDirection()->Value, {1, 0, 0}), 0, 1e-4f);

  // Input this small counts as none. Velocity drops to zero, but the last look direction stays, so
  // whoever stops keeps facing the same way.
  input.ReplaceMoveVelocity({0.0005f, 0.0005f});
  system.Update();
  EXPECT_EQ(player.Velocity()->Value, Vector3());
  EXPECT_NEAR(player.LookDirection()->Value.x, 1, 1e-4f);
}

TEST_F(WorldCharactersTest, WhoIsSlowedTurnsMoreSlowly) {
  config::GameSettingsBase settings(appConfig);
  settings.Data.Common.RotationSpeed = 1;
  LookDirectionNavMeshAgentSystem system(settings, game, contexts.Attribute(), time);
  // Half a second at rotation speed 1 covers half of the way. A change of -0.5 brings MoveSpeed
  // from 4 to 2, half of its base, and the turn shrinks to 0.25. Doubled speed still gives 0.5, so
  // being faster than the base doesn't quicken the turn. A zero direction leaves the rotation
  // alone.
  const struct {
    float speedChange;
    Vector3 direction;
    float part;  // of the way to the right
  } cases[] = {
      {0, {1, 0, 0}, 0.5f}, {-0.5f, {1, 0, 0}, 0.25f}, {1, {1, 0, 0}, 0.5f}, {0, {0, 0, 0}, 0}};
  uint32_t uid = 50;
  std::vector<engine::Transform*> transforms;
  for (const auto& one : cases) {
    GameEntity& entity = AddEntity(core::Uid(++uid));
    transforms.push_back(&engine::NewObject("Tenant").Transform());
    entity.AddTransform(*transforms.back());
    entity.AddLookDirection(one.direction);
    IncMul(AddAttributes(entity), EAttributeType::MoveSpeed, one.speedChange);
  }
  time.delta = 0.5f;
  system.Update();
  for (size_t i = 0; i < std::size(cases); ++i) {
    const Quaternion expected = Blend({}, Quaternion::Euler(0, 90, 0), cases[i].part);
    EXPECT_LT(Angle(transforms[i]->Rotation(), expected), 0.1f) << i;
  }
}

TEST_F(WorldCharactersTest, WhoHasAttributesHasLimits) {
  config::CharactersBase characters(appConfig);
  characters.Data.dict.Add(
      ECharacterType::Player,
      {.characterType = ECharacterType::Player, .attributeId = 7, .walletLimits = {{{Planks, 3}}}});
  // The limit is the player's, but there is no attributeId, and that decides whether the limit
  // applies: 4 planks against a limit of 3 are refused to the player and accepted for the tenant.
  characters.Data.dict.Add(ECharacterType::Tenant, {.characterType = ECharacterType::Tenant,
                                                    .walletLimits = {{{Planks, 3}}}});
  ConfigureCharacterSystem system(game, characters, currencyService);
  GameEntity &player = AddPlayer(), &tenant = AddEntity(HouseUid);
  player.AddCharacterType(ECharacterType::Player);
  tenant.AddCharacterType(ECharacterType::Tenant);
  system.Update();
  EXPECT_EQ(player.AttributeId()->Value, 7);
  EXPECT_FALSE(currencyService.Add(player, {Planks, 4}));
  EXPECT_FALSE(tenant.HasAttributeId());
  EXPECT_TRUE(currencyService.Add(tenant, {Planks, 4}));
}

TEST_F(WorldCharactersTest, EachPassedLevelGivesItsReward) {
  config::PlayerLevelBase levels(appConfig);
  levels.Data.levelById = std::vector<config::PlayerLevelVo>{
      {.reward = {Money, 1}},
      {.reward = {Money, 10}, .blueprintRewardID = {{foundation::GlobalId(77)}}},
      {.reward = {Money, 100}},
      {.reward = {Money, 1000}}};
  ecs::BlueprintContext& blueprints = contexts.Blueprint();
  // The set starts empty, so 77 can be learned only through the second level's reward.
  blueprints.SetGlobalIdSet(std::make_shared<foundation::OrderedSet<foundation::GlobalId>>());
  PlayerLeveUpOpenWindowSystem system(game, blueprints, levels, currencyService);
  GameEntity& player = AddPlayer();
  player.AddLevel(4);
  // Three level-ups are due at level 4. Each Update pays one, the lowest first: 1, then 11, then
  // 111. The fourth entry's 1000 stays unpaid, and the fourth frame adds nothing.
  player.AddLevelUp(3);
  std::vector<int64_t> money;
  for (int frame = 0; frame < 4; ++frame) {
    system.Update();
    money.push_back(currencyService.PlayerGet(Money));
  }
  EXPECT_THAT(money, testing::ElementsAre(1, 11, 111, 111));
  EXPECT_FALSE(player.HasLevelUp());
  EXPECT_TRUE(economy::HasLearned(blueprints, 77));
}

}  // namespace
}  // namespace world
