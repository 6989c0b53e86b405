/*
 * Compares the easing functions with values worked out by hand, at both ends of every curve and at
 * chosen times in between. Duration is fixed at 1, so a time is also the part of the way covered.
 */
#include "media/animator/ease.h"

namespace media {
namespace {

// The usual overshoot of the back curves; the elastic ones take the same argument as their
// amplitude.
constexpr float Overshoot = 1.70158f;

float At(EEaseType ease, float time) {
  return EaseManager::Evaluate(ease, time, 1, Overshoot, 0);
}

TEST(Ease, GoesFromZeroToOne) {
  // Runs over the numeric range, so a type added before the last one is checked as well.
  for (int type = 0; type <= static_cast<int>(EEaseType::InOutBounce); ++type) {
    const auto ease = static_cast<EEaseType>(type);
    EXPECT_NEAR(At(ease, 0), 0, 0.001) << ToText(ease);
    EXPECT_NEAR(At(ease, 1), 1, 0.001) << ToText(ease);
  }
}

TEST(Ease, FollowsItsCurve) {
  // The first four have no curve of their own and fall back to 1 - (1 - t)^2, which is 0.75 at
  // 0.5. OutExpo so close to its end must already be 1, as the bare formula would still be about
  // 0.001 short.
  const std::tuple<EEaseType, float, float> cases[] = {
      {EEaseType::Unset, 0.5f, 0.75f},
      {EEaseType::INTERNAL_Zero, 0.5f, 0.75f},
      {EEaseType::INTERNAL_Custom, 0.5f, 0.75f},
      {EEaseType(200), 0.5f, 0.75f},
      {EEaseType::Linear, 0.3f, 0.3f},
      {EEaseType::InSine, 0.5f, 0.292893f},
      {EEaseType::OutSine, 0.5f, 0.707107f},
      {EEaseType::InOutSine, 0.25f, 0.146447f},
      {EEaseType::InCubic, 0.5f, 0.125f},
      {EEaseType::OutQuart, 0.5f, 0.9375f},
      {EEaseType::InOutQuint, 0.75f, 0.984375f},
      {EEaseType::OutExpo, 0.999995f, 1},
      {EEaseType::InExpo, 0, 0},
      {EEaseType::InOutExpo, 0.25f, 0.015625f},
      {EEaseType::InCirc, 0.6f, 0.2f},
      {EEaseType::OutCirc, 0.4f, 0.8f},
      {EEaseType::InBack, 0.5f, -0.0876975f},
      {EEaseType::OutBack, 0.5f, 1.0876975f},
      {EEaseType::InOutBack, 0.25f, -0.0996818f},
      {EEaseType::OutBounce, 0.5f, 0.765625f},
      {EEaseType::InOutBounce, 0.25f, 0.1171875f},
  };
  for (const auto& [ease, time, value] : cases) {
    EXPECT_NEAR(At(ease, time), value, 1e-5) << ToText(ease);
  }
}

TEST(Ease, ElasticOnesSwingWithTheirAmplitude) {
  // The phase makes amplitude times sine equal 1 at the end of the swing, so the curve meets its
  // end value. The period of 0 that At() passes stands for 0.3 here.
  const double phase = 0.3 / (2 * M_PI) * std::asin(1 / 1.70158);
  const double in = -1.70158 * std::exp2(-5) * std::sin((-0.5 - phase) * 2 * M_PI / 0.3);
  const double out = 1.70158 * std::exp2(-5) * std::sin((0.5 - phase) * 2 * M_PI / 0.3) + 1;
  EXPECT_NEAR(At(EEaseType::InElastic, 0.5f), in, 1e-5);
  EXPECT_NEAR(At(EEaseType::OutElastic, 0.5f), out, 1e-5);
}

TEST(Ease, FlashesGoBackAndForth) {
  const auto flash = [](float time, float period) {
    // The fourth argument is the number of flashes: with 2 the value rises to 1 at half time and
    // falls back to 0.
    return EaseManager::Evaluate(EEaseType::Flash, time, 1, 2, period);
  };
  EXPECT_FLOAT_EQ(flash(0.25f, 0), 0.5f);
  EXPECT_FLOAT_EQ(flash(0.5f, 0), 1);
  EXPECT_FLOAT_EQ(flash(0.75f, 0), 0.5f);
  EXPECT_FLOAT_EQ(flash(1, 0), 0);
  // The period weighs the first flashes against the last.
  EXPECT_FLOAT_EQ(flash(0.25f, 1), 0);
  EXPECT_FLOAT_EQ(flash(0.25f, -1), 0.5f);
}

}  // namespace
}  // namespace media
