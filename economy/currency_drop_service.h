// Currency outside wallets: lying on the ground as loot, or flying from one wallet to another.
#pragma once

#include <span>

#include "config/currency_amount.h"
#include "engine/math.h"
#include "runtime/core/uid.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs
namespace world {
class IGameGroups;
}

namespace economy {

class ICurrencyPoolService;
class ICurrencyService;

using config::CurrencyAmount;

class ICurrencyDropService {
 public:
  using Amounts = std::span<const CurrencyAmount>;

  virtual ~ICurrencyDropService() = default;

  // How far from the given place loot comes to rest, at most.
  virtual float GetMaxDropRadius() const = 0;
  // In so many piles at most; together they are the amount.
  virtual void DropOnGround(const CurrencyAmount& currency, engine::Vector3 position,
                            int maxInDrop) = 0;
  // In one pile, which is returned.
  virtual ecs::GameEntity& DropOnGround(const CurrencyAmount& currency,
                                        engine::Vector3 position) = 0;
  // From wallet to wallet; to a pay zone means to whom it belongs. False when one of them refuses,
  // and then nothing has changed.
  virtual bool Move(const ecs::GameEntity& fromEntity, const ecs::GameEntity& toEntity,
                    const CurrencyAmount& amount) = 0;

  void DropOnGround(Amounts currencies, engine::Vector3 position);
  void DropOnGround(Amounts currencies, engine::Vector3 position, core::Uid ownerUid);
  void DropOnGround(Amounts currencies, engine::Vector3 position, int maxInDrop);
};

class CurrencyDropService final : public ICurrencyDropService {
 public:
  CurrencyDropService(ecs::GameContext& game, const world::IGameGroups& groups,
                      ICurrencyService& currencyService, ICurrencyPoolService& currencyPoolService)
      : _game(game),
        _groups(groups),
        _currencyService(currencyService),
        _currencyPoolService(currencyPoolService) {}

  using ICurrencyDropService::DropOnGround;
  float GetMaxDropRadius() const override;
  void DropOnGround(const CurrencyAmount& currency, engine::Vector3 position,
                    int maxInDrop) override;
  ecs::GameEntity& DropOnGround(const CurrencyAmount& currency, engine::Vector3 position) override;
  bool Move(const ecs::GameEntity& fromEntity, const ecs::GameEntity& toEntity,
            const CurrencyAmount& amount) override;

 private:
  // Not on top of another pile of the same currency, if possible.
  engine::Vector3 FindRestingPoint(foundation::GlobalId currencyId, engine::Vector3 position) const;
  // The longer somebody pays, the more flies.
  void PlayDropSpent(const CurrencyAmount& amount, const ecs::GameEntity& from,
                     const ecs::GameEntity& to);

  ecs::GameContext& _game;
  const world::IGameGroups& _groups;
  ICurrencyService& _currencyService;
  ICurrencyPoolService& _currencyPoolService;

  struct Stream {
    core::Uid to;
    float lastTimeS = 0;
    int payments = 0;
  } _stream;
};

}  // namespace economy
