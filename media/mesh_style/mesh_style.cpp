/*
 * Colours meshes by vertex and shares the results. KMeshStyle::Init checks its inputs, asks
 * KMeshStyleCache for the coloured copy of its mesh and puts that in the mesh's place. On a first
 * request the cache clones the source and has KMeshStyleJob compute a colour for each vertex from
 * its texture coordinate and the preset. Later requests with the same preset and source get the
 * same copy, which Invalidate recolours in place, so that its holders need not ask again.
 */
#include "media/mesh_style/mesh_style.h"

#include <map>

#include "engine/application.h"
#include "engine/log.h"
#include "media/mesh_style/color_converter.h"

namespace media {
namespace {

struct Cache {
  // By the source's instance number, as its address may be used again. Held presets keep theirs.
  std::map<std::pair<std::shared_ptr<KMeshPreset>, uint64_t>, std::shared_ptr<engine::Mesh>> meshes;
};

Cache& CurrentCache() {
  return engine::Application::Current().Module<Cache>();
}

engine::Color Mix(engine::Color from, engine::Color to, float t) {
  return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t};
}

engine::Color ColorAt(const std::vector<engine::Gradient::ColorKey>& keys, float time) {
  if (keys.empty()) return {};
  if (time > keys.front().time) {
    for (size_t i = 1; i < keys.size(); ++i) {
      const auto &before = keys[i - 1], &after = keys[i];
      if (after.time < time) continue;
      return Mix(before.color, after.color, (time - before.time) / (after.time - before.time));
    }
  }
  // Presets rely on this beyond their last key, too.
  return keys.front().color;
}

}  // namespace

void KMeshStyle::Init() {
  if (_isInitialized) return;
  if (!preset) return engine::LogError("[KMeshStyle] Style preset is NULL", this);
  const std::shared_ptr<engine::Mesh> mesh = meshFilter ? meshFilter->Mesh() : nullptr;
  if (!mesh) {
    return engine::LogError("[KMeshStyle] Cannot create style, shared mesh is NULL", this);
  }
  if (!mesh->IsReadable()) {
    return engine::LogError("[KMeshStyle] Cannot create style, mesh must be isReadable true", this);
  }
  // Set only once all checks have passed, so a failed Init can be tried again. After success a
  // further call must stop at the top, or it would take the coloured copy for its source.
  _isInitialized = true;
  meshFilter->Mesh(KMeshStyleCache::GetOrCreate(mesh, preset));
}

std::shared_ptr<engine::Mesh> KMeshStyleCache::GetOrCreate(
    const std::shared_ptr<engine::Mesh>& source, const std::shared_ptr<KMeshPreset>& preset) {
  if (!source->IsReadable()) {
    engine::LogError(
        engine::Format("[KMeshStyleCache] Source mesh {0} is not readable", source->Name()),
        source.get());
    return source;
  }
  // The lookup inserts an empty entry when there is none, and the reference makes the assignment
  // below fill that entry in the map itself.
  std::shared_ptr<engine::Mesh>& colored =
      CurrentCache().meshes[std::pair(preset, source->InstanceId())];
  if (!colored) {
    colored = source->Clone();
    KMeshStyleJob::Apply(*colored, *preset);
    colored->Readable(false);
  }
  return colored;
}

void KMeshStyleCache::Invalidate(const std::shared_ptr<KMeshPreset>& preset) {
  for (const auto& [key, mesh] : CurrentCache().meshes) {
    if (key.first == preset) KMeshStyleJob::Apply(*mesh, *preset);
  }
}

// Copies still held elsewhere live on, but Invalidate no longer reaches them, and the next
// GetOrCreate makes new ones.
void KMeshStyleCache::Clear() {
  CurrentCache().meshes.clear();
}

void KMeshStyleJob::Apply(engine::Mesh& mesh, const KMeshPreset& preset) {
  std::vector<engine::Color> colors;
  colors.reserve(mesh.Vertices().size());
  for (const engine::MeshVertex& vertex : mesh.Vertices()) {
    colors.push_back(ColorOf(vertex.uv, preset));
  }
  mesh.Colors(colors);
}

engine::Color KMeshStyleJob::ColorOf(engine::Vector2 uv, const KMeshPreset& preset) {
  const engine::Color color = ColorAt(preset.gradient.colorKeys, uv.x);
  // The second coordinate runs from black at 0 through the plain gradient colour at 0.5 to white
  // at 1. So 0.25 is halfway from black, and 0.75 gives 2 * 0.75 - 1 = 0.5, halfway to white.
  const float v = uv.y < 0 ? 0 : uv.y < 1 ? uv.y : 1;
  const engine::Color shaded =
      v > 0.5f ? Mix(color, {1, 1, 1}, 2 * v - 1) : Mix({0, 0, 0}, color, 2 * v);
  // Comes after the shading, so a positive lightness shift lifts even vertices shaded to black.
  return ColorConverter::AdjustHSL(shaded, preset.hue, preset.saturation, preset.lightness);
}

}  // namespace media
