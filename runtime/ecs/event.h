#pragma once

#include <algorithm>
#include <span>
#include <utility>
#include <vector>

#include "engine/delegate.h"
#include "runtime/ecs/temporary_list.h"

namespace ecs {

template <class TDelegate>
class Event;

// The listeners of one event of the entity framework. Unlike an engine::Signal it calls whoever
// listened when the raise began, even if removed meanwhile, and lets exceptions pass to who caused
// the event.
template <class... Args>
class Event<engine::Delegate<void(Args...)>> {
 public:
  using Listener = engine::Delegate<void(Args...)>;

  // Added twice, it is called twice.
  void AddListener(Listener listener) { _listeners.push_back(std::move(listener)); }
  // The last listener takes the place of the removed one.
  void RemoveListener(const Listener& listener) {
    const auto found = std::find(_listeners.begin(), _listeners.end(), listener);
    if (found == _listeners.end()) return;
    if (found != _listeners.end() - 1) *found = std::move(_listeners.back());
    _listeners.pop_back();
  }
  void RemoveAllListeners() { _listeners.clear(); }

  int Count() const { return static_cast<int>(_listeners.size()); }
  std::span<const Listener> Listeners() const { return _listeners; }

  void Raise(Args... args) const {
    if (_listeners.empty()) return;
    if (_listeners.size() == 1) {
      const Listener onlyListener = _listeners.front();
      return onlyListener(args...);
    }
    TemporaryList<Listener> listeners;
    *listeners = _listeners;
    for (const Listener& listener : *listeners) listener(args...);
  }
  // All listeners, removed from here: for a raise that may bring this event's owner into a new use.
  Event Take() { return std::exchange(*this, {}); }

 private:
  std::vector<Listener> _listeners;
};

}  // namespace ecs
