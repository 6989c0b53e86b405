/*
 * Builds animation nodes from JSON, plays them on a small scene and checks what they did to
 * transforms, colours, materials, animators and child objects. No animator is involved in running
 * them: each test starts an animation through the fixture and passes it normalized times by hand,
 * so times can jump, run backwards or go past 1. Several tests rely on that to begin a new turn
 * without calling OnBegin.
 */
#include "engine/animator.h"
#include "engine/application.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "media/animator/animation_node.h"
#include "media/animator/kelm_animator.h"
#include "media/animator/material_nodes.h"
#include "media/effects/vfx_object.h"

namespace media {
namespace {

using engine::Color;
using engine::NewObject;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

// Nodes as assets hold them, driven by hand.
struct NodesTest : testing::Test {
  // Declared first, so that the application exists before the objects below are made and is
  // destroyed after the other members.
  engine::Application app;
  SceneObject& parent = NewObject("Parent");
  SceneObject& root = NewObject("Root", &parent);
  SceneObject& child = NewObject("Child", &root);
  // Keeps the parsed nodes alive until the test ends, as Play returns only the animation.
  std::vector<std::shared_ptr<IKelmAnimationNode>> nodes;

  // The parent's offset makes local and world positions differ: root is at (1, 2, 3) locally but
  // at (11, 2, 3) in the world.
  NodesTest() {
    parent.Transform().Position({10, 0, 0});
    root.Transform().LocalPosition({1, 2, 3});
  }

  // Follows the order Create, Initialize, OnBegin and stops before the first update. Bad JSON
  // throws while it is parsed, before anything is stored or created.
  std::shared_ptr<IKelmAnimation> Play(const std::string& json) {
    nodes.push_back(engine::FromJson<std::shared_ptr<IKelmAnimationNode>>(json));
    const auto animation = nodes.back()->Create();
    animation->Initialize(root.Transform());
    animation->OnBegin(root.Transform());
    return animation;
  }
  void At(const std::shared_ptr<IKelmAnimation>& animation, float time) {
    animation->OnUpdate(time, root.Transform());
  }
};

TEST_F(NodesTest, TransformsMoveAxisByAxis) {
  const std::string xTo8 = R"("animationType": "ConstantByAxis", "rangeX": {"from": 4, "to": 8},
                              "enabledRangeY": false, "enabledRangeZ": false)";
  // At half time the range 4 to 8 gives 6. With local coordinates, an axis that is switched off
  // keeps its value and relativeCoords changes nothing. Without them, such an axis becomes 0,
  // unless relativeCoords adds the start position: 1 + 6 = 7, with 2 and 3 kept. In the last case
  // Z is enabled but has no curve, so it becomes 0.
  struct Case {
    std::string settings;
    Vector3 localAtHalf;
  } const cases[] = {
      {xTo8, {6, 2, 3}},
      {xTo8 + R"(, "relativeCoords": true)", {6, 2, 3}},
      {xTo8 + R"(, "localCoords": false)", {6, 0, 0}},
      {xTo8 + R"(, "localCoords": false, "relativeCoords": true)", {7, 2, 3}},
      {R"("animationType": "ConstantOverall", "rangeOverall": {"from": 4, "to": 8})", {6, 6, 6}},
      {R"("animationType": "CurveOverall", "curveOverall": [[0, 2], [1, 4]])", {3, 3, 3}},
      {R"("curveY": [[0, 2], [1, 4]], "enabledCurveX": false)", {1, 3, 0}},
  };
  for (const Case& test : cases) {
    // Put back before each case, since an axis that is switched off would otherwise keep what the
    // case before wrote.
    root.Transform().LocalPosition({1, 2, 3});
    At(Play(R"({"type": "PositionCurveXYZNode", )" + test.settings + "}"), 0.5f);
    EXPECT_EQ(root.Transform().LocalPosition(), test.localAtHalf) << test.settings;
  }
}

TEST_F(NodesTest, RotationsCountFromTheStartOfEachPlay) {
  root.Transform().LocalEulerAngles({0, 30, 0});
  const auto turn = Play(R"({"type": "RotationXYZNode", "relativeCoords": true,
                             "animationType": "ConstantByAxis", "rangeY": {"to": 90}})");
  At(turn, 1);
  EXPECT_EQ(root.Transform().LocalRotation(), Quaternion::Euler(0, 120, 0));
  // Beginning again takes the present 120 degrees as the new start, so half a turn of 90 ends at
  // 120 + 45 = 165. Keeping the first start would give 75.
  turn->OnBegin(root.Transform());
  At(turn, 0.5f);
  EXPECT_EQ(root.Transform().LocalRotation(), Quaternion::Euler(0, 165, 0));
}

TEST_F(NodesTest, AMissingOrDestroyedTargetLeavesTheOthers) {
  SceneObject& other = NewObject("Other", &root);
  const auto scale =
      Play(R"({"type": "ScaleXYZNode", "transformPaths": ["Nobody", "Child", "Other"],
                              "animationType": "ConstantOverall", "rangeOverall": {"to": 2}})");
  At(scale, 1);
  EXPECT_EQ(child.Transform().LocalScale(), Vector3(2, 2, 2));
  engine::Destroy(child);
  app.Step(0.1f);
  At(scale, 0.5f);
  // The first update left this scale at 2, so 1 shows that the node still reaches it after its
  // neighbour in the list was destroyed.
  EXPECT_EQ(other.Transform().LocalScale(), Vector3(1, 1, 1));
  EXPECT_EQ(root.Transform().LocalScale(), Vector3(1, 1, 1));
}

TEST_F(NodesTest, AlphaGoesToGroupsAndGraphics) {
  auto& group = root.AddComponent<engine::CanvasGroup>();
  auto& image = child.AddComponent<engine::Image>();
  image.Color({1, 0, 0, 1});
  const auto fade = Play(R"({"type": "UiAlphaCurveNode", "changeType": "Value", "reversed": true,
                             "graphicPaths": ["Child"]})");
  At(fade, 0.25f);
  // Reversed, so the alpha is 1 - 0.25. The group sits on the root itself and the image is found
  // by path; of its colour only the alpha changes.
  EXPECT_EQ(group.Alpha(), 0.75f);
  EXPECT_EQ(image.Color(), (Color{1, 0, 0, 0.75f}));
  // A time past the end gives 0 and not a negative alpha.
  At(fade, 1.1f);
  EXPECT_EQ(image.Color().a, 0);
}

TEST_F(NodesTest, AnUnknownKindIsAnError) {
  EXPECT_THROW(Play(R"({"type": "Nonsense"})"), engine::JsonException);
  EXPECT_THROW(Play(R"({"type": "ScaleXYZNode", "animationType": "Nonsense"})"),
               engine::JsonException);
  // Unlike an unknown name, an unknown number gets through parsing and the start, and fails only
  // at the first update.
  const auto broken = Play(R"({"type": "ScaleXYZNode", "animationType": 9})");
  EXPECT_THROW(At(broken, 0), std::out_of_range);
}

TEST_F(NodesTest, AGroupPassesEverythingOnAndBearsGaps) {
  // Must exist before Play, because the error about the empty entry is logged in there.
  engine::LogCapture capture;
  const auto group = Play(R"({"type": "GroupNode", "nodes": [null,
      {"type": "ScaleXYZNode", "animationType": "ConstantOverall", "rangeOverall": {"to": 4}}]})");
  EXPECT_EQ(capture.Errors("[GroupNode] Node is NULL"), 1);
  At(group, 0.5f);
  EXPECT_EQ(root.Transform().LocalScale(), Vector3(2, 2, 2));
}

TEST_F(NodesTest, EventsFireOncePerTurn) {
  const auto off = Play(R"({"type": "GameObjectSetActiveNode", "normalizedSpawnTime": 0.5,
                            "setActive": false, "gameObjectPaths": ["Child", "Nobody"]})");
  // Both turns use one animation without another OnBegin: the step back from 1 to 0 is what
  // readies the event again.
  for (int turn = 0; turn < 2; ++turn) {
    child.SetActive(true);
    // The mark itself is not enough: at exactly 0.5 nothing has happened yet, and at 0.51 it has.
    for (const float time : {0.0f, 0.5f}) At(off, time);
    EXPECT_TRUE(child.ActiveSelf());
    At(off, 0.51f);
    EXPECT_FALSE(child.ActiveSelf());
    // Switched on by hand, so that a second firing in the same turn would show.
    child.SetActive(true);
    At(off, 1);
    EXPECT_TRUE(child.ActiveSelf());
  }
}

TEST(EventMark, AFailedEventIsTriedAgain) {
  engine::Application app;
  engine::Transform& root = NewObject("Root").Transform();
  engine::LogCapture capture;
  EventMark mark;
  int calls = 0;
  const auto event = [&] {
    if (++calls < 3) throw std::runtime_error("not yet");
  };
  // Time 0 is before the mark. The calls at 0.6 and 0.7 throw, each is logged and the mark stays
  // open; the call at 0.8 succeeds, so 0.9 makes none.
  for (const float time : {0.0f, 0.6f, 0.7f, 0.8f, 0.9f}) mark.Update(time, 0.5f, root, event);
  EXPECT_EQ(calls, 3);
  EXPECT_EQ(capture.Errors("not yet"), 2);
}

TEST_F(NodesTest, ComponentEventsReachAllBelow) {
  engine::AnimatorController controller;
  controller.parameters = {{"speed", "int"}};
  const auto shared = std::make_shared<engine::AnimatorController>(controller);
  SceneObject& leaf = NewObject("Leaf", &child);
  SceneObject& sleeping = NewObject("Sleeping", &child);
  sleeping.SetActive(false);
  std::vector<engine::Animator*> animators;
  for (SceneObject* object : {&root, &child, &leaf, &sleeping}) {
    animators.push_back(&object->AddComponent<engine::Animator>(shared));
  }
  // The numbers in reached stand for root, child, leaf and sleeping, in the order the animators
  // were added. Paths replace the children as starting points, and a path that leads nowhere is
  // skipped. The inactive object stays at 0 in every case.
  struct Case {
    std::string settings;
    std::vector<int> reached;
  } const cases[] = {
      {"", {1, 1, 1, 0}},
      {R"(, "useRoot": false)", {0, 1, 1, 0}},
      {R"(, "allChild": false)", {1, 0, 0, 0}},
      {R"(, "allChild": false, "useRoot": false, "componentPaths": ["Child", "No"])", {0, 1, 0, 0}},
      {R"(, "useRoot": false, "componentPaths": ["Child/Leaf"])", {0, 0, 1, 0}},
  };
  for (const Case& test : cases) {
    // Cleared first, so that a 1 can only come from the case being run.
    for (engine::Animator* animator : animators) animator->SetInteger("speed", 0);
    At(Play(R"({"type": "AnimatorEvent", "parameterType": "Int", "name": "speed", "intValue": 1)" +
            test.settings + "}"),
       0.1f);
    std::vector<int> reached;
    for (engine::Animator* animator : animators) reached.push_back(animator->GetInteger("speed"));
    EXPECT_EQ(reached, test.reached) << test.settings;
  }
}

TEST_F(NodesTest, AnEffectAppearsAtItsPlace) {
  engine::RegisterTemplate(
      "Puff", []() -> SceneObject& { return NewObject("Puff").AddComponent<VfxObject>().Owner(); });
  child.Transform().Position({5, 6, 7});
  const std::string effect = R"({"type": "CreateVfxEffectNode", "prefab": "Puff",
                                 "parentTransformPath": "Child", "attachToParent": )";
  At(Play(effect + "true}"), 0.1f);
  ASSERT_EQ(child.ChildCount(), 1u);
  EXPECT_EQ(child.Child(0).Transform().Position(), Vector3(5, 6, 7));
  // Not attached this time, so the child count stays at 1.
  At(Play(effect + "false}"), 0.1f);
  EXPECT_EQ(child.ChildCount(), 1u);
  // Without a prefab, the update only has to return without throwing.
  At(Play(R"({"type": "CreateVfxEffectNode"})"), 0.1f);
}

TEST_F(NodesTest, ColoursChangeWithinTheirPartOfTheClip) {
  auto& image = root.AddComponent<engine::Image>();
  const auto fade = Play(R"({"type": "SpriteColor", "timeRange": [0.2, 0.6],
      "valueType": "Curve", "alphaCurve": [[0, 0, 0, 1], [2, 2, 1, 0]]})");
  // Clip time is mapped to the range: 0.4 becomes (0.4 - 0.2) / 0.4 = 0.5. The first update past
  // the end is still applied, and unclamped, as 0.5 / 0.4 = 1.25; the next one changes nothing,
  // nor does a time before the range. Returning into the range starts it again.
  const std::pair<float, float> steps[] = {{0.1f, 1},     {0.2f, 0},     {0.4f, 0.5f},
                                           {0.7f, 1.25f}, {0.8f, 1.25f}, {0.1f, 1.25f},
                                           {0.4f, 0.5f}};
  for (const auto& [time, alpha] : steps) {
    At(fade, time);
    EXPECT_NEAR(image.Color().a, alpha, 1e-4) << time;
  }

  // A range of no length has nothing to divide by; the first update past it shows the end of the
  // gradient.
  const auto atOnce = Play(R"({"type": "SpriteColor", "timeRange": [0.5, 0.5],
      "colorChange": "Gradient", "colorGradient": {"colorKeys": [{"color": [1, 0, 0]}]}})");
  At(atOnce, 0.4f);
  EXPECT_EQ(image.Color().g, 1);
  At(atOnce, 0.6f);
  EXPECT_EQ(image.Color(), (Color{1, 0, 0, 1}));
  // Played again, also when no update falls into its part.
  image.Color(Color{});
  At(atOnce, 0);
  At(atOnce, 0.6f);
  EXPECT_EQ(image.Color(), (Color{1, 0, 0, 1}));
}

TEST_F(NodesTest, MaterialsChangeOnlyInTheirSlots) {
  engine::MeshBuilder builder;
  // Two planes in slots 0 and 1. The node below names slots 0 and 3, so one has no material behind
  // it and slot 1 is left out.
  builder.Plane({}, {1, 1}).Slot(1).Plane({}, {1, 1});
  auto& renderer = root.AddComponent<engine::MeshRenderer>(builder.Build());
  const auto glow = Play(R"({"type": "MaterialPropertyChangeNode", "allMaterials": false,
      "materialIndexes": [0, 3], "properties": [
        {"type": "ColorPropertyAnimation", "propertyName": "Color", "gradient":
          {"colorKeys": [{"color": [0, 0, 0], "time": 0}, {"color": [1, 0, 0], "time": 1}]}},
        {"type": "FloatPropertyAnimation", "propertyName": "Gloss", "valueCurve": [[0, 3]]},
        {"type": "VectorPropertyAnimation", "propertyName": "Wind",
         "animationType": "ConstantByAxis", "rangeZ": {"to": 4}}]})");
  At(glow, 0.5f);
  EXPECT_EQ(renderer.Properties(1), nullptr);
  const engine::PropertyBlock* block = renderer.Properties(0);
  ASSERT_TRUE(block);
  // Halfway from black to red, with alpha 1 as no alpha keys are given. The single key keeps Gloss
  // at 3, and Wind gets half of 4 on Z.
  EXPECT_EQ(*block->Get("Color"), (engine::Vector4{0.5f, 0, 0, 1}));
  EXPECT_EQ(block->Get("Gloss")->x, 3);
  EXPECT_EQ(*block->Get("Wind"), (engine::Vector4{0, 0, 2, 0}));
}

}  // namespace
}  // namespace media
