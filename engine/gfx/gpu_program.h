// A program on the graphics processor, and the variables that its shaders read.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/math.h"

namespace engine {

class GpuProgram {
 public:
  // Of all programs; those that a program lacks are ignored.
  enum class Variable : uint8_t {
    ViewProjection,
    Horizon,
    Zenith,
    Forward,
    Right,
    Up,
    ToShadow,
    ToCover,
    ShadowTexel,
    Eye,
    ToSun,
    Sun,
    Sky,
    Ground,
    Fog,
    Surface,
    FlatColor,
    Nearer,
    Swollen,
    ToScreen,
    Clip,
    Count
  };
  // Where the shaders find their pictures.
  enum TextureUnit : int { PictureUnit = 0, SunUnit = 1, SkyUnit = 2, BonesUnit = 3 };

  // Throws what the graphics driver says when it refuses.
  GpuProgram(std::string_view vertex, std::string_view fragment);

  void Use() const;
  // Only while it is in use.
  void Set(Variable variable, float value) const;
  void Set(Variable variable, Vector2 value) const;
  void Set(Variable variable, Vector3 value) const;
  void Set(Variable variable, Vector4 value) const;
  void Set(Variable variable, const Matrix4& value) const;

 private:
  int At(Variable variable) const { return _places[static_cast<size_t>(variable)]; }

  uint32_t _program = 0;
  std::array<int, static_cast<size_t>(Variable::Count)> _places;
};

}  // namespace engine
