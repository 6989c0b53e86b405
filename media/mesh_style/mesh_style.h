// Colours low-poly meshes without textures: a vertex picks its colour from a gradient with the
// first part of its texture coordinate, and darkens or lightens it with the second.
#pragma once

#include <memory>

#include "engine/assets.h"
#include "engine/curve.h"
#include "engine/render.h"

namespace media {

struct KMeshPreset : engine::SettingsAsset {
  engine::Gradient gradient;
  float hue = 0;         // shift, in turns
  float saturation = 1;  // factor
  float lightness = 0;   // shift

  template <class V>
  void Fields(V& v) {
    v("gradient", gradient);
    v("hue", hue);
    v("saturation", saturation);
    v("lightness", lightness);
  }
};

// Gives its renderer the coloured mesh when the object starts.
class KMeshStyle : public engine::Component {
 public:
  engine::Ref<engine::MeshRenderer> meshFilter;
  std::shared_ptr<KMeshPreset> preset;

  void Init();
  void OnStarted() override { Init(); }

 private:
  bool _isInitialized = false;
};

// One coloured copy of each mesh for each preset, shared by all who ask for it.
struct KMeshStyleCache {
  static std::shared_ptr<engine::Mesh> GetOrCreate(const std::shared_ptr<engine::Mesh>& source,
                                                   const std::shared_ptr<KMeshPreset>& preset);
  // Colours all copies anew, after a change of the preset.
  static void Invalidate(const std::shared_ptr<KMeshPreset>& preset);
  static void Clear();
};

struct KMeshStyleJob {
  static void Apply(engine::Mesh& mesh, const KMeshPreset& preset);
  static engine::Color ColorOf(engine::Vector2 uv, const KMeshPreset& preset);
};

}  // namespace media
