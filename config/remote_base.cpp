#include "config/remote_base.h"

#include <algorithm>
#include <ranges>

#include "config/design_text.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/publisher.h"

namespace config {

RemoteBase::RemoteBase(std::string_view resourceName, std::string_view remoteKey,
                       const IAppConfigService& appConfig)
    : _resourceName(resourceName), _remoteKey(remoteKey), _appConfigService(appConfig) {}

void RemoteBase::Initialize() {
  if (IsLoaded()) return;
  LoadPackaged();
  _isRemote = TryLoadRemote();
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

namespace {

// False for {"dict": {"keys": [], "values": []}} and its like.
bool HoldsAnything(const engine::Json& json) {
  const auto holds = [](const auto& value) { return HoldsAnything(value); };
  if (json.IsArray()) return std::ranges::any_of(json.Items(), holds);
  if (json.IsObject()) return std::ranges::any_of(json.Members() | std::views::values, holds);
  return !json.IsNull();
}

// Single things may leave the game, but not all of a kind, nor what belongs to a location.
void RefuseEmptied(const engine::Json& packaged, const engine::Json& remote) {
  if (!packaged.IsObject()) return;
  for (const auto& [name, value] : packaged.Members()) {
    const engine::Json& now = remote[name];
    if (now.IsNull() && IsIdName(name)) continue;
    if (HoldsRecords(value) && !HoldsAnything(now)) throw engine::JsonException("is empty", name);
    try {
      RefuseEmptied(value, now);
    } catch (const engine::JsonException& exception) {
      throw exception.In(name);
    }
  }
}

}  // namespace

bool RemoteBase::TryLoadRemote() {
  if (_remoteKey.empty() || !_appConfigService.UseRemoteConfig()) return false;
  // Complete by now, unless the game stopped waiting for the publisher's services.
  const std::string text = engine::Publisher().gameConfig(_remoteKey);
  if (text.empty()) return false;
  try {
    const engine::Json remote = engine::Json::Parse(text);
    if (!HoldsAnything(remote)) throw engine::JsonException("holds nothing");
    const engine::Json packaged = ToDesignJson();
    ReadRemoteJson(remote);
    try {
      RefuseEmptied(packaged, ToDesignJson());
    } catch (...) {
      LoadPackaged();
      throw;
    }
    _hasLostRows = false;
    return true;
  } catch (const std::exception& exception) {
    engine::LogError(engine::Format("[{0}] The remote table is wrong, the packaged one serves. {1}",
                                    engine::TypeName(typeid(*this)), exception.what()));
    return false;
  }
}

// The game starts with what there is: a table without a usable file stays empty, and one with wrong
// records goes without them.
void RemoteBase::LoadPackaged() {
  const std::string path = "RemoteConfigs/" + _resourceName;
  const auto tell = [&](const char* problem) {
    engine::LogError(engine::Format("The packaged table {0} is wrong. {1}", path, problem));
  };
  _hasLostRows = true;
  const auto text = engine::Load<std::string>(path);
  if (!text) return tell("It is missing.");
  TolerantReading reading;
  try {
    ReadDesignJson(engine::Json::Parse(*text));
    _hasLostRows = reading.hasLostRecords;
  } catch (const std::exception& exception) {
    tell(exception.what());
  }
  for (const engine::JsonException& mistake : reading.mistakes) tell(mistake.what());
}

}  // namespace config
