/*
 * Holds stateless helpers for closest points, angles, rotations between views, and cubic Bezier
 * curves with their control points. The functions build on each other: mixing two directions goes
 * through mixing two rotations, finding a camera rotation relies on the order in which
 * ApplyCameraRotation applies one, and the looped control points come from the open solver with
 * repeated knots. Up vectors are passed on to ProjectOntoPlane as normals and so need length 1.
 */
#include "media/splines/spline_math.h"

#include "foundation/vectors.h"

namespace media {

using engine::Clamp01;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

namespace {

template <class V>
float ClosestOnSegment(V p, V s0, V s1) {
  const V way = s1 - s0;
  const float length = way.SqrMagnitude();
  // A segment shorter than 0.01 counts as a point, which avoids dividing by almost nothing.
  return length < 0.0001f ? 0 : Clamp01(Dot(p - s0, way) / length);
}

// Takes the shorter way round: from 350 to 10 the difference of -340 becomes 20. The result is not
// brought back into one turn, so it ends at 370.
float LerpAngle(float from, float to, float t) {
  float way = std::fmod(to - from, 360.0f);
  if (way > 180) way -= 360;
  if (way < -180) way += 360;
  return from + way * Clamp01(t);
}

}  // namespace

bool AlmostZero(Vector3 v) {
  // Compares the squared length, so the limit is a length of 0.0001.
  return v.SqrMagnitude() < 1e-8f;
}

float ClosestPointOnSegment(Vector3 p, Vector3 s0, Vector3 s1) {
  return ClosestOnSegment(p, s0, s1);
}
float ClosestPointOnSegment(Vector2 p, Vector2 s0, Vector2 s1) {
  return ClosestOnSegment(p, s0, s1);
}

Vector3 ProjectOntoPlane(Vector3 vector, Vector3 planeNormal) {
  return vector - planeNormal * Dot(vector, planeNormal);
}

Vector3 Abs(Vector3 v) {
  return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

float SignedAngle(Vector3 from, Vector3 to, Vector3 up) {
  const Vector3 a = foundation::Normalize(from, from.Magnitude());
  const Vector3 b = foundation::Normalize(to, to.Magnitude());
  // Half the angle is the arc tangent of the difference over the sum, which holds only for equal
  // lengths, hence the normalizing. At a right angle both are equal, giving 2 * 45 = 90. Opposite
  // vectors have a zero cross product and give plus 180.
  const float angle =
      2 * std::atan2((a - b).Magnitude(), (a + b).Magnitude()) * engine::RadiansToDegrees;
  return Dot(up, Cross(from, to)) < 0 ? -angle : angle;
}

Vector3 SlerpWithReferenceUp(Vector3 a, Vector3 b, float t, Vector3 up) {
  const float lengthA = a.Magnitude(), lengthB = b.Magnitude();
  // Vectors this short have no usable direction, so they are mixed plainly. Otherwise direction
  // and length are mixed apart, so the length does not shrink midway between diverging vectors.
  if (lengthA < 0.0001f || lengthB < 0.0001f) return Lerp(a, b, t);
  const Quaternion look =
      SlerpWithReferenceUp(Quaternion::LookRotation(a, up), Quaternion::LookRotation(b, up), t, up);
  return look * Vector3::Forward() * engine::Lerp(lengthA, lengthB, t);
}

Quaternion SlerpWithReferenceUp(Quaternion a, Quaternion b, float t, Vector3 up) {
  const Vector3 level = ProjectOntoPlane(a * Vector3::Forward(), up);
  // A view along the up axis has no heading to measure from.
  if (AlmostZero(level) || AlmostZero(ProjectOntoPlane(b * Vector3::Forward(), up))) {
    return Slerp(a, b, t);
  }
  // The frame is level and faces where the first view heads. Both rotations are expressed in it,
  // their angles are mixed one by one, and the frame is put back in front.
  const Quaternion base = Quaternion::LookRotation(level, up);
  const Vector3 from = (base.Inverse() * a).EulerAngles();
  const Vector3 to = (base.Inverse() * b).EulerAngles();
  return base * Quaternion::Euler(LerpAngle(from.x, to.x, t), LerpAngle(from.y, to.y, t),
                                  LerpAngle(from.z, to.z, t));
}

Vector2 GetCameraRotationToTarget(Quaternion orient, Vector3 lookAtDir, Vector3 worldUp) {
  if (AlmostZero(lookAtDir)) return {};
  // Where the view heads, also when it looks straight up or down.
  const Vector3 heading = Cross(orient * Vector3::Right(), worldUp);
  const Vector3 level = ProjectOntoPlane(lookAtDir, worldUp);
  const float yaw = AlmostZero(level) ? 0 : SignedAngle(heading, level, worldUp);
  // Pitch is measured in the view after the yaw, so the yaw has to be found first. A target seen
  // at (0, 1, 1) gives atan2(-1, 1), a pitch of -45: upwards is negative.
  const Vector3 seen = ApplyCameraRotation(orient, {0, yaw}, worldUp).Inverse() * lookAtDir;
  return {std::atan2(-seen.y, seen.z) * engine::RadiansToDegrees, yaw};
}

Quaternion ApplyCameraRotation(Quaternion orient, Vector2 rot, Vector3 worldUp) {
  // Yaw on the left turns about the world's up axis, pitch on the right about the view's own side
  // axis. GetCameraRotationToTarget undoes exactly this order.
  return Quaternion::AngleAxis(rot.y, worldUp) * orient *
         Quaternion::AngleAxis(rot.x, Vector3::Right());
}

Vector3 Bezier3(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) {
  t = Clamp01(t);
  const float d = 1 - t;
  return d * d * d * p0 + 3 * d * d * t * p1 + 3 * d * t * t * p2 + t * t * t * p3;
}

// The derivative of Bezier3 by t, not normalized: 3 * (p1 - p0) at the start and 3 * (p3 - p2) at
// the end.
Vector3 BezierTangent3(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) {
  t = Clamp01(t);
  return (3 * p1 - 3 * p0) + (6 * p0 - 12 * p1 + 6 * p2) * t +
         (-3 * p0 + 9 * p1 - 9 * p2 + 3 * p3) * (t * t);
}

float Bezier1(float t, float p0, float p1, float p2, float p3) {
  const double u = Clamp01(t), d = 1 - u;
  return static_cast<float>(d * d * d * p0 + 3 * d * d * u * p1 + 3 * d * u * u * p2 +
                            u * u * u * p3);
}

float BezierTangent1(float t, float p0, float p1, float p2, float p3) {
  const double u = Clamp01(t), a = p0, b = p1, c = p2, d = p3;
  return static_cast<float>((3 * b - 3 * a) + (6 * a - 12 * b + 6 * c) * u +
                            (-3 * a + 9 * b - 9 * c + 3 * d) * u * u);
}

void ComputeSmoothControlPoints(const std::vector<Vector4>& knots, std::vector<Vector4>& ctrl1,
                                std::vector<Vector4>& ctrl2) {
  // Gives both outputs the size of the knots; their last entries stay copies of the last knot and
  // belong to no segment. The knots are read while the outputs are written, so they must not be
  // the same vector as either.
  ctrl1 = ctrl2 = knots;
  const size_t n = knots.empty() ? 0 : knots.size() - 1;
  if (n == 0) return;
  for (float Vector4::*part : {&Vector4::x, &Vector4::y, &Vector4::z, &Vector4::w}) {
    const auto k = [&](size_t i) { return knots[i].*part; };
    // A single segment becomes a straight line. The general case needs two rows, as its first and
    // last differ.
    if (n == 1) {
      ctrl1[0].*part = engine::Lerp(k(0), k(1), 0.33333f);
      ctrl2[0].*part = engine::Lerp(k(0), k(1), 0.66666f);
      continue;
    }
    // Bends on both sides of a knot are equal: each row ties a control point to its neighbours.
    std::vector<float> diagonal(n, 4), right(n);
    // The first and last rows differ because the curve has no bend at its open ends.
    diagonal[0] = 2;
    diagonal[n - 1] = 7;
    right[0] = k(0) + 2 * k(1);
    for (size_t i = 1; i < n - 1; ++i) right[i] = 4 * k(i) + 2 * k(i + 1);
    right[n - 1] = 8 * k(n - 1) + k(n);
    // Eliminates downwards, then solves upwards from the last row. For knots 0, 1, 2 the right
    // sides 2 and 10 become 2 and 8 and the last diagonal 6, so the first control points are 1/3
    // and 4/3.
    for (size_t i = 1; i < n; ++i) {
      const float factor = (i == n - 1 ? 2 : 1) / diagonal[i - 1];
      diagonal[i] -= factor;
      right[i] -= factor * right[i - 1];
    }
    ctrl1[n - 1].*part = right[n - 1] / diagonal[n - 1];
    // Tests before it decrements, so the unsigned index ends after 0.
    for (size_t i = n - 1; i-- > 0;) {
      ctrl1[i].*part = (right[i] - ctrl1[i + 1].*part) / diagonal[i];
    }
    // Mirrors the next control point at the knot between them, so that the direction carries on.
    // For knots 0, 1, 2 this gives 2 - 4/3 = 2/3.
    for (size_t i = 0; i < n - 1; ++i) ctrl2[i].*part = 2 * k(i + 1) - ctrl1[i + 1].*part;
    ctrl2[n - 1].*part = 0.5f * (k(n) + ctrl1[n - 1].*part);
  }
}

void ComputeSmoothControlPointsLooped(const std::vector<Vector4>& knots,
                                      std::vector<Vector4>& ctrl1, std::vector<Vector4>& ctrl2) {
  if (knots.size() < 2) return ComputeSmoothControlPoints(knots, ctrl1, ctrl2);
  // What lies further away than this hardly bends the curve.
  const auto margin = static_cast<std::ptrdiff_t>(std::min<size_t>(4, knots.size() - 1));
  // Puts the last knots in front and the first ones behind, so the open ends fall outside the
  // loop. Five knots with a margin of 4 become 13.
  std::vector<Vector4> extended(knots.end() - margin, knots.end());
  extended.insert(extended.end(), knots.begin(), knots.end());
  extended.insert(extended.end(), knots.begin(), knots.begin() + margin);
  ComputeSmoothControlPoints(extended, ctrl1, ctrl2);
  for (std::vector<Vector4>* points : {&ctrl1, &ctrl2}) {
    // Drops the pairs of the knots put in front, then cuts off those behind.
    points->erase(points->begin(), points->begin() + margin);
    points->resize(knots.size());
  }
}

}  // namespace media
