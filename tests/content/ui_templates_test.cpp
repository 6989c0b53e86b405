// The authored views, in their windows.
#include "content/ui/ui_templates.h"

#include "engine/application.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"
#include "ui/fx/ui_fx_view.h"
#include "ui/game/game_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/game/input_provider.h"
#include "ui/game/j_pad_controller.h"
#include "ui/startup/loading_window.h"
#include "ui/startup/ok_modal_window.h"

namespace content {
namespace {

// Runs the authored views with their real controllers, joined by a container, and looks at what
// the player would see. The fixture puts up the canvases, registers views, windows and
// controllers, and builds the container last; tests then resolve what they need from scope. Time
// passes only when a test asks for it: Play steps the application, while the icon tests step the
// manual tweens themselves. This holder lets a test set the progress that the loading window
// shows.
struct LoadingProgressHolder
    : foundation::AHolder<std::shared_ptr<ui::IProgressable>, ui::ILoadingProgressHolder> {};

// Only what is tested here, whatever else the game's own window has.
struct PadWindow : ui::AGameWindow {
  std::string Name() const override { return "Pad"; }
  void AddControllers() override { AddController<ui::JPadController>(); }
};

struct UiTemplatesTest : testing::Test {
  UiTemplatesTest() {
    // Set before any canvas is made; the pad's expected sizes below rest on these numbers.
    app.ScreenSize({720, 1280});
    RegisterUiTemplates();
    AddLayer<ui::GameWindowController, ui::IGameWindowController>("GameCanvas");
    AddLayer<ui::ProjectWindowController, ui::IProjectWindowController>("ProjectCanvas");
    AddView<ui::JPadView>();
    AddView<ui::LoadingView>();
    AddView<ui::OkModalView>();
    builder.AddSingleton<PadWindow>().AddSingleton<ui::JPadController>();
    builder.AddSingleton<ui::InputProvider, core::IInputProvider>();
    builder.AddSingleton<ui::LoadingWindow>().AddSingleton<ui::LoadingController>();
    builder.AddSingleton<LoadingProgressHolder, ui::ILoadingProgressHolder>();
    builder.AddSingleton<ui::OkModalWindow>().AddSingleton<ui::OkModalController>();
    scope = builder.Build();
  }
  ~UiTemplatesTest() override {
    // Disposed while the application still lives, and before the count, so that errors logged on
    // the way down fail the test too.
    scope->Dispose();
    EXPECT_EQ(errors.Errors(), 0);
  }

  // The canvas is put up at once, but the controller is made by the container from this factory.
  // The factory keeps a reference to the canvas object, which must therefore stay in the scene as
  // long as the container may call it.
  template <class Controller, class Contract>
  void AddLayer(const char* canvas) {
    auto& object = engine::Instantiate(engine::Template<engine::Canvas>(canvas)).Owner();
    builder.AddSingleton<Controller, Contract>([&object](di::Container& container) {
      return std::make_shared<Controller>(container, object);
    });
  }
  // The template is looked up by the type's name, so the two must match. The view is made through
  // the container and handed back by reference, as an object of the scene.
  template <class View>
  void AddView() {
    builder.AddSingleton<View>([](di::Container& container) -> View& {
      return di::InstantiateTemplate(container, engine::Template<View>(engine::TypeName<View>()));
    });
  }
  void Play(std::string_view actions, float seconds) {
    engine::PlayInputFile(actions);
    // Counts down in steps of 0.02 s and rounds up: 0.15 s takes eight steps, 0.16 s in all. With
    // empty actions it just lets time pass.
    for (; seconds > 0; seconds -= 0.02f) app.Step(0.02f);
  }

  // Declared first and so destroyed last: it hears the application both start and stop. The scope
  // comes after everything that its factories refer to.
  engine::LogCapture errors;
  engine::Application app;
  di::ContainerBuilder builder;
  std::shared_ptr<di::Container> scope;
};

TEST_F(UiTemplatesTest, TheJoystickSteersUnlessInputIsBlocked) {
  auto& pad = scope->Resolve<ui::JPadController>();
  auto& input = scope->Resolve<core::IInputProvider>();
  // Before the window is open, an update must leave the velocity at zero.
  pad.Update();
  EXPECT_EQ(input.Velocity(), engine::Vector2{});
  scope->Resolve<ui::IGameWindowController>().Open<PadWindow>();
  // Play ends after 0.16 s, short of the 0.2 that closes the drag line, so the pad is read while
  // the drag is still under way.
  Play("0 drag 300 300 500 300 0.2\n", 0.15f);
  pad.Update();
  EXPECT_GT(input.Velocity().x, 0.5f);
  EXPECT_NEAR(input.Velocity().y, 0, 0.01f);
  input.IsBlockInput(true);
  // Blocking works at once, with no update of the pad in between.
  EXPECT_EQ(input.Velocity(), engine::Vector2{});
}

TEST_F(UiTemplatesTest, ThePadStaysSmallUntilTheLastPanelHides) {
  scope->Resolve<ui::IGameWindowController>().Open<PadWindow>();
  auto& pad = scope->Resolve<ui::JPadController>();
  const engine::RectTransform& rect = *scope->Resolve<ui::JPadView>().touchPadRect;
  const engine::Vector2 whole = rect.Size();
  EXPECT_EQ(whole, (engine::Vector2{720, 1280}));
  // Two panels ask for a small pad and one lets go, so it has to stay small: the requests are
  // counted, not just switched on and off.
  pad.SetJPadMinimized(true);
  pad.SetJPadMinimized(true);
  pad.SetJPadMinimized(false);
  EXPECT_EQ(rect.Size(), (engine::Vector2{720, 640}));
  // The smaller pad keeps the lower half of the screen: 640 of 1280, starting from 0.
  EXPECT_EQ(rect.WorldBounds().Min().y, 0);
  pad.SetJPadMinimized(false);
  EXPECT_EQ(rect.Size(), whole);
}

TEST_F(UiTemplatesTest, IconsFlyOneAfterTheOtherAndAreUsedAgain) {
  auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("FxCanvas"));
  auto& fx = engine::Instantiate(engine::TemplateOf<ui::UiFxView>(), {.parent = &canvas.Owner()});
  fx.Show();
  std::string arrived;
  for (int round = 0; round < 2; ++round) {
    // They are gone before the icons land.
    auto rewards = std::make_unique<std::vector<int64_t>>(std::vector<int64_t>{3, 2, 2});
    fx.CollectAdvanceAnimation(
        *rewards, nullptr, {100, 100, 0}, {600, 1200, 0},
        [&](int64_t part) {
          const ui::UiFxItemView& first = (*fx.fxItemPool)[0];
          // When a part is reported, the first icon in the pool must be at the target, to within
          // one unit.
          EXPECT_NEAR(Distance(first.Body->Position(), {600, 1200, 0}), 0, 1);
          arrived += engine::Format("{0} ", part);
        },
        [&] { arrived += "all "; });
    rewards.reset();
    for (int frame = 0; frame < 100; ++frame) {
      app.Step(0.02f);
      // These tweens don't move with app.Step and are stepped beside it. 100 frames of 0.02 s give
      // all three icons 2 s to land.
      engine::StepManualTweens(0.02f, 0.02f);
    }
    EXPECT_EQ(fx.fxItemPool->Count(), 0u);
  }
  EXPECT_EQ(arrived, "3 2 2 all 3 2 2 all ");
  // Two rounds of three icons leave three objects, not six, so the second round took those of the
  // first. The pool counts none by now, though the objects are still there.
  EXPECT_EQ(fx.Owner().GetComponentsInChildren<ui::UiFxItemView>(engine::Search::All).size(), 3u);
}

TEST_F(UiTemplatesTest, AnAmountKeepsNothingOfItsIconsLastUse) {
  auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("FxCanvas"));
  auto& fx = engine::Instantiate(engine::TemplateOf<ui::UiFxView>(), {.parent = &canvas.Owner()});
  fx.Show();
  const auto run = [&](float seconds) {
    for (; seconds > 0; seconds -= 0.02f) engine::StepManualTweens(0.02f, 0.02f);
  };
  fx.TestCollectSimpleAnimation();
  // Both references are used in all the later runs, which works because the icon is kept and taken
  // again, not destroyed.
  const ui::UiFxItemView& item = (*fx.fxItemPool)[0];
  const engine::Label& text = *item.TextAmount;
  // Stops in the middle of the animation, where the amount is white and scaled to 0.9, so that
  // there is something to be left over for the next use.
  run(1.35f);
  EXPECT_EQ(text.Text(), "+50");
  EXPECT_EQ(text.Color(), (engine::Color{1, 1, 1, 1}));
  EXPECT_NEAR(text.Transform().LocalScale().x, 0.9f, 0.001f);
  run(1);
  EXPECT_TRUE(errors.Has("CollectAnimation complete"));

  fx.TestSpendingAnimation();
  run(0.3f);
  EXPECT_EQ(text.Text(), "-50");
  EXPECT_EQ(text.Color(), (engine::Color{1, 0, 0, 1}));
  // The collecting left another scale behind; spending has to start again from 1.
  EXPECT_EQ(text.Transform().LocalScale().x, 1);
  run(1);
  fx.TestCollectSimpleAnimation();
  // No tween has been stepped yet, so this is the state at the start: the item's own colour,
  // unseen, and not the red of the spending.
  EXPECT_EQ(text.Color(), item.textColor.WithAlpha(0));
}

TEST_F(UiTemplatesTest, AMessageStaysUntilItIsClosed) {
  auto& windows = scope->Resolve<ui::IProjectWindowController>();
  auto& view = scope->Resolve<ui::OkModalView>();
  windows.OpenOkModal({"Saves", "Done"});
  scope->Resolve<ui::OkModalController>().Initialize();
  // The first message is still open, so this one must not replace it: the text stays at Done.
  windows.OpenOkModal({"Saves", "Done again"});
  EXPECT_EQ(view.titleText->Text(), "Saves");
  EXPECT_EQ(view.messageText->Text(), "Done");
  // In the first round Done is still open, so More is not taken up and the click closes Done. Only
  // the second round really shows More, which the last check relies on.
  for (const auto& button : {view.closeBtn, view.backgroundBtn}) {
    windows.OpenOkModal({"Saves", "More"});
    EXPECT_TRUE(view.IsShow());
    button->Click();
    EXPECT_FALSE(view.IsShow());
  }
  EXPECT_EQ(view.messageText->Text(), "More");
}

TEST_F(UiTemplatesTest, LoadingFollowsTheProgressAndFadesAway) {
  struct Half : ui::IProgressable {
    float Progress() const override { return 0.5f; }
  };
  scope->Resolve<ui::ILoadingProgressHolder>().Value(std::make_shared<Half>());
  auto& windows = scope->Resolve<ui::IProjectWindowController>();
  auto& view = scope->Resolve<ui::LoadingView>();
  float shown = 0;
  view.onProgress.Bind([&](float progress) { shown = progress; });
  // The second round shows that nothing remains of the first: progress starts from 0 again, and
  // the view is opaque after having faded.
  for (int round = 0; round < 2; ++round) {
    windows.Open<ui::LoadingWindow>();
    // In the second round shown still holds about 0.5 from before, so opening the window has to
    // report 0 itself.
    EXPECT_EQ(shown, 0);
    scope->Resolve<ui::LoadingController>().Update();
    // The bar moves towards the progress over time; after 2 s it must be within 0.01 of the half.
    Play("", 2);
    EXPECT_NEAR(shown, 0.5f, 0.01f);
    EXPECT_EQ(view.Owner().GetComponent<engine::CanvasGroup>()->Alpha(), 1);
    windows.Close<ui::LoadingWindow>();
    // Closing fades first, so the object is expected to be inactive only after 0.6 s.
    Play("", 0.6f);
    EXPECT_FALSE(view.Owner().ActiveSelf());
  }
}

}  // namespace
}  // namespace content
