// A priced thing is bought when its own wallet holds the whole price, which comes there through its
// pay zones. Each kind of thing has a system that says who is for sale and what happens then:
//
//   class BuyFactorySystem final : public world::ASubtractRequiredCurrencySystem {
//    public:
//     BuyFactorySystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
//                      services::IAdsService& adsService)
//         : ASubtractRequiredCurrencySystem(
//               game, ecs::GameMatcher::AllOf(ecs::GameMatcher::FactoryPresent(),
//                                             ecs::GameMatcher::Price()),
//               currencyService, adsService) {}
//
//    private:
//     void OnCurrencySubtracted(ecs::GameEntity& factory) override;
//   };
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/systems.h"

namespace economy {
class ICurrencyService;
}
namespace services {
class IAdsService;
}

namespace world {

class ASubtractRequiredCurrencySystem : public ecs::IUpdateSystem {
 public:
  void Update() final;

 protected:
  // For sale may be whoever matches and has a price.
  ASubtractRequiredCurrencySystem(ecs::GameContext& game,
                                  const ecs::Matcher<ecs::GameEntity>& matcher,
                                  economy::ICurrencyService& currencyService,
                                  services::IAdsService& adsService)
      : _game(game),
        _currencyService(currencyService),
        _adsService(adsService),
        _group(game.GetGroup(matcher)) {}

  virtual bool Filter(const ecs::GameEntity&) const { return true; }
  // The price is paid and gone.
  virtual void OnCurrencySubtracted(ecs::GameEntity& entity) = 0;

  // Itself or something that belongs to it takes currency.
  bool IsCurrencyDropActive(const ecs::GameEntity& entity) const;

  ecs::GameContext& _game;
  economy::ICurrencyService& _currencyService;
  services::IAdsService& _adsService;

 private:
  void EndVisits(const ecs::GameEntity& entity);

  ecs::Group<ecs::GameEntity>& _group;
};

}  // namespace world
