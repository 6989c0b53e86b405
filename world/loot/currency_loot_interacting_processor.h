/*
 * Handles loot among the interacting processors: Filter picks the pairs it is for, and
 * OnInteracting pays a part or sends the whole pile flying.
 */
#pragma once

#include "world/interaction/interacting_processor.h"

namespace economy {
class ICurrencyService;
}

namespace world {

// Loot flies to whoever comes near it.
class CurrencyLootInteractingProcessor final : public AInteractingProcessor {
 public:
  explicit CurrencyLootInteractingProcessor(economy::ICurrencyService& currencyService)
      : _currencyService(currencyService) {}

 protected:
  bool Filter(const ecs::GameEntity& interactable,
              const ecs::GameEntity& interactor) const override {
    // OnInteracting reads the loot without asking again, so a pile without it must be turned away
    // here.
    return interactable.HasCurrencyLoot() && interactable.HasLinkable() &&
           interactor.HasTransform();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override;

 private:
  economy::ICurrencyService& _currencyService;
};

}  // namespace world
