#pragma once

#include <span>

#include "config/currency_amount.h"
#include "runtime/core/uid.h"

namespace ecs {
class AttributeContext;
class GameEntity;
class WeaponContext;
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

}  // namespace combat
