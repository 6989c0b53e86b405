/*
 * Works out which currencies an interactor pays into a pay zone during one interaction step and
 * moves them. OnInteracting asks GetCurrencyForDrop, which finds the receiving wallet and picks
 * one of two ways: by filter or by the owner's price. Both depend on the time since the
 * interaction began, and the price way also on a snapshot kept on the zone. The amounts found are
 * then passed to the drop service one by one.
 */
#include "world/payment/currency_drop_place_interacting_processor.h"

#include <algorithm>
#include <stdexcept>

#include "config/currencies_setting.h"
#include "config/game_settings_base.h"
#include "economy/currency_drop_service.h"
#include "economy/currency_math.h"
#include "economy/currency_service.h"
#include "economy/currency_utils.h"
#include "economy/wallet.h"
#include "engine/log.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/core/time_provider.h"
#include "runtime/di/binding.h"
#include "world/interaction/interactable_values.h"
#include "world/payment/currency_drop_place_values.h"

namespace world {

using config::CurrencyAmount;
using ecs::GameEntity;
using ecs::WalletEntity;

namespace {

// Between two instalments.
float DropRateS(const InteractableValues& values) {
  // Collide zones have a fixed step, timeout zones use their own timeout as the step. A value
  // outside the enum falls through to the throw.
  switch (values.interactType) {
    case EInteractType::Collide:
      return 0.3f;
    case EInteractType::Timeout:
      return values.timeoutValues.timeoutS;
  }
  throw std::out_of_range("[CurrencyDropPlaceInteractingProcessor] Unknown interact type");
}

// Adds up repeated entries: 5 and 3 of the same id give 8. An id that isn't listed gives 0.
int64_t Held(std::span<const CurrencyAmount> amounts, foundation::GlobalId id) {
  int64_t held = 0;
  for (const CurrencyAmount& amount : amounts) held += amount.id == id ? amount.value : 0;
  return held;
}

}  // namespace

void CurrencyDropPlaceInteractingProcessor::OnInteracting(GameEntity& interactable,
                                                          GameEntity& interactor) {
  // Set before the amounts are known, so the interaction counts as completed even when nothing can
  // be paid.
  interactable.ReplaceInteractCompleted(interactor.Uid()->Value);
  ecs::TemporaryList<CurrencyAmount> currencies;
  GetCurrencyForDrop(interactable, interactor, *currencies);
  for (const CurrencyAmount& amount : currencies) {
    _currencyDropService.Move(interactor, interactable, amount);
  }
}

void CurrencyDropPlaceInteractingProcessor::GetCurrencyForDrop(GameEntity& interactable,
                                                               const GameEntity& interactor,
                                                               Amounts& currencies) {
  const WalletEntity* wallet = GetWallet(interactable);
  // With no wallet to pay into, the list stays empty and nothing moves.
  if (!wallet) return;
  const WalletEntity& payer = _currencyService.GetOrCreateWallet(interactor);
  switch (interactable.CurrencyDropPlace()->Value->currencyFilter) {
    case ECurrencyDropFilter::CurrencyFilter:
      return GetCurrencyForDropByFilter(interactable, *wallet, payer, currencies);
    case ECurrencyDropFilter::OwnerPrice:
      return GetCurrencyForDropByOwnerPrice(interactable, *wallet, payer, currencies);
  }
  throw std::out_of_range("[CurrencyDropPlaceInteractingProcessor] Unknown currency filter");
}

// One currency at a time, faster and faster.
void CurrencyDropPlaceInteractingProcessor::GetCurrencyForDropByFilter(
    const GameEntity& interactable, const WalletEntity& interactableWallet,
    const WalletEntity& interactorWallet, Amounts& currencies) {
  const economy::ICurrencyFilter& filter =
      interactable.CurrencyDropPlace()->Value->CurrencyFilter();
  for (const auto& [id, held] : interactorWallet.Currencies()->Value) {
    if (held == 0 || !filter.Match(id)) continue;
    // The size comes from the time spent in the zone and is capped by what the payer holds: a size
    // of 50 with 20 held gives 20. FitInWallet then fits that to the room in the receiving wallet.
    const int64_t size = _currenciesSetting.EvaluateDropSize(ElapsedSeconds(interactable));
    // The last units that have room shall come in too.
    CurrencyAmount amount{id, std::min(size, held)};
    economy::FitInWallet(interactableWallet, amount);
    if (amount.value > 0) currencies.push_back(amount);
    // Ends at the first matching currency the payer holds, so the next one gets its turn only when
    // this one is used up.
    return;
  }
}

// In near-equal instalments of what was missing when the visit began.
void CurrencyDropPlaceInteractingProcessor::GetCurrencyForDropByOwnerPrice(
    GameEntity& interactable, const WalletEntity& interactableWallet,
    const WalletEntity& interactorWallet, Amounts& currencies) {
  if (!interactable.HasOwner()) return;
  const GameEntity* owner = core::TryGetNotDestroyedEntity(_game, interactable.Owner()->Uid);
  if (!owner || !owner->HasPrice()) return;
  const std::span<const CurrencyAmount> price = owner->Price()->Value;

  // Taken on the first call and reused while it stays on the zone. It lists the currencies of the
  // price with what the wallet held of each at that moment, so later payments don't shift the
  // starting point.
  if (!interactable.HasCurrenciesSnapshot()) {
    std::vector<CurrencyAmount> paidBefore(price.begin(), price.end());
    for (auto& [id, value] : paidBefore) value = economy::Get(interactableWallet, id);
    interactable.AddCurrenciesSnapshot(std::move(paidBefore));
  }
  const std::span<const CurrencyAmount> snapshot = interactable.CurrenciesSnapshot()->Value;

  ecs::TemporaryList<CurrencyAmount> missing, handedOver, available;
  missing->assign(price.begin(), price.end());
  std::span<CurrencyAmount> required(*missing);
  // Works in place on the copy of the price: a price of 100 with 40 paid before leaves 60
  // required.
  economy::CurrencyMath::Subtract(required, snapshot);
  for (const auto& [id, value] : required) {
    // Only what came in since the snapshot counts: 55 in the wallet now against 40 before is 15
    // handed over. The cap keeps it from going above the required value.
    const int64_t paidNow = economy::Get(interactableWallet, id) - Held(snapshot, id);
    handedOver->push_back({id, std::min(paidNow, value)});
    available->push_back({id, economy::Get(interactorWallet, id)});
  }
  // The three lists run in parallel, one entry for each currency of the price in the same order.
  economy::CurrencyUtils::CalculateDropSize(_gameSettingsBase.Common().DropCurrencyTimeoutS,
                                            DropRateS(*interactable.Interactable()->Value),
                                            ElapsedSeconds(interactable), required, *handedOver,
                                            *available, currencies);
}

WalletEntity* CurrencyDropPlaceInteractingProcessor::GetWallet(const GameEntity& interactable) {
  // A zone without an owner collects in its own wallet. With an owner the money goes straight to
  // the owner's wallet, where the price check reads it back.
  if (!interactable.HasOwner()) return &_currencyService.GetOrCreateWallet(interactable);
  const GameEntity* owner = core::TryGetNotDestroyedEntity(_game, interactable.Owner()->Uid);
  if (owner) return &_currencyService.GetOrCreateWallet(*owner);
  engine::LogError(
      engine::Format("[{0}] Owner of interactable {1} already destroyed or null. This is really "
                     "correct behavior?",
                     "CurrencyDropPlaceInteractingProcessor", interactable));
  return nullptr;
}

float CurrencyDropPlaceInteractingProcessor::ElapsedSeconds(const GameEntity& interactable) const {
  const auto& begin = interactable.Interactable()->Value->beginInteractTimeS;
  // Without a recorded start the visit counts as just begun.
  return begin ? _timeProvider.Time() - *begin : 0;
}

BOUND_AS(CurrencyDropPlaceInteractingProcessor, IInteractingProcessor)

}  // namespace world
