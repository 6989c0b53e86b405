/*
 * Counts the requests for each recipe and keeps the allowed set of the context in step with the
 * counts. When the context has got another set, counting starts again from nothing.
 */
#include "economy/crafting/craft_service.h"

#include <algorithm>

#include "config/craft_base.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/di/binding.h"

namespace economy {

void CraftService::AddAllowedCraft(Amounts currencies) {
  Change(currencies, 1);
}
void CraftService::RemoveAllowedCraft(Amounts currencies) {
  Change(currencies, -1);
}

void CraftService::Change(Amounts currencies, int by) {
  if (_allowed != _crafts.Allowed()->Set) {
    _allowed = _crafts.Allowed()->Set;
    _askedFor.Clear();
  }
  for (const config::CurrencyAmount& amount : currencies) {
    const foundation::GlobalId recipe = _craftBase.TryGetCraftId(amount.id);
    if (recipe == foundation::GlobalId::Empty) continue;
    int& count = _askedFor.GetOrAdd(recipe);
    // Never below zero, so a removal without a matching add doesn't swallow the next add.
    count = std::max(count + by, 0);
    if (count > 0) {
      _allowed->Add(recipe);
    } else {
      _allowed->Remove(recipe);
    }
  }
}

BOUND_AS(CraftService, ICraftService)

}  // namespace economy
