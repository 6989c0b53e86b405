/*
 * Builds meshes from simple shapes. Color, Faces, Move, Slot and Bone set a state that holds for
 * the shapes added after them. Most shapes pass their corners to Vertex, which places and colors
 * them, and the returned indices to Face, which adds a triangle to the current slot; round bodies
 * all go through Lathe. Build packs the slots into one index list and gives the vertices away, so
 * it comes last. SharedMesh runs a build function once per name and keeps the result in the
 * current RenderWorld.
 */
#include "engine/mesh_builder.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <typeinfo>

#include "engine/gfx/render_world.h"
#include "engine/log.h"

namespace engine {

MeshBuilder& MeshBuilder::Color(engine::Color color) {
  _colors = {color, color, color};
  return *this;
}

MeshBuilder& MeshBuilder::Faces(const FaceColors& colors) {
  _colors = colors;
  return *this;
}

MeshBuilder& MeshBuilder::Move(Vector3 position, Quaternion rotation, Vector3 scale) {
  // Replaces the earlier placement; two calls of Move do not add up.
  _place = Matrix4::Place(position, rotation, scale);
  // Normals take the inverse scale to stay at right angles to a stretched surface. With scale (2,
  // 1, 1) the slope normal (0.71, 0.71, 0) becomes (0.45, 0.89, 0) once normalised. A flattened
  // axis with scale 0 gives 0 here, not infinity.
  const auto inverse = [](float value) { return value == 0 ? 0 : 1 / value; };
  _normalPlace =
      Matrix4::Place({}, rotation, {inverse(scale.x), inverse(scale.y), inverse(scale.z)});
  // An odd number of negative factors turns the shape inside out; Face makes up for it.
  _mirrored = scale.x * scale.y * scale.z < 0;
  return *this;
}

MeshBuilder& MeshBuilder::Slot(int materialSlot) {
  _slot = static_cast<size_t>(std::max(0, materialSlot));
  // Slots that are skipped stay empty but exist, and Build gives them a part each, so part numbers
  // match slot numbers.
  if (_slot >= _slots.size()) _slots.resize(_slot + 1);
  return *this;
}

MeshBuilder& MeshBuilder::Bone(int bone) {
  // Limited to what the 8 bits of the vertex can hold.
  _bone = static_cast<uint8_t>(Clamp(bone, 0, 255));
  return *this;
}

MeshBuilder& MeshBuilder::Reserve(size_t triangles) {
  // Three vertices per triangle is the need of Triangle, which shares none. The indices are
  // reserved for the current slot, so Slot comes before this.
  _vertices.reserve(_vertices.size() + 3 * triangles);
  _slots[_slot].reserve(_slots[_slot].size() + 3 * triangles);
  return *this;
}

// Adds one vertex in the current state and returns its index. Position and normal are given in the
// shape's own space.
uint32_t MeshBuilder::Vertex(Vector3 position, Vector3 normal, Vector2 uv) {
  MeshVertex vertex;
  vertex.position = _place.Point(position);
  vertex.normal = _normalPlace.Direction(normal).Normalized();
  // Colours go by the body's own directions, so a leaning crate keeps its lid.
  vertex.color = normal.y > 0.7f ? _colors.top : normal.y < -0.7f ? _colors.bottom : _colors.side;
  vertex.uv = uv;
  vertex.bone = vertex.secondBone = _bone;
  _vertices.push_back(vertex);
  return static_cast<uint32_t>(_vertices.size() - 1);
}

void MeshBuilder::Face(uint32_t a, uint32_t b, uint32_t c) {
  // Mirroring reverses the winding, and swapping two corners restores it. Code that calls Face
  // therefore winds its triangles as if nothing were mirrored.
  if (_mirrored) std::swap(b, c);
  _slots[_slot].insert(_slots[_slot].end(), {a, b, c});
}

MeshBuilder& MeshBuilder::Triangle(Vector3 a, Vector3 b, Vector3 c) {
  // The three corners get vertices of their own with the same normal, which gives flat shading.
  // The visible side is the one this cross product points to.
  const Vector3 normal = Cross(b - a, c - a).Normalized();
  const uint32_t first = Vertex(a, normal);
  Vertex(b, normal);
  Vertex(c, normal);
  Face(first, first + 1, first + 2);
  return *this;
}

MeshBuilder& MeshBuilder::Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d) {
  // The normal comes from the first three corners, so the fourth should lie in their plane. The
  // corners go round the edge; the cut runs from a to c.
  const Vector3 normal = Cross(b - a, c - a).Normalized();
  const uint32_t first = Vertex(a, normal, {0, 1});
  Vertex(b, normal, {0, 0});
  Vertex(c, normal, {1, 0});
  Vertex(d, normal, {1, 1});
  Face(first, first + 1, first + 2);
  Face(first, first + 2, first + 3);
  return *this;
}

// Each corner gives one vertex to each of its three sides. The strips between them are the bevels:
// their shading runs from one side's normal to the other's, which reads as a round edge.
MeshBuilder& MeshBuilder::Box(Vector3 center, Vector3 size, float bevel) {
  const Vector3 half = size / 2;
  // At most half the shortest side; more would make opposite bevels overlap.
  bevel = Clamp(bevel, 0.0f, std::min({half.x, half.y, half.z}));
  uint32_t corners[8][3];
  for (int corner = 0; corner < 8; ++corner) {
    // Bits 0, 1 and 2 of the corner number choose the side on x, y and z: corner 5 is at +x, -y,
    // +z.
    const float sign[3] = {corner & 1 ? 1.0f : -1.0f, corner & 2 ? 1.0f : -1.0f,
                           corner & 4 ? 1.0f : -1.0f};
    for (int axis = 0; axis < 3; ++axis) {
      // Pulled in on all axes, then pushed back out along its own. For size 2 and bevel 0.1,
      // corner 7 has its x vertex at (1, 0.9, 0.9).
      float at[3] = {sign[0] * (half.x - bevel), sign[1] * (half.y - bevel),
                     sign[2] * (half.z - bevel)};
      at[axis] += sign[axis] * bevel;
      float normal[3] = {0, 0, 0};
      normal[axis] = sign[axis];
      const Vector2 uv{axis == 0 ? (sign[2] + 1) / 2 : (sign[0] + 1) / 2,
                       axis == 1 ? (1 - sign[2]) / 2 : (1 - sign[1]) / 2};
      corners[corner][axis] =
          Vertex(center + Vector3{at[0], at[1], at[2]}, {normal[0], normal[1], normal[2]}, uv);
    }
  }
  // Turned so that it faces outwards.
  const auto face = [&](uint32_t a, uint32_t b, uint32_t c) {
    // Works on positions that are already placed, so mirroring is seen and corrected here. Going
    // through Face would swap the corners a second time.
    const Vector3 pa = _vertices[a].position, pb = _vertices[b].position,
                  pc = _vertices[c].position;
    const Vector3 middle = (pa + pb + pc) / 3 - _place.Point(center);
    const bool outwards = Dot(Cross(pb - pa, pc - pa), middle) > 0;
    auto& indices = _slots[_slot];
    outwards ? indices.insert(indices.end(), {a, b, c}) : indices.insert(indices.end(), {a, c, b});
  };
  const auto quad = [&](uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    face(a, b, c);
    face(a, c, d);
  };
  for (int axis = 0; axis < 3; ++axis) {
    // Bits of the corner number: w is the axis at hand, u and v are the other two. Adding u, then
    // v, then removing u walks round one side in order.
    const int u = 1 << ((axis + 1) % 3), v = 1 << ((axis + 2) % 3), w = 1 << axis;
    for (const int side : {0, w}) {
      quad(corners[side][axis], corners[side | u][axis], corners[side | u | v][axis],
           corners[side | v][axis]);
    }
    // Without a bevel the three vertices of a corner coincide, and the strips between them would
    // have no area.
    if (bevel <= 0) continue;
    // The four edges along this axis.
    const int first = (axis + 1) % 3, second = (axis + 2) % 3;
    for (const int edge : {0, u, v, u | v}) {
      // Joins the vertices of two neighbouring sides along the edge they share.
      quad(corners[edge][first], corners[edge | w][first], corners[edge | w][second],
           corners[edge][second]);
    }
  }
  if (bevel > 0) {
    // The small triangles that close the gap where three bevels meet.
    for (const auto& corner : corners) face(corner[0], corner[1], corner[2]);
  }
  return *this;
}

MeshBuilder& MeshBuilder::Lathe(Vector3 foot, std::span<const Ring> rings, int sides) {
  sides = std::max(3, sides);
  const auto first = static_cast<uint32_t>(_vertices.size());
  // One vertex more than sides: the first and last of a ring lie in the same place, but their u is
  // 0 and 1, so a texture does not run backwards over the seam.
  const auto around = static_cast<uint32_t>(sides + 1);
  for (const Ring& ring : rings) {
    for (int i = 0; i <= sides; ++i) {
      const float turn = 2 * Pi * static_cast<float>(i) / static_cast<float>(sides);
      // The ring's normal has its outward part in x and its upward part in y. Rings must run from
      // bottom to top for the faces to look outwards.
      const float x = std::cos(turn), z = std::sin(turn);
      Vertex(foot + Vector3{x * ring.radius, ring.height, z * ring.radius},
             Vector3{x * ring.normal.x, ring.normal.y, z * ring.normal.x}.Normalized(),
             {static_cast<float>(i) / static_cast<float>(sides), 0});
    }
  }
  // Written as ring + 1 because size() - 1 would wrap around for an empty list.
  for (uint32_t ring = 0; ring + 1 < rings.size(); ++ring) {
    for (uint32_t i = 0; i + 1 < around; ++i) {
      const uint32_t low = first + ring * around + i, high = low + around;
      // Each triangle has two corners on one ring. Where that ring is a single point the triangle
      // has no area and is left out.
      if (rings[ring].radius > 0) Face(low, high, low + 1);
      if (rings[ring + 1].radius > 0) Face(low + 1, high, high + 1);
    }
  }
  return *this;
}

MeshBuilder& MeshBuilder::Cylinder(Vector3 foot, float radius, float height, float bevel,
                                   int sides) {
  // A cone whose top is as wide as its foot, so that its wall normal points straight out.
  return Cone(foot, radius, radius, height, bevel, sides);
}

MeshBuilder& MeshBuilder::Cone(Vector3 foot, float radius, float topRadius, float height,
                               float bevel, int sides) {
  bevel = Clamp(bevel, 0.0f, std::min(radius, height / 2));
  const float topBevel = std::min(bevel, topRadius);
  // At right angles to the wall: radius 1 narrowing to 0 over height 1 gives (0.71, 0.71).
  const Vector2 out = Vector2{height, radius - topRadius}.Normalized();
  // The strip between the second and third ring is the bevel, shaded from down to outwards. With
  // bevel 0 the two rings coincide and leave a hard edge.
  std::vector<Ring> rings{{0, 0, {0, -1}}, {radius - bevel, 0, {0, -1}}, {radius, bevel, out}};
  // A sharp tip keeps the slope's shading.
  rings.push_back({topRadius, height - topBevel, out});
  if (topRadius > 0) {
    rings.push_back({topRadius - topBevel, height, {0, 1}});
    rings.push_back({0, height, {0, 1}});
  }
  return Lathe(foot, rings, sides);
}

MeshBuilder& MeshBuilder::Capsule(Vector3 from, Vector3 to, float radius, float endRadius,
                                  int sides) {
  // A negative end radius means the same radius at both ends.
  if (endRadius < 0) endRadius = radius;
  const float length = Distance(from, to);
  constexpr int Steps = 4;
  std::vector<Ring> rings;
  for (int i = 0; i <= Steps; ++i) {
    const float angle = Pi / 2 * (static_cast<float>(i) / Steps - 1);
    // The pole gets exactly 0, as the cosine of a rounded quarter turn is not quite 0 and Lathe
    // recognises a point by its radius.
    const Vector2 normal{i == 0 ? 0 : std::cos(angle), std::sin(angle)};
    rings.push_back({normal.x * radius, normal.y * radius, normal});
  }
  // The upper half begins with another ring at the equator; the strip between the two equators is
  // the wall.
  for (int i = 0; i <= Steps; ++i) {
    const float angle = Pi / 2 * static_cast<float>(i) / Steps;
    const Vector2 normal{i == Steps ? 0 : std::cos(angle), std::sin(angle)};
    rings.push_back({normal.x * endRadius, length + normal.y * endRadius, normal});
  }
  // The body is built upright from the origin, and the placement is changed for that time to turn
  // it from up to its real direction. Both matrices must be put back, or later shapes would follow
  // the capsule. As colors go by the upright shape, the top color is at the end towards the second
  // point.
  const Matrix4 place = _place, normalPlace = _normalPlace;
  // Equal points give no direction; the capsule then stays upright and becomes a ball.
  const Quaternion along = length > 0 ? Quaternion::FromTo(Vector3::Up(), to - from) : Quaternion();
  _place = place * Matrix4::Place(from, along, Vector3::One());
  _normalPlace = normalPlace * Matrix4::Place({}, along, Vector3::One());
  Lathe({}, rings, sides);
  _place = place;
  _normalPlace = normalPlace;
  return *this;
}

MeshBuilder& MeshBuilder::Sphere(Vector3 center, Vector3 radii, int sides) {
  const int steps = std::max(3, sides / 2);
  std::vector<Ring> rings;
  for (int i = 0; i <= steps; ++i) {
    const float angle = Pi * (static_cast<float>(i) / static_cast<float>(steps) - 0.5f);
    const Vector2 normal{i == 0 || i == steps ? 0 : std::cos(angle), std::sin(angle)};
    rings.push_back({normal.x, normal.y, normal});
  }
  const Matrix4 place = _place, normalPlace = _normalPlace;
  // A unit ball stretched to the radii, with the inverse for the normals. The radii must be above
  // 0: they divide here, and the mirror flag does not take their signs into account.
  _place = place * Matrix4::Place(center, {}, radii);
  _normalPlace = normalPlace * Matrix4::Place({}, {}, {1 / radii.x, 1 / radii.y, 1 / radii.z});
  Lathe({}, rings, sides);
  _place = place;
  _normalPlace = normalPlace;
  return *this;
}

namespace {

// The same for the same corner and seed, in -1..1.
float Noise(int corner, int seed) {
  // Unsigned arithmetic, so that overflow wraps in a defined way and the result is repeatable.
  auto bits = static_cast<uint32_t>(corner) * 2654435761u ^ static_cast<uint32_t>(seed) * 40503u;
  bits ^= bits >> 13, bits *= 1274126177u, bits ^= bits >> 16;
  // The low 16 bits run from 0 to 65535, which maps to -1 through 1.
  return static_cast<float>(bits & 0xffff) / 32767.5f - 1;
}

}  // namespace

MeshBuilder& MeshBuilder::Rock(Vector3 center, Vector3 radii, float roughness, int seed) {
  // A body of twenty triangles, each split into four.
  const float g = (1 + std::sqrt(5.0f)) / 2;
  std::vector<Vector3> corners{{-1, g, 0}, {1, g, 0}, {-1, -g, 0}, {1, -g, 0},
                               {0, -1, g}, {0, 1, g}, {0, -1, -g}, {0, 1, -g},
                               {g, 0, -1}, {g, 0, 1}, {-g, 0, -1}, {-g, 0, 1}};
  constexpr int Faces[20][3] = {{0, 11, 5}, {0, 5, 1},  {0, 1, 7},   {0, 7, 10}, {0, 10, 11},
                                {1, 5, 9},  {5, 11, 4}, {11, 10, 2}, {10, 7, 6}, {7, 1, 8},
                                {3, 9, 4},  {3, 4, 2},  {3, 2, 6},   {3, 6, 8},  {3, 8, 9},
                                {4, 9, 5},  {2, 4, 11}, {6, 2, 10},  {8, 6, 7},  {9, 8, 1}};
  // Two triangles that share an edge must share its middle as well. With a copy each, the two
  // would get different noise and the surface would tear open. The smaller index goes first, so
  // both directions of an edge find the same entry.
  std::map<std::pair<int, int>, int> middles;
  const auto middle = [&](int a, int b) {
    // The new index is the size before the push below, which is where the corner will be.
    const auto [found, added] =
        middles.try_emplace({std::min(a, b), std::max(a, b)}, static_cast<int>(corners.size()));
    if (added) corners.push_back((corners[a].Normalized() + corners[b].Normalized()) / 2);
    return found->second;
  };
  std::vector<std::array<int, 3>> faces;
  for (const auto& [a, b, c] : Faces) {
    const int ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
    // Three triangles at the corners and one in the middle: 20 become 80, on 12 + 30 = 42 corners.
    faces.insert(faces.end(), {{a, ab, ca}, {b, bc, ab}, {c, ca, bc}, {ab, bc, ca}});
  }
  for (size_t i = 0; i < corners.size(); ++i) {
    // With roughness 0.2 a corner lies between 0.8 and 1.2 of the radius. From 1 on, a corner
    // could reach the center or pass through it.
    const float out = 1 + roughness * Noise(static_cast<int>(i), seed);
    corners[i] = center + Scale(corners[i].Normalized() * out, radii);
  }
  for (const auto& [a, b, c] : faces) {
    const Vector3 normal = Cross(corners[b] - corners[a], corners[c] - corners[a]);
    // Tested before placing, so a mirrored placement is still left for Face to correct.
    const bool outwards = Dot(normal, corners[a] - center) > 0;
    Triangle(corners[a], corners[outwards ? b : c], corners[outwards ? c : b]);
  }
  return *this;
}

MeshBuilder& MeshBuilder::Plane(Vector3 center, Vector2 size) {
  const float x = size.x / 2, z = size.y / 2;
  // In this order the cross product in Quad points up, so the plane is seen from above.
  return Quad(center + Vector3{-x, 0, -z}, center + Vector3{-x, 0, z}, center + Vector3{x, 0, z},
              center + Vector3{x, 0, -z});
}

namespace {

float TurnOf(Vector2 a, Vector2 b, Vector2 c) {
  // Twice the signed area of the triangle, above 0 for a left turn: (0, 0), (1, 0), (0, 1) gives
  // 1.
  return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// Cuts one ear after the other. The outline runs counter-clockwise.
std::vector<std::array<uint32_t, 3>> Triangulate(const std::vector<Vector2>& outline) {
  std::vector<uint32_t> left(outline.size());
  for (uint32_t i = 0; i < left.size(); ++i) left[i] = i;
  std::vector<std::array<uint32_t, 3>> triangles;
  // Each round removes one corner, so the loop ends and n corners give n - 2 triangles.
  while (left.size() > 2) {
    size_t ear = left.size();
    for (size_t i = 0; i < left.size() && ear == left.size(); ++i) {
      const uint32_t a = left[(i + left.size() - 1) % left.size()], b = left[i],
                     c = left[(i + 1) % left.size()];
      // Corners that bend inwards or lie on a straight line are no ears.
      if (TurnOf(outline[a], outline[b], outline[c]) <= 0) continue;
      // An ear may hold no other remaining corner, not even on its edge, or cutting it would cover
      // ground outside the outline.
      const bool empty = std::none_of(left.begin(), left.end(), [&](uint32_t p) {
        return p != a && p != b && p != c && TurnOf(outline[a], outline[b], outline[p]) >= 0 &&
               TurnOf(outline[b], outline[c], outline[p]) >= 0 &&
               TurnOf(outline[c], outline[a], outline[p]) >= 0;
      });
      if (empty) ear = i;
    }
    // Only corners in one line are left, or the outline crosses itself.
    if (ear == left.size()) ear = 0;
    triangles.push_back(
        {left[(ear + left.size() - 1) % left.size()], left[ear], left[(ear + 1) % left.size()]});
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
  }
  return triangles;
}

}  // namespace

MeshBuilder& MeshBuilder::Extrude(std::span<const Vector2> given, float foot, float height,
                                  float bevel) {
  std::vector<Vector2> outline(given.begin(), given.end());
  const size_t count = outline.size();
  // Fewer than three corners enclose nothing, so nothing is added.
  if (count < 3) return *this;
  float area = 0;
  for (size_t i = 0; i < count; ++i) {
    // Sums to twice the signed area. A negative sum means clockwise, which Triangulate and the
    // outward normals below cannot use.
    area += TurnOf({}, outline[i], outline[(i + 1) % count]);
  }
  if (area < 0) std::reverse(outline.begin(), outline.end());
  bevel = Clamp(bevel, 0.0f, height / 2);

  // The lid is drawn in by the bevel, each corner along the middle of its two sides.
  std::vector<Vector2> lid(count);
  std::vector<Vector2> normals(count);  // of the side that begins at the corner
  for (size_t i = 0; i < count; ++i) {
    const Vector2 side = (outline[(i + 1) % count] - outline[i]).Normalized();
    // For a counter-clockwise outline this points outwards: the side (1, 0) gets (0, -1).
    normals[i] = {side.y, -side.x};
  }
  for (size_t i = 0; i < count; ++i) {
    const Vector2 before = normals[(i + count - 1) % count], after = normals[i];
    // Dividing by 1 plus the cosine draws both sides in by exactly the bevel. At a right angle
    // with bevel 0.1 the corner moves 0.1 along each normal. The minimum of 0.3 keeps very sharp
    // corners from shooting far inwards.
    const float spread = std::max(0.3f, 1 + Dot(before, after));
    lid[i] = outline[i] - (before + after) * (bevel / spread);
  }

  const float top = foot + height;
  const auto first = static_cast<uint32_t>(_vertices.size());
  // Lid and foot keep the order of the outline, so the indices from Triangulate fit both once
  // first or second is added.
  for (const Vector2 corner : lid) Vertex({corner.x, top, corner.y}, Vector3::Up(), corner);
  for (const Vector2 corner : outline) Vertex({corner.x, foot, corner.y}, -Vector3::Up(), corner);
  const auto second = first + static_cast<uint32_t>(count);
  for (const auto& [a, b, c] : Triangulate(outline)) {
    // The outline's y becomes z, which makes counter-clockwise triangles face down. The lid
    // therefore swaps two corners and the foot does not.
    Face(first + a, first + c, first + b);
    Face(second + a, second + b, second + c);
  }
  for (size_t i = 0; i < count; ++i) {
    const size_t next = (i + 1) % count;
    const Vector3 normal{normals[i].x, 0, normals[i].y};
    const Vector2 a = outline[i], b = outline[next];
    // Walls have vertices of their own, since their normals differ from those of lid, foot and the
    // next wall.
    const uint32_t wall = Vertex({a.x, foot, a.y}, normal, {0, 1});
    Vertex({b.x, foot, b.y}, normal, {1, 1});
    Vertex({a.x, top - bevel, a.y}, normal, {0, 0});
    Vertex({b.x, top - bevel, b.y}, normal, {1, 0});
    Face(wall, wall + 2, wall + 1);
    Face(wall + 1, wall + 2, wall + 3);
    if (bevel <= 0) continue;
    const auto lidA = first + static_cast<uint32_t>(i), lidB = first + static_cast<uint32_t>(next);
    // The bevel joins the wall's vertices to the lid's, so its shading runs from sideways to up
    // and looks round.
    Face(wall + 2, lidA, wall + 3);
    Face(wall + 3, lidA, lidB);
  }
  return *this;
}

// Copies a finished mesh at the current placement. Its vertices keep their own colors and bones;
// those set in the builder do not apply.
MeshBuilder& MeshBuilder::Add(const Mesh& mesh) {
  const auto first = static_cast<uint32_t>(_vertices.size());
  for (MeshVertex vertex : mesh.Vertices()) {
    vertex.position = _place.Point(vertex.position);
    vertex.normal = _normalPlace.Direction(vertex.normal).Normalized();
    _vertices.push_back(vertex);
  }
  const size_t slot = _slot;
  for (size_t part = 0; part < mesh.SubMeshes().size(); ++part) {
    // Part 0 goes to the current slot and the others to the slots after it. Slot changes the
    // current one, which is why it is put back at the end.
    Slot(static_cast<int>(slot + part));
    const SubMesh& range = mesh.SubMeshes()[part];
    for (uint32_t i = 0; i + 2 < range.indexCount; i += 3) {
      const uint32_t* corner = &mesh.Indices()[range.firstIndex + i];
      // The mesh's indices count from its own first vertex, so they move up by the number of
      // vertices already here.
      Face(first + corner[0], first + corner[1], first + corner[2]);
    }
  }
  _slot = slot;
  return *this;
}

MeshBuilder& MeshBuilder::ShadeGround(float height, float darkness) {
  for (MeshVertex& vertex : _vertices) {
    // Uses placed heights and touches all vertices added so far, so it belongs after the shapes.
    // With darkness 0.4 the light is 0.6 at the ground, 0.9 at half height and 1 from height
    // upwards. A second call darkens again.
    const float open = Clamp01(vertex.position.y / std::max(0.001f, height));
    const float light = 1 - darkness * (1 - open) * (1 - open);
    vertex.color = vertex.color * engine::Color{light, light, light, 1};
  }
  return *this;
}

std::shared_ptr<Mesh> MeshBuilder::Build() {
  std::vector<uint32_t> indices;
  std::vector<SubMesh> parts;
  for (const std::vector<uint32_t>& slot : _slots) {
    parts.push_back({static_cast<uint32_t>(indices.size()), static_cast<uint32_t>(slot.size())});
    indices.insert(indices.end(), slot.begin(), slot.end());
  }
  // The vertices are moved out while the slots still hold their indices, so the builder is not to
  // be used afterwards.
  return std::make_shared<Mesh>(_name, std::move(_vertices), std::move(indices), std::move(parts));
}

std::shared_ptr<Mesh> SharedMesh(std::string_view name,
                                 const std::function<void(MeshBuilder&)>& build) {
  // The build function runs only if the name is new; later calls get the mesh that is already
  // there, so what it builds should depend on nothing but the name.
  auto& meshes = RenderWorld::Current().meshes;
  if (const auto found = meshes.find(name); found != meshes.end()) {
    // A copied function that kept the name.
    const std::type_info*& builder = found->second.builder;
    if (builder && *builder != build.target_type()) {
      builder = nullptr;
      LogError(
          Format("[SharedMesh] Two different meshes are named \"{0}\"; only one is shown", name));
    }
    return found->second.mesh;
  }
  MeshBuilder builder{std::string(name)};
  build(builder);
  std::shared_ptr<Mesh> mesh = builder.Build();
  meshes.emplace(name, RenderWorld::Shared{mesh, &build.target_type()});
  return mesh;
}

}  // namespace engine
