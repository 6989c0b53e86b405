/*
 * Checks that what the game's contexts hold survives being saved and loaded. A World bundles the
 * contexts with the two accesses, whose Write turns entities into a location and a general record
 * and whose Read makes entities of these. Most tests fill one World, pass its records to another
 * and compare the results, often as bytes. Further ones cover damaged files, uids, amounts that
 * end up in another wallet, and records or entities that can't be used. ExpectComesBack does the
 * round trip for a single access.
 */
#include "engine/log.h"
#include "persistence/dao/app_version_service.h"
#include "persistence/serializer/values.h"
#include "persistence/states/character_state_access.h"
#include "persistence/states/general_state_access.h"
#include "persistence/states/general_state_vo.h"
#include "persistence/states/location_state_access.h"
#include "persistence/states/location_state_vo.h"
#include "persistence/states/state_daos.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/buff_context.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/location_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/uid_generator.h"
#include "tests/persistence/temporary_data_folder.h"

namespace persistence {
namespace {

using core::Uid;
using foundation::GlobalId;

struct FixedVersion : IAppVersionService {
  persistence::Version Version() const override { return {2, 0, 1}; }
};

template <class T>
std::vector<uint8_t> BytesOf(const T& record) {
  ByteWriter writer;
  ToByte(record, writer);
  return writer.ToArray();
}

// One run of the game's contexts.
struct World {
  World() {
    // The indices are added before any test creates an entity, so none can be overlooked when
    // searching by uid or global id.
    AddEntityIndices(game);
    AddEntityIndices(wallets);
    AddEntityIndices(locations);
    AddEntityIndices(attributes);
  }

  ecs::GameEntity& Object(uint32_t uid, int64_t id) {
    ecs::GameEntity& object = game.CreateEntity();
    object.AddUid(Uid(uid));
    // An id of 0 stands for an object without a global id.
    if (id) object.AddPrimaryGlobalId(id);
    return object;
  }

  // The contexts and the version stand before the accesses because members are constructed in this
  // order and the accesses are given them.
  ecs::GameContext game;
  ecs::WalletContext wallets;
  ecs::CraftContext crafts;
  ecs::ActionContext actions;
  ecs::MissionContext missions;
  ecs::LocationContext locations;
  ecs::BlueprintContext blueprints;
  ecs::WeaponContext weapons;
  ecs::AttributeContext attributes;
  ecs::BuffContext buffs;
  FixedVersion version;
  LocationStateAccess location{game,      wallets,    crafts, actions, missions,
                               locations, attributes, buffs,  version};
  GeneralStateAccess general{game, wallets, locations, blueprints, weapons};
};

auto SetOf(std::initializer_list<GlobalId> ids) {
  return std::make_shared<foundation::OrderedSet<GlobalId>>(ids);
}

// Every member of both records differs from its default.
void Fill(World& world) {
  // The player's uid 1 is used again below as the owner of a wallet and of a weapon.
  ecs::GameEntity& player = world.Object(1, 0);
  player.IsPlayer(true);
  player.AddLevel(3);
  player.AddLevelUp(4);
  player.AddPosition({1, 2, 3});
  player.AddRotation({0, 1, 0, 0});

  world.Object(2, 102).IsBlockagePresent(true);
  ecs::GameEntity& opened = world.Object(3, 103);
  opened.IsBlockagePresent(true);
  opened.IsComplete(true);
  opened.IsDestroyed(true);  // still saved, or it would come back

  ecs::GameEntity& generator = world.Object(4, 104);
  generator.IsGeneratorPresent(true);
  generator.IsLocked(true);
  // A countdown of 0 is present and must not be confused with the lacking one of the next
  // generator.
  generator.AddCountdown(0);
  world.Object(5, 105).IsGeneratorPresent(true);
  ecs::GameEntity& goneGenerator = world.Object(6, 106);
  goneGenerator.IsGeneratorPresent(true);
  // Unlike the opened blockage, a destroyed generator is left out of the record.
  goneGenerator.IsDestroyed(true);

  ecs::GameEntity& construction = world.Object(7, 107);
  construction.IsConstructionPresent(true);
  construction.AddStageIndex(2);
  construction.AddStageProgress(0.5f);
  construction.IsClean(true);

  ecs::GameEntity& repairable = world.Object(8, 108);
  repairable.IsRepairablePresent(true);
  repairable.AddInteractableProgress(0.25f);

  ecs::GameEntity& factory = world.Object(9, 109);
  factory.IsFactoryPresent(true);
  factory.AddProgress(0.75f);

  world.Object(10, 110).IsStationPresent(true);

  ecs::GameEntity& slot = world.Object(11, 111);
  slot.IsDecorSlotPresent(true);
  slot.AddBlueprintId(211);
  slot.AddProgress(0.1f);
  slot.AddCountdown(12);
  slot.IsLocked(true);

  ecs::GameEntity& upgrade = world.Object(12, 112);
  upgrade.IsWeaponUpgradePresent(true);
  upgrade.AddCountdown(1.5f);

  ecs::GameEntity& garbage = world.Object(13, 0);
  garbage.IsOutsideGarbagePresent(true);
  garbage.AddIndex(0);
  garbage.IsWalkable(true);
  // The health lives in another context and is matched to the garbage by the uid 13 that both
  // have.
  ecs::AttributeEntity& attributes = world.attributes.CreateEntity();
  attributes.AddUid(Uid(13));
  attributes.AddHealth(2.5f);

  ecs::GameEntity& converter = world.Object(15, 116);
  converter.IsConverterPresent(true);
  converter.AddCount(3);
  converter.AddCountdown(4.5f);

  world.Object(14, 114).IsWeaponLootPresent(true);

  ecs::GameEntity& spot = world.Object(16, 0);
  spot.IsHireAssistantPresent(true);
  spot.AddUGuid({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11});
  spot.IsComplete(true);

  // One whose time is running, and one that whoever gave it gives again.
  for (const uint32_t uid : {17, 18}) {
    ecs::BuffEntity& buff = world.buffs.CreateEntity();
    buff.AddUid(Uid(uid));
    buff.AddOwner(Uid(9));
    buff.AddBuffId(601);
    if (uid == 17) buff.AddDurationCountdown(6.5f);
  }

  ecs::CraftEntity& order = world.crafts.CreateEntity();
  order.AddPrimaryGlobalId(115);
  order.AddProgress(0.2f);
  // The higher id comes first on purpose: the order of the set has to be kept, not sorted.
  world.crafts.CreateEntity().AddGlobalIdSet(SetOf({301, 300}));
  world.actions.CreateEntity().AddGlobalIdSet(SetOf({}));
  world.blueprints.CreateEntity().AddGlobalIdSet(SetOf({303}));

  ecs::MissionEntity& mission = world.missions.CreateEntity();
  // The highest uid of this world, on which LoadedUidsAreNotIssuedAgain relies.
  mission.AddUid(Uid(999));
  mission.AddIndex(5);
  mission.AddProgress(2);
  mission.IsTutorialComplete(true);
  mission.IsCurrent(true);

  // The last one's owner is gone, and so it isn't saved.
  for (const uint32_t owner : {1, 9, 30}) {
    ecs::WalletEntity& wallet = world.wallets.CreateEntity();
    wallet.AddUid(Uid(owner));
    // The empty currency is written to the record but is gone after reading. The ids are unsorted
    // to show that their order stays.
    wallet.AddCurrencies({{401, 5}, {402, 0}, {400, 7}});
    owner == 1 ? wallet.IsGeneralScope(true) : wallet.IsLocationScope(true);
  }

  ecs::LocationEntity& district = world.locations.CreateEntity();
  district.AddUid(Uid(20));
  district.AddName("Yard");
  district.AddLocationLevel(6);

  // Only the first weapon belongs to the player. The owner of the second is a blockage, and that
  // weapon isn't saved.
  for (const uint32_t owner : {1, 2}) {
    ecs::WeaponEntity& weapon = world.weapons.CreateEntity();
    weapon.AddUid(Uid(20 + owner));
    weapon.AddOwner(Uid(owner));
    weapon.AddLevel(7);
    weapon.AddWeaponId(501);
  }
}

class StateAccessTest : public testing::Test {
 protected:
  // The generator of uids belongs to the process and not to a World, so without this a test would
  // go on from the numbers of the one before.
  StateAccessTest() { core::UidGenerator::Init(); }

  TemporaryDataFolder folder;
  engine::LogCapture log;
};

TEST_F(StateAccessTest, AWorldComesBackFromItsRecords) {
  World before;
  Fill(before);
  LocationStateVo location;
  GeneralStateVo general;
  before.location.Write(location);
  before.general.Write(general);

  EXPECT_EQ(location.AppVersion, "2.0.1");
  EXPECT_EQ(location.Player.LevelUp, 4);
  ASSERT_EQ(location.Blockages.size(), 2u);
  EXPECT_TRUE(location.Blockages[1].Complete);
  ASSERT_EQ(location.Generators.size(), 2u);
  EXPECT_EQ(location.Generators[0].Countdown, 0.0f);
  EXPECT_FALSE(location.Generators[1].Countdown);
  EXPECT_EQ(location.Constructions.at(0).StageProgress, 0.5f);
  EXPECT_EQ(location.DecorSlots.at(0).BlueprintId, 211);
  // The slot in Fill is locked, yet the record says it is not, and the slot made from it isn't
  // locked either.
  EXPECT_FALSE(location.DecorSlots[0].Locked);
  EXPECT_EQ(location.OutsideGarbage.at(0).Index, 0);
  EXPECT_EQ(location.OutsideGarbage[0].Health, 2.5f);
  EXPECT_EQ(location.Converters.at(0).Countdown, 4.5f);
  // Of the two buffs only the one with a countdown is recorded.
  ASSERT_EQ(location.Buffs.size(), 1u);
  EXPECT_EQ(location.Buffs[0].DurationCountdown, 6.5f);
  EXPECT_EQ(location.HireAssistants.at(0).Uid, Uid(16));
  EXPECT_EQ(location.Crafted.GlobalIdSet, (std::vector<GlobalId>{301, 300}));
  EXPECT_EQ(location.Mission.Index, 5);
  // The wallet of the factory. The player's has the general scope and goes into the other record,
  // and the one of owner 30 into neither.
  ASSERT_EQ(location.Wallets.size(), 1u);
  EXPECT_EQ(location.Wallets[0].Uid, Uid(9));
  ASSERT_EQ(general.Wallets.size(), 1u);
  EXPECT_EQ(general.Wallets[0].CurrencyIds, (std::vector<int64_t>{401, 402, 400}));
  EXPECT_EQ(general.Wallets[0].CurrencyAmounts, (std::vector<int64_t>{5, 0, 7}));
  EXPECT_EQ(general.Districts.at(0).LocationName, "Yard");
  ASSERT_EQ(general.Weapons.size(), 1u);  // the player's
  EXPECT_EQ(general.Weapons[0].Uid, Uid(21));

  World after;
  after.location.Read(location);
  after.general.Read(general);
  EXPECT_EQ(log.Errors(), 0);
  ecs::GameEntity* player = after.game.PlayerEntity();
  ASSERT_TRUE(player);
  // Fill sets neither of these flags; reading the player does.
  EXPECT_TRUE(player->IsCharacterPresent() && player->IsLoaded());
  EXPECT_EQ(player->Level()->Value, 3);
  ecs::GameEntity* slot = GetEntityWithPrimaryGlobalId(after.game, 111);
  ASSERT_TRUE(slot);
  EXPECT_TRUE(slot->IsDecorSlotPresent());
  EXPECT_FALSE(slot->IsLocked());
  ecs::WalletEntity* wallet = GetEntityWithUid(after.wallets, Uid(1));
  ASSERT_TRUE(wallet && wallet->IsGeneralScope() && wallet->HasCurrenciesLimits());
  EXPECT_EQ(wallet->Currencies()->Value.Count(), 2);  // without the empty one
  EXPECT_TRUE(
      after.locations.GetGroup(ecs::LocationMatcher::Name()).GetSingleEntity()->IsGeneralScope());
  EXPECT_TRUE(after.missions.GetGroup(ecs::MissionMatcher::Current()).GetSingleEntity());

  // Neither the level nor the tables know any of it now. Other versions will.
  {
    LocationStateVo unknown;
    after.location.Write(unknown);
    unknown.Wallets = location.Wallets;  // lost its empty currency
    // Most entities lack the flag of their kind here, as no scene object has set it. What was read
    // must nevertheless be written again, byte for byte, or starting a version without these
    // objects would lose the progress.
    EXPECT_EQ(BytesOf(unknown), BytesOf(location));
    after.weapons.GetEntities()[0].Destroy();
    GeneralStateVo unarmed;
    after.general.Write(unarmed);
    // The entity of the weapon is destroyed, but the general access still writes the record it has
    // read.
    EXPECT_EQ(unarmed.Weapons.size(), 1u);
  }

  // The kinds that their scene objects would flag.
  for (const auto& [id, flag] : std::vector<std::pair<int64_t, void (ecs::GameEntity::*)(bool)>>{
           {102, &ecs::GameEntity::IsBlockagePresent},
           {103, &ecs::GameEntity::IsBlockagePresent},
           {104, &ecs::GameEntity::IsGeneratorPresent},
           {105, &ecs::GameEntity::IsGeneratorPresent},
           {107, &ecs::GameEntity::IsConstructionPresent},
           {108, &ecs::GameEntity::IsRepairablePresent},
           {110, &ecs::GameEntity::IsStationPresent},
           {114, &ecs::GameEntity::IsWeaponLootPresent}}) {
    (GetEntityWithPrimaryGlobalId(after.game, id)->*flag)(true);
  }
  // Now that the flags are set, the entities themselves are written, and the outcome must be the
  // same as before.
  LocationStateVo again;
  after.location.Write(again);
  EXPECT_EQ(BytesOf(again.Player), BytesOf(location.Player));
  // Taken before the wallets are exchanged, because the next Write produces wallets without the
  // empty currency again.
  const std::vector<uint8_t> bytes = BytesOf(again);
  again.Wallets = location.Wallets;  // lost its empty currency
  EXPECT_EQ(BytesOf(again), BytesOf(location));

  // A used record is replaced, not added to.
  after.location.Write(again);
  EXPECT_EQ(BytesOf(again), bytes);
  // A World without entities has to clear a filled record down to the version and the revision.
  World().location.Write(again);
  LocationStateVo nothing;
  nothing.AppVersion = "2.0.1";
  nothing.Revision = LocationStateVo::CurrentRevision;
  EXPECT_EQ(BytesOf(again), BytesOf(nothing));
}

// Whatever a disk does to one bit, the newest progress or the one before it is loaded.
TEST_F(StateAccessTest, EveryDamagedBitIsNoticed) {
  World world;
  Fill(world);
  const auto damage = [&](auto& dao, auto record) {
    std::vector<uint8_t> saved[2];
    for (std::vector<uint8_t>& bytes : saved) {
      // Makes the two saves distinguishable: the version of the location goes from 2.0.1 to 2.0.11
      // and then to 2.0.111. Without it the check below couldn't tell a loaded save from an
      // outdated mixture.
      record.AppVersion += "1";
      bytes = BytesOf(record);
      dao.Save(record);
      FinishSaves();
    }
    const std::filesystem::path path = engine::DataFolder() / dao.FileName();
    const std::string newest = engine::ReadFile(path);
    for (size_t bit = 0; bit < newest.size() * 8; ++bit) {
      std::string flipped = newest;
      // Bit 10, for example, is in byte 1 with the mask 1 << 2 = 4. Each round starts from the
      // sound content, so exactly one bit is wrong.
      flipped[bit / 8] ^= static_cast<char>(1 << bit % 8);
      engine::ReplaceFile(path, flipped);
      const std::vector<uint8_t> loaded = BytesOf(dao.Load());
      // Falling back to the first save is allowed, but a default record or a mixture of both is
      // not.
      ASSERT_TRUE(loaded == saved[0] || loaded == saved[1]) << dao.FileName() << " bit " << bit;
      // Takes away the copy set aside for a damaged file, so that the next round starts without
      // one.
      std::filesystem::remove(path.string() + ".damaged");
    }
  };
  GeneralStateVo general;
  world.general.Write(general);
  GeneralStateDao generalDao(world.version);
  damage(generalDao, general);
  LocationStateVo location;
  world.location.Write(location);
  LocationStateDao locationDao("Yard", world.version);
  damage(locationDao, location);
}

TEST_F(StateAccessTest, LoadedUidsAreNotIssuedAgain) {
  World before;
  Fill(before);
  LocationStateVo location;
  before.location.Write(location);
  // The World is gone after this line. Only the generator still knows the highest uid that was
  // read.
  World().location.Read(location);
  core::UidGenerator::RewriteUidIfLoadedGreater();
  EXPECT_EQ(core::UidGenerator::Next(), Uid(1000));  // the mission has 999
}

TEST_F(StateAccessTest, WhatLiesAboutIsSavedAsThePlayers) {
  World world;
  world.Object(1, 0).IsPlayer(true);
  ecs::WalletEntity& wallet = world.wallets.CreateEntity();
  wallet.AddUid(Uid(1));
  wallet.AddCurrencies({{401, 5}});
  wallet.IsLocationScope(true);
  // The loot that isn't picked up gives 3 of each currency. In the record this makes 5 + 3 = 8 of
  // 401 and a new entry of 3 for 400, while the third piece is destroyed and doesn't count.
  for (const int64_t currency : {401, 400, 401}) {
    world.game.CreateEntity().AddCurrencyLoot({currency, 3});
  }
  // Has just been picked up.
  world.game.GetGroup(ecs::GameMatcher::CurrencyLoot()).GetEntities()[2].IsDestroyed(true);

  LocationStateVo location;
  // The second round shows that loot is added to the wallet's amount and not to what the record
  // already holds.
  for (int i = 0; i < 2; ++i) {
    world.location.Write(location);
    EXPECT_EQ(location.Wallets.at(0).CurrencyIds, (std::vector<int64_t>{401, 400}));
    EXPECT_EQ(location.Wallets[0].CurrencyAmounts, (std::vector<int64_t>{8, 3}));
  }
  EXPECT_EQ(wallet.Currencies()->Value.At(401), 5) << "still to be picked up";

  constexpr int64_t Most = std::numeric_limits<int64_t>::max();
  wallet.ReplaceCurrencies({{401, Most}});
  world.location.Write(location);
  // The loot would push the sum 3 above the largest number, so it stops there instead of turning
  // negative.
  EXPECT_EQ(location.Wallets[0].CurrencyAmounts[0], Most);
}

// It is new at every start, with another uid.
TEST_F(StateAccessTest, WhatAHouseHoldsIsSavedAsThePlayers) {
  World world;
  world.Object(1, 0).IsPlayer(true);
  world.Object(2, 0).IsHousePresent(true);
  world.Object(3, 103).IsBlockagePresent(true);
  for (const uint32_t owner : {1, 2, 3}) {
    ecs::WalletEntity& wallet = world.wallets.CreateEntity();
    wallet.AddUid(Uid(owner));
    // Each wallet has a currency of its own and shares 410, so that both adding an entry and
    // summing up can be seen.
    wallet.AddCurrencies({{400 + owner, 5}, {410, 1}});
    wallet.IsLocationScope(true);
  }
  LocationStateVo location;
  for (int i = 0; i < 2; ++i) world.location.Write(location);
  World after;
  after.location.Read(location);
  // The wallet is used without a check, so an owner asked for here must have one, even an empty
  // one.
  const auto held = [&](uint32_t owner) {
    std::vector<std::pair<int64_t, int64_t>> amounts;
    for (const auto& [id, amount] :
         GetEntityWithUid(after.wallets, Uid(owner))->Currencies()->Value)
      amounts.emplace_back(id, amount);
    return amounts;
  };
  using Held = std::vector<std::pair<int64_t, int64_t>>;
  // The house's currencies have moved to the player: 410 is 1 + 1 = 2, and 402 is appended. The
  // blockage, which is no house, keeps its own.
  EXPECT_EQ(held(1), (Held{{401, 5}, {410, 2}, {402, 5}}));
  EXPECT_EQ(held(2), Held{});
  EXPECT_EQ(held(3), (Held{{403, 5}, {410, 1}}));
}

TEST_F(StateAccessTest, AnOrderThatTheTablesLackStaysUntilAnotherIsMade) {
  LocationStateVo location;
  location.DecorSlots = {
      {.Uid = Uid(1), .PrimaryGlobalId = 111, .Progress = 0.5f, .BlueprintId = 99}};
  // The record is both input and output, so each call continues from what the one before has
  // saved, as successive starts of the game do.
  const auto start = [&](std::optional<GlobalId> newOrder) {
    World world;
    world.location.Read(location);
    ecs::GameEntity& slot = *GetEntityWithPrimaryGlobalId(world.game, 111);
    // What the start does without the row.
    slot.RemoveBlueprintId();
    slot.RemoveProgress();
    if (newOrder) slot.AddBlueprintId(*newOrder);
    if (newOrder) slot.AddProgress(0);
    // The second Write meets a record that is already filled and must neither lose the order nor
    // bring back the old one.
    for (int i = 0; i < 2; ++i) world.location.Write(location);
  };
  for (int i = 0; i < 2; ++i) start({});
  EXPECT_EQ(location.DecorSlots.at(0).BlueprintId, 99);
  EXPECT_EQ(location.DecorSlots[0].Progress, 0.5f);
  // A new order replaces the kept one completely: the progress is 0 and not the 0.5 that belonged
  // to 99.
  start(30);
  EXPECT_EQ(location.DecorSlots[0].BlueprintId, 30);
  EXPECT_EQ(location.DecorSlots[0].Progress, 0);
}

// Of a currency that the tables lack, more can come in.
TEST_F(StateAccessTest, AmountsOfOneCurrencyAddUp) {
  World world;
  ecs::WalletEntity& wallet = world.wallets.CreateEntity();
  wallet.AddUid(Uid(1));
  wallet.IsGeneralScope(true);
  wallet.AddCurrencies({{401, 5}});
  wallet.AddUnknownCurrencies({{401, 6}, {402, 7}});
  GeneralStateVo general;
  world.general.Write(general);
  // 401 is in both lists and gets one entry with 5 + 6 = 11, while 402 comes from the unknown ones
  // alone.
  EXPECT_EQ(general.Wallets.at(0).CurrencyIds, (std::vector<int64_t>{401, 402}));
  EXPECT_EQ(general.Wallets[0].CurrencyAmounts, (std::vector<int64_t>{11, 7}));
}

TEST_F(StateAccessTest, APlayerNowhereIsPlacedAnew) {
  World world;
  LocationStateVo location;
  location.Player.Uid = Uid(7);
  location.Player.Position = {0, std::nanf(""), 0};
  location.Player.Rotation = {0, 0, 0, INFINITY};
  world.location.Read(location);
  // The player is still created, but a vector with a part that is not a finite number gives no
  // component at all.
  EXPECT_FALSE(world.game.PlayerEntity()->HasPosition());
  EXPECT_FALSE(world.game.PlayerEntity()->HasRotation());
}

TEST_F(StateAccessTest, OneBadRecordOrEntityDoesNotStopTheOthers) {
  World world;
  GeneralStateVo general;
  // The first wallet has two ids but one amount, and the third repeats the uid of the second. Both
  // are reported and only the second is made.
  general.Wallets = {{Uid(1), {401, 402}, {5}}, {Uid(2), {401}, {5}}, {Uid(2), {401}, {6}}};
  // Two districts of one name: the uids differ, but the name has to be unique too.
  general.Districts = {{Uid(3), "Yard", 1}, {Uid(4), "Yard", 2}};
  world.general.Read(general);
  EXPECT_EQ(log.Errors("[GeneralWalletStateAccess] Cannot set entity state WalletStateVo -> "
                       "persistence.WalletStateVo"),
            2);
  EXPECT_EQ(log.Errors("[DistrictStateAccess]"), 1);
  EXPECT_EQ(world.wallets.GetEntities().size(), 1u);

  // Without a global id the station couldn't be found again at the next start, so it is reported
  // and left out.
  world.Object(5, 0).IsStationPresent(true);
  world.Object(6, 106).IsStationPresent(true);
  log.Clear();
  LocationStateVo location;
  world.location.Write(location);
  EXPECT_EQ(log.Errors("[StationAccess] Cannot save Entity_"), 1);
  ASSERT_EQ(location.Stations.size(), 1u);
  EXPECT_EQ(location.Stations[0].PrimaryGlobalId, 106);
}

TEST_F(StateAccessTest, RecordsWithoutAnEntityMakeNone) {
  World world;
  world.location.Read({});
  EXPECT_TRUE(world.game.GetEntities().empty());
  // A mission without index is none: it goes at the frame's end.
  EXPECT_TRUE(world.missions.GetEntities()[0].IsDestroyed());
  // The sets exist even when they are empty.
  EXPECT_TRUE(world.actions.GetEntities()[0].GlobalIdSet()->Value->empty());

  world.missions.CreateEntity().AddUid(Uid(8));
  world.Object(1, 0).IsPlayer(true);  // has no level, so it can't be saved
  LocationStateVo location;
  // The record is filled beforehand to show that Write clears what it has no entity for, rather
  // than leaving old values.
  location.Player.Uid = Uid(7);
  location.Mission.Index = 7;
  world.location.Write(location);
  EXPECT_EQ(location.Player.Uid, Uid::Empty);
  EXPECT_FALSE(location.Mission.Index);
  EXPECT_EQ(log.Errors("[PlayerStateAccess] Cannot save"), 1);

  // Reading has already made one entity with a set. With two of them it isn't clear which counts,
  // so an error is logged and the record stays empty.
  world.actions.CreateEntity().AddGlobalIdSet(SetOf({1}));
  world.location.Write(location);
  EXPECT_EQ(log.Errors("[ActionStateAccess] Has more one entity."), 1);
  EXPECT_TRUE(location.Actions.GlobalIdSet.empty());
}

template <class Access, class Context, class Record>
void ExpectComesBack(const Record& record) {
  SCOPED_TRACE(engine::TypeName<Access>());
  Context context;
  Access access(context);
  // The single record is passed as a list. Each call has a context of its own, so exactly one
  // record must come out again.
  access.Read({record});
  std::vector<Record> records;
  access.Write(records);
  ASSERT_EQ(records.size(), 1u);
  // Only members named in Keys are compared. One that is lost shows only if its value differs from
  // the default, so the records below avoid defaults where they can.
  EXPECT_EQ(BytesOf(records[0]), BytesOf(record));
}

TEST_F(StateAccessTest, CharactersAndTheirSurroundingsComeBack) {
  const engine::Vector3 place{1, 2, 3};
  const engine::Quaternion turn{0, 1, 0, 0};
  ExpectComesBack<CharacterStateAccess, ecs::GameContext>(CharacterStateVo{
      Uid(1), place, turn, 2, 0.5f, true, static_cast<config::ECharacterType>(3), Uid(4)});
  ExpectComesBack<BreakageStateAccess, ecs::GameContext>(BreakageStateVo{Uid(1), Uid(2), 3});
  ExpectComesBack<CurrencyLootStateAccess, ecs::GameContext>(
      CurrencyLootStateVo{Uid(1), {}, place, turn, 4, 5, place});
  ExpectComesBack<HireAssistantAccess, ecs::GameContext>(
      HireAssistantState{Uid(1), foundation::UGuid::NewGuid(), true});

  // Only a character with a task processor is saved, and that is made anew.
  ecs::AiContext characters;
  AiStateAccess access(characters);
  // These values can't make the round trip above, because Write would skip a character that has no
  // task processor yet. So the components that Read leaves on the entity are checked instead.
  const AiStateVo record{Uid(1), 2, 3, Uid(4), 5, 6, 7.5f, Uid(8), false, Uid(9), Uid(10), 11, 12};
  access.Read({record});
  const ecs::AiEntity& character = characters.GetEntities()[0];
  EXPECT_EQ(character.CountdownSerializableTaskCache()->Seconds, 7.5f);
  EXPECT_EQ(static_cast<int>(character.TaskType()->Value), 2);
  EXPECT_EQ(character.ActionPlaceIndexSerializable()->Value, 12);
  EXPECT_EQ(log.Errors(), 0);
}

}  // namespace
}  // namespace persistence
