// Runs a template's events by name, each after its delay.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events.h"
#include "engine/scene_object.h"

namespace media {

class KDelayedEventsBehavior : public engine::Component {
 public:
  struct Event {
    std::string eventName;
    float delay = 0;  // seconds of game time
    engine::TemplateEvent<> onEvent;

   private:
    friend class KDelayedEventsBehavior;
    void Stop();
    std::vector<engine::Subscription> _timers;  // parallel ones
  };

  // Whether the active event, invoked again, starts anew; otherwise it is ignored until another one
  // was invoked.
  bool resetTimer = true;
  // Otherwise an event ends the one before it.
  bool allowParallelEvents = false;
  std::deque<Event> events;  // they don't move

  void Invoke(std::string_view eventName);

  void OnDisabled() override;

 private:
  void Start(Event& event);

  Event* _activeEvent = nullptr;
};

}  // namespace media
