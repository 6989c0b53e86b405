/*
 * Checks the sequence helpers, first the immediate ones and then those that wait for tasks. The
 * asynchronous tests start slow steps, record when each begins and advance the application frame
 * by frame until the result is there. The record shows whether steps ran one after another, which
 * the results alone could not tell.
 */
#include "foundation/sequences.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "foundation/klist.h"
#include "foundation/map_builders.h"
#include "foundation/task_sequences.h"

namespace foundation {
namespace {

using testing::ElementsAre;

TEST(Sequences, MinOrDefaultTakesTheLastOfEquals) {
  using Item = std::pair<float, char>;
  KList<Item> list(4);
  const auto score = [](const Item& item) { return item.first; };
  EXPECT_EQ(MinOrDefault(list, score), Item());
  for (const Item& item : {Item(3, 'a'), Item(1, 'b'), Item(1, 'c'), Item(2, 'd')}) list.Add(item);
  EXPECT_EQ(MinOrDefault(list, score).second, 'c');
  const float infinity = std::numeric_limits<float>::infinity();
  // An item whose score is infinity is not chosen, so the result is the same default as for an
  // empty list.
  EXPECT_EQ(MinOrDefault(std::vector{Item(infinity, 'a')}, score), Item());
}

TEST(Sequences, FiltersEmptyTexts) {
  // A null pointer is dropped along with the empty text, while a single space counts as content.
  const std::vector<const char*> texts{"a", "", nullptr, " "};
  std::vector<std::string> kept;
  for (const char* text : WhereStringIsNotEmpty(texts)) kept.push_back(text);
  EXPECT_THAT(kept, ElementsAre("a", " "));
}

TEST(Sequences, AssertsSingleValues) {
  const std::vector<Grouping<std::string, int>> good{{"X", {1}}, {"Y", {2}}};
  // The check passes its argument through, so the addresses must be equal and no copy is made.
  EXPECT_EQ(&AssertGroupSingleValue(good), &good);
  try {
    AssertGroupSingleValue(std::vector<Grouping<std::string, int>>{{"X", {1, 2}}, {"Y", {3}}});
    ADD_FAILURE();
  } catch (const std::exception& exception) {
    // Only X is named, since Y has a single value.
    EXPECT_STREQ(exception.what(), "Found duplicates in keys:\nX");
  }
}

// Steps that take a frame each, and a record of when they began.
struct TaskSequencesTest : testing::Test {
  engine::Application application;
  std::vector<std::string> calls;

  // The text is taken by value so that the coroutine owns it: a reference could dangle once the
  // step is suspended and the caller's temporary is gone.
  engine::Task<std::string> Slow(std::string text) {
    calls.push_back(text);
    co_await engine::NextFrame();
    co_return text;
  }
  template <class T>
  T Finish(const engine::Task<T>& task) {
    // The limit of 20 frames keeps a task that never ends from hanging the test.
    for (int frame = 0; frame < 20 && !task.IsDone(); ++frame) application.Step(0.02f);
    EXPECT_TRUE(task.IsDone());
    // Result also rethrows what the task threw, which the test of repeated keys relies on.
    return task.Result();
  }
};

TEST_F(TaskSequencesTest, SelectsOneAfterAnother) {
  const auto select = [this](const std::string& text) { return Slow(text); };
  const auto task = SelectAsync(std::vector<std::string>{"a", "b"}, select);
  // The first step starts at once, before any frame, and the second has to wait for it.
  EXPECT_THAT(calls, ElementsAre("a"));
  EXPECT_THAT(Finish(task), ElementsAre("a", "b"));
  EXPECT_THAT(Finish(WhenAll(std::vector{Slow("x"), Slow("y")})), ElementsAre("x", "y"));
}

TEST_F(TaskSequencesTest, GroupsInOrderOfAppearance) {
  const auto keyOf = [this](const std::string& text) { return Slow(text.substr(0, 1)); };
  const auto lengthOf = [](const std::string& text) { return static_cast<int>(text.size()); };
  const auto groups =
      Finish(GroupByAsync(std::vector<std::string>{"B", "A", "Bcd"}, keyOf, lengthOf));
  ASSERT_EQ(groups.size(), 2u);
  EXPECT_EQ(groups[0].Key, "B");
  // B and Bcd share the key B although A stands between them; their lengths are 1 and 3.
  EXPECT_THAT(groups[0].values, ElementsAre(1, 3));
  EXPECT_EQ(groups[1].Key, "A");
}

TEST_F(TaskSequencesTest, BuildsMaps) {
  const auto key = [this](const std::string& text) { return Slow("key " + text); };
  const auto value = [this](const std::string& text) { return Slow("value " + text); };
  const auto map = Finish(ToSerializedMapAsync(std::vector<std::string>{"a", "b"}, key, value));
  EXPECT_EQ(map.At("key b"), "value b");
  // Key and value of one item are finished before the next item starts.
  EXPECT_THAT(calls, ElementsAre("key a", "value a", "key b", "value b"));
  const auto same = [](const std::string&) { return 1; };
  // Both items get key 1, which is refused instead of overwriting the first.
  EXPECT_THROW(Finish(ToSerializedMapAsync(std::vector<std::string>{"a", "b"}, same)),
               std::invalid_argument);
  // A group of several values contributes its first, here 5 of 5 and 6.
  EXPECT_EQ(ToSerializedMap(std::vector<Grouping<int, int>>{{1, {5, 6}}}).At(1), 5);
}

}  // namespace
}  // namespace foundation
