/*
 * Translates events into calls of the publisher's interface. Event finds the sender for a key in a
 * table, and the sender reads its parameters by name and picks the operation. Events that come
 * before the publisher is ready wait in a cache, which is replayed when the remote configuration
 * service reports readiness. Initialize must run for that, as it makes the subscription.
 */
#include "services/orvane_analytic_wrapper.h"

#include "engine/publisher.h"
#include "runtime/di/binding.h"
#include "services/remote_config_service.h"

namespace services {
namespace {

using engine::IPublisher;

// Holds references only, so it is good just for the call it is made for.
struct Sending {
  IPublisher& to;
  const std::string& key;
  const EventParameters& parameters;

  const engine::Json& Find(std::string_view name) const {
    const auto found = std::ranges::find(parameters, name, &EventParameters::value_type::first);
    // A missing parameter is an error and gets no default, so a sender may ask only for names that
    // its event carries.
    if (found == parameters.end()) throw std::out_of_range(key + " has no " + std::string(name));
    return found->second;
  }
  const std::string& Text(std::string_view name) const { return Find(name).AsText(); }
  int32_t Number(std::string_view name) const {
    return static_cast<int32_t>(Find(name).AsInteger());
  }
};

// A plain function pointer, so the lambdas in the table can't capture anything. All they need
// comes in the Sending.
struct Sender {
  std::string_view key;
  void (*send)(const Sending& event);
};

// The order of the names is the order of the publisher's arguments: "id", "type" passes the id's
// text first, then the type's.
template <class... Names>
void TrackTexts(const Sending& event, Names... names) {
  event.to.trackEvent(event.key, event.Text(names)...);
}

// What is not listed is not the publisher's business.
constexpr Sender Senders[] = {
    {"game_start", [](const Sending& e) { e.to.trackEvent(e.key, e.Number("count")); }},
    {"level_start",
     [](const Sending& e) { e.to.trackLevelStarted(e.Text("id"), e.Number("number")); }},
    {"level_complete",
     [](const Sending& e) { e.to.trackLevelCompleted(e.Text("id"), e.Number("number"), 0); }},
    {"ad_interstitial_shown", [](const Sending& e) { TrackTexts(e, "placement"); }},
    {"ad_rewarded_shown", [](const Sending& e) { TrackTexts(e, "placement"); }},
    {"garbage_destroyed", [](const Sending& e) { TrackTexts(e, "id"); }},
    {"building_built", [](const Sending& e) { TrackTexts(e, "id"); }},
    {"renov_step_started", [](const Sending& e) { TrackTexts(e, "type"); }},
    {"renov_step_complete", [](const Sending& e) { TrackTexts(e, "type"); }},
    {"level_up", [](const Sending& e) { e.to.trackEvent(e.key, e.Number("level")); }},
    {"factory_interaction", [](const Sending& e) { TrackTexts(e, "id", "type"); }},
    {"craft_interaction", [](const Sending& e) { TrackTexts(e, "type", "currency"); }},
    {"decor_interaction",
     [](const Sending& e) {
       // Numbers go before texts here, whatever the order in the event.
       e.to.trackEvent(e.key, e.Number("type"), e.Text("id"), e.Text("item"));
     }},
    {"weapon_upgrade",
     [](const Sending& e) {
       e.to.trackEvent(e.key, e.Number("type"), e.Number("level"), e.Text("id"), e.Text("item"));
     }},
    {"track_rewarded_offer",
     [](const Sending& e) { e.to.trackRewardedOffer(e.Text("placement"), ""); }},
    {"app_load", [](const Sending& e) { e.to.trackApplicationLoaded(); }},
    {"tutorial_step",
     [](const Sending& e) { e.to.trackTutorialStep(e.Text("name"), e.Text("step")); }},
    {"tutorial_complete", [](const Sending& e) { e.to.trackTutorialCompleted(); }},
};

}  // namespace

void OrvaneAnalyticWrapper::Initialize() {
  // If the publisher is ready already, the callback runs within this call.
  _subscriptions.Add(_remoteConfigService.OnInitialized([this] { OnRemoteConfigInitialized(); }));
}

void OrvaneAnalyticWrapper::Event(const std::string& key, const EventParametersHandle& parameters) {
  // Asked before caching, so nothing piles up while this is switched off. Replayed events are
  // asked again.
  if (!_appConfigService.UseOrvane()) return;
  IPublisher& publisher = engine::Publisher();
  if (!publisher.isInitialized()) {
    // Keeps a share of the parameters, not a copy of them.
    _analyticEventsCache.emplace_back(key, parameters);
    return;
  }
  const auto sender = std::ranges::find(Senders, key, &Sender::key);
  if (sender != std::end(Senders)) sender->send({publisher, key, *parameters});
}

void OrvaneAnalyticWrapper::OnRemoteConfigInitialized() {
  // The cache is emptied before the replay. Should an event have to be cached again, it goes into
  // the new vector and not into the one being walked through. The events keep their order.
  for (const auto& [key, parameters] : std::exchange(_analyticEventsCache, {})) {
    Event(key, parameters);
  }
}

BOUND_AS(OrvaneAnalyticWrapper, IAnalyticWrapper)

}  // namespace services
