#include "world/location/old_saves.h"

#include <algorithm>
#include <vector>

#include "config/design_text.h"
#include "persistence/states/location_state_vo.h"

namespace world {
namespace {

using config::IdNamed;
using persistence::LocationStateVo;

bool IsDone(const LocationStateVo& record, const char* action) {
  return std::ranges::count(record.Actions.GlobalIdSet, IdNamed(action)) > 0;
}

// One could spend or lose what the way to the first lasting income costs. Whoever isn't there yet
// gets it.
void PayWayToIncome(LocationStateVo& record) {
  if (IsDone(record, "buyJuiceStand")) return;
  const auto wallet =
      std::ranges::find(record.Wallets, record.Player.Uid, &persistence::WalletStateVo::Uid);
  if (wallet == record.Wallets.end()) return;
  wallet->Add(IdNamed("money").value, 150);
  wallet->Add(IdNamed("wood").value, 30);
}

// Missions that came between others, each about clearing a place first. Who was past it, or has
// begun what now follows, finds the place cleared.
struct Insertion {
  int mission;  // in the list as it was
  int count;
  const char* action;
  std::vector<const char*> followers;
};

void GoOnAtTheSameMission(LocationStateVo& record) {
  const std::vector<Insertion> insertions = {
      {31, 1, "clearKitchen", {"cleanKitchenFloor"}},
      {45, 1, "clearLivingRoom", {"cleanLivingFloor", "cleanLivingWalls"}},
      {51, 2, "clearBedroom", {"cleanBedroomFloor", "cleanBedroomWalls"}},
      {53, 1, "clearMachines", {}},
  };
  const int mission = record.Mission.Index.value_or(0);
  for (const auto& [place, count, action, followers] : insertions) {
    const bool isPast = mission >= place;
    if (isPast) *record.Mission.Index += count;
    if (isPast || std::ranges::any_of(followers, [&](auto* a) { return IsDone(record, a); })) {
      record.Actions.GlobalIdSet.push_back(IdNamed(action));
    }
  }
}

}  // namespace

void BringUpToDate(LocationStateVo& record) {
  if (record.Revision >= 1) return;
  PayWayToIncome(record);
  GoOnAtTheSameMission(record);
}

}  // namespace world
