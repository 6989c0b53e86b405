// Between colour models. Alpha stays out of it.
#pragma once

#include "engine/math.h"

namespace media {

// Hue in turns, 0 for greys.
struct HslColor {
  float h = 0, s = 0, l = 0;
};

struct OklabColor {
  double L = 0, a = 0, b = 0;
};

struct ColorConverter {
  static HslColor RGBToHSL(engine::Color rgb);
  static engine::Color HSLToRGB(HslColor hsl);
  // Turns the hue, scales the saturation, shifts the lightness.
  static engine::Color AdjustHSL(engine::Color rgb, float hueShift, float saturationFactor,
                                 float lightnessShift);

  static OklabColor LinearToOklab(double r, double g, double b);
  static void OklabToLinear(OklabColor lab, double& r, double& g, double& b);
  // Takes the channels as 0..255, without a gamma step.
  static OklabColor RGBToOklab(engine::Color rgb);
  static engine::Color OklabToRGB(OklabColor lab);
};

}  // namespace media
