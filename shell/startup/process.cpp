/*
 * Runs loading steps in a row or side by side and tells how far they are. Each step gets a
 * callback and reports its end through it, at once or frames later; ProgressProcessor handles both
 * in one loop.
 */
#include "shell/startup/process.h"

#include "engine/log.h"
#include "engine/text.h"
#include "engine/time.h"
#include "runtime/di/scene_containers.h"

namespace shell {
namespace {

// Steps that tell no progress are left out: 1, 0.5 and a silent one give 0.75. With none that
// tells, it is 0.
float MeanProgress(const std::vector<std::unique_ptr<IProcess>>& processes) {
  float sum = 0, count = 0;
  for (const auto& process : processes) {
    if (const auto* part = dynamic_cast<const ui::IProgressable*>(process.get())) {
      sum += part->Progress();
      ++count;
    }
  }
  return count > 0 ? sum / count : 0;
}

}  // namespace

ProgressProcessor& ProgressProcessor::AddAction(std::function<void()> action) {
  return Add<ActionProcess>(std::move(action));
}

ProgressProcessor& ProgressProcessor::AddProcess(std::unique_ptr<IProcess> process) {
  _processes.push_back(std::move(process));
  return *this;
}

void ProgressProcessor::Do(std::function<void()> complete) {
  _onComplete = std::move(complete);
  Continue();
}

// A step that is done at once returns here before the next one starts, so that an error always
// names its own step.
void ProgressProcessor::Continue() {
  while (_next < _processes.size()) {
    // Steps added meanwhile may move the vector's pointers, but not the process itself.
    IProcess& process = *_processes[_next++];
    const std::string name = engine::TypeName(typeid(process));
    engine::Log(engine::Format("[ProgressProcessor] {0}: {1}", name, engine::Time::SinceStartup()));
    _isStarting = true;
    _isCompleted = false;
    try {
      process.Do([this] {
        _isCompleted = true;
        // During Do the callback only sets the flag, and the loop goes on by itself. A later one
        // has to restart the loop.
        if (!_isStarting) Continue();
      });
    } catch (...) {
      engine::LogError(engine::Format("[ProgressProcessor] {0} failed", name));
      di::OnStartFailed().Raise();
      // _isStarting stays true here, so a late callback of the failed step doesn't continue the
      // chain.
      throw;
    }
    _isStarting = false;
    if (!_isCompleted) return;
  }
  // Emptied before the call, so it can't run twice.
  if (_onComplete) std::exchange(_onComplete, nullptr)();
}

float ProgressProcessor::Progress() const {
  return MeanProgress(_processes);
}

void ParallelProcess::Do(std::function<void()> complete) {
  for (const auto& process : _processes) {
    process->Do([this, complete] {
      // Compared with all parts, not those started so far, so one that is done at once doesn't end
      // the whole early.
      if (++_completed == _processes.size()) complete();
    });
  }
}

float ParallelProcess::Progress() const {
  // The mean may stay below 1 after the end, as SetActiveSceneProcess always tells 0.5.
  return _completed == _processes.size() ? 1 : MeanProgress(_processes);
}

void ActionProcess::Do(std::function<void()> complete) {
  _callback();
  _isCompleted = true;
  complete();
}

}  // namespace shell
