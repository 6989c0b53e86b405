// Characters on their ground, and how they look at what they work on.
#include <gmock/gmock.h>

#include "config/character_type.h"
#include "engine/application.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "presentation/characters/health_view_behavior.h"
#include "presentation/characters/player_ep.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/core/entity_link.h"

namespace presentation {
namespace {

using engine::HumanBodyBone;
using engine::Vector3;

struct CharactersTest : testing::Test {
  CharactersTest() : events(contexts.Game()) {
    engine::SceneObject& object = engine::NewObject("Player");
    object.AddComponent<core::EntityLink>();
    player = object.AddComponent<PlayerEp>();
    player->navMeshAgent.values = object.AddComponent<engine::NavMeshAgent>();
    player->floatingUi.enabled = player->stackableCurrency.enabled = false;
    player->visual = engine::NewObject("Body", &object);
  }
  // The ground is 20 wide around the origin, so it reaches from -10 to 10 on x and z.
  void LayGround() {
    engine::SceneObject& ground = engine::NewObject("Ground");
    ground.AddComponent<engine::NavMeshSource>().size = {20, 0.1f, 20};
    ground.AddComponent<engine::NavMeshSurface>().Build();
  }
  // Events go first, so that changes made to the entity reach the character before the engine
  // moves anything in this frame.
  void Frame(float seconds = 0.1f) {
    events.Update();
    app.Step(seconds);
  }
  ecs::GameEntity& NewEntity() {
    ecs::GameEntity& entity = contexts.Game().CreateEntity();
    entity.AddUid(core::Uid(1));
    return entity;
  }
  // The agent is switched on when the character may walk, so its Enabled flag is the sign the
  // tests watch.
  bool CanWalk() const { return player->navMeshAgent.values->Enabled(); }

  ecs::Contexts contexts;
  ecs::GameEventSystems events;
  engine::Application app;
  engine::Ref<PlayerEp> player;
};

TEST_F(CharactersTest, WalkOnceThereIsGround) {
  ecs::GameEntity& entity = NewEntity();
  core::Initialize(*player, entity, contexts.Game());
  EXPECT_TRUE(entity.IsCharacterPresent());
  EXPECT_EQ(entity.CharacterType()->Value, config::ECharacterType::Player);
  Frame();
  EXPECT_FALSE(CanWalk());
  // Without ground the position is taken over exactly as given, by the transform alone. Later,
  // with the agent on, a new position must also leave it standing on the mesh.
  entity.ReplacePosition({3, 0, 0});
  Frame();
  EXPECT_EQ(player->Transform().Position(), Vector3(3, 0, 0));

  LayGround();
  Frame();
  ASSERT_TRUE(CanWalk());
  // 5 frames of 0.1 at speed 2 make 1 unit along z; the margin leaves room for the agent's way of
  // moving.
  for (int i = 0; i < 5; ++i) {
    entity.ReplaceVelocity({0, 0, 2});
    Frame();
  }
  EXPECT_NEAR(player->Transform().Position().z, 1, 0.3f);
  entity.ReplacePosition({-4, 0, 0});
  Frame();
  EXPECT_NEAR(player->Transform().Position().x, -4, 0.1f);
  EXPECT_TRUE(player->navMeshAgent.values->IsOnNavMesh());
}

TEST_F(CharactersTest, DontWaitForeverAndStayWhoTheyWere) {
  ecs::GameEntity& entity = NewEntity();
  // Set before Initialize, which gives the Player type to an entity without one and must leave
  // this one alone.
  entity.AddCharacterType(config::ECharacterType::Tenant);
  core::Initialize(*player, entity, contexts.Game());
  EXPECT_EQ(entity.CharacterType()->Value, config::ECharacterType::Tenant);
  // 24 frames of 0.2 are 4.8 seconds, and the character still waits for ground. Two more make 5.2,
  // and by then it walks without any.
  for (int i = 0; i < 24; ++i) Frame(0.2f);
  EXPECT_FALSE(CanWalk());
  Frame(0.2f);
  Frame(0.2f);
  EXPECT_TRUE(CanWalk());

  // Both changes fall before a single Frame, and the last one must win: the body ends up hidden.
  entity.IsVisible(true);
  entity.IsVisible(false);
  Frame();
  EXPECT_FALSE(player->visual->ActiveSelf());
}

TEST_F(CharactersTest, SavedWhereNowIsNoGroundTheyComeBackToIt) {
  LayGround();
  ecs::GameEntity& entity = NewEntity();
  // x = 40 lies far outside the ground. The 28 frames below make 5.6 seconds, longer than the wait
  // for ground, after which the character stands just inside the edge at 10.
  entity.AddPosition({40, 0, 2});
  core::Initialize(*player, entity, contexts.Game());
  for (int i = 0; i < 28; ++i) Frame(0.2f);
  EXPECT_TRUE(player->navMeshAgent.values->IsOnNavMesh());
  EXPECT_NEAR(player->Transform().Position().x, 9.6f, 0.3f);
}

struct LookAtTest : testing::Test {
  LookAtTest() {
    object = engine::NewObject("Person");
    engine::SceneObject& spine = engine::NewObject("Spine", object.Get());
    head = engine::NewObject("Head", &spine).Transform();  // without chest
    auto controller = std::make_shared<engine::AnimatorController>();
    controller->layers.emplace_back().states.emplace_back();
    look.animator = object->AddComponent<engine::Animator>(controller);
  }
  // To the right of where it faces.
  float HeadYaw() const {
    // Angles come as 0 to 360, so a small turn to the left would look huge: 350 becomes -10.
    const float yaw = head->EulerAngles().y;
    return yaw > 180 ? yaw - 360 : yaw;
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) app.Step(0.05f);
  }

  engine::Application app;
  engine::Ref<engine::SceneObject> object;
  engine::Ref<engine::Transform> head;
  FocusOnTargetIKViewBehavior look;
};

TEST_F(LookAtTest, TurnsSmoothlyWithinItsRangeAndBack) {
  // The chest is listed although this skeleton has none, so a missing bone must be passed over
  // without spoiling the others.
  look.bodyBones = {{HumanBodyBone::Spine, 0.5f, {}, {-30, 30}},
                    {HumanBodyBone::Chest, 0.5f, {}, {-30, 30}},
                    {HumanBodyBone::Head, 1, {}, {-30, 30}}};
  look.Initialize(*object);
  // The target is 90 degrees to the right, well beyond the ranges. Half of the spine's 30 and the
  // head's full 30 make 45, which is why the bound below is 46.
  look.FocusOn({10, 0, 0});
  Frames(2);
  const float soon = HeadYaw();
  EXPECT_GT(soon, 1);
  Frames(60);
  const float there = HeadYaw();
  EXPECT_GT(there, soon + 10);
  EXPECT_LT(there, 46);
  look.DeFocus();
  // One frame of 0.05 seconds must leave more than half of the turn; the way back is as gradual as
  // the way there.
  Frames(1);
  EXPECT_GT(HeadYaw(), there / 2) << "no jump";
  Frames(60);
  EXPECT_NEAR(HeadYaw(), 0, 1);
}

TEST_F(LookAtTest, ClampsDirections) {
  // No bones are needed here, as ClampDirection is called directly with its own ranges.
  look.Initialize(*object);
  const auto clamped = [&](Vector3 direction, float yaw, float pitch) {
    return look.ClampDirection(*head, direction.Normalized(), {-yaw, yaw}, {-pitch, pitch});
  };
  EXPECT_EQ(clamped({1, 1, 0.2f}, 0, 0), Vector3::Forward());
  EXPECT_LT(Angle(clamped({1, 0, 1}, 90, 90), {1, 0, 1}), 0.1f);
  EXPECT_LT(Angle(clamped({0, -1, 1}, 90, 90), {0, -1, 1}), 0.1f);
  // This direction is 135 degrees to the right. Cutting it to the range would give 90; instead z
  // changes its sign first, which gives 45.
  EXPECT_LT(Angle(clamped({1, 0, -1}, 90, 90), {1, 0, 1}), 0.1f) << "mirrored to the front";
  // About 84 degrees to the left, cut to the 20 allowed. Angle has no sign, so this checks the
  // size of the turn and not its side.
  EXPECT_NEAR(Angle(clamped({-1, 0, 0.1f}, 20, 0), Vector3::Forward()), 20, 0.1f);
}

TEST(HealthViewBehaviorTest, TellsHealthInEveryForm) {
  HealthViewBehavior view;
  std::vector<float> parts;
  std::vector<std::string> texts;
  (void)view.onHealthNormalized.AddListener([&](float part) { parts.push_back(part); });
  (void)view.onHealthInvertedNormalized.AddListener([&](float part) { parts.push_back(part); });
  (void)view.onHealth.AddListener([&](const std::string& text) { texts.push_back(text); });
  (void)view.onHealthMax.AddListener([&](const std::string& text) { texts.push_back(text); });
  // 2.1 of 10 gives the parts 0.21 and 0.79, and the text is rounded up to 3. With 12 of 10 the
  // part stops at 1 while the text still says 12. With 0 of 0 the parts are 0 and 1, so nothing
  // may be divided by the maximum unchecked.
  view.OnHealth(2.1f, 10);
  view.OnHealth(12, 10);
  view.OnHealth(0, 0);
  EXPECT_THAT(parts,
              testing::Pointwise(testing::FloatEq(), {0.21f, 0.79f, 1.0f, 0.0f, 0.0f, 1.0f}));
  EXPECT_THAT(texts, testing::ElementsAre("3", "10", "12", "10", "0", "0"));
  view.Dispose();
  // After Dispose no listener hears anything, so the texts stay at the 6 from the three calls
  // above.
  view.OnHealth(1, 1);
  EXPECT_EQ(texts.size(), 6u);
}

}  // namespace
}  // namespace presentation
