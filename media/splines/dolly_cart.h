// Rides on a path, with whatever is coupled to it. It moves when it is given a position.
#pragma once

#include <vector>

#include "media/splines/dolly_path_base.h"

namespace media {

// Rides some way behind its cart.
class DollyCartTail : public engine::Component {
 public:
  PositionUnits positionUnits = PositionUnits::Normalized;
  float distance = 0;
};

class DollyCart : public engine::Component {
 public:
  PositionUnits positionUnits = PositionUnits::Normalized;
  engine::Ref<DollyPathBase> path;

  float Position() const { return _position; }
  void Position(float position);
  const std::vector<engine::Ref<DollyCartTail>>& Tails() const { return _tails; }
  void AddTail(DollyCartTail& tail);

 private:
  void UpdatePosition();

  float _position = 0;
  std::vector<engine::Ref<DollyCartTail>> _tails;
};

}  // namespace media
