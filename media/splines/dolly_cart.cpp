/*
 * Places a cart and its tails on a path whenever a position is set or a tail is added.
 */
#include "media/splines/dolly_cart.h"

#include "engine/transform.h"

namespace media {

void DollyCart::Position(float position) {
  _position = path ? path->StandardizeUnit(position, positionUnits) : position;
  UpdatePosition();
}

void DollyCart::AddTail(DollyCartTail& tail) {
  _tails.emplace_back(tail);
  UpdatePosition();
}

void DollyCart::UpdatePosition() {
  if (!path) return;
  const auto place = [&](engine::Transform& transform, float position) {
    const float pos = path->ToNativePathUnits(position, positionUnits);
    transform.Place(path->EvaluatePosition(pos), path->EvaluateOrientation(pos));
  };
  for (const auto& tail : _tails) {
    if (!tail) continue;
    // The difference may fall below 0: with normalized units, -0.2 ends up at 0.8 on a looped path
    // and at the start of an open one.
    place(tail->Transform(),
          _position - path->StandardizeUnit(tail->distance, tail->positionUnits));
  }
  place(Transform(), _position);
}

}  // namespace media
