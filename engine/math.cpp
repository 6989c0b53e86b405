/*
 * Holds the longer parts of the vector, rotation, matrix and shape types. Rotations are unit
 * quaternions: Euler, LookRotation and FromTo build them, Slerp and RotateTowards go between them,
 * and Matrix4::Place turns them into matrices. In products of quaternions and of matrices the
 * right-hand factor acts first. Lengths near zero are tested before dividing, so that a vanishing
 * vector gives zero or the identity and not NaN.
 */
#include "engine/math.h"

#include <fmt/format.h>
#include <glm/glm.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <limits>

namespace engine {

bool Approximately(float a, float b) {
  // The tolerance grows with the larger value: near 1000 it is about 0.001. The tiny floor makes 0
  // equal to 0, which the strict comparison below would otherwise deny.
  const float tolerance = std::max(1e-6f * std::max(std::abs(a), std::abs(b)),
                                   std::numeric_limits<float>::denorm_min() * 8);
  return std::abs(b - a) < tolerance;
}

int32_t ToInt32(double value) {
  // The cast drops the fraction, so -2147483648.5 still fits and the lower bound lies one below
  // the smallest integer. NaN fails both comparisons and takes the other branch, where a cast
  // would be undefined.
  return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int32_t>(value)
                                                       : std::numeric_limits<int32_t>::min();
}

int64_t ToInt64(double value) {
  // The lower bound is included here, since doubles of this size are too coarse to hold a fraction
  // below it.
  return value >= -9223372036854775808.0 && value < 9223372036854775808.0
             ? static_cast<int64_t>(value)
             : std::numeric_limits<int64_t>::min();
}

Vector2 Vector2::Normalized() const {
  const float length = Magnitude();
  return length > 1e-5f ? *this / length : Vector2{};
}
std::string Vector2::ToString() const {
  return fmt::format("({:.2f}, {:.2f})", x, y);
}

Vector3 Vector3::Normalized() const {
  const float length = Magnitude();
  return length > 1e-5f ? *this / length : Vector3{};
}
std::string Vector3::ToString() const {
  return fmt::format("({:.2f}, {:.2f}, {:.2f})", x, y, z);
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float maxDistance) {
  const Vector3 way = to - from;
  const float length = way.Magnitude();
  // A step that reaches the target returns it exactly, without rounding. The test for zero length
  // matters when maxDistance is negative, as the division would then give NaN.
  return length <= maxDistance || length == 0 ? to : from + way / length * maxDistance;
}

float Angle(Vector3 a, Vector3 b) {
  const float lengths = std::sqrt(a.SqrMagnitude() * b.SqrMagnitude());
  if (lengths < 1e-15f) return 0;
  // Rounding can push the cosine of parallel vectors slightly past 1, for which acos gives NaN.
  return std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
}

Quaternion Quaternion::Euler(float x, float y, float z) {
  return AngleAxis(y, {0, 1, 0}) * AngleAxis(x, {1, 0, 0}) * AngleAxis(z, {0, 0, 1});
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
  // The axis may have any length but zero. A turn of 90 about y takes forward (0, 0, 1) to right
  // (1, 0, 0).
  const Vector3 unit = axis.Normalized();
  const float half = degrees * DegreesToRadians / 2;
  const float sine = std::sin(half);
  return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  const Vector3 z = forward.Normalized();
  if (z == Vector3{}) return {};
  Vector3 x = Cross(up, z).Normalized();
  // Up and forward lie in one line, so another up is needed. Looking straight up it is (0, 0, -1),
  // straight down (0, 0, 1); both give x = (1, 0, 0), so right stays right.
  if (x == Vector3{})
    x = Cross(std::abs(z.y) > 0.9f ? Vector3{0, 0, -z.y} : Vector3::Up(), z).Normalized();
  const Vector3 y = Cross(z, x);
  const float trace = x.x + y.y + z.z;
  // x, y and z are now the columns of a rotation matrix. Each branch takes the root for a
  // component that is large enough, because s is four times that component and divides the others.
  // Forward (1, 0, 0) has trace 1, s = 2.83 and gives (0, 0.707, 0, 0.707), a yaw of 90.
  if (trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
  }
  if (x.x > y.y && x.x > z.z) {
    const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
    return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  }
  // Facing backwards, (0, 0, -1), ends here: the trace is -1, s is 4 and the result (0, 1, 0, 0),
  // half a turn about y.
  if (y.y > z.z) {
    const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
    return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
  }
  const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
  return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to) {
  const Vector3 a = from.Normalized(), b = to.Normalized();
  const float cosine = Dot(a, b);
  // For opposite directions the cross product vanishes, and any axis at right angles will do. The
  // second try is for a direction along x itself.
  if (cosine < -0.99999f) {
    Vector3 axis = Cross({1, 0, 0}, a);
    if (axis.SqrMagnitude() < 1e-6f) axis = Cross({0, 1, 0}, a);
    return AngleAxis(180, axis);
  }
  const Vector3 axis = Cross(a, b);
  // Adding 1 to the cosine before normalising halves the angle, as a quaternion needs. No
  // trigonometry is called for.
  return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Vector3 Quaternion::EulerAngles() const {
  const float sine = Clamp(2 * (w * x - y * z), -1.0f, 1.0f);
  float pitch, yaw, roll;
  // Looking straight up or down, yaw and roll turn about the same line. The whole turn is given to
  // yaw and roll is set to 0. Otherwise this undoes Euler.
  if (std::abs(sine) > 0.99999f) {
    pitch = std::copysign(Pi / 2, sine);
    yaw = 2 * std::atan2(y, w);
    roll = 0;
  } else {
    pitch = std::asin(sine);
    yaw = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
    roll = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
  }
  const auto positive = [](float radians) {
    const float degrees = radians * RadiansToDegrees;
    return degrees < 0 ? degrees + 360 : degrees;
  };
  return {positive(pitch), positive(yaw), positive(roll)};
}

Quaternion Quaternion::Normalized() const {
  const float length = std::sqrt(x * x + y * y + z * z + w * w);
  return length > 1e-10f ? Quaternion{x / length, y / length, z / length, w / length}
                         : Quaternion{};
}

std::string Quaternion::ToString() const {
  return fmt::format("({:.5f}, {:.5f}, {:.5f}, {:.5f})", x, y, z, w);
}

Quaternion operator*(Quaternion a, Quaternion b) {
  return {
      a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
      a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(Quaternion q, Vector3 v) {
  // Gives the same as q * v * inverse(q) with two cross products. It holds for unit quaternions
  // only.
  const Vector3 axis{q.x, q.y, q.z};
  const Vector3 t = Cross(axis, v) * 2;
  return v + t * q.w + Cross(axis, t);
}

Quaternion Blend(Quaternion a, Quaternion b, float t) {
  t = Clamp01(t);
  // A quaternion and its negative are the same rotation. Flipping b when the dot product is
  // negative takes the shorter way.
  const float side = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1.0f : 1.0f;
  const auto mix = [&](float from, float to) { return from * (1 - t) + to * side * t; };
  return Quaternion{mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w)}.Normalized();
}

Quaternion Slerp(Quaternion a, Quaternion b, float t) {
  t = Clamp01(t);
  float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  const float side = cosine < 0 ? -1.0f : 1.0f;
  cosine *= side;
  // Almost equal rotations would divide by a sine near zero; over so small an angle the linear mix
  // hardly differs.
  if (cosine > 0.9995f) return Blend(a, b, t);
  const float angle = std::acos(cosine);
  const float from = std::sin((1 - t) * angle) / std::sin(angle);
  const float to = std::sin(t * angle) / std::sin(angle) * side;
  return {a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to,
          a.w * from + b.w * to};
}

float Angle(Quaternion a, Quaternion b) {
  const float cosine = std::min(std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w), 1.0f);
  // Quaternions hold half the angle, hence the 2. Rotations less than about 0.16 degrees apart
  // count as equal, and RotateTowards then returns its target.
  return cosine > 0.999999f ? 0 : std::acos(cosine) * 2 * RadiansToDegrees;
}

Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees) {
  const float angle = Angle(from, to);
  // Slerp clamps the fraction, so the target is not overshot: 30 of 90 degrees gives a third of
  // the way, 120 of 90 gives the target.
  return angle == 0 ? to : Slerp(from, to, maxDegrees / angle);
}

Matrix4 Matrix4::Place(Vector3 p, Quaternion rotation, Vector3 scale) {
  // Scales first, then turns, then moves: the columns are the scaled and turned axes, followed by
  // the position.
  const Vector3 x = rotation * Vector3{scale.x, 0, 0};
  const Vector3 y = rotation * Vector3{0, scale.y, 0};
  const Vector3 z = rotation * Vector3{0, 0, scale.z};
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.x, p.y, p.z, 1}};
}

Vector3 Matrix4::Point(Vector3 p) const {
  return Direction(p) + Vector3{m[12], m[13], m[14]};
}

Vector3 Matrix4::Direction(Vector3 d) const {
  return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
          m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
  Matrix4 product;
  for (int column = 0; column < 4; ++column) {
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int i = 0; i < 4; ++i) sum += a.m[i * 4 + row] * b.m[column * 4 + i];
      product.m[column * 4 + row] = sum;
    }
  }
  return product;
}

Vector4 operator*(const Matrix4& a, Vector4 v) {
  const auto row = [&](int i) {
    return a.m[i] * v.x + a.m[i + 4] * v.y + a.m[i + 8] * v.z + a.m[i + 12] * v.w;
  };
  return {row(0), row(1), row(2), row(3)};
}

Matrix4 Matrix4::Inverse() const {
  // glm also stores matrices column by column, so the numbers are copied without transposing.
  const glm::mat4 inverse = glm::inverse(glm::make_mat4(m));
  Matrix4 result;
  std::copy_n(glm::value_ptr(inverse), 16, result.m);
  return result;
}

std::string Color::ToString() const {
  return fmt::format("RGBA({:.3f}, {:.3f}, {:.3f}, {:.3f})", r, g, b, a);
}

Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

Bounds Bounds::FromMinMax(Vector3 min, Vector3 max) {
  return {(min + max) * 0.5f, (max - min) * 0.5f};
}

bool Bounds::Contains(Vector3 point) const {
  const Vector3 d = point - center;
  return std::abs(d.x) <= extents.x && std::abs(d.y) <= extents.y && std::abs(d.z) <= extents.z;
}

void Bounds::Encapsulate(Vector3 p) {
  // Both corners are taken before the assignment, since they derive from the center and extents it
  // replaces.
  const Vector3 min = Min(), max = Max();
  *this = FromMinMax({std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)},
                     {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)});
}

void Bounds::Encapsulate(const Bounds& other) {
  // Two opposite corners are enough for a box along the axes.
  Encapsulate(other.Min());
  Encapsulate(other.Max());
}

std::string Bounds::ToString() const {
  return fmt::format("Center: {}, Extents: {}", center.ToString(), extents.ToString());
}

std::string Rect::ToString() const {
  return fmt::format("(x:{:.2f}, y:{:.2f}, width:{:.2f}, height:{:.2f})", x, y, width, height);
}

std::string Plane::ToString() const {
  return fmt::format("(normal:{}, distance:{:.2f})", normal.ToString(), distance);
}

std::string Ray::ToString() const {
  return fmt::format("Origin: {}, Direction: {}", origin.ToString(), direction.ToString());
}

bool Ray::Intersect(const Plane& plane, float& distance) const {
  const float towards = Dot(direction, plane.normal);
  distance = 0;
  if (std::abs(towards) < 1e-6f) return false;
  // Measured in lengths of the direction. From (0, 5, 0) along (0, -1, 0) to the plane y = 0,
  // towards is -1 and the distance 5. For a plane behind the origin the result is false, but
  // distance keeps its negative value.
  distance = -plane.DistanceTo(origin) / towards;
  return distance > 0;
}

}  // namespace engine
