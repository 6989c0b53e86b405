// What keeps every kind of thing going, frame by frame.
#pragma once

#include "engine/moves.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/add_uid_entity_system.h"
#include "runtime/core/countdown_system.h"
#include "runtime/ecs/reactive_system.h"

namespace core {
class IGameCommandBuffer;
}
namespace ecs {
class AttributeContext;
}
namespace foundation {
class ICameraBrainHolder;
class IGameCameraHolder;
}  // namespace foundation

namespace world {

// Tweens that stand still while the game is paused.
class TweenManualUpdateSystem final : public ecs::IUpdateSystem {
 public:
  explicit TweenManualUpdateSystem(core::ITimeProvider& timeProvider)
      : _timeProvider(timeProvider) {}
  void Update() override;

 private:
  core::ITimeProvider& _timeProvider;
};

class LateUpdateCameraBrainSystem final : public ecs::ILateUpdateSystem {
 public:
  explicit LateUpdateCameraBrainSystem(foundation::ICameraBrainHolder& cameraBrainHolder)
      : _cameraBrainHolder(cameraBrainHolder) {}
  void LateUpdate() override;

 private:
  foundation::ICameraBrainHolder& _cameraBrainHolder;
};

// Starts when saved state is loaded: loaded entities keep their uids.
class GameUidEntitySystem final : public core::AAddUidEntitySystem<ecs::GameEntity> {
 public:
  explicit GameUidEntitySystem(ecs::GameContext& game) : AAddUidEntitySystem(game) {}
};

class CountdownGameSystem final
    : public core::ACountdownSystem<ecs::GameEntity, ecs::CountdownComponent> {
 public:
  CountdownGameSystem(ecs::GameContext& game, ecs::AttributeContext& attributes,
                      core::ITimeProvider& timeProvider)
      : ACountdownSystem(game, timeProvider, ecs::GameComponentsLookup::Countdown),
        _attributes(attributes) {}

 private:
  float GetCountdownSpeedMul(ecs::GameEntity& entity) override;

  ecs::AttributeContext& _attributes;
};

class StagesUpdateSystem final : public ecs::IUpdateSystem {
 public:
  explicit StagesUpdateSystem(ecs::GameContext& game)
      : _group(game.GetGroup(ecs::GameMatcher::StagesProcessor())) {}
  void Update() override;

 private:
  ecs::Group<ecs::GameEntity>& _group;
};

// A new price needs its labels brought up to date.
class UpdatePriceGameSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  UpdatePriceGameSystem(ecs::GameContext& game, core::IGameCommandBuffer& commandBuffer)
      : ReactiveSystem(game, {ecs::GameMatcher::Price().Added()}), _commandBuffer(commandBuffer) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  core::IGameCommandBuffer& _commandBuffer;
};

// Entities are where their scene objects really are. Silent, as it happens all the time. What
// stands costs nothing.
class UpdatePositionAndRotationSystem final : public ecs::ILateUpdateSystem {
 public:
  explicit UpdatePositionAndRotationSystem(ecs::GameContext& game);
  ~UpdatePositionAndRotationSystem() override;
  void LateUpdate() override;

 private:
  // Of one entity object, also when that is used again.
  struct Mirror : engine::MoveWatcher {
    Mirror(engine::MoveList& moves, ecs::GameEntity& entity) : MoveWatcher(moves), entity(entity) {}
    ecs::GameEntity& entity;
  };

  // Also when one of the components is replaced: what was written there gives way to the truth.
  void OnAdded(ecs::GroupBase& group, ecs::Entity& entity, int index, ecs::IComponent& component);
  void OnRemoved(ecs::GroupBase& group, ecs::Entity& entity, int index, ecs::IComponent& component);

  ecs::Group<ecs::GameEntity>& _group;
  engine::MoveList _moves;
  std::vector<std::unique_ptr<Mirror>> _mirrors;  // by the entity's index
};

class UpdateBillboardSystem final : public ecs::ILateUpdateSystem {
 public:
  explicit UpdateBillboardSystem(foundation::IGameCameraHolder& gameCameraHolder)
      : _gameCameraHolder(gameCameraHolder) {}
  void LateUpdate() override;

 private:
  foundation::IGameCameraHolder& _gameCameraHolder;
};

}  // namespace world
