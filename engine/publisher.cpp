/*
 * Gives the application its publisher and implements the one that answers locally. Callers reach
 * it through Publisher(), which looks it up in a module of the current application. Tracking calls
 * end in one helper that writes a log line. Close callbacks don't run inside the call that takes
 * them: they wait in the module's list and run in a later Input step, in the order they were
 * queued.
 */
#include "engine/publisher.h"

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/device.h"
#include "engine/log.h"
#include "engine/time.h"

namespace engine {
namespace {

// The settings are copied, so the publisher doesn't share its fields with the loaded asset.
// Without the asset the defaults in the class apply, such as 0.3 seconds until initialization.
std::shared_ptr<IPublisher> MakeStandIn() {
  const auto settings = Load<PublisherStandIn>("Configs/PublisherStandIn");
  return settings ? std::make_shared<PublisherStandIn>(*settings)
                  : std::make_shared<PublisherStandIn>();
}

struct PublisherModule {
  std::shared_ptr<IPublisher> publisher = MakeStandIn();
  std::vector<std::function<void()>> closing;

  // The step keeps this module's address, so the module must stay where it was built.
  PublisherModule() {
    // The input step never falls between the game's update and its cleanup.
    (void)Application::Current().OnStep(FrameStep::Input, [this] {
      // The list is emptied before the first callback runs. A callback that asks for another
      // advertisement then appends to the fresh list and waits for a later Input step, instead of
      // growing the vector under this loop.
      for (const auto& callback : std::exchange(closing, {})) Guarded(callback);
    });
  }
  static PublisherModule& Current() { return Application::Current().Module<PublisherModule>(); }
};

template <class... Args>
void Track(const Args&... args) {
  std::string line = "[Publisher]";
  ((line += " " + ToText(args)), ...);
  Log(line);
}

}  // namespace

IPublisher& Publisher() {
  return *PublisherModule::Current().publisher;
}
// Must not be null, as the getter dereferences it unchecked. Callbacks already queued stay in the
// module and still run after the change.
void Publisher(std::shared_ptr<IPublisher> publisher) {
  PublisherModule::Current().publisher = std::move(publisher);
}

bool PublisherStandIn::isInitialized() const {
  return Time::SinceStartup() >= initializationSeconds;
}
std::string PublisherStandIn::BuildVersion() const {
  return "local";
}
PublisherRuntimeInfo PublisherStandIn::runtimeInfo() const {
  return {.version = BuildVersion(),
          .deviceOs = Device().operatingSystem,
          .deviceModel = Device().name,
          .language = "en"};
}

// Answers even before isInitialized() is true. Text members come back as they are and others are
// written out as JSON, so the asset can hold a table as nested JSON.
std::string PublisherStandIn::gameConfig(std::string_view key) const {
  // Held until the method returns, because the pointer below leads into it.
  const std::shared_ptr<Json> texts = Load<Json>("Publisher");
  const Json* text = texts ? texts->Find(key) : nullptr;
  if (!text || text->IsNull()) return "";
  return text->IsText() ? text->AsText() : text->Write();
}

bool PublisherStandIn::showInterstitial(const std::string& place,
                                        std::function<void()> onCloseCallback, int32_t) {
  // Nothing is tracked and the callback is dropped, so on false the caller has to go on by itself.
  if (!showsInterstitials) return false;
  Track("showInterstitial", place);
  if (onCloseCallback) PublisherModule::Current().closing.push_back(std::move(onCloseCallback));
  return true;
}
bool PublisherStandIn::isRewardedAvailable(const std::string&) const {
  return hasRewarded;
}
// A callback is also queued when no advertisement is available; it then gets false.
void PublisherStandIn::showRewarded(const std::string& place,
                                    std::function<void(bool)> onCloseCallback) {
  Track("showRewarded", place);
  if (!onCloseCallback) return;
  // Decided now and not when the callback runs, so later changes to the fields don't alter it.
  const bool earned = hasRewarded && earnsReward;
  PublisherModule::Current().closing.push_back(
      [earned, callback = std::move(onCloseCallback)] { callback(earned); });
}
bool PublisherStandIn::showRateAppPopup() {
  Track("showRateAppPopup");
  return false;
}

// The trackEvent overloads log the event's own name first; the other tracking methods log the
// method's name.
void PublisherStandIn::trackEvent(const std::string& eventName, int32_t eventParam) {
  Track(eventName, eventParam);
}
void PublisherStandIn::trackEvent(const std::string& eventName, const std::string& eventParam) {
  Track(eventName, eventParam);
}
void PublisherStandIn::trackEvent(const std::string& eventName, const std::string& eventParam,
                                  const std::string& eventParam2) {
  Track(eventName, eventParam, eventParam2);
}
void PublisherStandIn::trackEvent(const std::string& eventName, int32_t eventParam1,
                                  const std::string& eventParam2, const std::string& eventParam3) {
  Track(eventName, eventParam1, eventParam2, eventParam3);
}
void PublisherStandIn::trackEvent(const std::string& eventName, int32_t eventParam1,
                                  int32_t eventParam2, const std::string& eventParam3,
                                  const std::string& eventParam4) {
  Track(eventName, eventParam1, eventParam2, eventParam3, eventParam4);
}
void PublisherStandIn::trackLevelStarted(const std::string& tag, int32_t level) {
  Track("trackLevelStarted", tag, level);
}
void PublisherStandIn::trackLevelCompleted(const std::string& tag, int32_t level, int64_t score) {
  Track("trackLevelCompleted", tag, level, score);
}
void PublisherStandIn::trackRewardedOffer(const std::string& place, const std::string& extra) {
  Track("trackRewardedOffer", place, extra);
}
void PublisherStandIn::trackApplicationLoaded() {
  Track("trackApplicationLoaded");
}
void PublisherStandIn::trackTutorialStep(const std::string& tutorialName,
                                         const std::string& stepName) {
  Track("trackTutorialStep", tutorialName, stepName);
}
void PublisherStandIn::trackTutorialCompleted() {
  Track("trackTutorialCompleted");
}

}  // namespace engine
