/*
 * Draws the currency models and registers a template for each, along with its loot. A table pairs
 * each name with the function that draws it; the registered template enlarges the drawing and puts
 * it on a new object. The functions draw in their own measures with the ground at 0, and layers of
 * different colours stand out slightly from each other so that each stays visible.
 */
#include "content/currency_models.h"

#include "content/palette.h"
#include "content/payment/loot.h"
#include "engine/mesh_builder.h"
#include "engine/template.h"
#include "presentation/presenters/model_view.h"

namespace content {
namespace {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

// All about as wide as a hand's breadth of the hero, so that a back full of them stays readable.

void Coin(MeshBuilder& coin) {
  const Color gold{1.0f, 0.78f, 0.22f};
  // The orange disc is 0.07 high, the gold one ends at 0.08 and the white mark at 0.095, so each
  // shows above the one below.
  coin.Color(Orange).Cylinder({0, 0, 0}, 0.17f, 0.07f, 0.015f, 18);
  coin.Color(gold).Cylinder({0, 0.05f, 0}, 0.135f, 0.03f, 0.01f, 18);
  coin.Color(White).Box({0, 0.085f, 0}, {0.045f, 0.02f, 0.13f}, 0.006f);
}

void Log(MeshBuilder& log) {
  // Lays the upright cylinders on their side, lifted by the radius of 0.09 so that the log rests
  // on the ground.
  log.Move({0, 0.09f, 0}, Quaternion::Euler(0, 0, 90));
  log.Color(Lerp(WoodDark, Wood, 0.35f)).Cylinder({0, -0.21f, 0}, 0.09f, 0.42f, 0.012f, 10);
  // Each inner layer is thinner but longer than the one around it, 0.42, 0.44 and 0.448, so the
  // rings show at both ends.
  log.Color(WoodLight).Cylinder({0, -0.22f, 0}, 0.07f, 0.44f, 0.005f, 10);
  log.Color(Wood).Cylinder({0, -0.224f, 0}, 0.035f, 0.448f, 0.004f, 8);
}

void Boulder(MeshBuilder& stone) {
  stone.Faces({Lerp(palette::Stone, White, 0.35f), palette::Stone, StoneDark});
  stone.Rock({0, 0.11f, 0}, {0.19f, 0.12f, 0.16f}, 0.18f, 4);
}

void Ingot(MeshBuilder& ingot) {
  ingot.Faces({Lerp(Iron, White, 0.55f), Lerp(Iron, Blue, 0.25f), Iron});
  ingot.Box({0, 0.035f, 0}, {0.38f, 0.07f, 0.18f}, 0.015f);
  // Narrower than the lower block and sunk 0.01 into it, which gives the step without a gap.
  ingot.Box({0, 0.085f, 0}, {0.31f, 0.05f, 0.12f}, 0.015f);
}

void Apple(MeshBuilder& apple) {
  apple.Color(Red).Sphere({0, 0.12f, 0}, {0.14f, 0.125f, 0.14f}, 12);
  apple.Color(WoodDark).Capsule({0, 0.22f, 0}, {0.025f, 0.30f, 0}, 0.014f, 0.014f, 6);
  // The leaf is drawn at the origin and carried to the stalk by Move. Anything added after this
  // would be moved too.
  apple.Color(LeafLight).Move({0.07f, 0.28f, 0}, Quaternion::Euler(0, 20, 25));
  apple.Sphere({}, {0.065f, 0.015f, 0.035f}, 8);
}

void Plank(MeshBuilder& plank) {
  for (const float z : {-0.075f, 0.075f}) {
    plank.Color(z < 0 ? WoodLight : Lerp(WoodLight, Wood, 0.45f));
    // Two boards of 0.135, 0.15 apart, leave a gap of 0.015 between them. The nails stand 0.006
    // out of the wood.
    plank.Box({0, 0.035f, z}, {0.46f, 0.07f, 0.135f}, 0.012f);
    for (const float x : {-0.18f, 0.18f}) {
      plank.Color(WoodDark).Box({x, 0.07f, z}, {0.025f, 0.012f, 0.025f}, 0.004f);
    }
  }
}

void Tile(MeshBuilder& tile) {
  tile.Color(Plaster).Box({0, 0.03f, 0}, {0.34f, 0.06f, 0.34f}, 0.012f);
  for (const float x : {-0.08f, 0.08f}) {
    for (const float z : {-0.08f, 0.08f}) {
      // The product is positive where both signs agree, so the two tiles on one diagonal are teal
      // and the others light. The plaster shows in the joints of 0.015.
      tile.Color(x * z > 0 ? Lerp(Teal, White, 0.35f) : Lerp(White, Sand, 0.2f))
          .Box({x, 0.06f, z}, {0.145f, 0.024f, 0.145f}, 0.008f);
    }
  }
}

void PaintBucket(MeshBuilder& bucket) {
  bucket.Color(Lerp(palette::Stone, White, 0.4f)).Cone({0, 0, 0}, 0.12f, 0.145f, 0.22f, 0.012f, 14);
  // Reaches from 0.20 to 0.23, just above the bucket's rim at 0.22, so that the paint is seen from
  // above.
  bucket.Color(Teal).Cylinder({0, 0.20f, 0}, 0.128f, 0.03f, 0.01f, 14);
  // It has run over a little.
  bucket.Box({0.05f, 0.155f, -0.135f}, {0.05f, 0.12f, 0.03f}, 0.012f);
  bucket.Box({-0.02f, 0.175f, -0.137f}, {0.04f, 0.07f, 0.03f}, 0.012f);
}

void Star(MeshBuilder& star) {
  std::vector<Vector2> outline;
  for (int i = 0; i < 10; ++i) {
    // Ten points, 36 degrees apart, go in turn to the tips and the notches: point 0 is a tip at 0,
    // 0.2 and point 1 a notch at about 0.056, 0.077.
    const float radius = i % 2 ? 0.095f : 0.2f, turn = engine::Pi * static_cast<float>(i) / 5;
    outline.push_back({radius * std::sin(turn), radius * std::cos(turn)});
  }
  star.Faces({Lerp(Blue, White, 0.45f), Blue, Blue}).Extrude(outline, 0, 0.07f, 0.018f);
}

}  // namespace

void RegisterCurrencyModels() {
  const std::pair<const char*, void (*)(MeshBuilder&)> models[] = {
      {"Coin", Coin},   {"Log", Log},     {"StoneLump", Boulder}, {"Ingot", Ingot},
      {"Apple", Apple}, {"Plank", Plank}, {"Tile", Tile},         {"PaintBucket", PaintBucket},
      {"Star", Star},
  };
  for (const auto& [name, build] : models) {
    // Name and function are captured by value, because the template is used after this loop has
    // ended. The names are literals, so the pointers stay valid.
    engine::RegisterTemplate(name, [name, build]() -> presentation::CurrencyModelView& {
      engine::SceneObject& model = engine::NewObject(name);
      model.AddComponent<engine::MeshRenderer>(engine::SharedMesh(name, [&](MeshBuilder& larger) {
        // Drawn at its own size first and enlarged as a whole, since some of the functions use
        // Move themselves. A coin's radius of 0.17 becomes 0.2125.
        MeshBuilder mesh;
        build(mesh);
        // A little larger than life: the camera is far away.
        larger.Move({}, {}, {1.25f, 1.25f, 1.25f}).Add(*mesh.Build());
      }));
      return model.AddComponent<presentation::CurrencyModelView>();
    });
    RegisterLoot(name);
  }
}

}  // namespace content
