// The files of the game's progress: one for the whole game and one for each location.
#pragma once

#include <string>

#include "persistence/dao/versioned_dao.h"
#include "persistence/serializer/values.h"
#include "persistence/states/general_state_vo.h"
#include "persistence/states/location_state_vo.h"

namespace persistence {

extern template class AVersionedDao<GeneralStateVo>;
extern template class AVersionedDao<LocationStateVo>;

class GeneralStateDao : public AVersionedDao<GeneralStateVo> {
 public:
  explicit GeneralStateDao(const IAppVersionService& appVersionService);
};

class LocationStateDao : public AVersionedDao<LocationStateVo> {
 public:
  LocationStateDao(const std::string& locationName, const IAppVersionService& appVersionService)
      : AVersionedDao(locationName + ".data", appVersionService) {}
};

}  // namespace persistence
