// Who stops beside work does it, whatever else lies about.
#include <gmock/gmock.h>
#include <random>

#include "combat/weapons/fuel.h"
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_strategy.h"
#include "config/design_text.h"
#include "config/weapons_base.h"
#include "economy/currency_service.h"
#include "engine/navigation.h"
#include "engine/random.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/person.h"

namespace {

using ecs::GameEntity;
using ecs::GameMatcher;
using engine::Quaternion;
using engine::Vector3;

// With all tools for what the yard is at first: dirty, and full of junk.
struct StopsTest : testing::Test {
  // Rooms are unlocked and blockages completed so that work all over the yard can be reached. The
  // player is a member and so already in the game when this body runs; the wait lets these changes
  // take effect.
  StopsTest() {
    engine::Random::Seed(FirstSeed());
    for (const auto& [tool, level] : {std::pair{"crowbar", 4}, {"jackhammer", 1}}) {
      combat::CreateWeapon(player.Contexts().Weapon(), config::IdNamed(tool), level,
                           player.Self().Uid()->Value);
    }
    for (GameEntity& room : All(GameMatcher::ConstructionPresent())) room.IsLocked(false);
    for (GameEntity& way : All(GameMatcher::BlockagePresent())) way.IsComplete(true);
    player.Wait(4);
  }

  ecs::Entities<GameEntity> All(const ecs::Matcher<GameEntity>& matcher) {
    return player.Contexts().Game().GetGroup(matcher).GetEntities();
  }
  // Goes in thousandths from 0 up to but not including the limit, so Below(4) - 2 lies between -2
  // and 1.996.
  float Below(float limit) { return limit * static_cast<float>(chance() % 1000) / 1000; }
  // False where nobody can stand.
  bool StopBeside(const GameEntity& work) {
    const Vector3 place =
        work.Transform()->Value->Position() + Vector3{Below(4) - 2, 0, Below(4) - 2};
    Vector3 ground;
    // Takes ground at most 0.6 from the random place. Without any the caller skips this try, and
    // it doesn't count as a stop.
    if (!engine::NavMesh::SamplePosition(place, 0.6f, engine::NavMesh::MaskOf(0), ground)) {
      return false;
    }
    player.Self().NavMeshAgent()->Value->Warp(ground);
    // He walks some way in a random direction for 0.1 to 1.1 seconds, so that he comes to a stop
    // as in play and not just where he was put.
    player.Steer(Quaternion::Euler(0, Below(360), 0) * Vector3::Forward());
    player.Wait(0.1f + Below(1));
    player.StopSteering();
    return true;
  }
  // Changing tools takes a moment, and so does the end of an earlier blow.
  bool GoesToWork() {
    // Gives him three seconds at most: one at once, then twenty looks a tenth apart.
    player.Wait(1);
    for (int i = 0; i < 20 && !player.IsStriking(); ++i) player.Wait(0.1f);
    return player.IsStriking();
  }
  // The tools for what lies around him.
  std::string FindUseful() {
    // Turns him through 72 headings, five degrees apart, and asks each tool's strategy for targets
    // at each. Tools without fuel are left out, as he can't be blamed for not using them. His
    // facing is put back at the end, since only the question is meant to turn him.
    std::string useful;
    GameEntity& self = player.Self();
    engine::Transform& transform = *self.Transform()->Value;
    const Quaternion facing = transform.Rotation();
    std::vector<combat::TargetInfo> targets;
    for (ecs::WeaponEntity& tool :
         GetEntitiesWithOwner(player.Contexts().Weapon(), self.Uid()->Value)) {
      if (!combat::HasFuel(self, tool, player.Get<economy::ICurrencyService>())) continue;
      // Cleared once for each tool and not for each heading, so one target in any direction makes
      // the tool useful.
      targets.clear();
      for (float yaw = 0; yaw < 360; yaw += 5) {
        transform.Rotation(Quaternion::Euler(0, yaw, 0));
        player.Get<combat::IWeaponService>()
            .GetStrategy(tool.Info()->Value->strategy)
            .FindTargets(self, tool, targets);
      }
      if (!targets.empty()) useful += " " + config::NameOfId(tool.WeaponId()->Value);
    }
    transform.Rotation(facing);
    return useful;
  }

  const TemporaryFolder folder;
  Person player{folder.path};
  std::mt19937 chance{FirstSeed()};
};

TEST_F(StopsTest, BesideWorkNobodyStandsIdle) {
  const foundation::GlobalId fuel = config::IdNamed("food");
  int stops = 0;
  for (const auto& matcher :
       {GameMatcher::DirtyConstructionPartPresent(), GameMatcher::OutsideGarbagePresent()}) {
    for (int i = 0; i < 150; ++i) {
      // The first half of each round is played with the fuel he has, the second with 1000 more, so
      // tools that need it are tried both ways.
      if (i == 75) player.Get<economy::ICurrencyService>().PlayerAdd({fuel, 1000});
      // Asked for anew each time, because his blows change what work is left.
      const auto work = All(GameMatcher::AllOf(matcher, GameMatcher::Transform()));
      ASSERT_GT(work.size(), 0u);
      if (!StopBeside(work[chance() % work.size()])) continue;
      ++stops;
      if (GoesToWork()) continue;
      // Standing idle is only right when no tool would find a target from here, whichever way he
      // faced.
      EXPECT_EQ(FindUseful(), "") << player.Place().ToString();
    }
  }
  // Of 300 tries more than half must find ground, or the test would pass without having tested
  // much.
  EXPECT_GT(stops, 150);
}

}  // namespace
