/*
 * Builds furniture meshes from rounded boxes, cylinders and a few rounder shapes. Each public
 * function hands SharedMesh a name and a recipe, and the recipe adds parts in model space, with
 * the ground at y = 0. A colour holds until the next Color call, so the order of the calls decides
 * what is painted how. Backs and headboards lie at positive z and closet doors at negative z, and
 * a new piece has to face the same way.
 */
#include "content/decor/furniture_models.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::MeshBuilder;
using engine::SharedMesh;
using engine::Vector3;
using namespace palette;

namespace {

// New boards lie a little higher than a floor's places.
constexpr float OnBoards = 0.03f;

// Four, under the corners of a body of this size.
void AddLegs(MeshBuilder& body, Vector3 size, float thickness) {
  for (const float x : {-0.5f, 0.5f}) {
    for (const float z : {-0.5f, 0.5f}) {
      // Moving the centre in by half a thickness keeps the outer faces flush with the size: 0.62
      // wide with legs of 0.08 gives centres at ±0.27 and outer faces at ±0.31. The colour is
      // whatever the caller set last.
      body.Box({x * (size.x - thickness), size.y / 2, z * (size.z - thickness)},
               {thickness, size.y, thickness}, 0.015f);
    }
  }
}

void AddBed(MeshBuilder& bed, engine::Color blanket) {
  bed.Color(Wood).Box({0, 0.22f, 0}, {1.3f, 0.2f, 2}, 0.04f);
  // The legs end at 0.2 while the frame starts at 0.12, so they reach into it and no gap shows.
  AddLegs(bed, {1.3f, 0.2f, 2}, 0.12f);
  bed.Box({0, 0.55f, 0.98f}, {1.34f, 0.7f, 0.1f}, 0.05f);
  bed.Color(White).Box({0, 0.38f, 0}, {1.2f, 0.18f, 1.88f}, 0.07f);
  bed.Box({0, 0.52f, 0.68f}, {0.8f, 0.14f, 0.36f}, 0.06f);
  // The blanket is 0.06 wider than the mattress and hangs over both sides. It ends at z = 0.39,
  // short of the pillow, which starts at 0.5.
  bed.Color(blanket).Box({0, 0.43f, -0.28f}, {1.26f, 0.16f, 1.34f}, 0.07f);
}

}  // namespace

MeshHandle GardenChair() {
  return SharedMesh("GardenChair", [](MeshBuilder& chair) {
    chair.Color(WoodDark);
    AddLegs(chair, {0.62f, 0.42f, 0.6f}, 0.08f);
    chair.Color(WoodLight).Box({0, 0.45f, 0}, {0.7f, 0.08f, 0.66f}, 0.02f);
    for (const float x : {-0.24f, 0.0f, 0.24f}) {
      chair.Box({x, 0.82f, 0.3f}, {0.17f, 0.72f, 0.06f}, 0.02f);
    }
    chair.Color(Teal).Box({0, 0.52f, -0.02f}, {0.56f, 0.08f, 0.52f}, 0.035f);
    chair.ShadeGround(0.5f, 0.25f);
  });
}

MeshHandle Armchair() {
  return SharedMesh("Armchair", [](MeshBuilder& chair) {
    chair.Color(WoodDark);
    AddLegs(chair, {0.8f, 0.14f, 0.7f}, 0.09f);
    chair.Color(Brick).Box({0, 0.3f, 0}, {0.95f, 0.34f, 0.82f}, 0.08f);
    chair.Box({0, 0.72f, 0.34f}, {0.9f, 0.72f, 0.22f}, 0.1f);
    for (const float x : {-0.43f, 0.43f}) chair.Box({x, 0.5f, 0}, {0.2f, 0.42f, 0.8f}, 0.09f);
    chair.Color(Pink).Box({0, 0.52f, -0.06f}, {0.62f, 0.14f, 0.62f}, 0.06f);
    chair.ShadeGround(0.5f, 0.25f);
  });
}

MeshHandle StripedCarpet() {
  return SharedMesh("StripedCarpet", [](MeshBuilder& carpet) {
    constexpr int Stripes = 7;
    constexpr float Width = 2.1f / Stripes;
    for (int i = 0; i < Stripes; ++i) {
      // Centres the row on the origin: with 7 stripes of 0.3 the first lies at -0.9 and the last
      // at 0.9, so the edges are at ±1.05. An odd number of stripes gives both ends the same
      // colour.
      const float x = Width * (static_cast<float>(i) - (Stripes - 1) / 2.0f);
      carpet.Color(i % 2 ? Plaster : Teal)
          .Box({x, OnBoards + 0.01f, 0}, {Width, 0.04f, 1.4f}, 0.01f);
    }
  });
}

MeshHandle RoundCarpet() {
  return SharedMesh("RoundCarpet", [](MeshBuilder& carpet) {
    const Vector3 floor{0, OnBoards, 0};
    // The three discs share one base, and each smaller one is 0.01 thicker. Their tops lie at
    // 0.05, 0.06 and 0.07, so no two of them share a plane and flicker.
    carpet.Color(Brick).Cylinder(floor, 1, 0.02f, 0.01f, 28);
    carpet.Color(Plaster).Cylinder(floor, 0.78f, 0.03f, 0.01f, 28);
    carpet.Color(Pink).Cylinder(floor, 0.55f, 0.04f, 0.01f, 28);
  });
}

MeshHandle WoodenTable() {
  return SharedMesh("WoodenTable", [](MeshBuilder& table) {
    table.Color(WoodDark);
    AddLegs(table, {1.3f, 0.7f, 0.75f}, 0.1f);
    table.Color(WoodLight).Box({0, 0.74f, 0}, {1.5f, 0.1f, 0.95f}, 0.03f);
    // Stands exactly on the table top, which ends at 0.74 + 0.05 = 0.79. A cylinder is placed by
    // its base, a box by its centre.
    table.Color(White).Cylinder({0.25f, 0.79f, 0}, 0.1f, 0.16f, 0.02f, 12);
    table.Color(Leaf).Rock({0.25f, 1.05f, 0}, {0.16f, 0.14f, 0.16f}, 0.15f, 4);
    table.ShadeGround(0.7f, 0.25f);
  });
}

MeshHandle StoneTable() {
  return SharedMesh("StoneTable", [](MeshBuilder& table) {
    table.Color(StoneDark).Cone({}, 0.36f, 0.2f, 0.68f, 0.04f);
    table.Color(Stone).Cylinder({0, 0.68f, 0}, 0.72f, 0.12f, 0.04f, 24);
    table.Color(Wood).Cylinder({0, 0.8f, 0}, 0.22f, 0.07f, 0.02f);
    table.Color(Red);
    for (const float x : {-0.09f, 0.09f}) table.Sphere({x, 0.92f, 0}, Vector3::One() * 0.09f, 10);
    table.ShadeGround(0.7f, 0.25f);
  });
}

MeshHandle SimpleBed() {
  return SharedMesh("SimpleBed", [](MeshBuilder& bed) {
    AddBed(bed, Blue);
    bed.ShadeGround(0.5f, 0.25f);
  });
}

MeshHandle CanopyBed() {
  return SharedMesh("CanopyBed", [](MeshBuilder& bed) {
    AddBed(bed, Pink);
    bed.Color(WoodDark);
    // The same helper makes the four tall posts here. They end at 1.7, just inside the canopy,
    // which starts at 1.67.
    AddLegs(bed, {1.4f, 1.7f, 2.1f}, 0.08f);
    bed.Color(Plaster).Box({0, 1.72f, 0.7f}, {1.5f, 0.1f, 0.8f}, 0.04f);
    for (const float x : {-0.68f, 0.68f}) bed.Box({x, 1.1f, 0.9f}, {0.07f, 1.2f, 0.3f}, 0.03f);
    bed.ShadeGround(0.5f, 0.25f);
  });
}

MeshHandle OakCloset() {
  return SharedMesh("OakCloset", [](MeshBuilder& closet) {
    closet.Color(Wood).Box({0, 0.9f, 0}, {1.2f, 1.7f, 0.55f}, 0.04f);
    closet.Color(WoodDark).Box({0, 1.78f, 0}, {1.3f, 0.1f, 0.65f}, 0.03f);
    closet.Box({0, 0.06f, 0}, {1.24f, 0.12f, 0.59f}, 0.02f);
    for (const float x : {-0.29f, 0.29f}) {
      closet.Color(WoodLight).Box({x, 0.93f, -0.28f}, {0.52f, 1.45f, 0.05f}, 0.02f);
      // A quarter of the door's offset puts the knobs at ±0.07, next to the gap between the doors.
      closet.Color(Yellow).Sphere({x * 0.25f, 0.9f, -0.33f}, Vector3::One() * 0.045f, 8);
    }
    closet.ShadeGround(0.6f, 0.25f);
  });
}

MeshHandle FurnitureBox() {
  return SharedMesh("FurnitureBox", [](MeshBuilder& box) {
    box.Color(WoodLight).Box({0, 0.4f, 0}, {0.9f, 0.8f, 0.8f}, 0.03f);
    // Both bands are 0.02 larger than the box in the directions they wrap, so they stand out by
    // 0.01 instead of sharing its faces.
    box.Color(Red).Box({0, 0.4f, 0}, {0.14f, 0.82f, 0.82f}, 0.02f);
    box.Box({0, 0.4f, 0}, {0.92f, 0.82f, 0.14f}, 0.02f);
    for (const float x : {-0.12f, 0.12f}) box.Sphere({x, 0.88f, 0}, {0.14f, 0.08f, 0.08f}, 10);
    box.ShadeGround(0.5f, 0.25f);
  });
}

}  // namespace content
