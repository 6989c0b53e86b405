/*
 * Holds the upkeep that runs with the frames: it steps tweens, the camera brain and staged
 * processes, asks for new prices, and brings transforms and billboards up to date. Most systems
 * finish their work in one call. UpdatePositionAndRotationSystem works in two steps: group events
 * decide which transforms are watched, and LateUpdate copies those that were noted in the shared
 * _moves.
 */
#include "world/frame_systems.h"

#include "combat/attributes.h"
#include "engine/camera.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "foundation/billboard.h"
#include "foundation/camera_holder.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/living_entity.h"
#include "runtime/core/stages_processor.h"
#include "runtime/di/binding.h"

namespace world {

using ecs::GameEntity;

void TweenManualUpdateSystem::Update() {
  engine::StepManualTweens(_timeProvider.DeltaTime(), _timeProvider.UnscaledDeltaTime());
}

void LateUpdateCameraBrainSystem::LateUpdate() {
  if (const auto& brain = _cameraBrainHolder.Value()) brain->ManualUpdate();
}

// The attributes live in another context under the same uid. An entity without an attribute id, or
// whose attributes are not found, counts down at the normal speed of 1.
float CountdownGameSystem::GetCountdownSpeedMul(GameEntity& entity) {
  if (!entity.HasAttributeId()) return 1;
  const ecs::AttributeEntity* attributes = GetEntityWithUid(_attributes, entity.Uid()->Value);
  return attributes ? GetFinal(*attributes, combat::EAttributeType::CountdownSpeed) : 1;
}

void StagesUpdateSystem::Update() {
  for (GameEntity& entity : _group.GetEntities()) {
    if (!entity.HasStagesProcessor()) continue;
    // A stage may take it from its entity.
    const std::shared_ptr<core::StagesProcessor> processor = entity.StagesProcessor()->Value;
    processor->Execute();
    // Execute may have removed or exchanged the processor. The index and completion of the old one
    // then no longer concern this entity.
    if (!entity.HasStagesProcessor() || entity.StagesProcessor()->Value != processor) continue;
    const int stage = processor->CurrentStageIndex();
    // Replaced only on a change, so that an unchanged stage is not announced each frame. The last
    // index is written before a completed processor is removed.
    if (entity.StageIndex()->Value != stage) entity.ReplaceStageIndex(stage);
    if (processor->IsCompleted()) entity.RemoveStagesProcessor();
  }
}

void UpdatePriceGameSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& entity : entities) {
    // The command carries the uid and not a reference to the entity.
    CreateUpdateRemainingPrice(_commandBuffer, entity.Uid()->Value);
  }
}

UpdatePositionAndRotationSystem::UpdatePositionAndRotationSystem(ecs::GameContext& game)
    : _group(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::Transform(),
                                                   ecs::GameMatcher::Position(),
                                                   ecs::GameMatcher::Rotation()))) {
  using Self = UpdatePositionAndRotationSystem;
  _group.OnEntityAdded().AddListener(engine::Bind<&Self::OnAdded>(this));
  _group.OnEntityRemoved().AddListener(engine::Bind<&Self::OnRemoved>(this));
  // The listeners hear only of later additions, so entities already in the group are passed to
  // OnAdded by hand.
  for (GameEntity& entity : _group.GetEntities()) OnAdded(_group, entity, 0, *entity.Transform());
}

UpdatePositionAndRotationSystem::~UpdatePositionAndRotationSystem() {
  using Self = UpdatePositionAndRotationSystem;
  // The listeners are bound to this object, and the group would call into it after its end if they
  // stayed.
  _group.OnEntityAdded().RemoveListener(engine::Bind<&Self::OnAdded>(this));
  _group.OnEntityRemoved().RemoveListener(engine::Bind<&Self::OnRemoved>(this));
}

void UpdatePositionAndRotationSystem::OnAdded(ecs::GroupBase&, ecs::Entity& entity, int,
                                              ecs::IComponent&) {
  const auto index = static_cast<size_t>(entity.Id().index);
  // The vector is indexed by the entity's slot: index 7 makes it 8 long, with empty places for
  // slots not seen yet. Each mirror sits behind its own pointer, so growing the vector does not
  // move it.
  if (index >= _mirrors.size()) _mirrors.resize(index + 1);
  auto& gameEntity = static_cast<GameEntity&>(entity);
  if (!_mirrors[index]) _mirrors[index] = std::make_unique<Mirror>(_moves, gameEntity);
  _mirrors[index]->Watch(gameEntity.Transform()->Value.Get());
}

void UpdatePositionAndRotationSystem::OnRemoved(ecs::GroupBase&, ecs::Entity& entity, int,
                                                ecs::IComponent&) {
  // The mirror stays in its slot without a transform, and OnAdded uses it again.
  _mirrors[static_cast<size_t>(entity.Id().index)]->Watch(nullptr);
}

void UpdatePositionAndRotationSystem::LateUpdate() {
  _moves.Take<Mirror>([](Mirror& mirror) {
    const engine::Transform* transform = mirror.Watched();
    // The entity may have left the group after its move was noted.
    if (!transform) return;
    // Written in place, so no listener is called, and LookDirection stays as it was, unlike in
    // SetPositionAndRotation.
    mirror.entity.Position()->Value = transform->Position();
    mirror.entity.Rotation()->Value = transform->Rotation();
  });
}

void UpdateBillboardSystem::LateUpdate() {
  const auto& camera = _gameCameraHolder.Value();
  if (!camera) return;
  const engine::Vector3 forward = camera->Transform().Forward();
  for (const foundation::Billboard* billboard : foundation::Billboard::Collection()) {
    // All billboards take the camera's own direction, so they stand parallel to each other instead
    // of each turning towards the camera's position.
    billboard->Transform().Forward(forward);
  }
}

BOUND_AS(TweenManualUpdateSystem, ecs::ISystem)
BOUND_AS(LateUpdateCameraBrainSystem, ecs::ISystem)
BOUND_AS(GameUidEntitySystem, ecs::ISystem)
BOUND_AS(CountdownGameSystem, ecs::ISystem)
BOUND_AS(StagesUpdateSystem, ecs::ISystem)
BOUND_AS(UpdatePriceGameSystem, ecs::ISystem)
BOUND_AS(UpdatePositionAndRotationSystem, ecs::ISystem)
BOUND_AS(UpdateBillboardSystem, ecs::ISystem)

}  // namespace world
