/*
 * Moves goods from the wallet of a stock's owner to whoever interacts with the stock. The stock's
 * view says which currencies count as goods.
 */
#include "world/payment/stock_interacting_processor.h"

#include "economy/currency_service.h"
#include "economy/stackable_currency_view.h"
#include "economy/wallet.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/stackable_currency_values.h"

namespace world {

void StockInteractingProcessor::OnInteracting(ecs::GameEntity& interactable,
                                              ecs::GameEntity& interactor) {
  const ecs::GameEntity* owner = core::TryGetNotDestroyedEntity(_game, interactable.Owner()->Uid);
  const auto* view = interactable.StackableCurrency()->Value->view.Get();
  if (!owner || !view) return;
  auto goods =
      economy::GetAllCurrencyByFilter(_currencyService.GetOrCreateWallet(*owner), view->Filter());
  // Cuts the goods to the room the taker has before anything moves.
  economy::FitInWallet(_currencyService.GetOrCreateWallet(interactor), *goods);
  for (const config::CurrencyAmount& amount : goods) {
    _currencyService.Move(owner->Uid()->Value, interactor.Uid()->Value, amount);
  }
  // Reached even when no goods fitted, but not when the owner or the view is missing.
  interactable.ReplaceInteractCompleted(interactor.Uid()->Value);
}

BOUND_AS(StockInteractingProcessor, IInteractingProcessor)

}  // namespace world
