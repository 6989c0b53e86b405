// A yard with buildings that can be left and come back to. Money and goods are paid into the
// buildings' wallets directly.
#pragma once

#include <gmock/gmock.h>

#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_upgrade_service.h"
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/currencies_base.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/currency_trait.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "config/stations_base.h"
#include "config/weapon_loot_base.h"
#include "config/weapon_upgrades_base.h"
#include "config/weapons_base.h"
#include "economy/crafting/craft_systems.h"
#include "economy/crafting/crafting.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "economy/wallet_service.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "persistence/dao/app_version_service.h"
#include "persistence/states/location_state_access.h"
#include "persistence/states/location_state_vo.h"
#include "presentation/converters/converter_ep.h"
#include "presentation/factories/factory_ep.h"
#include "presentation/generators/generator_ep.h"
#include "presentation/payment/stock_ep.h"
#include "presentation/payment/stock_stacking_view.h"
#include "presentation/stations/station_ep.h"
#include "presentation/upgrades/weapon_loot_ep.h"
#include "presentation/upgrades/weapon_upgrade_ep.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/craft_systems.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/contexts/weapon_systems.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/entity_link.h"
#include "services/ads_service.h"
#include "tests/persistence/temporary_data_folder.h"
#include "tests/runtime/core/fake_time.h"
#include "world/converters/converter_systems.h"
#include "world/factories/factory_service.h"
#include "world/factories/factory_systems.h"
#include "world/frame_systems.h"
#include "world/generators/generator_systems.h"
#include "world/location/location_view.h"
#include "world/payment/currency_drop_systems.h"
#include "world/stations/station_systems.h"
#include "world/upgrades/weapon_upgrade_systems.h"

namespace presentation {

using config::CurrencyAmount;
using ecs::GameEntity;
using foundation::GlobalId;

constexpr GlobalId Money = 1, Food = 2, Planks = 3;
constexpr GlobalId Tree = 10, Stand = 11, Trader = 12, Bench = 13, Shed = 14, CrowbarLoot = 15;
constexpr GlobalId PlanksRecipe = 20, FruitRecipe = 21, Crowbar = 30;

// Handed to every config base in Tables; the rows themselves are added by hand there.
struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};
struct FixedVersion : persistence::IAppVersionService {
  persistence::Version Version() const override { return {2, 0, 1}; }
};
// A rewarded ad counts as watched at once: onRewarded runs before the call returns, and the last
// callback is never run. The callback of an interstitial is dropped, so nothing that waits for it
// goes on.
struct NoAds : services::IAdsService {
  void ShowInterstitial(std::string_view, std::function<void()>) override {}
  void ShowRewarded(std::string_view, std::function<void()> onRewarded,
                    std::function<void()>) override {
    onRewarded();
  }
};

struct Recipes : config::ICraftBase {
  const config::CraftVo* TryGet(GlobalId id) const override { return byId.Find(id); }
  const foundation::SerializedMap<GlobalId, config::CraftVo>& Dictionary() const override {
    return byId;
  }
  // Searches the recipes by what they yield and returns the first match: Planks gives
  // PlanksRecipe, Food gives FruitRecipe. Money, which no recipe yields, gives GlobalId::Empty.
  GlobalId TryGetCraftId(GlobalId currencyId) const override {
    for (const auto& [id, recipe] : byId) {
      if (recipe.outCurrency.id == currencyId) return id;
    }
    return GlobalId::Empty;
  }
  foundation::SerializedMap<GlobalId, config::CraftVo> byId;
};

// The game's config with one small row per kind of building. Yard keeps a reference to it, so it
// must outlive every yard. The currency assets it fills are shared by the whole process, so two of
// these must not live at the same time.
struct Tables {
  Tables() {
    // The cap is no multiple of the portion: after 10 and 20 a third full portion would make 30
    // and pass the 25.
    generators.Data.dict.Add(Tree, {.name = "tree",
                                    .price = {{Money, 30}},
                                    .produceCurrency = {Food, 10},
                                    .produceTimeS = 2,
                                    .maxAmount = 25});
    // One cycle turns 3 Food into 5 Planks. The input holds enough for ten cycles, but the output
    // is full after three (3 * 5 = 15).
    factories.Data.dict.Add(Stand, {.name = "stand",
                                    .priceAmount = {{Money, 60}},
                                    .inCurrencyAmount = {Food, 3},
                                    .maxInAmount = 30,
                                    .outCurrencyAmount = {Planks, 5},
                                    .maxOutStackAmount = 15,
                                    .produceDelayS = 2});
    converters.Data.dict.Add(Trader, {.inCurrency = {Food, 4},
                                      .outCurrency = {Planks, 3},
                                      .priceCurrency = {{Money, 40}},
                                      .convertDurationS = 2});
    // The price has two currencies, so paying only the Money must not be enough to buy it.
    stations.Data.stationsById.Add(Bench, {.name = "bench", .price = {{Money, 20}, {Planks, 2}}});
    crafts.byId.Add(
        PlanksRecipe,
        {.inCurrency = {{Food, 6}}, .outCurrency = {Planks, 4}, .produceTimeSeconds = 8});
    // Takes what PlanksRecipe yields and gives back what that one consumes, so one order can feed
    // the other.
    crafts.byId.Add(
        FruitRecipe,
        {.inCurrency = {{Planks, 1}}, .outCurrency = {Food, 2}, .produceTimeSeconds = 2});
    config::WeaponUpgradesVo shed{.name = "shed", .price = {{Money, 50}}};
    // The entries are for levels 2 and 3, since level 1 comes from the loot. The weapon row below
    // therefore has three levels, and a new upgrade entry needs one more there.
    shed.weapons.Add(Crowbar, {Crowbar,
                               {{.level = 2, .durationS = 5, .price = {{Money, 70}, {Planks, 6}}},
                                {.level = 3, .durationS = 5, .price = {{Money, 90}}}}});
    upgrades.Data.dict.Add(Shed, shed);
    weapons.Data.weaponById.Add(Crowbar, {"crowbar", {{}, {}, {}}});
    weaponLoot.Data.weaponLootById.Add(CrowbarLoot, {.weaponId = Crowbar, .level = 1});
    // Removes what an earlier Tables or test may have left in the shared assets before the new
    // ones are loaded.
    config::CurrencyAssets::Clear();
    // The constant Food goes by the name "Fruit" in the table and in the assets.
    for (const auto& [id, name] :
         {std::pair{Money, "Money"}, std::pair{Food, "Fruit"}, std::pair{Planks, "Planks"}}) {
      const config::CurrencyVo currency{name, 0, config::ECurrencyTrait::Material, 0};
      currencies.Data.dict.Add(id, currency);
      // The asset gets the same data as the table row, so both ways to look up a currency agree.
      config::CurrencyAssets::Preload(id, name)->Vo = currency;
    }
  }
  ~Tables() {
    config::CurrencyAssets::Clear();
    // Comes after Clear, so that the assets just let go can be forgotten as unused.
    engine::ForgetUnusedAssets();
  }

  // Stands before the bases because each of them is constructed with it.
  PackagedOnly packaged;
  config::CurrenciesBase currencies{packaged};
  config::GeneratorsBase generators{packaged};
  config::FactoriesBase factories{packaged};
  config::ConvertersBase converters{packaged};
  config::StationsBase stations{packaged};
  Recipes crafts;
  config::WeaponUpgradesBase upgrades{packaged};
  config::WeaponsBase weapons{packaged};
  config::WeaponLootBase weaponLoot{packaged};
};

// One visit: contexts, scene and systems in the game's order.
struct Yard {
  // Reads the record into the contexts first, then builds the scene, and initializes the systems
  // last, when entities, location and buildings are all there for them to find. An empty record
  // makes a first visit.
  explicit Yard(engine::Application& app, const Tables& tables,
                const persistence::LocationStateVo& record = {})
      : app(app), tables(tables) {
    state.Read(record);
    gameUid.Initialize();
    auto& location = engine::NewObject("Location").AddComponent<world::LocationView>();
    // One surface serves both fields of the view.
    location.playerNavMeshSurface = location.trajectoryNavigation =
        location.Owner().AddComponent<engine::NavMeshSurface>();
    holder.Value(location);
    // A record from an earlier visit may have brought the player back already; a second one must
    // not be added.
    if (!game.PlayerEntity()) {
      GameEntity& player = game.CreateEntity();
      player.IsPlayer(true);
      player.IsCharacterPresent(true);
      player.ReplacePosition({});
      player.ReplaceRotation({});
      player.ReplaceLevel(1);
    }
    Build<GeneratorEp>(Tree);
    auto& stand = Build<FactoryEp>(Stand);
    // The stand has two drop places, one for its price and one for the goods it works on.
    stand.buyFactoryCurrencyDrop = AddPart<CurrencyDropPlaceEp>(stand);
    stand.inCurrencyDrop = AddPart<CurrencyDropPlaceEp>(stand);
    Build<ConverterEp>(Trader);
    Build<StationEp>(Bench);
    auto& shed = Build<WeaponUpgradeEp>(Shed);
    shed.buyCurrencyDropEp = AddPart<CurrencyDropPlaceEp>(shed);
    // Made without Build, since loot has no stock and keeps its id in weaponLootId.
    engine::SceneObject& loot = engine::NewObject("Loot");
    loot.AddComponent<core::EntityLink>();
    loot.AddComponent<WeaponLootEp>().weaponLootId = CrowbarLoot;

    // The order of these calls is the order in which the systems run, whatever the order of the
    // members below. A new system must be added here as well as declared, or Run never reaches it.
    systems.Add(initializeCrafts).Add(initializeConverters).Add(initializeStations);
    systems.Add(initializeLoot).Add(initializeUpgrades);
    systems.Add(destroyOrder).Add(upgradeWeapon).Add(unlockStation).Add(craftCountdown);
    systems.Add(startCrafting).Add(craftProgress).Add(endOrder).Add(endCrafting).Add(fastest);
    systems.Add(initializeFactories).Add(initializeGenerators);
    systems.Add(countdown).Add(buyFactory).Add(endCycle).Add(unlockFactory);
    systems.Add(buyGenerator).Add(endInterval).Add(startGenerator);
    systems.Add(buyStation).Add(buyUpgrade).Add(buyConverter).Add(endConversion).Add(endUpgrade);
    systems.Add(startCycle).Add(openZones).Add(progress);
    systems.Initialize();
  }
  // Empties the whole active scene, not just what this yard built. The step lets the destruction
  // take place while the contexts and systems are still alive, since members go only after this
  // body. It also means that two yards must not exist side by side.
  ~Yard() {
    for (engine::SceneObject* root : engine::ActiveScene().Roots()) engine::Destroy(*root);
    app.Step(0.01f);
  }

  template <class TPresent>
  static TPresent& AddPart(core::EntityPresent& owner) {
    engine::SceneObject& object = engine::NewObject("Part", &owner.Owner());
    object.AddComponent<core::EntityLink>();
    auto& part = object.AddComponent<TPresent>();
    owner.ownedPresents.push_back(part);
    return part;
  }
  template <class TPresent>
  static TPresent& Build(GlobalId id) {
    engine::SceneObject& object = engine::NewObject("Building");
    object.AddComponent<core::EntityLink>();
    auto& building = object.AddComponent<TPresent>();
    building.id = id;
    auto& stock = AddPart<StockEp>(building);
    // The view that shows the stacks sits on the same object as the stock.
    stock.stackable.values->view = stock.Owner().template AddComponent<StockStackingView>();
    return building;
  }

  // The id must belong to an entity of this yard, as the result is dereferenced without a check.
  // The reference ends with the yard, so fetch it again after a Restart.
  GameEntity& Get(GlobalId id) { return *GetEntityWithPrimaryGlobalId(game, id); }
  int64_t Held(GlobalId building, GlobalId currency) {
    return currencyService.Get(Get(building), currency);
  }
  // Only marks the drop as active and fills the building's wallet. The purchase or production that
  // follows needs a Run.
  void Pay(GlobalId building, const CurrencyAmount& amount) {
    Get(building).IsCurrencyDropActive(true);
    EXPECT_TRUE(currencyService.Add(Get(building), amount));
  }
  // Plays the player picking goods up. Taking them from the wallet is only half of it: each part
  // the building owns is then passed to the processor for collected currency, which is not among
  // the systems and so would not run otherwise.
  void Take(GlobalId building, const CurrencyAmount& amount) {
    EXPECT_TRUE(currencyService.Sub(Get(building), amount));
    for (GameEntity& part : GetEntitiesWithOwner(game, Get(building).Uid()->Value)) {
      collected.Process(part, *game.PlayerEntity());
    }
  }
  void Run(float seconds) {
    time.delta = 0.1f;
    // Runs in frames of 0.1 s. The 0.01 absorbs the rounding of the summed floats, which could
    // otherwise add a frame: for 2 seconds the twentieth frame starts at about 1.9, below 1.99,
    // and at about 2.0 the loop ends. Run(0) runs no frame.
    for (float passed = 0; passed < seconds - 0.01f; passed += time.delta) {
      time.time += time.delta;
      systems.Update();
      // Events follow the systems, so listeners see what this frame changed, and the cleanups come
      // only after the listeners have had their turn.
      events.Update();
      craftEvents.Update();
      weaponEvents.Update();
      cleanup.Cleanup();
      craftCleanup.Cleanup();
      weaponCleanup.Cleanup();
      // Commands of these two kinds last for one frame; left in the buffer they would still be
      // there for the systems in the next.
      buffer.Clear<economy::WalletOperationCmd>();
      buffer.Clear<core::UpdateRemainingPriceCmd>();
    }
  }
  // Collects the state into a new record and leaves the yard as it is, so a test may save and then
  // go on.
  persistence::LocationStateVo Save() const {
    persistence::LocationStateVo record;
    state.Write(record);
    return record;
  }

  engine::Application& app;
  const Tables& tables;
  // Stands before all that refers to it: the members below take references to these contexts and
  // must be destroyed first.
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  ecs::CraftContext& crafts = contexts.Craft();
  ecs::WeaponContext& weapons = contexts.Weapon();
  FixedVersion version;
  // Uses the same contexts as the systems, so a record read here is what they start from and Save
  // sees what they did.
  persistence::LocationStateAccess state{game,
                                         contexts.Wallet(),
                                         contexts.Craft(),
                                         contexts.Action(),
                                         contexts.Mission(),
                                         contexts.Location(),
                                         contexts.Attribute(),
                                         contexts.Buff(),
                                         version};
  world::GameUidEntitySystem gameUid{game};
  // Shared by all systems that measure time and moved forward only by Run, so nothing depends on
  // the real clock.
  core::FakeTime time;
  // Shared by the currency service, the weapon upgrade service and the system that carries out
  // weapon upgrades.
  core::GameCommandBuffer buffer;
  NoAds ads;
  world::LocationViewHolder holder;
  economy::WalletService walletService{contexts.Wallet(), tables.currencies};
  economy::CurrencyService implementation{game, walletService, buffer};
  // Systems and tests go through the interface; the object above it only provides the
  // implementation.
  economy::ICurrencyService& currencyService = implementation;

  combat::WeaponService weaponService{weapons, {}};
  combat::WeaponUpgradeService upgradeService{game, weapons, tables.weapons, tables.upgrades,
                                              buffer};
  economy::CraftInitializeSystem initializeCrafts{crafts, tables.crafts};
  economy::CraftDestroySystem destroyOrder{crafts};
  economy::CraftCountdownSystem craftCountdown{crafts, time};
  economy::StationStartProducingCraftSystem startCrafting{crafts, game, tables.stations};
  economy::CraftProgressUpdateSystem craftProgress{crafts};
  economy::CraftProgressCompleteSystem endOrder{crafts, tables.crafts};
  economy::StationCompleteProducingCraftSystem endCrafting{crafts, game, tables.stations};
  economy::UpdateFastestCompleteCraftSystem fastest{crafts};
  combat::UpgradeWeaponCmdSystem upgradeWeapon{game, weapons, buffer, nullptr};
  world::ConverterInitializeSystem initializeConverters{game, holder, tables.converters};
  world::BuyConverterSystem buyConverter{game, currencyService, ads};
  world::ConverterCompleteSystem endConversion{game};
  world::InitializeStationSystem initializeStations{game, holder, tables.stations};
  world::BuyStationSystem buyStation{game, currencyService, ads, tables.stations};
  world::UnlockStationSystem unlockStation{game};
  world::WeaponUpgradeInitializeSystem initializeUpgrades{game, holder, tables.upgrades};
  world::BuyWeaponUpgradeSystem buyUpgrade{game, currencyService, ads, tables.upgrades};
  // It is added after upgradeWeapon, so a command that upgradeService buffers here is met by that
  // system in the next frame at the earliest. A test needs to run one frame more to see the
  // result.
  world::WeaponUpgradeCompleteSystem endUpgrade{game, upgradeService, tables.upgrades,
                                                tables.weapons};
  world::WeaponLootInitializeSystem initializeLoot{game, weapons, weaponService, holder,
                                                   tables.weaponLoot};
  // Not added to the systems: picking up the tool happens only when a test calls this processor.
  world::WeaponLootInteractingProcessor takeTool{game, weapons, weaponService, nullptr,
                                                 tables.weaponLoot};

  world::FactoryService factoryService{currencyService, tables.factories};
  // Called from Take and not part of the systems either.
  world::CurrencyCollectedGeneratorsProcessor collected{game};
  world::FactoriesInitializeSystem initializeFactories{game, holder, tables.factories,
                                                       currencyService, factoryService};
  world::GeneratorsInitializeSystem initializeGenerators{game, holder, tables.generators};
  world::CountdownGameSystem countdown{game, contexts.Attribute(), time};
  world::BuyFactorySystem buyFactory{game, currencyService, ads, tables.factories};
  world::FactoriesCountdownRemovedSystem endCycle{game, tables.factories, currencyService,
                                                  factoryService};
  world::UnlockFactorySystem unlockFactory{game};
  world::BuyGeneratorSystem buyGenerator{game, currencyService, ads, tables.generators};
  world::GeneratorCountdownRemovedSystem endInterval{game, tables.generators, currencyService};
  world::StartGeneratorSystem startGenerator{game, tables.generators, currencyService};
  world::FactoryCurrencyChangedSystem startCycle{game, time, tables.factories, factoryService};
  world::ActiveCurrencyDropCountdownSystem openZones{game, time};
  world::UpdateProgressFactorySystem progress{game, time, tables.factories};
  // Declared after the systems added to it, so it is destroyed before them.
  ecs::Systems systems;
  ecs::GameEventSystems events{game};
  ecs::GameCleanupSystems cleanup{game};
  ecs::CraftEventSystems craftEvents{crafts};
  ecs::CraftCleanupSystems craftCleanup{crafts};
  ecs::WeaponEventSystems weaponEvents{weapons};
  ecs::WeaponCleanupSystems weaponCleanup{weapons};
};

// The folder is the first base, so saves and preferences already point to it when the members are
// built. Each test starts with a yard on its first visit.
struct BuildingsTest : TemporaryDataFolder, testing::Test {
  // Leaves the yard and comes back.
  void Restart() {
    const persistence::LocationStateVo record = yard->Save();
    yard.reset();
    yard.emplace(app, tables, record);
  }

  engine::Application app;
  engine::LogCapture log;
  Tables tables;
  // Last, and so destroyed first: the destructor of Yard still steps app, and its systems refer to
  // tables.
  std::optional<Yard> yard{std::in_place, app, tables};
};

}  // namespace presentation
