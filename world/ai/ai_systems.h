// Characters of a type that has a task processor get an Ai entity, which lives as long as they do.
#pragma once

#include "runtime/contexts/ai_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/core/destroy_with_game_entity_system.h"
#include "runtime/ecs/reactive_system.h"
#include "world/ai/task_processors.h"

namespace world {

class CreateAiSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  CreateAiSystem(ecs::GameContext& game, ecs::AiContext& ai,
                 const std::vector<ITaskProcessorFactory*>& taskProcessorFactories);

 private:
  // Made for the first character of its type.
  struct Processor {
    ITaskProcessorFactory* factory;
    std::shared_ptr<ITaskProcessor> value;
  };

  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && !entity.IsPlayer();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& characters) override;

  ecs::AiContext& _ai;
  foundation::OrderedMap<config::ECharacterType, Processor> _processors;
};

// Only who has a scene object acts.
class ExecuteTaskSystem final : public ecs::IUpdateSystem {
 public:
  ExecuteTaskSystem(ecs::AiContext& ai, ecs::GameContext& game)
      : _game(game), _group(ai.GetGroup(ecs::AiMatcher::TaskProcessor())) {}
  void Update() override;

 private:
  ecs::GameContext& _game;
  ecs::Group<ecs::AiEntity>& _group;
};

// The countdown stays with the task, so that it can tell that it had one.
class CountdownAiSystem final
    : public core::ACountdownSystem<ecs::AiEntity, ecs::CountdownSerializableTaskCacheComponent> {
 public:
  CountdownAiSystem(ecs::AiContext& ai, core::ITimeProvider& timeProvider)
      : ACountdownSystem(ai, timeProvider,
                         ecs::AiComponentsLookup::CountdownSerializableTaskCache) {}

 private:
  bool CleanupComponent() const override { return false; }
  void OnCountdownElapsed(const ecs::CountdownSerializableTaskCacheComponent&,
                          ecs::AiEntity& entity) override {
    entity.IsCountdownElapsedTaskCache(true);
  }
};

// Who is stuck on the way counts as arrived.
class PathCountdownSystem final
    : public core::ACountdownSystem<ecs::AiEntity, ecs::PathCountdownComponent> {
 public:
  PathCountdownSystem(ecs::AiContext& ai, ecs::GameContext& game, core::ITimeProvider& timeProvider)
      : ACountdownSystem(ai, timeProvider, ecs::AiComponentsLookup::PathCountdown), _game(game) {}

 private:
  bool Filter(ecs::AiEntity& entity) override { return entity.HasPathPoints(); }
  void OnCountdownElapsed(const ecs::PathCountdownComponent& countdown,
                          ecs::AiEntity& entity) override;

  ecs::GameContext& _game;
};

class DestroyAiSystem final : public core::ADestroyWithGameEntitySystem<ecs::AiEntity> {
 public:
  DestroyAiSystem(ecs::GameContext& game, ecs::AiContext& ai)
      : ADestroyWithGameEntitySystem(game), _ai(ai) {}

 private:
  ecs::AiEntity* GetDestroyableEntity(core::Uid uid) override { return GetEntityWithUid(_ai, uid); }

  ecs::AiContext& _ai;
};

}  // namespace world
