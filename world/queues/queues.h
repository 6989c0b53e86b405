// Characters that queue before a thing, along its path: the first is served, the others wait behind
// it. Who is in which queue, and where, stands in the Ai entities; a system keeps the places
// numbered 0, 1, 2 ... without gaps.
#pragma once

#include <optional>

#include "runtime/contexts/ai_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/interval_system.h"
#include "runtime/ecs/command_system.h"
#include "runtime/ecs/reactive_system.h"
#include "world/interaction/interactable_subsystems.h"

namespace world {

class IActionPlaces;
class IAiService;

class ISequenceService {
 public:
  virtual ~ISequenceService() = default;
  // Numbers the places anew, in their order.
  virtual void UpdateSequence(core::Uid uid) = 0;
  // Null unless the first one is there.
  virtual ecs::GameEntity* GetFirstInSequence(core::Uid uid) = 0;
  // The place behind the last one in the queue that this character makes for; none when it is full.
  virtual std::optional<int> FindFreePlaceInSequence(const ecs::AiEntity& entity) = 0;
};

class SequenceService final : public ISequenceService {
 public:
  SequenceService(ecs::GameContext& game, ecs::AiContext& ai) : _game(game), _ai(ai) {}
  void UpdateSequence(core::Uid uid) override;
  ecs::GameEntity* GetFirstInSequence(core::Uid uid) override;
  std::optional<int> FindFreePlaceInSequence(const ecs::AiEntity& entity) override;

 private:
  ecs::GameContext& _game;
  ecs::AiContext& _ai;
};

// Somebody changed place or left.
class SequenceTriggerUpdateAiSystem final : public ecs::ReactiveSystem<ecs::AiEntity> {
 public:
  SequenceTriggerUpdateAiSystem(ecs::AiContext& ai, core::IGameCommandBuffer& commandBuffer);
  ~SequenceTriggerUpdateAiSystem() override;

 private:
  bool Filter(ecs::AiEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.HasSequenceUidSerializable();
  }
  void Execute(const ecs::Entities<ecs::AiEntity>& entities) override;
  void OnLeft(ecs::GroupBase& group, ecs::Entity& entity, int index, ecs::IComponent& component);

  core::IGameCommandBuffer& _commandBuffer;
  ecs::Group<ecs::AiEntity>& _queuing;
};

class SequenceUpdateAiSystem final : public ecs::CommandUpdateSystem<core::UpdateSequenceCmd> {
 public:
  SequenceUpdateAiSystem(core::IGameCommandBuffer& commandBuffer, ISequenceService& sequenceService)
      : CommandUpdateSystem(commandBuffer), _sequenceService(sequenceService) {}

 private:
  void Execute(std::span<core::UpdateSequenceCmd> commands) override;

  ISequenceService& _sequenceService;
};

// Nothing can be done at a thing with a queue while nobody stands at the front.
class SequenceWaitFirstUnitAiSystem final : public core::IntervalUpdateSystem {
 public:
  SequenceWaitFirstUnitAiSystem(core::ITimeProvider& timeProvider, ecs::AiContext& ai,
                                ecs::GameContext& game)
      : IntervalUpdateSystem(timeProvider, 0.1f),
        _ai(ai),
        _game(game),
        _group(game.GetGroup(ecs::GameMatcher::SequencePath())) {}

 private:
  void UpdateInterval() override;

  ecs::AiContext& _ai;
  ecs::GameContext& _game;
  ecs::Group<ecs::GameEntity>& _group;
};

// ... nor for somebody who was served there already.
class ExchangeInteractableFilter final : public IInteractableFilter {
 public:
  ExchangeInteractableFilter(ecs::AiContext& ai, ecs::GameContext& game) : _ai(ai), _game(game) {}
  bool IsInteractAvailable(const ecs::GameEntity& interactable) const override;

 private:
  ecs::AiContext& _ai;
  ecs::GameContext& _game;
};

class IExchangeBuildingService {
 public:
  virtual ~IExchangeBuildingService() = default;
  // Open while somebody waits and there is room inside.
  virtual void RefreshState(ecs::GameEntity& building) = 0;
};

class ExchangeBuildingService final : public IExchangeBuildingService {
 public:
  ExchangeBuildingService(IAiService& aiService, IActionPlaces& actionPlaces)
      : _aiService(aiService), _actionPlaces(actionPlaces) {}
  void RefreshState(ecs::GameEntity& building) override;

 private:
  IAiService& _aiService;
  IActionPlaces& _actionPlaces;
};

}  // namespace world
