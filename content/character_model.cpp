/*
 * Makes the skinned body that the game's people share, with colours and headwear taken from a
 * look. The table of joints is the one source for the skeleton: BuildCharacter makes the bones
 * from it, and BuildBody reads the same places to shape the limbs, so that they bend where the
 * joints are. Shapes are given in the standing body's space, and each belongs to the bone chosen
 * last before it. Looks are turned into names under which their meshes are shared.
 */
#include "content/character_model.h"

#include <string>
#include <vector>

#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/transform.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

namespace {

// In the order of the mesh's bones; each stands at its joint.
struct Joint {
  const char* name;
  // An index into this table, or -1 for the root, which hangs on the owner. A parent must come
  // before its children, as BuildCharacter looks it up among the bones already made.
  int parent;
  Vector3 place;  // in the standing body
};
constexpr Joint Joints[] = {
    {"Hips", -1, {0, 0.62f, 0}},
    {"Spine", 0, {0, 0.72f, 0}},
    {"Chest", 1, {0, 0.84f, 0}},
    {"UpperChest", 2, {0, 0.96f, 0}},
    {"Head", 3, {0, 1.10f, 0}},
    {"LeftArm", 3, {-0.235f, 1.02f, 0}},
    {"LeftForearm", 5, {-0.27f, 0.80f, 0}},
    {"RightArm", 3, {0.235f, 1.02f, 0}},
    {"RightForearm", 7, {0.27f, 0.80f, 0}},
    {"LeftLeg", 0, {-0.105f, 0.60f, 0}},
    {"LeftShin", 9, {-0.105f, 0.33f, 0}},
    {"RightLeg", 0, {0.105f, 0.60f, 0}},
    {"RightShin", 11, {0.105f, 0.33f, 0}},
};
// Indices into Joints and into the renderer's bones. A joint added or moved there must be added or
// moved here in the same place, or parts of the body follow the wrong bone.
enum Bone {
  Hips,
  Spine,
  Chest,
  UpperChest,
  Head,
  LeftArm,
  LeftForearm,
  RightArm,
  RightForearm,
  LeftLeg,
  LeftShin,
  RightLeg,
  RightShin
};

// A light above 1 brightens instead, as the belt and the helmet's ridge do with 1.1 and 1.06.
// Alpha stays as it is, and nothing holds the result below 1.
Color Darker(Color color, float light = 0.82f) {
  return color * Color{light, light, light, 1};
}

void BuildHead(MeshBuilder& body, const CharacterLook& look) {
  body.Bone(Head);
  body.Color(look.skin).Sphere({0, 1.355f, 0}, {0.262f, 0.258f, 0.248f}, 20);
  for (const float side : {-1.0f, 1.0f}) {
    body.Color(look.skin).Sphere({side * 0.257f, 1.33f, 0}, {0.037f, 0.058f, 0.048f}, 10);
    body.Color({0.16f, 0.13f, 0.17f})
        .Sphere({side * 0.098f, 1.365f, 0.222f}, {0.046f, 0.068f, 0.026f}, 12);
    // Both glints are moved the same way, not mirrored, as if lit from one side.
    body.Color({1, 1, 1}).Sphere({side * 0.098f + 0.012f, 1.39f, 0.241f}, {0.014f, 0.017f, 0.007f},
                                 8);
  }
  body.Color(Darker(look.skin, 0.93f)).Sphere({0, 1.305f, 0.246f}, {0.034f, 0.029f, 0.028f}, 10);
  // A cap of hair that leaves the face free.
  if (look.headwear != Headwear::Helmet) {
    body.Color(look.hair).Sphere({0, 1.41f, -0.05f}, {0.274f, 0.252f, 0.250f}, 18);
  } else {
    // Lower and flatter to fit beneath the helmet: the top is at 1.55, against 1.66 for open hair.
    body.Color(look.hair).Sphere({0, 1.335f, -0.05f}, {0.264f, 0.215f, 0.225f}, 16);
  }
  // Leaves before the frame is moved, so there is nothing to put back.
  if (look.headwear == Headwear::None) return;
  const Color color = look.headwearColor;
  // From the rim to the crown, each with its radius and height; the last radius of 0 closes the
  // top.
  const MeshBuilder::Ring dome[] = {{0.262f, 0, {1, -0.3f}},       {0.268f, 0.03f, {1, 0.1f}},
                                    {0.245f, 0.11f, {0.9f, 0.5f}}, {0.18f, 0.185f, {0.6f, 0.8f}},
                                    {0.09f, 0.222f, {0.3f, 1}},    {0, 0.232f, {0, 1}}};
  // Pushed back: one looks at him from above, and wants to see his face.
  const Vector3 place{0, 1.435f, -0.035f};
  const Quaternion back = Quaternion::Euler(-22, 0, 0);
  // Place and tilt stay the same; only the scale changes, and width narrows it from side to side.
  // It holds for what is drawn until the next call.
  const auto wear = [&](float width, float size) {
    body.Move(place, back, {width * size, size, size});
  };
  wear(1, 1.1f);
  body.Color(color).Lathe({}, dome, 20);
  // Lies 0.125 forward and reaches 0.31, beyond the dome's rim at 0.262, so only the front sticks
  // out as a peak.
  body.Color(Darker(color, 0.94f)).Cylinder({0, -0.005f, 0.125f}, 0.185f, 0.03f, 0.012f, 18);
  if (look.headwear == Headwear::Helmet) {
    // The ridge is the same dome, thin and a little larger.
    wear(0.16f, 1.165f);
    body.Color(Darker(color, 1.06f)).Lathe({}, dome, 20);
  } else {
    body.Color(Darker(color)).Sphere({0, 0.235f, 0}, {0.025f, 0.018f, 0.025f}, 8);
  }
  // Back to the body's own space, or whatever is drawn next would be tilted and scaled like the
  // hat.
  body.Move({});
}

void BuildBody(MeshBuilder& body, const CharacterLook& look) {
  const Color trousers = look.trousers, shirt = look.shirt;
  body.Bone(Hips).Color(trousers).Box({0, 0.635f, 0}, {0.36f, 0.17f, 0.25f}, 0.07f);
  body.Bone(Spine)
      .Color(Darker(look.shoes, 1.1f))
      .Box({0, 0.715f, 0}, {0.355f, 0.045f, 0.255f}, 0.02f);
  body.Bone(Chest).Color(shirt).Cone({0, 0.70f, 0}, 0.185f, 0.165f, 0.40f, 0.07f, 16);
  body.Bone(UpperChest).Color(shirt).Sphere({0, 0.99f, 0}, {0.215f, 0.12f, 0.15f}, 16);
  body.Color(look.skin).Cylinder({0, 1.04f, 0}, 0.07f, 0.10f, 0.01f, 12);
  // Straps of working trousers.
  body.Bone(Chest).Color(trousers).Box({0, 0.83f, 0.14f}, {0.22f, 0.20f, 0.10f}, 0.02f);
  for (const float side : {-1.0f, 1.0f}) {
    // Deeper than the chest, 0.325 against 0.30, so that one box shows as a strap in front and
    // behind.
    body.Bone(UpperChest)
        .Color(trousers)
        .Box({side * 0.085f, 1.0f, 0.0f}, {0.045f, 0.21f, 0.325f}, 0.02f);
    const bool left = side < 0;
    const Vector3 shoulder = Joints[left ? LeftArm : RightArm].place;
    const Vector3 elbow = Joints[left ? LeftForearm : RightForearm].place;
    // There is no bone for the hand; it moves with the forearm. The point for held things in
    // characters.cpp is set to the same place, so move both.
    const Vector3 hand = elbow + Vector3{side * 0.015f, -0.20f, 0.02f};
    body.Bone(left ? LeftArm : RightArm).Color(shirt).Capsule(shoulder, elbow, 0.078f, 0.064f);
    body.Bone(left ? LeftForearm : RightForearm);
    body.Color(look.skin).Capsule(elbow, hand, 0.056f, 0.048f);
    body.Color(look.skin).Sphere(hand + Vector3{0, -0.02f, 0.005f}, {0.062f, 0.070f, 0.066f}, 12);

    const Vector3 hip = Joints[left ? LeftLeg : RightLeg].place;
    const Vector3 knee = Joints[left ? LeftShin : RightShin].place;
    body.Bone(left ? LeftLeg : RightLeg).Color(trousers).Capsule(hip, knee, 0.095f, 0.084f);
    body.Bone(left ? LeftShin : RightShin)
        .Color(trousers)
        .Capsule(knee, knee + Vector3{0, -0.19f, 0}, 0.084f, 0.080f);
    // The shoe follows the shin, as there is no foot bone. Half its height of 0.124 is its middle,
    // so the sole lies at 0, where the owner stands.
    body.Color(look.shoes).Box({knee.x, 0.062f, 0.045f}, {0.165f, 0.124f, 0.275f}, 0.05f);
  }
  BuildHead(body, look);
}

// Must hold everything in the look that shapes or colours the mesh. A new field left out here
// would give two different looks one name, and so one mesh.
std::string NameOf(const CharacterLook& look) {
  std::string name = "Character";
  for (const Color& color :
       {look.skin, look.hair, look.shirt, look.trousers, look.shoes, look.headwearColor}) {
    name += color.ToString();
  }
  return name + std::to_string(static_cast<int>(look.headwear));
}

}  // namespace

// Made once, at the first call, and shared from then on. It is a copy, so the default material
// keeps its own settings.
const std::shared_ptr<engine::Material>& PersonMaterial() {
  static const auto material = [] {
    auto person = std::make_shared<engine::Material>(*engine::DefaultMaterial());
    person->name = "Person";
    person->behind = {1, 0.98f, 0.90f};
    return person;
  }();
  return material;
}

CharacterBones BuildCharacter(SceneObject& owner, const CharacterLook& look) {
  std::vector<engine::Ref<engine::Transform>> bones;
  for (const Joint& joint : Joints) {
    SceneObject* parent = joint.parent < 0 ? &owner : &bones[joint.parent]->Owner();
    engine::Transform& bone = engine::NewObject(joint.name, parent).Transform();
    // Places in the table are measured from the feet, but a bone's from its parent: the head at
    // 1.10 on an upper chest at 0.96 gets 0.14.
    bone.LocalPosition(joint.parent < 0 ? joint.place : joint.place - Joints[joint.parent].place);
    bones.push_back(bone);
  }
  auto& renderer = owner.AddComponent<engine::SkinnedMeshRenderer>();
  renderer.Mesh(
      engine::SharedMesh(NameOf(look), [&](MeshBuilder& body) { BuildBody(body, look); }));
  // In the order of the table, which is also that of the indices given to the mesh.
  renderer.Bones(bones);
  renderer.SharedMaterial(0, PersonMaterial());
  // These refer to the transforms in the scene and not to the list, which ends with this call.
  return {*bones[Chest], *bones[RightForearm]};
}

}  // namespace content
