/*
 * Checks values that change over time, curves and gradients, at times where the result can be
 * worked out by hand, and also how they are read from JSON. The random numbers are tested by
 * drawing many and looking at limits, spread and repetition.
 */
#include "engine/curve.h"

#include "engine/json.h"
#include "engine/random.h"

namespace engine {
namespace {

TEST(Curve, IsSmoothBetweenItsKeysAndConstantOutside) {
  const Curve line = Curve::Line(1, 10, 3, 20);
  // The line rises 5 a second from 10, so 1.5 gives 10 + 0.5 * 5 = 12.5. Before the first and
  // after the last key the value stays that of the key.
  for (const auto& [time, value] :
       {std::pair{0.0f, 10.0f}, {1, 10}, {1.5f, 12.5f}, {3, 20}, {9, 20}}) {
    EXPECT_FLOAT_EQ(line.Evaluate(time), value) << time;
  }
  const Curve eased({{0, 0}, {1, 1}});
  // Keys made without slopes are flat, which gives 3t² - 2t³: at 0.25 that is 0.1875 - 0.03125.
  EXPECT_FLOAT_EQ(eased.Evaluate(0.25f), 0.15625f);
  EXPECT_EQ(Curve().Evaluate(1), 0);
  // A step: two keys at one time.
  const Curve step({{0, 1}, {1, 1}, {1, 5}});
  EXPECT_FLOAT_EQ(step.Evaluate(0.999f), 1);
  EXPECT_FLOAT_EQ(step.Evaluate(1), 5);
}

TEST(Curve, ReadsKeysWithAndWithoutSlopes) {
  const Curve line = FromJson<Curve>("[[0, 1], [2, 5]]");
  // Unlike in the constructor, slopes left out in JSON follow the neighbours: two keys make a
  // straight line, 1 + 0.5 * 2 = 2.
  EXPECT_FLOAT_EQ(line.Evaluate(0.5f), 2);
  const Curve mixed = FromJson<Curve>("[[0, 0, 0, 0], [1, 1], [2, 0, 0, 0]]");
  // The middle key has equal neighbours and so gets slope 0. With the slope 1 of its left side the
  // result would be 0.375.
  EXPECT_FLOAT_EQ(mixed.Evaluate(0.5f), 0.5f);
  EXPECT_EQ(FromJson<Curve>(ToJson(mixed)), mixed);
  EXPECT_THROW(FromJson<Curve>("[[1, 0], [0, 0]]"), JsonException);
}

TEST(Gradient, MixesColourAndAlphaApart) {
  const auto gradient = FromJson<Gradient>(
      R"({"colorKeys": [{"color": [1, 0, 0], "time": 0}, {"color": [0, 0, 1], "time": 1}],
          "alphaKeys": [{"alpha": 0.5, "time": 0.5}]})");
  // The colour is a quarter of the way from red to blue, while the single alpha key holds
  // everywhere.
  EXPECT_EQ(gradient.Evaluate(0.25f), (Color{0.75f, 0, 0.25f, 0.5f}));
  EXPECT_EQ(Gradient().Evaluate(0), Color());
}

TEST(Random, CoversItsRangesAndRepeatsWithItsSeed) {
  Random::Seed(5);
  const int32_t first = Random::Range(INT32_MIN, INT32_MAX);
  std::map<int32_t, int> seen;
  bool farLow = false, farHigh = false;
  Vector2 sum;
  for (int i = 0; i < 10000; ++i) {
    ++seen[Random::Range(-1, 2)];
    // The distance between these limits doesn't fit into 32 bits with a sign, so a careless
    // subtraction would overflow. Both far ends must turn up among the 10000 draws.
    const int32_t wide = Random::Range(INT32_MIN, INT32_MAX);
    farLow |= wide < -2000000000;
    farHigh |= wide > 2000000000;
    const float value = Random::Range(-0.5f, 0.25f);
    ASSERT_TRUE(value >= -0.5f && value <= 0.25f);
    const Vector2 point = Random::InsideUnitCircle();
    ASSERT_LE(point.Magnitude(), 1.00001f);
    sum += point;
    const Quaternion r = Random::Rotation();
    ASSERT_NEAR(r.x * r.x + r.y * r.y + r.z * r.z + r.w * r.w, 1, 1e-4);
  }
  EXPECT_EQ(seen.size(), 3u);
  // For whole numbers the upper limit is left out: -1, 0 and 1 remain, about 3333 draws for each.
  EXPECT_NEAR(seen[-1], 3333, 300);
  EXPECT_TRUE(farLow && farHigh);
  EXPECT_LT(sum.Magnitude() / 10000, 0.05f);
  EXPECT_EQ(Random::Range(4, 4), 4);
  Random::Seed(5);
  EXPECT_EQ(Random::Range(INT32_MIN, INT32_MAX), first);
}

}  // namespace
}  // namespace engine
