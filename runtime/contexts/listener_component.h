#pragma once

#include "engine/delegate.h"
#include "engine/events.h"
#include "runtime/ecs/component.h"
#include "runtime/ecs/event.h"

namespace ecs {

// Sits on an entity while somebody listens to one event of it.
template <class TEntity, class Callback>
struct ListenerComponent : IComponent {
  void AddListener(Callback callback) { _event.AddListener(std::move(callback)); }
  void RemoveListener(const Callback& callback) { _event.RemoveListener(callback); }
  bool IsEmpty() const { return _event.Count() == 0; }

  // By value: listeners may replace the component whose fields are told.
  template <class... Values>
  [[gnu::noinline]] void Invoke(TEntity& entity, Values... values) const {
    _event.Raise(entity, values...);
  }

  void Dispose() override { _event.RemoveAllListeners(); }
  std::string ToString() const override { return "Listener"; }

 private:
  Event<Callback> _event;
};

}  // namespace ecs
