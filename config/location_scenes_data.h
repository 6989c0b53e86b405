// The locations and the level scenes that show them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace config {

class ILocationScenesBase {
 public:
  virtual ~ILocationScenesBase() = default;
  // Where a new game starts.
  virtual const std::string& FirstLocation() const = 0;
  virtual const std::vector<std::string>& LevelNames() const = 0;
  // Throws std::out_of_range for an unknown location.
  virtual const std::string& GetScene(std::string_view name) const = 0;
};

struct LocationData {
  std::string name;
  std::string scene;

  template <class V>
  void Fields(V& v) {
    v("name", name);
    v("scene", scene);
  }
};

class LocationScenesData : public ILocationScenesBase {
 public:
  std::string firstLocation = "Yard";
  std::vector<LocationData> levels{{"Yard", "Yard"}};

  const std::string& FirstLocation() const override { return firstLocation; }
  const std::vector<std::string>& LevelNames() const override;
  const std::string& GetScene(std::string_view name) const override;

  template <class V>
  void Fields(V& v) {
    v("firstLocation", firstLocation);
    v("levels", levels);
  }

 private:
  mutable std::vector<std::string> _levelNames;
};

}  // namespace config
