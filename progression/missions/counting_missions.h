// To make, collect or place something. The world doesn't keep how much of it was done, so most of
// these go on from the share that was saved.
#pragma once

#include "config/currency_amount.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/wallet_entity.h"
#include "runtime/ecs/entity_ref.h"

namespace config {
class IBlueprintBase;
class ICraftBase;
class IDecorSlotBase;
class IFactoriesBase;
class IGeneratorsBase;
class IStationsBase;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class BlueprintContext;
}

namespace progression {

// Waits for one order of the recipe to appear among the crafts and then to vanish again. While no
// order exists the recipe is marked as required and its ingredients are shown; once there is one,
// both are withdrawn and its countdown feeds the mission's timer.
class CraftRecipeMission final : public AMission {
 public:
  CraftRecipeMission(ecs::GameContext& game, ecs::CraftContext& crafts,
                     const config::IStationsBase& stationsBase, const config::ICraftBase& craftBase)
      : _game(game), _crafts(crafts), _stationsBase(stationsBase), _craftBase(craftBase) {}

  void Initialize() override;
  void Execute() override;

 private:
  void OnCountdown(ecs::CraftEntity& order, float seconds);
  void OnCountdownRemoved(ecs::CraftEntity&) { Mission().TryRemoveTimer(); }

  ecs::GameContext& _game;
  ecs::CraftContext& _crafts;
  const config::IStationsBase& _stationsBase;
  const config::ICraftBase& _craftBase;
  // Turns true when Execute first sees the order and doesn't turn back. It isn't saved here: after
  // a restart a running order is simply seen anew.
  bool _craftStarted = false;
};

// What a factory or a generator makes, taken from its stock.
class ACollectCurrencyMission : public AMission {
 public:
  ACollectCurrencyMission(ecs::GameContext& game, economy::ICurrencyService& currencyService)
      : _currencyService(currencyService), _game(game) {}

  void Initialize() final;
  void Execute() final;
  // What is still to be collected: with 10 asked for and 4 collected, 6 of the product.
  config::CurrencyAmount Wanted() const final {
    return {_currencyId, Params().number - _collected};
  }

 protected:
  // Throws MissionInitializationException when the tables don't know the building.
  virtual config::CurrencyAmount Product() const = 0;
  // Names the product in the caption. An override that adds to this has to call it, or the caption
  // keeps its unfilled template.
  virtual void ShowProduct(const config::CurrencyAmount& product);
  // For what is still to be collected.
  virtual void AskForInput(const ecs::GameEntity&, int64_t) {}

  // Open to subclasses, which need it to see how much input and product is at hand.
  economy::ICurrencyService& _currencyService;

 private:
  // Called by the building's wallet when something is taken out. Other currencies than the
  // product, such as input being used up, are ignored.
  void OnSubtract(ecs::WalletEntity&, const config::CurrencyAmount& amount);

  ecs::GameContext& _game;
  // When the building is gone Execute stops asking for input, but what was collected still counts.
  ecs::EntityRef<ecs::GameEntity> _building;
  // Set in Initialize before the wallet subscription, as OnSubtract compares against it.
  foundation::GlobalId _currencyId;
  // May pass the required number between a withdrawal and the next Execute, which cuts it back.
  int64_t _collected = 0;
  // The count last reported, so that progress is updated on a change and not on each Execute.
  int64_t _told = 0;
};

// Besides counting, works out how much input the factory still needs for the rest and asks the
// player for it.
class FactoryProduceCurrencyMission final : public ACollectCurrencyMission {
 public:
  FactoryProduceCurrencyMission(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                                const config::IFactoriesBase& factoriesBase)
      : ACollectCurrencyMission(game, currencyService), _factoriesBase(factoriesBase) {}

 private:
  config::CurrencyAmount Product() const override;
  void ShowProduct(const config::CurrencyAmount& product) override;
  void AskForInput(const ecs::GameEntity& factory, int64_t left) override;

  const config::IFactoriesBase& _factoriesBase;
};

// Asks for no input, as it keeps the empty AskForInput of its base.
class GeneratorProduceCurrencyMission final : public ACollectCurrencyMission {
 public:
  GeneratorProduceCurrencyMission(ecs::GameContext& game,
                                  economy::ICurrencyService& currencyService,
                                  const config::IGeneratorsBase& generatorsBase)
      : ACollectCurrencyMission(game, currencyService), _generatorsBase(generatorsBase) {}

 private:
  config::CurrencyAmount Product() const override;

  const config::IGeneratorsBase& _generatorsBase;
};

// Counts the listed slots that are complete and leads the player to the one where he can do
// something next. Nothing has to be restored, because the slots themselves show what is done.
class PlaceDecorInSlotMission final : public AMission {
 public:
  PlaceDecorInSlotMission(ecs::GameContext& game, ecs::BlueprintContext& blueprints,
                          const config::IDecorSlotBase& slotsBase,
                          const config::IBlueprintBase& blueprintBase)
      : _game(game),
        _blueprints(blueprints),
        _slotsBase(slotsBase),
        _blueprintBase(blueprintBase) {}

  void Initialize() override;
  void Execute() override;

 private:
  void RefreshTarget();
  // The cheapest piece that fits there.
  void AskForPrice(const ecs::GameEntity& slot);

  ecs::GameContext& _game;
  ecs::BlueprintContext& _blueprints;
  const config::IDecorSlotBase& _slotsBase;
  const config::IBlueprintBase& _blueprintBase;
  // In the order of the ids in the mission's parameters; Initialize fills it anew.
  std::vector<ecs::EntityRef<ecs::GameEntity>> _slots;
  // The count last reported. Starting at 0 fits the progress that Initialize shows.
  int _completed = 0;
};

}  // namespace progression
