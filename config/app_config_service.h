// Switches of the application that decide where its data comes from.
#pragma once

namespace config {

class IAppConfigService {
 public:
  virtual ~IAppConfigService() = default;
  // Whether the publisher's services are used at all.
  virtual bool UseOrvane() const = 0;
  // Whether the design tables take their texts from the remote configuration.
  virtual bool UseRemoteConfig() const = 0;
};

class AppConfigService final : public IAppConfigService {
 public:
  bool UseOrvane() const override { return true; }
  bool UseRemoteConfig() const override { return true; }
};

}  // namespace config
