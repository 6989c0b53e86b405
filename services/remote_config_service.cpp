/*
 * Asks the publisher on every update whether it is ready, then stops asking and tells the
 * subscribers. Who subscribes later is called at once.
 */
#include "services/remote_config_service.h"

#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "runtime/di/binding.h"

namespace services {

bool RemoteConfigService::IsInitialized() const {
  return engine::Publisher().isInitialized();
}

engine::Subscription RemoteConfigService::OnInitialized(std::function<void()> callback) {
  // Once ready, the signal is not raised again, so a late callback must run here. There is nothing
  // to cancel then, hence the empty subscription.
  if (!IsInitialized()) return _onInitialized.Subscribe(std::move(callback));
  engine::Guarded(callback);
  return {};
}

void RemoteConfigService::Initialize() {
  engine::Log(
      engine::Format("[RemoteConfigController] Initialize IsInitialized = {0}", IsInitialized()));
  if (!IsInitialized()) _initUpdaterCheck = engine::EveryUpdate([this] { UpdateCheckInit(); });
}

void RemoteConfigService::UpdateCheckInit() {
  if (!IsInitialized()) return;
  engine::Log("[RemoteConfigController] UpdateCheckInit IsInitialized");
  // Ends the polling first, so that the signal is raised once only.
  _initUpdaterCheck.Dispose();
  _onInitialized.Raise();
}

BOUND_AS(RemoteConfigService, IRemoteConfigService)

}  // namespace services
