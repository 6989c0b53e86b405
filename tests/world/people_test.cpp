// Characters that steer themselves: along ways, through their tasks, in queues, and for hire.
#include "config/character_type.h"
#include "config/hire_assistants_base.h"
#include "engine/navigation.h"
#include "foundation/random_provider.h"
#include "media/splines/dolly_path.h"
#include "runtime/contexts/ai_systems.h"
#include "tests/world/standing_fixture.h"
#include "world/ai/action_places.h"
#include "world/ai/ai_entity_operations.h"
#include "world/ai/ai_systems.h"
#include "world/ai/task_utils.h"
#include "world/ai/way_points_graph.h"
#include "world/characters/tenants.h"
#include "world/entity_factory.h"
#include "world/hiring/hire_assistants.h"
#include "world/queues/queues.h"

namespace world {
namespace {

using config::ECharacterType;
using ecs::AiEntity;
using ecs::GameEntity;
using engine::Vector3;
using testing::ElementsAre;

TEST(WayPointsGraphTest, LeadsAlongTheWayUnlessItIsADetour) {
  WayPointsGraph graph;
  EXPECT_FALSE(graph.GetClosestPoint({}));
  EXPECT_THAT(graph.CalculatePath({}, {9, 0, 0}), ElementsAre(Vector3(9, 0, 0)));

  // Two that cost nothing between them, one further on, and one far aside.
  const Vector3 a{1, 0, 1}, b{4, 0, 1}, c{8, 0, 1}, aside{20, 0, 50};
  // A node is its index, its place, and the connections that lead out of it, each with the other's
  // index and a weight. They hold one way: nothing leads out of c.
  const WayNode first{0, a, {{1, 0}, {3, 1}}};
  graph.Configure({first, {1, b, {{0, 0}, {2, 4}}}, {2, c, {}}, {3, aside, {{2, 1}}}});
  EXPECT_EQ(first.ToString(),
            "{index: 0, position: (1.00, 0.00, 1.00), connections: [{id: 1, weight: 0},{id: 3, "
            "weight: 1}]}");
  // Behind the start, though another one is nearer.
  EXPECT_EQ(*graph.TryFindClosestNode({3.5f, 0, 1}, {9, 0, 1}), first);
  // At x 0 every node lies ahead, towards the end, so there is none to find.
  EXPECT_FALSE(graph.TryFindClosestNode({0, 0, 1}, {9, 0, 1}));
  EXPECT_EQ(graph.GetClosestPoint({5, 0, 0}), b);
  // From 0 to 5 the nodes a and b come first and then the end. From 0 to 9 the end is closest to
  // c: by b that costs 0 + 4, by the one aside 1 + 1, so the cheaper way would lead off to z 50,
  // and the path goes straight instead.
  const struct {
    Vector3 from, to;
    std::vector<Vector3> path;
  } cases[] = {
      {{0, 0, 0}, {5, 0, 0}, {a, b, {5, 0, 0}}},
      {{9, 0, 0}, {0, 0, 0}, {{0, 0, 0}}},        // one way only
      {{1, 0, 0}, {1.5f, 0, 0}, {{1.5f, 0, 0}}},  // all nodes are further than the end
      {{0, 0, 0}, {9, 0, 0}, {{9, 0, 0}}},        // the cheapest way is the one aside
  };
  for (const auto& one : cases) EXPECT_EQ(graph.CalculatePath(one.from, one.to), one.path);
}

constexpr auto Work = ETaskType(1), Rest = ETaskType(2);

struct SpotPresent final : core::EntityPresent, IHireAssistantView {
  std::string characterId = "gardener";
  const std::string& CharacterId() const override { return characterId; }
  core::EntityPresent& Present() override { return *this; }
};

// Adds the characters' own systems to the fixture's frame. They go into more, so they run after
// the interacting processors, in the order in which they are added here: an ai entity is made
// first, then its tasks are executed, then the countdowns run.
struct PeopleTest : StandingTest {
  PeopleTest() {
    more.Add(createAi).Add(executeTasks).Add(countdown).Add(pathCountdown);
    more.Add(triggerSequences).Add(updateSequences).Add(destroyAi).Add(aiCleanup);
  }
  static SpotPresent& Show(GameEntity& entity) {
    auto& present = engine::NewObject("Person").AddComponent<SpotPresent>();
    entity.AddLinkable(present);
    return present;
  }
  // Character and ai entity are two entities with the same Uid. The result is dereferenced
  // unchecked, so ask only while the ai entity exists.
  AiEntity& AiOf(const GameEntity& character) {
    return *GetEntityWithUid(contexts.Ai(), character.Uid()->Value);
  }

  // The characters of one type, all driven by the same processor.
  struct Factory final : ITaskProcessorFactory {
    explicit Factory(ECharacterType type) : type(type) {}
    ECharacterType Type() const override { return type; }
    // Hands out one shared processor, whatever it is at that moment, so a test must set it before
    // the frame in which the character gets its ai entity.
    std::shared_ptr<ITaskProcessor> Create() override { return processor; }
    ECharacterType type;
    std::shared_ptr<ITaskProcessor> processor;
  };

  // Much of what follows is built from what stands above it, so the declarations must keep this
  // order: ai and graph first, then utils, places and sequences, then the systems.
  ecs::AiContext& ai = contexts.Ai();
  WayPointsGraph graph;
  TaskUtils utils{graph, game, ai};
  foundation::RandomProvider random;
  ActionPlaces places{ai, game, random};
  SequenceService sequences{game, ai};
  Factory workers{ECharacterType::VersatileWorker}, tenants{ECharacterType::Tenant};
  CreateAiSystem createAi{game, ai, {&workers, &tenants}};
  ExecuteTaskSystem executeTasks{ai, game};
  CountdownAiSystem countdown{ai, time};
  PathCountdownSystem pathCountdown{ai, game, time};
  SequenceTriggerUpdateAiSystem triggerSequences{ai, buffer};
  SequenceUpdateAiSystem updateSequences{buffer, sequences};
  DestroyAiSystem destroyAi{game, ai};
  ecs::AiCleanupSystems aiCleanup{ai};
};

// Goes to a free place in the house and works there for a second.
struct WorkTask final : ASequentialTask {
  WorkTask(ITaskUtils& utils, IActionPlaces& places, GameEntity& house)
      : utils(utils), places(places), house(house) {}
  ETaskType Type() const override { return Work; }
  EExecuteState OnComplete() const override { return EExecuteState::Repeat; }
  std::vector<OnStageExecute> GetStages() override {
    // A stage answers Repeat while it waits and Next when it is done. The stages capture this, so
    // the task must outlive whoever keeps them.
    return {[this](GameEntity& character, AiEntity& ai) {
              const GameEntity* place = places.GetRandomFreeActionPoint(house);
              if (!place) return EExecuteState::Repeat;
              // BeginUseActionPlace and EndUseActionPlace are given no place, so it has to be
              // noted on the ai entity first.
              SetActionPlace(ai, *place);
              utils.CalculatePath(character, ai, place->Transform()->Value->Position(), 60,
                                  EPathCountdownAction::None);
              return EExecuteState::Next;
            },
            [this](GameEntity& character, AiEntity& ai) {
              if (!utils.IsPathComplete(character, ai)) return EExecuteState::Repeat;
              utils.BeginUseActionPlace(character, ai);
              // One second, which the countdown system runs down frame by frame; the next stage
              // only asks whether it is over.
              SetCountdown(ai, 1);
              return EExecuteState::Next;
            },
            [this](GameEntity& character, AiEntity& ai) {
              if (!IsCountdownElapsed(ai)) return EExecuteState::Repeat;
              utils.EndUseActionPlace(character, ai);
              return EExecuteState::Next;
            },
            [this](GameEntity& character, AiEntity& ai) {
              // Two ways to end: complete, and let a transition choose what follows, or name the
              // next task outright. A processor without transitions needs the second.
              if (!handsOver) return CompleteTask(character, ai);
              ChangeTask(ai, Rest);
              return EExecuteState::Repeat;
            }};
  }
  ITaskUtils& utils;
  IActionPlaces& places;
  GameEntity& house;
  bool handsOver = false;
};

struct RestTask final : ATask {
  ETaskType Type() const override { return Rest; }
  EExecuteState OnComplete() const override { return EExecuteState::Repeat; }
  std::vector<OnStageExecute> GetStages() override { return {CompleteTask}; }
};

struct WhenCompleted final : ITaskTransition {
  float ShouldTransition(GameEntity&, AiEntity& ai) override {
    return ai.IsTaskCompleted() ? TransitionWeight::LOW : TransitionWeight::UNPRIORITIZED;
  }
  // Clears the flag, or it would still be set when the next task begins.
  void TransitionAction(GameEntity&, AiEntity& ai) override { ai.IsTaskCompleted(false); }
};

TEST_F(PeopleTest, TheyWalkToAPlaceWorkThereAndGoOn) {
  engine::SceneObject& ground = engine::NewObject("Ground");
  ground.AddComponent<engine::NavMeshSource>().size = {20, 0.1f, 20};
  ground.AddComponent<engine::NavMeshSurface>().Build();
  // The nodes lie at z 2 while start and goal lie at z 0, so being beyond z 1.8 shows that the way
  // was taken and not the straight line.
  graph.Configure({{0, {-2, 0, 2}, {{1, 1}}}, {1, {2, 0, 2}, {}}});

  GameEntity& house = game.CreateEntity();
  GameEntity& room = game.CreateEntity();
  // The place is reached by ownership, from house to room to bench to place; the search begins at
  // the house.
  room.AddOwner(house.Uid()->Value);
  room.IsRoomPresent(true);
  room.IsComplete(true);
  GameEntity& bench = CreateRoomFurniture(game, room.Uid()->Value);
  bench.IsComplete(true);
  GameEntity& place = CreateActionPlace(game, bench.Uid()->Value, 0);
  place.AddTransform(engine::NewObject("Place").Transform());
  place.Transform()->Value->Position({5, 0, 0});
  place.AddActionPlace(std::make_shared<ActionPlaceValues>());
  place.ActionPlace()->Value->subPoint = engine::NewObject("Seat").Transform();
  // One unit away from the place itself, so that sitting and standing there can be told apart.
  place.ActionPlace()->Value->subPoint->Position({5, 0, -1});

  WorkTask work(utils, places, house);
  RestTask rest;
  WhenCompleted whenCompleted;
  const TaskBase tasks({&work, &rest});
  auto sequential = std::make_shared<SequentialTaskProcessor>("Worker", tasks);
  // Only Work is in the sequence, so the worker comes to rest only through handsOver.
  sequential->Add(Work);
  workers.processor = sequential;
  auto weighted = std::make_shared<FsmTaskProcessor>("Tenant", tasks);
  weighted->SetInitial(Work).AddTransition(Work, Rest, whenCompleted);
  tenants.processor = weighted;

  for (const ECharacterType type : {ECharacterType::VersatileWorker, ECharacterType::Tenant}) {
    SCOPED_TRACE(static_cast<int>(type));
    work.handsOver = type == ECharacterType::VersatileWorker;
    GameEntity& character = NewCharacter({-5, 0, 0}, type);
    engine::Transform& transform = *character.Transform()->Value;
    character.AddRotation({});
    character.AddNavMeshAgent(transform.Owner().AddComponent<engine::NavMeshAgent>());
    // The transform is made to follow the entity's position by hand here, because the checks below
    // read the transform.
    const auto moves = character.SubscribePosition(
        [&](GameEntity&, const Vector3& position) { transform.Position(position); }, false);
    Show(character);
    Frame();
    ASSERT_TRUE(GetEntityWithUid(ai, character.Uid()->Value));
    bool tookTheWay = false, satDown = false;
    // At most 200 frames, which are 10 seconds, so a character that gets stuck can't hang the
    // test.
    for (int frame = 0; frame < 200 && AiOf(character).TaskType()->Value != Rest; ++frame) {
      Frame();
      tookTheWay |= transform.Position().z > 1.8f;
      // Only frames in which the place is in use go on: there the character is on the seat, and
      // the house's single place is taken.
      if (!AiOf(character).IsUseActionPlace()) continue;
      satDown = true;
      EXPECT_EQ(transform.Position(), Vector3(5, 0, -1));
      EXPECT_FALSE(places.HasFreeActionPoints(house));
    }
    EXPECT_TRUE(tookTheWay && satDown);
    EXPECT_FALSE(AiOf(character).HasCountdownSerializableTaskCache());
    EXPECT_NEAR(Distance(transform.Position(), {5, 0, 0}), 0, 0.2f);
    EXPECT_TRUE(places.HasFreeActionPoints(house));
    // One frame must also clear away the ai entity, so the second pass starts with none.
    character.IsDestroyed(true);
    Frame();
    EXPECT_TRUE(ai.GetEntities().empty());
  }
}

TEST_F(PeopleTest, WhoIsTooLateIsTakenToTheEnd) {
  GameEntity& tenant = NewEntity({});
  AiEntity& entity = ai.CreateEntity();
  entity.AddUid(tenant.Uid()->Value);
  // The countdown is 0.2 seconds: after 0.1 the tenant hasn't moved, after 0.3 it is at the last
  // point without having walked.
  SetPath(entity, {{1, 0, 0}, {7, 0, 0}}, 0.2f, EPathCountdownAction::Warp);
  Frames(0.1f);
  EXPECT_EQ(tenant.Position()->Value, Vector3());
  Frames(0.2f);
  EXPECT_EQ(tenant.Position()->Value, Vector3(7, 0, 0));
  EXPECT_EQ(entity.PathPoints()->VisitedIndex, 2);
}

TEST_F(PeopleTest, WhoeverLeavesTheQueueTheOthersMoveUp) {
  GameEntity& shop = NewEntity({});
  auto& path = engine::NewObject("Queue").AddComponent<media::DollyPath>();
  path.waypoints = {{{0, 0, 0}}, {{2, 0, 0}}};
  shop.AddSequencePath(path, 3);
  const core::Uid uid = shop.Uid()->Value;
  std::vector<AiEntity*> units;
  for (const int place : {0, 1, 2}) {
    AiEntity& unit = *units.emplace_back(&ai.CreateEntity());
    unit.AddUid(NewEntity({static_cast<float>(place), 5, 0}).Uid()->Value);
    unit.AddSequenceUidSerializable(uid);
    unit.AddIndexInSequenceSerializable(place);
  }
  AiEntity& newcomer = ai.CreateEntity();
  newcomer.AddTargetUidSerializable(uid);
  ExchangeInteractableFilter filter(ai, game);
  // Dereferences the component, so ask only for units that still stand in the queue.
  const auto placeOf = [&](int i) { return units[i]->IndexInSequenceSerializable()->Value; };
  Frame();
  // Three places and three units: none is free for the newcomer.
  EXPECT_EQ(sequences.FindFreePlaceInSequence(newcomer), std::nullopt);
  EXPECT_TRUE(filter.IsInteractAvailable(shop));
  units[0]->AddServicedInSerializable(uid);
  EXPECT_FALSE(filter.IsInteractAvailable(shop)) << "one is served once";

  ResetSequence(*units[0]);
  Frame();
  EXPECT_THAT((std::vector{placeOf(1), placeOf(2)}), ElementsAre(0, 1));
  // Both moved up by one, so the gap is now at the end, at index 2.
  EXPECT_EQ(sequences.FindFreePlaceInSequence(newcomer), 2);
  EXPECT_FALSE(filter.IsInteractAvailable(shop)) << "the next is still on the way";

  units[1]->IsDestroyed(true);
  Frame();
  Frame();
  EXPECT_EQ(placeOf(2), 0);
  // Once all have moved up, the queue must come to rest and not ask for another update.
  Frame();
  EXPECT_TRUE(buffer.GetCommands<core::UpdateSequenceCmd>().empty());
}

TEST_F(PeopleTest, TenantsGetTheirStagesWithTheirLook) {
  TenantStagesFactory stages;
  ConfigureTenantSystem configure(game, stages);
  GameEntity &tenant = CreateTenant(game, {}, {}), &player = NewCharacter({});
  // The index is there before the processor is, which has to start from it and not from the first
  // stage.
  tenant.AddStageIndex(3);
  Show(tenant);
  // A player with a present too, so that the present alone can't be what earns the stages.
  Show(player);
  configure.Update();
  EXPECT_EQ(tenant.StagesProcessor()->Value->CurrentStageIndex(), 3);
  EXPECT_FALSE(player.HasStagesProcessor());
}

TEST_F(PeopleTest, WhoIsPaidForComesToWork) {
  config::HireAssistantsBase assistants(appConfig);
  assistants.Data.dict.Add("gardener", {.price = {Money, 50}});
  ConfigureHireAssistantSystem configure(game, assistants);
  CompleteByPriceHireAssistantSystem pay(game, currencyService, ads);
  CompleteHireAssistantSystem complete(game);
  GameEntity &spot = NewEntity({3, 0, 0}), &unknown = NewEntity({});
  Show(spot);
  // An id that the assistants don't have: it costs one logged error, and the good spot beside it
  // is still found.
  Show(unknown).characterId = "nobody";
  spot.IsHireAssistantPresent(true);
  unknown.IsHireAssistantPresent(true);
  configure.Update();
  EXPECT_EQ(log.Errors("nobody"), 1);
  EXPECT_EQ(HireAssistantService(game).GetHireAssistant("gardener"), &spot);

  spot.IsCurrencyDropActive(true);
  // One short of the price of 50; the unit added below completes it.
  currencyService.Add(spot, config::CurrencyAmount{Money, 49});
  pay.Update();
  EXPECT_FALSE(spot.IsComplete());
  currencyService.Add(spot, config::CurrencyAmount{Money, 1});
  // A second round must not bring a second gardener: exactly one is owned by the spot afterwards.
  for (int frame = 0; frame < 2; ++frame) {
    pay.Update();
    complete.Update();
  }
  const EntityList hired = GetOwnedEntities(game, spot, ecs::GameMatcher::CharacterType());
  ASSERT_EQ(std::distance(hired.begin(), hired.end()), 1);
  EXPECT_EQ((*hired.begin())->CharacterId()->Value, "gardener");
  EXPECT_EQ((*hired.begin())->Position()->Value, Vector3(3, 0, 0));
}

}  // namespace
}  // namespace world
