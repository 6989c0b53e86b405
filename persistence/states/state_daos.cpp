#include "persistence/states/state_daos.h"

namespace persistence {

template class AVersionedDao<GeneralStateVo>;
template class AVersionedDao<LocationStateVo>;

namespace {

// The general record of the first versions can't be carried on: it begins anew.
std::vector<uint8_t> BeginAnew(std::span<const uint8_t>) {
  ByteWriter writer;
  ToByte(GeneralStateVo{}, writer);
  return writer.ToArray();
}

}  // namespace

GeneralStateDao::GeneralStateDao(const IAppVersionService& appVersionService)
    : AVersionedDao("generalState.data", appVersionService, {{{2, 0, 0}, BeginAnew}}) {}

}  // namespace persistence
