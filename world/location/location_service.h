// Districts: how far the player has come in each location. They are kept when the player goes
// elsewhere.
#pragma once

#include <string>

#include "runtime/contexts/location_context.h"
#include "runtime/core/interval_system.h"

namespace config {
class ILocationsBase;
struct LocationVo;
}  // namespace config
namespace economy {
class ICurrencyService;
class IWalletService;
}  // namespace economy
namespace ecs {
class GameContext;
}

namespace world {

class ILocationViewHolder;

ecs::LocationEntity& CreateDistrict(ecs::LocationContext& locations, const std::string& name);

class ILocationService {
 public:
  virtual ~ILocationService() = default;
  // That of the loaded location; none before.
  virtual ecs::MaybeEntity<ecs::LocationEntity> Current() = 0;
  // The next three need it.
  int CurrentLevel() { return Current()->LocationLevel()->Value; }
  const config::LocationVo& GetCurrentSettings() { return GetSettings(Current()->Name()->Value); }
  void AddDistrictXpToCurrent(int64_t amount) { AddDistrictXp(*Current(), amount); }

  virtual ecs::LocationEntity& GetOrCreateCurrent(const std::string& name) = 0;
  // Throws std::out_of_range for an unknown location.
  virtual const config::LocationVo& GetSettings(const std::string& name) = 0;
  // As much as its wallet can take.
  virtual void AddDistrictXp(ecs::LocationEntity& district, int64_t amount) = 0;
};

class LocationService final : public ILocationService {
 public:
  LocationService(ecs::LocationContext& locations, economy::ICurrencyService& currencyService,
                  const config::ILocationsBase& locationsBase)
      : _locations(locations), _currencyService(currencyService), _locationsBase(locationsBase) {}

  ecs::MaybeEntity<ecs::LocationEntity> Current() override { return _locations.CurrentEntity(); }
  ecs::LocationEntity& GetOrCreateCurrent(const std::string& name) override;
  const config::LocationVo& GetSettings(const std::string& name) override;
  void AddDistrictXp(ecs::LocationEntity& district, int64_t amount) override;

 private:
  ecs::LocationContext& _locations;
  economy::ICurrencyService& _currencyService;
  const config::ILocationsBase& _locationsBase;
};

class LocationInitializeSystem final : public ecs::IInitializeSystem {
 public:
  LocationInitializeSystem(ILocationService& locationService,
                           ILocationViewHolder& locationViewHolder)
      : _locationService(locationService), _locationViewHolder(locationViewHolder) {}

  void Initialize() override;

 private:
  ILocationService& _locationService;
  ILocationViewHolder& _locationViewHolder;
};

// Opens what waited for the district's level.
class UnlockByDistrictLevelSystem final : public core::IntervalUpdateSystem {
 public:
  UnlockByDistrictLevelSystem(ecs::GameContext& game, ILocationService& locationService,
                              core::ITimeProvider& timeProvider)
      : IntervalUpdateSystem(timeProvider, 0.25f), _game(game), _locationService(locationService) {}

 private:
  void UpdateInterval() override;

  ecs::GameContext& _game;
  ILocationService& _locationService;
};

}  // namespace world
