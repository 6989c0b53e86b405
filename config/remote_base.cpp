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
  // Complete by now, unless the game stopped waiting for the publisher's services.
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

// The game starts with what there is: a table without a usable file stays empty, and one with wrong
// entries goes without them.
void RemoteBase::LoadPackaged() {
  const std::string path = "RemoteConfigs/" + _resourceName;
  const auto text = engine::Load<std::string>(path);
  _hasLostRows = !text;
  if (!text) return engine::LogError("The packaged table " + path + " is missing");
  try {
    const engine::Json table = engine::Json::Parse(*text);
    try {
      ReadDesignJson(table);
    } catch (const std::exception&) {
      _hasLostRows = true;
      ReadWhatFits(table);
    }
  } catch (const std::exception& exception) {
    _hasLostRows = true;
    engine::LogError("The packaged table " + path + " is wrong. " + exception.what());
  }
}

void RemoteBase::ReadWhatFits(const engine::Json& table) {
  engine::Json::Object fitting;
  const auto keepFitting = [&](const std::string& member, const engine::Json& value) {
    try {
      ReadDesignJson(engine::Json::Object{{member, value}});
      return true;
    } catch (const std::exception& exception) {
      engine::LogError(engine::Format("The packaged table RemoteConfigs/{0} is wrong. {1}",
                                      _resourceName, exception.what()));
      return false;
    }
  };
  for (const auto& [member, value] : table.Members()) {
    if (!value.IsObject()) {
      if (keepFitting(member, value)) fitting.emplace_back(member, value);
      continue;
    }
    engine::Json::Object entries;
    for (const auto& entry : value.Members()) {
      if (keepFitting(member, engine::Json::Object{entry})) entries.push_back(entry);
    }
    fitting.emplace_back(member, std::move(entries));
  }
  ReadDesignJson(fitting);
}

}  // namespace config
