/*
 * Decides each frame which character interacts with which thing and moves that interaction
 * forward. StayInTriggerSubsystem picks a character and keeps its uid in InTriggerInteract;
 * CheckConditionsSubsystem sets or clears AvailableInteract from that,
 * FilterInteractProcessSubsystem can only withdraw it, and InteractProcessSubsystem acts on what
 * is left. The steps pass their results on through these components and through the counters and
 * times in InteractableValues, so they depend on running in that order. The end of a visit is only
 * marked here with RemoveInteract; RemoveInteractCleanupSystem takes the components off.
 */
#include "world/interaction/interactable_subsystems.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "combat/attributes.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "foundation/vectors.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/core/time_provider.h"
#include "runtime/di/binding.h"
#include "world/game_groups.h"
#include "world/interaction/interactable_values.h"

namespace world {

using core::TryGetNotDestroyedEntity;
using ecs::GameEntity;
using ecs::GameMatcher;
using engine::Vector2;

namespace {

// On the ground plane.
Vector2 DirectionToLookIn(const InteractableValues& values, const engine::Transform& thing,
                          engine::Vector3 position) {
  switch (values.lookOnType) {
    case EFocusType::Point:
      return foundation::To2D(thing.Position() - position);
    case EFocusType::Direction:
      // The character's place plays no part here: it has to look along the thing's direction,
      // wherever in the trigger it stands.
      return foundation::To2D(GetDirection(thing, values.interactableForwardLookDir));
  }
  throw std::out_of_range("[StayInTriggerSubsystem] Unknown focus type");
}

// In degrees; 0 when one of them is none, as on the spot.
float AngleBetween(Vector2 a, Vector2 b) {
  constexpr float Nothing = 1e-5f, RadiansToDegrees = 180 / engine::Pi;
  const float lengths = std::sqrt(a.SqrMagnitude() * b.SqrMagnitude());
  // Avoids a division by zero. The 0 passes for looking straight at the thing, so a character
  // exactly on its spot is not refused for a largest angle of 0 or more.
  if (lengths <= Nothing) return 0;
  // Rounding can push the cosine of parallel vectors just past 1, where acos gives NaN and the
  // comparison with the largest angle would fail; hence the clamp.
  return RadiansToDegrees * std::acos(std::clamp((a.x * b.x + a.y * b.y) / lengths, -1.0f, 1.0f));
}

// The angle counts to either side of the wanted direction, so an angleLookDir of 30 accepts a cone
// 60 degrees wide.
bool IsInViewAngle(const InteractableValues& values, const engine::Transform& thing,
                   const engine::Transform& character, engine::Vector3 position) {
  if (!values.filterByLookDir) return true;
  const Vector2 look = foundation::To2D(GetDirection(character, values.interactorLookDir));
  return AngleBetween(look, DirectionToLookIn(values, thing, position)) <= values.angleLookDir;
}

void Count(InteractableValues& values) {
  if (values.interactCounterEnabled) ++values.interactCounterCurrentInteracts;
}

}  // namespace

IgnoreInteractingSubsystem::IgnoreInteractingSubsystem(ecs::GameContext& game)
    : _group(game.GetGroup(GameMatcher::AllOf(GameMatcher::Interactable(),
                                              GameMatcher::InTriggerInteract(),
                                              GameMatcher::IgnoreInteracting()))) {}

// Running first lets CheckInteractAvailable see the mark in the same frame, so a character busy
// with such a thing can already be taken by another one.
void IgnoreInteractingSubsystem::Execute() {
  for (GameEntity& entity : _group.GetEntities()) entity.IsRemoveInteract(true);
}

// Reads the characters once, then goes through the things. The entries hold plain pointers into
// entities and transforms, so they are rebuilt on every call and not meant to be used between
// calls.
void StayInTriggerSubsystem::Execute() {
  _characters.clear();
  _types.clear();
  for (GameEntity& character : _groups.GetCharacters()) {
    if (!character.HasTransform()) continue;
    const config::ECharacterType type = character.CharacterType()->Value;
    const auto known = std::ranges::find(_types, type);
    // The place is worked out before push_back, which may invalidate the iterator. For a new type
    // it equals the current size, the place the type is about to get: with one type known, a
    // second gets place 1 and mask 2. 64 bits leave room for 64 types.
    const uint64_t mask = uint64_t{1} << (known - _types.begin());
    if (known == _types.end()) _types.push_back(type);
    const engine::Transform& transform = *character.Transform()->Value;
    _characters.push_back({&character, mask, &transform, transform.Position()});
  }
  for (GameEntity& interactable : _groups.GetInteractable()) FindCharacter(interactable);
}

// The first character in group order that passes every test gets the thing, not the nearest one.
// The search starts afresh each frame, so InTriggerInteract is replaced even when the same
// character stays.
void StayInTriggerSubsystem::FindCharacter(GameEntity& interactable) {
  const InteractableValues& values = *interactable.Interactable()->Value;
  const auto transform = interactable.Transform();
  // The type list is searched once per type instead of once per character. If only the second of
  // two known types suits, this becomes binary 10, and characters with mask 1 are skipped before
  // the costlier geometry.
  uint64_t suitable = 0;
  for (size_t i = 0; i < _types.size(); ++i) {
    if (IsSuitableCharacterType(values, _types[i])) suitable |= uint64_t{1} << i;
  }
  bool isAnyExamined = false, isNearby = false;
  for (const Character& character : _characters) {
    if (!(suitable & character.type)) continue;
    isAnyExamined = true;
    isNearby = transform && IsInTrigger(values, *transform->Value, character.position) &&
               IsInViewAngle(values, *transform->Value, *character.transform, character.position);
    if (!isNearby || !CheckInteractAvailable(interactable, values, *character.entity)) continue;
    interactable.IsPlayerNearby(true);
    interactable.ReplaceInTriggerInteract(character.entity->Uid()->Value);
    return;
  }
  if (isAnyExamined) interactable.IsPlayerNearby(isNearby);
  // Only a thing that had a character has a visit to end. InTriggerInteract stays until the
  // cleanup, which needs the uid to release the character.
  if (interactable.HasInTriggerInteract()) interactable.IsRemoveInteract(true);
}

// Keeps exclusive pairs: a thing goes on only with the character that began, and a character
// serves one such thing at a time. Things with multipleInteracting skip both rules.
bool StayInTriggerSubsystem::CheckInteractAvailable(const GameEntity& interactable,
                                                    const InteractableValues& values,
                                                    const GameEntity& character) const {
  if (values.multipleInteracting) return true;
  const auto begun = interactable.BeginInteract();
  if (begun && begun->Uid != character.Uid()->Value) return false;
  const auto busyWith = character.Interacting();
  if (!busyWith || busyWith->Uid == interactable.Uid()->Value) return true;
  const GameEntity* other = TryGetNotDestroyedEntity(_game, busyWith->Uid);
  // A thing that is gone or about to be released no longer holds the character, so it can step
  // from one trigger into the next without waiting for the cleanup.
  return !other || other->IsRemoveInteract();
}

CheckConditionsSubsystem::CheckConditionsSubsystem(ecs::GameContext& game,
                                                   const core::ITimeProvider& timeProvider)
    : _game(game),
      _timeProvider(timeProvider),
      _group(game.GetGroup(
          GameMatcher::AllOf(GameMatcher::Interactable(), GameMatcher::InTriggerInteract()))) {}

// Sets AvailableInteract anew each frame, either way, so a refusal by a filter lasts for one frame
// only. With a maximum of 1, the first counted interaction makes 1 >= 1 and closes the thing until
// the counter is reset.
void CheckConditionsSubsystem::Execute() {
  for (GameEntity& entity : _group.GetEntities()) {
    InteractableValues& values = *entity.Interactable()->Value;
    const GameEntity* character = TryGetNotDestroyedEntity(_game, entity.InTriggerInteract()->Uid);
    const bool isUsedUp = values.interactCounterEnabled && values.interactCounterCurrentInteracts >=
                                                               values.interactCounterMaxInteracts;
    entity.IsAvailableInteract(character && !isUsedUp &&
                               CheckInteractThreshold(values, *character));
  }
}

bool CheckConditionsSubsystem::CheckInteractThreshold(InteractableValues& values,
                                                      const GameEntity& character) const {
  if (!values.interactThreshold) return true;
  std::optional<float>& start = values.beginThresholdTimeS;
  // Squares are compared to save the root: a limit of 0.05 becomes 0.0025, and a speed of 0.1
  // gives 0.01, which counts as moving. A limit of 0 or less turns the speed test off.
  if (values.velocityThreshold > 0 && character.HasVelocity() &&
      character.Velocity()->Value.SqrMagnitude() >
          values.velocityThreshold * values.velocityThreshold) {
    start.reset();
    return false;
  }
  if (start) return _timeProvider.Time() - *start >= values.thresholdS;
  start = _timeProvider.Time();
  return false;
}

FilterInteractProcessSubsystem::FilterInteractProcessSubsystem(
    ecs::GameContext& game, std::vector<IInteractableFilter*> filters)
    : _filters(std::move(filters)),
      _group(game.GetGroup(GameMatcher::AllOf(GameMatcher::Interactable(),
                                              GameMatcher::InTriggerInteract(),
                                              GameMatcher::AvailableInteract()))) {}

// One refusal is enough, and the filters after it are not asked. Filters are called through plain
// pointers without a check, so the list must hold no null and its filters must outlive this
// object.
void FilterInteractProcessSubsystem::Execute() {
  if (_filters.empty()) return;
  for (GameEntity& entity : _group.GetEntities()) {
    const bool isAvailable = std::ranges::all_of(
        _filters, [&](const auto* filter) { return filter->IsInteractAvailable(entity); });
    if (!isAvailable) entity.IsAvailableInteract(false);
  }
}

InteractProcessSubsystem::InteractProcessSubsystem(ecs::GameContext& game,
                                                   ecs::AttributeContext& attributes,
                                                   const core::ITimeProvider& timeProvider)
    : _game(game),
      _attributes(attributes),
      _timeProvider(timeProvider),
      _group(game.GetGroup(GameMatcher::AllOf(GameMatcher::Interactable(),
                                              GameMatcher::InTriggerInteract(),
                                              GameMatcher::AvailableInteract()))) {}

void InteractProcessSubsystem::Execute() {
  for (GameEntity& entity : _group.GetEntities()) {
    GameEntity* character = TryGetNotDestroyedEntity(_game, entity.InTriggerInteract()->Uid);
    if (!character) {
      entity.IsRemoveInteract(true);
      continue;
    }
    InteractableValues& values = *entity.Interactable()->Value;
    switch (values.interactType) {
      case EInteractType::Collide:
        ProcessByCollide(entity, values, *character);
        break;
      case EInteractType::Timeout:
        ProcessByTimeout(entity, values, *character);
        break;
      default:
        engine::LogError(
            engine::Format("[InteractProcessSubsystem] No implementation for interactable type "
                           "'{0}'",
                           static_cast<int>(values.interactType)));
    }
    // Binds the character to an exclusive thing; ReleaseCharacter undoes it and skips shared
    // things by the same test.
    if (!values.multipleInteracting) character->TryAddInteracting(entity.Uid()->Value);
    // Set once per visit, as RemoveInteractCleanupSystem clears it at the end.
    if (!values.beginInteractTimeS) values.beginInteractTimeS = _timeProvider.Time();
  }
}

// Runs in each frame in which the thing is available, so an enabled counter rises once per frame,
// not once per visit.
void InteractProcessSubsystem::ProcessByCollide(GameEntity& interactable,
                                                InteractableValues& values,
                                                const GameEntity& character) const {
  const core::Uid uid = character.Uid()->Value;
  interactable.ReplaceInteracted(uid);
  interactable.TryAddBeginInteract(uid);
  Count(values);
}

// Completion is tested before time is added, and only when the time is strictly past the limit.
// With timeoutS 2 and steps of 0.5, the fourth frame reaches 2.0, the fifth 2.5 with progress held
// at 1, and the sixth completes and starts again from 0. Time beyond the limit is dropped.
void InteractProcessSubsystem::ProcessByTimeout(GameEntity& interactable,
                                                InteractableValues& values,
                                                const GameEntity& character) const {
  const core::Uid uid = character.Uid()->Value;
  InteractByTimeoutValues& timer = values.timeoutValues;
  interactable.TryAddBeginInteract(uid);
  if (timer.IsElapsed()) {
    timer.TimeElapsedS(0);
    interactable.ReplaceInteractableProgress(0);
    interactable.ReplaceInteracted(uid);
    Count(values);
    return;
  }
  const float step = GetInteractSpeedModifier(character) * _timeProvider.DeltaTime();
  timer.TimeElapsedS(timer.TimeElapsedS() + step);
  const float elapsed = timer.TimeElapsedS();
  // The test for elapsed > 0 keeps 0 / 0 out when timeoutS is 0; a positive time over 0 is
  // infinite and is cut to 1.
  interactable.ReplaceInteractableProgress(elapsed > 0 ? std::min(elapsed / timer.timeoutS, 1.0f)
                                                       : 0.0f);
}

// A factor on the time step: 1.5 turns a frame of 0.02 s into 0.03 s of progress. Characters
// without attributes or without this one run at normal speed.
float InteractProcessSubsystem::GetInteractSpeedModifier(const GameEntity& character) const {
  if (!character.HasAttributeId()) return 1;
  const ecs::AttributeEntity* attributes = GetEntityWithUid(_attributes, character.Uid()->Value);
  if (!attributes || !attributes->HasInteractSpeed()) return 1;
  return GetFinal(*attributes, combat::EAttributeType::InteractSpeed);
}

BOUND_AS(IgnoreInteractingSubsystem)
BOUND_AS(StayInTriggerSubsystem)
BOUND_AS(CheckConditionsSubsystem)
BOUND_AS(FilterInteractProcessSubsystem)
BOUND_AS(InteractProcessSubsystem)

}  // namespace world
