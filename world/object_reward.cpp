/*
 * Hands a list of amounts to the player one by one, and drops on the ground each one that the
 * currency service refuses.
 */
#include "world/object_reward.h"

#include "economy/currency_drop_service.h"
#include "economy/currency_service.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"

namespace world {

void ObjectReward::Give(const ecs::GameEntity& object,
                        std::span<const config::CurrencyAmount> amounts,
                        economy::ECurrencySource source) const {
  // An object without a transform leaves this empty, and the operation then carries no start
  // point.
  const engine::Ref<engine::Transform> start =
      object.HasTransform() ? object.Transform()->Value : engine::Ref<engine::Transform>();
  const economy::OperationVars vars =
      start ? economy::OperationVars(start) : economy::OperationVars();
  // The thing itself may stand where nobody can walk.
  const ecs::GameEntity* player = _game.PlayerEntity();
  // Without a player that has a position, the object's own position is used, so it must have one.
  const ecs::GameEntity& finder = player && player->HasPosition() ? *player : object;
  for (const config::CurrencyAmount& amount : amounts) {
    if (amount.IsEmpty() || _currencyService.PlayerAdd(amount, source, vars)) continue;
    _currencyDropService.DropOnGround(amount, finder.Position()->Value);
  }
}

}  // namespace world
