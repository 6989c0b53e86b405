// Characters that stand at things. Frame() runs the systems that this takes, in the game's order.
#pragma once

#include "config/character_type.h"
#include "config/currencies_setting.h"
#include "config/game_settings_base.h"
#include "economy/currency_drop_service.h"
#include "economy/currency_pool_service.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "runtime/contexts/game_systems.h"
#include "services/ads_service.h"
#include "tests/economy/economy_fixture.h"
#include "tests/persistence/temporary_data_folder.h"
#include "tests/runtime/core/fake_time.h"
#include "world/frame_systems.h"
#include "world/game_groups.h"
#include "world/interaction/interactable_subsystems.h"
#include "world/interaction/interactable_values.h"
#include "world/interaction/interacting_processors.h"
#include "world/interaction/interaction_systems.h"
#include "world/loot/currency_loot_interacting_processor.h"
#include "world/loot/loot_systems.h"
#include "world/payment/currency_drop_place_interacting_processor.h"
#include "world/payment/currency_drop_systems.h"
#include "world/payment/return_paid_currency_system.h"
#include "world/payment/stock_interacting_processor.h"
#include "world/payment/subtract_required_currency_system.h"

namespace world {

// Sells whatever has a price, again and again.
struct SellSystem final : ASubtractRequiredCurrencySystem {
  // Works on entities with a Price; the base class does the subtracting and calls
  // OnCurrencySubtracted, where the sale is only counted.
  SellSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
             services::IAdsService& adsService)
      : ASubtractRequiredCurrencySystem(game, ecs::GameMatcher::Price(), currencyService,
                                        adsService) {}
  void OnCurrencySubtracted(ecs::GameEntity&) override { ++sold; }
  int sold = 0;
};

// Notes the places of interstitials and never calls back, so code that waits for an ad to end
// doesn't go on.
struct NoAds : services::IAdsService {
  void ShowInterstitial(std::string_view place, std::function<void()>) override {
    places.emplace_back(place);
  }
  void ShowRewarded(std::string_view, std::function<void()>, std::function<void()>) override {}
  std::vector<std::string> places;
};

// A whole small game for one test. What is used but not declared here, such as game, app, buffer
// and currencyService, comes from the bases. TemporaryDataFolder is the first base, so it is there
// before EconomyTest is built and goes after it.
struct StandingTest : TemporaryDataFolder, economy::EconomyTest {
  StandingTest() {
    // Must come before the first entity: the fixtures built on this one make theirs in member
    // initializers, right after this constructor, and read their Uid at once.
    gameUid.Initialize();
    settings.Data.Common.DropCurrencyTimeoutS = 2;
    currenciesSetting.dropAmountCurve = engine::Curve({{0, 1}, {1, 5}});
    // The order counts. sell stands before process, so what is paid in one frame is taken in the
    // next. more is still empty here; systems goes by the object itself, so what a derived fixture
    // adds later runs too.
    systems.Add(dropActive).Add(ignoreRemove).Add(interactable).Add(loot).Add(removeInteract);
    systems.Add(sell).Add(process).Add(more).Add(destroyInteractable).Add(returnPaid).Add(collect);
    systems.Add(completed).Add(removeInteractable);
  }

  ecs::GameEntity& NewEntity(engine::Vector3 place) {
    ecs::GameEntity& entity = game.CreateEntity();
    entity.AddTransform(engine::NewObject("Thing").Transform());
    entity.AddPosition(place);
    // Position component and transform are set one by one, here as in Walk, so that they agree
    // from the start.
    entity.Transform()->Value->Position(place);
    return entity;
  }
  ecs::GameEntity& NewCharacter(engine::Vector3 place,
                                config::ECharacterType type = config::ECharacterType::Player) {
    ecs::GameEntity& character = NewEntity(place);
    character.AddCharacterType(type);
    return character;
  }
  // Open, and as wide as one step.
  ecs::GameEntity& NewInteractable(engine::Vector3 place) {
    ecs::GameEntity& thing = NewEntity(place);
    thing.AddInteractable(std::make_shared<InteractableValues>());
    return thing;
  }
  static InteractableValues& ValuesOf(const ecs::GameEntity& thing) {
    return *thing.Interactable()->Value;
  }
  // Puts it there at once, without a path or a frame in between.
  static void Walk(ecs::GameEntity& entity, engine::Vector3 place) {
    entity.Position()->Value = place;
    entity.Transform()->Value->Position(place);
  }

  // One turn of the game: first the clock, the application and the tweens, then the systems, then
  // the events. The two kinds of commands are cleared only after that, so all systems of the frame
  // can read them and none is left over for the next one. Cleanup comes last.
  void Frame(float seconds = 0.05f) {
    time.time += seconds;
    time.delta = seconds;
    app.Step(seconds);
    engine::StepManualTweens(seconds, seconds);
    systems.Update();
    events.Update();
    buffer.Clear<economy::WalletOperationCmd>();
    buffer.Clear<core::UpdateRemainingPriceCmd>();
    systems.Cleanup();
    cleanup.Cleanup();
  }
  // Takes seconds, not a count: Frames(3) is 60 frames of 0.05.
  void Frames(float seconds) {
    for (float passed = 0; passed < seconds - 0.001f; passed += 0.05f) Frame();
  }

  // Members are built from top to bottom and many are given those above them, so a new one goes
  // below all that it uses.
  core::FakeTime time;
  GameUidEntitySystem gameUid{game};
  GameGroups groups{game};
  config::GameSettingsBase settings{appConfig};
  config::CurrenciesSetting currenciesSetting;
  NoAds ads;
  economy::CurrencyPoolService pools;
  economy::CurrencyDropService drops{game, groups, currencyService, pools};

  CurrencyDropPlaceInteractingProcessor pay{game, currencyService,  drops, settings,
                                            time, currenciesSetting};
  CurrencyLootInteractingProcessor takeLoot{currencyService};
  DestroyOnInteractedProcessor destroy;
  StockInteractingProcessor takeStock{game, currencyService};

  IgnoreInteractingSubsystem ignoring{game};
  StayInTriggerSubsystem staying{game, groups};
  CheckConditionsSubsystem checking{game, time};
  FilterInteractProcessSubsystem filtering{game, {}};
  InteractProcessSubsystem interacting{game, contexts.Attribute(), time};

  CurrencyDropActiveSystem dropActive{game};
  IgnoreRemoveInteractCleanupSystem ignoreRemove{game};
  InteractableSystem interactable{ignoring, staying, checking, filtering, interacting};
  CurrencyLootInstantiateSystem loot{game, pools};
  RemoveInteractCleanupSystem removeInteract{game};
  SellSystem sell{game, currencyService, ads};
  // Is given the addresses of the four processors above, which therefore must live as long as it
  // does.
  ProcessInteractingSystem process{game, {&pay, &takeLoot, &destroy, &takeStock}};
  DestroyInteractableCleanupSystem destroyInteractable{game};
  ReturnPaidCurrencySystem returnPaid{game, currencyService, drops};
  CurrencyLootCollectSystem collect{game, currencyService};
  InteractCompletedSystem completed{game};
  RemoveInteractableSystem removeInteractable{game};
  ecs::Systems more;  // what a test adds: it runs after the processors
  ecs::Systems systems;
  ecs::GameEventSystems events{game};
  ecs::GameCleanupSystems cleanup{game};
};

}  // namespace world
