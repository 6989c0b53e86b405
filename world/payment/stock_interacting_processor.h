#pragma once

#include "world/interaction/interacting_processor.h"

namespace economy {
class ICurrencyService;
}
namespace ecs {
class GameContext;
}

namespace world {

// Goods in stock go to whoever comes for them, as many as he can carry.
class StockInteractingProcessor final : public AInteractingProcessor {
 public:
  StockInteractingProcessor(ecs::GameContext& game, economy::ICurrencyService& currencyService)
      : _game(game), _currencyService(currencyService) {}

 protected:
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.IsStockPresent() && interactable.HasStackableCurrency() &&
           interactable.HasOwner();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override;

 private:
  ecs::GameContext& _game;
  economy::ICurrencyService& _currencyService;
};

}  // namespace world
