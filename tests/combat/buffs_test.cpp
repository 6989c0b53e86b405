/*
 * Follows buffs from creation, through their effect on the hero's numbers, to their end by time,
 * by command or with their owner, and also through a save and in their visual effects. A buff is
 * an entity of its own that names its owner by uid. Creating one changes no number yet: Frame runs
 * the systems in order, and the tests then read the result with Of. The fixture adds the config
 * rows that the buffs are made from.
 */
#include "combat/buffs/buff_service.h"
#include "combat/buffs/buff_systems.h"
#include "combat/buffs/buff_visuals.h"
#include "config/buff_type.h"
#include "config/buff_visual_data.h"
#include "config/buffs_base.h"
#include "media/effects/vfx_object.h"
#include "persistence/dao/app_version_service.h"
#include "persistence/states/location_state_access.h"
#include "persistence/states/location_state_vo.h"
#include "runtime/contexts/buff_systems.h"
#include "tests/combat/combat_fixture.h"
#include "world/vfx_container_view.h"
#include "world/vfx_service.h"

namespace combat {
namespace {

// STRONG adds 20% damage for a second and may be held several times. HEAVY takes 25% of the move
// speed with no time limit. BUSY adds 50% countdown speed for a second. The last two are unique.
constexpr foundation::GlobalId STRONG = 1, HEAVY = 2, BUSY = 3;

struct BuffsTest : CombatTest {
  BuffsTest() {
    Configure(STRONG, config::EBuffType::IncreaseDamage, false, 1, R"({"damagePercent": 0.2})");
    Configure(HEAVY, config::EBuffType::MoveSpeedSlowdown, true, 0, R"({"percents": 0.25})");
    Configure(BUSY, config::EBuffType::SpeedUpProduce, true, 1, R"({"percents": 0.5})");
    Add(NumbersOf(hero), EAttributeType::MoveSpeed, 4);
    Add(NumbersOf(hero), EAttributeType::CountdownSpeed, 1);
  }
  // A duration of 0 makes the buff permanent. The variables are JSON text whose keys depend on the
  // type.
  void Configure(foundation::GlobalId id, config::EBuffType type, bool isUnique, float duration,
                 const char* variables) {
    auto buff = std::make_shared<config::BuffVo>();
    buff->type = type, buff->isUnique = isUnique, buff->durationS = duration;
    buff->variables = variables;
    buffsBase.Data.buffs.Add(id, buff);
  }
  // Buffs are applied before the countdown, so a new one already loses the time of its first
  // frame: after Frame(0.7f) a buff of one second has 0.3 left.
  void Frame(float seconds = 0.1f) {
    time.delta = seconds;
    removeCommand.Update(), apply.Update(), countdown.Update(), destroy.Update(), remove.Update();
    cleanup.Cleanup();
  }
  // The value with all buffs in force counted in.
  float Of(EAttributeType type) { return GetFinal(NumbersOf(hero), type); }

  ecs::GameEntity& hero = Thing({});
  core::Uid heroUid = hero.Uid()->Value;
  ecs::BuffContext& buffs = contexts.Buff();
  config::BuffsBase buffsBase{appConfig};
  core::GameCommandBuffer commands;
  BuffService service{buffs, buffsBase};
  RemoveBuffCommandSystem removeCommand{commands, service};
  ApplyBuffSystem apply{buffs, game, attributes, buffsBase, service};
  DurationCountdownSystem countdown{buffs, time};
  DestroyBuffSystem destroy{buffs};
  RemoveBuffSystem remove{buffs, attributes, buffsBase};
  ecs::BuffCleanupSystems cleanup{buffs};
};

TEST_F(BuffsTest, AddUpAndEndWithTheirTime) {
  // Id 99 has no row, so nothing is created.
  EXPECT_FALSE(service.Create(heroUid, 99));
  EXPECT_TRUE(service.Create(heroUid, STRONG));
  EXPECT_TRUE(service.Create(heroUid, STRONG));
  EXPECT_FALSE(service.Has(hero, STRONG));  // from the next frame on
  Frame();
  EXPECT_TRUE(service.Has(hero, STRONG));
  EXPECT_FALSE(service.Has(Thing({}), STRONG));
  // Percentages add up: 1 + 0.2 + 0.2 = 1.4, where multiplying them would give 1.44.
  EXPECT_FLOAT_EQ(Of(EAttributeType::Damage), 1.4f);
  // Both had 0.9 seconds left after the first frame, so they end together.
  Frame(1);
  EXPECT_FLOAT_EQ(Of(EAttributeType::Damage), 1);
  EXPECT_EQ(buffs.GetEntities().size(), 0);
}

TEST_F(BuffsTest, PermanentOnesLastUntilRemoved) {
  service.Create(heroUid, HEAVY);
  service.Remove(heroUid, HEAVY);  // not in force yet
  // A long frame shows that time doesn't end this buff: the speed stays at 4 * 0.75 = 3.
  Frame(1000);
  EXPECT_FLOAT_EQ(Of(EAttributeType::MoveSpeed), 3);
  core::CreateRemoveBuff(commands, heroUid, HEAVY);
  // The hero has no such buff; asking for its removal must not disturb that of HEAVY.
  core::CreateRemoveBuff(commands, heroUid, STRONG);
  Frame();
  EXPECT_FLOAT_EQ(Of(EAttributeType::MoveSpeed), 4);
}

// The first 0.8 seconds leave 0.2. Creating the buff again sets it back to 1 instead of adding a
// second one, so another 0.8 leaves 0.2 once more, and the last 0.3 ends it.
TEST_F(BuffsTest, UniqueOnesStartAnew) {
  service.Create(heroUid, BUSY);
  Frame(0.8f);
  service.Create(heroUid, BUSY);
  Frame(0.8f);
  EXPECT_FLOAT_EQ(Of(EAttributeType::CountdownSpeed), 1.5f);
  EXPECT_EQ(buffs.GetEntities().size(), 1);
  Frame(0.3f);
  EXPECT_FLOAT_EQ(Of(EAttributeType::CountdownSpeed), 1);
}

TEST_F(BuffsTest, ASaveKeepsTheTimeThatIsLeft) {
  const persistence::AppVersionService version;
  persistence::LocationStateAccess access(game, contexts.Wallet(), contexts.Craft(),
                                          contexts.Action(), contexts.Mission(),
                                          contexts.Location(), attributes, buffs, version);
  service.TryCreate(heroUid, STRONG)->AddUid(core::Uid(100));
  service.TryCreate(heroUid, HEAVY)->AddUid(core::Uid(101));
  Frame(0.7f);
  persistence::LocationStateVo record;
  access.Write(record);
  // Clears the buffs that are in force, so that whatever is found after Read comes from the
  // record.
  for (ecs::BuffEntity& buff : buffs.GetEntities()) buff.IsDestroyed(true);
  Frame();
  EXPECT_FLOAT_EQ(Of(EAttributeType::Damage), 1);

  access.Read({.Buffs = record.Buffs});
  EXPECT_TRUE(service.Find(heroUid, STRONG));
  // The save was made with 0.3 seconds left: this frame leaves 0.1, and the one after it ends the
  // buff.
  Frame(0.2f);
  EXPECT_FLOAT_EQ(Of(EAttributeType::Damage), 1.2f);
  EXPECT_FLOAT_EQ(Of(EAttributeType::MoveSpeed), 4) << "whoever slows him down does it again";
  Frame(0.2f);
  EXPECT_FLOAT_EQ(Of(EAttributeType::Damage), 1);
}

// The frame is longer than the 0.5 seconds left, yet the buff is neither ended nor counted down.
TEST_F(BuffsTest, ASavedOneWaitsWhileTheTablesLackIt) {
  ecs::BuffEntity& saved = buffs.CreateEntity();
  saved.AddOwner(heroUid);
  saved.AddDurationCountdown(0.5f);
  saved.IsLoaded(true);
  saved.AddBuffId(99);
  Frame(1);
  // Stops the test if the entity is gone, since the next line reads from it.
  ASSERT_EQ(buffs.GetEntities().size(), 1);
  EXPECT_EQ(saved.DurationCountdown()->Seconds, 0.5f);
}

TEST_F(BuffsTest, EffectsLastAsLongAsTheBuff) {
  // Gives the same two effects for any id; the system under test asks for nothing else.
  struct Visuals : config::IBuffsBase {
    std::shared_ptr<const config::BuffVo> Get(foundation::GlobalId) const override { return {}; }
    std::shared_ptr<const config::BuffVisualData> GetVisual(foundation::GlobalId) const override {
      auto visual = std::make_shared<config::BuffVisualData>();
      visual->vfxInfos = {{"glow"}, {"flash"}};
      return visual;
    }
  } visuals;
  struct Effects : world::IVfxService {
    media::VfxObject* CreateVfx(std::string_view name) override {
      auto& effect = engine::NewObject(std::string(name)).AddComponent<media::VfxObject>();
      // An effect that ends by its own time need not be stopped, so "flash" must not appear among
      // the stopped ones.
      effect.killByTime = name == "flash";
      // Appending the names shows both which effects were stopped and how often.
      effect.stop.Bind([this, name = std::string(name)] { stopped += name; });
      effect.SetDespawn([](media::VfxObject&) {});
      effect.OnSpawned();
      effect.Play();
      return &effect;
    }
    std::string stopped;
  } effects;
  CreateVfxBuffSystem create{buffs, game, visuals, effects};
  RemoveVfxBuffSystem end{buffs};
  hero.IsPlayer(true);
  auto& place = engine::NewObject("Hero").AddComponent<world::VfxContainerView>();
  // The effects are hung under the hero's own object, which is why its children can be counted
  // below.
  place.root = place.Transform();
  hero.AddVfxContainer(place);

  service.Create(heroUid, HEAVY);
  Frame();
  create.Update();
  EXPECT_EQ(place.Owner().ChildCount(), 2);
  ClearVfx(buffs);
  EXPECT_EQ(effects.stopped, "glow") << "the other one ends by itself";
  // The buff outlived ClearVfx, so its effects are made again, and removing it stops a second
  // "glow".
  create.Update();
  service.Remove(heroUid, HEAVY);
  end.Update();
  EXPECT_EQ(effects.stopped, "glowglow");
}

// Nobody has uid 999, and that buff comes first in line, so the hero's 1.2 shows that the systems
// went on past it.
TEST_F(BuffsTest, OneWithoutOwnerDoesNotStopTheNext) {
  service.Create(core::Uid(999), STRONG);
  service.Create(heroUid, STRONG);
  Frame();
  EXPECT_FLOAT_EQ(Of(EAttributeType::Damage), 1.2f);
  // The buff runs out after the numbers it changed are gone; it must still be removed, and so must
  // the one without an owner.
  NumbersOf(hero).IsDestroyed(true);
  Frame(1);
  EXPECT_EQ(buffs.GetEntities().size(), 0);
}

}  // namespace
}  // namespace combat
