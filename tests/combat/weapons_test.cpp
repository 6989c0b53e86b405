/*
 * Plays whole frames of the weapon systems and checks which tool the hero takes up, when its blows
 * land and what is left when it is put away or replaced. The fixture writes the visuals, fills the
 * weapon table, gives the hero a hand and registers the systems in the order in which they depend
 * on each other. Tests then give tools, lay out heaps and call Play, which runs systems and engine
 * together. A tool chosen for a target is equipped, attacks through the strategy of its level and
 * makes damage entities, which the damage systems turn into lost health. Buffs, wallet and
 * shortage window are simple recorders.
 */
#include "combat/buffs/buff_service.h"
#include "combat/damage/damage_systems.h"
#include "combat/player_views.h"
#include "combat/weapons/hit_strategies.h"
#include "combat/weapons/turn_to_work.h"
#include "combat/weapons/upgrade_pointer.h"
#include "combat/weapons/wave_strategies.h"
#include "combat/weapons/weapon_attack_systems.h"
#include "combat/weapons/weapon_equip_systems.h"
#include "combat/weapons/weapon_model_view.h"
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_setup_systems.h"
#include "combat/weapons/weapon_show_systems.h"
#include "combat/weapons/weapon_upgrade_service.h"
#include "config/aim_type.h"
#include "config/construction_type.h"
#include "config/target_group.h"
#include "config/weapon_strategy.h"
#include "economy/currency_service.h"
#include "engine/template.h"
#include "runtime/contexts/damage_systems.h"
#include "runtime/contexts/marker_systems.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/weapon_systems.h"
#include "runtime/di/container_builder.h"
#include "tests/combat/combat_fixture.h"
#include "world/characters/limbs_view.h"

namespace combat {
namespace {

using config::EWeaponStrategy;
using ecs::GameEntity;
using ecs::WeaponEntity;
using engine::Vector3;

// Weapon ids in the table; Give also derives the uid of a tool from them.
constexpr int Bar = 1, Drill = 2, Blower = 3, Broom = 4;
constexpr int Grain = 50;

struct Model : engine::Component, IWeaponModelView {
  foundation::GlobalId WeaponId() const override { return id; }
  void WeaponId(foundation::GlobalId value) override { id = value; }
  void Show() override { shown = true; }
  void Hide() override { shown = false; }
  // Keeps the moments of the last call in seconds, as they arrive after scaling by the hit
  // duration.
  void InvokeAttackVfx(float show, float hide) override { vfx = {show, hide}; }
  foundation::GlobalId id;
  bool shown = false;
  engine::Vector2 vfx;
};

// Counts the buffs given less those removed, so 0 means that each one was taken back. TryCreate
// returns null although it counts, so users of it must do without the entity.
struct Buffs : IBuffService {
  ecs::BuffEntity* TryCreate(core::Uid, foundation::GlobalId id) override {
    return ++count, last = id, nullptr;
  }
  ecs::BuffEntity* Find(core::Uid, foundation::GlobalId) override { return nullptr; }
  void Remove(core::Uid, foundation::GlobalId) override { --count; }
  // Answers from the count alone, whoever and whatever is asked about.
  bool Has(const GameEntity&, foundation::GlobalId) override { return count > 0; }
  int count = 0;
  foundation::GlobalId last;
};

struct Shortage : INotEnoughCurrencyView {
  void OpenNotEnoughCurrency(core::Uid, foundation::GlobalId id) override { told = id; }
  foundation::GlobalId told;
};

// One purse of grains for everyone: Get and Sub ignore owner and currency id, and the other
// questions are answered with no or nothing.
struct Wallets : economy::ICurrencyService {
  int64_t PlayerGet(foundation::GlobalId) override { return 0; }
  bool PlayerHas(const config::CurrencyAmount&) override { return false; }
  bool PlayerAdd(const config::CurrencyAmount&, economy::ECurrencySource,
                 const economy::OperationVars&, economy::EOperationFlag) override {
    return false;
  }
  bool PlayerSub(const config::CurrencyAmount&) override { return false; }
  // There is no wallet to refer to, so a call ends the test with an exception instead of a
  // dangling reference.
  ecs::WalletEntity& GetOrCreateWallet(const GameEntity&) override { throw std::logic_error(""); }
  ecs::WalletEntity& GetOrCreateWallet(core::Uid, core::EEntityScopeType) override {
    throw std::logic_error("");
  }
  bool Has(core::Uid, const config::CurrencyAmount&) override { return false; }
  int64_t Get(core::Uid, foundation::GlobalId) override { return grains; }
  bool Add(core::Uid, const config::CurrencyAmount&, economy::ECurrencySource,
           const economy::OperationVars&, economy::EOperationFlag) override {
    return false;
  }
  bool Sub(core::Uid, const config::CurrencyAmount& amount, economy::ECurrencySource,
           economy::EOperationFlag) override {
    // Takes the amount without looking at the balance and reports success. A caller that did not
    // ask Get first would show up as a negative number.
    return grains -= amount.value, true;
  }
  bool Move(core::Uid, core::Uid, const config::CurrencyAmount&, economy::ECurrencySource,
            economy::EOperationFlag) override {
    return false;
  }
  void SetCurrencyUiTransform(foundation::GlobalId, engine::RectTransform&) override {}
  engine::RectTransform* GetCurrencyUiTransform(foundation::GlobalId) override { return nullptr; }
  int64_t grains = 2;
};

struct WeaponsTest : CombatTest {
  // Content has to be in place before the first frame, because InitializeWeaponSystem reads the
  // table and the visuals when it meets a new tool.
  WeaponsTest() {
    // The name is the one that the visuals below give as their model; equipping creates the model
    // through it.
    engine::RegisterTemplate(
        "TestTool", []() -> Model& { return engine::NewObject("TestTool").AddComponent<Model>(); });
    // The vfx delays are shares of a hit, not seconds: for a hit of 0.2 s, 0.25 and 0.75 become
    // 0.05 s and 0.15 s.
    const std::string model = R"("equipDuration": 0.1, "unequipDuration": 0.1,
        "unequipInactiveDelay": 0.2,
        "models": [{"limbType": 1, "model": "TestTool", "attackVfxDelay": [0.25, 0.75]}])";
    // Two hits make a combo, so tests can tell the first blow (0.4 s) from the second (0.2 s).
    WriteVisual("Bar", "{" + model + R"(, "comboAttacks": [{"weight": 1, "hits": [
        {"duration": 0.4, "range": [0.45, 1]}, {"duration": 0.2}]}]})");
    // The range covers the whole hit, so the blow moves over the area from its first moment to its
    // last; isAttackStanding keeps the drill still while its holder walks.
    WriteVisual("Drill", "{" + model + R"(, "isAttackStanding": true, "comboAttacks": [
        {"weight": 1, "hits": [{"duration": 0.4, "range": [0, 1]}]}]})");
    // Has no comboAttacks at all, for the test of wrong content.
    WriteVisual("Broken", "{" + model + "}");

    AddTool(Bar, "Bar", EWeaponStrategy::Melee, config::ETargetGroup::Garbage, 8);
    AddTool(Drill, "Drill", EWeaponStrategy::Jackhammer, config::ETargetGroup::ConcreteGarbage, 9);
    AddTool(Blower, "Bar", EWeaponStrategy::KillByTimeNearest, config::ETargetGroup::GarbageClean,
            0);
    AddTool(Broom, "Bar", EWeaponStrategy::CleanFloor, config::ETargetGroup::None, 0);
    // All tools share this aim: the half circle before the hero, up to 4 away. A heap at z = 3 is
    // in reach, one at z = -3 is behind him and is not.
    weaponsBase.Data.aimById.Add(
        1, {config::EAimType::FrontSectorRadius, 0,
            R"({"distance": 0, "radiusMin": 0, "radiusMax": 4, "angle": 180})"});

    // Zero velocity counts as standing. Tests that need a walking hero replace it.
    hero.AddVelocity({});
    hero.IsCharacterPresent(true);
    auto& limbs = hand.AddComponent<world::LimbsView>();
    // Models are attached below this root, which is why Held searches the children of the hand.
    limbs.root = hand.Transform();
    hero.AddLimbs(limbs);

    // The fold over the comma runs from left to right, so the systems are added, and later run, in
    // the order of the arguments.
    const auto add = [&](auto&&... made) { (systems.Add(std::move(made)), ...); };
    // Keep the order. Setup comes first, so that a new tool is complete for the systems after it.
    // Damage is applied ahead of the attack systems, so a blow they deal takes health in a later
    // frame at the earliest. Applied damage is destroyed near the end, and the cleanups stand last
    // because they remove marks that the systems above pass to one another.
    add(std::make_unique<InitializeWeaponSystem>(weapons, weaponsBase),
        std::make_unique<DamageCountdownSystem>(damages, time),
        std::make_unique<ApplyPureDamageSystem>(damages, attributes),
        std::make_unique<ApplyWeaponDamageSystem>(damages, attributes, weapons, game, weaponsBase),
        std::make_unique<DetectOwnerStandingWeaponSystem>(weapons, game),
        std::make_unique<FocusOnTargetWeaponSystem>(weapons, game),
        std::make_unique<RemoveFocusFromTargetWeaponSystem>(weapons, game),
        std::make_unique<AutoEquipWeaponSystem>(game, weapons, attributes, service, wallets, time),
        std::make_unique<TryEquipWeaponSystem>(weapons),
        std::make_unique<InactiveCountdownWeaponSystem>(weapons, game, &buffs, time),
        std::make_unique<EquipCountdownWeaponSystem>(weapons, &buffs, time),
        std::make_unique<UnequipCountdownWeaponSystem>(weapons, time),
        std::make_unique<EquippingWeaponSystem>(*container, weapons, game),
        std::make_unique<AddInactiveCountdownWeaponSystem>(weapons),
        std::make_unique<FindTargetsAttackWeaponSystem>(weapons, game, service),
        std::make_unique<AddAttackingTargetsWeaponSystem>(weapons, game, service),
        std::make_unique<RemoveAttackingNoTargetsWeaponSystem>(weapons),
        std::make_unique<TryBeginAttackCycleWeaponSystem>(game, attributes, weapons, service),
        std::make_unique<BeginAttackCycleWeaponSystem>(weapons, game, attributes, service),
        std::make_unique<PlayAttackCycleVfxWeaponSystem>(weapons, game),
        std::make_unique<ExecuteAttackCycleWeaponSystem>(weapons, game, service),
        std::make_unique<AttackCountdownWeaponSystem>(weapons, time),
        std::make_unique<EndAttackCycleWeaponSystem>(weapons, game, service),
        std::make_unique<EndAttackWeaponSystem>(weapons, game, service),
        std::make_unique<PlayAttackingAnimationWeaponSystem>(weapons, game),
        std::make_unique<DestroyAppliedDamageSystem>(damages),
        std::make_unique<DestroyWeaponSystem>(game, weapons),
        std::make_unique<ecs::WeaponCleanupSystems>(weapons),
        std::make_unique<ecs::DamageCleanupSystems>(damages));
    // The usual frame; Play takes its steps from here, so a test may change it midway.
    time.delta = 0.05f;
  }

  // Puts the same values in as level 1 and level 2. An upgraded tool thus differs by its level
  // alone, and a changed result cannot come from other numbers.
  void AddTool(int id, const std::string& visual, EWeaponStrategy strategy,
               config::ETargetGroup group, float dps) {
    config::WeaponLevelVo level{.visualId = visual,
                                .strategy = strategy,
                                .aimId = 1,
                                .dps = dps,
                                .equippedBuffId = 7,
                                .targetGroups = {group}};
    // A drill hit costs 2 grains and the purse starts with 2, so there is fuel for exactly one.
    if (id == Drill) level.consumedCurrency = {Grain, 2};
    weaponsBase.Data.weaponById.Add(id, {"", {{level, level}}});
  }
  // The uid follows from the id: Bar gets 1001. Giving the same tool twice would therefore yield
  // two entities with one uid.
  WeaponEntity& Give(int id) {
    WeaponEntity& weapon = CreateWeapon(weapons, id, 1, hero.Uid()->Value);
    weapon.AddUid(core::Uid(static_cast<uint32_t>(1000 + id)));
    return weapon;
  }
  GameEntity& Heap(Vector3 position, config::ETargetGroup group) {
    GameEntity& heap = Thing(position, 10);
    heap.AddTargetGroup(group);
    return heap;
  }
  // Runs whole frames until the time is used up: 0.1 s at 0.05 s a frame makes two. The small
  // margin keeps a rounding error in the sum from adding another frame. The engine steps after the
  // systems, by the same delta.
  void Play(float seconds) {
    for (float played = 0; played < seconds - 0.001f; played += time.delta) {
      systems.Update(), systems.LateUpdate(), systems.Cleanup();
      app.Step(time.delta);
    }
  }
  // Null when the hand is empty.
  Model* Held() { return hand.GetComponentInChildren<Model>(); }

  // Declared first, so the hero has uid 1. Members are destroyed in reverse order, so the systems
  // at the end go before the strategies, service and recorders that they refer to.
  GameEntity& hero = Thing({});
  engine::SceneObject& hand = engine::NewObject("Hand");
  std::shared_ptr<di::Container> container = di::ContainerBuilder().Build();
  Buffs buffs;
  MeleeWeaponStrategy melee{game, damages, attributes, aims};
  KillByTimeNearestWeaponStrategy drain{game, damages, attributes, aims, time};
  CleanFloorWeaponStrategy cleanFloor{aims, game};
  Wallets wallets;
  Shortage shortage;
  JackhammerWeaponStrategy jackhammer{game, damages, attributes, aims, wallets, &shortage};
  // InstallWall is not among these strategies, which the test of wrong content relies on.
  WeaponService service{weapons, {&melee, &drain, &cleanFloor, &jackhammer}};
  ecs::Systems systems;
};

TEST_F(WeaponsTest, TheToolForWhatLiesAheadComesIntoTheHandAndGoesWithItsWork) {
  WeaponEntity& bar = Give(Bar);
  WeaponEntity& blower = Give(Blower);
  // Each heap suits one of the two tools, and the crate is the nearer one, so the bar must win.
  GameEntity& crate = Heap({0, 0, 2}, config::ETargetGroup::Garbage);
  GameEntity& leaves = Heap({0, 0, 3}, config::ETargetGroup::GarbageClean);
  Play(0.1f);
  EXPECT_TRUE(bar.IsEquipped() && !blower.IsEquipped());
  ASSERT_TRUE(Held());
  EXPECT_TRUE(Held()->shown);
  // The tool is in the hand by now, but its buff has not come yet; it is there once the attack
  // runs.
  EXPECT_EQ(buffs.count, 0);
  Play(0.2f);
  EXPECT_TRUE(bar.IsAttacking());
  EXPECT_EQ(buffs.count, 1);

  crate.IsDead(true);
  // One second covers the change of tools: 0.2 s inactive, 0.1 s to put the bar away and 0.1 s to
  // take the blower.
  Play(1);
  EXPECT_TRUE(blower.IsEquipped() && !bar.IsEquipped());
  EXPECT_EQ(Held()->id, foundation::GlobalId(Blower));

  leaves.IsDead(true);
  Play(1.5f);
  EXPECT_FALSE(GetEquippedWeapon(weapons, hero.Uid()->Value));
  EXPECT_FALSE(Held());
  // The count is back at 0, so both tools have returned their buffs.
  EXPECT_EQ(buffs.count, 0);
}

TEST_F(WeaponsTest, WorkIsNotLeftForWhatTheToolIsTooWeakFor) {
  WeaponEntity& bar = Give(Bar);
  WeaponEntity& blower = Give(Blower);
  // The near heap needs level 2 and the bar has 1, so the blower is taken for the leaves although
  // they lie farther away.
  NumbersOf(Heap({0, 0, 1}, config::ETargetGroup::Garbage)).ReplaceWeaponLevel(2);
  GameEntity& leaves = Heap({0, 0, 3}, config::ETargetGroup::GarbageClean);
  Play(0.2f);
  EXPECT_TRUE(blower.IsEquipped() && !bar.IsEquipped());
  // He may try it when there is nothing else.
  leaves.IsDead(true);
  Play(1);
  EXPECT_TRUE(bar.IsEquipped());
}

TEST_F(WeaponsTest, WorkIsNotLeftForWhatThereIsNoFuelFor) {
  WeaponEntity& bar = Give(Bar);
  WeaponEntity& drill = Give(Drill);
  // One grain does not pay for a hit of 2. The near block is passed over for the garbage behind
  // it, which the bar works on without fuel.
  wallets.grains = 1;
  Heap({0, 0, 1}, config::ETargetGroup::ConcreteGarbage);
  Heap({0, 0, 3}, config::ETargetGroup::Garbage);
  Play(0.2f);
  EXPECT_TRUE(bar.IsEquipped() && !drill.IsEquipped());
}

TEST_F(WeaponsTest, WorkComesBeforeWhatAPlaceHandsOut) {
  WeaponEntity& bar = Give(Bar);
  WeaponEntity& broom = Give(Broom);
  // Sets the request again before every single frame, as a place would while the hero stands on
  // it. It competes with the heaps each time, not just once.
  const auto stand = [&](float seconds) {
    for (float stood = 0; stood < seconds; stood += time.delta) {
      broom.IsTryEquip(true);
      Play(time.delta);
    }
  };
  stand(0.5f);
  EXPECT_TRUE(broom.IsEquipped());
  // The request for the broom goes on, yet the crate must bring the bar out and keep it working.
  GameEntity& crate = Heap({0, 0, 2}, config::ETargetGroup::Garbage);
  stand(0.5f);
  EXPECT_TRUE(bar.IsAttacking());
  crate.IsDead(true);
  stand(1);
  EXPECT_TRUE(broom.IsEquipped());
}

TEST_F(WeaponsTest, WhatTheToolCanBreakComesFirst) {
  Give(Bar);
  GameEntity& closet = Heap({0, 0, 0.8f}, config::ETargetGroup::Garbage);
  NumbersOf(closet).ReplaceWeaponLevel(2);
  GameEntity& crate = Heap({0, 0, 1.2f}, config::ETargetGroup::Garbage);
  // Long enough to have the bar in the hand, as the next lines dereference the equipped tool.
  Play(0.2f);
  std::vector<TargetInfo> targets;
  // Asks the strategy directly. The closet is nearer but needs level 2; with a breakable crate in
  // reach, the crate alone may be returned.
  melee.FindTargets(hero, *GetEquippedWeapon(weapons, hero.Uid()->Value), targets);
  ASSERT_EQ(targets.size(), 1u);
  EXPECT_EQ(targets[0].Uid, crate.Uid()->Value);
}

TEST_F(WeaponsTest, WhoStandsBesideHisWorkTurnsToIt) {
  hero.IsPlayer(true);
  Give(Bar);
  Give(Drill);
  // A single frame lets the new tools be initialized. Later only the system under test runs, so
  // nothing else moves or turns the hero.
  Play(0.05f);
  ecs::MissionContext& missions = contexts.Mission();
  TurnToWorkSystem turn{game, attributes, missions, weapons, service, wallets, time};
  // Each update now lasts a full interval, so every look gets a fresh decision.
  time.delta = TurnToWorkSystem::INTERVAL;
  // Clears the old direction first, so an answer can come from this update alone. The zero vector
  // stands for no turn.
  const auto look = [&] {
    if (hero.HasLookDirection()) hero.RemoveLookDirection();
    turn.Update();
    return hero.HasLookDirection() ? hero.LookDirection()->Value : Vector3();
  };
  GameEntity& crate = Heap({0, 0, -3}, config::ETargetGroup::Garbage);
  ecs::MissionEntity& mission = missions.CreateEntity();
  mission.IsCurrent(true);
  mission.AddIndex(0);
  EXPECT_EQ(look(), Vector3()) << "nobody has steered him yet";
  mission.ReplaceIndex(5);
  EXPECT_LT(look().z, -0.9f) << "he has come back";
  // From here the index stays at 0, and he turns later all the same, so the index alone does not
  // hold him back.
  mission.ReplaceIndex(0);
  hero.Velocity()->Value = {1, 0, 0};
  EXPECT_EQ(look(), Vector3());
  hero.Velocity()->Value = {};
  // About 2 away against 3 for the crate, and just far enough back to be outside the half circle
  // ahead.
  GameEntity& road = Heap({-2, 0, -0.1f}, config::ETargetGroup::ConcreteGarbage);
  EXPECT_LT(look().x, -0.9f) << "the nearest";
  // The system asks for a direction and leaves the turning to others: the transform has not moved.
  EXPECT_EQ(hero.Transform()->Value->Rotation(), engine::Quaternion());
  wallets.grains = 1;
  EXPECT_LT(look().z, -0.9f) << "the drill wants two grains";
  NumbersOf(crate).ReplaceWeaponLevel(2);
  EXPECT_EQ(look(), Vector3()) << "the bar is too weak";
  NumbersOf(crate).ReplaceWeaponLevel(1);
  hero.Velocity()->Value = {1, 0, 0};
  EXPECT_EQ(look(), Vector3()) << "he goes where he is steered";
  hero.Velocity()->Value = {};
  road.IsDead(true);
  // Work within reach ahead is enough to stay, even though the crate behind him could be broken
  // again.
  Heap({0, 0, 3}, config::ETargetGroup::Garbage);
  EXPECT_EQ(look(), Vector3()) << "he has work ahead";
}

TEST_F(WeaponsTest, BlowsFallAtTheirMomentAndCombosGoOn) {
  WeaponEntity& bar = Give(Bar);
  GameEntity& crate = Heap({0, 0, 2}, config::ETargetGroup::Garbage);
  // Speed divides the duration: 0.4 s becomes 0.2 s here, and the second hit of 0.2 s becomes 0.1
  // s.
  SetBase(NumbersOf(hero), EAttributeType::AttackSpeed, 2);
  while (!bar.IsAttackCycle()) Play(0.05f);
  EXPECT_FLOAT_EQ(bar.HitDuration()->Seconds, 0.2f);
  EXPECT_EQ(Held()->vfx, (engine::Vector2{0.05f, 0.15f}));
  EXPECT_EQ(HealthOf(crate), 10);
  // The range of this hit starts at 0.45 x 0.2 = 0.09 s, and damage takes effect in a later frame
  // than the blow. Two frames on, the crate is still whole; the third shows the loss.
  Play(0.1f);
  EXPECT_EQ(HealthOf(crate), 10);
  Play(0.05f);
  // Faster hits do no less: 8 x 0.4.
  EXPECT_FLOAT_EQ(HealthOf(crate), 6.8f);
  while (bar.IsAttackCycle()) Play(0.05f);
  // The index moves on when a cycle ends, so the next cycle takes the shorter hit.
  EXPECT_EQ(bar.ComboHitIndex()->Value, 1);
  Play(0.05f);
  EXPECT_FLOAT_EQ(bar.HitDuration()->Seconds, 0.1f);
  crate.IsDead(true);
  Play(0.3f);
  EXPECT_FALSE(bar.IsAttacking());
  // With no target left the attack ends and the combo starts again from its first hit.
  EXPECT_EQ(bar.ComboHitIndex()->Value, 0);
}

TEST_F(WeaponsTest, DrainingTakesOneTargetAfterTheOther) {
  Give(Blower);
  // Made before the nearer one, so that the order of creation cannot pass for the order of
  // distance.
  GameEntity& far = Heap({0, 0, 3}, config::ETargetGroup::GarbageClean);
  GameEntity& near = Heap({0, 0, 1}, config::ETargetGroup::GarbageClean);
  while (HealthOf(near) > 0) Play(0.05f);
  EXPECT_EQ(HealthOf(far), 10);
  // Death is flagged by hand; then the far heap, untouched so far, must lose all of its health.
  near.IsDead(true);
  Play(0.6f);
  EXPECT_EQ(HealthOf(far), 0);
}

TEST_F(WeaponsTest, PartsAreCompletedFromNearToFarWithinAHit) {
  WeaponEntity& broom = Give(Broom);
  std::vector<GameEntity*> parts;
  // The distances are not sorted, so the result has to come from the aim and not from the order of
  // creation.
  for (const float distance : {3, 1, 2, 4}) {
    GameEntity& part = Thing({0, 0, distance});
    part.IsDirtyConstructionPartPresent(true);
    // The part at 2 is a wall. It lies amid the floor parts and must be left alone by a tool that
    // cleans floors.
    part.AddConstructionType(distance == 2 ? config::EConstructionType::Wall
                                           : config::EConstructionType::Floor);
    parts.push_back(&part);
  }
  // One sign for each part in the order made, so the places stand for the distances 3, 1, 2 and 4.
  const auto complete = [&] {
    std::string text;
    for (const GameEntity* part : parts) text += part->IsComplete() ? "x" : "-";
    return text;
  };
  while (!broom.IsAttackCycle()) Play(0.05f);
  EXPECT_EQ(complete(), "----");
  Play(0.05f);
  EXPECT_EQ(complete(), "-x--");
  // A long frame makes up for the waves that it skips.
  time.delta = 0.25f;
  Play(0.25f);
  EXPECT_EQ(complete(), "-x--");
  // Each call is now one long frame. This one completes the parts at 3 and 4 together; the last
  // lies right on the edge of the radius and still counts.
  Play(0.25f);
  EXPECT_EQ(complete(), "xx-x");
}

TEST_F(WeaponsTest, AReplacedToolLeavesNothingBehind) {
  WeaponEntity& bar = Give(Bar);
  Heap({0, 0, 2}, config::ETargetGroup::Garbage);
  Play(0.4f);
  EXPECT_EQ(buffs.count, 1);
  // Checked before any further frame runs: the old buff is returned and the old model hidden by
  // the call itself, not by a later system.
  WeaponEntity& next = ReplaceByLevel(bar, 2, weapons, game, &buffs);
  // The new tool comes without a uid, so the caller has to give it one.
  next.AddUid(core::Uid(5000));
  EXPECT_EQ(buffs.count, 0);
  EXPECT_FALSE(Held()->shown);
  Play(0.5f);
  EXPECT_TRUE(next.IsEquipped());
  // The hidden model of the old tool must be gone from the hand as well, not just out of sight.
  EXPECT_EQ(hand.GetComponentsInChildren<Model>().size(), 1u);
  EXPECT_EQ(buffs.count, 1);
}

TEST_F(WeaponsTest, ABetterToolGoesAtWhatTheOldOneBouncedOff) {
  WeaponEntity& bar = Give(Bar);
  GameEntity& scrap = Heap({0, 0, 2}, config::ETargetGroup::Garbage);
  NumbersOf(scrap).ReplaceWeaponLevel(2);
  // Nothing else is there, so the bar is tried although it is too weak, and the scrap gets its
  // mark.
  Play(2);
  ASSERT_TRUE(scrap.IsIgnoreWeapon());
  // The mark was set by a level 1 tool and must not keep the level 2 tool away from the same
  // scrap.
  ReplaceByLevel(bar, 2, weapons, game, &buffs).AddUid(core::Uid(5000));
  Play(1);
  EXPECT_LT(HealthOf(scrap), 10);
}

TEST_F(WeaponsTest, EmptyHandsCanBeGivenTheFirstTool) {
  hero.IsPlayer(true);
  WeaponEntity &first = Give(Bar), &second = Give(Blower);
  // Runs alone here, outside the list of the fixture, so the request that it sets is not used up
  // by another system.
  PlayerEquipExistedWeaponSystem system(game, weapons, time);
  time.delta = 0.2f;
  second.IsEquipped(true);
  system.Update();
  EXPECT_FALSE(first.IsTryEquip());
  second.IsEquipped(false);
  // Nobody holds a tool now: the request goes to one of the two, the one given first.
  system.Update();
  EXPECT_TRUE(first.IsTryEquip());
  EXPECT_FALSE(second.IsTryEquip());
}

TEST_F(WeaponsTest, AToolCanBeReplacedBetweenTwoBlows) {
  WeaponEntity& bar = Give(Bar);
  Heap({0, 0, 2}, config::ETargetGroup::Garbage);
  while (!bar.IsAttackCycle()) Play(0.05f);
  while (bar.IsAttackCycle()) Play(0.05f);
  // Hides the log of the fixture and starts empty, so errors are counted from the replacement on.
  // The bar has just finished a cycle and its next has not begun.
  const engine::LogCapture log;
  ReplaceByLevel(bar, 2, weapons, game, &buffs);
  Play(0.05f);
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(WeaponsTest, WrongContentIsNamedAndTheRestWorks) {
  // Three different faults: 10 has a visual without hits, 11 a strategy that the service lacks,
  // and 12 is not in the table at all.
  AddTool(10, "Broken", EWeaponStrategy::Melee, config::ETargetGroup::Garbage, 1);
  AddTool(11, "Bar", EWeaponStrategy::InstallWall, config::ETargetGroup::Garbage, 1);
  Give(10), Give(11), Give(12);
  GameEntity& leaves = Heap({0, 0, 1}, config::ETargetGroup::GarbageClean);
  Give(Blower);
  Play(1);
  EXPECT_EQ(log.Errors("[InitializeWeaponSystem] No weapon with id '12'"), 1);
  EXPECT_EQ(log.Errors("[InitializeWeaponSystem] Weapon '10' has no hits"), 1);
  // The number of these messages depends on how often the strategy is asked for, so one or more
  // will do.
  EXPECT_GT(log.Errors("[WeaponService] No weapon strategy 'InstallWall', use stub."), 0);
  // Four tools were given and three are still owned.
  EXPECT_EQ(GetEntitiesWithOwner(weapons, hero.Uid()->Value).size(), 3u);
  // The blower has done its work in the same frames in which the others failed.
  EXPECT_EQ(HealthOf(leaves), 0);
}

TEST_F(WeaponsTest, TheJackhammerBurnsFuelWhileItsHolderStands) {
  WeaponEntity& drill = Give(Drill);
  GameEntity& block = Heap({0, 0, 2}, config::ETargetGroup::ConcreteGarbage);
  // Walking: the drill may be taken in hand, but it must not start.
  hero.ReplaceVelocity({1, 0, 0});
  Play(0.5f);
  EXPECT_TRUE(drill.IsEquipped() && !drill.IsAttacking());
  hero.ReplaceVelocity({});
  while (!drill.IsAttackCycle()) Play(0.05f);
  // Half way through the area, so half way through the hit.
  Play(0.15f);
  EXPECT_EQ(HealthOf(block), 10);
  Play(0.1f);
  // One full hit: 10 - 9 x 0.4 = 6.4.
  EXPECT_FLOAT_EQ(HealthOf(block), 6.4f);
  Play(0.3f);
  // The block still has health, so the work ends for want of fuel: the single hit took both
  // grains, and the holder is told which currency he lacks.
  EXPECT_EQ(wallets.grains, 0);
  EXPECT_FALSE(drill.IsAttacking());
  EXPECT_EQ(shortage.told, foundation::GlobalId(Grain));
}

struct Upgrades : IWeaponUpgradeService {
  std::shared_ptr<engine::Sprite> GetWeaponIcon(const WeaponUpgradeInfo&) override { return {}; }
  GameEntity* GetUpgradeBuilding(foundation::GlobalId weaponId, int32_t) override {
    // Throws for a weapon that is not listed, so each tool used in the test needs its building
    // here.
    return buildings.at(weaponId);
  }
  bool HasUpgrade(const GameEntity&, WeaponUpgradeInfo&) override { return false; }
  void UpgradeWeapon(const GameEntity&, const WeaponUpgradeInfo&) override {}
  std::map<foundation::GlobalId, GameEntity*> buildings;
};

TEST_F(WeaponsTest, EachWeakToolIsShownForAWhileWhereItGetsBetter) {
  Upgrades upgrades;
  upgrades.buildings = {{Bar, &Thing({1, 0, 0})}, {Drill, &Thing({2, 0, 0})}};
  ecs::MarkerContext& markers = contexts.Marker();
  // Added after the systems of the fixture, and followed by the cleanup of the markers that it
  // makes.
  systems.Add(
      std::make_unique<PointAtUpgradeSystem>(damages, game, weapons, markers, upgrades, wallets));
  systems.Add(std::make_unique<ecs::MarkerCleanupSystems>(markers));
  // Makes the trace of an ignored hit directly, with nothing but the tool and the mark, so no heap
  // is needed.
  const auto hitInVain = [&](const WeaponEntity& tool) {
    ecs::DamageEntity& damage = damages.CreateEntity();
    damage.AddWeapon(tool.Uid()->Value);
    damage.IsIgnored(true);
  };
  // The x of each marked place tells the tools apart: 1 is where the bar gets better, 2 where the
  // drill does.
  const auto shown = [&] {
    std::vector<float> places;
    for (const ecs::MarkerEntity& marker :
         markers.GetGroup(ecs::MarkerMatcher::TargetTransform()).GetEntities()) {
      places.push_back(marker.TargetTransform()->Value->Position().x);
    }
    return places;
  };
  const WeaponEntity &bar = Give(Bar), &drill = Give(Drill);
  hitInVain(bar);
  Play(2);
  hitInVain(drill);
  hitInVain(bar);
  Play(1);
  EXPECT_THAT(shown(), testing::ElementsAre(1, 2));
  // By the clock of the test, the bar failed at 0 s and 2 s, the drill at 2 s and 3 s. At 3 s both
  // places are shown, at 6.5 s the one for the drill, and at 7.5 s neither.
  hitInVain(drill);
  Play(3.5f);
  EXPECT_THAT(shown(), testing::ElementsAre(2));
  Play(1);
  EXPECT_THAT(shown(), testing::IsEmpty());
}

}  // namespace
}  // namespace combat
