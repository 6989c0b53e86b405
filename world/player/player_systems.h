// The one character that the player steers.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IPlayerLevelBase;
}
namespace di {
class Container;
}
namespace economy {
class ICurrenciesView;
class ICurrencyService;
}  // namespace economy
namespace ecs {
class BlueprintContext;
class InputContext;
class WeaponContext;
}  // namespace ecs
namespace foundation {
class IGameCameraHolder;
}

namespace world {

class ICameraService;
class ILocationViewHolder;

// Brings together the saved player, or a new one, and the level's scene object for it.
class PlayerInitializeSystem final : public ecs::IInitializeSystem {
 public:
  PlayerInitializeSystem(di::Container& container, ecs::GameContext& game,
                         ecs::WeaponContext& weapons, economy::ICurrencyService& currencyService,
                         ILocationViewHolder& locationViewHolder, ICameraService& cameraService,
                         economy::ICurrenciesView* currenciesView)
      : _container(container),
        _game(game),
        _weapons(weapons),
        _currencyService(currencyService),
        _locationViewHolder(locationViewHolder),
        _cameraService(cameraService),
        _currenciesView(currenciesView) {}

  // The location must be loaded by now, since its player object is used at once.
  void Initialize() override;

 private:
  // Gives the player each weapon whose owner can't be found or is destroyed. It needs his uid, so
  // it runs after he has been found or created.
  void TakeOrphanedWeapons(const ecs::GameEntity& player);

  // Injects the player's scene object before it is tied to the entity.
  di::Container& _container;
  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
  economy::ICurrencyService& _currencyService;
  ILocationViewHolder& _locationViewHolder;
  ICameraService& _cameraService;
  // May be null; then the wallet is set up all the same, only without this view.
  economy::ICurrenciesView* _currenciesView;
};

// Up on the joystick is away from the camera.
class MovePlayerInputSystem final : public ecs::IUpdateSystem {
 public:
  MovePlayerInputSystem(ecs::InputContext& input, ecs::GameContext& game,
                        foundation::IGameCameraHolder& gameCameraHolder)
      : _input(input), _game(game), _gameCameraHolder(gameCameraHolder) {}
  // Does nothing without a player or his agent. A resting stick sets the velocity to zero, a
  // pushed one also drops the agent's path so that the two don't pull against each other.
  void Update() override;

 private:
  // Its singleton entity must exist and carry MoveVelocity before the first Update.
  ecs::InputContext& _input;
  ecs::GameContext& _game;
  foundation::IGameCameraHolder& _gameCameraHolder;
};

// Rewards of the levels that the player has passed, one each frame.
class PlayerLeveUpOpenWindowSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // TakeLevelReward writes a lower LevelUp while rewards remain, and this counts as added again.
  // So 3 waiting levels take three runs, and the last one removes the component.
  PlayerLeveUpOpenWindowSystem(ecs::GameContext& game, ecs::BlueprintContext& blueprints,
                               const config::IPlayerLevelBase& playerLevelBase,
                               economy::ICurrencyService& currencyService)
      : ReactiveSystem(game, {ecs::GameMatcher::LevelUp().Added()}),
        _blueprints(blueprints),
        _playerLevelBase(playerLevelBase),
        _currencyService(currencyService) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    // The level must be there, because GetRewardedLevel reads it without asking.
    return ReactiveSystem::Filter(entity) && entity.HasLevel();
  }
  // Handles the first entity only, which is enough as there is one player. If a window took the
  // last reward before, TakeLevelReward finds no LevelUp and gives nothing.
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::BlueprintContext& _blueprints;
  // Asked for the rewarded level, not the current one: at level 5 with 2 waiting, the record of
  // level 3 is used.
  const config::IPlayerLevelBase& _playerLevelBase;
  economy::ICurrencyService& _currencyService;
};

}  // namespace world
