// The chain of missions, led through a world made by hand.
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_upgrade_service.h"
#include "config/blueprint_base.h"
#include "config/craft_base.h"
#include "config/currencies_base.h"
#include "config/decor_slot_base.h"
#include "config/factories_base.h"
#include "config/mission_params.h"
#include "config/mission_type.h"
#include "config/missions_base.h"
#include "config/packed_record.h"
#include "config/station_type.h"
#include "config/stations_base.h"
#include "config/weapon_loot_base.h"
#include "economy/crafting/craft_systems.h"
#include "economy/crafting/crafting.h"
#include "economy/currency_service.h"
#include "economy/sources/next_step_service.h"
#include "economy/wallet_service.h"
#include "progression/missions/build_mission.h"
#include "progression/missions/construction_mission.h"
#include "progression/missions/counting_missions.h"
#include "progression/missions/garbage_group_mission.h"
#include "progression/missions/lead_mission_system.h"
#include "progression/missions/mission_factory.h"
#include "progression/missions/mission_operations.h"
#include "progression/missions/mission_systems.h"
#include "progression/missions/mission_view_controller.h"
#include "progression/missions/weapon_info_controller.h"
#include "progression/missions/weapon_missions.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/contexts/mission_systems.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/entity_link.h"
#include "services/remote_logger.h"
#include "services/session_recording_service.h"
#include "tests/world/world_fixture.h"
#include "world/garbage/garbage_group.h"
#include "world/garbage/outside_garbage_view.h"
#include "world/payment/currency_drop_place_values.h"

namespace progression {
namespace {

using config::EMissionType;
using ecs::GameEntity;
using foundation::GlobalId;
using testing::ElementsAre;

constexpr GlobalId Planks = 2, Stone = 3, Gate = 10, Saw = 20, Lawn = 30, Shovel = 40;

struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// One component plays both parts, the view of the construction and the present of its entity, so
// Present hands out itself. A test fills parts before the mission needs them.
struct Lawns final : core::EntityPresent, world::IConstructionView {
  GlobalId Id() const override { return Lawn; }
  core::EntityPresent& Present() override { return *this; }
  Parts DirtyParts() const override { return {}; }
  Parts FinishParts() const override { return parts; }
  void OnComplete() override {}
  Parts parts;
};

struct Pile final : core::EntityPresent, world::IOutsideGarbageView {
  GlobalId Id() const override { return 7; }
  core::EntityPresent& Present() override { return *this; }
  void OnHighlight() override { isHighlighted = true; }
  void OnUnhighlight() override {}
  bool isHighlighted = false;
};

// Keeps the level it was last told and counts its openings. It doesn't close by itself: a test has
// to raise closed, and can count the listeners left on that signal.
struct Window : IWeaponInfoController {
  void SetWeaponInfo(const config::WeaponLootVo& loot) override { level = loot.level; }
  void Open() override { ++opened; }
  engine::Signal<>& OnCloseWindow() override { return closed; }
  engine::Signal<> closed;
  int level = 0, opened = 0;
};

// One building makes the shovel better, to any level.
struct Smith : combat::IWeaponUpgradeService, config::IWeaponUpgradesBase {
  std::shared_ptr<engine::Sprite> GetWeaponIcon(const combat::WeaponUpgradeInfo&) override {
    return nullptr;
  }
  GameEntity* GetUpgradeBuilding(GlobalId, int32_t) override { return building; }
  bool HasUpgrade(const GameEntity&, combat::WeaponUpgradeInfo&) override { return false; }
  void UpgradeWeapon(const GameEntity&, const combat::WeaponUpgradeInfo&) override {}
  const config::WeaponUpgradeVo* TryGet(GlobalId, GlobalId) const override { return &upgrades; }
  const config::WeaponUpgradesVo* TryGetUpgrades(GlobalId) const override { return nullptr; }
  // A reference has to be returned and there is none to give, so a call ends the whole run at
  // once.
  const config::WeaponUpgradesVo& GetUpgrades(GlobalId) const override { std::abort(); }
  GlobalId GetUpgradeBuildingId(GlobalId, int32_t) const override { return {}; }

  GameEntity* building = nullptr;
  config::WeaponUpgradeVo upgrades;
};

// Stone comes from one place.
struct Quarry : economy::INextStepService {
  GameEntity* GetNextStep(const GameEntity&, GlobalId id, int64_t) override {
    return id == Stone ? place : nullptr;
  }
  GameEntity& GetNextStepAt(const GameEntity&, GameEntity& source,
                            const config::CurrencyAmount&) override {
    return source;
  }
  GameEntity* place = nullptr;
};

// The fixture is itself the factory and the view controller that the systems are given. Create
// makes the missions, and Init, Complete and HideMission write into told what a player would see,
// in its order. A test fills the world and the chain, calls Start once, and then goes on by Frame.
struct MissionsTest : world::WorldTest, IMissionFactory, IMissionViewController {
  MissionsTest() {
    // A quarter of a second for each Frame: the half second given in Complete lasts two of them,
    // so after "done" the next mission shows in the second Frame.
    time.delta = 0.25f;
    location.locationName = "Yard";
    holder.Value(location);
    GameEntity& player = Add(1);
    player.IsPlayer(true);
  }

  // Kinds of building are looked up first, and the switch is asked only for the rest. The building
  // missions share one price answer, 5 Stone, whatever id they ask about. A type that is known to
  // neither gets null.
  std::unique_ptr<IMission> Create(EMissionType type) override {
    if (const BuildKind* kind = FindBuildKind(type)) {
      return std::make_unique<BuildMission>(*kind, game, [](GlobalId, auto& price) {
        price = {{Stone, 5}};
        return true;
      });
    }
    switch (type) {
      case EMissionType::InstallConstruction:
        return std::make_unique<ConstructionMission>(EConstructionGoal::Install, game);
      case EMissionType::DestroyGarbageGroup:
        return std::make_unique<DestroyGarbageGroupMission>(game, contexts.Action(),
                                                            contexts.Weapon(), contexts.Attribute(),
                                                            currencyService, holder);
      case EMissionType::CraftRecipe:
        return std::make_unique<CraftRecipeMission>(game, crafts, stations, recipes);
      case EMissionType::PlaceDecorInSlot:
        return std::make_unique<PlaceDecorInSlotMission>(game, contexts.Blueprint(), slots,
                                                         blueprints);
      case EMissionType::FactoryProduceCurrency:
        return std::make_unique<FactoryProduceCurrencyMission>(game, currencyService, factories);
      case EMissionType::UpgradeWeapon:
        return std::make_unique<UpgradeWeaponMission>(game, weaponService, smith, smith);
      case EMissionType::WeaponLoot:
        return std::make_unique<WeaponLootMission>(game, weaponLoot, &window);
      default:
        return nullptr;
    }
  }

  void Init(ecs::MissionEntity& mission) override {
    // The tool mission is excused, the others must know their target by now. A Frame runs initUi
    // before execute and lead, so a transform set by those would come too late for a mission shown
    // in its first Frame.
    const bool leads = mission.Type()->Value != EMissionType::WeaponLoot;
    EXPECT_TRUE(mission.HasTargetTransform() || !leads) << "the camera looks there now";
    // The name is told before the subscription, which passes over the text of this moment because
    // of its false. So told has "show gate" and then the later changes, such as "1/1".
    told.push_back("show " + mission.Data()->Value->name);
    (void)mission.SubscribeProgressText(
        [this](ecs::MissionEntity&, const std::string& text) { told.push_back(text); }, false);
  }
  void Complete(ecs::MissionEntity& mission) override {
    told.push_back("done " + mission.Data()->Value->name);
    // This starts the countdown to the next mission; without it a finished one would stay current.
    mission.AddDestroyAfterSeconds(0.5f);
  }
  void HideMission() override { told.emplace_back("hide"); }

  // At this place on the way.
  GameEntity& Add(GlobalId id, float x = 0) {
    engine::Transform& place = engine::NewObject("Thing").Transform();
    // The player is put at 0 too, so x is also the distance from him, by which the nearest target
    // is found.
    place.Position({x, 0, 0});
    GameEntity& entity = game.CreateEntity();
    entity.AddPrimaryGlobalId(id);
    entity.AddTransform(place);
    return entity;
  }
  // Answers its stock.
  GameEntity& AddSaw(const config::FactoryVo& factory) {
    factories.Data.dict.Add(Saw, factory);
    const GameEntity& saw = Add(Saw);
    // The stock is an entity of its own that belongs to the saw by owner uid. It is what is
    // returned, so whoever needs the saw looks it up by its id.
    GameEntity& stock = Add(21);
    stock.AddOwner(saw.Uid()->Value);
    stock.IsStockPresent(true);
    return stock;
  }
  // Params are packed as the tables hold them, so the unpacking is tested as well. Missions follow
  // one another in the order of the Define calls, and all of these come before Start.
  template <class TParams>
  void Define(std::string name, EMissionType type, const TParams& params) {
    chain.push_back({type, std::move(name), config::Pack(params), true});
  }
  // The first mission exists as soon as this returns, though it is configured only in the first
  // Frame. Tests with saved progress use that gap to call ReplaceProgress.
  void Start() {
    missionsBase.Data.dict.Add("Yard", {chain});
    start.Initialize();
  }
  // The order matters. As next comes first, a mission that takes over is configured, initialized
  // and shown within the same Frame. As complete follows execute, the last progress and its "done"
  // fall into one Frame too. The cleanup comes last, so the systems before it can still see a
  // mission flagged as destroyed.
  void Frame() {
    next.Update();
    configure.Update();
    initialize.Update();
    initUi.Update();
    execute.Update();
    lead.Update();
    indicator.Update();
    showIndicator.Update();
    complete.Update();
    destroy.Cleanup();
  }
  ecs::MissionEntity& Current() { return *missions.CurrentEntity(); }
  std::string Progress() { return Current().ProgressText()->Value; }
  std::vector<std::string> Take() { return std::exchange(told, {}); }

  // Members are built in the order they stand in and destroyed in reverse. The bases take
  // packaged, services take bases, and the systems further down take both, so a member may only
  // move up as long as what it takes stays above it.
  PackagedOnly packaged;
  std::vector<config::MissionVo> chain;
  config::MissionsBase missionsBase{packaged};
  config::FactoriesBase factories{packaged};
  config::WeaponLootBase weaponLoot{packaged};
  config::CurrenciesBase currencies{packaged};
  core::GameCommandBuffer buffer;
  economy::WalletService walletService{contexts.Wallet(), currencies};
  economy::CurrencyService currencyService{game, walletService, buffer};
  combat::WeaponService weaponService{contexts.Weapon(), {}};
  config::StationsBase stations{packaged};
  config::CraftBase recipes{packaged};
  config::DecorSlotBase slots{packaged};
  config::BlueprintBase blueprints{packaged};
  ecs::CraftContext& crafts = contexts.Craft();
  Smith smith;
  Window window;
  std::vector<std::string> told;
  world::LocationView& location = engine::NewObject("Location").AddComponent<world::LocationView>();
  world::LocationViewHolder holder;

  ecs::MissionContext& missions = contexts.Mission();
  StartMissionSystem start{missions, missionsBase, holder};
  DestroyAfterSecondsMissionSystem next{missions, time, missionsBase, holder, this};
  services::RemoteLoggerWrapper remoteLogger;
  struct : services::ISessionRecordingService {
    void TriggerMission(int index) override { missions.push_back(index); }
    std::vector<int> missions;
  } recording;
  ConfigureMissionSystem configure{missions, missionsBase, *this, remoteLogger, recording, holder};
  InitializeMissionSystem initialize{missions, time};
  InitUiMissionSystem initUi{missions, this};
  ExecuteMissionSystem execute{missions};
  Quarry quarry;
  LeadMissionSystem lead{time, game, missions, currencyService, quarry};
  TargetIndicatorMissionSystem indicator{missions, contexts.Marker()};
  ShowIndicatorMissionSystem showIndicator{missions, contexts.Marker()};
  CompleteMissionSystem complete{missions, this};
  ecs::MissionCleanupSystems destroy{missions};
};

TEST_F(MissionsTest, OneLeadsToTheNextAndTheLastStays) {
  GameEntity& gate = Add(Gate);
  GameEntity& saw = Add(Saw);
  // A factory counts as built once it is unlocked, so without this the second mission would have
  // nothing to wait for.
  saw.IsLocked(true);
  Define("gate", EMissionType::UnlockBlockage, config::UnlockBlockageParams{Gate});
  Define("saw", EMissionType::BuildFactory, config::BuildFactoryParams{Saw});
  Start();
  Frame();
  EXPECT_THAT(Take(), ElementsAre("show gate"));
  EXPECT_EQ(Current().RequiredCurrencies()->TargetWalletUid, gate.Uid()->Value);
  const auto* marker = GetEntityWithUid(contexts.Marker(), Current().Indicator()->Uid);
  ASSERT_TRUE(marker);
  EXPECT_TRUE(marker->IsVisible());

  gate.IsComplete(true);
  Frame();
  EXPECT_THAT(Take(), ElementsAre("1/1", "done gate"));
  // The first quarter second after "done". Frame cleans up missions but not markers, so the marker
  // is only flagged and the pointer can still be read.
  Frame();
  EXPECT_TRUE(marker->IsDestroyed());
  Frame();
  EXPECT_THAT(Take(), ElementsAre("hide", "show saw"));
  EXPECT_EQ(missions.GetEntities().size(), 1u);

  saw.IsLocked(false);
  // One Frame to finish and two for the countdown; the two beyond show that "hide" is told once
  // and that the last mission stays, since nothing follows it.
  for (int i = 0; i < 5; ++i) Frame();
  EXPECT_THAT(Take(), ElementsAre("1/1", "done saw", "hide"));
  EXPECT_TRUE(Current().IsComplete());
  EXPECT_TRUE(Current().IsTutorialComplete()) << "nobody else would end it";
  EXPECT_THAT(recording.missions, ElementsAre(0, 1));
}

TEST_F(MissionsTest, WhoLacksSomethingIsLedToItUntilHeHasEnough) {
  quarry.place = &Add(5);
  GameEntity &gate = Add(Gate), &plate = Add(11);
  gate.AddPrice({{Stone, 5}});
  plate.AddOwner(gate.Uid()->Value);
  plate.AddCurrencyDropPlace(std::make_shared<world::CurrencyDropPlaceValues>());
  plate.CurrencyDropPlace()->Value->currencyFilter = world::ECurrencyDropFilter::OwnerPrice;
  plate.IsCurrencyDropActive(true);
  const GameEntity& player = *game.PlayerEntity();
  currencyService.Add(player, config::CurrencyAmount{Stone, 2});
  Define("gate", EMissionType::UnlockBlockage, config::UnlockBlockageParams{Gate});
  Start();
  const auto isLedTo = [&](const GameEntity& thing) {
    Frame();
    return Current().TargetTransform()->Value == thing.Transform()->Value;
  };
  EXPECT_TRUE(isLedTo(plate)) << "not into the middle of the gate";
  // While the target hasn't been shown the way goes to the plate, even though the player has 2
  // Stone of 5. From here on what he lacks decides.
  Current().IsTargetShown(true);
  EXPECT_TRUE(isLedTo(*quarry.place));
  // The gate now holds 1 and the player 3, which is 4 of 5. The next Stone makes 5, so what is
  // paid in counts along with what he carries.
  currencyService.Add(gate, config::CurrencyAmount{Stone, 1});
  currencyService.Add(player, config::CurrencyAmount{Stone, 1});
  EXPECT_TRUE(isLedTo(*quarry.place)) << "one is missing";
  currencyService.Add(player, config::CurrencyAmount{Stone, 1});
  EXPECT_TRUE(isLedTo(plate));
}

TEST_F(MissionsTest, MistakesInTheTablesDontStopTheStory) {
  // Three entries that can't be set up, each in its own way: a type without a mission, params that
  // can't be unpacked, and params that name no slot. Each is logged once and left behind.
  chain.push_back({EMissionType(99), "strange"});
  chain.push_back({EMissionType::UnlockBlockage, "damaged", "AQAB!"});
  Define("nothing", EMissionType::PlaceDecorInSlot, config::PlaceDecorInSlotParams{});
  Define("nowhere", EMissionType::UnlockBlockage, config::UnlockBlockageParams{Gate});
  Add(Saw).IsLocked(true);
  Define("saw", EMissionType::BuildFactory, config::BuildFactoryParams{Saw});
  Start();
  for (int i = 0; i < 3; ++i) Frame();
  for (const char* name : {"strange", "damaged", "nothing"}) {
    EXPECT_EQ(log.Errors(engine::Format("[ConfigureMissionSystem] Mission '{0}'", name)), 1);
  }
  // Six Frames are 1.5 seconds, and the gate, which was never added to the world, is still waited
  // for. Two more and the mission is given up with an error, after which "saw" gets its turn.
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_FALSE(Current().IsComplete()) << "the gate may still come";
  for (int i = 0; i < 2; ++i) Frame();
  EXPECT_TRUE(log.Has("Complete mission 'nowhere' with error: No blockage entity"));
  EXPECT_THAT(Take(), testing::Contains("show saw"));
}

TEST_F(MissionsTest, ConstructionsArePaidThenLeadFromPartToPart) {
  Lawns& view = engine::NewObject("Lawn").AddComponent<Lawns>();
  GameEntity& lawn = Add(Lawn);
  lawn.AddLinkable(&view);
  lawn.AddPrice({{Stone, 5}});
  std::vector<GameEntity*> parts;
  // Parts 1 and 2 are equally near at 3, and part 0 is farther off at 5. Of the two equals the
  // later in the list is led to first, then the other.
  for (const float x : {5.0f, 3.0f, 3.0f}) {
    engine::SceneObject& object = engine::NewObject("Part");
    object.AddComponent<core::EntityLink>();
    auto& part = object.AddComponent<core::EntityPresent>();
    parts.push_back(&Add(GlobalId(100 + parts.size()), x));
    view.parts.emplace_back(part);
  }
  Define("lawn", EMissionType::InstallConstruction, config::InstallConstructionParams{Lawn});
  Start();
  Frame();
  EXPECT_TRUE(Current().HasRequiredCurrencies());
  EXPECT_EQ(Current().TargetUid()->Value, lawn.Uid()->Value);

  // The price being gone is what counts as paid. The parts have no entities yet in the next Frame,
  // and the mission has to get over that.
  lawn.RemovePrice();
  Frame();
  EXPECT_FALSE(Current().HasRequiredCurrencies());
  for (size_t i = 0; i < parts.size(); ++i) core::Initialize(*view.parts[i], *parts[i], game);
  Frame();
  EXPECT_EQ(Current().TargetUid()->Value, parts[2]->Uid()->Value);
  parts[2]->IsComplete(true);
  Frame();
  Frame();
  EXPECT_EQ(Progress(), "1/3");
  EXPECT_EQ(Current().TargetUid()->Value, parts[1]->Uid()->Value);
  // A complete lawn counts as all of its parts, "3/3", though only part 2 was ever marked
  // complete.
  lawn.IsComplete(true);
  Frame();
  EXPECT_EQ(Progress(), "3/3");
  EXPECT_TRUE(Current().IsComplete());
}

TEST_F(MissionsTest, GarbageCountsFromItsLastBlow) {
  auto& group = engine::NewObject("Group").AddComponent<world::GarbageGroup>();
  group.actionId = 7;
  std::vector<Pile*> piles;
  for (int i = 0; i < 3; ++i) {
    engine::SceneObject& object = engine::NewObject("Leaves");
    object.AddComponent<core::EntityLink>();
    piles.push_back(&object.AddComponent<Pile>());
    core::Initialize(*piles[i], Add(GlobalId(100 + i)), game);
    group.outsideGarbages.emplace_back(object);
  }
  Define("leaves", EMissionType::DestroyGarbageGroup, config::DestroyGarbageGroupParams{7});
  Start();
  Frame();
  EXPECT_EQ(Progress(), "0/3");
  // Called by hand. It has to highlight other piles of the group too and not only the target,
  // which is pile 2.
  Current().Mission()->Value->OnTargetShown();
  EXPECT_TRUE(piles[0]->isHighlighted && piles[2]->isHighlighted);
  // The piles all lie at the same place, and the last of the list comes first. After pile 2 the
  // text is 3 - 2, "1/3", and after pile 1 it is "2/3".
  for (const size_t broken : {2, 1}) {
    EXPECT_EQ(Current().TargetUid()->Value, piles[broken]->Entity()->Uid()->Value);
    piles[broken]->Entity()->IsComplete(true);
    Frame();
    EXPECT_EQ(Progress(), engine::Format("{0}/3", 3 - broken));
  }
  EXPECT_EQ(Current().TargetUid()->Value, piles[0]->Entity()->Uid()->Value);
  // This pile was already counted, so its going must neither add to the count nor take from it.
  // Step lets the engine carry on before the mission looks again.
  engine::Destroy(*group.outsideGarbages[2]);
  app.Step(0.02f);
  Frame();
  EXPECT_EQ(Progress(), "2/3");
  // With the group itself gone there is nothing left to count, and the mission ends as done though
  // pile 0 was not broken.
  engine::Destroy(group.Owner());
  app.Step(0.02f);
  Frame();
  EXPECT_TRUE(Current().IsComplete()) << "its rule was content";
}

TEST_F(MissionsTest, FurnitureIsPointedAtUntilItStands) {
  GameEntity &table = Add(50, 4), &chair = Add(51, 2);
  Define("dine", EMissionType::PlaceDecorInSlot, config::PlaceDecorInSlotParams{{50, 51}});
  Start();
  const auto target = [&] {
    Frame();
    return Current().HasTargetUid() ? Current().TargetUid()->Value : core::Uid::Empty;
  };
  EXPECT_EQ(target(), chair.Uid()->Value) << "the nearest";
  // A blueprint with a countdown is one still being made. The chair is nearer, 2 against 4, but
  // the table can be worked on now and goes first.
  chair.AddBlueprintId(60);
  chair.AddCountdown(5);
  EXPECT_EQ(target(), table.Uid()->Value) << "nothing is ordered for it";
  // A blueprint without a countdown is ready to be unpacked, which also goes before waiting for
  // the chair.
  table.AddBlueprintId(61);
  EXPECT_EQ(target(), table.Uid()->Value) << "to be unpacked";
  table.IsComplete(true);
  EXPECT_EQ(target(), chair.Uid()->Value) << "still being made";
  chair.RemoveCountdown();
  EXPECT_EQ(target(), chair.Uid()->Value);
  chair.IsComplete(true);
  EXPECT_EQ(target(), core::Uid::Empty);
  EXPECT_TRUE(Current().IsComplete());
}

TEST_F(MissionsTest, CollectingGoesOnFromTheSavedShare) {
  config::FactoryVo factory;
  factory.outCurrencyAmount = {Planks, 1};
  const GameEntity& stock = AddSaw(factory);
  const GameEntity& saw = *GetEntityWithPrimaryGlobalId(game, Saw);
  // What lies there before the first Frame isn't progress; what is taken away from the saw
  // afterwards is.
  currencyService.Add(saw, config::CurrencyAmount{Planks, 50});
  currencyService.Add(saw, config::CurrencyAmount{Stone, 50});
  Define("planks", EMissionType::FactoryProduceCurrency,
         config::FactoryProduceCurrencyParams{Saw, 10});
  Start();
  Current().ReplaceProgress(0.3f);
  Frame();
  EXPECT_EQ(Progress(), "3/10");
  EXPECT_EQ(Current().TargetUid()->Value, stock.Uid()->Value);
  // Stone isn't what the factory makes, so the 9 taken don't count: the restored 3 and 2 Planks
  // give "5/10". The next 9 would make 14, and the count stops at 10.
  currencyService.Sub(saw, config::CurrencyAmount{Stone, 9});
  currencyService.Sub(saw, config::CurrencyAmount{Planks, 2});
  Frame();
  EXPECT_EQ(Progress(), "5/10");
  currencyService.Sub(saw, config::CurrencyAmount{Planks, 9});
  Frame();
  EXPECT_EQ(Progress(), "10/10");
  EXPECT_TRUE(Current().IsComplete());
}

TEST_F(MissionsTest, WhatAFactoryWorksOnIsAskedForWhenItIsGone) {
  config::FactoryVo factory;
  factory.inCurrencyAmount = {Stone, 4};
  factory.outCurrencyAmount = {Planks, 3};
  factory.maxInAmount = 8;  // more than one load is needed
  AddSaw(factory);
  const GameEntity& saw = *GetEntityWithPrimaryGlobalId(game, Saw);
  Define("planks", EMissionType::FactoryProduceCurrency,
         config::FactoryProduceCurrencyParams{Saw, 8});
  Start();
  const auto asked = [&]() -> int64_t {
    Frame();
    const auto required = Current().RequiredCurrencies();
    return required ? required->Currencies[0].value : 0;
  };
  // 8 Planks at 3 a load need 3 loads, as 2 would give only 6, and 3 loads take 12 Stone.
  EXPECT_EQ(asked(), 12);
  currencyService.Add(saw, config::CurrencyAmount{Stone, 4});
  EXPECT_EQ(asked(), 12) << "there may be more to bring";
  currencyService.Add(*game.PlayerEntity(), config::CurrencyAmount{Stone, 8});
  EXPECT_EQ(asked(), 0);
  // The wallets are as they were when 12 was asked, yet now nothing is: having had enough once,
  // the mission doesn't ask again while the saw still has its load.
  currencyService.Sub(*game.PlayerEntity(), config::CurrencyAmount{Stone, 8});
  EXPECT_EQ(asked(), 0);
  // The load is used up and 3 Planks are made. The 5 that are missing need 2 more loads, so 8
  // Stone.
  currencyService.Sub(saw, config::CurrencyAmount{Stone, 4});
  currencyService.Add(saw, config::CurrencyAmount{Planks, 3});
  EXPECT_EQ(asked(), 8);
  currencyService.Add(saw, config::CurrencyAmount{Planks, 6});
  EXPECT_EQ(asked(), 0) << "enough is made";
}

TEST_F(MissionsTest, WhatAFactoryWithoutProductShouldMakeIsPassedOver) {
  config::FactoryVo factory;
  factory.inCurrencyAmount = {Stone, 4};
  // No number of loads gives 8 Planks at 0 a load, so the mission has to fail when it is
  // initialized instead of reckoning with that 0.
  factory.outCurrencyAmount = {Planks, 0};
  AddSaw(factory);
  Define("planks", EMissionType::FactoryProduceCurrency,
         config::FactoryProduceCurrencyParams{Saw, 8});
  Start();
  Frame();
  EXPECT_TRUE(Current().HasInitializationError());
}

TEST_F(MissionsTest, CraftingIsDoneWhenTheOrderIsTaken) {
  constexpr GlobalId Bench = 50, Chair = 51;
  Add(Bench);
  stations.Data.stationsById.Add(Bench, {"bench", config::EStationType::Craft});
  recipes.Data.craftById.Add(Chair, {false, {{Planks, 2}}, {Stone, 1}});
  economy::CraftInitializeSystem(crafts, recipes).Initialize();
  Define("chair", EMissionType::CraftRecipe, config::CraftRecipeParams{Chair});
  Start();
  Frame();
  EXPECT_TRUE(economy::IsRequired(crafts, Chair));
  EXPECT_TRUE(Current().HasRequiredCurrencies());

  // An order under way ends the asking: the mark and the currencies go, and its 30 seconds become
  // the timer, "00:30" in minutes and seconds.
  ecs::CraftEntity& order = economy::CreateCraft(crafts, Chair, 30);
  Frame();
  EXPECT_FALSE(economy::IsRequired(crafts, Chair));
  EXPECT_FALSE(Current().HasRequiredCurrencies());
  EXPECT_EQ(Current().Timer()->Duration, 30);
  EXPECT_EQ(Current().Timer()->ToString(), "Timer: 00:30");
  EXPECT_EQ(Current().Mission()->ToString(), "Mission: CraftRecipeMission");
  EXPECT_FALSE(Current().IsComplete());
  // The order being gone is what the mission takes for done; while it existed the mission stayed
  // open.
  order.Destroy();
  Frame();
  EXPECT_TRUE(Current().IsComplete());
}

TEST_F(MissionsTest, UpgradesCountFromWhereTheMissionBegan) {
  smith.building = &Add(41);
  smith.upgrades.levels = {{4, 30}, {5, 60}, {6, 90}};
  ecs::WeaponEntity& shovel = contexts.Weapon().CreateEntity();
  shovel.AddWeaponId(Shovel);
  shovel.AddOwner(game.PlayerEntity()->Uid()->Value);
  shovel.AddLevel(3);
  Define("shovel", EMissionType::UpgradeWeapon, config::UpgradeWeaponParams{Shovel, 5});
  Start();
  // From level 3 to 5 two levels are left. With half saved as done these two are the other half,
  // so the whole is 4, counted from level 1, and the text is "2/4".
  Current().ReplaceProgress(0.5f);
  Frame();
  EXPECT_EQ(Progress(), "2/4");
  EXPECT_TRUE(Current().HasRequiredCurrencies());
  shovel.ReplaceLevel(5);
  Frame();
  EXPECT_EQ(Progress(), "4/4");
  EXPECT_TRUE(Current().IsComplete());
}

TEST_F(MissionsTest, AFoundToolIsPresentedOnce) {
  GameEntity& loot = Add(Shovel);
  weaponLoot.Data.weaponLootById.Add(Shovel, {Shovel, 2, "", 0});
  Define("shovel", EMissionType::WeaponLoot, config::WeaponLootParams{Shovel});
  Start();
  Frame();
  loot.IsComplete(true);
  Frame();
  app.Step(0.02f);
  Frame();
  EXPECT_EQ(window.level, 2);
  EXPECT_EQ(window.opened, 1);
  EXPECT_FALSE(Current().IsComplete());
  window.closed.Raise();
  Frame();
  EXPECT_TRUE(Current().IsComplete());
  // The mission has to let go of the signal, as the window outlives it.
  EXPECT_EQ(window.closed.Count(), 0u);
}

TEST_F(MissionsTest, WhoLeftBeforeHeHadReadAboutAToolReadsItNow) {
  Add(Shovel).IsComplete(true);
  weaponLoot.Data.weaponLootById.Add(Shovel, {Shovel, 2, "", 0});
  Define("shovel", EMissionType::WeaponLoot, config::WeaponLootParams{Shovel});
  Start();
  // A full share was saved, but the window was not closed. The mission must not be complete on the
  // strength of the 1 alone: it opens the window once in three Frames and waits.
  Current().ReplaceProgress(1);
  for (int i = 0; i < 3; ++i) {
    Frame();
    app.Step(0.02f);
  }
  EXPECT_EQ(window.opened, 1);
  EXPECT_FALSE(Current().IsComplete());
  window.closed.Raise();
  EXPECT_TRUE(Current().IsComplete());
}

TEST_F(MissionsTest, SavedSharesBecomeCountsAgain) {
  // The first two shares fall on halves, 2.5 and 3.5, and become 2 and 4: halves go to the even
  // number. The last has nothing required, where dividing would give no number.
  const struct {
    float share;
    int required;
    const char* text;
  } cases[] = {{0.625f, 4, "2/4"}, {0.875f, 4, "4/4"}, {0.3f, 10, "3/10"}, {0.5f, 0, "0/0"}};
  for (const auto& one : cases) {
    ecs::MissionEntity& mission = missions.CreateEntity();
    mission.AddProgress(one.share);
    RestoreProgress(mission, one.required);
    EXPECT_EQ(mission.ProgressText()->Value, one.text);
    // This fails for NaN as well, so the "0/0" case has to leave a real number behind.
    EXPECT_LE(mission.Progress()->Value, 1);
  }
}

}  // namespace
}  // namespace progression
