// Draws icons of things from their models.
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <limits>
#include <map>
#include <vector>

#include "config/assets_base.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/tables.h"
#include "config/weapon_visual_data.h"
#include "content/scenes.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/display.h"
#include "engine/log.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "presentation/presenters/building_ep.h"
#include "presentation/repairables/repairable_ep.h"
#include "presentation/weapons/weapon_model_view.h"

namespace {

using engine::Json;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

constexpr const char* Usage =
    R"(Draws icons of things from their models, on a see-through background.

  icon                            those in assets/Content/Icons
  icon TEMPLATE FILE.png [SIZE]   any other

  icon Content/Furniture/Armchair /tmp/Armchair.png
)";
constexpr int UsualSize = 192;
constexpr float RimWidth = 0.016f;  // of the icon

// The thing alone and finished, without the plots and signs around it.
SceneObject& ModelOf(SceneObject& object) {
  // No game runs here, so the events are raised by hand for their listeners to show the finished
  // state.
  if (auto* building = object.GetComponent<presentation::ABuildingEp>()) {
    building->onUnlocked.Invoke();
  }
  if (auto* repairable = object.GetComponent<presentation::RepairableEp>()) {
    repairable->onRestored.Invoke();
  }
  for (auto* part : object.GetComponentsInChildren<engine::Transform>()) {
    if (part->Owner().Name() != "Body") continue;
    // The body is taken out before the rest is switched off, or it would be switched off with its
    // parent. From then on it is an object of its own, which Draw has to destroy besides the old
    // one.
    part->Owner().SetParent(nullptr, false);
    object.SetActive(false);
    return part->Owner();
  }
  return object;
}

// Measured along the axes of the look: min and max across the picture, nearest the smallest depth.
struct Frame {
  Vector2 min, max;
  float nearest;
  Vector2 Size() const { return max - min; }
};

// What is seen of the model from there.
Frame Measure(const SceneObject& model, Quaternion look) {
  constexpr float Infinity = std::numeric_limits<float>::max();
  // The box starts inside out, so the first vertex sets both ends, and with no vertex at all min
  // stays above max, which is caught below.
  Vector3 min{Infinity, Infinity, Infinity}, max = min * -1;
  for (const auto* part : model.GetComponentsInChildren<engine::MeshRenderer>()) {
    if (!part->Mesh()) continue;
    for (const engine::MeshVertex& vertex : part->Mesh()->Vertices()) {
      // Into the world and then into the axes of the look, turned only and not moved; Draw turns
      // the camera's place back with the same look.
      const Vector3 seen = look.Inverse() * part->Transform().ToWorld(vertex.position);
      min = {std::min(min.x, seen.x), std::min(min.y, seen.y), std::min(min.z, seen.z)};
      max = {std::max(max.x, seen.x), std::max(max.y, seen.y), std::max(max.z, seen.z)};
    }
  }
  if (min.x > max.x) throw std::runtime_error("There is nothing to see of " + model.Name());
  return {{min.x, min.y}, {max.x, max.y}, min.z};
}

// From the upper left. What lies flat is seen from higher up, coins and stars straight from the
// front. Tools lie across.
Quaternion ChooseLook(SceneObject& model) {
  if (model.GetComponent<presentation::WeaponModelView>()) {
    // Changes the model itself, so Draw measures and shows it straightened too. A weapon's model
    // must have a child.
    model.Child(0).Transform().LocalRotation({});  // however it is held
    const Vector2 size = Measure(model, {}).Size();
    return Quaternion::Euler(12, 35, size.x < size.y ? 40 : 0);
  }
  const Quaternion usual = Quaternion::Euler(25, 35, 0);
  const Vector2 size = Measure(model, usual).Size();
  // A thing 2 wide and 1.3 high passes, as 1.3 is above 1.24; with a height of 1 it counts as
  // flat.
  if (size.y > size.x * 0.62f) return usual;
  const Vector2 ground = Measure(model, Quaternion::Euler(90, 0, 0)).Size();
  // Seen from straight above, y is the depth. 2 wide and 1.9 deep is about round and isn't turned;
  // 2 by 1 gets the usual 35 degrees.
  return Quaternion::Euler(52, ground.y > ground.x * 0.9f ? 0 : 35, 0);
}

// The mean of all that falls into each pixel.
std::vector<engine::Color> Shrink(const engine::Texture& drawn, int size) {
  // from runs through the pixels without a gap, so the picture must be square and its width a
  // multiple of size. Draw sees to that with a factor of 4.
  const int fine = drawn.Width() / size;
  std::vector<engine::Color> small(static_cast<size_t>(size * size), {0, 0, 0, 0});
  const uint8_t* from = drawn.Pixels().data();
  for (int y = 0; y < size * fine; ++y) {
    for (int x = 0; x < size * fine; ++x, from += 4) {
      engine::Color& to = small[static_cast<size_t>(y / fine * size + x / fine)];
      // Each pixel counts by its alpha. With 4 of 16 opaque red and the rest clear, r and a both
      // come to 0.25, so the colour of clear pixels doesn't get into the edge.
      const float part = static_cast<float>(from[3]) / 255 / static_cast<float>(fine * fine);
      to.r += static_cast<float>(from[0]) / 255 * part;
      to.g += static_cast<float>(from[1]) / 255 * part;
      to.b += static_cast<float>(from[2]) / 255 * part;
      to.a += part;
    }
  }
  return small;  // colours multiplied by alpha
}

uint8_t ToByte(float part) {
  return static_cast<uint8_t>(std::lround(engine::Clamp01(part) * 255));
}

// A pale rim, by which it stands out from dark ground.
std::shared_ptr<engine::Texture> AddRim(const std::vector<engine::Color>& icon, int size) {
  const float width = static_cast<float>(size) * RimWidth;
  const int reach = static_cast<int>(std::ceil(width));
  std::vector<uint8_t> pixels;
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      float rim = 0;
      for (int v = std::max(y - reach, 0); v <= std::min(y + reach, size - 1); ++v) {
        for (int u = std::max(x - reach, 0); u <= std::min(x + reach, size - 1); ++u) {
          const float away = std::hypot(static_cast<float>(u - x), static_cast<float>(v - y));
          // At 192 pixels the width is 3.07: a neighbour 2 pixels away counts fully, one 3 away by
          // 0.57, one 4 away not at all. The strongest neighbour decides, so overlaps don't add
          // up.
          rim = std::max(rim, icon[static_cast<size_t>(v * size + u)].a *
                                  engine::Clamp01(width + 0.5f - away));
        }
      }
      const engine::Color& own = icon[static_cast<size_t>(y * size + x)];
      // The rim shows only through what the icon leaves clear: with own.a 0.25 and a full rim,
      // 0.75 lies behind and alpha is 1.
      const float behind = rim * (1 - own.a), alpha = own.a + behind;
      for (const float part : {own.r, own.g, own.b}) {
        // behind is white already multiplied by its alpha, like the icon's colours. The division
        // undoes that, as PNG keeps colour apart from alpha, and must not happen at alpha 0.
        pixels.push_back(ToByte(alpha > 0 ? (part + behind) / alpha : 0));
      }
      pixels.push_back(ToByte(alpha));
    }
  }
  return std::make_shared<engine::Texture>(size, size, engine::TextureFormat::Rgba,
                                           std::move(pixels));
}

void Draw(const engine::Template<>& source, int size, const std::string& file) {
  SceneObject& object = engine::Instantiate(source);
  engine::Application::Current().Step(0);
  SceneObject& model = ModelOf(object);
  const Quaternion look = ChooseLook(model);
  const Frame seen = Measure(model, look);
  auto& camera = engine::NewObject("Camera").AddComponent<engine::Camera>();
  const float extent = std::max(seen.Size().x, seen.Size().y) / 2;
  // Leaves 1.5 rim widths free on each side, 4.6 of 192 pixels, so the rim of 3.07 isn't cut off.
  camera.OrthographicSize(extent / (1 - 3 * RimWidth));
  const Vector2 middle = (seen.min + seen.max) / 2;
  // 10 units before the nearest point, so nothing of the model lies behind the camera.
  camera.Transform().Place(look * Vector3{middle.x, middle.y, seen.nearest - 10}, look);
  constexpr int Finer = 4;
  const auto drawn = engine::RenderPicture(camera, size * Finer, size * Finer);
  if (!drawn) throw std::runtime_error("Nothing was drawn");
  engine::SavePng(*AddRim(Shrink(*drawn, size), size), file);
  std::printf("%s\n", file.c_str());
  engine::Destroy(model);
  engine::Destroy(object);
  engine::Destroy(camera.Owner());
  engine::Application::Current().Step(0);
}

// What the design tables show, by the icon's asset.
using Models = std::map<std::string, engine::Template<>>;

void FindModels(const Json& json, Models& models) {
  if (json.IsArray()) {
    for (const Json& item : json.Items()) FindModels(item, models);
  }
  if (!json.IsObject()) return;
  for (const auto& [name, value] : json.Members()) FindModels(value, models);
  if (!json["icon"].IsText()) return;
  const std::string& name = json["icon"].AsText();
  const std::string icon = std::string(config::IconAssets::ResourcePath) + name;
  if (!json["visualId"].IsText()) {
    // A tool or a piece of furniture may have the same one.
    models.try_emplace(icon, std::string_view(name));
    return;
  }
  const std::string& visual = json["visualId"].AsText();
  const engine::Template<> furniture("Content/Furniture/" + visual);
  // Assigned, not tried: an entry with a visualId wins over one without, whichever comes first,
  // and of several the last one stays. Furniture is looked up first, and weapons only if there is
  // none.
  models[icon] = furniture ? furniture : config::WeaponVisualAssets::Get(visual)->models[0].model;
}

void DrawAll() {
  config::Tables tables;
  tables.Initialize();
  Models models;
  for (config::IRemoteBase* table : tables.All()) {
    FindModels(dynamic_cast<config::RemoteBase*>(table)->ToDesignJson(), models);
  }
  for (const foundation::GlobalId id : tables.currencies.CurrencyIds()) {
    const config::CurrencyData& currency = *config::CurrencyAssets::Get(id);
    // Comes after the tables, so a currency's stack replaces whatever they gave for the same icon.
    models[currency.icon.Path()] = currency.StackModel();
  }
  for (const auto& [icon, model] : models) {
    // Caught for each icon, so one without a model doesn't keep the rest from being drawn.
    try {
      if (!model) throw std::runtime_error("It has no model");
      Draw(model, UsualSize, "assets/" + icon + ".png");
    } catch (const std::runtime_error& error) {  // it is drawn by hand
      std::printf("%s: %s\n", icon.c_str(), error.what());
    }
  }
}

int Run(int argc, char** argv) {
  int size = UsualSize;
  const std::string_view sizeText = argc > 3 ? argv[3] : "192";
  const auto [end, error] =
      std::from_chars(sizeText.data(), sizeText.data() + sizeText.size(), size);
  // from_chars stops at the first character it can't use, so *end must be the closing zero: 64px
  // is refused. A single argument lacks its file, and a size of 1024 already means drawing at
  // 4096.
  if (argc == 2 || argc > 4 || error != std::errc{} || *end || size < 1 || size > 1024) {
    std::fputs(Usage, stderr);
    return 2;
  }
  engine::Application application;
  const auto display = engine::Display::Offscreen({64, 64});
  content::RegisterContent();
  if (argc == 1) {
    DrawAll();
  } else {
    const engine::Template<> source{std::string_view(argv[1])};
    if (!source) throw std::runtime_error("There is no template " + std::string(argv[1]));
    Draw(source, size, argv[2]);
  }
  // Errors that were only logged count as well, even if the pictures were written.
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
