/*
 * Turns a level's options into one drawn mesh and one walkable box. Configure reads and checks the
 * options, then adds a coloured lawn grid, the worn paths and scattered tufts to a single builder,
 * in that order. Paths are smoothed into curves first and then drawn as strips at small heights
 * above the lawn. DepthInPath and IsBare keep tufts off the paths and the bare areas. What is
 * walkable comes from an area of its own in the options, not from the drawn shapes.
 */
#include "content/level/ground.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "content/palette.h"
#include "content/shadowless_material.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/render.h"

namespace content {

using engine::Color;
using engine::MeshVertex;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

// Wide soft patches, so that the grass is no flat sheet of one colour.
Color GrassAt(float x, float z) {
  // Two sines, each bent by the other axis, sum to -2..2, so the mix goes at most 0.48 towards
  // LeafLight or 0.60 towards GrassDark. The colour depends on the place alone, so a tuft starts
  // from the colour of the lawn under it.
  const float waves = std::sin(x * 0.55f + 1.3f * std::sin(z * 0.37f)) +
                      std::sin(z * 0.61f + 1.7f * std::sin(x * 0.29f + 2));
  return waves > 0 ? Lerp(Grass, LeafLight, waves * 0.24f) : Lerp(Grass, GrassDark, -waves * 0.30f);
}

float DistanceToLine(Vector2 point, Vector2 from, Vector2 to) {
  const Vector2 along = to - from, way = point - from;
  const float length = along.x * along.x + along.y * along.y;
  // "length" is squared here, which saves a root. Clamping keeps the nearest point on the segment:
  // from (0, 0) to (4, 0), the point (6, 0) gives 24 / 16, clamped to 1, and so a distance of 2.
  // When both ends coincide, t is 0 and the distance to that point remains.
  const float t = length > 0 ? engine::Clamp01((way.x * along.x + way.y * along.y) / length) : 0;
  return (way - along * t).Magnitude();
}

constexpr int BladesOfTuft = 4;

// A few blades that lean apart.
void AddTuft(engine::MeshBuilder& grass, Vector2 at, float turn, float size) {
  const Color color = GrassAt(at.x, at.y);
  for (int blade = 0; blade < BladesOfTuft; ++blade) {
    // 1.7 radians is a bit more than a quarter turn, so the four blades point to four different
    // sides.
    const float angle = turn + 1.7f * static_cast<float>(blade);
    const Vector3 out{std::cos(angle), 0, std::sin(angle)}, side{-out.z, 0, out.x};
    const Vector3 foot = Vector3{at.x, 0, at.y} + out * (0.03f * size);
    const Vector3 tip = foot + out * (0.09f * size) + Vector3{0, 0.20f * size, 0};
    grass.Color(Lerp(color, blade % 2 ? GrassDark : LeafLight, 0.55f));
    // The same triangle in both windings, so that the blade has a face to either side.
    grass.Triangle(foot - side * (0.035f * size), tip, foot + side * (0.035f * size));
    grass.Triangle(foot + side * (0.035f * size), tip, foot - side * (0.035f * size));
  }
}

// AddStrip divides indices by this to get back to units along the curve, so both must use the same
// number.
constexpr int PointsPerUnit = 5;

// Rounded corners: points on the curve through the given ones.
std::vector<Vector2> Smooth(const std::vector<Vector2>& points) {
  std::vector<Vector2> curve;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    const Vector2 from = points[i], to = points[i + 1];
    // A Catmull-Rom curve needs a neighbour on both sides; at the ends the end point stands in for
    // the missing one.
    const Vector2 before = i > 0 ? points[i - 1] : from;
    const Vector2 after = i + 2 < points.size() ? points[i + 2] : to;
    // A segment of 2 units gets 10 steps; one shorter than 0.2 still gets one.
    const int steps = std::max(1, static_cast<int>((to - from).Magnitude() * PointsPerUnit));
    // Stops short of t = 1, because the next segment starts with that same point. The very last
    // point is added after the loop.
    for (int step = 0; step < steps; ++step) {
      const float t = static_cast<float>(step) / static_cast<float>(steps), t2 = t * t, t3 = t2 * t;
      curve.push_back((from * 2 + (to - before) * t +
                       (before * 2 - from * 5 + to * 4 - after) * t2 +
                       (from * 3 - before - to * 3 + after) * t3) *
                      0.5f);
    }
  }
  if (!points.empty()) curve.push_back(points.back());
  return curve;
}

// A strip along the curve, with round ends. Feet keep no straight edge.
void AddStrip(engine::MeshBuilder& ground, const std::vector<Vector2>& curve, float width,
              float height) {
  if (curve.empty()) return;
  const auto point = [&](Vector2 at) { return Vector3{at.x, height, at.y}; };
  Vector2 lastLeft, lastRight;
  for (size_t i = 0; i < curve.size(); ++i) {
    const Vector2 way = (curve[std::min(i + 1, curve.size() - 1)] - curve[i > 0 ? i - 1 : 0]);
    // Coinciding neighbours give no direction; the lower bound avoids a division by zero there.
    const Vector2 across = Vector2{-way.y, way.x} * (1 / std::max(way.Magnitude(), 0.001f));
    const float along = static_cast<float>(i) / PointsPerUnit;
    // Runs out towards the ends, which are round.
    const float toEnd = static_cast<float>(std::min(i, curve.size() - 1 - i)) / PointsPerUnit;
    // The wobble grows from 0 at an end to its full 0.09 five points further in, so the strip
    // meets the round ends at exactly their width.
    const float worn = 0.09f * std::min(1.0f, toEnd);
    const Vector2 left = curve[i] + across * (width / 2 + worn * std::sin(along * 2.6f));
    const Vector2 right = curve[i] - across * (width / 2 + worn * std::sin(along * 3.4f + 2));
    if (i > 0) ground.Quad(point(lastLeft), point(left), point(right), point(lastRight));
    lastLeft = left, lastRight = right;
  }
  constexpr int Corners = 24;
  for (const Vector2 end : {curve.front(), curve.back()}) {
    const auto rim = [&](int corner) {
      const float turn = 2 * engine::Pi * static_cast<float>(corner) / Corners;
      return point(end + Vector2{std::cos(turn), std::sin(turn)} * (width / 2));
    };
    // The rim runs backwards to give these triangles the same winding as the lawn's, facing up.
    for (int i = 0; i < Corners; ++i) ground.Triangle(point(end), rim(i + 1), rim(i));
  }
}

}  // namespace

float GroundBuilder::DepthInPath(Vector2 at) const {
  // Stays this low when there are no paths, so that grass may grow everywhere.
  float depth = -100;
  for (const Path& path : _paths) {
    for (size_t i = 1; i < path.points.size(); ++i) {
      // Measures to the straight lines between the given points, not to the smoothed curve. With a
      // width of 1.6, a distance of 0.5 gives 0.3 and a distance of 1.2 gives -0.4.
      const float distance = DistanceToLine(at, path.points[i - 1], path.points[i]);
      depth = std::max(depth, path.width / 2 - distance);
    }
  }
  return depth;
}

bool GroundBuilder::IsBare(Vector2 at) const {
  return std::ranges::any_of(_bare, [&](const Area& area) { return area.Contains(at); });
}

void GroundBuilder::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  // Must come before the grid and the tufts, whose numbers grow with the size.
  ExpectNear(_size);
  if (_size.x <= 0 || _size.y <= 0) throw engine::JsonException("must be above 0", "size");
  _walkable.ExpectNear();
  for (const Path& path : _paths) std::ranges::for_each(path.points, ExpectNear);

  constexpr float Cell = 1.5f;
  const int columns = static_cast<int>(_size.x / Cell), rows = static_cast<int>(_size.y / Cell);
  std::vector<MeshVertex> corners;
  std::vector<uint32_t> indices;
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      const Vector2 at{static_cast<float>(column) * Cell - _size.x / 2,
                       static_cast<float>(row) * Cell - _size.y / 2};
      corners.push_back({{at.x, 0, at.y}, Vector3::Up(), GrassAt(at.x, at.y), {}});
      // The last column and row have corners but start no cell.
      if (column == columns || row == rows) continue;
      // Corners are stored row by row, columns + 1 in each: with 40 columns, row 1 starts at
      // corner 41.
      const auto first = static_cast<uint32_t>(row * (columns + 1) + column);
      const uint32_t above = first + static_cast<uint32_t>(columns) + 1;
      indices.insert(indices.end(), {first, above, above + 1, first, above + 1, first + 1});
    }
  }
  engine::MeshBuilder ground("Ground");
  ground.Add(engine::Mesh("Lawn", std::move(corners), std::move(indices)));

  // All rims lie below all paths, so that crossings are open.
  ground.Color(Lerp(GrassDark, Earth, 0.45f));
  // 0.22 wider makes a rim of 0.11 on both sides. The wobble depends on the index along the curve,
  // so rim and path sway together.
  for (const Path& path : _paths) AddStrip(ground, Smooth(path.points), path.width + 0.22f, 0.01f);
  ground.Color(Lerp(Sand, Earth, 0.22f));
  for (const Path& path : _paths) AddStrip(ground, Smooth(path.points), path.width, 0.02f);

  // The same grass every time.
  std::minstd_rand random(7);
  const auto next = [&](float from, float to) {
    return from + (to - from) * static_cast<float>(random() % 10000) / 10000;
  };
  const int tufts = static_cast<int>(_size.x * _size.y * 0.22f);
  // Room for two triangles a blade; tufts that are skipped below leave some of it unused.
  ground.Reserve(static_cast<size_t>(tufts) * BladesOfTuft * 2);
  for (int i = 0; i < tufts; ++i) {
    // Place, turn and size are drawn before the test, so that moving a path doesn't shift the
    // tufts that come after a skipped one.
    const Vector2 at{next(-0.5f, 0.5f) * _size.x, next(-0.5f, 0.5f) * _size.y};
    const float turn = next(0, 6), size = next(0.7f, 1.4f);
    // 0.2 is how far the rim can reach beyond half the path's width: 0.11 and a wobble of 0.09.
    if (DepthInPath(at) < -0.2f && !IsBare(at)) AddTuft(ground, at, turn, size);
  }
  Owner().AddComponent<engine::MeshRenderer>(ground.Build(), ShadowlessMaterial());

  auto& walkable = Owner().AddComponent<engine::NavMeshSource>();
  // The box is 1 thick with its top at height 0, level with the lawn.
  walkable.center = _walkable.Center(0, 1);
  walkable.size = _walkable.Size(1);
}

}  // namespace content
