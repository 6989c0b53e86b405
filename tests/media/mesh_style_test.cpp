/*
 * Checks how a mesh gets its vertex colours: the calculation of a single colour, the conversions
 * beneath it, and the sharing of finished meshes. A style component looks for a mesh already
 * coloured with its preset and puts it into the renderer, leaving the source mesh as it was.
 * Changing a preset therefore needs an explicit invalidation to reach meshes in use.
 */
#include "media/mesh_style/mesh_style.h"

#include "engine/application.h"
#include "engine/log.h"
#include "media/mesh_style/color_converter.h"

namespace media {
namespace {

using engine::Color;

std::shared_ptr<KMeshPreset> Preset() {
  auto preset = std::make_shared<KMeshPreset>();
  // Red at 0, blue at 0.5 and no key after that, so the range beyond the last key can be tested.
  preset->gradient.colorKeys = {{{1, 0, 0}, 0}, {{0, 0, 1}, 0.5f}};
  return preset;
}

void ExpectColor(Color actual, Color expected, const std::string& name) {
  EXPECT_NEAR(actual.r, expected.r, 1e-4) << name;
  EXPECT_NEAR(actual.g, expected.g, 1e-4) << name;
  // Alpha is left out of the comparison.
  EXPECT_NEAR(actual.b, expected.b, 1e-4) << name;
}

TEST(MeshStyle, ColoursComeFromGradientShadeAndShift) {
  struct Case {
    engine::Vector2 uv;
    float hue, saturation, lightness;
    Color expected;
  };
  // The first coordinate picks from the gradient: 0.25 is half-way to blue, 0.8 lies past the last
  // key and gives the first colour. The second shades: 0.5 keeps the colour, 0.25 halves it, 0.75
  // goes half-way to white, -3 is held at black, and NaN ends as white. A hue of 1 is a full turn;
  // without saturation, red is a grey of 0.5, and 0.1 of lightness makes it 0.6.
  const Case cases[] = {
      {{0, 0.5f}, 0, 1, 0, {1, 0, 0}},        {{0.25f, 0.5f}, 0, 1, 0, {0.5f, 0, 0.5f}},
      {{0.8f, 0.5f}, 0, 1, 0, {1, 0, 0}},     {{0, 0.25f}, 0, 1, 0, {0.5f, 0, 0}},
      {{0, 0.75f}, 0, 1, 0, {1, 0.5f, 0.5f}}, {{0, -3}, 0, 1, 0, {0, 0, 0}},
      {{0, NAN}, 0, 1, 0, {1, 1, 1}},         {{0, 0.5f}, 1, 1, 0, {1, 0, 0}},
      {{0, 0.5f}, 1 / 3.0f, 1, 0, {0, 1, 0}}, {{0, 0.5f}, 0, 0, 0.1f, {0.6f, 0.6f, 0.6f}},
  };
  for (const Case& tested : cases) {
    const auto preset = Preset();
    preset->hue = tested.hue;
    preset->saturation = tested.saturation;
    preset->lightness = tested.lightness;
    ExpectColor(KMeshStyleJob::ColorOf(tested.uv, *preset), tested.expected, tested.uv.ToString());
  }
}

TEST(MeshStyle, ColourModelsLeadThereAndBack) {
  // Blue, red and green take turns as the largest channel, which decides how the hue is worked
  // out.
  for (const Color color : {Color{0.2f, 0.4f, 0.9f}, Color{0.9f, 0.5f, 0.1f}, Color{0.3f, 1, 0}}) {
    ExpectColor(ColorConverter::HSLToRGB(ColorConverter::RGBToHSL(color)), color, "HSL");
    ExpectColor(ColorConverter::OklabToRGB(ColorConverter::RGBToOklab(color)), color, "Oklab");
  }
  const OklabColor white = ColorConverter::LinearToOklab(1, 1, 1);
  EXPECT_NEAR(white.L, 1, 1e-4);
  EXPECT_NEAR(white.a, 0, 1e-4);
}

TEST(MeshStyle, ObjectsShareTheirColouredMesh) {
  engine::Application app;
  const auto mesh =
      std::make_shared<engine::Mesh>("Leaf", std::vector<engine::MeshVertex>(3, {.uv = {0, 0.5f}}),
                                     std::vector<uint32_t>{0, 1, 2});
  const auto styled = [&](std::shared_ptr<KMeshPreset> preset) {
    auto& object = engine::NewObject("Leaf");
    auto& renderer = object.AddComponent<engine::MeshRenderer>(mesh);
    auto& style = object.AddComponent<KMeshStyle>();
    style.meshFilter = renderer;
    style.preset = std::move(preset);
    // The style needs a frame to do its work before the mesh is read.
    app.Step(0.1f);
    return renderer.Mesh();
  };
  const auto preset = Preset();
  const auto first = styled(preset);
  EXPECT_NE(first, mesh);
  ExpectColor(first->Vertices()[0].color, {1, 0, 0}, "coloured");
  EXPECT_EQ(styled(preset), first);
  // Sharing goes by the preset object, not by its content: an equal but separate preset gets its
  // own mesh.
  EXPECT_NE(styled(Preset()), first);
  EXPECT_EQ(mesh->Vertices()[0].color, Color());
  preset->gradient.colorKeys[0].color = {0, 1, 0};
  KMeshStyleCache::Invalidate(preset);
  // The mesh obtained earlier is recoloured in place, so renderers that hold it need no new one.
  ExpectColor(first->Vertices()[0].color, {0, 1, 0}, "coloured anew");
  KMeshStyleCache::Clear();
  EXPECT_NE(styled(preset), first);

  engine::LogCapture log;
  // Without a preset, or with a mesh that can't be read, the renderer keeps its original mesh and
  // an error is logged.
  EXPECT_EQ(styled(nullptr), mesh);
  EXPECT_EQ(log.Errors("[KMeshStyle] Style preset is NULL"), 1);
  mesh->Readable(false);
  EXPECT_EQ(styled(preset), mesh);
  EXPECT_EQ(log.Errors("mesh must be isReadable true"), 1);
}

}  // namespace
}  // namespace media
