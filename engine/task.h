// Coroutines on the main thread. A task runs at once until its first wait, resumes in the frame's
// task step, and runs on when its handle is dropped. It keeps what it throws for whoever awaits
// it; if nobody does, it is logged.
//
//   Task<> Intro() {
//     co_await Seconds(0.1);
//     const int answer = co_await Ask();
//   }
//
// A coroutine outlives the lambda it was made from: pass what it needs as parameters.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "engine/events.h"

namespace engine {

class AsyncOperation;

namespace detail {

// What a coroutine and its handles share.
class TaskState : public std::enable_shared_from_this<TaskState> {
 public:
  virtual ~TaskState();

  void Suspended(std::coroutine_handle<> frame);
  void Resume();
  void Cancel();
  void Finish();

  std::exception_ptr error;
  bool errorTaken = false;
  bool done = false;
  bool cancelled = false;
  Signal<> finished;

 private:
  void DestroyFrame();

  std::coroutine_handle<> _frame;  // while suspended
};

template <class T>
struct TaskResult : TaskState {
  std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState {};

template <class T>
struct PromiseBase;
template <class T>
struct Promise;

}  // namespace detail

template <class T = void>
class Task {
 public:
  using promise_type = detail::Promise<T>;

  Task() = default;
  explicit Task(std::shared_ptr<detail::TaskResult<T>> state) : _state(std::move(state)) {}

  bool IsDone() const { return !_state || _state->done; }
  // It doesn't go on after its present wait, nor does whoever awaits it.
  void Cancel() {
    if (_state) _state->Cancel();
  }
  // For the SubscriptionSet of an owner that the task must not outlive.
  Subscription Ending() const {
    return Subscription::Of([task = *this]() mutable { task.Cancel(); });
  }
  // Only when done; throws what the task threw.
  T Result() const {
    if (_state->error) {
      _state->errorTaken = true;
      std::rethrow_exception(_state->error);
    }
    if constexpr (!std::is_void_v<T>) return _state->value.value();
  }

  bool await_ready() const { return IsDone(); }
  template <class TPromise>
  void await_suspend(std::coroutine_handle<TPromise> frame) {
    std::shared_ptr<detail::TaskState> waiting = frame.promise().state;
    (void)_state->finished.Subscribe([waiting] { waiting->Resume(); });
    waiting->Suspended(frame);
  }
  T await_resume() const {
    if (_state) return Result();
    if constexpr (!std::is_void_v<T>) throw std::logic_error("An empty task has no result");
  }

 private:
  std::shared_ptr<detail::TaskResult<T>> _state;
};

// Goes on in the first task step in which the condition holds.
class WaitUntil {
 public:
  explicit WaitUntil(std::function<bool()> condition) : _condition(std::move(condition)) {}

  bool await_ready() const { return _condition(); }
  template <class TPromise>
  void await_suspend(std::coroutine_handle<TPromise> frame) {
    std::shared_ptr<detail::TaskState> waiting = frame.promise().state;
    Poll(std::move(_condition), waiting);
    waiting->Suspended(frame);
  }
  void await_resume() const {}

 private:
  static void Poll(std::function<bool()> condition, std::shared_ptr<detail::TaskState> waiting);

  std::function<bool()> _condition;
};

WaitUntil NextFrame();
// Real time: runs on while the game is paused. None at all doesn't wait.
WaitUntil Seconds(double seconds);
WaitUntil Completed(std::shared_ptr<AsyncOperation> operation);

namespace detail {

template <class T>
struct PromiseBase {
  std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();

  ~PromiseBase() { state->Finish(); }
  Task<T> get_return_object() { return Task<T>(state); }
  std::suspend_never initial_suspend() noexcept { return {}; }
  // The frame frees itself; the result lives in the state.
  std::suspend_never final_suspend() noexcept { return {}; }
  void unhandled_exception() { state->error = std::current_exception(); }
};
template <class T>
struct Promise : PromiseBase<T> {
  void return_value(T value) { this->state->value = std::move(value); }
};
template <>
struct Promise<void> : PromiseBase<void> {
  void return_void() {}
};

}  // namespace detail
}  // namespace engine
