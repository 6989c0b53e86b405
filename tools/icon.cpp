// Draws icons of what can stand in a scene.
#include <algorithm>
#include <charconv>
#include <cstdio>
#include <limits>

#include "content/scenes.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/display.h"
#include "engine/log.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"

namespace {

constexpr const char* Usage = R"(Draws an icon of a template, on a see-through background.

  icon TEMPLATE FILE.png [SIZE]

  icon Content/Furniture/Armchair assets/Content/Icons/Armchair.png
)";

// Turns to it from the upper left, and takes in all of it.
engine::Camera& Aim(const engine::SceneObject& object) {
  auto& camera = engine::NewObject("Camera").AddComponent<engine::Camera>();
  const engine::Quaternion look = engine::Quaternion::Euler(25, 35, 0);
  constexpr float Infinity = std::numeric_limits<float>::max();
  engine::Vector3 min{Infinity, Infinity, Infinity}, max = min * -1;
  for (const auto* renderer : object.GetComponentsInChildren<engine::Renderer>()) {
    const engine::Bounds bounds = renderer->WorldBounds();
    for (int corner = 0; corner < 8; ++corner) {
      const engine::Vector3 side{corner & 1 ? 1.0f : -1.0f, corner & 2 ? 1.0f : -1.0f,
                                 corner & 4 ? 1.0f : -1.0f};
      const engine::Vector3 seen =
          look.Inverse() *
          (bounds.center + engine::Vector3{bounds.extents.x * side.x, bounds.extents.y * side.y,
                                           bounds.extents.z * side.z});
      min = {std::min(min.x, seen.x), std::min(min.y, seen.y), std::min(min.z, seen.z)};
      max = {std::max(max.x, seen.x), std::max(max.y, seen.y), std::max(max.z, seen.z)};
    }
  }
  if (min.x > max.x) throw std::runtime_error("There is nothing to see of " + object.Name());
  constexpr float Margin = 1.05f, Distance = 10;
  camera.OrthographicSize(std::max(max.x - min.x, max.y - min.y) / 2 * Margin);
  camera.Transform().Place(
      look * engine::Vector3{(min.x + max.x) / 2, (min.y + max.y) / 2, min.z - Distance}, look);
  return camera;
}

int Run(int argc, char** argv) {
  int size = 256;
  const std::string_view sizeText = argc > 3 ? argv[3] : "256";
  const auto [end, error] =
      std::from_chars(sizeText.data(), sizeText.data() + sizeText.size(), size);
  if (argc < 3 || argc > 4 || error != std::errc{} || *end || size < 1 || size > 4096) {
    std::fputs(Usage, stderr);
    return 2;
  }
  engine::Application application;
  const auto side = static_cast<float>(size);
  const auto display = engine::Display::Offscreen({side, side});
  content::RegisterContent();
  const engine::Template<> source{std::string_view(argv[1])};
  if (!source) throw std::runtime_error("There is no template " + std::string(argv[1]));
  const engine::SceneObject& object = engine::Instantiate(source);
  application.Step(0);
  const auto picture = engine::RenderPicture(Aim(object), size, size);
  if (!picture) throw std::runtime_error("Nothing was drawn");
  engine::SavePng(*picture, argv[2]);
  std::printf("Image saved to '%s'\n", argv[2]);
  return engine::LoggedErrors() == 0 ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  try {
    return Run(argc, argv);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "icon: %s\n", error.what());
    return 1;
  }
}
