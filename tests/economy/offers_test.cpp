#include <gmock/gmock.h>

#include "economy/offers/offer_events.h"
#include "economy/offers/offer_vo.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/offer_context.h"
#include "services/analytics.h"

namespace economy {
namespace {

struct Sink : services::IAnalyticWrapper {
  void Event(const std::string& key, const services::EventParametersHandle& parameters) override {
    told.push_back(key + engine::Json(*parameters).Write());
  }
  std::vector<std::string> told;
};

TEST(OfferEvents, TellsTheStartedMinutesThatAreLeft) {
  Sink sink;
  services::Analytics analytics({&sink});
  ecs::Contexts contexts;
  ecs::OfferEntity& offer = contexts.Offer().CreateEntity();
  auto settings = std::make_shared<OfferVo>();
  settings->id = "starter";
  settings->productId = "pack1";
  offer.AddSettings(settings);
  OfferEvents::PurchaseAttemptShop(&offer);
  offer.AddTimeReminder(119);
  OfferEvents::PurchaseFailForce(&offer);
  offer.Destroy();
  OfferEvents::PurchaseSuccessButton(&offer);
  OfferEvents::PurchaseSuccessButton(nullptr);
  const std::string names = R"("offer_name":"starter","product_id":"pack1","time_remainder_m":)";
  EXPECT_THAT(sink.told, testing::ElementsAre(
                             R"(offer_purchase_attempt{"source":"shop",)" + names + "0}",
                             R"(offer_purchase_fail{"source":"force_popup",)" + names + "2}"));
}

}  // namespace
}  // namespace economy
