// The steps in which the game loads. Each is started once, and its parts end with it.
#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/events.h"
#include "ui/startup/loading_progress.h"

namespace shell {

class IProcess {
 public:
  virtual ~IProcess() = default;
  // Calls back once, when done; that may be at once.
  virtual void Do(std::function<void()> complete) = 0;
};

// Runs steps one after the other. Steps may still be added while it runs.
//
//   ProgressProcessor chain;
//   chain.Add<OpenWindow<LoadingWindow>>(windows).Add<ScheduleDelayProcess>(2.0f).DoProcess();
class ProgressProcessor final : public IProcess, public ui::IProgressable {
 public:
  template <std::derived_from<IProcess> T, class... Args>
  ProgressProcessor& Add(Args&&... args) {
    return AddProcess(std::make_unique<T>(std::forward<Args>(args)...));
  }
  ProgressProcessor& AddAction(std::function<void()> action);
  ProgressProcessor& AddProcess(std::unique_ptr<IProcess> process);
  // Only if it is wanted now; it isn't asked again when the chain gets there.
  ProgressProcessor& AddProcessCondition(std::unique_ptr<IProcess> process,
                                         const std::function<bool()>& isWanted) {
    return isWanted() ? AddProcess(std::move(process)) : *this;
  }

  void DoProcess() { Do(nullptr); }
  void Do(std::function<void()> complete) override;
  // The mean of all steps that tell theirs, however long they take.
  float Progress() const override;

 private:
  void Continue();

  std::vector<std::unique_ptr<IProcess>> _processes;
  size_t _next = 0;
  bool _isStarting = false, _isCompleted = false;
  std::function<void()> _onComplete;
};

// Starts all at once and is done with the last.
class ParallelProcess final : public IProcess, public ui::IProgressable {
 public:
  template <class... Processes>
  explicit ParallelProcess(std::unique_ptr<Processes>... processes) {
    (_processes.push_back(std::move(processes)), ...);
  }

  void Do(std::function<void()> complete) override;
  float Progress() const override;

 private:
  std::vector<std::unique_ptr<IProcess>> _processes;
  size_t _completed = 0;
};

class ActionProcess final : public IProcess, public ui::IProgressable {
 public:
  explicit ActionProcess(std::function<void()> callback) : _callback(std::move(callback)) {}
  void Do(std::function<void()> complete) override;
  float Progress() const override { return _isCompleted ? 1 : 0; }

 private:
  std::function<void()> _callback;
  bool _isCompleted = false;
};

}  // namespace shell
