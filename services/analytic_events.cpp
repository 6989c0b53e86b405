/*
 * Turns each typed call into one event: a fixed key with named parameters, handed to
 * Analytics::Event. Nothing is remembered between calls, so they need no order among themselves.
 * Enumerators go out as text through ToText or as numbers through Number, and which one is used
 * depends on the event. The keys and parameter names are matched as strings in
 * orvane_analytic_wrapper.cpp. A key renamed only here finds no sender there and is dropped, and a
 * renamed parameter that a sender asks for makes it throw.
 */
#include "services/analytic_events.h"

#include "services/analytics.h"

namespace services {

// Only the nested enums that go through ToText are named here. EOpenType, EPurchaseResult and
// EUnavailableReason are sent through Number and need no names.
ENUM_NAMES(AnalyticEvents::Iap::EPurchaseSource, shop, offer_popup)
ENUM_NAMES(AnalyticEvents::Offers::EOpenSource, force, button)
ENUM_NAMES(AnalyticEvents::Offers::EPurchaseSource, force_popup, button_popup, shop)

namespace {

// Some parameters are sent as the enumerator's number, others by its name.
template <class E>
int32_t Number(E value) {
  // The enumerator's value itself is sent, so renumbering an enum changes the data:
  // ECraftAction::time_skipped goes out as 2. An enum class does not convert by itself, hence the
  // cast.
  return static_cast<int32_t>(value);
}

// Shared by the three purchase events of an offer, so that they differ in their key only and can
// be compared parameter by parameter.
void PurchaseEvent(std::string_view key, AnalyticEvents::Offers::EPurchaseSource source,
                   std::string_view offerName, std::string_view productId, int32_t remainingTimeM) {
  Analytics::Event(key, {{"source", ToText(source)},
                         {"offer_name", offerName},
                         {"product_id", productId},
                         {"time_remainder_m", remainingTimeM}});
}

}  // namespace

void AnalyticEvents::ApplicationLoad() {
  // An empty list is a valid event. The publisher's sender for this key reads no parameters.
  Analytics::Event("app_load", {});
}
void AnalyticEvents::GameStart(int32_t count) {
  Analytics::Event("game_start", {{"count", count}});
}
void AnalyticEvents::TutorialStep(std::string_view name, std::string_view step) {
  Analytics::Event("tutorial_step", {{"name", name}, {"step", step}});
}
void AnalyticEvents::TutorialComplete() {
  Analytics::Event("tutorial_complete", {});
}
void AnalyticEvents::LevelStart(std::string_view name, int32_t number) {
  // The mission's name travels as "id", not "name", because the publisher's sender looks it up
  // under that word.
  Analytics::Event("level_start", {{"id", name}, {"number", number}});
}
void AnalyticEvents::LevelComplete(std::string_view name, int32_t number) {
  Analytics::Event("level_complete", {{"id", name}, {"number", number}});
}
void AnalyticEvents::LevelUp(int32_t level) {
  Analytics::Event("level_up", {{"level", level}});
}
void AnalyticEvents::TrackRewardedOffer(std::string_view placement) {
  Analytics::Event("track_rewarded_offer", {{"placement", placement}});
}
void AnalyticEvents::ShowInterstitial(std::string_view placement) {
  Analytics::Event("ad_interstitial_shown", {{"placement", placement}});
}
void AnalyticEvents::ShowRewarded(std::string_view placement) {
  Analytics::Event("ad_rewarded_shown", {{"placement", placement}});
}
void AnalyticEvents::GarbageDestroyed(std::string_view id) {
  Analytics::Event("garbage_destroyed", {{"id", id}});
}
void AnalyticEvents::BuildingBuilt(std::string_view id) {
  Analytics::Event("building_built", {{"id", id}});
}
void AnalyticEvents::BlockageFixed(std::string_view id) {
  // The publisher's table has no entry for this key, so this event reaches the other wrappers
  // only, such as the log file.
  Analytics::Event("blockage_fixed", {{"id", id}});
}
void AnalyticEvents::RenovStepStarted(std::string_view id, ERenovationStep step) {
  // Sent as text, so the sender must read "type" with Text. The id is sent too, but the publisher
  // is given the type alone.
  Analytics::Event("renov_step_started", {{"id", id}, {"type", ToText(step)}});
}
void AnalyticEvents::RenovStepComplete(std::string_view id, ERenovationStep step) {
  Analytics::Event("renov_step_complete", {{"id", id}, {"type", ToText(step)}});
}
void AnalyticEvents::FactoryInteraction(std::string_view id, EFactoryAction action) {
  Analytics::Event("factory_interaction", {{"id", id}, {"type", ToText(action)}});
}
void AnalyticEvents::CraftInteraction(ECraftAction action, std::string_view currencyId) {
  // The same enum goes out as text here and as a number in the next two events: claimed is
  // "claimed" here and 4 there.
  Analytics::Event("craft_interaction", {{"type", ToText(action)}, {"currency", currencyId}});
}
void AnalyticEvents::DecorInteraction(std::string_view id, ECraftAction action,
                                      std::string_view itemId) {
  // The sender for this key reads "type" as an integer. Switching to ToText has to be done on both
  // sides.
  Analytics::Event("decor_interaction", {{"id", id}, {"type", Number(action)}, {"item", itemId}});
}
void AnalyticEvents::WeaponUpgrade(std::string_view id, ECraftAction action,
                                   std::string_view itemId, int32_t level) {
  Analytics::Event("weapon_upgrade",
                   {{"id", id}, {"type", Number(action)}, {"item", itemId}, {"level", level}});
}

void AnalyticEvents::Iap::Attempt(std::string_view productId, EOpenType openType,
                                  EPurchaseSource source) {
  // Two encodings in one event: AttemptSelfOffer gives open_type 1 and source "offer_popup".
  Analytics::Event(
      "iap_attempt",
      {{"product_id", productId}, {"open_type", Number(openType)}, {"source", ToText(source)}});
}
void AnalyticEvents::Iap::Result(std::string_view productId, EOpenType openType,
                                 EPurchaseSource source, EPurchaseResult result) {
  // Repeats the parameters of the attempt and adds the outcome. ResultForceOfferUnknown gives
  // open_type 2, source "offer_popup" and result 3.
  Analytics::Event("iap_result", {{"product_id", productId},
                                  {"open_type", Number(openType)},
                                  {"source", ToText(source)},
                                  {"result", Number(result)}});
}

void AnalyticEvents::Offers::Active(std::span<const std::string_view> activeOffers) {
  EventParameters parameters;
  // The offers' names become the parameter names, with null as their value: offers a and b give
  // a=null, b=null. No offers give an event without parameters, and a name passed twice is added
  // twice.
  for (const std::string_view offer : activeOffers) parameters.emplace_back(offer, nullptr);
  Analytics::Event("offers", std::move(parameters));
}
void AnalyticEvents::Offers::Available(std::string_view offerName, std::string_view productId) {
  Analytics::Event("offer_available", {{"offer_name", offerName}, {"product_id", productId}});
}
void AnalyticEvents::Offers::Unavailable(std::string_view offerName, std::string_view productId,
                                         EUnavailableReason reason) {
  // The reason goes out as its number, so a disabled group is 3.
  Analytics::Event(
      "offer_unavailable",
      {{"offer_name", offerName}, {"product_id", productId}, {"reason", Number(reason)}});
}
void AnalyticEvents::Offers::Show(EOpenSource source, std::string_view offerName,
                                  std::string_view productId) {
  // Has the same parameters as offer_closed below, so a showing and its closing can be matched by
  // source, offer and product.
  Analytics::Event(
      "offer_shown",
      {{"source", ToText(source)}, {"offer_name", offerName}, {"product_id", productId}});
}
void AnalyticEvents::Offers::Close(EOpenSource source, std::string_view offerName,
                                   std::string_view productId) {
  Analytics::Event(
      "offer_closed",
      {{"source", ToText(source)}, {"offer_name", offerName}, {"product_id", productId}});
}
void AnalyticEvents::Offers::PurchaseAttempt(EPurchaseSource source, std::string_view offerName,
                                             std::string_view productId, int32_t remainingTimeM) {
  PurchaseEvent("offer_purchase_attempt", source, offerName, productId, remainingTimeM);
}
void AnalyticEvents::Offers::PurchaseSuccess(EPurchaseSource source, std::string_view offerName,
                                             std::string_view productId, int32_t remainingTimeM) {
  PurchaseEvent("offer_purchase_success", source, offerName, productId, remainingTimeM);
}
void AnalyticEvents::Offers::PurchaseFail(EPurchaseSource source, std::string_view offerName,
                                          std::string_view productId, int32_t remainingTimeM) {
  PurchaseEvent("offer_purchase_fail", source, offerName, productId, remainingTimeM);
}

}  // namespace services
