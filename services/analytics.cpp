/*
 * Hands each event to every wrapper in one list shared by the whole process. The constructor of
 * Analytics fills the list and its destructor empties it, which lets the static Event work without
 * an object at hand.
 */
#include "services/analytics.h"

#include "engine/log.h"
#include "engine/text.h"
#include "runtime/di/binding.h"

namespace services {
namespace {

// Built on first use, so it exists however early an event comes. The pointers are not owned: the
// wrappers must outlive their stay in the list.
std::vector<IAnalyticWrapper*>& Wrappers() {
  static std::vector<IAnalyticWrapper*> wrappers;
  return wrappers;
}

}  // namespace

Analytics::Analytics(std::vector<IAnalyticWrapper*> analyticWrappers) {
  // Replaces the list instead of adding to it.
  Wrappers() = std::move(analyticWrappers);
}
Analytics::~Analytics() {
  Wrappers().clear();
}

void Analytics::Event(std::string_view key, EventParameters parameters) {
  const std::string name(key);
  // One constant copy serves all wrappers, so none can change what the next one sees.
  const auto shared = std::make_shared<const EventParameters>(std::move(parameters));
  for (IAnalyticWrapper* wrapper : Wrappers()) wrapper->Event(name, shared);
}

void Analytics::PrintEvent(std::string_view key, const EventParameters& parameters) {
  engine::Log(engine::Format("<color=#00ff91>[Analytics]</color> <color=#e45eff>{0} -> {1}</color>",
                             key, engine::Json(parameters).Write()));
}

BOUND_AS(Analytics)

}  // namespace services
