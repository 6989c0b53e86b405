// Presents for the player, and an empty purse. Without a player nothing happens.
#include "config/currencies_base.h"
#include "config/game_settings_base.h"
#include "config/player_level_base.h"
#include "debug/action_handler.h"
#include "economy/currency_service.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"

namespace debug {

using economy::ICurrencyService;

// Gives experience as an amount of a currency. Which currency that is depends on the player's
// level, so it is looked up at each press.
class AddPlayerXpActionHandler final : public ADebugActionHandler {
 public:
  // All three are kept as references and must outlive the handler.
  AddPlayerXpActionHandler(ecs::GameContext& game, ICurrencyService& currencyService,
                           const config::IPlayerLevelBase& playerLevelBase)
      : _game(game), _currencyService(currencyService), _playerLevelBase(playerLevelBase) {}
  EActionGroup Group() const override { return EActionGroup::Gameplay; }

 protected:
  std::string GetName() const override { return "Player XP +50"; }
  void Handle() override {
    const ecs::GameEntity* player = _game.PlayerEntity();
    // The panel can be used while there is no player, and there is then no level to look up.
    if (!player) return;
    // The entry for the present level names the currency. After the player has risen a level, the
    // next press may therefore pay into another one.
    _currencyService.PlayerAdd({_playerLevelBase.Get(player->Level()->Value).xpCurrency, 50});
  }

 private:
  ecs::GameContext& _game;
  ICurrencyService& _currencyService;
  const config::IPlayerLevelBase& _playerLevelBase;
};

// Raises a single currency, the one the settings name as StartCurrencyId.
// AddAllCurrenciesActionHandler goes through the whole list.
class AddMoneyActionHandler final : public ADebugActionHandler {
 public:
  AddMoneyActionHandler(ICurrencyService& currencyService,
                        const config::IGameSettingsBase& gameSettingsBase)
      : _currencyService(currencyService), _gameSettingsBase(gameSettingsBase) {}
  EActionGroup Group() const override { return EActionGroup::Currencies; }

 protected:
  std::string GetName() const override { return "All Money +100"; }
  void Handle() override {
    // The id is read from the settings at the press, so the handler holds no copy that could grow
    // old.
    _currencyService.PlayerAdd({_gameSettingsBase.Common().StartCurrencyId, 100});
  }

 private:
  ICurrencyService& _currencyService;
  const config::IGameSettingsBase& _gameSettingsBase;
};

class AddAllCurrenciesActionHandler final : public ADebugActionHandler {
 public:
  AddAllCurrenciesActionHandler(ICurrencyService& currencyService,
                                const config::ICurrenciesBase& currenciesBase)
      : _currencyService(currencyService), _currenciesBase(currenciesBase) {}
  EActionGroup Group() const override { return EActionGroup::Currencies; }

 protected:
  std::string GetName() const override { return "All currencies +100"; }
  void Handle() override {
    // The list comes from the configuration, so a currency added there is covered without a change
    // here. Three ids make three separate payments of 100, and an empty list makes none.
    for (const foundation::GlobalId id : _currenciesBase.CurrencyIds()) {
      _currencyService.PlayerAdd({id, 100});
    }
  }

 private:
  ICurrencyService& _currencyService;
  const config::ICurrenciesBase& _currenciesBase;
};

// Empties the purse by paying out what is in it, through the same service that the other handlers
// pay into.
class MoneySetZeroActionHandler final : public ADebugActionHandler {
 public:
  MoneySetZeroActionHandler(ICurrencyService& currencyService,
                            const config::ICurrenciesBase& currenciesBase)
      : _currencyService(currencyService), _currenciesBase(currenciesBase) {}
  EActionGroup Group() const override { return EActionGroup::Currencies; }

 protected:
  std::string GetName() const override { return "Set all currencies zero"; }
  void Handle() override {
    for (const foundation::GlobalId id : _currenciesBase.CurrencyIds()) {
      // The amount is the balance read just before: with 340 in the purse, 340 is taken and 0
      // remains. A currency that is already at zero is still passed on, with an amount of 0.
      _currencyService.PlayerSub({id, _currencyService.PlayerGet(id)});
    }
  }

 private:
  ICurrencyService& _currencyService;
  const config::ICurrenciesBase& _currenciesBase;
};

// Without its line here a handler is not registered as an IActionHandler.
BOUND_AS(AddPlayerXpActionHandler, IActionHandler)
BOUND_AS(AddMoneyActionHandler, IActionHandler)
BOUND_AS(AddAllCurrenciesActionHandler, IActionHandler)
BOUND_AS(MoneySetZeroActionHandler, IActionHandler)

}  // namespace debug
