/*
 * Turns lost health into currency on the ground. DropCurrencyByHealthSystem compares what an
 * entity still holds with what its present health lets it keep, and drops the difference.
 * DropCurrencyOnDeadSystem drops the share kept for the end, together with what is left of the
 * other. At zero health the first system leaves entities with such a share to the second, so that
 * everything falls as one drop.
 */
#include "world/garbage/spilled_currency.h"

#include "combat/attributes.h"
#include "economy/currency_drop_service.h"
#include "engine/transform.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"

namespace world {

using economy::CurrencyUtils;
using ecs::GameEntity;

std::optional<float> HealthShare(const ecs::AttributeEntity& attributes) {
  if (!attributes.HasHealth() || !attributes.HasHealthMax()) return std::nullopt;
  const float max = GetFinal(attributes, combat::EAttributeType::HealthMax);
  // Put as a negation so that NaN is refused along with zero and less, before the division.
  if (!(max > 0)) return std::nullopt;
  return attributes.Health()->Value / max;
}

std::vector<config::CurrencyAmount> Kept(CurrencyUtils::Amounts total, float healthShare) {
  // Of 100 at a health share of 0.25, 75 are lost and 25 stay.
  return CurrencyUtils::Subtract(total, CurrencyUtils::GetPercents(total, 1 - healthShare));
}

void DropCurrencyByHealthSystem::Execute(const ecs::Entities<ecs::AttributeEntity>& entities) {
  for (const ecs::AttributeEntity& attributes : entities) {
    GameEntity* entity = core::TryGetNotDestroyedEntity(_game, attributes.Uid()->Value);
    if (!entity || !entity->HasDropCurrencyByHealth()) continue;
    const auto held = entity->DropCurrencyByHealth();
    const engine::Vector3 place = entity->Position()->Value;

    if (attributes.Health()->Value == 0) {
      // What breaks drops everything at once.
      if (entity->HasDropCurrencyOnDead()) continue;
      // Both are taken out first, so that nothing is read from the component after its removal.
      const int most = held->MaxDropObjects;
      const auto rest = held->Remainder;
      entity->RemoveDropCurrencyByHealth();
      _currencyDropService.DropOnGround(rest, place, most);
      continue;
    }
    const auto healthShare = HealthShare(attributes);
    if (!healthShare) continue;
    auto kept = Kept(held->Total, *healthShare);
    // When nothing would be kept, the remainder isn't touched; it falls whole when the thing
    // breaks.
    if (CurrencyUtils::IsEmpty(kept)) continue;
    // With a total of 70 and 35 still held, a health share of 0.2 keeps 14, so 21 fall now.
    const auto spilled = CurrencyUtils::Subtract(held->Remainder, kept);
    if (CurrencyUtils::IsEmpty(spilled)) continue;
    // The next damage is measured from here, so what has fallen isn't dropped again.
    held->Remainder = std::move(kept);
    _currencyDropService.DropOnGround(spilled, place, held->MaxDropObjects);
  }
}

void DropCurrencyOnDeadSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    // The transform tells where the thing is now; the position component serves when there is
    // none.
    const engine::Vector3 place =
        entity.HasTransform() ? entity.Transform()->Value->Position() : entity.Position()->Value;
    const int most = entity.DropCurrencyOnDead()->MaxDropObjects;
    auto currencies = entity.DropCurrencyOnDead()->Currencies;
    entity.RemoveDropCurrencyOnDead();
    if (entity.HasDropCurrencyByHealth()) {
      // Both parts fall together, under the limit on objects of the final drop.
      auto all = CurrencyUtils::Union(currencies, entity.DropCurrencyByHealth()->Remainder);
      currencies = std::move(*all);
      entity.RemoveDropCurrencyByHealth();
    }
    _currencyDropService.DropOnGround(currencies, place, most);
  }
}

BOUND_AS(DropCurrencyByHealthSystem, ecs::ISystem)
BOUND_AS(DropCurrencyOnDeadSystem, ecs::ISystem)

}  // namespace world
