/*
 * Keeps the places in each queue numbered and decides when the thing at its head may be used. A
 * changed index or a unit that leaves puts a command in the buffer; SequenceUpdateAiSystem takes
 * each queue once from the batch, and UpdateSequence closes the gaps. Membership and index live in
 * the Ai entities, position and path in the Game entities, and the shared uid joins them. The
 * remaining classes turn the state of the front place into a yes or no for interaction.
 */
#include "world/queues/queues.h"

#include <algorithm>

#include "foundation/heap_sort.h"
#include "foundation/vectors.h"
#include "media/splines/dolly_path.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/temporary_list.h"
#include "world/ai/action_places.h"
#include "world/ai/ai_entity_operations.h"

namespace world {

using ecs::AiEntity;
using ecs::GameEntity;

namespace {

// An entity marked as destroyed can still be found by its uid, but counts as gone here.
GameEntity* FindAlive(ecs::GameContext& game, core::Uid uid) {
  GameEntity* entity = GetEntityWithUid(game, uid);
  return entity && !entity->IsDestroyed() ? entity : nullptr;
}

// Null while the first one isn't at the front. Heights don't matter.
const AiEntity* FindUnitAtFront(ecs::GameContext& game, ecs::AiContext& ai,
                                const GameEntity& owner) {
  const AiEntity* first = FindFirstUnit(ai, owner.Uid()->Value);
  const GameEntity* unit = first ? FindAlive(game, first->Uid()->Value) : nullptr;
  if (!unit || !unit->HasPosition()) return nullptr;
  const engine::Vector3 way = owner.SequencePath()->GetPositionByIndex(0) - unit->Position()->Value;
  // The distance is squared, so the limit is 0.1: a unit 0.08 away is at the front, one 0.12 away
  // isn't.
  return foundation::To2D(way).SqrMagnitude() <= 0.01f ? first : nullptr;
}

}  // namespace

// Sorts by the old index and counts up from 0, so 1, 2, 4 become 0, 1, 2. Units that share an
// index come apart: 0, 0, 1 also ends as 0, 1, 2.
void SequenceService::UpdateSequence(core::Uid uid) {
  ecs::TemporaryList<AiEntity*> units;
  for (AiEntity& unit : GetEntitiesWithSequenceUidSerializable(_ai, uid)) {
    // A unit can belong to the queue before it has a place; it gets no number here.
    if (unit.HasIndexInSequenceSerializable()) units->push_back(&unit);
  }
  foundation::MinHeapSort(*units, [](const AiEntity* a, const AiEntity* b) {
    const int first = a->IndexInSequenceSerializable()->Value;
    const int second = b->IndexInSequenceSerializable()->Value;
    return first < second ? -1 : first > second ? 1 : 0;
  });
  int place = 0;
  for (AiEntity* unit : units) {
    // Who keeps its place must not be told, or the queue would be numbered in every frame.
    if (unit->IndexInSequenceSerializable()->Value != place) {
      unit->ReplaceIndexInSequenceSerializable(place);
    }
    ++place;
  }
}

GameEntity* SequenceService::GetFirstInSequence(core::Uid uid) {
  const AiEntity* first = FindFirstUnit(_ai, uid);
  // Path points left on the first unit mean that it hasn't arrived, and nobody is returned.
  return first && !first->HasPathPoints() ? FindAlive(_game, first->Uid()->Value) : nullptr;
}

std::optional<int> SequenceService::FindFreePlaceInSequence(const AiEntity& entity) {
  const GameEntity* owner = FindAlive(_game, GetTargetUidSerializable(entity));
  if (!owner || !owner->HasSequencePath()) return {};
  const auto path = owner->SequencePath();
  // The smaller limit wins: a path with room for 6 and a MaxSize of 4 takes 4.
  const int capacity =
      std::min(engine::ToInt32(path->Value->PathLength() / ecs::ASequencePathComponent::UnitSize),
               path->MaxSize);
  int count = 0, place = 0;
  for (const AiEntity& unit : GetEntitiesWithSequenceUidSerializable(_ai, owner->Uid()->Value)) {
    // Units without an index count too, so those that have no place yet still take up room.
    ++count;
    if (!unit.HasIndexInSequenceSerializable()) continue;
    // The new place is behind the highest index, not in a gap. With capacity 4 and three units,
    // two at 0 and 2 and one without an index, the result is 3; a fourth unit makes the queue
    // full.
    place = std::max(place, unit.IndexInSequenceSerializable()->Value + 1);
  }
  if (count >= capacity) return {};
  return place;
}

SequenceTriggerUpdateAiSystem::SequenceTriggerUpdateAiSystem(
    ecs::AiContext& ai, core::IGameCommandBuffer& commandBuffer)
    : ReactiveSystem(ai, {ecs::AiMatcher::IndexInSequenceSerializable().AddedOrRemoved()}),
      _commandBuffer(commandBuffer),
      _queuing(ai.GetGroup(ecs::AiMatcher::SequenceUidSerializable())) {
  // A unit that has lost its queue no longer passes Filter, so leaving is noticed through the
  // group instead.
  _queuing.OnEntityRemoved().AddListener(
      engine::Bind<&SequenceTriggerUpdateAiSystem::OnLeft>(this));
}

SequenceTriggerUpdateAiSystem::~SequenceTriggerUpdateAiSystem() {
  // The group belongs to the context, not to this system, and would otherwise go on calling a
  // destroyed object.
  _queuing.OnEntityRemoved().RemoveListener(
      engine::Bind<&SequenceTriggerUpdateAiSystem::OnLeft>(this));
}

void SequenceTriggerUpdateAiSystem::Execute(const ecs::Entities<AiEntity>& entities) {
  for (const AiEntity& unit : entities) {
    // The changes that UpdateSequence makes come back here as well. The pass that follows finds
    // each place right, writes nothing, and so the chain ends.
    core::CreateUpdateSequence(_commandBuffer, unit.SequenceUidSerializable()->Value);
  }
}

// Only the removed component still knows the queue.
void SequenceTriggerUpdateAiSystem::OnLeft(ecs::GroupBase&, ecs::Entity&, int,
                                           ecs::IComponent& component) {
  // The group matches on this component alone, so the cast holds; with another type it would
  // throw.
  core::CreateUpdateSequence(_commandBuffer,
                             dynamic_cast<ecs::SequenceUidSerializableComponent&>(component).Value);
}

void SequenceUpdateAiSystem::Execute(std::span<core::UpdateSequenceCmd> commands) {
  ecs::TemporaryList<core::Uid> processed;
  for (const core::UpdateSequenceCmd& command : commands) {
    // Three units that move in one queue send three commands, and one renumbering settles them
    // all.
    if (std::ranges::find(*processed, command.Uid) != processed->end()) continue;
    processed->push_back(command.Uid);
    _sequenceService.UpdateSequence(command.Uid);
  }
}

void SequenceWaitFirstUnitAiSystem::UpdateInterval() {
  for (GameEntity& owner : _group.GetEntities()) {
    // Written both ways in each interval, so the thing opens when the front is taken and closes
    // again when it is empty.
    owner.IsIgnoreInteracting(!FindUnitAtFront(_game, _ai, owner));
  }
}

bool ExchangeInteractableFilter::IsInteractAvailable(const GameEntity& interactable) const {
  // No path means no queue, so there is nobody to wait for.
  if (!interactable.HasSequencePath()) return true;
  const AiEntity* unit = FindUnitAtFront(_game, _ai, interactable);
  // Only service at this very thing counts; a unit served at another one is still let in.
  return unit && !(unit->HasServicedInSerializable() &&
                   unit->ServicedInSerializable()->Uid == interactable.Uid()->Value);
}

void ExchangeBuildingService::RefreshState(GameEntity& building) {
  // Nothing here repeats the check, so this has to be called again whenever the queue or the
  // action points change.
  building.IsIgnoreInteracting(!_aiService.HasFirstUnitInSequence(building) ||
                               !_actionPlaces.HasFreeActionPoints(building));
}

BOUND_AS(SequenceService, ISequenceService)
BOUND_AS(SequenceTriggerUpdateAiSystem, ecs::ISystem)
BOUND_AS(SequenceUpdateAiSystem, ecs::ISystem)
BOUND_AS(SequenceWaitFirstUnitAiSystem, ecs::ISystem)
BOUND_AS(ExchangeInteractableFilter, IInteractableFilter)
BOUND_AS(ExchangeBuildingService, IExchangeBuildingService)

}  // namespace world
