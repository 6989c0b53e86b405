// Remembers over runs which special offers are running and which were bought.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace persistence {
class GeneralState;
struct OfferStateVo;
struct PurchasedOfferStateVo;
}  // namespace persistence

namespace economy {

// Lies in the general record. That is not saved for it alone but with the location, in whose file
// the player's wallet is: a purchase and its goods are kept together, or neither is.
class OffersState {
 public:
  explicit OffersState(persistence::GeneralState& generalState) : _generalState(generalState) {}

  const std::vector<persistence::OfferStateVo>& Offers() const;
  // False when it is there already.
  bool Add(const std::string& id, int64_t startTimeS);
  bool Remove(const std::string& id);
  void ClearOffers();

  const std::vector<persistence::PurchasedOfferStateVo>& PurchasedOffers() const;
  bool AddPurchase(const std::string& id, int64_t purchaseTimeS);
  // It can be offered again.
  bool RemovePurchase(const std::string& id);
  void ClearPurchased();

 private:
  persistence::GeneralState& _generalState;
};

}  // namespace economy
