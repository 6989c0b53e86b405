/*
 * Finds missions by location and position, and converts a mission's parameters between packed and
 * readable text. The lookups read straight from Data, and GetIcon goes through TryGetDataByIndex,
 * so both agree on which positions exist. PackText and UnpackText let the mission's type choose
 * the record type of its parameters.
 */
#include "config/missions_base.h"

#include "config/assets_base.h"
#include "config/mission_params.h"
#include "config/packed_design.h"
#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<MissionsDataVo, IMissionsBase>;

std::string MissionInfoVo::ToString() const {
  return engine::Format("{0}: {1}", "missionType", missionType);
}

void PackText(MissionVo& mission) {
  WithMissionParams(mission.missionType, [&]<class T>(T) {
    // The unnamed argument only carries the type T. A kind with NoParams keeps its text;
    // PackDesign throws before the assignment, so bad text leaves the mission unchanged.
    if constexpr (!std::same_as<T, NoParams>)
      mission.parameters = PackDesign<T>(mission.parameters);
  });
}

void UnpackText(MissionVo& mission) {
  WithMissionParams(mission.missionType, [&]<class T>(T) {
    if constexpr (!std::same_as<T, NoParams>) {
      mission.parameters = UnpackDesign<T>(mission.parameters);
    }
  });
}

std::shared_ptr<engine::Sprite> MissionsBase::GetIcon(std::string_view locationId,
                                                      int32_t index) const {
  const MissionVo* mission = TryGetDataByIndex(locationId, index);
  return mission ? IconAssets::Get(mission->icon) : nullptr;
}

const MissionVo* MissionsBase::TryGetDataByIndex(std::string_view locationId, int32_t index) const {
  const LocationMissionsVo* location = Data.dict.Find(locationId);
  // With 3 missions, 0 to 2 pass, while -1 and 3 give null.
  if (!location || index < 0 || index >= location->missions.Length()) return nullptr;
  return &location->missions[static_cast<size_t>(index)];
}

const MissionInfoVo* MissionsBase::TryGetInfoByType(EMissionType type) const {
  for (const MissionInfoVo& info : Data.info) {
    if (info.missionType == type) return &info;
  }
  return nullptr;
}

}  // namespace config
