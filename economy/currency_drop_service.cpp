/*
 * Lays currency on the ground in piles and moves it between wallets, with flying piles as
 * decoration. The overloads for lists and for split amounts all end in the one that makes a single
 * pile, which looks for a free spot before it creates the entity. A move changes the wallets first
 * and plays the flight afterwards, so the animation never decides who owns what. The stream state
 * outlives each move and makes quick payments to the same receiver look richer.
 */
#include "economy/currency_drop_service.h"

#include <algorithm>
#include <cmath>

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "economy/currency_loot_view.h"
#include "economy/currency_pool_service.h"
#include "economy/currency_service.h"
#include "engine/random.h"
#include "engine/time.h"
#include "engine/transform.h"
#include "foundation/nav_mesh_utility.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/entity_factory.h"
#include "world/game_groups.h"
#include "world/payment/currency_drop_place_values.h"

namespace economy {

using ecs::GameEntity;
using engine::Vector3;

namespace {

constexpr float DROP_RADIUS_MIN = 0.5f, DROP_RADIUS_MAX = 1.0f;

// A drop point goes before the current position, so that a pile counts where it is to lie and not
// where it happens to be.
Vector3 RestingPoint(const GameEntity& pile) {
  if (pile.HasDropPoint()) return pile.DropPoint()->Value;
  return pile.HasTransform() ? pile.Transform()->Value->Position() : pile.Position()->Value;
}

// Of what is paid into it: a pay zone may show its own place for that.
Vector3 EndOfFlight(const GameEntity& to) {
  if (const auto place = to.CurrencyDropPlace(); place && place->Value->dropPoint) {
    return place->Value->dropPoint->Position();
  }
  // Needs a transform, which PlayDropSpent checks before it calls this.
  return to.Transform()->Value->Position();
}

}  // namespace

void ICurrencyDropService::DropOnGround(Amounts currencies, Vector3 position) {
  for (const CurrencyAmount& amount : currencies) DropOnGround(amount, position);
}

void ICurrencyDropService::DropOnGround(Amounts currencies, Vector3 position, core::Uid ownerUid) {
  for (const CurrencyAmount& amount : currencies) {
    // Uses the overload for one pile because that returns the entity to mark.
    DropOnGround(amount, position).AddOwner(ownerUid);
  }
}

void ICurrencyDropService::DropOnGround(Amounts currencies, Vector3 position, int maxInDrop) {
  for (const CurrencyAmount& amount : currencies) DropOnGround(amount, position, maxInDrop);
}

float CurrencyDropService::GetMaxDropRadius() const {
  return DROP_RADIUS_MAX;
}

void CurrencyDropService::DropOnGround(const CurrencyAmount& currency, Vector3 position,
                                       int maxInDrop) {
  const auto [id, value] = currency;
  // Too little to fill the limit: 3 with a limit of 5 becomes three piles of 1.
  if (value < maxInDrop) {
    for (int64_t i = 0; i < value; ++i) DropOnGround({id, 1}, position);
    return;
  }
  const float part = static_cast<float>(value) / static_cast<float>(maxInDrop);
  int64_t left = value;
  for (int i = 0; i < maxInDrop && left > 0; ++i) {
    // Rounding to nearest and rounding up take turns, and the last pile takes the rest, so the sum
    // is exact. 10 in 4 piles has parts of 2.5 and gives 2, 3, 2, 3. 9 in 6 has parts of 1.5 and
    // gives 2, 2, 2, 2, 1, ending one pile early.
    const int64_t step = engine::ToInt64(i % 2 == 0 ? std::nearbyint(part) : std::ceil(part));
    // Large amounts are more exact than the parts.
    const int64_t pile = i == maxInDrop - 1 ? left : std::min(step, left);
    if (pile > 0) DropOnGround({id, pile}, position);
    left -= pile;
  }
}

GameEntity& CurrencyDropService::DropOnGround(const CurrencyAmount& currency, Vector3 position) {
  return world::CreateCurrencyLoot(_game, currency, position,
                                   FindRestingPoint(currency.id, position));
}

Vector3 CurrencyDropService::FindRestingPoint(foundation::GlobalId currencyId,
                                              Vector3 position) const {
  constexpr int Tries = 10;
  // Squared, so piles closer than about 0.77 count as overlapping.
  constexpr float SqrDistanceBetweenPiles = 0.6f;
  // Of all the piles in the yard only those around here can be in the way.
  constexpr float SqrNeighbourhood = 25;
  // The neighbourhood is squared too: 5 units, well beyond the largest drop radius of 1 plus the
  // spacing.
  ecs::TemporaryList<Vector3> piles;
  for (const GameEntity& pile : _groups.GetCurrencyLoot()) {
    if (pile.CurrencyLoot()->Value.id != currencyId) continue;
    const Vector3 point = RestingPoint(pile);
    if ((point - position).SqrMagnitude() < SqrNeighbourhood) piles->push_back(point);
  }

  Vector3 candidate;
  for (int i = 0; i < Tries; ++i) {
    const float radius = engine::Random::Range(DROP_RADIUS_MIN, DROP_RADIUS_MAX);
    if (!foundation::GetRandomPointOnNavMeshInRadius(
            position, radius, foundation::NavMeshAreas::WalkableMask(), candidate)) {
      // No point was found at this radius. The next try draws another radius, so it may still find
      // one.
      candidate = foundation::NearestGround(position, foundation::NavMeshAreas::WalkableMask());
    }
    const bool isFree = std::ranges::none_of(piles, [&](Vector3 pile) {
      return (pile - candidate).SqrMagnitude() <= SqrDistanceBetweenPiles;
    });
    if (isFree) break;
  }
  // After ten crowded tries the last candidate is used all the same: a pile may overlap, but it is
  // never left out.
  return candidate;
}

bool CurrencyDropService::Move(const GameEntity& fromEntity, const GameEntity& toEntity,
                               const CurrencyAmount& amount) {
  const GameEntity* receiver = &toEntity;
  if (toEntity.HasCurrencyDropPlace() && toEntity.HasOwner()) {
    // The owner's wallet is paid, but the piles still fly to the zone itself. If the owner is
    // gone, this fails before any wallet is touched.
    receiver = core::TryGetNotDestroyedEntity(_game, toEntity.Owner()->Uid);
    if (!receiver) return false;
  }
  if (!_currencyService.Move(fromEntity.Uid()->Value, receiver->Uid()->Value, amount)) return false;
  const auto& currency = config::CurrencyAssets::Get(amount.id);
  // A currency without an asset has still been moved; it just shows no flight.
  if (currency && currency->Vo.playDropAnimation) PlayDropSpent(amount, fromEntity, toEntity);
  return true;
}

void CurrencyDropService::PlayDropSpent(const CurrencyAmount& amount, const GameEntity& from,
                                        const GameEntity& to) {
  constexpr float InFront = 0.3f, Apart = 0.25f, LongestPauseS = 0.5f;
  constexpr int MaxPiles = 3, PaymentsForOneMore = 5;
  CurrencyLootPool* pool = _currencyPoolService.Get(amount.id);
  if (!pool || !from.HasTransform() || !to.HasTransform()) return;

  const float now = engine::Time::Now();
  // Another receiver or a pause of half a second or more starts the count again at 0.
  const bool goesOn = _stream.to == to.Uid()->Value && now - _stream.lastTimeS < LongestPauseS;
  _stream = {to.Uid()->Value, now, goesOn ? _stream.payments + 1 : 0};
  // Integer division adds a pile after every five payments in a row: the first payment shows 1,
  // the sixth 2, the eleventh and later 3. The amount is a limit as well, so paying 1 never shows
  // more than one pile.
  const int64_t piles =
      std::min<int64_t>({1 + _stream.payments / PaymentsForOneMore, MaxPiles, amount.value});

  const engine::Transform& start = *from.Transform()->Value;
  for (int64_t i = 0; i < piles; ++i) {
    const engine::Ref<CurrencyLootPresent> pile = pool->Spawn();
    // The first pile starts exactly in front of the payer, the others up to 0.25 beside it. The
    // absolute value keeps them from starting below that height.
    const engine::Vector2 aside = engine::Random::InsideUnitCircle() * (i == 0 ? 0 : Apart);
    pile->Transform().Position(start.Position() + start.Forward() * InFront +
                               Vector3{aside.x, std::abs(aside.y), 0});
    // Its flight ends with it.
    dynamic_cast<ICurrencyLootView&>(*pile).PlayDropSpent(
        EndOfFlight(to), [&pile = *pile] { dynamic_cast<foundation::IPoolable&>(pile).Dispose(); });
  }
}

BOUND_AS(CurrencyDropService, ICurrencyDropService)

}  // namespace economy
