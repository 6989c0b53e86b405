/*
 * Builds bodies with MeshBuilder and judges them by two measures taken from the finished
 * triangles: the volume they enclose and whether their normals agree with their winding. A missing
 * or turned triangle changes the volume, and a wrong normal shows in the shading count, so no
 * vertex has to be listed. A last test checks how slots divide a mesh into parts.
 */
#include "engine/mesh_builder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// Of a closed mesh whose triangles all face outwards; holes and turned triangles spoil it.
float VolumeOf(const Mesh& mesh) {
  float volume = 0;
  const auto& corners = mesh.Vertices();
  for (size_t i = 0; i < mesh.Indices().size(); i += 3) {
    const uint32_t* at = &mesh.Indices()[i];
    // The signed volume of the tetrahedron between the triangle and the origin. Triangles facing
    // the origin count negative, so what lies outside the body cancels out and the body may stand
    // anywhere.
    volume +=
        Dot(corners[at[0]].position, Cross(corners[at[1]].position, corners[at[2]].position)) / 6;
  }
  return volume;
}

// Triangles that are shaded as if they faced the other way.
int WronglyShaded(const Mesh& mesh) {
  int wrong = 0;
  const auto& corners = mesh.Vertices();
  for (size_t i = 0; i < mesh.Indices().size(); i += 3) {
    const uint32_t* at = &mesh.Indices()[i];
    const Vector3 a = corners[at[0]].position;
    const Vector3 face = Cross(corners[at[1]].position - a, corners[at[2]].position - a);
    const Vector3 shade = corners[at[0]].normal + corners[at[1]].normal + corners[at[2]].normal;
    // The cross product follows the order of the corners, the sum of the normals follows the
    // shading; they must point to the same side. Triangles with almost no area have no usable
    // direction and are passed over.
    wrong += face.Magnitude() > 1e-6f && Dot(face, shade) <= 0;
  }
  return wrong;
}

TEST(MeshBuilder, BodiesAreClosedAndFaceOutwards) {
  // A square of 4 with a notch of 1, so an area of 3, and 6 when extruded by 2. The second list
  // has the same corners in reverse, since the order may not decide which way the sides face.
  const Vector2 notched[] = {{0, 0}, {2, 0}, {2, 2}, {1, 1}, {0, 2}};
  const Vector2 otherWay[] = {{0, 2}, {1, 1}, {2, 2}, {2, 0}, {0, 0}};
  const struct {
    const char* name;
    std::function<void(MeshBuilder&)> add;
    float volume;
    // Leaves room for bevels and for circles made of straight pieces: with 64 sides a circle of
    // radius 1 has an area of about 3.137 instead of 3.142.
    float tolerance;
  } cases[] = {
      {"box",
       [](MeshBuilder& b) {
         b.Box({1, 2, 3}, {1, 2, 3}, 0);
       },
       6, 0.001f},
      {"bevelled box",
       [](MeshBuilder& b) {
         b.Box({1, 2, 3}, {1, 2, 3}, 0.05f);
       },
       6, 0.05f},
      {"cylinder",
       [](MeshBuilder& b) {
         b.Cylinder({1, 0, 0}, 1, 2, 0.02f, 64);
       },
       2 * Pi, 0.05f},
      {"cone", [](MeshBuilder& b) { b.Cone({}, 1, 0, 3, 0, 64); }, Pi, 0.02f},
      {"sphere",
       [](MeshBuilder& b) {
         b.Sphere({1, 1, 1}, {1, 2, 1}, 64);
       },
       8 * Pi / 3, 0.1f},
      {"capsule",
       [](MeshBuilder& b) {
         // The two points are the middles of the round ends: a cylinder of Pi * 0.25 * 2 and a
         // ball of Pi / 6 make 2.094.
         b.Capsule({}, {2, 0, 0}, 0.5f, -1, 64);
       },
       2.094f, 0.05f},
      {"rock",
       [](MeshBuilder& b) {
         b.Rock({0, 3, 0}, {1, 1, 1}, 0, 7);
       },
       3.66f, 0.1f},
      {"extruded", [&](MeshBuilder& b) { b.Extrude(notched, 1, 2, 0.01f); }, 6, 0.1f},
      {"extruded, other way", [&](MeshBuilder& b) { b.Extrude(otherWay, 1, 2, 0); }, 6, 0.001f},
      {"mirrored",
       [](MeshBuilder& b) {
         // A mirroring scale reverses the winding of triangles. Unless the builder turns them
         // back, the volume comes out negative.
         b.Move({}, {}, {-1, 1, 1}).Cylinder({}, 1, 1, 0, 64).Box({5, 0, 0}, {1, 1, 1});
       },
       Pi + 1, 0.05f},
  };
  for (const auto& body : cases) {
    MeshBuilder builder;
    body.add(builder);
    const auto mesh = builder.Build();
    EXPECT_NEAR(VolumeOf(*mesh), body.volume, body.tolerance) << body.name;
    EXPECT_EQ(WronglyShaded(*mesh), 0) << body.name;
  }
}

TEST(MeshBuilder, SlotsBecomePartsOfTheirOwn) {
  MeshBuilder builder;
  builder.Box({}, {1, 1, 1}, 0).Slot(1).Plane({}, {1, 1});
  const auto mesh = builder.Build();
  ASSERT_EQ(mesh->SubMeshes().size(), 2u);
  // Six sides of two triangles make 36 indices, the plane's two triangles make 6.
  EXPECT_EQ(mesh->SubMeshes()[0].indexCount, 36u);
  EXPECT_EQ(mesh->SubMeshes()[1].indexCount, 6u);
}

}  // namespace
}  // namespace engine
