/*
 * Fills the views of an offer from its settings and turns clicks into events and flags on the
 * offer entity. The shop and popup views share the base Subscribe, which sets up the price, timer
 * and discount parts, and each adds its own icon and way to ask for a purchase. The HUD button
 * stands apart: it only asks for the window, and shows a new offer's icon once that window has
 * closed. Handlers go into the caller's subscription set and many hold the offer by reference, so
 * the set must be cleared before the offer is destroyed.
 */
#include "ui/offers/offer_views.h"

#include "config/assets_base.h"
#include "economy/offers/offer_events.h"
#include "economy/offers/offer_vo.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "runtime/contexts/offer_entity.h"

namespace ui {
namespace {

using economy::OfferEvents;
using economy::OfferVo;
using ecs::OfferEntity;
using services::AnalyticEvents;

// Parts that a template leaves out are skipped. A scene object is switched directly, a widget
// through the object that owns it.
template <class T>
void SetActive(const engine::Ref<T>& part, bool isActive) {
  if (!part) return;
  if constexpr (std::is_same_v<T, engine::SceneObject>) {
    part->SetActive(isActive);
  } else {
    part->Owner().SetActive(isActive);
  }
}

// Without a name the picture set in the template stays.
void ShowIcon(const engine::Ref<engine::Image>& icon, const std::string& name) {
  if (icon && !name.empty()) icon->Sprite(config::IconAssets::Get(name));
}

void ShowTime(const engine::Ref<engine::Label>& text, int64_t seconds,
              foundation::ETimeFormat format) {
  if (text) text->Text(foundation::ToTimeFormat(foundation::ToTimeSpan(seconds), format));
}

// New offers open their window by themselves.
AnalyticEvents::Offers::EOpenSource OpenSource(const OfferEntity& offer) {
  using enum AnalyticEvents::Offers::EOpenSource;
  // The same test picks the purchase event in the popup, so both reports agree on how the offer
  // was opened.
  return offer.IsNew() ? force : button;
}

}  // namespace

void AUiOfferView::Subscribe(OfferEntity& offer, engine::SubscriptionSet& unsubscribe) {
  unsubscribe.Add(buttonBuy->OnClick().Subscribe([this, &offer] {
    // Shut before the request goes out, so a quick second tap can't ask twice.
    buttonBuy->Interactable(false);
    BuyOffer(offer);
  }));
  // An offer may get its time only later; OnTimeReminder then turns the timer on.
  SetActive(rootTimer, offer.HasTimeReminder());
  unsubscribe.Add(
      offer.SubscribeTimeReminder(engine::Bind<&AUiOfferView::OnTimeReminder>(this), true));

  // No price is known at this point, so the loader stands in for both price labels.
  buttonBuy->Interactable(false);
  SetActive(textPriceReal, false);
  SetActive(textPriceFull, false);
  SetActive(rootLoader, true);

  const OfferVo& settings = *offer.Settings()->Value;
  SetActive(rootDiscountMark, settings.HasDiscount());
  SetActive(rootDiscountPrice, settings.HasDiscount());
  // A discount of 30 reads "30%". Without a discount the text is still set, but the mark around it
  // is off.
  if (textDiscount) textDiscount->Text(engine::Format("{0}%", settings.info.discount));
}

void AUiOfferView::OnTimeReminder(OfferEntity&, int64_t seconds) {
  SetActive(rootTimer, true);
  ShowTime(textTimer, seconds, timeFormat);
}

void UiShopOfferView::Subscribe(OfferEntity& offer, engine::SubscriptionSet& unsubscribe) {
  AUiOfferView::Subscribe(offer, unsubscribe);
  ShowIcon(icon, offer.Settings()->Value->info.shopIcon);
}

void UiShopOfferView::BuyOffer(OfferEntity& offer) {
  AnalyticEvents::Iap::AttemptSelfShop(offer.Settings()->Value->productId);
  OfferEvents::PurchaseAttemptShop(&offer);
}

void UiShopOfferView::OnClear() {
  // May be unset, and calling an empty std::function throws.
  if (removeOffer) removeOffer();
}

void UiPopupOfferView::Subscribe(OfferEntity& offer, engine::SubscriptionSet& unsubscribe) {
  AUiOfferView::Subscribe(offer, unsubscribe);
  const OfferVo& settings = *offer.Settings()->Value;
  // Reported each time the view is linked to an offer, not when it becomes visible.
  AnalyticEvents::Offers::Show(OpenSource(offer), settings.id, settings.productId);
  ShowIcon(icon, settings.info.popupIcon);
  // Unlike the optional parts, both close buttons must be set in the template.
  for (const auto& close : {buttonClose, buttonCloseBack}) {
    unsubscribe.Add(close->OnClick().Subscribe([this, &offer] { OnCloseClick(offer); }));
  }
}

void UiPopupOfferView::OnCloseClick(OfferEntity& offer) {
  const OfferVo& settings = *offer.Settings()->Value;
  AnalyticEvents::Offers::Close(OpenSource(offer), settings.id, settings.productId);
  // The closing animation may outlast the offer, so the callback holds an entity reference and not
  // the offer itself. The offer counts as open until the animation has ended.
  OnClosePopup([closed = ecs::EntityRef(offer)] {
    if (OfferEntity* entity = closed.Get()) entity->IsOpen(false);
  });
}

// A new offer opened its own window, so its purchase is reported as forced; any other was opened
// from the button.
void UiPopupOfferView::BuyOffer(OfferEntity& offer) {
  const std::string& productId = offer.Settings()->Value->productId;
  if (offer.IsNew()) {
    AnalyticEvents::Iap::AttemptForceOffer(productId);
    OfferEvents::PurchaseAttemptForce(&offer);
  } else {
    AnalyticEvents::Iap::AttemptSelfOffer(productId);
    OfferEvents::PurchaseAttemptButton(&offer);
  }
}

void UiButtonOfferView::Subscribe(OfferEntity& offer, engine::SubscriptionSet& unsubscribe) {
  const OfferVo& settings = *offer.Settings()->Value;
  ShowIcon(icon, settings.info.buttonIcon);
  // Only leaves a request on the entity; the window isn't opened here.
  unsubscribe.Add(button->OnClick().Subscribe([&offer] { offer.IsWaitShow(true); }));
  unsubscribe.Add(
      offer.SubscribeTimeReminder(engine::Bind<&UiButtonOfferView::OnTimeReminder>(this), true));
  unsubscribe.Add(
      offer.SubscribeOpenRemoved(engine::Bind<&UiButtonOfferView::OnOpenRemoved>(this), false));
  // While the offer is new, its icon, sale mark and timer are all held back.
  icon->Enabled(!offer.IsNew());
  rootSaleMark->SetActive(!offer.IsNew() && settings.HasDiscount());
  rootTimer->SetActive(!offer.IsNew() && settings.HasTimer());
}

void UiButtonOfferView::OnTimeReminder(OfferEntity&, int64_t seconds) {
  ShowTime(textDiscountCountdown, seconds, timeFormat);
}

void UiButtonOfferView::OnOpenRemoved(OfferEntity&) {
  // An icon that is already visible stays where it is; only a new offer's icon starts from
  // newOfferStartTransform.
  if (icon->Enabled()) return;
  // Moved before it is enabled, so it is never drawn at its old place.
  icon->Transform().Position(newOfferStartTransform->Position());
  icon->Enabled(true);
}

void UiButtonOfferView::OnClear() {
  if (removeOffer) removeOffer();
}

}  // namespace ui
