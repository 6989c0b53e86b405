/*
 * Checks small widgets one by one: buttons that remember an early click, a counting number, an
 * easing bar, an animated toggle and the click sounds of buttons. Events are written as words or
 * signs into one log string, which the tests take and empty between steps, so both the order and
 * the number of events are compared. Time passes only through Run, which steps the application by
 * hand.
 */
#include "engine/application.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/animator/kelm_animator.h"
#include "media/animator/kelm_animator_clips.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/smooth_value_text.h"
#include "ui/widgets/ui_kelm_toggle.h"
#include "ui/widgets/ui_smart_button.h"
#include "ui/widgets/ui_value_bar.h"

namespace ui {
namespace {

struct WidgetsTest : testing::Test {
  void Run(float seconds, float step = 0.1f) {
    // The margin of half a step keeps float rounding from adding or losing a step.
    for (; seconds > step / 2; seconds -= step) app.Step(step);
  }
  std::string TakeLog() { return std::exchange(log, ""); }

  engine::Application app;
  engine::SceneObject& object = engine::NewElement("Widget");
  std::string log;
};

// The test decides through a plain flag whether the action is possible.
struct SmartButton : UiSmartButtonBase {
  bool CanActivate() override { return possible; }
  bool possible = false;
};

TEST_F(WidgetsTest, ASmartButtonDoesAnEarlyClickWhenItIsPossible) {
  // The object stays off until the button and the listeners are in place, so switching it on
  // reports its first state to them.
  object.SetActive(false);
  auto& smart = object.AddComponent<SmartButton>();
  smart.button = object.AddComponent<engine::Button>();
  smart.onAvailable.Bind([&] { log += "available "; });
  smart.onUnavailable.Bind([&] { log += "unavailable "; });
  (void)smart.OnClick().Subscribe([&] { log += "click "; });
  object.SetActive(true);
  EXPECT_EQ(TakeLog(), "available ");

  // The first click finds nothing possible and is kept; the second is swallowed, and "unavailable"
  // is not repeated while the button waits.
  smart.button->Click();
  smart.button->Click();
  Run(1.5f);
  EXPECT_EQ(TakeLog(), "unavailable ");
  smart.possible = true;
  // Clicking during the wait does nothing at once, even though the action has become possible. The
  // kept click is done later, and only once for all the clicks made so far.
  smart.button->Click();
  EXPECT_EQ(TakeLog(), "");
  Run(2.5f);
  EXPECT_EQ(TakeLog(), "click available ");
  smart.button->Click();
  EXPECT_EQ(TakeLog(), "click ");

  smart.possible = false;
  smart.button->Click();
  // Switching the object off forgets the waiting click, so after coming back it is available but
  // no click follows.
  object.SetActive(false);
  smart.possible = true;
  object.SetActive(true);
  Run(2);
  EXPECT_EQ(TakeLog(), "unavailable available ");
}

TEST_F(WidgetsTest, ARewardedButtonNeedsAPlacementAndAnAdvertisement) {
  engine::LogCapture errors;
  const auto publisher = std::make_shared<engine::PublisherStandIn>();
  publisher->initializationSeconds = 0;
  engine::Publisher(publisher);
  object.SetActive(false);
  auto& smart = object.AddComponent<UiRewardedSmartButton>();
  smart.button = object.AddComponent<engine::Button>();
  (void)smart.OnClick().Subscribe([&] { log += "click "; });
  object.SetActive(true);
  smart.button->Click();
  EXPECT_EQ(TakeLog(), "");
  EXPECT_EQ(errors.Errors("[UiRewardedSmartButton] Place cannot be empty: /Widget"), 1);
  // There is no second click: the one made before the placement was set is carried out now.
  smart.SetPlace("ad_rewarded_decor");
  Run(1.5f);
  EXPECT_EQ(TakeLog(), "click ");
}

struct SmoothTextTest : WidgetsTest {
  SmoothTextTest() {
    // The three events leave one sign each, so a short string tells which came and in what order.
    text.text = label;
    text.onIncreaseValue.Bind([this] { log += "+"; });
    text.onDecreaseValue.Bind([this] { log += "-"; });
    text.onZero.Bind([this] { log += "0"; });
  }
  engine::Label& label = object.AddComponent<engine::Label>();
  SmoothValueTmpText& text = object.AddComponent<SmoothValueTmpText>();
};

TEST_F(SmoothTextTest, ShowsItsFirstValueAndCountsToTheNext) {
  text.ChangeValue(10);
  EXPECT_EQ(label.Text(), "10");
  // The first value is there without counting, and it sends both signs, the minus first.
  EXPECT_EQ(TakeLog(), "-+");
  text.ChangeValue(10);
  EXPECT_EQ(TakeLog(), "");
  text.ChangeValue(0);
  // The value itself changes at once; only the label takes its time.
  EXPECT_EQ(text.CurrentValue(), 0);
  Run(0.5f);
  EXPECT_EQ(label.Text(), "3");  // 10 * 0.25, taken up
  Run(0.4f);
  // The figures fit a count of one second whose rest shrinks with the square of the time left: at
  // 0.9 it is 10 * 0.1 * 0.1 = 0.1, taken up to 1. The zero sign is not in the log yet either.
  EXPECT_EQ(label.Text(), "1");
  EXPECT_EQ(TakeLog(), "-");
  Run(0.3f);
  EXPECT_EQ(label.Text(), "0");
  text.SetMax(4);
  text.ChangeValue(9);
  Run(1.2f);
  // The maximum of 4 holds back the 9.
  EXPECT_EQ(label.Text(), "4");
}

TEST_F(SmoothTextTest, ComesBackWithItsWholeValue) {
  text.ChangeValue(100);
  text.ChangeValue(200);
  Run(0.3f);
  object.SetActive(false);
  // Switched off in the middle of counting, the label jumps to the final value and does not keep a
  // number from on the way.
  EXPECT_EQ(label.Text(), "200");
  text.resetOnDisable = true;
  object.SetActive(true);
  object.SetActive(false);
  text.ChangeValue(5);
  // With the reset, 5 counts as a new beginning and is there without a step, not counted down from
  // 200.
  EXPECT_EQ(label.Text(), "5");
}

TEST_F(WidgetsTest, ABarEasesTowardsItsValue) {
  auto& image = object.AddComponent<engine::Image>();
  auto& bar = object.AddComponent<UiValueBar>();
  bar.valueImg = image;
  bar.animationDelay = 0.2f;
  bar.SetForce(0);
  // Lets some time pass, since a change too soon after the last one would not be animated.
  Run(1);
  bar.Set(0.8f);
  // Nothing moves before the delay of 0.2 is over; 0.4 seconds in, the bar is on its way, and
  // after a full second it is there.
  EXPECT_EQ(image.FillAmount(), 0);
  Run(0.4f);
  EXPECT_GT(image.FillAmount(), 0);
  EXPECT_LT(image.FillAmount(), 0.8f);
  Run(0.6f);
  EXPECT_EQ(image.FillAmount(), 0.8f);
  // Too soon after each other, or out of sight: no animation.
  bar.Set(0.5f);
  bar.Set(0.4f);
  EXPECT_EQ(image.FillAmount(), 0.4f);
  Run(1);
  bar.Set(0.9f);
  object.SetActive(false);
  EXPECT_EQ(image.FillAmount(), 0.9f);
  // Without a duration it is there at once, not nowhere.
  object.SetActive(true);
  bar.animationDuration = 0;
  Run(1);
  bar.Set(0.1f);
  // Long enough to get past the delay, which still applies without a duration.
  Run(0.4f);
  EXPECT_EQ(image.FillAmount(), 0.1f);
}

// A clip that writes down when it begins.
struct Note : media::KANode {
  struct Animation : media::IKelmAnimation {
    // Refers to the note without owning it; the clip's list of nodes keeps the note alive.
    explicit Animation(const Note& note) : note(note) {}
    void OnBegin(engine::Transform&) override { *note.log += note.text + " "; }
    void OnUpdate(float, engine::Transform&) override {}
    const Note& note;
  };
  std::shared_ptr<media::IKelmAnimation> Create() const override {
    return std::make_shared<Animation>(*this);
  }
  std::string text;
  std::string* log = nullptr;
};

TEST_F(WidgetsTest, AToggleAnimatesItsChangesAndComesUpAsItStands) {
  auto clips = std::make_shared<media::KelmAnimatorClips>();
  // "On" and "Off" are played for a change, "isOn" and "isOff" for the state in which the toggle
  // appears.
  for (const char* key : {"On", "Off", "isOn", "isOff"}) {
    auto clip = std::make_shared<media::KelmAnimationClip>();
    auto note = std::make_shared<Note>();
    note->text = key;
    note->log = &log;
    clip->nodes = {note};
    clips->array.push_back({key, clip, {}});
  }
  object.SetActive(false);
  auto& animator = object.AddComponent<media::KelmAnimator>(clips);
  auto& toggle = object.AddComponent<engine::Toggle>();
  object.AddComponent<UiKelmToggle>(animator, toggle);
  // Changed while out of sight, so no change is played; coming up shows the state as it stands.
  toggle.IsOn(true);
  object.SetActive(true);
  EXPECT_EQ(TakeLog(), "isOn ");
  toggle.IsOn(false);
  toggle.IsOn(true);
  EXPECT_EQ(TakeLog(), "Off On ");
  object.SetActive(false);
  toggle.IsOn(false);
  object.SetActive(true);
  EXPECT_EQ(TakeLog(), "isOff ");
}

TEST_F(WidgetsTest, AReusedButtonClicksAgainAndOnlyOnce) {
  auto& button = object.AddComponent<engine::Button>();
  const size_t silent = button.OnClick().Count();
  AddAudioEvents(button);
  // Clears the sound as well, as happens when a button is used again. The next call has to attach
  // it anew and cannot rely on having done so before.
  button.OnClick().UnsubscribeAll();
  AddAudioEvents(button);
  // A sound is attached already, so this must not add a second handler.
  AddAudioEvent(button, "ClaimButton");
  EXPECT_EQ(button.OnClick().Count(), silent + 1);
}

}  // namespace
}  // namespace ui
