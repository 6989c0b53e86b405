/*
 * Finds an event by name and starts a timer that invokes it after its delay. Unless parallel
 * events are allowed, _activeEvent remembers the last one started, whose timers are stopped before
 * the next begins. Disabling the component stops the timers of all events.
 */
#include "media/effects/delayed_events_behavior.h"

#include "engine/log.h"
#include "engine/timers.h"

namespace media {

void KDelayedEventsBehavior::Invoke(std::string_view eventName) {
  if (!allowParallelEvents && _activeEvent) {
    if (_activeEvent->eventName == eventName && !resetTimer) return;
    _activeEvent->Stop();
  }
  const auto event = std::ranges::find(events, eventName, &Event::eventName);
  if (event == events.end()) {
    engine::LogError(
        engine::Format("[KDelayedEventsBehavior] No event '{0}' on {1}", eventName, ScenePath()));
    return;
  }
  Start(*event);
  // Points into events, as the timers' captured references do, so entries must not be removed
  // while they are in use.
  if (!allowParallelEvents) _activeEvent = &*event;
}

void KDelayedEventsBehavior::Start(Event& event) {
  // Drops finished timers, which would otherwise pile up with each parallel run.
  std::erase_if(event._timers, [](const auto& timer) { return !timer.IsActive(); });
  // An inactive object can die without being disabled.
  event._timers.push_back(engine::After(event.delay, [self = engine::Ref(this), &event] {
    if (self) event.onEvent.Invoke();
  }));
}

void KDelayedEventsBehavior::OnDisabled() {
  for (Event& event : events) event.Stop();
}

void KDelayedEventsBehavior::Event::Stop() {
  for (engine::Subscription& timer : _timers) timer.Dispose();
  _timers.clear();
}

}  // namespace media
