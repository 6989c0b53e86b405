// The publisher's services: advertisements, tracking, remote configuration. Their operations keep
// the publisher's own names. Until a real kit is linked, a stand-in answers.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

struct PublisherRuntimeInfo {
  std::string version, idfa, idfv, deviceOs, deviceModel, language;
};

class IPublisher {
 public:
  virtual ~IPublisher() = default;

  // Once true it stays true; the remote configuration is there then.
  virtual bool isInitialized() const = 0;
  virtual std::string BuildVersion() const = 0;
  virtual PublisherRuntimeInfo runtimeInfo() const = 0;
  // The remote text under this key ("weapons_data"), empty when there is none.
  virtual std::string gameConfig(std::string_view key) const = 0;

  // True when it is shown; the callback comes when it closes.
  virtual bool showInterstitial(const std::string& place, std::function<void()> onCloseCallback,
                                int32_t countdown) = 0;
  virtual bool isRewardedAvailable(const std::string& place) const = 0;
  // The callback tells whether the reward was earned.
  virtual void showRewarded(const std::string& place,
                            std::function<void(bool)> onCloseCallback) = 0;
  virtual bool showRateAppPopup() = 0;

  virtual void trackEvent(const std::string& eventName, int32_t eventParam) = 0;
  virtual void trackEvent(const std::string& eventName, const std::string& eventParam) = 0;
  virtual void trackEvent(const std::string& eventName, const std::string& eventParam,
                          const std::string& eventParam2) = 0;
  virtual void trackEvent(const std::string& eventName, int32_t eventParam1,
                          const std::string& eventParam2, const std::string& eventParam3) = 0;
  virtual void trackEvent(const std::string& eventName, int32_t eventParam1, int32_t eventParam2,
                          const std::string& eventParam3, const std::string& eventParam4) = 0;
  virtual void trackLevelStarted(const std::string& tag, int32_t level) = 0;
  virtual void trackLevelCompleted(const std::string& tag, int32_t level, int64_t score) = 0;
  virtual void trackRewardedOffer(const std::string& place, const std::string& extra) = 0;
  virtual void trackApplicationLoaded() = 0;
  virtual void trackTutorialStep(const std::string& tutorialName, const std::string& stepName) = 0;
  virtual void trackTutorialCompleted() = 0;
};

// The application's one; the stand-in unless another was set.
IPublisher& Publisher();
void Publisher(std::shared_ptr<IPublisher> publisher);

// Shows nothing and tracks into the log. How it answers stands in assets/Configs/PublisherStandIn.
// Remote texts can be tried out with an asset "Publisher": one member per key, holding the table.
class PublisherStandIn : public IPublisher {
 public:
  // Real seconds after the start, so that waiting for it is no rare case.
  double initializationSeconds = 0.3;
  bool showsInterstitials = false;
  bool hasRewarded = true;
  bool earnsReward = true;

  template <class V>
  void Fields(V& v) {
    v("initializationSeconds", initializationSeconds);
    v("showsInterstitials", showsInterstitials);
    v("hasRewarded", hasRewarded);
    v("earnsReward", earnsReward);
  }

  bool isInitialized() const override;
  std::string BuildVersion() const override;
  PublisherRuntimeInfo runtimeInfo() const override;
  std::string gameConfig(std::string_view key) const override;
  bool showInterstitial(const std::string& place, std::function<void()> onCloseCallback,
                        int32_t countdown) override;
  bool isRewardedAvailable(const std::string& place) const override;
  void showRewarded(const std::string& place, std::function<void(bool)> onCloseCallback) override;
  bool showRateAppPopup() override;
  void trackEvent(const std::string& eventName, int32_t eventParam) override;
  void trackEvent(const std::string& eventName, const std::string& eventParam) override;
  void trackEvent(const std::string& eventName, const std::string& eventParam,
                  const std::string& eventParam2) override;
  void trackEvent(const std::string& eventName, int32_t eventParam1, const std::string& eventParam2,
                  const std::string& eventParam3) override;
  void trackEvent(const std::string& eventName, int32_t eventParam1, int32_t eventParam2,
                  const std::string& eventParam3, const std::string& eventParam4) override;
  void trackLevelStarted(const std::string& tag, int32_t level) override;
  void trackLevelCompleted(const std::string& tag, int32_t level, int64_t score) override;
  void trackRewardedOffer(const std::string& place, const std::string& extra) override;
  void trackApplicationLoaded() override;
  void trackTutorialStep(const std::string& tutorialName, const std::string& stepName) override;
  void trackTutorialCompleted() override;
};

}  // namespace engine
