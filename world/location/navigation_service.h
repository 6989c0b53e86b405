#pragma once

namespace world {

class ILocationViewHolder;

// Brings the ground up to date after something on it has changed. Surfaces are ready a little
// later; until then the old ones hold.
class INavigationService {
 public:
  virtual ~INavigationService() = default;
  virtual void BuildAllNavMesh() = 0;
  // For the arrow that shows the way.
  virtual void UpdateTrajectoryNavMesh() = 0;
  virtual void UpdatePlayerNavMesh() = 0;
};

class NavigationService final : public INavigationService {
 public:
  explicit NavigationService(ILocationViewHolder& locationViewHolder)
      : _locationViewHolder(locationViewHolder) {}

  void BuildAllNavMesh() override;
  void UpdateTrajectoryNavMesh() override;
  void UpdatePlayerNavMesh() override;

 private:
  ILocationViewHolder& _locationViewHolder;
};

}  // namespace world
