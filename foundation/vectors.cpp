/*
 * Turns a direction type into one of a transform's axes, negating Forward, Right or Up for the
 * opposite ones.
 */
#include "foundation/vectors.h"

#include <stdexcept>

#include "engine/transform.h"

namespace foundation {

engine::Vector3 GetDirection(const engine::Transform& transform, EDirectionType directionType) {
  switch (directionType) {
    case EDirectionType::Forward:
      return transform.Forward();
    case EDirectionType::Back:
      return -transform.Forward();
    case EDirectionType::Right:
      return transform.Right();
    case EDirectionType::Left:
      return -transform.Right();
    case EDirectionType::Up:
      return transform.Up();
    case EDirectionType::Down:
      return -transform.Up();
  }
  // Reached just by a value outside the enumerators, such as a number cast to the type.
  throw std::out_of_range("directionType: " + ToText(directionType));
}

}  // namespace foundation
