/*
 * Turns the world's renderers into a list of things to draw. Meshes are checked and measured when
 * built. Renderers are known to the render world while enabled; Collect hands their mesh,
 * materials and placement to the queue, which stores one item and one instance per drawn part.
 * Material slots set through the renderer are never null, and the queue relies on that.
 */
#include "engine/render.h"

#include <algorithm>
#include <stdexcept>

#include "engine/application.h"
#include "engine/gfx/render_queue.h"
#include "engine/gfx/render_world.h"
#include "engine/log.h"
#include "engine/transform.h"

namespace engine {

Mesh::Mesh(std::string name, std::vector<MeshVertex> vertices, std::vector<uint32_t> indices,
           std::vector<SubMesh> subMeshes)
    : _name(std::move(name)),
      _vertices(std::move(vertices)),
      _indices(std::move(indices)),
      _subMeshes(std::move(subMeshes)) {
  // Without given parts, one part covers all indices, so the mesh needs one material slot.
  if (_subMeshes.empty()) _subMeshes.push_back({0, static_cast<uint32_t>(_indices.size())});
  for (const uint32_t index : _indices) {
    if (index >= _vertices.size()) throw std::out_of_range("Mesh " + _name + " lacks a vertex");
  }
  for (const SubMesh& part : _subMeshes) {
    // Added as size_t, because in 32 bits a huge firstIndex could wrap round to a small sum and
    // pass.
    if (size_t{part.firstIndex} + part.indexCount > _indices.size()) {
      throw std::out_of_range("Mesh " + _name + " lacks triangles");
    }
  }
  if (_vertices.empty()) return;
  // Measuring starts at a real vertex and not at the origin: a mesh reaching from x = 5 to 7 would
  // otherwise get bounds from 0 to 7. A mesh without vertices keeps the default bounds.
  _bounds = {_vertices.front().position, {}};
  Vector3 min = _bounds.center, max = min;
  for (const MeshVertex& vertex : _vertices) {
    const Vector3 p = vertex.position;
    min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
  }
  _bounds = Bounds::FromMinMax(min, max);
}

// Goes through the constructor, so the copy has its own instance number, starts at version 1 and
// is readable even if this mesh is not.
std::shared_ptr<Mesh> Mesh::Clone() const {
  return std::make_shared<Mesh>(_name, _vertices, _indices, _subMeshes);
}

void Mesh::Colors(const std::vector<Color>& colors) {
  if (colors.size() != _vertices.size()) throw std::invalid_argument("One colour for each vertex");
  for (size_t i = 0; i < colors.size(); ++i) _vertices[i].color = colors[i];
  // Positions stay the same, so the bounds need no new measuring; the version is what shows the
  // change.
  ++_version;
}

const std::shared_ptr<Material>& DefaultMaterial() {
  static const auto material = std::make_shared<Material>(Material{.name = "Default"});
  return material;
}

// The pointer leads into the vector: adding a new name or clearing the block ends its validity.
const Vector4* PropertyBlock::Get(std::string_view name) const {
  for (const auto& [key, value] : _values) {
    if (key == name) return &value;
  }
  return nullptr;
}

void PropertyBlock::Set(std::string_view name, Vector4 value) {
  for (auto& [key, old] : _values) {
    if (key == name) {
      old = value;
      return;
    }
  }
  _values.emplace_back(name, value);
}

// Property blocks stay with their slot numbers, whichever materials come in.
void Renderer::SharedMaterials(std::vector<std::shared_ptr<Material>> materials) {
  for (auto& material : materials) {
    if (!material) material = DefaultMaterial();
  }
  _materials = std::move(materials);
}

void Renderer::SharedMaterial(size_t slot, std::shared_ptr<Material> material) {
  // Replaces a slot that exists and throws for one that doesn't; it doesn't add slots.
  _materials.at(slot) = material ? std::move(material) : DefaultMaterial();
}

void Renderer::Properties(size_t slot, const PropertyBlock& block) {
  if (slot >= _materials.size()) throw std::out_of_range("No such material slot");
  // Grows only as far as needed. Slots skipped on the way get empty blocks, which the getter
  // reports as null.
  if (slot >= _properties.size()) _properties.resize(slot + 1);
  _properties[slot] = block;
}

const PropertyBlock* Renderer::Properties(size_t slot) const {
  return slot < _properties.size() && !_properties[slot].IsEmpty() ? &_properties[slot] : nullptr;
}

// Builds the axis-aligned box around the turned local box. Absolute values make the contributions
// of the axes add up instead of cancelling out. A quarter turn about z takes extents (2, 1, 0) to
// (1, 2, 0).
Bounds Renderer::WorldBounds() const {
  const Bounds local = LocalBounds();
  const Matrix4 place = Transform().LocalToWorld();
  const float* m = place.m;
  const Vector3 e = local.extents;
  return {place.Point(local.center),
          {std::abs(m[0]) * e.x + std::abs(m[4]) * e.y + std::abs(m[8]) * e.z,
           std::abs(m[1]) * e.x + std::abs(m[5]) * e.y + std::abs(m[9]) * e.z,
           std::abs(m[2]) * e.x + std::abs(m[6]) * e.y + std::abs(m[10]) * e.z}};
}

void Renderer::OnEnabled() {
  RenderWorld::Current().Add(*this);
}
void Renderer::OnDisabled() {
  RenderWorld::Current().Remove(*this);
}
void Renderer::ShapeChanged() {
  // A disabled renderer has no spot, so there is nothing to tell.
  if (_spot) _spot->Note();
}

MeshRenderer::MeshRenderer(std::shared_ptr<engine::Mesh> mesh, std::shared_ptr<Material> material) {
  // Comes first, as it creates the slots that the loop fills. With a null mesh the one default
  // slot still gets the material.
  Mesh(std::move(mesh));
  for (size_t slot = 0; slot < MaterialCount(); ++slot) SharedMaterial(slot, material);
}

// Slots are added but not taken away: a mesh with fewer parts leaves the surplus materials in
// place, ready for a later mesh.
void MeshRenderer::Mesh(std::shared_ptr<engine::Mesh> mesh) {
  _mesh = std::move(mesh);
  ShapeChanged();
  if (!_mesh || _mesh->SubMeshes().size() <= MaterialCount()) return;
  std::vector<std::shared_ptr<Material>> materials = SharedMaterials();
  // New slots repeat the last material: A, B with a mesh of four parts becomes A, B, B, B. With no
  // slots at all they are null here, and SharedMaterials puts in the default.
  materials.resize(_mesh->SubMeshes().size(), materials.empty() ? nullptr : materials.back());
  SharedMaterials(std::move(materials));
}

Bounds MeshRenderer::LocalBounds() const {
  return _mesh ? _mesh->LocalBounds() : Bounds{};
}

void MeshRenderer::Collect(RenderQueue& queue) const {
  if (_mesh) queue.Add(*this, *_mesh, Transform().LocalToWorld());
}

// Call it while the bones stand in the pose the mesh was modelled in. Each stored matrix leads
// from this object's space into that bone's space at this moment. Every bone must be alive, as a
// dead handle throws here.
void SkinnedMeshRenderer::Bones(std::vector<Ref<engine::Transform>> bones) {
  _bones = std::move(bones);
  _toBone.clear();
  const Matrix4 place = Transform().LocalToWorld();
  for (const auto& bone : _bones) _toBone.push_back(bone->LocalToWorld().Inverse() * place);
}

Bounds SkinnedMeshRenderer::LocalBounds() const {
  // A pose may reach further than the model as built.
  Bounds bounds = MeshRenderer::LocalBounds();
  bounds.extents *= 1.5f;
  return bounds;
}

void SkinnedMeshRenderer::Collect(RenderQueue& queue) const {
  if (!Mesh()) return;
  const Matrix4 place = Transform().LocalToWorld();
  if (_bones.empty()) return queue.Add(*this, *Mesh(), place);
  // Bones of many renderers share one list, so the instance has to carry where its own begin.
  const auto firstBone = static_cast<int>(queue.bones.size());
  for (size_t i = 0; i < _bones.size(); ++i) {
    // In the modelled pose the product equals this object's own placement, so the mesh looks
    // unbent. A destroyed bone gets that placement too: its vertices follow the object stiffly,
    // and the entries after it keep their numbers.
    queue.bones.push_back(_bones[i] ? _bones[i]->LocalToWorld() * _toBone[i] : place);
  }
  queue.Add(*this, *Mesh(), place, firstBone);
}

namespace {

// Sides of length 1 let a scale serve directly as the size. Texture v runs downwards, so the lower
// corners have 1.
std::shared_ptr<Mesh> MakeFlatQuad() {
  const Vector3 back{0, 0, -1};
  std::vector<MeshVertex> corners{{{-0.5f, -0.5f, 0}, back, {}, {0, 1}},
                                  {{-0.5f, 0.5f, 0}, back, {}, {0, 0}},
                                  {{0.5f, 0.5f, 0}, back, {}, {1, 0}},
                                  {{0.5f, -0.5f, 0}, back, {}, {1, 1}}};
  return std::make_shared<Mesh>("Quad", std::move(corners),
                                std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
}

}  // namespace

const Mesh& FlatQuad() {
  static const std::shared_ptr<Mesh> quad = MakeFlatQuad();
  return *quad;
}

// Unlit, so that pictures keep their own colours whatever the daylight.
const std::shared_ptr<Material>& FlatMaterial() {
  static const auto material = std::make_shared<Material>(Material{.name = "Flat",
                                                                   .surface = Surface::Transparent,
                                                                   .gloss = 0,
                                                                   .lit = false,
                                                                   .castsShadow = false,
                                                                   .twoSided = true});
  return material;
}

SpriteRenderer::SpriteRenderer() {
  SharedMaterials({FlatMaterial()});
}

void SpriteRenderer::Sprite(std::shared_ptr<const engine::Sprite> sprite) {
  _sprite = std::move(sprite);
  ShapeChanged();
}

// Extents are half sizes: 100 pixels at 50 per unit are 2 units wide, so the extent is 1.
Bounds SpriteRenderer::LocalBounds() const {
  if (!_sprite) return {};
  const Vector2 size = _sprite->Size() / (2 * _sprite->pixelsPerUnit);
  return {{}, {size.x, size.y, 0}};
}

// Only slot 0 is used, and it must exist. The sprite brings its own texture and colour in place of
// the material's, and property blocks are not looked up.
void SpriteRenderer::Collect(RenderQueue& queue) const {
  if (!_sprite || !_sprite->texture || MaterialCount() == 0) return;
  const Vector2 size = _sprite->Size() / _sprite->pixelsPerUnit;
  RenderQueue::Instance look;
  look.color = _color;
  look.uv = _sprite->uv;
  // The quad is first scaled to the sprite's size and then placed by the transform.
  queue.Add(FlatQuad(), 0, *SharedMaterials()[0], _sprite->texture.get(),
            Transform().LocalToWorld() * Matrix4::Place({}, {}, {size.x, size.y, 1}), look);
}

// Parts without a material slot are not drawn, and neither are surplus materials. A block's
// "Color" replaces the material's colour, alpha included, and is not multiplied with it.
void RenderQueue::Add(const Renderer& renderer, const Mesh& mesh, const Matrix4& place,
                      int firstBone) {
  const auto& materials = renderer.SharedMaterials();
  for (uint32_t part = 0; part < mesh.SubMeshes().size() && part < materials.size(); ++part) {
    const Material& material = *materials[part];
    Instance look;
    look.color = material.color;
    look.firstBone = static_cast<float>(firstBone);
    Color emission = material.emission;
    if (const PropertyBlock* properties = renderer.Properties(part)) {
      if (const Vector4* value = properties->Get("Color")) {
        look.color = {value->x, value->y, value->z, value->w};
      }
      if (const Vector4* value = properties->Get("Emission")) {
        emission = {value->x, value->y, value->z, 1};
      }
    }
    look.emission[0] = emission.r, look.emission[1] = emission.g, look.emission[2] = emission.b;
    Add(mesh, part, material, material.texture.get(), place, look);
  }
}

// The item keeps plain pointers to mesh, material and texture, so these must outlive the queue's
// use of them.
void RenderQueue::Add(const Mesh& mesh, uint32_t subMesh, const Material& material,
                      const Texture* texture, const Matrix4& place, const Instance& look) {
  Instance instance = look;
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 4; ++column) {
      // Turns columns into rows and drops the fourth row. The translation in m[12], m[13] and
      // m[14] lands in rows[3], rows[7] and rows[11].
      instance.rows[row * 4 + column] = place.m[column * 4 + row];
    }
  }
  const Vector3 center = place.Point(mesh.LocalBounds().center);
  // The instance count is read before the push below, so it is the index of this item's instance.
  // Depth is measured along the view direction: looking along z from the origin, a centre at (3,
  // 0, 10) has depth 10. Only opaque surfaces can cast shadows.
  items.push_back({&mesh, &material, texture, subMesh, static_cast<uint32_t>(instances.size()),
                   Dot(center - cameraPosition, cameraForward), _byCamera,
                   _bySun && material.castsShadow && material.surface == Surface::Opaque});
  instances.push_back(instance);
}

Lighting& WorldLighting() {
  return RenderWorld::Current().lighting;
}
// Without a drawer, or with a size that is not positive, nothing is touched and null comes back.
std::shared_ptr<Texture> RenderPicture(Camera& camera, int width, int height) {
  RenderWorld& world = RenderWorld::Current();
  if (!world.drawer || width <= 0 || height <= 0) return nullptr;
  // The camera measures by the screen.
  Application& app = Application::Current();
  const Vector2 screen = app.ScreenSize();
  const Vector2 size{static_cast<float>(width), static_cast<float>(height)};
  app.ScreenSize(size);
  auto picture = world.drawer->Picture(world, camera, size);
  // Put back after drawing, so that the rest of the frame measures by the real screen again.
  app.ScreenSize(screen);
  return picture;
}

const RenderCounters& GetRenderCounters() {
  return RenderWorld::Current().counters;
}

}  // namespace engine
