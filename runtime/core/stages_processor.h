// Runs the stages of an object in order, each until it says that it is completed. The current index
// is saved with the object, which goes on from there when loaded.
#pragma once

#include <memory>
#include <vector>

namespace core {

class IStage {
 public:
  virtual ~IStage() = default;
  virtual bool IsCompleted() const = 0;
  virtual void Initialize() = 0;
  virtual void Execute() = 0;
  virtual void Exit() = 0;
};

class StagesProcessor : public std::enable_shared_from_this<StagesProcessor> {
 public:
  explicit StagesProcessor(int currentStageIndex) : _currentStageIndex(currentStageIndex) {}

  StagesProcessor& Add(std::unique_ptr<IStage> stage);
  // Stages that complete at once are followed by the next in the same call.
  void Execute();

  int CurrentStageIndex() const { return _currentStageIndex; }
  // Never true without stages.
  bool IsCompleted() const { return _isCompleted; }

 private:
  std::vector<std::unique_ptr<IStage>> _stages;
  IStage* _currentStage = nullptr;
  int _currentStageIndex;
  bool _isCompleted = false;
};

}  // namespace core
