// The meshes and textures that the graphics processor has copies of.
#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "engine/render.h"

namespace engine {

class GpuStore {
 public:
  using Handle = uint32_t;

  GpuStore();

  // The copy, made or renewed if need be: a vertex layout, whose places from FirstInstancePlace on
  // are free for what each instance has of its own.
  Handle LayoutOf(const Mesh& mesh);
  // White without one.
  Handle CopyOf(const Texture* texture);
  // Frees the copies of what is gone.
  void ForgetUnused();
  int64_t Bytes() const { return _bytes; }

  static constexpr int FirstInstancePlace = 5, InstancePlaces = 6;

 private:
  struct MeshCopy {
    std::weak_ptr<const Mesh> source;
    uint32_t version = 0;
    Handle layout = 0, vertices = 0, indices = 0;
  };
  struct TextureCopy {
    std::weak_ptr<const Texture> source;
    uint32_t version = 0;
    Handle texture = 0;
  };

  Handle _white = 0;
  std::map<const Mesh*, MeshCopy> _meshes;
  std::map<const Texture*, TextureCopy> _textures;
  int64_t _bytes = 0;
};

}  // namespace engine
