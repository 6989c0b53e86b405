/*
 * Builds the yard as a scene of generated meshes, a walking hero and a camera that follows him.
 * Lawn and house are modelled here, while the smaller things come from the shared props and are
 * placed by BuildYard. At run time Stroller turns keys, joystick or a planned round into movement
 * and a walking pose. CameraOperator then updates the camera in the late update, when the hero has
 * already moved. BuildYardLevel joins these parts and returns the camera.
 */
#include "content/yard_level.h"

#include <cmath>

#include "content/character_model.h"
#include "content/palette.h"
#include "content/yard_props.h"
#include "engine/camera.h"
#include "engine/input.h"
#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/transform.h"
#include "engine/ui/joystick.h"

namespace content {

using engine::MeshBuilder;
using engine::NewObject;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

// yaw is in degrees about the vertical axis, and size scales evenly about the mesh's origin, so
// things modelled from the ground up stay on the ground at any size.
SceneObject& Put(const MeshHandle& mesh, Vector3 place, float yaw = 0, float size = 1) {
  SceneObject& object = NewObject(mesh->Name());
  object.AddComponent<engine::MeshRenderer>(mesh);
  object.Transform().Place(place, Quaternion::Euler(0, yaw, 0));
  object.Transform().LocalScale(Vector3::One() * size);
  return object;
}

// Goes where the keys say; strolls along a round when nobody steers.
class Stroller : public engine::Component {
 public:
  explicit Stroller(CharacterBones bones) : _bones(bones) {}

  void OnUpdate() override {
    using engine::Input;
    using engine::Key;
    const auto key = [](Key key, Key other) {
      return Input::KeyHeld(key) || Input::KeyHeld(other) ? 1.0f : 0.0f;
    };
    // Opposite keys cancel out: with A and D both held, x is 1 - 1 = 0.
    Vector3 wish{key(Key::D, Key::Right) - key(Key::A, Key::Left), 0,
                 key(Key::W, Key::Up) - key(Key::S, Key::Down)};
    // Looked up in each update, as the joystick may not be there. It adds to the keys, so the wish
    // can grow longer than 1; the speed is capped below.
    if (const auto* joystick = FindJoystick()) {
      wish += Vector3{joystick->Direction().x, 0, joystick->Direction().y};
    }
    if (wish.SqrMagnitude() > 0) {
      // Never reset: after the first input the hero stands still when nobody steers, instead of
      // going back to his round.
      _steered = true;
    } else if (!_steered) {
      // A point runs along an ellipse around (0, -1.2), 2.6 wide to each side and 1.5 deep, once
      // in 2π / 0.55, about 11.4 seconds. The wish is the way from the hero to that point. It
      // moves at no more than 2.6 * 0.55 = 1.43 per second, so the hero, who can do 2.4, keeps up.
      const float turn = 0.55f * engine::Time::Now() + 2.2f;
      wish =
          Vector3{2.6f * std::cos(turn), 0, 1.5f * std::sin(turn) - 1.2f} - Transform().Position();
    }
    const float delta = engine::Time::Delta();
    // Full speed from a wish of 0.5 on, slower below: 0.3 gives 0.6, which is 1.44 units per
    // second. So the hero slows down near the point he follows.
    const float speed = std::min(1.0f, wish.Magnitude() * 2);
    // Closes a part of the gap in each frame, such as 16% at 0.016 seconds. The cap at 1 keeps
    // frames longer than 0.1 seconds from overshooting.
    _strength += (speed - _strength) * std::min(1.0f, delta * 10);
    // A wish of zero has no direction to normalize or look along, and a tiny one would make the
    // hero twitch.
    if (speed > 0.05f) {
      const Vector3 direction = wish.Normalized();
      Transform().Rotation(Blend(Transform().Rotation(), Quaternion::LookRotation(direction),
                                 std::min(1.0f, delta * 10)));
      // Moves along the wish, not along the facing, which is still turning towards it.
      Transform().Position(Transform().Position() + direction * (speed * 2.4f * delta));
    }
    // The stride advances with the eased strength, and the pose is set even when standing, so that
    // the legs come to rest gradually.
    _stride += delta * 3.4f * _strength;
    PoseWalk(_bones, _stride, _strength, engine::Time::Now());
  }

 private:
  static engine::Joystick* FindJoystick() {
    const engine::Scene* game = engine::FindScene("Game");
    return game ? game->FindComponent<engine::Joystick>() : nullptr;
  }

  CharacterBones _bones;
  // _strength stays between 0 and 1; _stride adds up without being wrapped.
  float _stride = 0, _strength = 0;
  bool _steered = false;
};

class CameraOperator : public engine::Component {
 public:
  void OnLateUpdate() override { Owner().GetComponent<engine::CameraBrain>()->ManualUpdate(); }
};

// Wide soft patches, so that the grass is no flat sheet of one colour.
MeshHandle Lawn() {
  // 80 cells of 1.5 make a square of 120, centred on the origin.
  constexpr int Cells = 80;
  constexpr float Cell = 1.5f;
  std::vector<engine::MeshVertex> corners;
  std::vector<uint32_t> indices;
  for (int z = 0; z <= Cells; ++z) {
    for (int x = 0; x <= Cells; ++x) {
      const Vector3 at{(x - Cells / 2) * Cell, 0, (z - Cells / 2) * Cell};
      // The inner sines bend the waves, so that the patches form no regular grid. The sum lies
      // between -2 and 2, so the blend goes at most to 0.48 towards the light colour and 0.60
      // towards the dark.
      const float waves = std::sin(at.x * 0.55f + 1.3f * std::sin(at.z * 0.37f)) +
                          std::sin(at.z * 0.61f + 1.7f * std::sin(at.x * 0.29f + 2));
      const auto color = waves > 0 ? Lerp(Grass, LeafLight, waves * 0.24f)
                                   : Lerp(Grass, GrassDark, -waves * 0.30f);
      corners.push_back({at, Vector3::Up(), color, {}});
      // The last row and column have corners but start no cell. The check must come after
      // push_back, or the cells before them would lack corners.
      if (x == Cells || z == Cells) continue;
      const auto first = static_cast<uint32_t>(z * (Cells + 1) + x);
      // A row has 81 corners, so the first cell gives the triangles 0, 81, 82 and 0, 82, 1. Both
      // run the same way round and thus face the same side.
      const uint32_t above = first + Cells + 1;
      indices.insert(indices.end(), {first, above, above + 1, first, above + 1, first + 1});
    }
  }
  return std::make_shared<engine::Mesh>("Lawn", std::move(corners), std::move(indices));
}

MeshHandle Ground() {
  MeshBuilder ground("Ground");
  ground.Add(*Lawn());
  // Stepping stones to the door.
  for (int i = 0; i < 7; ++i) {
    // The stones lead from -4.4 to 1.3, just before the house, whose base begins at 4.2 - 2.6 =
    // 1.6. x steps through -0.12, 0.12 and 0.
    const float z = -4.4f + 0.95f * static_cast<float>(i),
                x = 0.12f * static_cast<float>((i * 5) % 3 - 1);
    ground.Faces(
        {Lerp(Stone, Sand, 0.45f + 0.1f * static_cast<float>(i % 3)), StoneDark, StoneDark});
    const Vector2 slab[] = {{x - 0.62f, z - 0.34f}, {x + 0.5f, z - 0.38f}, {x + 0.64f, z + 0.1f},
                            {x + 0.45f, z + 0.38f}, {x - 0.5f, z + 0.36f}, {x - 0.68f, z}};
    ground.Extrude(slab, 0, 0.05f, 0.03f);
  }
  return ground.Build();
}

// Half a house: still open above, so that one sees the floor and what stands on it.
MeshHandle House() {
  MeshBuilder house("House");
  // Reaches from -0.06, sunk into the ground, up to 0.18, where the walls begin.
  house.Color(StoneDark).Box({0, 0.06f, 0}, {7.2f, 0.24f, 5.2f}, 0.04f);
  for (int i = 0; i < 14; ++i) {
    house.Color(Lerp(WoodLight, Wood, 0.2f * static_cast<float>((i * 7) % 4)));
    // The top of the floor is at 0.19 + 0.03 = 0.22, the height at which BuildYard places things
    // indoors.
    house.Box({0, 0.19f, -2.275f + 0.35f * static_cast<float>(i)}, {6.7f, 0.06f, 0.335f}, 0.012f);
  }
  const MeshBuilder::FaceColors wall{White, Plaster, Plaster};
  const float high = 1.5f;
  const auto piece = [&](Vector3 center, Vector3 size) {
    house.Faces(wall).Box(center, size, 0.035f);
  };
  // The back and left walls are high, the right and front ones low. The front pieces end at -1.1
  // and 1.1, which leaves the doorway.
  piece({0, 0.18f + high / 2, 2.5f}, {7.2f, high, 0.22f});
  piece({-3.5f, 0.18f + high / 2, 0.05f}, {0.22f, high, 4.7f});
  piece({3.5f, 0.18f + 0.3f, 0.05f}, {0.22f, 0.6f, 4.7f});
  piece({-2.35f, 0.18f + 0.3f, -2.5f}, {2.5f, 0.6f, 0.22f});
  piece({2.35f, 0.18f + 0.3f, -2.5f}, {2.5f, 0.6f, 0.22f});
  // Where the plaster has come off.
  house.Color(Brick);
  // The inner face of the back wall is at 2.39; the bricks come out to 2.365 and so show on it.
  for (const Vector3 at : {Vector3{-1.9f, 0.65f, 2.385f},
                           {-1.55f, 0.65f, 2.385f},
                           {-1.72f, 0.81f, 2.385f},
                           {-1.38f, 0.81f, 2.385f},
                           {1.6f, 1.2f, 2.385f},
                           {1.95f, 1.2f, 2.385f},
                           {1.78f, 1.36f, 2.385f}}) {
    house.Box(at, {0.31f, 0.13f, 0.04f}, 0.015f);
  }
  for (const float x : {-0.85f, 0.85f})
    house.Color(Teal).Box({x * 1.24f, 0.62f, -2.5f}, {0.16f, 0.95f, 0.30f}, 0.03f);
  // No hole is cut for the window. Its parts are layered on the wall's inner face at 2.39: the
  // pane comes out to 2.35 and the bar across it to 2.33.
  house.Color(Teal)
      .Box({0, 1.28f, 2.39f}, {1.3f, 0.09f, 0.12f}, 0.02f)
      .Box({0, 0.62f, 2.39f}, {1.3f, 0.09f, 0.16f}, 0.02f);
  house.Box({-0.62f, 0.95f, 2.39f}, {0.09f, 0.74f, 0.10f}, 0.02f)
      .Box({0.62f, 0.95f, 2.39f}, {0.09f, 0.74f, 0.10f}, 0.02f);
  house.Color({0.66f, 0.85f, 0.95f}).Box({0, 0.95f, 2.375f}, {1.2f, 0.62f, 0.05f}, 0.01f);
  house.Color(Teal).Box({0, 0.95f, 2.36f}, {0.05f, 0.62f, 0.06f}, 0.01f);
  house.Faces({Pink, Red, Red}).Box({0.4f, 0.235f, 0.5f}, {2.3f, 0.03f, 1.6f}, 0.012f);
  // Rises 0.0075 above the rug's border, so that the two tops do not flicker in one plane.
  house.Faces({White, Pink, Pink}).Box({0.4f, 0.24f, 0.5f}, {1.9f, 0.035f, 1.2f}, 0.012f);
  return house.Build();
}

void BuildYard() {
  Put(Ground(), {});
  Put(House(), {0, 0, 4.2f});
  Put(Crate(), {-2.6f, 0.22f, 5.7f}, 12);
  Put(Crate(), {-1.7f, 0.22f, 6.0f}, -20, 0.8f);
  Put(Barrel(), {2.7f, 0.22f, 5.8f});
  Put(PaintCans(), {-2.2f, 0.22f, 3.2f}, 40);
  Put(Sawhorse(), {2.4f, 0.22f, 3.3f}, 70);
  Put(PlankStack(), {-3.6f, 0, -1.2f}, 78);
  Put(Crate(), {3.9f, 0, -0.6f}, 25);
  // Stands on the crate below, which is 0.8 high.
  Put(Crate(), {4.0f, 0.8f, -0.55f}, 55, 0.75f);
  Put(Barrel(), {4.8f, 0, -1.3f});
  Put(Bench(), {3.1f, 0, -3.7f}, 205);
  Put(Lamp(), {5.2f, 0, -3.9f});
  Put(RoundTree(), {-6.2f, 0, 0.6f}, 20, 1.1f);
  Put(RoundTree(), {6.6f, 0, 2.6f}, 130);
  Put(PineTree(), {-5.6f, 0, 6.4f}, 0, 1.1f);
  Put(PineTree(), {-7.4f, 0, 4.2f}, 50, 0.85f);
  Put(PineTree(), {5.8f, 0, 8.2f}, 0, 1.2f);
  Put(RoundTree(), {0.8f, 0, 9.4f}, 70, 1.2f);
  Put(Boulder(), {-4.7f, 0, -3.6f}, 40);
  Put(Boulder(), {6.3f, 0, -2.6f}, 160, 0.8f);
  for (const Vector3 at :
       {Vector3{-2.6f, 0, 0.9f}, {2.4f, 0, 1.0f}, {-4.5f, 0, 2.6f}, {5.0f, 0, 4.9f}})
    Put(Bush(), at, at.x * 50);
  for (int i = 0; i < 9; ++i) {
    const float along = static_cast<float>(i);
    Put(Flowers(), {(i % 2 ? 1.25f : -1.3f) + 0.1f * std::sin(along * 4), 0, -4.2f + 0.62f * along},
        along * 77);
  }
  for (int i = 0; i < 8; ++i) {
    const float x = -8.0f + 2.0f * static_cast<float>(i);
    // Panels are 2 long, so leaving out the one at x = 0 opens a gap from -1 to 1 in line with the
    // stepping stones.
    if (i != 4) Put(FencePanel(), {x, 0, -5.6f});
  }
}

}  // namespace

engine::Camera& BuildYardLevel() {
  BuildYard();

  SceneObject& hero = NewObject("Hero");
  hero.Transform().Position({0.2f, 0, -1.5f});
  hero.AddComponent<Stroller>(BuildCharacter(hero, {}));

  SceneObject& view = NewObject("FollowingCamera");
  auto& wish = view.AddComponent<engine::VirtualCamera>();
  wish.LookFrom(46, -10, 17, {0, 0.6f, 1.0f});
  wish.FieldOfView(36);
  wish.Follow(hero.Transform());
  wish.Priority(10);

  SceneObject& camera = NewObject("Camera");
  // CameraOperator takes the brain from its own object without checking, so the two must stay
  // together.
  camera.AddComponent<engine::CameraBrain>();
  camera.AddComponent<CameraOperator>();
  return camera.AddComponent<engine::Camera>();
}

}  // namespace content
