// What is drawn in the world: meshes, materials, and the components that show them.
//
// Materials and meshes are shared: objects with the same mesh and material are drawn together, so
// make each once (SharedMesh) and not per copy.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "engine/texture.h"

namespace engine {

class Camera;
class DrawList;
class Transform;

struct MeshVertex {
  Vector3 position;
  Vector3 normal;
  Color color;
  Vector2 uv;
  // Bones of a skinned mesh, and how much the second one pulls.
  uint8_t bone = 0;
  uint8_t secondBone = 0;
  float secondWeight = 0;
};

// Triangles of one material slot.
struct SubMesh {
  uint32_t firstIndex = 0;
  uint32_t indexCount = 0;
};

class Mesh final : public Object, public std::enable_shared_from_this<Mesh> {
 public:
  Mesh() = default;
  Mesh(std::string name, std::vector<MeshVertex> vertices, std::vector<uint32_t> indices,
       std::vector<SubMesh> subMeshes = {});

  const std::string& Name() const { return _name; }
  std::string ScenePath() const override { return _name; }
  const std::vector<MeshVertex>& Vertices() const { return _vertices; }
  // Clockwise triangles face the viewer.
  const std::vector<uint32_t>& Indices() const { return _indices; }
  const std::vector<SubMesh>& SubMeshes() const { return _subMeshes; }
  Bounds LocalBounds() const { return _bounds; }

  std::shared_ptr<Mesh> Clone() const;
  // One for each vertex; the renderer sees it in the next frame.
  void Colors(const std::vector<Color>& colors);
  // False bars the game from reading and changing it.
  bool IsReadable() const { return _readable; }
  void Readable(bool value) { _readable = value; }
  // Grows with each change.
  uint32_t Version() const { return _version; }

 private:
  std::string _name;
  std::vector<MeshVertex> _vertices;
  std::vector<uint32_t> _indices;
  std::vector<SubMesh> _subMeshes;
  Bounds _bounds;
  uint32_t _version = 1;
  bool _readable = true;
};

enum class Surface : uint8_t {
  Opaque,
  Transparent,
  Glow,  // adds its light to what is behind
};

struct Material {
  std::string name;
  Color color;  // times the vertex colours
  Color emission{0, 0, 0, 1};
  std::shared_ptr<const Texture> texture;
  Surface surface = Surface::Opaque;
  float gloss = 0.15f;
  bool lit = true;
  bool castsShadow = true;
  bool twoSided = false;
  // Shows its outline in this colour where something well in front hides it. Opaque surfaces only.
  Color behind{0, 0, 0, 0};
};

// White, so that vertex colours show as they are. Not to be changed.
const std::shared_ptr<Material>& DefaultMaterial();

// Values that replace a material's for one renderer: "Color" and "Emission". Other names are
// kept and do nothing.
class PropertyBlock {
 public:
  void SetColor(std::string_view name, Color value) {
    Set(name, {value.r, value.g, value.b, value.a});
  }
  void SetFloat(std::string_view name, float value) { Set(name, {value, 0, 0, 0}); }
  void SetVector(std::string_view name, Vector4 value) { Set(name, value); }
  // Null when not set.
  const Vector4* Get(std::string_view name) const;
  void Clear() { _values.clear(); }
  bool IsEmpty() const { return _values.empty(); }

 private:
  void Set(std::string_view name, Vector4 value);
  std::vector<std::pair<std::string, Vector4>> _values;
};

class RenderQueue;
struct RenderSpot;

// After each frame's culling, all components of a renderer's object are told when it became visible
// or invisible. Without a display every active renderer counts as visible.
class Renderer : public Component {
 public:
  size_t MaterialCount() const { return _materials.size(); }
  const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return _materials; }
  void SharedMaterials(std::vector<std::shared_ptr<Material>> materials);
  void SharedMaterial(size_t slot, std::shared_ptr<Material> material);
  // For one material slot; an empty block takes it back.
  void Properties(size_t slot, const PropertyBlock& block);

  virtual Bounds LocalBounds() const = 0;
  virtual Bounds WorldBounds() const;
  // Whether its bounds change though its object stands still.
  virtual bool ChangesShape() const { return false; }
  bool IsVisible() const { return _visible; }

  void OnEnabled() override;
  void OnDisabled() override;

  // For the frame's drawing.
  virtual void Collect(RenderQueue& queue) const = 0;
  const PropertyBlock* Properties(size_t slot) const;

 protected:
  // Must be called when the local bounds are others from now on.
  void ShapeChanged();

 private:
  friend class RenderWorld;
  RenderSpot* _spot = nullptr;  // while enabled
  std::vector<std::shared_ptr<Material>> _materials{DefaultMaterial()};
  std::vector<PropertyBlock> _properties;
  bool _visible = false;
};

class MeshRenderer : public Renderer {
 public:
  MeshRenderer() = default;
  explicit MeshRenderer(std::shared_ptr<engine::Mesh> mesh) { Mesh(std::move(mesh)); }
  MeshRenderer(std::shared_ptr<engine::Mesh> mesh, std::shared_ptr<Material> material);

  const std::shared_ptr<engine::Mesh>& Mesh() const { return _mesh; }
  // Brings the material slots to the number that the mesh needs.
  void Mesh(std::shared_ptr<engine::Mesh> mesh);
  Bounds LocalBounds() const override;
  void Collect(RenderQueue& queue) const override;

 private:
  std::shared_ptr<engine::Mesh> _mesh;
};

// A mesh that bends with a tree of transforms, its bones.
class SkinnedMeshRenderer : public MeshRenderer {
 public:
  // The mesh was modelled around the bones as they stand now, in the space of this object.
  void Bones(std::vector<Ref<engine::Transform>> bones);
  const std::vector<Ref<engine::Transform>>& Bones() const { return _bones; }
  Bounds LocalBounds() const override;
  void Collect(RenderQueue& queue) const override;

 private:
  std::vector<Ref<engine::Transform>> _bones;
  std::vector<Matrix4> _toBone;
};

// A flat picture in the world, centred, facing backwards along z.
class SpriteRenderer : public Renderer {
 public:
  SpriteRenderer();
  const std::shared_ptr<const engine::Sprite>& Sprite() const { return _sprite; }
  void Sprite(std::shared_ptr<const engine::Sprite> sprite);
  engine::Color Color() const { return _color; }
  void Color(engine::Color color) { _color = color; }
  Bounds LocalBounds() const override;
  void Collect(RenderQueue& queue) const override;

 private:
  std::shared_ptr<const engine::Sprite> _sprite;
  engine::Color _color;
};

// The daylight of the whole world.
struct Lighting {
  Vector3 sunDirection{0.60f, -1.0f, 0.42f};  // the way its light travels
  Color sun{1.0f, 0.93f, 0.78f};
  float sunStrength = 1.3f;
  Color sky{0.76f, 0.84f, 1.0f};      // light from above ...
  Color ground{0.80f, 0.72f, 0.62f};  // ... and thrown back from below
  float ambientStrength = 0.86f;
  float shadowDistance = 60;
  Color horizon{0.80f, 0.90f, 0.97f};  // background, and what far things fade to
  Color zenith{0.42f, 0.66f, 0.93f};
  float fogStart = 60, fogEnd = 160;
};
Lighting& WorldLighting();

// What a camera sees, on a see-through background. Null without a display.
std::shared_ptr<Texture> RenderPicture(Camera& camera, int width, int height);

// Of the last frame; 0 when unknown.
struct RenderCounters {
  int64_t frameNanoseconds = 0;
  int64_t memoryBytes = 0;
  int64_t triangles = 0;
  int64_t drawCalls = 0;
  int64_t renderTextures = 0;
};
const RenderCounters& GetRenderCounters();

}  // namespace engine
