/*
 * Converts single colour values between RGB, HSL and Oklab and keeps no state between calls.
 * AdjustHSL goes from RGB to HSL, changes the parts and comes back through HSLToRGB. The Oklab
 * conversions work in doubles, with RGBToOklab multiplying the channels by 255 on the way in and
 * OklabToRGB dividing by it on the way out, so both factors have to change together.
 */
#include "media/mesh_style/color_converter.h"

#include <algorithm>

namespace media {

using engine::Color;

namespace {

// What is no number ends up at 1.
float Saturate(float value) {
  return value < 0 ? 0 : value < 1 ? value : 1;
}

// One channel as a function of hue: it climbs from p to q in the first sixth of the turn, stays at
// q up to the half, and falls back to p by two thirds. Adding or taking off one turn is enough
// only while the hue itself is within 0..1, as callers offset it by a third at most.
float HueToRGB(float p, float q, float t) {
  if (t < 0) t += 1;
  if (t > 1) t -= 1;
  if (t < 0.16666667f) return p + (q - p) * 6 * t;
  if (t < 0.5f) return q;
  if (t < 0.6666667f) return p + (q - p) * (0.6666667f - t) * 6;
  return p;
}

}  // namespace

HslColor ColorConverter::RGBToHSL(Color c) {
  const float max = std::max({c.r, c.g, c.b}), min = std::min({c.r, c.g, c.b});
  const float l = (max + min) / 2, d = max - min;
  // Greys leave here, since both the saturation and the hue below divide by a difference of zero.
  if (max == min) return {0, 0, l};
  const float s = l > 0.5f ? d / (2 - max - min) : d / (max + min);
  // Red as the largest channel spans the start of the turn, so a negative part is lifted by 6. For
  // (1, 0, 0.5) this gives -0.5 + 6 = 5.5, a hue of about 0.917.
  const float sixth = max == c.r   ? (c.g - c.b) / d + (c.g < c.b ? 6 : 0)
                      : max == c.g ? (c.b - c.r) / d + 2
                                   : (c.r - c.g) / d + 4;
  return {sixth / 6, s, l};
}

Color ColorConverter::HSLToRGB(HslColor hsl) {
  const auto [h, s, l] = hsl;
  if (s == 0) return {l, l, l};
  const float q = l < 0.5f ? l * (1 + s) : l + s - l * s;
  const float p = 2 * l - q;
  return {HueToRGB(p, q, h + 0.33333334f), HueToRGB(p, q, h), HueToRGB(p, q, h - 0.33333334f)};
}

Color ColorConverter::AdjustHSL(Color rgb, float hueShift, float saturationFactor,
                                float lightnessShift) {
  const HslColor hsl = RGBToHSL(rgb);
  const float hue = hsl.h + hueShift;
  // Taking off the floor wraps the hue in both directions, -0.25 becoming 0.75, while saturation
  // and lightness stop at their limits.
  return HSLToRGB({Saturate(hue - std::floor(hue)), Saturate(hsl.s * saturationFactor),
                   Saturate(hsl.l + lightnessShift)});
}

OklabColor ColorConverter::LinearToOklab(double r, double g, double b) {
  // The sums must not be negative, as pow gives NaN for a negative base with a fractional
  // exponent. The exponent is a little under a third, so cubing in OklabToLinear returns nearly
  // the same value: 255 becomes about 254.999.
  const double l = std::pow(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b, 0.333333);
  const double m = std::pow(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b, 0.333333);
  const double s = std::pow(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b, 0.333333);
  return {0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s,
          1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s,
          0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s};
}

void ColorConverter::OklabToLinear(OklabColor lab, double& r, double& g, double& b) {
  const double l = std::pow(lab.L + 0.3963377774 * lab.a + 0.2158037573 * lab.b, 3);
  const double m = std::pow(lab.L - 0.1055613458 * lab.a - 0.0638541728 * lab.b, 3);
  const double s = std::pow(lab.L - 0.0894841775 * lab.a - 1.2914855480 * lab.b, 3);
  r = 4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s;
  g = -1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s;
  b = -0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s;
}

OklabColor ColorConverter::RGBToOklab(Color rgb) {
  return LinearToOklab(rgb.r * 255, rgb.g * 255, rgb.b * 255);
}

Color ColorConverter::OklabToRGB(OklabColor lab) {
  double r = 0, g = 0, b = 0;
  OklabToLinear(lab, r, g, b);
  return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255};
}

}  // namespace media
