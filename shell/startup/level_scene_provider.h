// The scene that shows a location.
#pragma once

#include <string>
#include <string_view>

#include "config/location_scenes_data.h"

namespace shell {

class ILevelSceneProvider {
 public:
  virtual ~ILevelSceneProvider() = default;
  // Throws for an unknown location.
  virtual std::string Get(std::string_view locationName) const = 0;
  // From now on it is this one, whatever the location.
  virtual void SetCustomSceneForStartUp(std::string sceneName) = 0;
};

class LevelSceneProvider final : public ILevelSceneProvider {
 public:
  explicit LevelSceneProvider(const config::ILocationScenesBase& locationScenesBase)
      : _locationScenesBase(locationScenesBase) {}

  std::string Get(std::string_view locationName) const override {
    return _customSceneNameForStartUp.empty() ? _locationScenesBase.GetScene(locationName)
                                              : _customSceneNameForStartUp;
  }
  void SetCustomSceneForStartUp(std::string sceneName) override {
    _customSceneNameForStartUp = std::move(sceneName);
  }

 private:
  const config::ILocationScenesBase& _locationScenesBase;
  std::string _customSceneNameForStartUp;
};

}  // namespace shell
