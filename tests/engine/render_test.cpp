/*
 * Checks visibility, shared meshes, particles and draw lists without a display, then draws real
 * frames and looks at single pixels. The picture tests put objects before a fixed camera, call
 * Draw, which steps the application and captures the frame, and find their pixels through the
 * camera's own projection. Colours are mostly compared channel against channel with a margin,
 * because light and shade change the exact values.
 */
#include "engine/render.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/display.h"
#include "engine/gfx/draw_list.h"
#include "engine/log.h"
#include "engine/mesh_builder.h"
#include "engine/particle_effect.h"
#include "engine/transform.h"

namespace engine {
namespace {

// Collects the calls in order, so one comparison shows a missing, a repeated and a misplaced one.
struct Watcher : Component {
  void OnBecameVisible() override { told += "+"; }
  void OnBecameInvisible() override { told += "-"; }
  std::string told;
};

std::shared_ptr<Mesh> Cube() {
  return SharedMesh("Cube", [](MeshBuilder& cube) { cube.Box({}, {1, 1, 1}, 0); });
}

TEST(Renderer, WithoutADisplayEverythingActiveIsVisible) {
  Application app;
  SceneObject& object = NewObject("Far away");
  object.Transform().Position({0, 0, -1e6f});
  auto& renderer = object.AddComponent<MeshRenderer>(Cube());
  auto& watcher = object.AddComponent<Watcher>();
  // Visibility is settled during a step, so a new renderer is not visible yet. The second step
  // must not report it again.
  EXPECT_FALSE(renderer.IsVisible());
  app.Step(0.1f);
  app.Step(0.1f);
  EXPECT_EQ(watcher.told, "+");
  renderer.Enabled(false);
  app.Step(0.1f);
  EXPECT_EQ(watcher.told, "+-");
  EXPECT_FALSE(renderer.IsVisible());
  renderer.Enabled(true);
  app.Step(0.1f);
  EXPECT_EQ(watcher.told, "+-+");
}

TEST(Renderer, HasASlotForEachPartOfItsMesh) {
  Application app;
  MeshBuilder builder;
  builder.Plane({}, {1, 1}).Slot(2).Plane({}, {1, 1});
  auto& renderer = NewObject("Object").AddComponent<MeshRenderer>(builder.Build());
  // The highest slot in use decides, so slot 1 counts although nothing was built in it. Valid
  // slots are 0 to 2.
  EXPECT_EQ(renderer.MaterialCount(), 3u);
  EXPECT_THROW(renderer.SharedMaterial(3, nullptr), std::out_of_range);
  EXPECT_THROW(renderer.Properties(3, {}), std::out_of_range);
}

TEST(SharedMesh, ACopiedFunctionThatKeptTheNameIsToldOnce) {
  Application app;
  const LogCapture log;
  EXPECT_EQ(Cube(), Cube());
  EXPECT_EQ(log.Errors(), 0);
  for (int i = 0; i < 2; ++i) {
    // Another function under a name already taken. It is the same one in both rounds, so the
    // mistake is logged once.
    SharedMesh("Cube", [](MeshBuilder& ball) { ball.Rock({}, {1, 1, 1}, 0, 1); });
  }
  EXPECT_EQ(log.Errors("\"Cube\""), 1);
}

TEST(ParticleEffect, EmitsUntilItsTimeIsOverAndLetsThemLive) {
  Application app;
  ParticleSettings settings;
  settings.burst = 5;
  settings.rate = 10;
  settings.duration = 1;
  settings.lifetime = 0.55f;
  auto& effect = NewObject("Sparks").AddComponent<ParticleEffect>(settings);
  EXPECT_FALSE(effect.IsPlaying());
  effect.Play();
  EXPECT_EQ(effect.ParticleCount(), 5u);
  for (int i = 0; i < 10; ++i) app.Step(0.1f);
  // After 1 second the burst of 5 is long gone. At 10 per second and a life of 0.55 seconds, 5 or
  // 6 of the later ones are alive.
  EXPECT_NEAR(static_cast<double>(effect.ParticleCount()), 5, 1);
  EXPECT_TRUE(effect.IsPlaying());
  // Another 0.7 seconds outlast the last particle; until then the effect counts as playing
  // although it emits no more.
  for (int i = 0; i < 7; ++i) app.Step(0.1f);
  EXPECT_FALSE(effect.IsPlaying());
}

TEST(DrawList, AClipIsCutByTheOneAroundIt) {
  DrawList list;
  list.PushClip({0, 0, 10, 10});
  list.PushClip({5, -5, 10, 10});
  // x from 5 to 15 is cut at 10, and y from -5 to 5 is cut at 0, which leaves 5 by 5.
  EXPECT_EQ(list.Clip(), (Rect{5, 0, 5, 5}));
  list.PushClip({20, 20, 5, 5});
  // The two do not meet; the size must be zero and not negative.
  EXPECT_EQ(list.Clip().Size(), Vector2());
  list.PopClip();
  list.PopClip();
  EXPECT_EQ(list.Clip(), (Rect{0, 0, 10, 10}));
}

TEST(DrawList, PlainBoxesDontEndABatch) {
  const auto texture = std::make_shared<Texture>(2, 2), other = std::make_shared<Texture>(2, 2);
  DrawList list;
  list.Box({0, 0, 1, 1}, BoxStyle(Color{}));
  list.Image({0, 0, 1, 1}, texture);
  // A plain box needs no texture of its own and can join the batch of the image before it. Only
  // the second texture starts a new command.
  list.Box({0, 0, 1, 1}, BoxStyle(Color{}));
  EXPECT_EQ(list.Commands().size(), 1u);
  list.Image({0, 0, 1, 1}, other);
  EXPECT_EQ(list.Commands().size(), 2u);
}

// Draws real frames into memory.
class PictureTest : public testing::Test {
 protected:
  void SetUp() override {
    app.ScreenSize({160, 120});
    try {
      display = Display::Offscreen({160, 120});
    } catch (const DisplayError& error) {
      // Where no display can be made, the picture tests are skipped and do not fail.
      GTEST_SKIP() << error.what();
    }
    NewObject("Camera").AddComponent<Camera>();
    // Ten up and ten back, tilted by 45 degrees: the origin lies in the middle of the picture.
    Camera::Main()->Transform().Place({0, 10, -10}, Quaternion::Euler(45, 0, 0));
  }
  // The painter is global and would go on drawing in the tests that follow.
  void TearDown() override { SetCanvasPainter(nullptr); }

  SceneObject& Put(std::shared_ptr<Mesh> mesh, Vector3 place, Color color = {}) {
    SceneObject& object = NewObject("Object");
    auto material = std::make_shared<Material>();
    material->color = color;
    object.AddComponent<MeshRenderer>(std::move(mesh), material);
    object.Transform().Position(place);
    return object;
  }
  void Draw() {
    app.Step(0.1f);
    picture = display->Capture();
  }
  // Counted from the lower left.
  Color At(Vector2 screen) const {
    // The rows of the picture run from the top down: screen height 0 is row 119. Each pixel has
    // four bytes, and alpha is set to 1 so that colours can be compared whole.
    const auto x = static_cast<size_t>(screen.x), y = static_cast<size_t>(119 - screen.y);
    const uint8_t* pixel = &picture->Pixels()[(y * 160 + x) * 4];
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, 1};
  }
  Color At(Vector3 world) const {
    const Vector3 screen = Camera::Main()->WorldToScreen(world);
    return At(Vector2{screen.x, screen.y});
  }

  Application app;
  std::unique_ptr<Display> display;
  std::shared_ptr<Texture> picture;
};

TEST_F(PictureTest, ThingsStandWhereTheCameraSaysAndThrowShadows) {
  Put(MeshBuilder().Plane({}, {40, 40}).Build(), {});
  Put(Cube(), {-2, 2, 0}, {1, 0, 0});
  Put(Cube(), {2, 0.5f, 0}, {0, 0, 1});
  Draw();
  const Color red = At({-2, 2.5f, 0}), blue = At({2, 1, 0}), floor = At({0, 0, -3});
  EXPECT_GT(red.r, red.b + 0.4f);
  EXPECT_GT(blue.b, blue.r + 0.4f);
  EXPECT_GT(floor.g, 0.8f);
  // Along the sun's light from the cube down to the floor.
  const Vector3 sun = WorldLighting().sunDirection;
  // The factor makes the way down exactly 2, from the cube's middle to the floor: with sun.y at
  // -0.5 it would be 4.
  const Color shade = At(Vector3{-2, 2, 0} + sun * (2 / -sun.y));
  EXPECT_LT(shade.g, floor.g - 0.15f);
}

TEST_F(PictureTest, SomeThingsAreOutlinedBehindWhatHidesThem) {
  // A narrow view enlarges things, so that an outline is wide enough to be found.
  Camera::Main()->FieldOfView(16);
  Put(MeshBuilder().Plane({}, {40, 40}).Build(), {});
  // This box hides the cube at x = 0 completely. The low one after it covers only the foot of the
  // cube at x = 2, which should not bring out an outline.
  Put(MeshBuilder().Box({}, {2.2f, 3, 1}).Build(), {0, 4, -3}, {1, 0, 0});
  Put(MeshBuilder().Box({}, {1, 0.4f, 0.1f}).Build(), {2, 0.2f, -0.6f}, {1, 0, 0});
  auto found = std::make_shared<Material>();
  found->color = {0, 1, 0};
  found->behind = {0, 0, 1};
  for (const float x : {0.0f, 2.0f}) {
    Put(Cube(), {x, 0.6f, 0}).GetComponent<MeshRenderer>()->SharedMaterial(0, found);
  }
  Draw();
  // The most blue in a row of pixels around the place.
  const auto blue = [&](Vector3 place) {
    // The outline runs along the edge of the hidden cube and not through its middle, so the row is
    // searched 22 pixels to either side.
    const Vector3 middle = Camera::Main()->WorldToScreen(place);
    float most = 0;
    for (float x = -22; x <= 22; ++x) most = std::max(most, At(Vector2{middle.x + x, middle.y}).b);
    return most;
  };
  const Color hidden = At({0, 0.6f, 0}), free = At({2, 1.1f, 0});
  EXPECT_GT(hidden.r, hidden.b + 0.4f);
  EXPECT_GT(blue({0, 0.6f, 0}), hidden.b + 0.1f);
  EXPECT_GT(free.g, free.b + 0.4f);
  // Low things in front of it are no reason.
  EXPECT_LT(At({2, 0.2f, -0.66f}).b, 0.3f);
}

TEST_F(PictureTest, WhatTheCameraMissesIsInvisible) {
  auto& seen = Put(Cube(), {}).AddComponent<Watcher>();
  // Behind the camera, which stands at z = -10 and looks towards positive z. Never having been
  // visible, it is not told that it became invisible either.
  auto& missed = Put(Cube(), {0, 0, -60}).AddComponent<Watcher>();
  Draw();
  EXPECT_EQ(seen.told, "+");
  EXPECT_EQ(missed.told, "");
  seen.Transform().Position({100, 0, 0});
  Draw();
  EXPECT_EQ(seen.told, "+-");
}

TEST_F(PictureTest, EqualThingsShareDrawCalls) {
  for (int i = 0; i < 300; ++i) {
    auto& object = NewObject("Copy");
    object.AddComponent<MeshRenderer>(Cube());
    // 15 rows of 20, close enough together to be in view all at once. One draw call for each copy
    // would make 300.
    object.Transform().Position(
        {static_cast<float>(i % 20) * 0.2f - 2, 0, static_cast<float>(i / 20) * 0.2f});
  }
  Draw();
  EXPECT_LE(GetRenderCounters().drawCalls, 4);
  EXPECT_GE(GetRenderCounters().triangles, 300 * 12);
}

TEST_F(PictureTest, ASkinnedMeshGoesWithItsBones) {
  SceneObject& body = NewObject("Body");
  SceneObject& bone = NewObject("Bone", &body);
  body.Transform().Position({0, 0, 2});
  auto& renderer = body.AddComponent<SkinnedMeshRenderer>();
  renderer.Mesh(MeshBuilder().Color({1, 0, 0}).Box({}, {1, 1, 1}).Build());
  renderer.Bones({bone.Transform()});
  bone.Transform().LocalPosition({2, 0, 0});
  Draw();
  // The only bone stands at {2, 0, 2}, and the cube must be drawn there. The body's own place at
  // {0, 0, 2} has to stay empty.
  EXPECT_GT(At({2, 0.5f, 2}).r, At({2, 0.5f, 2}).b + 0.4f);
  EXPECT_LT(At({0, 0.5f, 2}).r, At({0, 0.5f, 2}).b + 0.2f);
}

TEST_F(PictureTest, AnIconHasASeeThroughBackground) {
  Put(Cube(), {}, {1, 0, 0});
  const auto icon = RenderPicture(*Camera::Main(), 64, 64);
  ASSERT_TRUE(icon);
  // The alpha of the first pixel, a corner that the cube does not reach.
  EXPECT_EQ(icon->Pixels()[3], 0);
  const uint8_t* middle = &icon->Pixels()[(32 * 64 + 32) * 4];
  EXPECT_EQ(middle[3], 255);
  EXPECT_GT(middle[0], middle[1] + 60);
  // Rendering the icon at 64 by 64 must leave the screen's size as it was.
  EXPECT_EQ(app.ScreenSize(), Vector2(160, 120));
}

TEST_F(PictureTest, CanvasesLieOverTheWorldInTheirOrder) {
  Put(MeshBuilder().Plane({}, {40, 40}).Build(), {});
  SetCanvasPainter([](std::vector<CanvasLayer>& layers) {
    layers.resize(3);
    // First in the list but higher in order, so this layer has to be drawn over the next one.
    layers[0].order = 1;
    layers[0].list.Box({20, 20, 40, 40}, BoxStyle({1, 0, 0}, 10));
    // Cuts the blue box, which would reach to 110, at x = 80; the check at 85 relies on it.
    layers[1].list.PushClip({0, 0, 80, 60});
    layers[1].list.Box({10, 10, 100, 100}, BoxStyle(Color{0, 0, 1}));
    layers[2].inWorld = true;
    layers[2].toWorld =
        Matrix4::Place({3, 1, 0}, Quaternion::Euler(45, 0, 0), Vector3::One() * 0.01f);
    layers[2].list.Box({-50, -50, 100, 100}, BoxStyle(Color{0, 1, 0}));
  });
  Draw();
  const Color red{1, 0, 0}, blue{0, 0, 1}, green{0, 1, 0};
  EXPECT_EQ(At(Vector2{40, 40}), red);
  // The corner's circle has its middle at {30, 30} and a radius of 10. This point is about 12.7
  // away, so the red box leaves it to the blue one below.
  EXPECT_EQ(At(Vector2{21, 21}), blue) << "round corner";
  EXPECT_EQ(At(Vector2{15, 15}), blue);
  EXPECT_NE(At(Vector2{85, 40}), blue) << "clipped";
  EXPECT_EQ(At(Vector3{3, 1, 0}), green);
}

}  // namespace
}  // namespace engine
