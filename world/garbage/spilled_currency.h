// Things that spill what they hold: bit by bit as they are damaged, and the rest when they break.
#pragma once

#include <optional>
#include <vector>

#include "economy/currency_utils.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace economy {
class ICurrencyDropService;
}

namespace world {

// 0 to 1; none for what can't be damaged.
std::optional<float> HealthShare(const ecs::AttributeEntity& attributes);
// What a thing with this share of its health still holds of all that it spills.
std::vector<config::CurrencyAmount> Kept(economy::CurrencyUtils::Amounts total, float healthShare);

class DropCurrencyByHealthSystem final : public ecs::ReactiveSystem<ecs::AttributeEntity> {
 public:
  DropCurrencyByHealthSystem(ecs::AttributeContext& attributes, ecs::GameContext& game,
                             economy::ICurrencyDropService& currencyDropService)
      : ReactiveSystem(attributes, {ecs::AttributeMatcher::Health().Added()}),
        _game(game),
        _currencyDropService(currencyDropService) {}

 private:
  bool Filter(ecs::AttributeEntity& attributes) override {
    return attributes.HasHealth() && attributes.HasHealthMax();
  }
  void Execute(const ecs::Entities<ecs::AttributeEntity>& entities) override;

  ecs::GameContext& _game;
  economy::ICurrencyDropService& _currencyDropService;
};

class DropCurrencyOnDeadSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  DropCurrencyOnDeadSystem(ecs::GameContext& game,
                           economy::ICurrencyDropService& currencyDropService)
      : ReactiveSystem(game, {ecs::GameMatcher::Dead().Added()}),
        _currencyDropService(currencyDropService) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.HasDropCurrencyOnDead();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  economy::ICurrencyDropService& _currencyDropService;
};

}  // namespace world
