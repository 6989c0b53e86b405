// The progress that belongs to no single location.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "foundation/global_id.h"
#include "persistence/states/wallet_state_vo.h"
#include "runtime/core/uid.h"

namespace persistence {

struct WeaponStateVo {
  core::Uid Uid;
  std::optional<core::Uid> Owner;
  int32_t Level = 0;
  foundation::GlobalId WeaponId;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Owner), v(3, Level), v(4, WeaponId);
  }
};

struct DistrictStateVo {
  core::Uid Uid;
  std::string LocationName;
  int32_t LocationLevel = 0;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, LocationName), v(3, LocationLevel);
  }
};

struct BlueprintsStateVo {
  // The learned ones.
  std::vector<foundation::GlobalId> GlobalIdSet;
  template <class V>
  void Keys(V& v) {
    v(1, GlobalIdSet);
  }
};

// A special offer that is running. Times are seconds since 1970.
struct OfferStateVo {
  std::string Id;
  int64_t StartTimeS = 0;  // 0 without a timer
  template <class V>
  void Keys(V& v) {
    v(1, Id), v(2, StartTimeS);
  }
};

struct PurchasedOfferStateVo {
  std::string Id;
  int64_t PurchaseTimeS = 0;
  template <class V>
  void Keys(V& v) {
    v(1, Id), v(2, PurchaseTimeS);
  }
};

struct GeneralStateVo {
  std::string AppVersion;
  int32_t SessionCount = 0;
  std::string LocationName;
  std::vector<WalletStateVo> Wallets;
  std::vector<DistrictStateVo> Districts;
  BlueprintsStateVo Blueprints;
  std::vector<WeaponStateVo> Weapons;
  std::vector<OfferStateVo> Offers;
  std::vector<PurchasedOfferStateVo> PurchasedOffers;
  // The last save of a location, and how many there were. 0 in files of older versions.
  uint32_t SaveNumber = 0;
  std::string SavedLocation;
  // The last level that the player saw himself reach. 0 in files of older versions.
  int32_t CheeredLevel = 0;
  template <class V>
  void Keys(V& v) {
    v(1, AppVersion), v(3, SessionCount), v(5, LocationName), v(6, Wallets), v(7, Districts),
        v(8, Blueprints), v(10, Weapons), v(11, Offers), v(12, PurchasedOffers), v(13, SaveNumber),
        v(14, SavedLocation), v(15, CheeredLevel);
  }
};

}  // namespace persistence
