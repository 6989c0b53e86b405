// To buy, clear or repair one thing of the world.
#pragma once

#include <functional>

#include "config/currency_amount.h"
#include "config/mission_type.h"
#include "foundation/array_ref.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/entity_ref.h"

namespace progression {

struct BuildKind {
  config::EMissionType type;
  const char* name;
  bool (*isDone)(const ecs::GameEntity& target);
};
// Null for missions that aren't of this class.
const BuildKind* FindBuildKind(config::EMissionType type);

class BuildMission final : public AMission {
 public:
  using Price = foundation::ArrayRef<config::CurrencyAmount>;
  // What the tables ask for it, absent when it has no price. False when they don't know it.
  using FindPrice = std::function<bool(foundation::GlobalId id, Price& price)>;

  BuildMission(const BuildKind& kind, ecs::GameContext& game, FindPrice findPrice)
      : _kind(kind), _game(game), _findPrice(std::move(findPrice)) {}

  void Initialize() override;
  void Execute() override;

 private:
  const BuildKind& _kind;
  ecs::GameContext& _game;
  const FindPrice _findPrice;
  ecs::EntityRef<ecs::GameEntity> _target;
};

}  // namespace progression
