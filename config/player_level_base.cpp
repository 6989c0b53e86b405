#include "config/player_level_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<PlayerLevelDataVo, IPlayerLevelBase>;

const PlayerLevelVo& IPlayerLevelBase::Get(int32_t level) const {
  const ArrayRef<PlayerLevelVo>& levels = GetAllLevelsData();
  static const PlayerLevelVo none;
  if (levels.empty()) return none;  // the table is damaged, which is told
  return levels[static_cast<size_t>(std::min(level, levels.Length())) - 1];  // throws below 1
}

}  // namespace config
