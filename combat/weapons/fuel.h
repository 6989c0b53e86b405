#pragma once

#include <span>

#include "config/currency_amount.h"
#include "runtime/core/uid.h"

namespace economy {
class ICurrencyService;
}
namespace ecs {
class AttributeContext;
class GameEntity;
class WeaponContext;
class WeaponEntity;
}  // namespace ecs

namespace combat {

// What a tool uses up. Both are empty for tools that need nothing.
struct Fuel {
  config::CurrencyAmount perHit;
  config::CurrencyAmount all;
};

// What the owner needs to break all of these.
Fuel FuelFor(std::span<ecs::GameEntity* const> targets, core::Uid ownerUid,
             ecs::WeaponContext& weapons, ecs::AttributeContext& attributes);
// For one hit.
bool HasFuel(const ecs::GameEntity& owner, const ecs::WeaponEntity& weapon,
             economy::ICurrencyService& currencyService);

}  // namespace combat
