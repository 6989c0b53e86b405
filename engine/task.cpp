/*
 * Drives waiting coroutines. A condition that doesn't hold yet goes into a list polled in each
 * task step, and once it holds, the state resumes its coroutine. The state has the frame's handle
 * only while suspended; a frame that runs to its end frees itself, which raises the signal that
 * awaiting tasks subscribed to.
 */
#include "engine/task.h"

#include "engine/application.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/time.h"

namespace engine {
namespace {

// Every suspended coroutine, so that those still waiting at the end are freed.
class Tasks {
 public:
  static Tasks& Current() { return Application::Current().Module<Tasks>(); }

  Tasks() {
    (void)Application::Current().OnStep(FrameStep::Tasks, [this] { Run(); });
  }
  ~Tasks() {
    // Emptied first, since Cancel erases from the same list and would upset the loop.
    for (const auto& state : std::exchange(suspended, {})) state->Cancel();
  }

  std::vector<std::shared_ptr<detail::TaskState>> suspended;
  struct Waiting {
    std::function<bool()> condition;
    std::shared_ptr<detail::TaskState> task;
  };
  std::vector<Waiting> waiting;

 private:
  void Run() {
    // Resumed tasks may wait again: they join the fresh list and are first polled in the next
    // step.
    for (Waiting& wait : std::exchange(waiting, {})) {
      if (wait.task->cancelled) continue;
      bool over = true;
      Guarded([&] { over = wait.condition(); });
      if (over) {
        wait.task->Resume();
      } else {
        waiting.push_back(std::move(wait));
      }
    }
  }
};

}  // namespace

namespace detail {

TaskState::~TaskState() {
  if (error && !errorTaken) LogException(error);
}

void TaskState::Suspended(std::coroutine_handle<> frame) {
  _frame = frame;
  Tasks::Current().suspended.push_back(shared_from_this());
  // It cancelled itself, or was cancelled from inside a call it made.
  if (cancelled) DestroyFrame();
}

void TaskState::Resume() {
  if (cancelled || !_frame) return;
  std::erase(Tasks::Current().suspended, shared_from_this());
  // Cleared before resuming, because the coroutine may suspend again inside the call and store a
  // new handle.
  std::exchange(_frame, nullptr).resume();
}

void TaskState::Cancel() {
  if (done || cancelled) return;
  cancelled = true;
  DestroyFrame();
}

void TaskState::DestroyFrame() {
  if (!_frame) return;
  // The frame's promise and the list both hold this state; self keeps it alive until destroy
  // returns.
  const auto self = shared_from_this();
  std::erase(Tasks::Current().suspended, self);
  std::exchange(_frame, nullptr).destroy();
}

void TaskState::Finish() {
  // Destroying a cancelled frame ends up here too: it isn't marked done, and nobody awaiting it
  // goes on.
  if (cancelled) return;
  done = true;
  finished.Raise();
}

}  // namespace detail

void WaitUntil::Poll(std::function<bool()> condition, std::shared_ptr<detail::TaskState> waiting) {
  Tasks::Current().waiting.push_back({std::move(condition), std::move(waiting)});
}

WaitUntil NextFrame() {
  return WaitUntil([made = Time::FrameCount()] { return Time::FrameCount() > made; });
}

WaitUntil Seconds(double seconds) {
  return WaitUntil([due = Time::SinceStartup() + seconds] { return Time::SinceStartup() >= due; });
}

WaitUntil Completed(std::shared_ptr<AsyncOperation> operation) {
  return WaitUntil([operation] { return operation->IsDone(); });
}

}  // namespace engine
