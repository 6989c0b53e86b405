// Actions about one thing of the world: they open it to the player, then wait for what he does.
#pragma once

#include "progression/actions/action_handler.h"

namespace config {
class IBlockagesBase;
class IConstructionsBase;
}  // namespace config
namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs
namespace economy {
class ICraftService;
}
namespace world {
class ICameraService;
}

namespace progression {

struct WorldAction;

class WorldActionHandler final : public IActionHandler {
 public:
  WorldActionHandler(const WorldAction& kind, ecs::GameContext& game,
                     world::ICameraService& cameraService, economy::ICraftService* craftService,
                     const config::IBlockagesBase& blockagesBase,
                     const config::IConstructionsBase& constructionsBase)
      : _kind(kind),
        _game(game),
        _cameraService(cameraService),
        _craftService(craftService),
        _blockagesBase(blockagesBase),
        _constructionsBase(constructionsBase) {}

  void Configure(const config::ActionVo& actionVo, ecs::ActionEntity& action) override;
  void StartStage(ecs::ActionEntity& action) override;
  void Start(ecs::ActionEntity& action) override;
  void Update(ecs::ActionEntity& action) override;
  void CompleteStage(ecs::ActionEntity& action) override;

 private:
  ecs::GameEntity* Target(const ecs::ActionEntity& action) const;
  bool HasShown(ecs::ActionEntity& action, const ecs::GameEntity& target);

  const WorldAction& _kind;
  ecs::GameContext& _game;
  world::ICameraService& _cameraService;
  economy::ICraftService* _craftService;
  const config::IBlockagesBase& _blockagesBase;
  const config::IConstructionsBase& _constructionsBase;
};

// Null for kinds that aren't about one thing.
const WorldAction* FindWorldAction(config::EActionType type);

}  // namespace progression
