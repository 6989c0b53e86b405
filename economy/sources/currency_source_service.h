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
  // Marks where the player can do something to get so much more, and shows it with the camera.
  // False when there is no source, and then nobody is called back.
  virtual bool PingNearestSource(foundation::GlobalId currencyId, std::function<void()> onComplete,
                                 int64_t missing = 1) = 0;
  // Null when there is none.
  virtual ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity& character,
                                                  foundation::GlobalId currencyId) = 0;
};

class ICurrencySourceLocator;
class INextStepService;

class CurrencySourceService final : public ICurrencySourceService {
 public:
  static constexpr float PREVIEW_SECONDS = 1;

  CurrencySourceService(ecs::GameContext& game, ecs::MarkerContext& markers,
                        world::ICameraService& cameraService, INextStepService& nextSteps,
                        std::vector<ICurrencySourceLocator*> locators)
      : _game(game),
        _markers(markers),
        _cameraService(cameraService),
        _nextSteps(nextSteps),
        _locators(std::move(locators)) {}

  bool PingNearestSource(foundation::GlobalId currencyId, std::function<void()> onComplete,
                         int64_t missing) override;
  ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity& character,
                                          foundation::GlobalId currencyId) override;

 private:
  ecs::GameContext& _game;
  ecs::MarkerContext& _markers;
  world::ICameraService& _cameraService;
  INextStepService& _nextSteps;
  std::vector<ICurrencySourceLocator*> _locators;
};

}  // namespace economy
