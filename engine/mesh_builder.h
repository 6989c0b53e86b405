// Builds low-poly meshes from simple bodies. Edges are bevelled and shaded softly, which is what
// makes such shapes look good.
//
//   MeshBuilder().Color(wood).Box({0, 0.5f, 0}, {1, 1, 1}).Color(iron).Cylinder(...).Build()
//
// Color, Move, Slot and Bone hold for the shapes that follow. The ground is y = 0; bodies that
// stand are placed by the centre of their foot.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"
#include "engine/render.h"

namespace engine {

class MeshBuilder {
 public:
  // Of a body's faces, for Faces.
  struct FaceColors {
    engine::Color top, side, bottom;
  };
  // One ring of a turned body; the normal (across, up) shades it.
  struct Ring {
    float radius, height;
    Vector2 normal;
  };

  explicit MeshBuilder(std::string name = "") : _name(std::move(name)) {}

  // Room for so many more triangles of their own. What becomes large is built faster with it.
  MeshBuilder& Reserve(size_t triangles);

  MeshBuilder& Color(engine::Color color);
  // By the direction in which they face.
  MeshBuilder& Faces(const FaceColors& colors);
  // Where the following shapes stand, in place of the last Move.
  MeshBuilder& Move(Vector3 position, Quaternion rotation = {}, Vector3 scale = {1, 1, 1});
  MeshBuilder& Slot(int materialSlot);
  MeshBuilder& Bone(int bone);

  MeshBuilder& Box(Vector3 center, Vector3 size, float bevel = 0.04f);
  MeshBuilder& Cylinder(Vector3 foot, float radius, float height, float bevel = 0.04f,
                        int sides = 16);
  // Radii at foot and top; the top may be 0.
  MeshBuilder& Cone(Vector3 foot, float radius, float topRadius, float height, float bevel = 0.04f,
                    int sides = 16);
  // Between the centres of its round ends; it may be thinner at one.
  MeshBuilder& Capsule(Vector3 from, Vector3 to, float radius, float endRadius = -1,
                       int sides = 12);
  MeshBuilder& Sphere(Vector3 center, Vector3 radii, int sides = 14);
  // With flat facets: stones, leaves, clouds. The same seed gives the same shape.
  MeshBuilder& Rock(Vector3 center, Vector3 radii, float roughness = 0.2f, int seed = 1);
  // Flat, facing up.
  MeshBuilder& Plane(Vector3 center, Vector2 size);
  // An outline seen from above, counted either way round, standing up to its height. The outline
  // may have notches but must not cross itself.
  MeshBuilder& Extrude(std::span<const Vector2> outline, float foot, float height,
                       float bevel = 0.04f);
  // Rings from bottom to top, turned around the y axis at this foot.
  MeshBuilder& Lathe(Vector3 foot, std::span<const Ring> rings, int sides = 16);
  // Anything else; three corners, clockwise as seen.
  MeshBuilder& Triangle(Vector3 a, Vector3 b, Vector3 c);
  MeshBuilder& Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d);
  // All of another mesh, in its own colours.
  MeshBuilder& Add(const Mesh& mesh);

  // Darkens everything so far towards the ground, as if light reached it less: a cheap and very
  // effective touch for what stands on a floor.
  MeshBuilder& ShadeGround(float height = 0.6f, float darkness = 0.35f);

  std::shared_ptr<Mesh> Build();

 private:
  uint32_t Vertex(Vector3 position, Vector3 normal, Vector2 uv = {});
  void Face(uint32_t a, uint32_t b, uint32_t c);

  std::string _name;
  std::vector<MeshVertex> _vertices;
  std::vector<std::vector<uint32_t>> _slots{{}};
  Matrix4 _place;
  Matrix4 _normalPlace;
  bool _mirrored = false;
  FaceColors _colors;
  size_t _slot = 0;
  uint8_t _bone = 0;
};

// The mesh of this name, built at the first call:
//
//   SharedMesh("Crate", [](MeshBuilder& crate) { crate.Color(wood).Box({0, 0.5f, 0}, {1, 1, 1}); })
std::shared_ptr<Mesh> SharedMesh(std::string_view name,
                                 const std::function<void(MeshBuilder&)>& build);

}  // namespace engine
