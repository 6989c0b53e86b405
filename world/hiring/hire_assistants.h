// Spots where the player hires a worker.
//
//   Price -> Complete, with a worker that belongs to the spot
//
// Saves keep the spot, which has its worker come again.
#pragma once

#include <string>
#include <string_view>

#include "runtime/ecs/reactive_system.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IHireAssistantsBase;
}

namespace core {
class EntityPresent;
}

namespace world {

class ILocationViewHolder;

// What a location supplies for one spot. The character id is the key to everything else: the table
// row with the price, the stable id in saves, the worker created and the lookup in the service. It
// must therefore be unique within a location.
class IHireAssistantView {
 public:
  virtual ~IHireAssistantView() = default;
  // In the design table.
  virtual const std::string& CharacterId() const = 0;
  virtual core::EntityPresent& Present() = 0;
};

class HiringAssistantsInitializeSystem final : public ecs::IInitializeSystem {
 public:
  HiringAssistantsInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder)
      : _game(game), _locationViewHolder(locationViewHolder) {}
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
};

// Prices a spot when HireAssistantPresent is added. Execute reads the character id from the linked
// view, so the view must be linked by the time it runs.
class ConfigureHireAssistantSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ConfigureHireAssistantSystem(ecs::GameContext& game,
                               const config::IHireAssistantsBase& hireAssistantsBase)
      : ReactiveSystem(game, {ecs::GameMatcher::HireAssistantPresent().Added()}),
        _hireAssistantsBase(hireAssistantsBase) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& spots) override;

  const config::IHireAssistantsBase& _hireAssistantsBase;
};

// Takes payment for spots with a Price and turns them into Complete ones. It creates no worker
// itself; CompleteHireAssistantSystem does so in reaction to Complete.
class CompleteByPriceHireAssistantSystem final : public ASubtractRequiredCurrencySystem {
 public:
  CompleteByPriceHireAssistantSystem(ecs::GameContext& game,
                                     economy::ICurrencyService& currencyService,
                                     services::IAdsService& adsService)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::HireAssistantPresent(),
                                    ecs::GameMatcher::Price()),
            currencyService, adsService) {}

 private:
  // Keeps a spot that is Complete but still carries a Price from being paid for twice.
  bool Filter(const ecs::GameEntity& spot) const override { return !spot.IsComplete(); }
  void OnCurrencySubtracted(ecs::GameEntity& spot) override;
};

// A worker that the spot has already stays, as the only one.
class CompleteHireAssistantSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit CompleteHireAssistantSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::Complete().Added()}), _game(game) {}

 private:
  // Complete is shared with other kinds of entities, such as full generators, so the trigger alone
  // would let those in as well.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsHireAssistantPresent();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& spots) override;

  ecs::GameContext& _game;
};

class IHireAssistantService {
 public:
  virtual ~IHireAssistantService() = default;
  // The spot, or null when there is none.
  virtual ecs::GameEntity* GetHireAssistant(std::string_view characterId) const = 0;
};

// Looks spots up by character id. The group is fetched once, but its entities are read again on
// each call, so spots bound after construction are found too.
class HireAssistantService final : public IHireAssistantService {
 public:
  explicit HireAssistantService(ecs::GameContext& game)
      : _group(game.GetGroup(ecs::GameMatcher::HireAssistantPresent())) {}
  ecs::GameEntity* GetHireAssistant(std::string_view characterId) const override;

 private:
  ecs::Group<ecs::GameEntity>& _group;
};

}  // namespace world
