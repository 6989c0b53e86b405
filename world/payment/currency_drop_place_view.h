#pragma once

namespace world {

// How a pay zone shows that the district is not ready for it.
class ICurrencyDropPlaceView {
 public:
  virtual ~ICurrencyDropPlaceView() = default;
  virtual void ShowLockedByDistrictLevel(int level) = 0;
  virtual void HideLockedByDistrictLevel() = 0;
};

}  // namespace world
