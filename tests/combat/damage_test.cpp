#include "combat/damage/damage.h"

#include "combat/damage/damage_systems.h"
#include "combat/player_views.h"
#include "runtime/contexts/damage_systems.h"
#include "runtime/core/entity_link.h"
#include "runtime/core/entity_present.h"
#include "tests/combat/combat_fixture.h"
#include "world/view_behaviors.h"

namespace combat {
namespace {

struct DamageView : world::IDamageViewBehavior {
  void Initialize(engine::SceneObject&) override {}
  // Amounts and ignored hits go into one list, so their order can be checked too; -1 marks an
  // ignored hit, since the amounts told here are positive.
  void OnDamage(float damage) override { told.push_back(damage); }
  void OnDamageIgnored() override { told.push_back(-1); }
  std::vector<float> told;
};
struct Present : core::EntityPresent {
  core::ViewBehavior<DamageView> damageView{*this};
};

struct Blinks : IIgnoreDamageView {
  void ShowIgnoreDamage(const std::shared_ptr<engine::Sprite>&, int level,
                        engine::Vector3 position) override {
    shown = engine::Format("{0} at {1}", level, position.y);
  }
  std::string shown;
};

struct DamageTest : CombatTest {
  DamageTest() {
    // Two levels with 10 and 20 dps; the weapon below has level 2, so its hits count with 20.
    weaponsBase.Data.weaponById.Add(1, {"Hammer", {{{.dps = 10}, {.dps = 20}}}});
    weapon.AddUid(core::Uid(900));
    weapon.AddWeaponId(1);
    weapon.AddLevel(2);
    auto& present = engine::NewObject("Heap").AddComponent<Present>();
    present.Owner().AddComponent<core::EntityLink>();
    core::Initialize(present, heap, game);
    heap.AddLinkable(present);
    view = &present.damageView;
  }
  // A hit is given by its length: the damage is dps x hitDuration x the Damage of the dealer.
  void Hit(float hitDuration, float delay = 0) {
    CreateWeaponDamage(damages, hero.Uid()->Value, heap.Uid()->Value, core::Uid(900), hitDuration,
                       delay);
  }
  // The views run after the damage has been applied and before it is destroyed, as they read the
  // same entities. Cleanup comes last, when no system needs the entities of this frame any more.
  void Frame(float seconds = 0.1f) {
    time.delta = seconds;
    countdown.Update(), pure.Update(), weaponDamage.Update(), views.Update(), ignored.Update();
    destroyApplied.Update();
    destroyWithEntity.Cleanup(), cleanup.Cleanup();
  }

  ecs::GameEntity& hero = Thing({});
  ecs::GameEntity& heap = Thing({0, 1, 0}, 20);
  ecs::WeaponEntity& weapon = weapons.CreateEntity();
  DamageView* view = nullptr;
  Blinks blinks;
  DamageCountdownSystem countdown{damages, time};
  ApplyPureDamageSystem pure{damages, attributes};
  ApplyWeaponDamageSystem weaponDamage{damages, attributes, weapons, game, weaponsBase};
  DamageViewBehaviorDamageSystem views{damages, game};
  TargetIgnoreDamageSystem ignored{damages, attributes, weapons, game, weaponsBase, &blinks};
  DestroyAppliedDamageSystem destroyApplied{damages};
  DestroyDamageWithGameEntitySystem destroyWithEntity{game, damages};
  ecs::DamageCleanupSystems cleanup{damages};
};

TEST_F(DamageTest, HitsTakeHealthOnce) {
  SetBase(NumbersOf(hero), EAttributeType::Damage, 1.5f);
  Hit(0.2f);  // 20 x 0.2 x 1.5
  Frame();
  EXPECT_FLOAT_EQ(HealthOf(heap), 14);
  // Pure damage takes its 4 as given, without the hero's factor of 1.5: 14 - 4 = 10.
  CreatePureDamage(damages, hero.Uid()->Value, heap.Uid()->Value, 4, 0);
  Frame();
  EXPECT_FLOAT_EQ(HealthOf(heap), 10);
  // Two blows of 20 x 1 x 1.5 = 30 meet 10 health in the same frame. Health stops at 0, yet both
  // are told in full.
  Hit(1), Hit(1);
  Frame();
  EXPECT_EQ(HealthOf(heap), 0);
  EXPECT_TRUE(damages.GetEntities().empty());
  // What drains is not told.
  EXPECT_THAT(view->told, testing::ElementsAre(6, 30, 30));
}

TEST_F(DamageTest, DelayedHitsWaitAndEndWithWhoDealtThem) {
  // At 0.1 s a frame, 0.15 s and then 0.05 s are left after two frames; the third passes the delay
  // and takes 20 x 0.5 = 10.
  Hit(0.5f, 0.25f);
  Frame(), Frame();
  EXPECT_EQ(HealthOf(heap), 20);
  Frame();
  EXPECT_EQ(HealthOf(heap), 10);
  Hit(0.5f, 0.25f);
  // The second hit is still waiting when its dealer goes, and it must vanish in that very frame.
  hero.IsDestroyed(true);
  Frame();
  EXPECT_TRUE(damages.GetEntities().empty());
}

TEST_F(DamageTest, StrongThingsIgnoreWeakTools) {
  NumbersOf(heap).ReplaceWeaponLevel(3);
  Hit(1);
  Frame();
  EXPECT_EQ(HealthOf(heap), 20);
  EXPECT_TRUE(heap.IsIgnoreWeapon());
  // The first 3 is the level of the heap, as the hammer has 2; the height is 2 above the heap,
  // which lies at 1.
  EXPECT_EQ(blinks.shown, "3 at 3");
  EXPECT_THAT(view->told, testing::ElementsAre(-1));

  weapon.ReplaceLevel(3);  // beyond the table: counts, as the last one
  // Equal levels are enough to hurt: 20 x 0.5 = 10.
  Hit(0.5f);
  Frame();
  EXPECT_EQ(HealthOf(heap), 10);
}

TEST_F(DamageTest, WhatIsGoneNeitherHitsNorIsHit) {
  Hit(1);
  weapon.IsDestroyed(true);
  Frame();
  // Nothing has uid 77; such damage must end without effect instead of staying in the context.
  CreatePureDamage(damages, hero.Uid()->Value, core::Uid(77), 4, 0);
  Frame();
  EXPECT_EQ(HealthOf(heap), 20);
  EXPECT_TRUE(damages.GetEntities().empty());
}

}  // namespace
}  // namespace combat
