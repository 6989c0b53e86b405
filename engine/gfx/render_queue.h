// Everything that one frame draws in the world, gathered from the renderers.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math.h"
#include "engine/render.h"

namespace engine {

class RenderQueue {
 public:
  // One copy of a mesh, as the shader reads it.
  struct Instance {
    float rows[12];  // its place: three rows of a matrix
    Color color;
    Rect uv{0, 0, 1, 1};
    float emission[3] = {0, 0, 0};
    float firstBone = -1;
  };
  struct Item {
    const Mesh* mesh;
    const Material* material;
    const Texture* texture;
    uint32_t subMesh;
    uint32_t instance;
    float distance;  // from the camera, along its view
    bool visible, castsShadow;
  };

  // Where effects and sprites can turn to.
  Vector3 cameraPosition, cameraForward = Vector3::Forward();
  Quaternion cameraRotation;

  std::vector<Item> items;
  std::vector<Instance> instances;
  std::vector<Matrix4> bones;

  void Clear() {
    items.clear();
    instances.clear();
    bones.clear();
  }
  // For the items that follow: seen by the camera, and by the sun.
  void Seen(bool byCamera, bool bySun) {
    _byCamera = byCamera;
    _bySun = bySun;
  }
  // Whole meshes with their renderer's materials.
  void Add(const Renderer& renderer, const Mesh& mesh, const Matrix4& place, int firstBone = -1);
  void Add(const Mesh& mesh, uint32_t subMesh, const Material& material, const Texture* texture,
           const Matrix4& place, const Instance& look);

 private:
  bool _byCamera = true, _bySun = true;
};

// For sprites and particles: a square of size 1 that faces backwards, and a see-through material.
const Mesh& FlatQuad();
const std::shared_ptr<Material>& FlatMaterial();

}  // namespace engine
