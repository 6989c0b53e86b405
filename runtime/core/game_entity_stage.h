#pragma once

#include "engine/events.h"
#include "runtime/core/stages_processor.h"

namespace ecs {
class GameEntity;
}

namespace core {

// A stage of a Game entity. Its progress lies in the entity's StageProgress, and so is saved.
class AGameEntityStage : public IStage {
 public:
  explicit AGameEntityStage(ecs::GameEntity& gameEntity) : _gameEntity(gameEntity) {}

  bool IsCompleted() const final { return _isCompleted; }
  void Initialize() final;
  void Execute() final;
  void Exit() final { OnExit(); }

 protected:
  ecs::GameEntity& GameEntity() const { return _gameEntity; }
  // From 0 to 1.
  void SetProgress(float value);
  void CompleteStage();
  // Nothing executes until then. Further calls are ignored.
  void CompleteStage(float delay);

  // The progress is that of the saved state when the object was loaded within this stage.
  virtual void Initialize(float progress) = 0;
  virtual void OnExecute() = 0;
  virtual void OnExit() {}
  // When completion is decided, before any delay.
  virtual void OnComplete() {}

 private:
  void CompleteInternal();

  ecs::GameEntity& _gameEntity;
  bool _isCompleted = false;
  bool _waitComplete = false;
  // The delay ends with the stage.
  engine::SubscriptionSet _timer;
};

}  // namespace core
