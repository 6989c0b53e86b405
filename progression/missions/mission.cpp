/*
 * Turns the parameter text of a mission's table row into one common form, so that mission kinds
 * need not know how their row was packed. AMission::Configure stores the result, which Params and
 * Id then read.
 */
#include "progression/missions/mission.h"

#include "config/mission_params.h"
#include "config/missions_base.h"
#include "config/packed_record.h"

namespace progression {

using foundation::GlobalId;

MissionParams ReadParams(const config::MissionVo& missionVo) {
  MissionParams params;
  struct {
    MissionParams& params;
    void operator()(std::string_view, GlobalId& id) { params.ids.push_back(id); }
    // A list replaces the ids taken before it, while single ids are appended.
    void operator()(std::string_view, std::vector<GlobalId>& ids) { params.ids = ids; }
    void operator()(std::string_view, int32_t& number) { params.number = number; }
  } take{params};
  config::WithMissionParams(missionVo.missionType, [&](auto empty) {
    auto record = config::Unpack<decltype(empty)>(missionVo.parameters);
    record.Fields(take);
  });
  // Id reads the front of this list, so an empty one must not get through.
  if (params.ids.empty()) throw std::invalid_argument("It names nothing");
  return params;
}

void AMission::Configure(ecs::MissionEntity& mission) {
  _mission = &mission;
  _params = ReadParams(*mission.Data()->Value);
}

}  // namespace progression
