/*
 * Steps through the stages in order, initializing each on its first turn and moving on within the
 * same call while stages complete.
 */
#include "runtime/core/stages_processor.h"

#include <stdexcept>

namespace core {

StagesProcessor& StagesProcessor::Add(std::unique_ptr<IStage> stage) {
  _stages.push_back(std::move(stage));
  return *this;
}

void StagesProcessor::Execute() {
  if (_isCompleted || _stages.empty()) return;
  if (_currentStageIndex < 0) throw std::out_of_range("A stage index below zero");
  // A stage may take the processor off its entity.
  const auto keep = weak_from_this().lock();

  // A starting index at or past the end runs no stage and completes at once.
  while (_currentStageIndex < static_cast<int>(_stages.size())) {
    if (_currentStage) {
      _currentStage->Execute();
    } else {
      _currentStage = _stages[_currentStageIndex].get();
      _currentStage->Initialize();
      if (!_currentStage->IsCompleted()) _currentStage->Execute();
    }
    if (!_currentStage->IsCompleted()) return;
    // During Exit the index still names the stage being left.
    std::exchange(_currentStage, nullptr)->Exit();
    ++_currentStageIndex;
  }
  _isCompleted = true;
}

}  // namespace core
