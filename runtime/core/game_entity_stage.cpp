/*
 * Drives one stage from its start or saved progress to completion, at once or after a delay during
 * which OnExecute is held back.
 */
#include "runtime/core/game_entity_stage.h"

#include "engine/math.h"
#include "engine/timers.h"
#include "runtime/contexts/game_entity.h"

namespace core {

void AGameEntityStage::Initialize() {
  // Leaves a loaded progress in place; only a fresh stage starts from 0.
  _gameEntity.TryAddStageProgress(0);
  Initialize(_gameEntity.StageProgress()->Value);
}

void AGameEntityStage::Execute() {
  if (!_waitComplete) OnExecute();
}

void AGameEntityStage::SetProgress(float value) {
  _gameEntity.ReplaceStageProgress(engine::Clamp01(value));
}

void AGameEntityStage::CompleteStage() {
  OnComplete();
  CompleteInternal();
}

void AGameEntityStage::CompleteStage(float delay) {
  if (_waitComplete) return;
  if (delay <= 0) return CompleteStage();
  _waitComplete = true;
  OnComplete();
  _timer.Add(engine::After(delay, [this] { CompleteInternal(); }));
}

void AGameEntityStage::CompleteInternal() {
  _timer.Clear();
  _isCompleted = true;
  // Without this the next stage would begin with this one's progress.
  _gameEntity.TryRemoveStageProgress();
}

}  // namespace core
