// Whoever stands in a pay zone pays, a little at a time.
#pragma once

#include <vector>

#include "config/currency_amount.h"
#include "world/interaction/interacting_processor.h"

namespace config {
struct CurrenciesSetting;
class IGameSettingsBase;
}  // namespace config
namespace core {
class ITimeProvider;
}
namespace economy {
class ICurrencyDropService;
class ICurrencyFilter;
class ICurrencyService;
}  // namespace economy
namespace ecs {
class GameContext;
class WalletEntity;
}  // namespace ecs

namespace world {

// Handles interactables that have a CurrencyDropPlace. What belongs to one visit, its start time
// and the snapshot of earlier payments, is kept on the interactable and not here, so one instance
// can serve several zones.
class CurrencyDropPlaceInteractingProcessor final : public AInteractingProcessor {
 public:
  CurrencyDropPlaceInteractingProcessor(ecs::GameContext& game,
                                        economy::ICurrencyService& currencyService,
                                        economy::ICurrencyDropService& currencyDropService,
                                        const config::IGameSettingsBase& gameSettingsBase,
                                        const core::ITimeProvider& timeProvider,
                                        const config::CurrenciesSetting& currenciesSetting)
      : _game(game),
        _currencyService(currencyService),
        _currencyDropService(currencyDropService),
        _gameSettingsBase(gameSettingsBase),
        _timeProvider(timeProvider),
        _currenciesSetting(currenciesSetting) {}

 protected:
  // The interactor isn't looked at; the zone alone decides.
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.HasCurrencyDropPlace();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override;

 private:
  using Amounts = std::vector<config::CurrencyAmount>;

  // What is due now.
  void GetCurrencyForDrop(ecs::GameEntity& interactable, const ecs::GameEntity& interactor,
                          Amounts& currencies);
  // Adds one amount at most and leaves the zone unchanged.
  void GetCurrencyForDropByFilter(const ecs::GameEntity& interactable,
                                  const ecs::WalletEntity& interactableWallet,
                                  const ecs::WalletEntity& interactorWallet, Amounts& currencies);
  // The zone isn't const here because the first call stores the snapshot on it. Adds nothing
  // unless the zone has a living owner with a price.
  void GetCurrencyForDropByOwnerPrice(ecs::GameEntity& interactable,
                                      const ecs::WalletEntity& interactableWallet,
                                      const ecs::WalletEntity& interactorWallet,
                                      Amounts& currencies);
  // Null when its owner is gone.
  ecs::WalletEntity* GetWallet(const ecs::GameEntity& interactable);
  float ElapsedSeconds(const ecs::GameEntity& interactable) const;

  // Needed to find an owner by its uid.
  ecs::GameContext& _game;
  economy::ICurrencyService& _currencyService;
  economy::ICurrencyDropService& _currencyDropService;
  // Read only for payments by price.
  const config::IGameSettingsBase& _gameSettingsBase;
  // Must run on the same clock that wrote beginInteractTimeS, since the two are subtracted.
  const core::ITimeProvider& _timeProvider;
  // Gives the drop size for payments by filter only.
  const config::CurrenciesSetting& _currenciesSetting;
};

}  // namespace world
