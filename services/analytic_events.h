// Every event that is counted. Its name and parameters are an agreement with those who read the
// numbers.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/enum_names.h"

namespace services {

// Both renovation events send the name, not the number. Renaming an enumerator changes the data,
// while renumbering it does not.
enum class ERenovationStep : uint8_t { clean = 0, build = 1 };
ENUM_NAMES(ERenovationStep, clean, build)
enum class EFactoryAction : uint8_t { started = 0, time_skipped = 1, completed = 2 };
// Counts from 0, unlike ECraftAction, though the first three names are alike. The two must not be
// cast into each other: time_skipped is 1 here and 2 there.
ENUM_NAMES(EFactoryAction, started, time_skipped, completed)
enum class ECraftAction : uint8_t { started = 1, time_skipped = 2, completed = 3, claimed = 4 };
// Both the names and the numbers of this enum are sent, depending on the event, so neither can be
// changed without changing the data.
ENUM_NAMES(ECraftAction, started, time_skipped, completed, claimed)

struct AnalyticEvents {
  static void ApplicationLoad();
  // The launches of this installation so far.
  static void GameStart(int32_t count);
  static void TutorialStep(std::string_view name, std::string_view step);
  static void TutorialComplete();
  // A mission's name, and its index counted from 1.
  static void LevelStart(std::string_view name, int32_t number);
  // Nothing ties this to an earlier LevelStart. Only an equal name and number let a reader pair
  // the two.
  static void LevelComplete(std::string_view name, int32_t number);
  static void LevelUp(int32_t level);
  // Reaches the publisher through an operation of its own, while the two ad events below go
  // through the general trackEvent.
  static void TrackRewardedOffer(std::string_view placement);
  static void ShowInterstitial(std::string_view placement);
  static void ShowRewarded(std::string_view placement);
  static void GarbageDestroyed(std::string_view id);
  static void BuildingBuilt(std::string_view id);
  static void BlockageFixed(std::string_view id);
  static void RenovStepStarted(std::string_view id, ERenovationStep step);
  static void RenovStepComplete(std::string_view id, ERenovationStep step);
  static void FactoryInteraction(std::string_view id, EFactoryAction action);
  // The action comes first here, but second in the two methods below.
  static void CraftInteraction(ECraftAction action, std::string_view currencyId);
  static void DecorInteraction(std::string_view id, ECraftAction action, std::string_view itemId);
  // The publisher gets both numbers, action and level, before the two texts.
  static void WeaponUpgrade(std::string_view id, ECraftAction action, std::string_view itemId,
                            int32_t level);

  // Purchases, told by who opened the window and where the purchase was made. The helpers below
  // cover three pairs: Self with shop, Self with offer_popup and Force with offer_popup. Each pair
  // has an attempt and three results. NoInternet has no helper and needs a direct call of Result.
  struct Iap {
    // Sent as a number, so existing values must keep their meaning.
    enum class EOpenType : uint8_t { Self = 1, Force = 2 };
    // Sent by name. A new enumerator also needs its place in the ENUM_NAMES line of the .cpp.
    enum class EPurchaseSource : uint8_t { shop = 1, offer_popup = 2 };
    // Sent as a number: a cancelled purchase is 0, which is a real outcome and not a missing one.
    enum class EPurchaseResult : uint8_t {
      UserCanceled = 0,
      Success = 1,
      NoInternet = 2,
      Unknown = 3
    };

    static void Attempt(std::string_view productId, EOpenType openType, EPurchaseSource source);
    // Takes the same first three arguments as the Attempt it answers. Nothing checks that they
    // agree, so the caller has to use the matching helper.
    static void Result(std::string_view productId, EOpenType openType, EPurchaseSource source,
                       EPurchaseResult result);

    // The purchases there are: in the shop or in an offer's window, which the player opened or
    // which opened by itself.
    static void AttemptSelfShop(std::string_view productId) {
      Attempt(productId, EOpenType::Self, EPurchaseSource::shop);
    }
    static void AttemptSelfOffer(std::string_view productId) {
      Attempt(productId, EOpenType::Self, EPurchaseSource::offer_popup);
    }
    static void AttemptForceOffer(std::string_view productId) {
      // Goes out as open_type 2 with source "offer_popup". Only the open type tells it from
      // AttemptSelfOffer.
      Attempt(productId, EOpenType::Force, EPurchaseSource::offer_popup);
    }
    static void ResultSelfShopSuccess(std::string_view productId) {
      Result(productId, EOpenType::Self, EPurchaseSource::shop, EPurchaseResult::Success);
    }
    static void ResultSelfShopUserCanceled(std::string_view productId) {
      Result(productId, EOpenType::Self, EPurchaseSource::shop, EPurchaseResult::UserCanceled);
    }
    static void ResultSelfShopUnknown(std::string_view productId) {
      Result(productId, EOpenType::Self, EPurchaseSource::shop, EPurchaseResult::Unknown);
    }
    static void ResultSelfOfferSuccess(std::string_view productId) {
      Result(productId, EOpenType::Self, EPurchaseSource::offer_popup, EPurchaseResult::Success);
    }
    static void ResultSelfOfferUserCanceled(std::string_view productId) {
      Result(productId, EOpenType::Self, EPurchaseSource::offer_popup,
             EPurchaseResult::UserCanceled);
    }
    static void ResultSelfOfferUnknown(std::string_view productId) {
      Result(productId, EOpenType::Self, EPurchaseSource::offer_popup, EPurchaseResult::Unknown);
    }
    static void ResultForceOfferSuccess(std::string_view productId) {
      Result(productId, EOpenType::Force, EPurchaseSource::offer_popup, EPurchaseResult::Success);
    }
    static void ResultForceOfferUserCanceled(std::string_view productId) {
      Result(productId, EOpenType::Force, EPurchaseSource::offer_popup,
             EPurchaseResult::UserCanceled);
    }
    static void ResultForceOfferUnknown(std::string_view productId) {
      Result(productId, EOpenType::Force, EPurchaseSource::offer_popup, EPurchaseResult::Unknown);
    }
  };

  // Events about offers, from becoming available to being bought. Its EPurchaseSource is a type
  // apart from the one in Iap: shop is 2 here and 1 there, but both are sent by name.
  struct Offers {
    // Sent as a number, so new reasons need new values.
    enum class EUnavailableReason : uint8_t { expired = 1, purchased = 2, group_disabled = 3 };
    enum class EOpenSource : uint8_t { force = 1, button = 2 };
    // One value tells both how the window opened and where the purchase was made, which Iap splits
    // into two parameters.
    enum class EPurchaseSource : uint8_t { force_popup = 0, button_popup = 1, shop = 2 };

    // Takes the whole list in one call, since all the names go into a single event.
    static void Active(std::span<const std::string_view> activeOffers);
    static void Available(std::string_view offerName, std::string_view productId);
    static void Unavailable(std::string_view offerName, std::string_view productId,
                            EUnavailableReason reason);
    static void Show(EOpenSource source, std::string_view offerName, std::string_view productId);
    static void Close(EOpenSource source, std::string_view offerName, std::string_view productId);
    // This and the next two take the same arguments. An attempt is not remembered, so the caller
    // passes everything again with the outcome.
    static void PurchaseAttempt(EPurchaseSource source, std::string_view offerName,
                                std::string_view productId, int32_t remainingTimeM);
    static void PurchaseSuccess(EPurchaseSource source, std::string_view offerName,
                                std::string_view productId, int32_t remainingTimeM);
    static void PurchaseFail(EPurchaseSource source, std::string_view offerName,
                             std::string_view productId, int32_t remainingTimeM);
  };
};

}  // namespace services
