/*
 * Shapes the seven hand tools from capsules, boxes, cones and the like. The origin of each mesh is
 * where the hand grips, so moving parts along y changes how a tool is held. The places of hands
 * and effects in the table of tools are measured from these shapes and must follow a change.
 * Colour and placement stay set in the builder until the next call replaces them, so parts drawn
 * after a Move are given in its turned space.
 */
#include "content/tools/tool_models.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using engine::Vector3;
using namespace palette;

MeshHandle BroomMesh() {
  return SharedMesh("Broom", [](MeshBuilder& broom) {
    // Reaches 0.92 down and 0.42 up from the grip.
    broom.Color(WoodLight).Capsule({0, -0.92f, 0}, {0, 0.42f, 0}, 0.024f);
    broom.Color(Teal).Capsule({0, 0.24f, 0}, {0, 0.44f, 0}, 0.031f);
    broom.Color(Teal).Box({0, -0.93f, 0}, {0.46f, 0.085f, 0.12f}, 0.03f);
    // Bristles, spread a little.
    broom.Color(Yellow);
    for (int i = 0; i < 7; ++i) {
      const float x = -0.19f + 0.063f * static_cast<float>(i);
      // The tilt grows with the distance from the middle, from -9.5 degrees on the left to about
      // 9.4 on the right, so the lower ends fan outwards.
      broom.Move({x, -0.95f, 0}, Quaternion::Euler(0, 0, x * 50));
      broom.Box({0, -0.09f, 0}, {0.058f, 0.16f, 0.11f}, 0.015f);
    }
  });
}

MeshHandle SpongeMesh() {
  return SharedMesh("Sponge", [](MeshBuilder& sponge) {
    // The green pad reaches from -0.082 to -0.042 and the yellow body ends at -0.06, so the pad
    // sinks in a little and sticks out below.
    sponge.Color(Yellow)
        .Box({0, 0, 0}, {0.27f, 0.12f, 0.19f}, 0.045f)
        .Color(Leaf)
        .Box({0, -0.062f, 0}, {0.255f, 0.04f, 0.175f}, 0.018f);
  });
}

MeshHandle HammerMesh() {
  return SharedMesh("Hammer", [](MeshBuilder& hammer) {
    hammer.Color(Red).Capsule({0, -0.09f, 0}, {0, 0.12f, 0}, 0.036f, 0.030f);
    hammer.Color(WoodLight).Capsule({0, 0.1f, 0}, {0, 0.36f, 0}, 0.026f);
    hammer.Color(Iron).Box({0, 0.38f, 0.01f}, {0.075f, 0.085f, 0.15f}, 0.02f);
    // Turning by 90 degrees around x makes y point along z, so the striking face grows forward
    // from 0.07 to 0.16.
    hammer.Move({0, 0.38f, 0.07f}, Quaternion::Euler(90, 0, 0));
    hammer.Cylinder({0, 0, 0}, 0.055f, 0.09f, 0.018f);
    // The claw points the other way: -112 degrees leads backwards and somewhat down.
    hammer.Move({0, 0.385f, -0.06f}, Quaternion::Euler(-112, 0, 0));
    hammer.Cone({0, 0, 0}, 0.042f, 0.014f, 0.14f, 0.01f, 8);
  });
}

MeshHandle RollerMesh() {
  return SharedMesh("Roller", [](MeshBuilder& roller) {
    roller.Color(Blue).Capsule({0, -0.09f, 0}, {0, 0.10f, 0}, 0.034f, 0.028f);
    roller.Color(Iron).Capsule({0, 0.1f, 0}, {0, 0.24f, 0}, 0.013f);
    roller.Capsule({0, 0.24f, 0}, {0.2f, 0.28f, 0}, 0.013f);
    roller.Capsule({0.2f, 0.28f, 0}, {0.2f, 0.40f, 0}, 0.013f);
    // A quarter turn around z makes y point along -x. The roller of 0.38 thus runs from 0.19 to
    // -0.19, centred over the handle, though it starts at the arm. The teal sleeve leaves 0.03 of
    // white at either end.
    roller.Move({0.19f, 0.40f, 0}, Quaternion::Euler(0, 0, 90));
    roller.Color(White).Cylinder({0, 0, 0}, 0.075f, 0.38f, 0.03f);
    roller.Color(Teal).Cylinder({0, 0.03f, 0}, 0.078f, 0.32f, 0.02f);
  });
}

MeshHandle LeafBlowerMesh() {
  return SharedMesh("LeafBlower", [](MeshBuilder& blower) {
    // Its handle is the loop above the motor.
    blower.Color(Iron).Capsule({0, 0, -0.09f}, {0, 0, 0.09f}, 0.03f);
    blower.Capsule({0, 0, -0.1f}, {0, -0.1f, -0.11f}, 0.026f);
    blower.Capsule({0, 0, 0.1f}, {0, -0.1f, 0.11f}, 0.026f);
    blower.Color(Orange).Sphere({0, -0.2f, 0}, {0.15f, 0.145f, 0.18f}, 16);
    // Now y points along -x, so this disc sits on the motor's side, slightly sunk into it.
    blower.Color(White).Move({-0.135f, -0.2f, 0}, Quaternion::Euler(0, 0, 90));
    blower.Cylinder({}, 0.085f, 0.03f, 0.012f);
    // From here on y means forward. The three parts of the pipe overlap by 0.02, at 0.1 and at
    // 0.5, so no gap opens between them, and the mouth ends at z = 0.72.
    blower.Move({0, -0.2f, 0.1f}, Quaternion::Euler(90, 0, 0));
    blower.Color(Iron).Cylinder({}, 0.085f, 0.12f, 0.02f);
    blower.Cone({0, 0.1f, 0}, 0.07f, 0.062f, 0.42f, 0.015f);
    blower.Color(Orange).Cone({0, 0.5f, 0}, 0.066f, 0.085f, 0.12f, 0.015f);
  });
}

MeshHandle CrowbarMesh() {
  return SharedMesh("Crowbar", [](MeshBuilder& crowbar) {
    crowbar.Color(Red).Capsule({0, -0.16f, 0}, {0, 0.50f, 0}, 0.032f);
    crowbar.Color(Iron).Capsule({0, -0.15f, 0}, {0, -0.24f, 0.03f}, 0.030f, 0.016f);
    // The hook, which looks forward.
    crowbar.Capsule({0, 0.50f, 0}, {0, 0.60f, 0.03f}, 0.032f);
    // Each piece starts where the last one ends and with the radius it ended with, so the bend
    // looks like a single bar that gets thinner to its tip.
    crowbar.Capsule({0, 0.60f, 0.03f}, {0, 0.64f, 0.11f}, 0.032f, 0.030f);
    crowbar.Capsule({0, 0.64f, 0.11f}, {0, 0.59f, 0.20f}, 0.030f, 0.014f);
  });
}

MeshHandle JackhammerMesh() {
  return SharedMesh("JackhammerTool", [](MeshBuilder& drill) {
    drill.Color(Iron).Capsule({-0.27f, 0, 0}, {0.27f, 0, 0}, 0.026f);
    for (const float side : {-1.0f, 1.0f}) {
      // The sign mirrors both ends, which gives a grip from 0.16 to 0.28 on either side of the
      // middle.
      drill.Color(Red).Capsule({side * 0.16f, 0, 0}, {side * 0.28f, 0, 0}, 0.036f);
    }
    drill.Color(Yellow).Box({0, -0.06f, 0}, {0.2f, 0.14f, 0.18f}, 0.04f);
    drill.Cone({0, -0.46f, 0}, 0.085f, 0.115f, 0.38f, 0.03f);
    drill.Color(Iron).Cylinder({0, -0.53f, 0}, 0.065f, 0.1f, 0.02f);
    drill.Cone({0, -0.53f, 0}, 0.1f, 0.1f, 0.035f, 0.012f);
    // The tip is at -0.72. The holder's table lifts the tool by 0.78, so the bit ends just above
    // the ground.
    drill.Color(Stone).Capsule({0, -0.54f, 0}, {0, -0.72f, 0}, 0.03f, 0.008f, 8);
  });
}

}  // namespace content
