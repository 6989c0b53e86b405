// The panel over the running game.
#include <gmock/gmock.h>

#include "combat/buffs/buff_service.h"
#include "config/weapons_base.h"
#include "debug/action_handler.h"
#include "debug/actions_debug_view.h"
#include "debug/panel_parts.h"
#include "debug/saves/filter_saves_debug_view.h"
#include "debug/saves/saves_debug_view.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/label.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/bootstrap.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "shell/startup/project_configs.h"
#include "tests/debug/save_store.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"
#include "ui/game/game_window_controller.h"
#include "ui/startup/ok_modal_window.h"

namespace {

using engine::InputEvent;
using foundation::GlobalId;
using testing::ElementsAre;

// Runs the whole game in fixed steps of 0.05 seconds, with input taken from a list the test fills.
// Buttons of the panel are pressed through their events, so most tests never open the panel.
struct DebugPanelTest : testing::Test {
  void Start(core::EBuildType buildType = core::EBuildType::Debug) {
    content::StartOptions options;
    options.buildSetting.buildType = buildType;
    StartGameIn("Yard", options);
    // Hands the queued events over and leaves the list empty, so an event is seen in one frame and
    // not again in the next.
    engine::Input::Source(
        [this](std::vector<InputEvent>& out) { out = std::exchange(events, {}); });
    WaitForGame();
  }
  // Ready means that the yard is loaded, the splash scene is gone and no project window is open.
  // The wait ends after 600 frames, which is 30 seconds of game time. A failed ASSERT leaves this
  // function but not the calling test.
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
  // Looks the scene up anew on each call, since deleting or importing progress restarts the game
  // and references taken before that no longer fit. The Game scene must be loaded, as the result
  // of the search is dereferenced unchecked.
  template <class T>
  T& Find() {
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }
  bool IsOpen() { return Find<debug::RootDebugView>().body->ActiveSelf(); }
  // All fingers of one call arrive in the same frame, which is what the gesture depends on. The
  // finger's number also gives its place: finger 3 touches at x 300.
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
  // Finds the row by the text it shows now, so clicking a switch by its other label also checks
  // that the label has changed. It returns right after raising the event, and a missing row fails
  // the test without ending it.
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

  // The folder is declared before the application and so outlives it: members are destroyed in
  // reverse order, and the game may still use its files while it shuts down.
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
  // The third finger comes one frame after the first two, so three fingers are down but did not
  // land together.
  Touch(Type::TouchDown, {3});
  EXPECT_FALSE(IsOpen());
  Touch(Type::TouchUp, {1, 2, 3});
  // Four at once do not count as three. Finger 4 is then left down on purpose while the others are
  // lifted.
  Touch(Type::TouchDown, {1, 2, 3, 4});
  EXPECT_FALSE(IsOpen());
  Touch(Type::TouchUp, {1, 2, 3});
  Run(1);
  Touch(Type::TouchDown, {1, 2, 3});  // the fourth still lies there
  EXPECT_TRUE(IsOpen());

  auto& view = Find<debug::RootDebugView>();
  auto& fold = *view.body->GetComponentInChildren<debug::DebugSwitchButton>();
  // The first click on the fold button hides the panels, the second shows them again.
  for (const bool isShown : {false, true}) {
    fold.Owner().GetComponent<engine::Button>()->Click();
    EXPECT_EQ(view.panelsRoot->ActiveInHierarchy(), isShown);
  }
  view.closeBtn->Click();
  EXPECT_FALSE(IsOpen());
  // A single mouse press with id 1 opens the panel as well, without any fingers.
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
  // Some of them, so that another cheat changes nothing here.
  const std::vector<std::string> known{
      "Ads",        "Show Interstitial",       "Debugging",      "Hide UI", "Gameplay",
      "Currencies", "Set all currencies zero", "All Money +100", "Weapon",  "All Weapon Max Level"};
  // Removing the unknown rows keeps the order of the rest, so the comparison checks both that the
  // groups and actions exist and that they come in this order.
  std::erase_if(rows, [&](const std::string& row) { return !std::ranges::count(known, row); });
  EXPECT_EQ(rows, known);

  // Starting from zero makes the next expected amount exactly 100, whatever the player began with.
  Click("Set all currencies zero");
  EXPECT_EQ(Money(), 0);
  Click("All Money +100");
  EXPECT_EQ(Money(), 100);

  const core::Uid player = Find<ecs::GameContext>().PlayerEntity()->Uid()->Value;
  auto& weapons = Find<ecs::WeaponContext>();
  // Counted beforehand to show that the cheat raises the weapons the player owns and neither adds
  // nor removes any.
  const size_t owned = GetEntitiesWithOwner(weapons, player).size();
  Click("All Weapon Max Level");
  Run(2);
  EXPECT_EQ(GetEntitiesWithOwner(weapons, player).size(), owned);
  for (const ecs::WeaponEntity& weapon : GetEntitiesWithOwner(weapons, player)) {
    const auto& levels = Find<config::IWeaponsBase>().GetWeapon(weapon.WeaponId()->Value).array;
    // Levels count from 1, so the highest one equals the number of entries in the weapon's level
    // array.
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
  // Without garbage at the start, the check for zero after the click would pass even if the action
  // did nothing.
  EXPECT_GT(remaining(), 0);
  Click("Destroy All Garbage");
  Run(5);
  EXPECT_EQ(remaining(), 0);

  const engine::Canvas& hud = Find<engine::Canvas>();
  Click("Hide UI");
  EXPECT_FALSE(hud.Enabled());
  Click("Show UI");
  EXPECT_TRUE(hud.Enabled());
  // These have no expectation of their own; what they log in the following frames is caught by the
  // error count further down.
  for (const char* name : {"Player XP +50", "Blueprint Add All", "All currencies +100"})
    Click(name);
  Run(20);

  const auto isStrong = [&] {
    return Find<combat::IBuffService>().Has(*Find<ecs::GameContext>().PlayerEntity(),
                                            Find<shell::IDebugSettingsBase>().GodDamageBuffId());
  };
  // The label names what a click will do, not the present state: clicking ON gives the player the
  // buff, clicking OFF takes it away.
  for (const auto& [name, expected] :
       {std::pair{"God Damage ON", true}, {"God Damage OFF", false}}) {
    Click(name);
    Run(2);
    EXPECT_EQ(isStrong(), expected);
  }

  const auto isOpen = [&](const char* name) {
    return std::ranges::any_of(Find<ui::IGameWindowController>().OpenedWindows(),
                               [&](auto* window) { return window->Name() == name; });
  };
  Click("Show CraftWindow");
  EXPECT_TRUE(isOpen("Craft"));
  Click("Show DecorWindow");
  EXPECT_TRUE(isOpen("Decor"));
  Run(20);
  // Has to come before the exception below, which logs an error on purpose.
  EXPECT_EQ(log.Errors(), 0);

  Click("Show Interstitial");
  Click("Throw exception");
  Run(20);
  // Both counts being 1 means that the thrown exception is the sole error, that it was logged once
  // and that the game kept running for 20 frames.
  EXPECT_EQ(log.Errors(), 1);
  EXPECT_EQ(log.Errors("Test exception event"), 1);
}

// Lets 10 seconds of game time pass so that the richer state reaches the disk, then deletes it. If
// the running game wrote its state once more while closing, the money would come back as the start
// amount plus 100.
TEST_F(DebugPanelTest, DeletedProgressStaysDeleted) {
  Start();
  const int64_t atStart = Money();
  Click("All Money +100");
  Run(200);  // saved meanwhile
  EXPECT_EQ(Money(), atStart + 100);
  Click("Delete All Progress");
  // Gives the restart time to begin. WaitForGame returns at once when it finds a loaded yard, and
  // that could still be the old one.
  Run(2);
  WaitForGame();
  EXPECT_EQ(Money(), atStart);
  EXPECT_EQ(log.Errors(), 0);
}

struct DebugSavesTest : DebugPanelTest {
  // Serves for the first start and after an import. When the splash scene is there, the game is
  // already restarting by itself and is only waited for; otherwise it is started. The saves page
  // is reached through the last toggle of the group.
  void Open() {
    engine::FindScene("Splash") ? WaitForGame() : Start();
    Find<debug::RootDebugView>().body->SetActive(true);
    Find<debug::RootDebugView>().toggleGroup->Members().back()->IsOn(true);
  }
  debug::SavesDebugView& Saves() {
    return *Find<debug::RootDebugView>().Owner().GetComponentInChildren<debug::SavesDebugView>(
        engine::Search::All);
  }
  std::vector<debug::SaveItemDebugView*> Items() {
    const auto& root = Saves().importView->saveItemDebugCollection->Owner();
    return root.GetComponentsInChildren<debug::SaveItemDebugView>();
  }
  // Asks again until the list matches, because the names come from the server. After a timeout the
  // second comparison reports the list that was seen last. The order of the ids counts.
  void ExpectListed(const std::vector<std::string>& expected) {
    std::vector<std::string> ids;
    WaitFor([&] {
      ids.clear();
      for (const auto* item : Items()) ids.push_back(item->Id);
      return ids == expected;
    });
    EXPECT_EQ(ids, expected);
  }
  // Leaves the loop with the click, so the row pointers are not used after a click that may change
  // the list.
  void Pick(const std::string& id) {
    for (auto* item : Items()) {
      if (item->Id == id) return item->buttonSelect->Click();
    }
    ADD_FAILURE() << "No save " << id;
  }
  // What the message says; it is closed again.
  std::string Message() {
    // Waits for a window and reads its text before closing it. A timeout gives the text "no
    // message" instead of a failure, so the caller decides what that means.
    auto& windows = di::ProjectContainer().Resolve<ui::IProjectWindowController>();
    if (!WaitFor([&] { return !windows.OpenedWindows().empty(); })) return "no message";
    const std::string text = di::ProjectContainer().Resolve<ui::OkModalView>().messageText->Text();
    windows.Close<ui::OkModalWindow>();
    return text;
  }
  // The server takes real time.
  bool WaitFor(const std::function<bool()>& condition) {
    // Up to 500 rounds of one frame and 2 milliseconds of sleep, which is at least one real
    // second. The condition is called many times and once more at the end, so it must bear
    // repetition.
    for (int i = 0; i < 500 && !condition(); ++i) {
      Run(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return condition();
  }
};

TEST_F(DebugSavesTest, AskNothingWithoutSettings) {
  // No SaveStore is created here, so there is no settings file, and the import answers with a
  // message instead of an error in the log.
  Open();
  Saves().buttonImport->Click();
  EXPECT_THAT(Message(), testing::StartsWith("Not configured"));
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(DebugSavesTest, TravelThroughTheStore) {
  Open();
  SaveStore store;
  // The names differ in their separators, and the last has no location, yet all must be listed and
  // filtered alike.
  const std::string level3 = "2_0_0 Yard L3 M4", broken = "1_10_0-Yard-L2-M1", old = "1_9_0 L1 M1";
  for (const std::string& id : {old, broken, level3}) {
    store.Put(id, R"({"generalState": "broken"})");
  }
  Click("All Money +100");
  Run(200);  // saved meanwhile
  const int64_t money = Money();

  debug::ExportSavesDebugView& exporting = *Saves().exportView;
  Saves().buttonExport->Click();
  // One letter is too short a name: nothing is uploaded and the store keeps its three saves.
  exporting.inputField->Text("r");
  exporting.buttonExport->Click();
  Run(5);
  EXPECT_EQ(store.Saves().size(), 3u);
  exporting.inputField->Text("rich.");
  exporting.buttonExport->Click();
  EXPECT_EQ(Message(), "Success");
  // The name is built from version, location, level, mission and the typed text. The dots of 2.0.0
  // and the one in "rich." both turn into underscores.
  const std::string rich = "2_0_0 Yard L1 M1 rich_";
  EXPECT_TRUE(store.Saves().contains(rich));

  // Makes the current money differ from the exported amount, so the last check can tell an import
  // from a game left as it was.
  Click("Set all currencies zero");
  Saves().buttonImport->Click();
  // Versions are ordered as numbers, newest first: 1.10.0 stands before 1.9.0, though as text it
  // would come after it.
  ExpectListed({rich, level3, broken, old});
  const debug::FilterSavesDebugView& filter = *Saves().filterView;
  EXPECT_THAT(filter.versionDropdown->Options(),
              ElementsAre("Version", "2.0.0", "1.10.0", "1.9.0"));
  // Entry 0 is the title, which filters nothing, so 1 selects 2.0.0. The level list then shrinks
  // to the levels 1 and 3 of that version.
  filter.versionDropdown->Value(1);
  ExpectListed({rich, level3});
  EXPECT_THAT(filter.levelDropdown->Options(), ElementsAre("Level", "1", "3"));
  filter.textFilterInput->Text("RICH");
  ExpectListed({rich});
  filter.clearTextFilterBtn->Click();
  filter.clearFilterBtn->Click();
  ExpectListed({rich, level3, broken, old});

  Pick(broken);
  EXPECT_NE(Message(), "no message");
  // A save that cannot be read brings up a message and leaves the running game alone.
  EXPECT_EQ(Money(), 0);
  Pick(rich);
  EXPECT_TRUE(WaitFor([] { return engine::FindScene("Splash") != nullptr; }));
  Open();
  EXPECT_EQ(Money(), money);
  Saves().buttonImport->Click();
  // The picked saves now come first, the latest at the top: rich was picked after broken. The
  // others follow by version.
  ExpectListed({rich, broken, level3, old});
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(DebugSavesTest, AreSharedAtEachMissionUntilSomethingFails) {
  Start();
  SaveStore store;
  Click("Auto Save On Start Mission ON");
  // Clearing the garbage completes mission 1, and the start of the next one triggers the save,
  // hence M2 in its name.
  Click("Destroy All Garbage");  // the first mission
  EXPECT_TRUE(WaitFor([&] { return !store.Saves().empty(); }));
  EXPECT_THAT(store.Saves(), ElementsAre(testing::Key("2_0_0 Yard L1 M2 Auto Save")));
  EXPECT_EQ(log.Errors(), 0);
  Click("Throw exception");
  EXPECT_EQ(log.Errors("Auto save of mission was stopped"), 1);
  // Click fails when no row has this text, so this checks that ON is on offer after the error
  // stopped the saving.
  Click("Auto Save On Start Mission ON");
}

TEST_F(DebugPanelTest, PlayersHaveNone) {
  Start(core::EBuildType::Release);
  auto& container = di::GetSceneContainer(*engine::FindScene("Game"));
  EXPECT_TRUE(container.All<debug::IActionHandler>().empty());
  EXPECT_FALSE(container.ResolveOrNull<debug::RootDebugView>());
  // The filter belongs to the engine and not to this fixture, so it is opened again for tests that
  // run later in the same process.
  engine::SetLogFilter(engine::LogFilter::All);
}

}  // namespace
