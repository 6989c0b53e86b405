/*
 * Runs the work bench: Initialize builds one item per recipe, and OnShow matches the items with
 * the orders and watches the player's goods. A click on craft takes the price and creates an
 * order, which the item then follows; a click on claim adds the product, closes the order and puts
 * the item back to its default state. The crafts context holds the orders, so they are looked up
 * by recipe id when they are needed. A change of goods leads to UpdateAvailability, which
 * refreshes the items without an unclaimed order.
 */
#include "ui/crafting/craft_window.h"

#include <algorithm>

#include "config/craft_base.h"
#include "config/currency_assets.h"
#include "economy/crafting/crafting.h"
#include "economy/currency_service.h"
#include "economy/player_goods.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "foundation/time_text.h"
#include "media/audio/audio_names.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/hurried_timer.h"

namespace ui {

using services::AdPlaces;
using services::ECraftAction;

namespace {

void Report(ECraftAction action, const config::CraftVo& recipe) {
  services::AnalyticEvents::CraftInteraction(action, config::GetName(recipe.outCurrency));
}

// Of several items moved in turn, the last one ends on top.
void MoveToTop(const CraftItemView& item) {
  item.Owner().SetSiblingIndex(0);
}

}  // namespace

void CraftUiViewController::Initialize() {
  // The items have to exist before the loop below gives their claim buttons a sound.
  CreateCraftsItems();
  AddAudioEvents(View());
  for (const auto& item : *View().craftItemViewCollection) {
    AddAudioEvent(*item->buttonClaim, media::AudioNames::CLAIM_BUTTON);
  }
  for (const auto& button : {View().buttonClose, View().buttonBackgroundClose}) {
    (void)button->OnClick().Subscribe([this] { CloseWindow(); });
  }
}

void CraftUiViewController::CreateCraftsItems() {
  View().craftItemViewCollection->Clear();
  for (const auto& [id, recipe] : _craftBase.Dictionary()) {
    CraftItemView& item = View().craftItemViewCollection->Create();
    item.Id = id;
    for (const config::CurrencyAmount& amount : recipe.inCurrency) {
      item.collectionPriceUiView->Create().Set(amount);
    }
    item.priceUiViewResult->Set(recipe.outCurrency);
    item.textButtonTimeCraft->Text(foundation::ToHmsString(recipe.produceTimeSeconds));
    item.timer->Initialize(_missions, _adsService);
    item.timer->Offer(std::string(AdPlaces::SKIP_TIME_CRAFT_REW), recipe.adSkipTimeDuration);
    (void)item.buttonCraft->OnClick().Subscribe([this, &item] { OnCraftClick(item); });
    (void)item.buttonClaim->OnClick().Subscribe([this, &item] { OnClaimClick(item); });
    (void)item.timer->OnAsked().Subscribe(
        [&recipe] { Report(ECraftAction::time_skipped, recipe); });
    (void)item.timer->OnSaved().Subscribe([this, id](float seconds) {
      // Looked up when the seconds arrive, as the order may be done or gone by then; nothing is
      // skipped without progress and a countdown.
      ecs::CraftEntity* order = GetEntityWithPrimaryGlobalId(_crafts, id);
      if (order && order->HasProgress() && order->HasCountdown())
        economy::SkipTime(*order, seconds);
    });
  }
}

void CraftUiViewController::OnShow() {
  // CloseWindow turned this off; left so, the next CloseWindow would return at once.
  View().rootCanvasGroup->Interactable(true);
  UpdateItems();
  // Keeps a second OnShow without OnHide from watching twice.
  _playerGoods.Clear();
  _playerGoods.Add(
      economy::WatchPlayerGoods(_game, _currencyService, [this] { UpdateAvailability(); }));
}

void CraftUiViewController::UpdateItems() {
  const CraftItemViewCollection& items = *View().craftItemViewCollection;
  bool isAnyShown = false;
  for (const auto& item : items) {
    // Comes before the last loop, which reads the required flag that can change here.
    UpdateItemState(*item);
    // What was paid for can be taken even if nobody asks for it any more.
    const bool isShown = economy::IsAllowed(_crafts, item->Id) ||
                         economy::IsRequired(_crafts, item->Id) ||
                         GetEntityWithPrimaryGlobalId(_crafts, item->Id);
    isShown ? item->Show() : item->Hide();
    isAnyShown |= isShown;
  }
  if (View().rootNothing) View().rootNothing->SetActive(!isAnyShown);
  // A second pass puts required items above those never crafted. With A required and B after it,
  // both uncrafted, the first pass leaves B, A and this one makes it A, B.
  for (const auto& item : items) {
    if (item->IsRequired()) MoveToTop(*item);
  }
}

void CraftUiViewController::UpdateItemState(CraftItemView& item) {
  ecs::CraftEntity* order = GetEntityWithPrimaryGlobalId(_crafts, item.Id);
  if (order && !order->IsClaimed()) return item.LinkEntity(*order);

  const bool isCrafted = economy::IsCrafted(_crafts, item.Id);
  if (!isCrafted) MoveToTop(item);
  item.SetLocked(isCrafted);
  UpdateAvailability(item);
  item.SetDefaultState();
}

void CraftUiViewController::UpdateAvailability() {
  for (const auto& item : *View().craftItemViewCollection) {
    const ecs::CraftEntity* order = GetEntityWithPrimaryGlobalId(_crafts, item->Id);
    // Items with an unclaimed order keep their last flags; OnClaimClick refreshes them later.
    if (!order || order->IsClaimed()) UpdateAvailability(*item);
  }
}

void CraftUiViewController::UpdateAvailability(CraftItemView& item) {
  const config::CraftVo& recipe = *_craftBase.TryGet(item.Id);
  const PriceUiViewCollection& prices = *item.collectionPriceUiView;
  for (size_t i = 0; i < prices.Count(); ++i) {
    prices[i].SetExist(_currencyService.PlayerHas(recipe.inCurrency[i]));
  }
  item.SetRequired(economy::IsRequired(_crafts, item.Id) || IsMissing(recipe.outCurrency));
  item.SetAvailable(IsAvailable(recipe));
}

// False as long as there is no player or no level yet. Reaching the required level exactly is
// enough.
bool CraftUiViewController::IsAvailable(const config::CraftVo& recipe) const {
  const auto player = _game.PlayerEntity();
  return player && player->HasLevel() && player->Level()->Value >= recipe.requiredPlayerLevel &&
         _currencyService.PlayerHas(recipe.inCurrency);
}

// Compares by id and ignores the product's own amount. What the mission's wallet already holds
// counts too: of 10 wanted, 4 with the player and 5 in the wallet leave 1 missing, while 4 and 6
// are enough.
bool CraftUiViewController::IsMissing(const config::CurrencyAmount& product) const {
  const auto mission = _missions.CurrentEntity();
  if (!mission || !mission->HasRequiredCurrencies()) return false;
  const auto price = mission->RequiredCurrencies();
  return std::ranges::any_of(price->Currencies, [&](const config::CurrencyAmount& amount) {
    return amount.id == product.id &&
           _currencyService.PlayerGet(amount.id) +
                   _currencyService.Get(price->TargetWalletUid, amount.id) <
               amount.value;
  });
}

void CraftUiViewController::OnCraftClick(CraftItemView& item) {
  const config::CraftVo& recipe = *_craftBase.TryGet(item.Id);
  // Tested anew at the click, not by the item's flag; an existing order stops a second payment.
  if (GetEntityWithPrimaryGlobalId(_crafts, item.Id) || !IsAvailable(recipe)) return;
  // UpdateAvailability skips items with an unclaimed order, so the mark would otherwise stay on
  // until the claim.
  if (item.IsRequired()) item.SetRequired(false);
  _currencyService.PlayerSub(recipe.inCurrency);
  item.LinkEntity(economy::CreateCraft(_crafts, item.Id, recipe.produceTimeSeconds));
  UpdateAvailability();
  Report(ECraftAction::started, recipe);
}

void CraftUiViewController::OnClaimClick(CraftItemView& item) {
  ecs::CraftEntity* order = GetEntityWithPrimaryGlobalId(_crafts, item.Id);
  if (!order || !order->IsComplete() || order->IsClaimed()) return;
  const config::CraftVo& recipe = *_craftBase.TryGet(item.Id);
  // Goods that don't fit wait here.
  if (!_currencyService.PlayerAdd(recipe.outCurrency)) return;
  economy::AddCrafted(_crafts, item.Id);
  // Has to come before UpdateItemState, which would link an unclaimed order again.
  economy::ClaimEntity(*order);
  item.UnlinkEntity();
  UpdateItemState(item);
  UpdateAvailability();
  Report(ECraftAction::claimed, recipe);
}

void CraftUiViewController::CloseWindow() {
  // Closed already, and on its way out.
  if (!View().rootCanvasGroup->Interactable()) return;
  // The orders themselves aren't touched; the next OnShow links their items again.
  for (const auto& item : *View().craftItemViewCollection) item->UnlinkEntity();
  View().rootCanvasGroup->Interactable(false);
  _windows.Close<CraftWindow>();
  _adsService.ShowInterstitial(AdPlaces::UI_CLOSE_INTER);
}

BOUND_AS(CraftUiViewController)
BOUND_AS(CraftWindow)
BOUND_VIEW(CraftUiView)

}  // namespace ui
