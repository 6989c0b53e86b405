/*
 * Decides what a collector gets from a pile of loot. If the whole pile fits in the wallet, it
 * flies to the collector and is marked with InteractCompleted on arrival; the currency isn't added
 * here. If only a part fits, that part is paid at once and the rest stays in the pile.
 */
#include "world/loot/currency_loot_interacting_processor.h"

#include "config/currency_assets.h"
#include "economy/currency_loot_view.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"
#include "world/entity_operations.h"

namespace world {

void CurrencyLootInteractingProcessor::OnInteracting(ecs::GameEntity& interactable,
                                                     ecs::GameEntity& interactor) {
  config::CurrencyAmount& loot = interactable.CurrencyLoot()->Value;
  const ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(interactor);
  const core::Uid uid = interactor.Uid()->Value;
  if (economy::IsFitInWallet(wallet, loot)) {
    auto* view = core::GetLinkableAs<economy::ICurrencyLootView>(interactable);
    if (!view) return;
    PlayProfitSound(loot);
    interactable.IsIgnoreInteracting(true);
    // The pile may be gone before it arrives, so the callback holds a reference it can check, and
    // the collector's uid instead of the entity.
    view->PlayCollectLoot(GetIncomePoint(interactor), [pile = ecs::EntityRef(interactable), uid] {
      if (auto* arrived = pile.Get()) arrived->ReplaceInteractCompleted(uid);
    });
    return;
  }
  // A pile of 10 with room for 4 pays 4 and keeps 6.
  config::CurrencyAmount part;
  if (!economy::TryFitInWallet(wallet, loot, part)) return;
  // Only the number changes; the pile stays as it is.
  loot.value -= part.value;
  _currencyService.Add(uid, part, economy::ECurrencySource::Loot);
}

BOUND_AS(CurrencyLootInteractingProcessor, IInteractingProcessor)

}  // namespace world
