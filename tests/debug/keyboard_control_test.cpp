/*
 * Checks the debug keys that steer the player, hide the canvas and ping a currency source. The
 * handler works on a real input context and a loaded scene, while the source service is replaced
 * by a counter. A test presses keys through the engine's input, calls the handler's update by hand
 * and reads what was added to the movement. The application does not call the handler itself, so
 * one press leads to one update.
 */
#include <gmock/gmock.h>

#include "debug/keyboard_control_debug_handler.h"
#include "economy/sources/currency_source_service.h"
#include "engine/application.h"
#include "engine/input.h"
#include "engine/scene.h"
#include "engine/ui/canvas.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/input_context.h"
#include "shell/startup/project_configs.h"

namespace {

using engine::InputEvent;
using engine::Key;
using engine::Vector2;

struct Sources final : economy::ICurrencySourceService {
  bool PingNearestSource(foundation::GlobalId, std::function<void()>, int64_t) override {
    ++pings;
    return true;
  }
  ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity&, foundation::GlobalId) override {
    return nullptr;
  }
  int pings = 0;
};

struct KeyboardControlTest : testing::Test {
  KeyboardControlTest() {
    // Swapping gives the events to the engine but brings back whatever its list held, which is why
    // Press clears the list before filling it.
    engine::Input::Source([this](std::vector<InputEvent>& out) { out.swap(events); });
    ecs::InputEntity& entity = contexts.Input().CreateEntity();
    entity.IsSingleton(true);
    entity.AddMoveVelocity({});
    handler.Initialize();
  }
  // What the keys add to the movement of a frame.
  Vector2 Press(std::initializer_list<Key> keys) {
    events.clear();
    for (const Key key : keys) events.push_back({InputEvent::Type::KeyDown, {}, 0, key});
    app.Step(0.1f);
    // Set to zero after the step and right before the update, so the returned value is what the
    // keys added in this one update.
    contexts.Input().SingletonEntity()->MoveVelocity()->Value = {};
    handler.Update();
    // The keys are released in a frame of their own, so that the next Press counts as a new press
    // and not as a key still held.
    events.clear();
    for (const Key key : keys) events.push_back({InputEvent::Type::KeyUp, {}, 0, key});
    app.Step(0.1f);
    return contexts.Input().SingletonEntity()->MoveVelocity()->Value;
  }

  // Called while the members are being initialised, so it may use the application declared above
  // but nothing below. The loop is needed because the new scene becomes active after some steps.
  engine::Canvas& NewCanvasInScene() {
    engine::RegisterScene("Home", [] {});
    engine::LoadScene("Home", engine::SceneLoadMode::Single);
    while (engine::ActiveScene().Name() != "Home") app.Step(0.1f);
    return engine::NewElement("Canvas").AddComponent<engine::Canvas>();
  }

  engine::Application app{{}};
  std::vector<InputEvent> events;
  ecs::Contexts contexts;
  engine::Canvas& canvas = NewCanvasInScene();
  shell::DebugSettingsBase settings;
  Sources sources;
  // Declared last, since it is given the contexts, settings and sources above.
  debug::KeyboardControlDebugHandler handler{contexts.Input(), settings, sources};
};

TEST_F(KeyboardControlTest, KeysSteerHideAndPing) {
  EXPECT_EQ(Press({Key::W}), (Vector2{0, 1}));
  EXPECT_EQ(Press({Key::S, Key::A}), (Vector2{-1, -1}));
  // Opposite keys cancel each other: W and S add 1 and -1, which leaves the 1 of D.
  EXPECT_EQ(Press({Key::W, Key::S, Key::D}), (Vector2{1, 0}));
  Press({Key::H});
  EXPECT_FALSE(canvas.Enabled());
  Press({Key::H, Key::P});
  EXPECT_TRUE(canvas.Enabled());
  EXPECT_EQ(sources.pings, 1);
}

TEST_F(KeyboardControlTest, KeysRestWhileSwitchedOffOrTyping) {
  const auto expectNothing = [this] {
    EXPECT_EQ(Press({Key::W, Key::H, Key::P}), Vector2());
    EXPECT_TRUE(canvas.Enabled());
    EXPECT_EQ(sources.pings, 0);
  };
  // The label names what a click will do, so "Keyboard OFF" stands there while the keys are
  // working.
  EXPECT_EQ(handler.Name().Value(), "Keyboard OFF");
  handler.OnClick();
  EXPECT_EQ(handler.Name().Value(), "Keyboard ON");
  expectNothing();
  // Switched on again, so that in the next check the text focus alone holds the keys back.
  handler.OnClick();
  engine::Input::TextFocus(true);
  expectNothing();
  engine::Input::TextFocus(false);
  EXPECT_EQ(Press({Key::W}), (Vector2{0, 1}));
}

}  // namespace
