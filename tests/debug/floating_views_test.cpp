/*
 * Shows the floating debug windows without a game: the fixture builds one canvas, a small
 * container holding the root view, and the panel list from its template. Tests open a window
 * through its button in that list, step the application by chosen times and read the texts the
 * window shows. The world speed window changes the engine's clock, which the frame counter in turn
 * depends on. Errors logged during a test fail it in the fixture's destructor.
 */
#include "debug/floating_views.h"

#include <gmock/gmock.h>
#include <thread>

#include "content/scenes.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"

namespace debug {
namespace {

struct FloatingViewsTest : testing::Test {
  FloatingViewsTest() {
    content::RegisterContent();
    engine::SceneObject& canvas = engine::NewElement("Canvas");
    canvas.AddComponent<engine::Canvas>();
    auto& root = canvas.AddComponent<RootDebugView>();
    root.floatingPanels = canvas;
    di::ContainerBuilder builder;
    // The template is instantiated through this container, so the root must be registered and its
    // floatingPanels set before that happens.
    builder.AddInstance(root);
    container = builder.Build();
    panels = di::InstantiateTemplate(*container, engine::TemplateOf<PanelsDebugView>(),
                                     {.parent = &canvas});
  }
  ~FloatingViewsTest() override { EXPECT_EQ(log.Errors(), 0); }

  // Clicks the list button whose text equals the window's name, then lets one short frame pass. If
  // no button matches, nothing is clicked and the hidden window is returned.
  template <class T>
  T& Open() {
    T& view = *panels->Owner().Parent()->GetComponentInChildren<T>(engine::Search::All);
    for (const auto& row : *panels->buttonDebugCollection) {
      if (row->tmp->Text() == view.Name()) row->button->Click();
    }
    app.Step(0.01f);
    return view;
  }

  engine::LogCapture log;
  engine::Application app;
  std::shared_ptr<di::Container> container;
  engine::Ref<PanelsDebugView> panels;
};

TEST_F(FloatingViewsTest, ButtonsShowThemAndTheyHideThemselves) {
  EXPECT_EQ(panels->buttonDebugCollection->Count(), 3u);
  auto& view =
      *panels->Owner().Parent()->GetComponentInChildren<FpsFloatingView>(engine::Search::All);
  EXPECT_FALSE(view.IsActive());
  // The second Open shows that the list button does not toggle: an open window stays open. The
  // second round shows that a closed one can be opened again.
  for (int time = 0; time < 2; ++time) {
    Open<FpsFloatingView>();
    Open<FpsFloatingView>();
    EXPECT_TRUE(view.IsActive());
    view.closableButton->Click();
    EXPECT_FALSE(view.IsActive());
  }
}

TEST_F(FloatingViewsTest, TheSliderTurnsTheGamesClock) {
  auto& fps = Open<FpsFloatingView>();
  auto& speed = Open<WorldSpeedFloatingView>();
  for (int frame = 0; frame < 10; ++frame) app.Step(0.1f);
  EXPECT_EQ(fps.fpsTmp->Text(), "FPS: 10");
  speed.worldSpeedSlider->Value(2);
  EXPECT_EQ(speed.speedText->Text(), "2");
  for (int frame = 0; frame < 10; ++frame) app.Step(0.1f);
  // At double speed a step of 0.1 counts as 0.2 seconds of game time, and 1 / 0.2 is 5: the
  // counter measures by the scaled clock.
  EXPECT_EQ(fps.fpsTmp->Text(), "FPS: 5");
  speed.worldSpeedSlider->Value(0);
  const float now = engine::Time::Now();
  for (int frame = 0; frame < 10; ++frame) app.Step(0.1f);
  EXPECT_EQ(engine::Time::Now(), now);
  // The window puts the speed back to 1 when it is destroyed; otherwise the clock would stay
  // frozen at 0 for whatever runs next.
  engine::Destroy(speed.Owner());
  app.Step(0.1f);
  EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST_F(FloatingViewsTest, StatisticsAreMeasured) {
  (void)app.OnStep(engine::FrameStep::Update,
                   [] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); });
  auto& stats = Open<SysStatsFloatingView>();
  for (int frame = 0; frame < 20; ++frame) app.Step(0.1f);
  const SysStatParameterCollection& rows = *stats.statParameterCollection;
  ASSERT_EQ(rows.Count(), 7u);
  EXPECT_THAT(rows[0].valueText->Text(), testing::MatchesRegex("[0-9]+\\.[0-9] ms"));
  // The sleep added to the update step takes 2 milliseconds, so a measured frame cannot be
  // shorter, however small the simulated step is.
  EXPECT_GE(std::stod(rows[0].valueText->Text()), 2);
  EXPECT_THAT(rows[1].valueText->Text(), testing::MatchesRegex("[0-9]+ MB"));
  EXPECT_THAT(rows[2].valueText->Text(), testing::MatchesRegex("[1-9][0-9]* MB"));
}

}  // namespace
}  // namespace debug
