/*
 * Covers the small tools other code relies on: signals and properties that call subscribers, the
 * log, delegates, references to objects that may be gone, and text made from patterns. Most tests
 * do something awkward on purpose, such as changing a signal while it calls or using a reference
 * after its object was destroyed, and check that the result is still well defined.
 */
#include "engine/events.h"

#include <gtest/gtest.h>

#include "engine/delegate.h"
#include "engine/enum_names.h"
#include "engine/log.h"
#include "engine/ref.h"

namespace engine {
namespace {

TEST(Signal, SubscribersMayChangeItWhileItIsRaised) {
  auto signal = std::make_unique<Signal<int>>();
  std::string calls;
  Subscription second;
  (void)signal->Subscribe([&](int) {
    calls += 'a';
    second.Dispose();
    (void)signal->Subscribe([&](int) { calls += 'n'; });
  });
  // Assigned after the first subscriber was added, which is fine because that lambda reads the
  // variable only when the signal is raised.
  second = signal->Subscribe([&](int) { calls += 'b'; });
  (void)signal->Subscribe([&](int) { calls += 'c'; });
  signal->Raise(1);
  // The subscriber ended during the call is skipped, and the one added during the call has to wait
  // for the next Raise.
  EXPECT_EQ(calls, "ac");
  (void)signal->Subscribe([&](int) { signal.reset(); });
  signal->Raise(2);
  // The second Raise calls a, c and the n added before, then the last subscriber destroys the
  // signal in the midst of its own call. The n added in this round is not called.
  EXPECT_EQ(calls, "acacn");
}

TEST(Signal, OneThatThrowsIsLoggedAndTheNextIsCalled) {
  Signal<> signal;
  bool called = false;
  (void)signal.Subscribe([] { throw std::runtime_error("broken"); });
  (void)signal.Subscribe([&] { called = true; });
  LogCapture log;
  signal.Raise();
  EXPECT_TRUE(called);
  EXPECT_EQ(log.Errors("broken"), 1);
}

TEST(Log, AnErrorTellsWhereItWasLogged) {
  LogCapture log;
  LogError("wrong");
  Log("fine");
  EXPECT_NE(log.Messages().at(0).stackTrace, "");
  EXPECT_EQ(log.Messages().at(1).stackTrace, "");
}

TEST(Log, TheConsoleShowsNoColorMarks) {
  testing::internal::CaptureStdout();
  Log("<color=orange>shown</color> <b> <color=");
  // Only complete color marks are removed; other marks and an unfinished one are printed as they
  // are.
  EXPECT_EQ(testing::internal::GetCapturedStdout(), "shown <b> <color=\n");
}

TEST(SubscriptionSet, EndsWhatIsAddedAfterDispose) {
  Signal<> signal;
  SubscriptionSet set;
  set.Add(signal.Subscribe([] {}));
  set.Clear();
  set.Add(signal.Subscribe([] {}));
  // Clear ended the first subscription but left the set usable, so the second one counts.
  EXPECT_EQ(signal.Count(), 1u);
  set.Dispose();
  set.Add(signal.Subscribe([] {}));
  EXPECT_EQ(signal.Count(), 0u);
}

TEST(Property, GivesTheCurrentValueThenRealChanges) {
  Property<int> property;
  std::vector<int> seen;
  (void)property.Subscribe([&](int value) { seen.push_back(value); });
  property.Value(1);
  property.Value(1);
  property.Value(2);
  (void)property.Subscribe([&](int value) { seen.push_back(value * 10); });
  // The first subscriber hears nothing until a value is set, and setting 1 again is no change. The
  // second subscribes when 2 is there and gets it at once, as 20.
  EXPECT_EQ(seen, (std::vector{1, 2, 20}));
}

struct Door {
  void Open(int) {}
  void Close(int) {}
};

TEST(Delegate, ComparesReceiverAndOperation) {
  Door a, b;
  EXPECT_EQ(Bind<&Door::Open>(&a), Bind<&Door::Open>(&a));
  EXPECT_FALSE(Bind<&Door::Open>(&a) == Bind<&Door::Open>(&b));
  EXPECT_FALSE(Bind<&Door::Open>(&a) == Bind<&Door::Close>(&a));
  const Delegate<void()> lambda = [] {};
  const Delegate<void()> copy = lambda;
  // A lambda has no receiver to compare, but a copy of the delegate still equals its source, so it
  // can be used to find it again.
  EXPECT_EQ(lambda, copy);
}

struct Thing : Object {};

TEST(Ref, KnowsThatItsObjectIsGoneAlsoWhenTheSlotIsReused) {
  auto thing = std::make_unique<Thing>();
  const Ref<Thing> ref = *thing;
  EXPECT_TRUE(ref);
  thing.reset();
  // Made right after the first one was freed, so it may take over the same slot; the old reference
  // must not come to mean this object.
  Thing other;
  EXPECT_FALSE(ref);
  EXPECT_TRUE(ref == nullptr);
  EXPECT_THROW(*ref, MissingReferenceException);
  EXPECT_THROW(*Ref<Thing>(), MissingReferenceException);
}

enum class EColour : int { Red = 0, Blue = 7 };
ENUM_NAMES(EColour, Red, Blue)

TEST(Text, PatternsFromDataDoNoHarm) {
  EXPECT_EQ(Format("[{0}] {1} of {0}", EColour::Blue, 3), "[Blue] 3 of Blue");
  // An index without an argument, a name and unclosed braces stay in the text unchanged instead of
  // throwing.
  EXPECT_EQ(Format("{9} {x} {0 {} {", 1), "{9} {x} {0 {} {");
  // A value without a name is written as its number. Reading a name is strict about capitals.
  EXPECT_EQ(ToText(static_cast<EColour>(3)), "3");
  EXPECT_EQ(ParseEnum<EColour>("Blue"), EColour::Blue);
  EXPECT_EQ(ParseEnum<EColour>("blue"), std::nullopt);
  EXPECT_EQ(TypeName<Thing>(), "Thing");
}

}  // namespace
}  // namespace engine
