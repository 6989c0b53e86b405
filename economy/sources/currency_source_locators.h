// Where a character finds a currency, each kind of source for itself.
#pragma once

#include <span>

#include "foundation/global_id.h"

namespace combat {
// Declares the search for sources of a currency: an interface with one question for open sources
// and one for locked ones, and a class for each kind of source. The kinds that are buildings share
// a base that answers both questions and asks them just for ids and for whether a locked building
// counts. The other kinds answer the first question alone and leave the second at null. Locators
// hold references to the game, the configuration and services, which must outlive them, and they
// store no results between calls.
class IWeaponService;
}
namespace config {
class IAttributesBase;
class IConvertersBase;
class ICraftBase;
class IFactoriesBase;
class IGarbageBase;
class IGeneratorsBase;
class IStationsBase;
}  // namespace config
namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs

namespace economy {

using foundation::GlobalId;

// The entities come back as plain pointers and stay the game's, so a caller shouldn't keep one for
// later without a check.
class ICurrencySourceLocator {
 public:
  virtual ~ICurrencySourceLocator() = default;
  // The nearest to which a way leads, or null.
  virtual ecs::GameEntity* TryLocate(const ecs::GameEntity& character, GlobalId currencyId) = 0;
  // What would have it, were it bought.
  virtual ecs::GameEntity* TryLocateLocked(const ecs::GameEntity&, GlobalId) { return nullptr; }
};

// Asks the kinds of sources one after the other: the first that has one wins, however far it is.
// Only then comes what is still to be bought.
ecs::GameEntity* FindNearestSource(std::span<ICurrencySourceLocator* const> locators,
                                   const ecs::GameEntity& character, GlobalId currencyId);

// Both lookups are final, so that a new kind of building differs in its two hooks and not in how
// the search goes.
class ABuildingSourceLocator : public ICurrencySourceLocator {
 public:
  ecs::GameEntity* TryLocate(const ecs::GameEntity& character, GlobalId currencyId) final;
  ecs::GameEntity* TryLocateLocked(const ecs::GameEntity& character, GlobalId currencyId) final;

 protected:
  explicit ABuildingSourceLocator(ecs::GameContext& game) : _game(game) {}

  // The ids of all buildings that can give the currency, whether they are in the game, open or
  // locked; FindNearest sorts that out. It walks the span while it looks up entities, so the
  // storage behind it must last that long.
  virtual std::span<const GlobalId> GetBuildings(GlobalId currencyId) const = 0;
  // Whether the player is led there to buy it.
  virtual bool IsOffered(const ecs::GameEntity& locked) const = 0;

  // Open to subclasses, as the factory's IsOffered needs it to find the zone.
  ecs::GameContext& _game;

 private:
  // Both lookups end here. A building whose lock differs from isLocked is skipped, so one call
  // doesn't mix open and locked ones.
  ecs::GameEntity* FindNearest(const ecs::GameEntity& character, GlobalId currencyId,
                               bool isLocked) const;
};

// A locked converter counts while its own currency drop is active.
class ConverterCurrencySourceLocator final : public ABuildingSourceLocator {
 public:
  ConverterCurrencySourceLocator(ecs::GameContext& game,
                                 const config::IConvertersBase& convertersBase)
      : ABuildingSourceLocator(game), _convertersBase(convertersBase) {}

 private:
  std::span<const GlobalId> GetBuildings(GlobalId currencyId) const override;
  bool IsOffered(const ecs::GameEntity& locked) const override;

  const config::IConvertersBase& _convertersBase;
};

// A locked factory counts while the currency drop zone that owns its price is active.
class FactoryCurrencySourceLocator final : public ABuildingSourceLocator {
 public:
  FactoryCurrencySourceLocator(ecs::GameContext& game, const config::IFactoriesBase& factoriesBase)
      : ABuildingSourceLocator(game), _factoriesBase(factoriesBase) {}

 private:
  std::span<const GlobalId> GetBuildings(GlobalId currencyId) const override;
  bool IsOffered(const ecs::GameEntity& locked) const override;

  const config::IFactoriesBase& _factoriesBase;
};

class GeneratorCurrencySourceLocator final : public ABuildingSourceLocator {
 public:
  GeneratorCurrencySourceLocator(ecs::GameContext& game,
                                 const config::IGeneratorsBase& generatorsBase)
      : ABuildingSourceLocator(game), _generatorsBase(generatorsBase) {}

 private:
  std::span<const GlobalId> GetBuildings(GlobalId currencyId) const override;
  // There is no further condition, so each locked generator that gives the currency is a
  // candidate.
  bool IsOffered(const ecs::GameEntity&) const override { return true; }

  const config::IGeneratorsBase& _generatorsBase;
};

// The work bench, wherever it stands.
class CraftCurrencySourceLocator final : public ICurrencySourceLocator {
 public:
  CraftCurrencySourceLocator(ecs::GameContext& game, const config::IStationsBase& stationsBase,
                             const config::ICraftBase& craftBase)
      : _game(game), _stationsBase(stationsBase), _craftBase(craftBase) {}
  // Gives the station if the currency can be crafted at all, else null. Whether the ingredients
  // are there is not asked here; NextStepService does that.
  ecs::GameEntity* TryLocate(const ecs::GameEntity& character, GlobalId currencyId) override;

 private:
  ecs::GameContext& _game;
  const config::IStationsBase& _stationsBase;
  const config::ICraftBase& _craftBase;
};

// Junk that the character has a tool for.
class GarbageCurrencySourceLocator final : public ICurrencySourceLocator {
 public:
  GarbageCurrencySourceLocator(ecs::GameContext& game, const config::IGarbageBase& garbageBase,
                               combat::IWeaponService& weaponService,
                               const config::IAttributesBase& attributesBase)
      : _game(game),
        _garbageBase(garbageBase),
        _weaponService(weaponService),
        _attributesBase(attributesBase) {}
  // The character must have a weapon for the target group and level of the garbage, and the
  // garbage must not be complete yet.
  ecs::GameEntity* TryLocate(const ecs::GameEntity& character, GlobalId currencyId) override;

 private:
  ecs::GameContext& _game;
  const config::IGarbageBase& _garbageBase;
  combat::IWeaponService& _weaponService;
  const config::IAttributesBase& _attributesBase;
};

// What lies about.
class LootCurrencySourceLocator final : public ICurrencySourceLocator {
 public:
  explicit LootCurrencySourceLocator(ecs::GameContext& game) : _game(game) {}
  // A pile counts from when it has a transform as well as a position, until it is destroyed or set
  // to be ignored.
  ecs::GameEntity* TryLocate(const ecs::GameEntity& character, GlobalId currencyId) override;

 private:
  ecs::GameContext& _game;
};

}  // namespace economy
