/*
 * Finds buffs by id and parses the JSON text of their variables.
 */
#include "config/buffs_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<BuffDataVo, IBuffsBase>;

void BuffVo::ReadVariables(const std::function<void(const engine::Json&)>& read) const {
  // No text is no error: read isn't called, and GetVariables keeps its defaults.
  if (variables.empty()) return;
  try {
    // Called inside the try, so a JsonException thrown while the record is filled is logged too.
    read(engine::Json::Parse(variables));
  } catch (const engine::JsonException& exception) {
    engine::LogError(
        engine::Format("[BuffVo] Wrong variables of a buff {0}: {1}", type, exception.what()));
  }
}

std::shared_ptr<const BuffVo> BuffsBase::Get(GlobalId buffId) const {
  const std::shared_ptr<BuffVo>* buff = Data.buffs.Find(buffId);
  return buff ? *buff : nullptr;
}

}  // namespace config
