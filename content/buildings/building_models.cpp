/*
 * Builds the meshes of plants, work places and a cart from simple solids. Each function gives
 * SharedMesh a name and the steps that fill a MeshBuilder. The builder keeps state, so the order
 * of calls matters: colours last until the next Color or Faces, and Move sets the frame of the
 * shapes after it until another Move replaces it. Fronts, such as the shed's door and the fruit,
 * look towards negative z.
 */
#include "content/buildings/building_models.h"

#include <cmath>

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using engine::Vector3;
using namespace palette;

namespace {

// On the side of a round crown that the camera sees.
void AddFruit(MeshBuilder& plant, Vector3 center, Vector3 radii, int count, float size) {
  for (int i = 0; i < count; ++i) {
    // The half step keeps this strictly between 0 and 1: eight fruits run from 0.0625 to 0.9375.
    const float along = (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
    // About the golden angle, 137.5 degrees in radians. Successive fruits never line up in rows,
    // and the square root below spreads them evenly over the disc instead of crowding its middle.
    const float turn = 2.4f * static_cast<float>(i);
    // Staying under 0.85 keeps the root for z real and the fruits off the rim: z is at most about
    // -0.53.
    const float out = std::sqrt(along) * 0.85f;
    const Vector3 at{out * std::cos(turn), out * std::sin(turn), -std::sqrt(1 - out * out)};
    // The point lies on a unit sphere, and the radii stretch it to the crown's shape.
    plant.Sphere(center + Vector3{at.x * radii.x, at.y * radii.y, at.z * radii.z},
                 Vector3::One() * size, 8);
  }
}

}  // namespace

MeshHandle AppleTree() {
  return SharedMesh("AppleTree", [](MeshBuilder& tree) {
    tree.Color(WoodDark).Cone({0, 0, 0}, 0.2f, 0.13f, 1.2f, 0.03f, 10);
    tree.Faces({LeafLight, Leaf, GrassDark});
    // The main crown reaches down to 1.05 and so swallows the top of the trunk at 1.2.
    tree.Rock({0, 1.85f, 0}, {0.95f, 0.8f, 0.9f}, 0.1f, 13);
    tree.Rock({0.55f, 1.5f, -0.1f}, {0.5f, 0.42f, 0.5f}, 0.1f, 15);
    tree.Rock({-0.55f, 1.55f, 0}, {0.5f, 0.42f, 0.5f}, 0.1f, 18);
    tree.Color(Red);
    // Nearly the main crown's own centre and radii, so the apples sit half sunk in its surface.
    AddFruit(tree, {0, 1.8f, 0}, {1, 0.75f, 0.95f}, 11, 0.09f);
    tree.ShadeGround(1.4f, 0.25f);
  });
}

MeshHandle BerryBushes() {
  return SharedMesh("BerryBushes", [](MeshBuilder& bushes) {
    for (int i = 0; i < 3; ++i) {
      const Vector3 at{-0.7f + 0.7f * static_cast<float>(i), 0.36f, i == 1 ? 0.15f : 0};
      // The leaf colours are set anew for each bush, since the berries of the one before have
      // replaced them.
      bushes.Faces({LeafLight, Leaf, GrassDark}).Rock(at, {0.46f, 0.42f, 0.44f}, 0.12f, 21 + i);
      bushes.Color(i == 1 ? Blue : Pink);
      AddFruit(bushes, at, {0.46f, 0.4f, 0.46f}, 8, 0.055f);
    }
    bushes.ShadeGround(0.5f, 0.3f);
  });
}

MeshHandle Sawmill() {
  return SharedMesh("Sawmill", [](MeshBuilder& mill) {
    mill.Color(Wood).Box({0, 0.6f, 0}, {2, 0.12f, 0.7f}, 0.02f);
    for (const float x : {-0.85f, 0.85f}) {
      mill.Color(WoodDark).Box({x, 0.3f, 0}, {0.12f, 0.6f, 0.6f}, 0.02f);
      mill.Box({x, 1, 0.42f}, {0.1f, 2, 0.1f}, 0.02f);
    }
    // Cylinders stand along y, so a quarter turn sets the blade upright. Its centre is at 0.72 and
    // the table's top at 0.66, so a little more than half of it shows.
    mill.Move({0.1f, 0.72f, 0}, Quaternion::Euler(90, 0, 0));
    mill.Color(Stone).Cylinder({0, -0.02f, 0}, 0.34f, 0.04f, 0.01f, 18);
    mill.Color(Iron).Cylinder({0, -0.05f, 0}, 0.07f, 0.1f, 0.01f, 10);
    // The empty Move drops the blade's frame, or the log would be turned with it. The log lies on
    // the table: 0.78 less its radius of 0.12 is 0.66.
    mill.Move({}).Color(WoodLight).Capsule({-0.95f, 0.78f, 0.12f}, {-0.3f, 0.78f, 0.12f}, 0.12f);
    mill.Move({0, 2, 0.2f}, Quaternion::Euler(-16, 0, 0)).Color(Teal);
    mill.Box({}, {2.2f, 0.08f, 0.9f}, 0.02f);
    mill.ShadeGround(0.5f, 0.3f);
  });
}

MeshHandle Workbench() {
  return SharedMesh("Workbench", [](MeshBuilder& bench) {
    bench.Color(WoodLight).Box({0, 0.78f, 0}, {1.9f, 0.12f, 0.75f}, 0.02f);
    bench.Color(WoodDark);
    for (const float x : {-0.8f, 0.8f}) {
      // Legs end at 0.74, which is 0.02 inside the top, so no gap shows.
      for (const float z : {-0.28f, 0.28f}) bench.Box({x, 0.37f, z}, {0.12f, 0.74f, 0.12f}, 0.02f);
    }
    bench.Color(Wood).Box({0, 0.25f, 0}, {1.6f, 0.06f, 0.55f}, 0.01f);
    bench.Box({0, 1.3f, 0.34f}, {1.9f, 0.9f, 0.06f}, 0.02f);
    bench.Color(Iron).Box({0.7f, 0.95f, -0.3f}, {0.22f, 0.22f, 0.2f}, 0.03f);
    // The board's front is at z = 0.31. This handle, 0.06 deep around 0.28, just touches it; move
    // both together.
    bench.Color(Red).Box({-0.5f, 1.35f, 0.28f}, {0.08f, 0.45f, 0.06f}, 0.02f);
    bench.Color(Stone).Box({-0.5f, 1.58f, 0.28f}, {0.26f, 0.12f, 0.08f}, 0.02f);
    bench.Color(Blue).Box({0.1f, 1.4f, 0.28f}, {0.42f, 0.2f, 0.04f}, 0.02f);
    bench.ShadeGround(0.5f, 0.3f);
  });
}

MeshHandle ToolShed() {
  return SharedMesh("ToolShed", [](MeshBuilder& shed) {
    shed.Color(Teal).Box({0, 0.85f, 0.2f}, {1.9f, 1.7f, 0.9f}, 0.03f);
    // The door stands 0.02 out of the wall and its frame 0.05, so their faces do not share a plane
    // and flicker.
    shed.Color(WoodDark).Box({0, 0.75f, -0.24f}, {0.9f, 1.4f, 0.06f}, 0.01f);
    shed.Color(White);
    for (const float x : {-0.5f, 0.5f}) shed.Box({x, 0.8f, -0.26f}, {0.1f, 1.5f, 0.08f}, 0.01f);
    shed.Box({0, 1.52f, -0.26f}, {1.1f, 0.1f, 0.08f}, 0.01f);
    for (const float side : {-1.0f, 1.0f}) {
      // The roof halves mirror each other. Sloped by 28 degrees, each reaches about 0.57 inwards
      // from 0.55, so they just overlap at the ridge.
      shed.Move({side * 0.55f, 1.95f, 0.15f}, Quaternion::Euler(0, 0, -side * 28));
      shed.Color(Brick).Box({}, {1.3f, 0.1f, 1.25f}, 0.02f);
    }
    shed.Move({0.75f, 0.5f, -0.34f}, Quaternion::Euler(8, 0, 6)).Color(Wood);
    // Handle and head share the leaning frame: the head's centre at 0.52 sits on the handle's end
    // at 0.5.
    shed.Box({}, {0.05f, 1, 0.05f}, 0.01f).Color(Stone).Box({0, 0.52f, 0}, {0.2f, 0.26f, 0.05f});
    shed.ShadeGround(0.5f, 0.3f);
  });
}

MeshHandle CleaningCart() {
  return SharedMesh("CleaningCart", [](MeshBuilder& cart) {
    cart.Color(Blue).Box({0, 0.5f, 0}, {1, 0.5f, 0.6f}, 0.05f);
    cart.Color(Iron);
    for (const float x : {-0.35f, 0.35f}) {
      // Spheres flattened along z serve as wheels. Height and radius are both 0.13, so they touch
      // the ground.
      for (const float z : {-0.28f, 0.28f}) cart.Sphere({x, 0.13f, z}, {0.13f, 0.13f, 0.05f}, 10);
    }
    cart.Color(Yellow).Cylinder({0.22f, 0.74f, 0}, 0.18f, 0.28f, 0.03f, 12);
    for (const float x : {-0.35f, -0.1f}) {
      cart.Color(WoodLight).Capsule({x, 0.7f, 0}, {x - 0.08f, 1.5f, 0.1f}, 0.03f);
      // Repeats the shift of the handle's upper end; change both or the head comes off.
      cart.Color(Red).Box({x - 0.08f, 1.52f, 0.1f}, {0.2f, 0.2f, 0.1f}, 0.03f);
    }
    cart.ShadeGround(0.4f, 0.3f);
  });
}

MeshHandle Anvil() {
  return SharedMesh("Anvil", [](MeshBuilder& anvil) {
    anvil.Faces({WoodLight, WoodDark, WoodDark}).Cone({0, 0, 0}, 0.42f, 0.36f, 0.45f, 0.03f, 12);
    anvil.Color(Iron).Box({0, 0.5f, 0}, {0.5f, 0.1f, 0.34f}, 0.03f);
    // The parts overlap a little to hide the seams: the foot ends at 0.55, this waist spans 0.53
    // to 0.71, and the top begins at 0.7.
    anvil.Box({0, 0.62f, 0}, {0.28f, 0.18f, 0.22f}, 0.03f);
    anvil.Color(StoneDark).Box({0.04f, 0.78f, 0}, {0.72f, 0.16f, 0.3f}, 0.03f);
    anvil.Capsule({-0.3f, 0.79f, 0}, {-0.58f, 0.81f, 0}, 0.1f, 0.03f);
    anvil.Move({0.12f, 0.9f, 0}, Quaternion::Euler(0, 35, 0)).Color(WoodLight);
    anvil.Box({}, {0.5f, 0.05f, 0.05f}, 0.01f)
        .Color(Stone)
        .Box({0.24f, 0, 0}, {0.12f, 0.12f, 0.24f});
    anvil.ShadeGround(0.4f, 0.3f);
  });
}

}  // namespace content
