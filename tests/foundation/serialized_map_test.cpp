/*
 * Checks the stored form of maps, sets, arrays and identifiers, and what reading does with bad
 * data. A map is written as two parallel lists of keys and values, which are joined again by
 * position. Types describe themselves through Fields, whose sequence of calls also sets the order
 * of the members in the text.
 */
#include "foundation/serialized_map.h"

#include <gmock/gmock.h>

#include "foundation/array_ref.h"
#include "foundation/global_id.h"
#include "foundation/uguid.h"

namespace foundation {
namespace {

struct Upgrade {
  int32_t price = 0;
  SerializedMap<std::string, int32_t> extra;
  ArrayRef<int32_t> steps;

  template <class V>
  void Fields(V& v) {
    v("price", price), v("extra", extra), v("steps", steps);
  }
};
struct Table {
  SerializedMap<GlobalId, Upgrade> dict;
  SerializedSet<int32_t> open;

  template <class V>
  void Fields(V& v) {
    v("dict", dict), v("open", open);
  }
};

TEST(SerializedMap, KeepsItsFormAndOrderThroughJson) {
  // Neither 7, 2 nor b, a is sorted, so a form that sorted its keys would fail the comparison. The
  // null for steps must stay an absent array and not become an empty one.
  const std::string text =
      R"({"dict":{"keys":[{"value":7},{"value":2}],"values":[)"
      R"({"price":5,"extra":{"keys":["b","a"],"values":[1,2]},"steps":[1,2]},)"
      R"({"price":6,"extra":{"keys":[],"values":[]},"steps":null}]},"open":{"values":[3,1]}})";
  const Table table = engine::FromJson<Table>(text);
  EXPECT_EQ(table.dict.At(7).extra.At("a"), 2);
  EXPECT_EQ(table.dict.begin()->key, 7);
  EXPECT_EQ(table.dict.At(7).steps.Length(), 2);
  EXPECT_FALSE(table.dict.At(2).steps);
  EXPECT_EQ(engine::ToJson(table).Write(), text);
  EXPECT_TRUE(engine::FromJson<Table>("{\"dict\":{}}").dict.empty());
}

TEST(SerializedMap, RefusesRepeatedKeysAndMissingValues) {
  using Map = SerializedMap<int, int>;
  Map map{{9, 9}};
  EXPECT_THROW(map.OnAfterDeserialize({{1, 2, 1}, {1, 2, 3}}), std::invalid_argument);
  // The old entry 9 is gone, and 1 and 2 were added before the repeated 1 threw, so a failed read
  // leaves a partly filled map.
  EXPECT_EQ(map.Count(), 2);
  // The third key has no value to go with it, whereas a surplus value, as in the case below, is
  // ignored.
  EXPECT_THROW(map.OnAfterDeserialize({{1, 2, 3}, {1, 2}}), std::out_of_range);
  EXPECT_EQ(map.Count(), 2);
  map.OnAfterDeserialize({{1}, {1, 2}});
  EXPECT_EQ(map.Count(), 1);
  // Through JSON the same repeated key surfaces as a JsonException.
  EXPECT_THROW(engine::FromJson<Map>(R"({"keys":[1,1],"values":[1,1]})"), engine::JsonException);
}

TEST(SerializedSet, ReadsIntoWhatItHolds) {
  SerializedSet<int> set{5};
  set.OnAfterDeserialize({{1, 1, 5}});
  // A set, unlike the map, keeps what it held: 5 stays first, 1 is added once, and the repeats are
  // ignored.
  EXPECT_THAT(set, testing::ElementsAre(5, 1));
}

TEST(Identifiers, HaveTheirStoredForm) {
  const UGuid guid(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11);
  const std::string text = engine::ToJson(guid).Write();
  EXPECT_EQ(text, R"({"a":1,"b":2,"c":3,"d":4,"e":5,"f":6,"g":7,"h":8,"i":9,"j":10,"k":11})");
  EXPECT_EQ(engine::FromJson<UGuid>(text), guid);
}

}  // namespace
}  // namespace foundation
