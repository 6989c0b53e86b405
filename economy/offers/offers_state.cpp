/*
 * Keeps two lists of ids with times inside the general state, one of running offers and one of
 * purchases, and changes both through the same pair of helpers. Each call reaches into that state
 * afresh and changes it in place. The lists don't know of each other: adding a purchase leaves the
 * running offer where it is.
 */
#include "economy/offers/offers_state.h"

#include <algorithm>

#include "persistence/states/general_state.h"

namespace economy {
namespace {

// Looks for the id first, so that a list filled this way has it once. A second add keeps the
// earlier time.
template <class Record>
bool AddRecord(std::vector<Record>& records, const std::string& id, int64_t timeS) {
  if (std::ranges::find(records, id, &Record::Id) != records.end()) return false;
  records.push_back({id, timeS});
  return true;
}

// An unknown id changes nothing and gives false.
template <class Record>
bool RemoveRecord(std::vector<Record>& records, const std::string& id) {
  return std::erase_if(records, [&](const Record& record) { return record.Id == id; }) > 0;
}

}  // namespace

const std::vector<persistence::OfferStateVo>& OffersState::Offers() const {
  return _generalState.State().Offers;
}
bool OffersState::Add(const std::string& id, int64_t startTimeS) {
  return AddRecord(_generalState.State().Offers, id, startTimeS);
}
bool OffersState::Remove(const std::string& id) {
  return RemoveRecord(_generalState.State().Offers, id);
}
void OffersState::ClearOffers() {
  _generalState.State().Offers.clear();
}

const std::vector<persistence::PurchasedOfferStateVo>& OffersState::PurchasedOffers() const {
  return _generalState.State().PurchasedOffers;
}
bool OffersState::AddPurchase(const std::string& id, int64_t purchaseTimeS) {
  return AddRecord(_generalState.State().PurchasedOffers, id, purchaseTimeS);
}
bool OffersState::RemovePurchase(const std::string& id) {
  return RemoveRecord(_generalState.State().PurchasedOffers, id);
}
void OffersState::ClearPurchased() {
  _generalState.State().PurchasedOffers.clear();
}

}  // namespace economy
