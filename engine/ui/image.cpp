/*
 * Paints a sprite or a plain box, cut down to the fill amount. Paint handles straight fills and
 * whole images, and hands a partial radial fill to PaintRadial, which builds a fan of triangles.
 * Sprites with a border are drawn whole into the smaller rectangle, while others lose the part
 * that isn't filled.
 */
#include "engine/ui/image.h"

#include <array>

#include "engine/gfx/draw_list.h"
#include "engine/texture.h"

namespace engine {
namespace {

Rect FitInto(Rect outer, Vector2 size) {
  // A size without area would divide by zero below.
  if (size.x <= 0 || size.y <= 0) return outer;
  const float scale = std::min(outer.width / size.x, outer.height / size.y);
  const Vector2 fitted = size * scale;
  return {outer.Center().x - fitted.x / 2, outer.Center().y - fitted.y / 2, fitted.x, fitted.y};
}

}  // namespace

void Image::Paint(DrawList& list, Rect rect) const {
  if (_fillAmount <= 0) return;
  if (_fillAmount < 1 && _fillMethod == FillMethod::Radial) {
    PaintRadial(list, rect);
    return;
  }
  Rect shown = rect;
  if (_fillMethod == FillMethod::Horizontal) shown.width *= _fillAmount;
  if (_fillMethod == FillMethod::Vertical) shown.height *= _fillAmount;

  if (_sprite) {
    const bool sliced = _sprite->border != Vector4{};
    if (sliced) {
      list.Image(shown, *_sprite, _color);
      return;
    }
    // Fitted to the full rectangle before the cut, so that a growing fill uncovers the picture
    // instead of scaling it.
    const Rect place = preserveAspect ? FitInto(rect, _sprite->Size()) : rect;
    Rect part = place;
    Rect uv = _sprite->uv;
    if (_fillMethod == FillMethod::Horizontal) {
      part.width *= _fillAmount;
      uv.width *= _fillAmount;
    } else {
      part.height *= _fillAmount;
      // Texture rows count downwards, so the bottom part comes last: a quarter of 0..1 is 0.75..1.
      uv.y += uv.height * (1 - _fillAmount);
      uv.height *= _fillAmount;
    }
    list.Image(part, _sprite->texture, uv, _color);
    return;
  }
  if (shadow > 0) list.Shadow(shown, radius, shadow, shadowColor, shadowOffset);
  // A bar that has hardly begun keeps its round ends.
  if (_fillAmount < 1 && _fillMethod == FillMethod::Horizontal) {
    // With radius 10 in a bar of 200 by 20, a fill of 0.02 would be 4 wide; it is drawn 20 wide.
    shown.width = std::max(shown.width, std::min(2 * radius, rect.height));
  }
  list.Box(shown, BoxStyle(_color, _color * bottomTint, radius));
  if (border > 0) list.Box(shown, BoxStyle(borderColor, radius, 0, border));
}

void Image::PaintRadial(DrawList& list, Rect rect) const {
  const Rect place = _sprite && preserveAspect ? FitInto(rect, _sprite->Size()) : rect;
  const Rect uv = _sprite ? _sprite->uv : Rect{0, 0, 1, 1};
  constexpr int Steps = 48;
  // A fill of 0.3 needs 14.4 steps, so 15 triangles; the last is cut short at 0.3 instead of 15 /
  // 48.
  const int shown = std::max(1, static_cast<int>(std::ceil(Steps * _fillAmount)));
  // Turn 0 points up and a quarter turn right, hence sine for x. For a sprite, an eighth turn is
  // stretched from (0.71, 0.71) to (1, 1), the square's corner. Steps is a multiple of 8, so that
  // a triangle's edge meets each corner.
  const auto corner = [&](float turn) {
    const float angle = turn * 2 * Pi;
    Vector2 direction{std::sin(angle), std::cos(angle)};
    // Pictures are cut from their square, plain ones are round.
    if (_sprite) direction *= 1 / std::max(std::abs(direction.x), std::abs(direction.y));
    const Vector2 at{0.5f + direction.x / 2, 0.5f + direction.y / 2};
    return Corner{{place.x + at.x * place.width, place.y + at.y * place.height},
                  {uv.x + at.x * uv.width, uv.y + (1 - at.y) * uv.height},
                  _color};
  };
  const Corner middle{place.Center(), uv.Center(), _color};
  std::array<Corner, size_t{3} * Steps> corners;
  auto next = corners.begin();
  for (int i = 0; i < shown; ++i) {
    *next++ = middle;
    *next++ = corner(static_cast<float>(i) / Steps);
    *next++ = corner(std::min(static_cast<float>(i + 1) / Steps, _fillAmount));
  }
  list.Triangles({corners.begin(), next}, _sprite ? _sprite->texture : nullptr);
}

}  // namespace engine
