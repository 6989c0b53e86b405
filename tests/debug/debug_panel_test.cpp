// The panel over the running game.
#include <gmock/gmock.h>

#include "config/weapons_base.h"
#include "content/scenes.h"
#include "debug/action_handler.h"
#include "debug/actions_debug_view.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/bootstrap.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "ui/startup/project_window_controller.h"

namespace {

using engine::InputEvent;
using foundation::GlobalId;

struct DebugPanelTest : testing::Test {
  void Start(core::EBuildType buildType = core::EBuildType::Debug) {
    content::StartOptions options;
    options.buildSetting.buildType = buildType;
    content::StartGame(options);
    engine::Input::Source(
        [this](std::vector<InputEvent>& out) { out = std::exchange(events, {}); });
    WaitForGame();
  }
  void WaitForGame() {
    const auto isReady = [] {
      const engine::Scene* yard = engine::FindScene("Yard");
      return yard && !engine::FindScene("Splash") &&
             di::ProjectContainer().Resolve<ui::IProjectWindowController>().OpenedWindows().empty();
    };
    for (int frame = 0; frame < 600 && !isReady(); ++frame) Run(1);
    ASSERT_TRUE(isReady());
    Run(10);
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) app.Step(0.05f);
  }
  template <class T>
  T& Find() {
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }
  bool IsOpen() { return Find<debug::RootDebugView>().body->ActiveSelf(); }
  void Touch(InputEvent::Type type, std::initializer_list<int64_t> fingers) {
    for (const int64_t finger : fingers) {
      events.push_back({type, {100.0f * static_cast<float>(finger), 300}, finger});
    }
    Run(1);
  }
  debug::ActionsDebugView& Actions() {
    return *Find<debug::RootDebugView>().Owner().GetComponentInChildren<debug::ActionsDebugView>(
        engine::Search::All);
  }
  void Click(const std::string& name) {
    for (auto* row :
         Actions().Owner().GetComponentsInChildren<debug::ActionButtonView>(engine::Search::All)) {
      if (row->tmp->Text() != name) continue;
      row->button->OnClick().Raise();
      return;
    }
    ADD_FAILURE() << "No button " << name;
  }
  int64_t Money() { return Find<economy::ICurrencyService>().PlayerGet(GlobalId(1)); }

  const TemporaryFolder folder;
  std::vector<InputEvent> events;
  engine::LogCapture log;
  engine::Application app{{.dataFolder = folder.path}};
};

TEST_F(DebugPanelTest, ThreeFingersThatTouchDownTogetherOpenIt) {
  using Type = InputEvent::Type;
  Start();
  EXPECT_FALSE(IsOpen());
  Touch(Type::TouchDown, {1, 2});
  Touch(Type::TouchDown, {3});
  EXPECT_FALSE(IsOpen());
  Touch(Type::TouchUp, {1, 2, 3});
  Touch(Type::TouchDown, {1, 2, 3, 4});
  EXPECT_FALSE(IsOpen());
  Touch(Type::TouchUp, {1, 2, 3});
  Run(1);
  Touch(Type::TouchDown, {1, 2, 3});  // the fourth still lies there
  EXPECT_TRUE(IsOpen());
  Find<debug::RootDebugView>().closeBtn->Click();
  EXPECT_FALSE(IsOpen());
  events.push_back({Type::MouseDown, {}, 1});
  Run(2);
  EXPECT_TRUE(IsOpen());
}

TEST_F(DebugPanelTest, ActionsAreListedByGroupAndWork) {
  Start();
  std::vector<std::string> rows;
  for (const auto* label :
       Actions().Owner().GetComponentsInChildren<engine::Label>(engine::Search::All)) {
    rows.push_back(label->Text());
  }
  EXPECT_THAT(rows, testing::ElementsAre("Ads", "Show Interstitial", "Debugging", "Hide UI",
                                         "Throw exception", "Delete All Progress", "Keyboard OFF",
                                         "Gameplay", "Destroy All Garbage", "Player XP +50",
                                         "Blueprint", "Blueprint Add All", "Currencies",
                                         "Set all currencies zero", "All Money +100",
                                         "All currencies +100", "Weapon", "All Weapon Max Level"));

  Click("Set all currencies zero");
  EXPECT_EQ(Money(), 0);
  Click("All Money +100");
  EXPECT_EQ(Money(), 100);

  const core::Uid player = Find<ecs::GameContext>().PlayerEntity()->Uid()->Value;
  auto& weapons = Find<ecs::WeaponContext>();
  const size_t owned = GetEntitiesWithOwner(weapons, player).size();
  Click("All Weapon Max Level");
  Run(2);
  EXPECT_EQ(GetEntitiesWithOwner(weapons, player).size(), owned);
  for (const ecs::WeaponEntity& weapon : GetEntitiesWithOwner(weapons, player)) {
    const auto& levels = Find<config::IWeaponsBase>().GetWeapon(weapon.WeaponId()->Value).array;
    EXPECT_EQ(weapon.Level()->Value, std::ssize(levels));
  }

  const auto remaining = [&] {
    int count = 0;
    for (const ecs::GameEntity& garbage : Find<ecs::GameContext>()
                                              .GetGroup(ecs::GameMatcher::OutsideGarbagePresent())
                                              .GetEntities()) {
      count += !garbage.IsComplete() && !garbage.IsDead();
    }
    return count;
  };
  EXPECT_GT(remaining(), 0);
  Click("Destroy All Garbage");
  Run(5);
  EXPECT_EQ(remaining(), 0);

  const engine::Canvas& hud = Find<engine::Canvas>();
  Click("Hide UI");
  EXPECT_FALSE(hud.Enabled());
  Click("Show UI");
  EXPECT_TRUE(hud.Enabled());
  for (const char* name : {"Player XP +50", "Blueprint Add All", "All currencies +100"})
    Click(name);
  Run(20);
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(DebugPanelTest, DeletedProgressStaysDeleted) {
  Start();
  const int64_t atStart = Money();
  Click("All Money +100");
  Run(200);  // saved meanwhile
  EXPECT_EQ(Money(), atStart + 100);
  Click("Delete All Progress");
  Run(2);
  WaitForGame();
  EXPECT_EQ(Money(), atStart);
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(DebugPanelTest, PlayersHaveNone) {
  Start(core::EBuildType::Release);
  auto& container = di::GetSceneContainer(*engine::FindScene("Game"));
  EXPECT_TRUE(container.All<debug::IActionHandler>().empty());
  EXPECT_FALSE(container.ResolveOrNull<debug::RootDebugView>());
  engine::SetLogFilter(engine::LogFilter::All);
}

}  // namespace
