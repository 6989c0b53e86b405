/*
 * Ends subscriptions, singly or by owner, through state that the copies of a handle share, and
 * logs what guarded callbacks throw.
 */
#include "engine/events.h"

#include "engine/log.h"

namespace engine {

Subscription Subscription::Of(std::function<void()> onDispose) {
  struct State : SubscriptionState {
    std::function<void()> action;
    void OnDispose() override { std::exchange(action, {})(); }
  };
  auto state = std::make_shared<State>();
  state->action = std::move(onDispose);
  return Subscription(std::move(state));
}

void Subscription::Dispose() {
  // A callback may dispose the handle that keeps its own state alive.
  const std::shared_ptr<SubscriptionState> state = std::exchange(_state, nullptr);
  if (!state || !state->active) return;
  // Cleared first, so that an action disposing the same subscription again finds nothing to do.
  state->active = false;
  state->OnDispose();
}

void SubscriptionSet::Add(Subscription subscription) {
  if (_disposed) {
    subscription.Dispose();
  } else {
    _subscriptions.push_back(std::move(subscription));
  }
}

void SubscriptionSet::Clear() {
  // The list is moved out first, since an action may add to this set while the loop runs.
  for (Subscription& subscription : std::exchange(_subscriptions, {})) subscription.Dispose();
}

void SubscriptionSet::Dispose() {
  // Set before clearing, so what the actions add meanwhile is disposed at once.
  _disposed = true;
  Clear();
}

void Guarded(const std::function<void()>& callback) {
  try {
    callback();
  } catch (...) {
    LogCaughtException();
  }
}

void LogCaughtException() {
  LogException(std::current_exception());
}

}  // namespace engine
