/*
 * Checks an entity's attributes: how they are made from a config row, how their values add up, and
 * how systems carry changes to the game entity. The attributes are an entity of their own in
 * another context, tied to the game entity by the same uid. Some tests call the service directly;
 * the others change a value and let Frame run the systems once, after which the effect must show.
 */
#include "combat/attributes.h"

#include <gmock/gmock.h>

#include "combat/attribute_service.h"
#include "combat/attribute_systems.h"
#include "config/attributes_base.h"
#include "config/target_group.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "runtime/contexts/context_code.h"
#include "runtime/contexts/contexts.h"
#include "runtime/core/entity_link.h"
#include "runtime/core/entity_present.h"
#include "world/view_behaviors.h"

namespace combat {
namespace {

// Both switches are off; the numbers come from the row that the fixture adds.
struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// Keeps the last text it was told to show, so that a test can compare it.
struct HealthBar : world::IHealthViewBehavior {
  void Initialize(engine::SceneObject&) override {}
  void OnHealth(float health, float healthMax) override {
    shown = engine::Format("{0}/{1}", health, healthMax);
  }
  std::string shown;
};

struct Present : core::EntityPresent {
  core::ViewBehavior<HealthBar> healthBar{*this};
};

// The order of the members counts: the contexts come before the entity, the service and the
// systems that are built from them.
struct AttributesTest : testing::Test {
  AttributesTest() {
    // After the group come weapon level, maximum health, move speed, attack speed, damage,
    // interact speed and countdown speed. All the numbers differ, so that two swapped columns
    // would show.
    attributesBase.Data.dict.Add(1, {config::ETargetGroup::Garbage, 2, 10, 3, 4, 5, 6, 7});
    entity.AddUid(core::Uid(5));
    entity.AddAttributeId(1);
  }
  // configure runs first, so the systems after it find new attributes in the same frame. destroy
  // runs before destroyFlagged, so the attributes of a destroyed owner are gone within one Frame.
  void Frame() {
    configure.Update();
    healthChange.Update();
    moveSpeedChanged.Update();
    healthView.Update();
    destroy.Cleanup();
    destroyFlagged.Cleanup();
  }
  // Looked up anew at each call; it gives null once the attributes are gone.
  ecs::AttributeEntity* Attributes() { return GetEntityWithUid(attributes, core::Uid(5)); }

  engine::Application app;
  engine::LogCapture log;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  ecs::AttributeContext& attributes = contexts.Attribute();
  ecs::GameEntity& entity = game.CreateEntity();
  PackagedOnly appConfig;
  config::AttributesBase attributesBase{appConfig};
  AttributeService service{attributes, attributesBase};
  ConfigureAttributeSystem configure{game, service};
  HealthChangeAttributeSystem healthChange{game, attributes};
  MoveSpeedChangedAttributeSystem moveSpeedChanged{game, attributes};
  HealthViewBehaviorAttributeSystem healthView{game, attributes};
  DestroyAttributeSystem destroy{game, attributes};
  ecs::DestroyEntitiesSystem<ecs::AttributeEntity> destroyFlagged{
      attributes, ecs::AttributeMatcher::Destroyed(), ecs::AttributeComponentsLookup::Destroyed};
};

// A saved 0 is kept and 11 is cut to the maximum of 10, while a negative value or NaN gives full
// health.
TEST_F(AttributesTest, WhatWasHalfBrokenStaysSo) {
  const std::pair<float, float> cases[] = {{4, 4}, {0, 0}, {11, 10}, {-1, 10}, {NAN, 10}};
  for (const auto& [saved, health] : cases) {
    entity.ReplaceSavedHealth(saved);
    EXPECT_EQ(service.Initialize(entity)->Health()->Value, health) << saved;
    // Clears the way for the next case, which starts from the same game entity.
    attributes.DestroyAllEntities();
  }
}

TEST_F(AttributesTest, EveryTypeHasItsNumbers) {
  ecs::AttributeEntity& made = *service.Initialize(entity);
  const std::pair<EAttributeType, float> expected[] = {
      {EAttributeType::Damage, 5},        {EAttributeType::HealthMax, 10},
      {EAttributeType::AttackSpeed, 4},   {EAttributeType::MoveSpeed, 3},
      {EAttributeType::InteractSpeed, 6}, {EAttributeType::CountdownSpeed, 7}};
  // Multipliers add up before they apply: two of 0.5 make 2, not 2.25, so damage is 5 * 2 + 1 =
  // 11. Taking back one multiplier and the addend, with a base of 2, leaves 2 * 1.5 = 3.
  for (const auto& [type, base] : expected) {
    EXPECT_EQ(GetBase(made, type), base);
    IncMul(made, type, 0.5f), IncMul(made, type, 0.5f), IncAdd(made, type, 1);
    EXPECT_EQ(GetFinal(made, type), base * 2 + 1);
    SubMul(made, type, 0.5f), SubAdd(made, type, 1), SetBase(made, type, 2);
    EXPECT_EQ(GetFinal(made, type), 3);
  }
  // The larger maximum did not raise the current health.
  EXPECT_EQ(made.Health()->Value, 10);
  EXPECT_EQ(made.WeaponLevel()->Value, 2);
  EXPECT_EQ(entity.TargetGroup()->Value, config::ETargetGroup::Garbage);

  // Used components start anew.
  made.Destroy();
  ecs::AttributeEntity& next = attributes.CreateEntity();
  Add(next, EAttributeType::MoveSpeed, 5);
  // A multiplier of 0.5 left over from the destroyed entity would make this 7.5.
  EXPECT_EQ(GetFinal(next, EAttributeType::MoveSpeed), 5);
  // The new entity was given MoveSpeed alone, and changing an attribute it lacks throws.
  EXPECT_ANY_THROW(IncMul(next, EAttributeType::Damage, 1));
}

// There is no row for id 9. The first entity keeps the attributes it has, and its health of 4
// shows that they were not made again.
TEST_F(AttributesTest, TheFirstAttributesStay) {
  Frame();
  Attributes()->ReplaceHealth(4);
  entity.ReplaceAttributeId(9);
  Frame();
  EXPECT_EQ(Attributes()->Health()->Value, 4);

  ecs::GameEntity& unknown = game.CreateEntity();
  unknown.AddUid(core::Uid(6));
  unknown.AddAttributeId(9);
  InitializeAttributeSystem(game, service).Initialize();
  // Both entities now carry id 9, but the one error belongs to the new one, which has no
  // attributes yet.
  EXPECT_EQ(log.Errors("[InitializeAttributeSystem] Cannot initialize attribute id: 9"), 1);
}

TEST_F(AttributesTest, ChangesReachTheWorld) {
  auto& present = engine::NewObject("Garbage").AddComponent<Present>();
  present.Owner().AddComponent<core::EntityLink>();
  core::Initialize(present, entity, game);
  entity.AddLinkable(present);
  auto& agent = present.Owner().AddComponent<engine::NavMeshAgent>();
  entity.AddNavMeshAgent(agent);
  Frame();
  EXPECT_EQ(present.healthBar.shown, "10/10");
  EXPECT_EQ(agent.Speed(), 3);
  // The speed becomes 3 * (1 - 0.5) = 1.5, and the maximum 10 + 5 = 15 while the health stays at
  // 10.
  SubMul(*Attributes(), EAttributeType::MoveSpeed, 0.5f);
  IncAdd(*Attributes(), EAttributeType::HealthMax, 5);
  Frame();
  EXPECT_EQ(agent.Speed(), 1.5f);
  EXPECT_EQ(present.healthBar.shown, "10/15");

  // Any health above 0 is still alive, however small; death comes at 0 itself.
  Attributes()->ReplaceHealth(0.001f);
  Frame();
  EXPECT_FALSE(entity.IsDead());
  Attributes()->ReplaceHealth(0);
  Frame();
  EXPECT_TRUE(entity.IsDead());

  // Flags the game entity alone; its attributes must follow by themselves.
  entity.IsDestroyed(true);
  Frame();
  EXPECT_FALSE(Attributes());
}

}  // namespace
}  // namespace combat
