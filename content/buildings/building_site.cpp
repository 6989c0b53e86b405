/*
 * Shows a building being put together. BodiesOf splits its mesh into connected bodies from low to
 * high, Piece turns a group of them into a mesh of its own, and PutUp drops the pieces into place
 * one after another. The real renderer is off meanwhile and returns in the same callback that
 * destroys the pieces.
 */
#include "content/buildings/building_site.h"

#include <map>
#include <numeric>
#include <tuple>

#include "engine/assets.h"
#include "engine/particle_effect.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "media/animator/ease.h"
#include "media/audio/audio_data.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"

namespace content {
namespace {

using engine::Mesh;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;

// Also bounds the time: six pieces take 5 x 0.11 + 0.32 = 0.87, however many bodies there are.
constexpr size_t MostPieces = 6;

// Bodies that share no corner, in order of their height.
using Triangles = std::vector<uint32_t>;  // the first index of each
std::vector<Triangles> BodiesOf(const Mesh& mesh) {
  const auto& vertices = mesh.Vertices();
  const auto& indices = mesh.Indices();
  // A union-find forest: each vertex names its parent, and one that names itself is the root of
  // its body. At first each stands alone.
  std::vector<uint32_t> body(vertices.size());
  std::iota(body.begin(), body.end(), 0);
  // Climbs to the root and shortens the path on the way, which keeps later searches quick.
  const auto find = [&](uint32_t vertex) {
    while (body[vertex] != vertex) vertex = body[vertex] = body[body[vertex]];
    return vertex;
  };
  // Edges that are shaded hard have several vertices in one place.
  std::map<std::tuple<float, float, float>, uint32_t> places;
  for (uint32_t i = 0; i < vertices.size(); ++i) {
    const auto [x, y, z] = vertices[i].position;
    // The map keeps the first vertex at each place, and later ones are joined to it. Positions
    // must match exactly; corners a hair apart stay separate.
    body[find(i)] = find(places.try_emplace({x, y, z}, i).first->second);
  }
  for (size_t i = 0; i < indices.size(); i += 3) {
    // Only roots are assigned to. Changing a vertex further down would cut it off from the rest of
    // its body.
    body[find(indices[i])] = body[find(indices[i + 1])] = find(indices[i + 2]);
  }

  std::map<uint32_t, Triangles> bodies;
  // One corner is enough to find the body, as all three now share a root.
  for (uint32_t i = 0; i < indices.size(); i += 3) bodies[find(indices[i])].push_back(i);
  std::vector<std::pair<float, Triangles>> byHeight;
  for (auto& [root, triangles] : bodies) {
    float height = 0;
    // Takes one corner of each triangle, a rough mean that serves only for sorting.
    for (const uint32_t i : triangles) height += vertices[indices[i]].position.y;
    byHeight.emplace_back(height / static_cast<float>(triangles.size()), std::move(triangles));
  }
  std::ranges::stable_sort(byHeight, {}, &std::pair<float, Triangles>::first);
  std::vector<Triangles> sorted;
  for (auto& [height, triangles] : byHeight) sorted.push_back(std::move(triangles));
  return sorted;
}

// Around its own middle, which is returned.
std::pair<std::shared_ptr<Mesh>, Vector3> Piece(const Mesh& whole, std::span<const Triangles> of) {
  std::vector<engine::MeshVertex> vertices;
  for (const Triangles& body : of) {
    for (const uint32_t first : body) {
      for (uint32_t i = first; i < first + 3; ++i) {
        // Each triangle gets its own three vertices, so the new indices simply count up.
        vertices.push_back(whole.Vertices()[whole.Indices()[i]]);
      }
    }
  }
  Vector3 middle;
  for (const auto& vertex : vertices) middle += vertex.position;
  middle = middle / static_cast<float>(vertices.size());
  // With the middle at the origin, a piece grows around itself when scaled. The caller must place
  // it at the returned middle.
  for (auto& vertex : vertices) vertex.position -= middle;
  std::vector<uint32_t> indices(vertices.size());
  std::iota(indices.begin(), indices.end(), 0);
  return {std::make_shared<Mesh>(whole.Name(), std::move(vertices), std::move(indices)), middle};
}

float ComesDown(float time) {
  return media::EaseManager::Evaluate(media::EEaseType::OutBack, time, 1, 1.7f, 0);
}

}  // namespace

void PutUp(engine::MeshRenderer& building, SceneObject& plot, engine::ParticleEffect& dust) {
  constexpr float Pause = 0.11f, Flight = 0.32f, Height = 0.7f;
  SceneObject& site = engine::NewObject("Site", &building.Owner());
  const std::vector<Triangles> bodies = BodiesOf(*building.Mesh());
  // Never more pieces than bodies, so each group below has at least one and Piece has vertices to
  // average.
  const size_t count = std::min(bodies.size(), MostPieces);
  const auto sound = engine::Load<media::AudioData>("Content/Audio/PieceLaid");
  building.Enabled(false);

  engine::Sequence work;
  for (size_t i = 0; i < count; ++i) {
    // Shares the bodies out evenly and in order: eight bodies in six pieces make groups of 1, 1,
    // 2, 1, 1 and 2.
    const size_t begin = i * bodies.size() / count, end = (i + 1) * bodies.size() / count;
    const auto [mesh, place] =
        Piece(*building.Mesh(), std::span(bodies).subspan(begin, end - begin));
    SceneObject& piece = engine::NewObject("Piece", &site);
    piece.AddComponent<engine::MeshRenderer>(mesh, building.SharedMaterials().front());
    // Without size until its turn, as the sixth piece starts only after 0.55.
    piece.Transform().LocalScale({});
    piece.Transform().LocalPosition(place + Vector3{0, Height, 0});
    engine::Tween way =
        engine::Progress(Flight, [piece = Ref(piece.Transform()), place = place](float t) {
          // One value drives height and size: at 0 the piece is 0.7 up and has no size, at 1 it is
          // whole and in place. Past 1 it dips and swells a little.
          const float there = ComesDown(t);
          piece->LocalPosition(place + Vector3{0, Height * (1 - there), 0});
          piece->LocalScale(Vector3::One() * there);
        });
    // Starts are closer together than a flight is long, so up to three pieces move at once.
    const float at = Pause * static_cast<float>(i);
    work.Insert(at, way);
    // Half way through, this ease has about reached its goal, so the sound falls on the landing
    // and not on the settling after it.
    work.InsertCallback(at + Flight / 2,
                        [sound] { media::KelmAudio::Play(media::AudioLayers::SFX, sound); });
  }
  work.TiedTo(&site).OnComplete(
      [building = Ref(building), site = Ref(site), plot = Ref(plot), dust = Ref(dust)] {
        building->Enabled(true);
        engine::Destroy(*site);
        // The plot stays in view during the work and is switched off, not destroyed.
        plot->SetActive(false);
        dust->Play();
        media::KelmAudio::Play(media::AudioLayers::SFX, media::AudioNames::RENOVATION_COMPLETE);
      });
}

}  // namespace content
