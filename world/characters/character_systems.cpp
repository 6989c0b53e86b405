/*
 * Sets characters up and keeps their turning and walk animation in step with their speed. When an
 * entity gets its CharacterType, one system gives it attributes and wallet limits and another its
 * scene object. From then on the turning system works in Update, and the two animation systems
 * read the agent's velocity in LateUpdate. Turning and the first animation system also need the
 * attribute entity that shares the character's Uid, and skip the character while there is none.
 */
#include "world/characters/character_systems.h"

#include "combat/attributes.h"
#include "config/characters_base.h"
#include "config/game_settings_base.h"
#include "config/prefab_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "engine/animator.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "runtime/di/scene_injection.h"

namespace world {

using combat::EAttributeType;
using core::TryGetNotDestroyedEntity;
using ecs::AttributeEntity;
using ecs::GameEntity;

namespace {

constexpr engine::AnimatorParameter VelocityNorm("VelocityNorm");
constexpr int WalkingLayer = 1;

}  // namespace

void ConfigureCharacterSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    const config::CharacterVo& character = _charactersBase.Get(entity.CharacterType()->Value);
    // A character without attributes gets no wallet limits here either.
    if (character.attributeId == foundation::GlobalId::Empty) continue;
    entity.ReplaceAttributeId(character.attributeId);
    ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(entity);
    for (const config::CurrencyAmount& limit : character.walletLimits) {
      economy::SetLimit(wallet, limit.id, limit.value);
    }
  }
}

void InstantiateCharacterSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    // Prefabs are looked up by the text of the character type, so a new type needs a prefab under
    // that name.
    const engine::Template<core::EntityPresent> prefab(
        _prefabBase.Get(ToText(entity.CharacterType()->Value)));
    // Position and Rotation must be on the entity before this runs, as both are read without a
    // check.
    core::EntityPresent& present = di::InstantiateTemplate(
        _container, prefab,
        {.position = entity.Position()->Value, .rotation = entity.Rotation()->Value});
    core::Initialize(present, entity, _game);
  }
}

void LookDirectionNavMeshAgentSystem::Update() {
  // The share of the remaining turn made in this frame at full pace: 0.02 s at a speed of 10 gives
  // 0.2.
  const float turn = _timeProvider.DeltaTime() * _gameSettingsBase.Common().RotationSpeed;
  for (GameEntity& entity : _group.GetEntities()) {
    const engine::Vector3 direction = entity.LookDirection()->Value;
    // A zero vector points nowhere, so the character keeps the way it faces.
    if (direction == engine::Vector3() || !entity.HasTransform()) continue;
    const AttributeEntity* attributes = TryGetNotDestroyedEntity(_attributes, entity.Uid()->Value);
    if (!attributes) continue;
    // A base speed of 4 slowed to 2 gives 0.5; raised to 6 it still gives 1, so a faster character
    // doesn't turn faster than usual.
    const float pace = engine::Clamp01(GetFinal(*attributes, EAttributeType::MoveSpeed) /
                                       GetBase(*attributes, EAttributeType::MoveSpeed));
    engine::Transform& transform = *entity.Transform()->Value;
    // Clamped so that a long frame ends at the wanted direction and not beyond it. With a turn of
    // 0.2 and a pace of 0.5, a tenth of the way is covered.
    transform.Rotation(Blend(transform.Rotation(), engine::Quaternion::LookRotation(direction),
                             engine::Clamp01(turn * pace)));
  }
}

void AnimationSpeedLateUpdateSystem::LateUpdate() {
  for (const GameEntity& entity : _group.GetEntities()) {
    const AttributeEntity* attributes = TryGetNotDestroyedEntity(_attributes, entity.Uid()->Value);
    if (!attributes) continue;
    // Measured against the base speed and not clamped: with a base of 4, walking at 2 gives 0.5
    // and at 6 gives 1.5.
    const float pace = entity.NavMeshAgent()->Value->Velocity().Magnitude() /
                       GetBase(*attributes, EAttributeType::MoveSpeed);
    engine::Animator& animator = *entity.Animator()->Value;
    animator.LayerWeight(WalkingLayer, pace);
    animator.SetFloat(VelocityNorm, pace);
  }
}

void RefreshMoveAnimationSystem::LateUpdate() {
  for (const GameEntity& entity : _group.GetEntities()) {
    const engine::NavMeshAgent& agent = *entity.NavMeshAgent()->Value;
    // Measured against the agent's present top speed, so a slowed walker at full stride still
    // gives 1.
    entity.Animator()->Value->SetFloat(VelocityNorm, agent.Velocity().Magnitude() / agent.Speed());
  }
}

BOUND_AS(ConfigureCharacterSystem, ecs::ISystem)
BOUND_AS(InstantiateCharacterSystem, ecs::ISystem)
BOUND_AS(LookDirectionNavMeshAgentSystem, ecs::ISystem)
BOUND_AS(AnimationSpeedLateUpdateSystem, ecs::ISystem)
BOUND_AS(RefreshMoveAnimationSystem, ecs::ISystem)

}  // namespace world
