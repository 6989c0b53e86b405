#include "config/remote_base.h"

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/publisher.h"

namespace config {

RemoteBase::RemoteBase(std::string_view resourceName, std::string_view remoteKey,
                       const IAppConfigService& appConfig)
    : _resourceName(resourceName), _remoteKey(remoteKey), _appConfigService(appConfig) {}

void RemoteBase::Initialize() {
  if (IsLoaded()) return;
  _isRemote = TryLoadRemote();
  if (!_isRemote) LoadPackaged();
  OnDataLoaded();
  _loaded.Value(true);
}

engine::Subscription RemoteBase::OnLoaded(std::function<void()> callback) {
  return _loaded.Subscribe([callback = std::move(callback)](bool) { callback(); });
}

void RemoteBase::UsePackaged() {
  _isRemote = false;
  LoadPackaged();
  OnDataLoaded();
}

bool RemoteBase::TryLoadRemote() {
  if (_remoteKey.empty() || !_appConfigService.UseRemoteConfig()) return false;
  // Complete by now: the game is built only when the publisher's services are ready.
  const std::string text = engine::Publisher().gameConfig(_remoteKey);
  if (text.empty()) return false;
  try {
    ReadRemoteJson(engine::Json::Parse(text));
    return true;
  } catch (const std::exception& exception) {
    engine::LogError(engine::Format("[{0}] The remote table is wrong, the packaged one serves. {1}",
                                    engine::TypeName(typeid(*this)), exception.what()));
    return false;
  }
}

void RemoteBase::LoadPackaged() {
  const std::string path = "RemoteConfigs/" + _resourceName;
  const auto text = engine::Load<std::string>(path);
  if (!text) throw std::runtime_error("The packaged table " + path + " is missing");
  try {
    ReadDesignJson(engine::Json::Parse(*text));
  } catch (const std::exception& exception) {
    throw std::runtime_error("The packaged table " + path + " is wrong. " + exception.what());
  }
}

}  // namespace config
