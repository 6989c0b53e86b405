// The chain of missions of each location.
#pragma once

#include "config/currency_amount.h"
#include "config/mission_type.h"
#include "config/remote_table.h"
#include "config/tutorial_id.h"

namespace engine {
struct Sprite;
}

namespace config {

// One step of a location's chain. missionType decides which record the parameters unpack to, so
// the two must change together.
struct MissionVo {
  // Defaults to DestroyGarbageGroup, the enumerator with value 0, so an unreadable mission needs
  // the number outside the enum that Unknown() sets.
  EMissionType missionType{};
  std::string name;
  std::string parameters;  // packed, see mission_params.h
  bool showIndicator = false;
  bool autoFlyToTarget = false;
  ETutorialId tutorialId{};
  std::string captionTemplate;
  std::string icon;

  // No such kind: the story passes it over.
  static MissionVo Unknown() { return {.missionType = EMissionType{0xFFFF}}; }

  bool HasTutorial() const { return tutorialId != ETutorialId::None; }

  template <class V>
  void Fields(V& v) {
    // These texts are the keys in the table's JSON, so a renamed one no longer matches existing
    // tables.
    v("missionType", missionType), v("name", name), v("parameters", parameters),
        v("showIndicator", showIndicator), v("autoFlyToTarget", autoFlyToTarget),
        v("tutorialId", tutorialId), v("captionTemplate", captionTemplate), v("icon", icon);
  }
};

struct MissionInfoVo {
  EMissionType missionType{};

  std::string ToString() const;

  template <class V>
  void Fields(V& v) {
    v("missionType", missionType);
  }
};

struct LocationMissionsVo {
  // A mission is addressed by its position here, so inserting or removing one shifts the index of
  // each later mission.
  ArrayRef<MissionVo> missions;

  template <class V>
  void Fields(V& v) {
    v("missions", missions);
  }
};

struct MissionsDataVo {
  SerializedMap<std::string, LocationMissionsVo> dict;
  // TryGetInfoByType scans this in order, so the first entry of a type wins.
  ArrayRef<MissionInfoVo> info;

  template <class V>
  void Fields(V& v) {
    v("dict", dict), v("info", info);
  }
};

// An unreadable mission keeps its place, which saves hold.
inline MissionVo StandIn(const std::vector<MissionVo>&) {
  return MissionVo::Unknown();
}

// Between the packed parameters and JSON text, for tables that people write.
void PackText(MissionVo& mission);
// Writes the form that PackText reads back. Both need missionType set beforehand.
void UnpackText(MissionVo& mission);

class IMissionsBase {
 public:
  virtual ~IMissionsBase() = default;
  // Null without mission or icon.
  virtual std::shared_ptr<engine::Sprite> GetIcon(std::string_view locationId,
                                                  int32_t index) const = 0;
  virtual const MissionVo* TryGetDataByIndex(std::string_view locationId, int32_t index) const = 0;
  virtual const MissionInfoVo* TryGetInfoByType(EMissionType type) const = 0;
  // False for an unknown location too, since it relies on the lookup's own bounds.
  bool HasMissionIndex(std::string_view locationId, int32_t index) const {
    return TryGetDataByIndex(locationId, index) != nullptr;
  }
};

// Loading and JSON come from ARemoteBase. The lookups added here build no index, so they need no
// OnDataLoaded and follow Data as soon as it is replaced.
class MissionsBase final : public ARemoteBase<MissionsDataVo, IMissionsBase> {
 public:
  // The first text names the packaged file under RemoteConfigs/, the second is the key asked of
  // the remote configuration.
  explicit MissionsBase(const IAppConfigService& appConfig)
      : ARemoteBase("MissionsData", "missions_data", appConfig) {}

  std::shared_ptr<engine::Sprite> GetIcon(std::string_view locationId,
                                          int32_t index) const override;
  const MissionVo* TryGetDataByIndex(std::string_view locationId, int32_t index) const override;
  const MissionInfoVo* TryGetInfoByType(EMissionType type) const override;
};

}  // namespace config
