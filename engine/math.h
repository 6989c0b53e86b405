// Vectors, rotations and shapes. x is right, y up, z forward (a left-handed space); angles in the
// interfaces are degrees.
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

namespace engine {

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float DegreesToRadians = Pi / 180.0f;
inline constexpr float RadiansToDegrees = 180.0f / Pi;

inline float Clamp01(float value) {
  // NaN fails both comparisons and comes back unchanged.
  return value < 0 ? 0 : value > 1 ? 1 : value;
}
// Unlike std::clamp this is defined when low is above high; low wins.
template <class T>
constexpr T Clamp(T value, T low, T high) {
  return value < low ? low : value > high ? high : value;
}
inline float Lerp(float from, float to, float t) {
  return from + (to - from) * Clamp01(t);
}
inline float LerpUnclamped(float from, float to, float t) {
  // Goes on past the ends: from 10 to 20 with t = 1.5 gives 25.
  return from + (to - from) * t;
}
bool Approximately(float a, float b);
// Out of range and NaN give the smallest integer, as the game's formulas expect.
int32_t ToInt32(double value);
// The same rule for 64 bits.
int64_t ToInt64(double value);

// A plain pair of numbers, passed by value. The operators below take copies and change those, so
// the caller's vectors stay as they are.
struct Vector2 {
  float x = 0, y = 0;

  Vector2& operator+=(Vector2 v) {
    x += v.x;
    y += v.y;
    return *this;
  }
  Vector2& operator-=(Vector2 v) {
    x -= v.x;
    y -= v.y;
    return *this;
  }
  Vector2& operator*=(float f) {
    x *= f;
    y *= f;
    return *this;
  }
  // Nearly equal counts as equal.
  friend bool operator==(Vector2 a, Vector2 b) {
    const float dx = a.x - b.x, dy = a.y - b.y;
    // The squared distance is compared, so points closer than about 0.00001 are equal. Such
    // equality does not carry over from one pair to the next, which makes it unfit for hashing or
    // sorting.
    return dx * dx + dy * dy < 9.9999994e-11f;
  }
  // Enough for comparing lengths, and it saves the root.
  float SqrMagnitude() const { return x * x + y * y; }
  float Magnitude() const { return std::sqrt(SqrMagnitude()); }
  // Zero for a vector of (nearly) no length.
  Vector2 Normalized() const;
  std::string ToString() const;
};
inline Vector2 operator+(Vector2 a, Vector2 b) {
  return a += b;
}
inline Vector2 operator-(Vector2 a, Vector2 b) {
  return a -= b;
}
inline Vector2 operator-(Vector2 v) {
  return {-v.x, -v.y};
}
inline Vector2 operator*(Vector2 v, float f) {
  return v *= f;
}
inline Vector2 operator*(float f, Vector2 v) {
  return v *= f;
}
// Does not test for zero; Normalized checks the length before it divides.
inline Vector2 operator/(Vector2 v, float f) {
  return {v.x / f, v.y / f};
}
inline float Dot(Vector2 a, Vector2 b) {
  return a.x * b.x + a.y * b.y;
}
inline float Distance(Vector2 a, Vector2 b) {
  return (a - b).Magnitude();
}
// t is clamped to 0..1, so the result stays between a and b.
inline Vector2 Lerp(Vector2 a, Vector2 b, float t) {
  return a + (b - a) * Clamp01(t);
}

struct Vector3 {
  float x = 0, y = 0, z = 0;

  static constexpr Vector3 Zero() { return {}; }
  static constexpr Vector3 One() { return {1, 1, 1}; }
  static constexpr Vector3 Up() { return {0, 1, 0}; }
  static constexpr Vector3 Right() { return {1, 0, 0}; }
  static constexpr Vector3 Forward() { return {0, 0, 1}; }

  Vector3& operator+=(Vector3 v) {
    x += v.x;
    y += v.y;
    z += v.z;
    return *this;
  }
  Vector3& operator-=(Vector3 v) {
    x -= v.x;
    y -= v.y;
    z -= v.z;
    return *this;
  }
  Vector3& operator*=(float f) {
    x *= f;
    y *= f;
    z *= f;
    return *this;
  }
  friend bool operator==(Vector3 a, Vector3 b) {
    const float dx = a.x - b.x, dy = a.y - b.y, dz = a.z - b.z;
    // The same tolerance as for Vector2. LookRotation relies on it to recognise the zero vector
    // that Normalized returns.
    return dx * dx + dy * dy + dz * dz < 9.9999994e-11f;
  }
  float SqrMagnitude() const { return x * x + y * y + z * z; }
  float Magnitude() const { return std::sqrt(SqrMagnitude()); }
  Vector3 Normalized() const;
  std::string ToString() const;
};
inline Vector3 operator+(Vector3 a, Vector3 b) {
  return a += b;
}
inline Vector3 operator-(Vector3 a, Vector3 b) {
  return a -= b;
}
inline Vector3 operator-(Vector3 v) {
  return {-v.x, -v.y, -v.z};
}
inline Vector3 operator*(Vector3 v, float f) {
  return v *= f;
}
inline Vector3 operator*(float f, Vector3 v) {
  return v *= f;
}
inline Vector3 operator/(Vector3 v, float f) {
  return {v.x / f, v.y / f, v.z / f};
}
inline float Dot(Vector3 a, Vector3 b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Vector3 Cross(Vector3 a, Vector3 b) {
  // The order matters: up by forward gives right, and swapping the two gives the opposite
  // direction.
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
// Component by component.
inline Vector3 Scale(Vector3 a, Vector3 b) {
  return {a.x * b.x, a.y * b.y, a.z * b.z};
}
inline float Distance(Vector3 a, Vector3 b) {
  return (a - b).Magnitude();
}
inline Vector3 Lerp(Vector3 a, Vector3 b, float t) {
  return a + (b - a) * Clamp01(t);
}
// Here t is not clamped, so values outside 0..1 go beyond a or b.
inline Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) {
  return a + (b - a) * t;
}
// Moves by at most maxDistance and stops at the target.
Vector3 MoveTowards(Vector3 from, Vector3 to, float maxDistance);
// Unsigned, in degrees.
float Angle(Vector3 a, Vector3 b);

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  // Compares exactly, unlike Vector2 and Vector3.
  friend bool operator==(const Vector4&, const Vector4&) = default;
};

// A rotation, kept at unit length: Inverse and the product with a vector hold for no other. The
// default is no rotation.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static constexpr Quaternion Identity() { return {}; }
  // Degrees; turns about z, then x, then y, so yaw stays yaw under a pitched camera.
  static Quaternion Euler(float x, float y, float z);
  static Quaternion Euler(Vector3 degrees) { return Euler(degrees.x, degrees.y, degrees.z); }
  // The axis need not have unit length.
  static Quaternion AngleAxis(float degrees, Vector3 axis);
  // Identity for a zero direction: who wants to keep a rotation tests first.
  static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up());
  // The shortest turn that takes one direction to the other. If either has no length, the result
  // is the identity.
  static Quaternion FromTo(Vector3 from, Vector3 to);

  // Each in 0..360.
  Vector3 EulerAngles() const;
  // Negating the axis is the full inverse only at unit length; otherwise Normalized must come
  // first.
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const;
  std::string ToString() const;
  // Same rotation, nearly.
  friend bool operator==(Quaternion a, Quaternion b) {
    // The absolute value makes a quaternion equal to its negative, which is the same rotation.
    // Differences below about 0.16 degrees are ignored.
    return std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w) > 0.999999f;
  }
};
// The right-hand rotation acts first.
Quaternion operator*(Quaternion a, Quaternion b);
Vector3 operator*(Quaternion rotation, Vector3 v);
// Along the shorter arc; t is clamped to 0..1.
Quaternion Slerp(Quaternion a, Quaternion b, float t);
// Cheaper: normalised linear mix on the shorter side.
Quaternion Blend(Quaternion a, Quaternion b, float t);
float Angle(Quaternion a, Quaternion b);
Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees);

struct Matrix4 {
  // The element in a given row and column is m[column * 4 + row]; the position is in m[12] to
  // m[14].
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // column by column

  static Matrix4 Place(Vector3 position, Quaternion rotation, Vector3 scale);
  Vector3 Point(Vector3 point) const;
  // Leaves out the position, so it suits directions and offsets. Normals under uneven scale need a
  // matrix with the inverse scale.
  Vector3 Direction(Vector3 direction) const;
  Matrix4 Inverse() const;
};
Matrix4 operator*(const Matrix4& a, const Matrix4& b);
Vector4 operator*(const Matrix4& matrix, Vector4 v);

// White and opaque by default.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  friend bool operator==(const Color&, const Color&) = default;
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  std::string ToString() const;
};
Color Lerp(Color a, Color b, float t);
// Multiplies alpha too, so tinting with an alpha below 1 also makes the color more transparent.
inline Color operator*(Color a, Color b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

// A box along the axes. The default is the single point at the origin, and Encapsulate would keep
// that point inside; to enclose other points, begin with one of them.
struct Bounds {
  Vector3 center;
  Vector3 extents;  // half the size

  // min must not exceed max on any axis: negative extents would make Contains false for every
  // point.
  static Bounds FromMinMax(Vector3 min, Vector3 max);
  Vector3 Min() const { return center - extents; }
  Vector3 Max() const { return center + extents; }
  Vector3 Size() const { return extents * 2; }
  bool Contains(Vector3 point) const;
  void Encapsulate(Vector3 point);
  void Encapsulate(const Bounds& other);
  std::string ToString() const;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;  // x, y: the lower left corner

  float XMax() const { return x + width; }
  float YMax() const { return y + height; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  Vector2 Size() const { return {width, height}; }
  // The left and lower edges belong to the rectangle, the right and upper ones do not, so a point
  // on the edge between two neighbours is in one of them.
  bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
  friend bool operator==(const Rect&, const Rect&) = default;
  std::string ToString() const;
};

// Inside where Dot(normal, point) + distance >= 0.
struct Plane {
  Vector3 normal = Vector3::Up();
  // The height of the origin over the plane, not of the plane over the origin: a floor at y = 5
  // that faces up has distance -5.
  float distance = 0;

  // Positive on the side the normal points to. It is a true length only if the normal has unit
  // length.
  float DistanceTo(Vector3 point) const { return Dot(normal, point) + distance; }
  bool IsInside(Vector3 point) const { return DistanceTo(point) >= 0; }
  std::string ToString() const;
};

struct Ray {
  Vector3 origin;
  Vector3 direction = Vector3::Forward();

  // Takes the distance that Intersect gives and returns the point that was hit, also when the
  // direction is not of unit length.
  Vector3 At(float distance) const { return origin + direction * distance; }
  // False when parallel to the plane or when it lies behind.
  bool Intersect(const Plane& plane, float& distance) const;
  std::string ToString() const;
};

}  // namespace engine
