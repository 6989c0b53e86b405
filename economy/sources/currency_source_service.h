// Where to get what the player lacks.
#pragma once

#include <functional>
#include <vector>

#include "foundation/global_id.h"

namespace ecs {
class GameContext;
class GameEntity;
class MarkerContext;
}  // namespace ecs
namespace world {
class ICameraService;
}

namespace economy {

class ICurrencySourceService {
 public:
  virtual ~ICurrencySourceService() = default;
  // Marks the player's nearest source and shows it with the camera. False when there is none, and
  // then nobody is called back.
  virtual bool PingNearestSource(foundation::GlobalId currencyId,
                                 std::function<void()> onComplete) = 0;
  // Null when there is none.
  virtual ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity& character,
                                                  foundation::GlobalId currencyId) = 0;
};

class ICurrencySourceLocator;

// Asks the kinds of sources one after the other: the first that has one wins, however far it is.
// Only then comes what is still to be bought.
class CurrencySourceService final : public ICurrencySourceService {
 public:
  static constexpr float PREVIEW_SECONDS = 1;

  CurrencySourceService(ecs::GameContext& game, ecs::MarkerContext& markers,
                        world::ICameraService& cameraService,
                        std::vector<ICurrencySourceLocator*> locators)
      : _game(game),
        _markers(markers),
        _cameraService(cameraService),
        _locators(std::move(locators)) {}

  bool PingNearestSource(foundation::GlobalId currencyId,
                         std::function<void()> onComplete) override;
  ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity& character,
                                          foundation::GlobalId currencyId) override;

 private:
  ecs::GameContext& _game;
  ecs::MarkerContext& _markers;
  world::ICameraService& _cameraService;
  std::vector<ICurrencySourceLocator*> _locators;
};

}  // namespace economy
