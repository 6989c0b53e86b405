// Callbacks that many can subscribe to, and the handles that end a subscription.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace engine {

// The two ends of one subscription meet here.
struct SubscriptionState {
  virtual ~SubscriptionState() = default;
  // Runs at most once, at the first Dispose.
  virtual void OnDispose() {}
  bool active = true;
};

// Ends one subscription. Dropping the handle does not unsubscribe: what must end with its owner is
// added to the owner's SubscriptionSet. An empty handle is fine, and so is disposing twice.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::shared_ptr<SubscriptionState> state) : _state(std::move(state)) {}
  // A handle that runs an action when disposed.
  static Subscription Of(std::function<void()> onDispose);

  void Dispose();
  bool IsActive() const { return _state && _state->active; }

 private:
  std::shared_ptr<SubscriptionState> _state;
};

// The subscriptions of one owner; they end with it.
class SubscriptionSet {
 public:
  SubscriptionSet() = default;
  SubscriptionSet(const SubscriptionSet&) = delete;
  SubscriptionSet& operator=(const SubscriptionSet&) = delete;
  ~SubscriptionSet() { Dispose(); }

  void Add(Subscription subscription);
  // Ends all; the set can be filled again.
  void Clear();
  // Ends all, and from then on whatever is added.
  void Dispose();
  bool IsDisposed() const { return _disposed; }
  size_t Count() const { return _subscriptions.size(); }

 private:
  std::vector<Subscription> _subscriptions;
  bool _disposed = false;
};

// Runs a callback of game code: what it throws is logged, and the caller goes on with the next.
void Guarded(const std::function<void()>& callback);
void LogCaughtException();

// Raising calls every subscriber of that moment in the order of subscribing. One that is disposed
// meanwhile is skipped; one that throws is logged and the next is called.
template <class... Args>
class Signal {
 public:
  using Callback = std::function<void(Args...)>;

  Signal() = default;
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;

  Subscription Subscribe(Callback callback) {
    auto listener = std::make_shared<Listener>();
    listener->callback = std::move(callback);
    _listeners->push_back(listener);
    return Subscription(std::move(listener));
  }

  void Raise(Args... args) {
    // The signal may be destroyed by a subscriber, the list not.
    const std::shared_ptr<Listeners> listeners = _listeners;
    const size_t count = listeners->size();
    ++listeners->raising;
    for (size_t i = 0; i < count; ++i) {
      const std::shared_ptr<Listener> listener = (*listeners)[i];
      if (!listener->active) continue;
      try {
        listener->callback(args...);
      } catch (...) {
        LogCaughtException();
      }
    }
    if (--listeners->raising == 0) {
      std::erase_if(*listeners, [](const auto& listener) { return !listener->active; });
    }
  }

  void UnsubscribeAll() {
    for (const auto& listener : *_listeners) listener->active = false;
    if (_listeners->raising == 0) _listeners->clear();
  }

  size_t Count() const {
    size_t count = 0;
    for (const auto& listener : *_listeners) count += listener->active;
    return count;
  }

 private:
  struct Listener : SubscriptionState {
    Callback callback;
  };
  struct Listeners : std::vector<std::shared_ptr<Listener>> {
    int raising = 0;
  };
  std::shared_ptr<Listeners> _listeners = std::make_shared<Listeners>();
};

// An event of a template: the builder binds callbacks that stay, code adds some at run time that
// can be removed all together. Bound ones run first, each kind in the order added.
template <class... Args>
class TemplateEvent {
 public:
  using Callback = std::function<void(Args...)>;

  void Bind(Callback callback) { (void)_bound.Subscribe(std::move(callback)); }
  Subscription AddListener(Callback callback) { return _added.Subscribe(std::move(callback)); }
  void RemoveAllListeners() { _added.UnsubscribeAll(); }
  void Invoke(Args... args) {
    _bound.Raise(args...);
    _added.Raise(args...);
  }

 private:
  Signal<Args...> _bound;
  Signal<Args...> _added;
};

// A value that tells of its changes. It may start without one; a new subscriber is given the
// current value at once, then each real change. Const, it can be watched but not written.
template <class T>
class Property {
 public:
  Property() = default;
  explicit Property(T value) : _value(std::move(value)) {}

  bool HasValue() const { return _value.has_value(); }
  const T& Value() const { return _value.value(); }
  void Value(T value) {
    if (_value && *_value == value) return;
    _value = std::move(value);
    const T current = *_value;
    _changed.Raise(current);
  }

  Subscription Subscribe(std::function<void(const T&)> callback) const {
    if (_value) {
      const T current = *_value;
      Guarded([&] { callback(current); });
    }
    return _changed.Subscribe(std::move(callback));
  }

 private:
  std::optional<T> _value;
  mutable Signal<const T&> _changed;
};

}  // namespace engine
