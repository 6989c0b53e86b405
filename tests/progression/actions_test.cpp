// The graph of actions, walked by flags that the world sets.
#include "config/action_type.h"
#include "config/blockages_base.h"
#include "config/constructions_base.h"
#include "config/currencies_base.h"
#include "config/game_settings_base.h"
#include "config/weapons_base.h"
#include "economy/currency_service.h"
#include "economy/wallet_service.h"
#include "engine/transform.h"
#include "progression/actions/action_factory.h"
#include "progression/actions/action_handler.h"
#include "progression/actions/action_systems.h"
#include "progression/actions/world_action_handler.h"
#include "runtime/contexts/action_systems.h"
#include "runtime/contexts/wallet_context.h"
#include "tests/world/world_fixture.h"

namespace progression {
namespace {

using config::EActionType;
using foundation::GlobalId;
using testing::ElementsAre;

struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// Waits until the test completes it.
struct Waits : IActionHandler {
  // Keeps a reference to the list of the fixture, so the notes of all handlers end up in one
  // sequence whose order can be checked.
  explicit Waits(std::vector<std::string>& told) : told(told) {}
  void Note(std::string_view what, const ecs::ActionEntity& action) {
    told.push_back(engine::Format("{0} {1}", what, action.PrimaryGlobalId()->Value));
  }
  void StartStage(ecs::ActionEntity& action) override { Note("stage", action); }
  void Start(ecs::ActionEntity& action) override {
    // Thrown before the note is made, so action 13 never appears as started.
    if (action.PrimaryGlobalId()->Value == GlobalId(13)) throw ActionHandlerException("No gate");
    Note("start", action);
  }
  void CompleteStage(ecs::ActionEntity& action) override { Note("end", action); }

  std::vector<std::string>& told;
};

// Runs the action systems by hand on small graphs built in the test, and is itself the factory
// that the service asks for handlers. A test calls Define for its actions, then Start once, then
// Frame and Finish in turn, and reads what the handlers noted with Take.
struct ActionsTest : world::WorldTest, IActionFactory {
  // No test here defines an action 99, so completing one never matches this setting.
  ActionsTest() { settings.Data.Common.ShowRateAppOnCompleteActionId = 99; }

  // The null at the end stands for a type without a handler. The service answers it with a log
  // line and a stub.
  std::unique_ptr<IActionHandler> Create(EActionType type) override {
    if (type == EActionType::None) return std::make_unique<AutoCompleteActionHandler>();
    if (type == EActionType::DestroyGarbage) return std::make_unique<Waits>(told);
    return nullptr;
  }
  void Define(GlobalId id, GlobalId stage, std::vector<GlobalId> required,
              EActionType type = EActionType::DestroyGarbage,
              foundation::ArrayRef<config::CurrencyAmount> reward = {}) {
    // Fills the graph table directly in place of loading it. The service prepares its caches from
    // it in Start, so definitions belong before that.
    auto& graphs = base.Data.dict;
    if (!graphs.Contains("Yard")) graphs.Add("Yard", {});
    graphs.At("Yard").actions.Add(id,
                                  {id, stage, type, "", std::move(required), std::move(reward)});
  }
  // The last call only puts a command into the buffer; the first Frame turns it into actions.
  void Start() {
    initialize.Initialize();
    service.PrepareCaches("Yard");
    core::CreateCreateAvailableActions(buffer);
  }
  // The order carries the logic: creation comes before stages and starts, completion before the
  // end of a stage. Rewards come after that but before the cleanup, which removes the entities
  // that the rewards are read from. What completion puts into the buffer is picked up at the top
  // of the next frame, so a following action starts one frame later.
  void Frame() {
    createAvailable.Update();
    createStage.Update();
    configure.Update();
    startStage.Update();
    startAvailable.Update();
    update.Update();
    complete.Update();
    completeStage.Update();
    reward.Update();
    destroy.Cleanup();
  }
  // Returns the notes and leaves the list empty, so a check sees only what happened since the last
  // one.
  std::vector<std::string> Take() { return std::exchange(told, {}); }
  // The action must have been created by an earlier Frame and not yet be cleaned up, since the
  // entity is used without a check for null.
  void Finish(GlobalId id) { GetEntityWithPrimaryGlobalId(actions, id)->IsComplete(true); }

  // The members below hold references to those above them, so the order of declaration is also the
  // order in which they can be built.
  PackagedOnly packaged;
  config::ActionGraphBase base{packaged};
  config::GameSettingsBase settings{packaged};
  std::vector<std::string> told;
  ecs::ActionContext& actions = contexts.Action();
  core::GameCommandBuffer buffer;
  ActionService service{actions, base, *this};
  InitializeActionSystem initialize{actions};
  CreateAvailableActionsCmdSystem createAvailable{buffer, service};
  CreateStageActionsSystem createStage{actions, service};
  ConfigureActionSystem configure{actions, service};
  StartStageActionSystem startStage{actions, service};
  StartAvailableActionsCmdSystem startAvailable{buffer, actions, service};
  UpdateActionSystem update{actions, service};
  CompleteActionSystem complete{actions, service, buffer, settings};
  CompleteStageActionSystem completeStage{actions, service};
  config::CurrenciesBase currencies{packaged};
  economy::WalletService walletService{contexts.Wallet(), currencies};
  economy::CurrencyService currencyService{game, walletService, buffer};
  RewardActionSystem reward{actions, service, game, currencyService};
  ecs::ActionCleanupSystems destroy{actions};
};

TEST_F(ActionsTest, OneLeadsToTheNextAndStagesEndTogether) {
  Define(1, 100, {});
  Define(2, 100, {1});
  Define(3, 200, {2});
  Start();
  Frame();
  // Actions 1 and 2 share stage 100, so both are staged at once, but only 1 has nothing to wait
  // for.
  EXPECT_THAT(Take(), ElementsAre("stage 1", "stage 2", "start 1"));
  Finish(1);
  Frame();
  // Action 1 is complete, but its stage stays open because of 2, and 2 starts only in the next
  // frame.
  EXPECT_THAT(Take(), ElementsAre());
  Frame();
  EXPECT_THAT(Take(), ElementsAre("start 2"));
  Finish(2);
  Frame();
  EXPECT_THAT(Take(), ElementsAre("end 1", "end 2"));
  // With the stage over, its finished actions are removed. Until then they stay, even when they
  // were done long before.
  EXPECT_EQ(GetEntityWithPrimaryGlobalId(actions, GlobalId(1)), nullptr);
  Frame();
  EXPECT_THAT(Take(), ElementsAre("stage 3", "start 3"));
}

TEST_F(ActionsTest, EveryActionIsRewardedAlsoTheLastOfItsStage) {
  using Reward = std::vector<config::CurrencyAmount>;
  Define(1, 100, {}, EActionType::DestroyGarbage, Reward{{7, 1}});
  // Amounts of 1 and 10 make the sum of 11 possible only if both were paid once; a missing or
  // doubled reward gives another number. Action 2 ends the stage, so it is rewarded in the frame
  // that also removes it.
  Define(2, 100, {1}, EActionType::DestroyGarbage, Reward{{7, 10}});
  ecs::GameEntity& player = game.CreateEntity();
  player.IsPlayer(true);
  player.AddTransform(engine::NewObject("Player").Transform());
  Start();
  for (const int id : {1, 2}) {
    Frame();
    Finish(id);
    Frame();
  }
  Frame();
  EXPECT_EQ(currencyService.PlayerGet(7), 11);
}

TEST_F(ActionsTest, WhatWasDoneBeforeIsNeitherStartedNorRewardedAgain) {
  Define(1, 100, {}, EActionType::None);
  Define(2, 100, {1});
  // Set before Start, because the caches and the first actions have to take the finished ids into
  // account.
  actions.SetGlobalIdSet(
      std::make_shared<foundation::OrderedSet<GlobalId>>(std::initializer_list<GlobalId>{1}));
  Start();
  Frame();
  EXPECT_THAT(Take(), ElementsAre("stage 2", "start 2"));
  // The entity exists, as its stage is open, but it isn't marked complete: that mark would set off
  // completion and a reward a second time. Action 2 starts all the same.
  EXPECT_FALSE(GetEntityWithPrimaryGlobalId(actions, GlobalId(1))->IsComplete());
}

TEST_F(ActionsTest, JoinsWaitForAllTheyJoin) {
  Define(1, 100, {});
  // The type None gets a handler that completes by itself once started, so only the wait for
  // action 1 can hold it back.
  Define(2, 100, {1}, EActionType::None);
  Start();
  Frame();
  EXPECT_FALSE(IsCompleted(actions, 2)) << "though its stage is open";
  Finish(1);
  Frame();
  // The first frame completes action 1, the second starts and completes the join.
  Frame();
  EXPECT_TRUE(IsCompleted(actions, 2));
}

TEST_F(ActionsTest, MistakesInTheTablesDontStopTheStory) {
  Define(13, 100, {});
  Define(14, 100, {}, EActionType::UnlockZone);
  // A number outside the enum, as a bad table might contain. It is logged as a plain 99, where
  // UnlockZone is logged by name.
  Define(16, 100, {}, static_cast<EActionType>(99));
  // Requires all three faulty actions, so "start 15" shows that each of them was completed in
  // spite of its error.
  Define(15, 100, {13, 14, 16});
  Start();
  Frame();
  EXPECT_TRUE(log.Has("Start action '13' with type 'DestroyGarbage' error: No gate"));
  EXPECT_TRUE(log.Has("[ActionService] Cannot create action with type UnlockZone. Use stub."));
  EXPECT_TRUE(log.Has("[ActionService] Cannot create action with type 99. Use stub."));
  Frame();
  EXPECT_THAT(Take(), testing::Contains("start 15"));

  service.PrepareCaches("Moon");
  EXPECT_TRUE(log.Has("[ActionService] No action graph for 'Moon'"));
  // Action 13 was known in the Yard. Preparing a graph that doesn't exist leaves none of the old
  // actions behind.
  EXPECT_EQ(service.TryGet(13), nullptr);
}

}  // namespace
}  // namespace progression
