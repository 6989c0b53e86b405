/*
 * Evaluates a path made of cubic Bezier curves between neighbouring waypoints. Position, tangent
 * and orientation get their two waypoints and the fraction between them from Find, and turn the
 * result from the object's space into world space. Without waypoints they fall back on the
 * object's own transform before calling Find, which needs at least one.
 */
#include "media/splines/dolly_path.h"

#include "engine/transform.h"
#include "media/splines/spline_math.h"

namespace media {

using engine::Quaternion;
using engine::Vector3;

float DollyPath::MaxPos() const {
  if (waypoints.size() <= 1) return 0;
  // A looped path has one more segment, back to the start: four waypoints give 4, against 3 on an
  // open path.
  return static_cast<float>(looped ? waypoints.size() : waypoints.size() - 1);
}

DollyPath::Place DollyPath::Find(float pos) const {
  pos = StandardizePos(pos);
  const size_t count = waypoints.size();
  const float rounded = std::nearbyint(pos);
  // Snapping to a near waypoint also covers the end of the path, where no next waypoint may exist.
  // On a loop of four, 3.99999 rounds to 4, and the remainder makes it waypoint 0.
  if (std::abs(pos - rounded) < 0.0001f) {
    const Waypoint& waypoint = waypoints.at(static_cast<size_t>(engine::ToInt32(rounded)) % count);
    return {waypoint, waypoint, 0};
  }
  const auto a = static_cast<size_t>(engine::ToInt32(std::floor(pos)));
  // The last segment of a looped path leads back to the first waypoint.
  return {waypoints.at(a), waypoints.at((a + 1) % count), pos - std::floor(pos)};
}

Vector3 DollyPath::EvaluatePosition(float pos) const {
  if (waypoints.empty()) return Transform().Position();
  const auto [a, b, t] = Find(pos);
  return Transform().ToWorld(&a == &b ? a.position
                                      : Bezier3(t, a.position, a.position + a.tangent,
                                                b.position - b.tangent, b.position));
}

Vector3 DollyPath::EvaluateTangent(float pos) const {
  if (waypoints.empty()) return Transform().Forward();
  const auto [a, b, t] = Find(pos);
  return Transform().DirectionToWorld(&a == &b
                                          ? a.tangent
                                          : BezierTangent3(t, a.position, a.position + a.tangent,
                                                           b.position - b.tangent, b.position));
}

Quaternion DollyPath::EvaluateOrientation(float pos) const {
  const Quaternion own = Transform().Rotation();
  const Vector3 tangent = EvaluateTangent(pos);
  // A zero tangent gives no direction to look along.
  if (waypoints.empty() || AlmostZero(tangent)) return own;
  const auto [a, b, t] = Find(pos);
  float rollA = a.roll, rollB = b.roll;
  if (&b == &waypoints.front()) {
    // Rolls may have added up to whole turns on the way round.
    rollA = std::fmod(rollA, 360.0f);
    rollB = std::fmod(rollB, 360.0f);
  }
  const float roll = &a == &b ? a.roll : engine::Lerp(rollA, rollB, t);
  // The roll is multiplied on the right, so it turns about the direction already faced.
  return Quaternion::LookRotation(lookToStart ? -tangent : tangent, own * Vector3::Up()) *
         Quaternion::AngleAxis(roll, Vector3::Forward());
}

}  // namespace media
