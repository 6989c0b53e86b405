// The general record of the run, and those of its values that belong to no entity.
#pragma once

#include <string>

#include "persistence/states/general_state_vo.h"
#include "persistence/states/state.h"

namespace persistence {

class GeneralState : public AState<GeneralStateVo> {
 public:
  // Every start begins at the first location.
  GeneralState(IDao<GeneralStateVo>& dao, std::string firstLocation)
      : AState(dao), _firstLocation(std::move(firstLocation)) {}

  GeneralStateVo& State() { return StateVo; }
  // Takes over what was saved together with a location, unless another one was played since.
  void Restore(const GeneralStateVo& saved) {
    const bool isOutdated =
        saved.SavedLocation != StateVo.SavedLocation && saved.SaveNumber < StateVo.SaveNumber;
    if (saved.SaveNumber == 0 || isOutdated) return;
    GeneralStateVo restored = saved;
    restored.AppVersion = StateVo.AppVersion;
    restored.SessionCount = StateVo.SessionCount;
    restored.LocationName = StateVo.LocationName;
    StateVo = std::move(restored);
  }
  // Whether this is the first session of the installation.
  bool IsFirstLaunch() const { return StateVo.SessionCount == 1; }

  // Writing one of these saves the record at the frame's end.
  const std::string& AppVersion() const { return StateVo.AppVersion; }
  void AppVersion(std::string value) { Change(StateVo.AppVersion, std::move(value)); }
  const std::string& LocationName() const { return StateVo.LocationName; }
  void LocationName(std::string value) { Change(StateVo.LocationName, std::move(value)); }
  int32_t SessionCount() const { return StateVo.SessionCount; }
  void SessionCount(int32_t value) { Change(StateVo.SessionCount, value); }

 protected:
  void OnInitialized() override { LocationName(_firstLocation); }

 private:
  template <class T>
  void Change(T& member, T value) {
    member = std::move(value);
    SetDirty();
  }

  std::string _firstLocation;
};

}  // namespace persistence
