/*
 * Gives characters their Ai entities and moves them on. CreateAiSystem pairs a character with an
 * Ai entity of the same uid and hands it the processor of its type; ExecuteTaskSystem then finds
 * the character again by that uid and lets the processor do one step. PathCountdownSystem ends a
 * way that took too long by changing the path that TaskUtils reads.
 */
#include "world/ai/ai_systems.h"

#include "runtime/di/binding.h"

namespace world {

using ecs::AiEntity;
using ecs::GameEntity;

CreateAiSystem::CreateAiSystem(ecs::GameContext& game, ecs::AiContext& ai,
                               const std::vector<ITaskProcessorFactory*>& taskProcessorFactories)
    : ReactiveSystem(game, {ecs::GameMatcher::CharacterType().Added()}), _ai(ai) {
  for (ITaskProcessorFactory* factory : taskProcessorFactories) {
    _processors.Add(factory->Type(), {factory, nullptr});
  }
}

void CreateAiSystem::Execute(const ecs::Entities<GameEntity>& characters) {
  for (const GameEntity& character : characters) {
    Processor* processor = _processors.Find(character.CharacterType()->Value);
    if (!processor) continue;
    // Characters of one type share this processor, so it mustn't hold anything about a single one.
    if (!processor->value) processor->value = processor->factory->Create();
    const core::Uid uid = character.Uid()->Value;
    // It may come from a saved record.
    AiEntity* entity = GetEntityWithUid(_ai, uid);
    if (!entity) {
      entity = &_ai.CreateEntity();
      entity->AddUid(uid);
      // Tasks read State without asking whether it is there. An entity that already exists keeps
      // its own and goes on from that stage.
      entity->AddState(0);
    }
    entity->ReplaceTaskProcessor(processor->value);
  }
}

void ExecuteTaskSystem::Update() {
  for (AiEntity& entity : _group.GetEntities()) {
    if (entity.IsDestroyed()) continue;
    GameEntity* character = GetEntityWithUid(_game, entity.Uid()->Value);
    // Who is skipped here keeps task and stage and goes on from them later.
    if (!character || !character->HasLinkable()) continue;
    entity.TaskProcessor()->Value->Execute(*character, entity);
  }
}

void PathCountdownSystem::OnCountdownElapsed(const ecs::PathCountdownComponent& countdown,
                                             AiEntity& entity) {
  const auto path = entity.PathPoints();
  // Past the end: with 3 points it becomes 3, IsPathComplete looks for point 4 and finds none
  // left. Filter has made sure that there is a path.
  path->VisitedIndex = path->Value.Length();
  if (countdown.Action != EPathCountdownAction::Warp || path->Value.empty()) return;
  GameEntity* character = GetEntityWithUid(_game, entity.Uid()->Value);
  if (character && !character->IsDestroyed()) character->ReplacePosition(*(path->Value.end() - 1));
}

BOUND_AS(CreateAiSystem, ecs::ISystem)
BOUND_AS(ExecuteTaskSystem, ecs::ISystem)
BOUND_AS(CountdownAiSystem, ecs::ISystem)
BOUND_AS(PathCountdownSystem, ecs::ISystem)
BOUND_AS(DestroyAiSystem, ecs::ISystem)

}  // namespace world
