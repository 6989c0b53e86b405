// What somebody can do right now to get something that he lacks.
#pragma once

#include <span>
#include <vector>

#include "config/currency_amount.h"

namespace config {
class IConvertersBase;
class ICraftBase;
class IFactoriesBase;
}  // namespace config
namespace ecs {
class AttributeContext;
class CraftContext;
class GameContext;
class GameEntity;
class WeaponContext;
}  // namespace ecs

namespace economy {

class ICurrencyService;
class ICurrencySourceLocator;

class INextStepService {
 public:
  virtual ~INextStepService() = default;
  // Where he gets so much more of it: goods that are ready or being made, a machine for which he
  // holds enough, or else where he gets that. Null when there is no source.
  virtual ecs::GameEntity* GetNextStep(const ecs::GameEntity& character,
                                       foundation::GlobalId currencyId, int64_t missing) = 0;
  // The same for what this one makes.
  virtual ecs::GameEntity& GetNextStepAt(const ecs::GameEntity& character, ecs::GameEntity& source,
                                         const config::CurrencyAmount& missing) = 0;
};

class NextStepService final : public INextStepService {
 public:
  NextStepService(ecs::GameContext& game, ecs::CraftContext& crafts, ecs::WeaponContext& weapons,
                  ecs::AttributeContext& attributes, const config::ICraftBase& craftBase,
                  const config::IConvertersBase& convertersBase,
                  const config::IFactoriesBase& factoriesBase, ICurrencyService& currencyService,
                  std::vector<ICurrencySourceLocator*> locators)
      : _game(game),
        _crafts(crafts),
        _weapons(weapons),
        _attributes(attributes),
        _craftBase(craftBase),
        _convertersBase(convertersBase),
        _factoriesBase(factoriesBase),
        _currencyService(currencyService),
        _locators(std::move(locators)) {}

  ecs::GameEntity* GetNextStep(const ecs::GameEntity& character, foundation::GlobalId currencyId,
                               int64_t missing) override;
  ecs::GameEntity& GetNextStepAt(const ecs::GameEntity& character, ecs::GameEntity& source,
                                 const config::CurrencyAmount& missing) override;

 private:
  using Amounts = std::span<const config::CurrencyAmount>;

  ecs::GameEntity* Find(const ecs::GameEntity& character, const config::CurrencyAmount& missing,
                        int depth);
  ecs::GameEntity& FindAt(const ecs::GameEntity& character, ecs::GameEntity& source,
                          const config::CurrencyAmount& missing, int depth);
  // Where he gets what he lacks of the price, or else the place that asks for it. What the payee
  // holds is paid already.
  ecs::GameEntity& FindBefore(ecs::GameEntity& place, const ecs::GameEntity& character,
                              Amounts price, int64_t times, int depth,
                              const ecs::GameEntity* payee = nullptr);
  ecs::GameEntity& FindAtFactory(const ecs::GameEntity& character, ecs::GameEntity& factory,
                                 const config::CurrencyAmount& missing, int depth);
  // The building itself when it has none.
  ecs::GameEntity& FindStock(ecs::GameEntity& building) const;

  ecs::GameContext& _game;
  ecs::CraftContext& _crafts;
  ecs::WeaponContext& _weapons;
  ecs::AttributeContext& _attributes;
  const config::ICraftBase& _craftBase;
  const config::IConvertersBase& _convertersBase;
  const config::IFactoriesBase& _factoriesBase;
  ICurrencyService& _currencyService;
  std::vector<ICurrencySourceLocator*> _locators;
};

}  // namespace economy
