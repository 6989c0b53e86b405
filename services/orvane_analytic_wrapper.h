// Passes events on to the publisher, who has an operation of his own for each kind.
#pragma once

#include <utility>
#include <vector>

#include "config/app_config_service.h"
#include "engine/events.h"
#include "services/analytics.h"

namespace services {

class IRemoteConfigService;

class OrvaneAnalyticWrapper final : public IAnalyticWrapper,
                                    public di::IInitializable,
                                    public di::IDisposable {
 public:
  OrvaneAnalyticWrapper(const config::IAppConfigService& appConfigService,
                        IRemoteConfigService& remoteConfigService)
      : _appConfigService(appConfigService), _remoteConfigService(remoteConfigService) {}

  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }
  void Event(const std::string& key, const EventParametersHandle& parameters) override;

 private:
  void OnRemoteConfigInitialized();

  const config::IAppConfigService& _appConfigService;
  IRemoteConfigService& _remoteConfigService;
  engine::SubscriptionSet _subscriptions;
  // What came before the publisher was ready.
  std::vector<std::pair<std::string, EventParametersHandle>> _analyticEventsCache;
};

}  // namespace services
