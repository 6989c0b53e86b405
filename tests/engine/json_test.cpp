/*
 * Checks JSON in two layers: the tree of values, which is parsed and written, and the records
 * filled from it. A record lists its members once in Fields, and the same list serves reading and
 * writing, so most tests send a text through both and compare. Errors are tested by their full
 * message, since that is what tells the writer of a data file where to look.
 */
#include "engine/json.h"

#include <gmock/gmock.h>

#include "engine/math.h"

namespace {

using engine::FromJson;
using engine::Json;
using engine::JsonException;
using engine::ToJson;

enum class Side : int32_t { Left = 0, Right = 7 };
ENUM_NAMES(Side, Left, Right)

struct Shape {
  virtual ~Shape() = default;
};
struct Circle : Shape {
  float radius = 1;
  template <class V>
  void Fields(V& v) {
    v("radius", radius);
  }
};
struct Box : Shape {
  engine::Vector3 size;
  template <class V>
  void Fields(V& v) {
    v("size", size);
  }
};
// Links the names used in the "type" field to classes, so a pointer to the base can be read as the
// right one.
void RegisterTypes(engine::JsonTypes<Shape>& types) {
  types.Add<Circle>("Circle");
  types.Add<Box>("Box");
}

struct Point {
  int32_t x = 3;
  template <class V>
  void Fields(V& v) {
    v("x", x);
  }
};

// Has a member of each supported sort, with defaults that differ from zero where a lost default
// would otherwise go unnoticed.
struct Everything {
  std::string name = "none";
  int64_t big = 0;
  Side side = Side::Left;
  bool on = true;
  float share = 0.5f;
  Point point;
  std::vector<Point> points;
  std::shared_ptr<std::vector<int32_t>> shared;
  std::vector<std::shared_ptr<Shape>> shapes;
  template <class V>
  void Fields(V& v) {
    v("name", name);
    v("big", big);
    v("side", side);
    v("on", on);
    v("share", share);
    v("point", point);
    v("points", points);
    v("shared", shared);
    v("shapes", shapes);
  }
};

// Only JsonException is turned into text; another exception leaves the function and fails the
// test.
std::string ProblemOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const JsonException& exception) {
    return exception.what();
  }
  return "no exception";
}

TEST(Json, KeepsOrderKindsAndExactIntegers) {
  const std::string text =
      R"({"z":1,"a":[true,null,-9223372036854775808,1.0,0.1,1e+300],"m":{"text":"\"é\n"},"e":[],"o":{}})";
  // Members stay in their written order, z before a, and 1.0 isn't shortened to 1, so a file read
  // and saved again doesn't change.
  EXPECT_EQ(Json::Parse(text).Write(), text);
  EXPECT_EQ(Json::Parse(Json::Parse(text).Write(2)), Json::Parse(text));
  EXPECT_EQ(Json::Parse(R"({"a":[1,{}]})").Write(2), "{\n  \"a\": [\n    1,\n    {}\n  ]\n}");
}

TEST(Json, BadTextNamesLineAndColumn) {
  // In the second line the wrong word starts after two spaces, "a", a colon and a space, which
  // makes column 8. The message must not quote the content.
  EXPECT_THAT(ProblemOf([] { Json::Parse("{\n  \"a\": secret\n}"); }),
              testing::AllOf(testing::StartsWith("line 2, column 8"),
                             testing::Not(testing::HasSubstr("sec"))));
  for (const std::string text : {"", "{", "[1,]", "{} x", "{\"a\" 1}", "\"\xff\""}) {
    EXPECT_THROW(Json::Parse(text), JsonException) << text;
  }
  // Nesting this deep must end in an exception; a parser that calls itself without a limit would
  // exhaust the stack.
  EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonException);
}

TEST(Json, RecordsReadWhatIsThereAndKeepDefaults) {
  // A null counts as not given, so the default stays, and an unknown member is skipped.
  const auto empty = FromJson<Everything>("{\"name\":null,\"stranger\":[1]}");
  EXPECT_EQ(empty.name, "none");
  EXPECT_TRUE(empty.on);
  EXPECT_EQ(empty.point.x, 3);
  EXPECT_EQ(empty.shared, nullptr);

  const std::string text =
      R"({"name":"n","big":9007199254740993,"side":7,"on":false,"share":0.1,"point":{"x":1},)"
      R"("points":[{"x":2},{"x":3}],"shared":[4,5],)"
      R"("shapes":[{"type":"Box","size":[1.0,2.0,3.5]},null,{"type":"Circle","radius":2.0}]})";
  const auto full = FromJson<Everything>(text);
  // This is 2^53 + 1, the first whole number that a double can't hold, so it must not pass through
  // one.
  EXPECT_EQ(full.big, 9007199254740993);
  EXPECT_EQ(full.side, Side::Right);
  EXPECT_EQ(dynamic_cast<const Box&>(*full.shapes.at(0)).size, engine::Vector3(1, 2, 3.5f));
  // Works only because the text follows the order of Fields. The enum is written as its number,
  // though reading also takes its name.
  EXPECT_EQ(ToJson(full).Write(), text);
  EXPECT_EQ(FromJson<Everything>(R"({"side":"Right"})").side, Side::Right);
}

TEST(Json, WrongKindsNameTheirPlace) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"points":[{"x":1},{"x":"two"}]})", "points[1].x: expected a whole number, found a text"},
      {R"({"point":{"x":2147483648}})",
       "point.x: expected a number from -2147483648 to 2147483647, found 2147483648"},
      {R"({"on":1})", "on: expected true or false, found a whole number"},
      {R"({"side":"Rihgt"})", "side: nothing is named \"Rihgt\""},
      {R"({"points":{}})", "points: expected a list, found an object"},
      {R"({"point":[]})", "point: expected an object, found a list"},
      {R"({"shapes":[{"type":"Star"}]})", "shapes[0].type: no type is named \"Star\""},
  };
  for (const auto& [text, problem] : cases) {
    // The place is built from the members and list positions on the way, counted from 0: the
    // second point is points[1]. The number 2147483648 is one more than 32 bits with a sign can
    // hold and is refused rather than wrapped.
    EXPECT_EQ(ProblemOf([&, text = text] { FromJson<Everything>(text); }), problem);
  }
}

TEST(Json, Colours) {
  // The last pair is alpha: hex 33 is 51, and 51 / 255 = 0.2. Without it, alpha is 1, in the list
  // form as well.
  EXPECT_EQ(FromJson<engine::Color>("\"#ff000033\""), (engine::Color{1, 0, 0, 0.2f}));
  EXPECT_EQ(FromJson<engine::Color>("\"#00ff00\""), (engine::Color{0, 1, 0, 1}));
  EXPECT_EQ(FromJson<engine::Color>("[0,0,1]"), (engine::Color{0, 0, 1, 1}));
  for (const char* text : {"\"\"", "\"#12345\"", "\"#gg0000\"", "[1]"}) {
    EXPECT_THROW(FromJson<engine::Color>(text), JsonException) << text;
  }
}

}  // namespace
