// What the remote log tells with every message about the build and the state of the game.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "runtime/core/build_setting.h"
#include "services/remote_logger.h"

namespace services {

// Adds properties to the remote logger in Initialize and takes the same ones away in Dispose; the
// names kept in between are the link.
class RemoteLoggerCustomProperties final : public di::INonLazy,
                                           public di::IInitializable,
                                           public di::IDisposable {
 public:
  RemoteLoggerCustomProperties(const core::IBuildSetting& buildSetting, IRemoteLogger& remoteLogger)
      : _buildSetting(buildSetting), _remoteLogger(remoteLogger) {}

  void Initialize() override;
  void Dispose() override {
    for (const std::string& name : _names) _remoteLogger.RemoveCustomProperty(name);
  }

 private:
  // Notes the name as well, since Dispose removes only what is listed.
  void Add(const std::string& name, std::function<std::string()> valueGetter) {
    _names.push_back(name);
    _remoteLogger.AddCustomProperty(name, std::move(valueGetter));
  }
  // The getter holds its own copy of the text, so the value stays as it was at this call even when
  // its source is rewritten afterwards, as the previous version is.
  void AddFixed(const std::string& name, const std::string& value) {
    Add(name, [value] { return value; });
  }

  const core::IBuildSetting& _buildSetting;
  IRemoteLogger& _remoteLogger;
  std::vector<std::string> _names;
};

}  // namespace services
