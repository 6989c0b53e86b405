#include "world/location/old_saves.h"

#include <algorithm>

#include "config/design_text.h"
#include "persistence/states/location_state_vo.h"

namespace world {

void ProvideForOldPlayer(persistence::LocationStateVo& record) {
  if (record.Revision >= 1) return;
  const auto& done = record.Actions.GlobalIdSet;
  if (std::ranges::count(done, config::IdNamed("buyJuiceStand"))) return;
  const auto wallet =
      std::ranges::find(record.Wallets, record.Player.Uid, &persistence::WalletStateVo::Uid);
  if (wallet == record.Wallets.end()) return;
  wallet->Add(config::IdNamed("money").value, 150);
  wallet->Add(config::IdNamed("wood").value, 30);
}

}  // namespace world
