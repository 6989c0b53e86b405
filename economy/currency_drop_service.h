// Currency outside wallets: lying on the ground as loot, or flying from one wallet to another.
#pragma once

#include <span>

#include "config/currency_amount.h"
#include "engine/math.h"
#include "runtime/core/uid.h"

namespace ecs {
class GameEntity;
}

namespace economy {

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

}  // namespace economy
