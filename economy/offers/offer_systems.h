// The life of a special offer: it is created by a command, opens its window when it is new, and
// goes when its time is over, when it was a single chance that the player closed, or when it or
// another one of its category was bought.
//
// Nothing is on offer yet, so the game doesn't have these systems. To add them, bind OfferSystems
// as an ecs::ISystem; at the start, send CreateRestoreOffer for all that OffersState has running.
// An offer is bought by its flag Purchased. Set it only when the store has confirmed the payment.
#pragma once

#include "economy/offers/offer_utils.h"
#include "runtime/ecs/systems.h"

namespace core {
class IGameCommandBuffer;
class ITimeProvider;
}  // namespace core

namespace economy {

class AccrueOfferService;
class OffersDatabase;
class OffersState;

struct CreateOfferCmd {
  std::string Id;
  int64_t StartTimeS = 0;  // of one that was running before
  bool IsNew = false;
};
void CreateNewOffer(core::IGameCommandBuffer& commandBuffer, std::string id);
void CreateRestoreOffer(core::IGameCommandBuffer& commandBuffer, std::string id,
                        int64_t startTimeS);

class OfferSystems final : public ecs::Systems {
 public:
  OfferSystems(ecs::OfferContext& context, core::IGameCommandBuffer& commandBuffer,
               core::ITimeProvider& timeProvider, const OffersDatabase& database,
               OffersState& state, AccrueOfferService& accrueService);

 private:
  OfferUtils _offers;
};

}  // namespace economy
