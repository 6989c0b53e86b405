/*
 * Collects a canvas's shapes as vertices, indices and batched commands. Boxes, pictures and glyphs
 * pick a batch through Begin and then add their corners through Quad; triangles add theirs
 * directly. Transform and opacity are worked into the corners as they are added, so later changes
 * don't touch what is already in the list, while the clip is kept per command. A canvas painter
 * shared by the whole program is stored here too.
 */
#include "engine/gfx/draw_list.h"

#include <algorithm>

#include "engine/texture.h"

namespace engine {

namespace {

// The clip when none is pushed: from -1e9 to 1e9 both ways, so the first PushClip needs no special
// case.
constexpr Rect Everything{-1e9f, -1e9f, 2e9f, 2e9f};
// As the shader knows them.
constexpr float PlainKind = 0, PictureKind = 1, DistanceKind = 2;

CanvasPainter& Painter() {
  static CanvasPainter painter;
  return painter;
}

}  // namespace

void DrawList::Clear() {
  _toCanvas = {};
  _opacity = 1;
  _clips.clear();
  _vertices.clear();
  _indices.clear();
  _commands.clear();
}

void DrawList::PushClip(Rect rect) {
  // Narrows to the overlap with the clip outside it. A rect from 80 to 130 inside 0 to 100 gives
  // 80 to 100; one starting at 120 would get a negative width, which becomes 0.
  const Rect outer = Clip();
  const float left = std::max(rect.x, outer.x), bottom = std::max(rect.y, outer.y);
  _clips.push_back({left, bottom, std::max(0.0f, std::min(rect.XMax(), outer.XMax()) - left),
                    std::max(0.0f, std::min(rect.YMax(), outer.YMax()) - bottom)});
}

void DrawList::PopClip() {
  if (!_clips.empty()) _clips.pop_back();
}

Rect DrawList::Clip() const {
  return _clips.empty() ? Everything : _clips.back();
}

// Plain colours ride along with any texture, so they never end a batch.
void DrawList::Begin(const std::shared_ptr<const Texture>& texture) {
  const Rect clip = Clip();
  if (!_commands.empty()) {
    Command& last = _commands.back();
    if (last.clip == clip && (!texture || !last.texture || last.texture == texture)) {
      // A batch of plain shapes takes on the first texture that comes. Under one clip, a box,
      // picture A and another box stay one command, and picture B then starts a second.
      if (texture) last.texture = texture;
      return;
    }
  }
  _commands.push_back({texture, clip, static_cast<uint32_t>(_indices.size()), 0});
}

// Needs a Begin before it, as the indices are counted on the last command. Corners go round from
// the bottom left, and v is flipped because uv.y belongs to the top edge.
void DrawList::Quad(Rect place, Rect uv, Vertex vertex, Color top, Color bottom) {
  const auto first = static_cast<uint32_t>(_vertices.size());
  const Vector2 center = place.Center();
  for (int i = 0; i < 4; ++i) {
    const bool right = i == 1 || i == 2, upper = i >= 2;
    const Vector2 at{right ? place.XMax() : place.x, upper ? place.YMax() : place.y};
    const Vector3 onCanvas = _toCanvas.Point({at.x, at.y, 0});
    vertex.at = {onCanvas.x, onCanvas.y};
    vertex.uv = {right ? uv.XMax() : uv.x, upper ? uv.y : uv.YMax()};
    // Taken before the transform, so it is in the same units as half and radius.
    vertex.local = at - center;
    vertex.color = upper ? top : bottom;
    vertex.color.a *= _opacity;
    _vertices.push_back(vertex);
  }
  for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) _indices.push_back(first + corner);
  _commands.back().indexCount += 6;
}

void DrawList::Box(Rect place, const BoxStyle& style) {
  Begin(nullptr);
  Vertex vertex;
  vertex.half = {place.width / 2, place.height / 2};
  // A 100 x 20 box can't be rounder than 10.
  vertex.radius = std::min({style.radius, vertex.half.x, vertex.half.y});
  vertex.softness = style.softness;
  vertex.stroke = style.stroke;
  vertex.kind = PlainKind;
  // Room for the soft edge, and for the smoothing of a hard one.
  const float margin = style.softness / 2 + 1;
  // Only the quad grows: with softness 8 the margin is 5 on each side, while half keeps the size
  // of the box.
  Rect outer{place.x - margin, place.y - margin, place.width + 2 * margin,
             place.height + 2 * margin};
  Quad(outer, {}, vertex, style.top, style.bottom);
}

void DrawList::Shadow(Rect box, float radius, float blur, Color color, Vector2 offset) {
  box.x += offset.x;
  box.y += offset.y;
  Box(box, BoxStyle(color, radius + blur / 2, blur));
}

void DrawList::Image(Rect place, const std::shared_ptr<const Texture>& texture, Rect uv,
                     Color color, float radius) {
  if (!texture) return Box(place, BoxStyle(color, radius));
  Begin(texture);
  Vertex vertex;
  vertex.kind = PictureKind;
  vertex.half = {-1, -1};
  if (radius > 0) {
    vertex.half = {place.width / 2, place.height / 2};
    vertex.radius = std::min({radius, vertex.half.x, vertex.half.y});
  }
  Quad(place, uv, vertex, color, color);
}

void DrawList::Image(Rect place, const Sprite& sprite, Color color, float borderScale) {
  const Vector4 border = sprite.border;
  if (!sprite.texture || border == Vector4{0, 0, 0, 0}) {
    return Image(place, sprite.texture, sprite.uv, color);
  }
  // Borders shrink together when the place is too small for them.
  const float wide = (border.x + border.z) * borderScale,
              high = (border.y + border.w) * borderScale;
  // Two borders of 20 on a place 30 wide scale to 0.75, so each takes 15 and nothing is left for
  // the middle, which the loop then skips.
  const float scale = borderScale * std::min({1.0f, wide > 0 ? place.width / wide : 1.0f,
                                              high > 0 ? place.height / high : 1.0f});
  const auto width = static_cast<float>(sprite.texture->Width());
  const auto height = static_cast<float>(sprite.texture->Height());
  const Rect uv = sprite.uv;
  const float xs[] = {place.x, place.x + border.x * scale, place.XMax() - border.z * scale,
                      place.XMax()};
  const float ys[] = {place.y, place.y + border.y * scale, place.YMax() - border.w * scale,
                      place.YMax()};
  // Texture coordinates use the unscaled border, so a shrunken border still shows its whole
  // picture. The values in vs fall while those in ys rise, as v counts from the top.
  const float us[] = {uv.x, uv.x + border.x / width, uv.XMax() - border.z / width, uv.XMax()};
  const float vs[] = {uv.YMax(), uv.YMax() - border.y / height, uv.y + border.w / height, uv.y};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect part{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
      if (part.width <= 0 || part.height <= 0) continue;
      Image(part, sprite.texture,
            {us[column], vs[row + 1], us[column + 1] - us[column], vs[row] - vs[row + 1]}, color);
    }
  }
}

void DrawList::Glyph(Rect place, const std::shared_ptr<const Texture>& atlas, Rect uv,
                     Color color) {
  Image(place, atlas, uv, color);
}

void DrawList::DistanceGlyph(Rect place, const std::shared_ptr<const Texture>& atlas, Rect uv,
                             Color color, float edge, float softness) {
  // Unlike Image, draws no box in place of a missing atlas.
  if (!atlas) return;
  Begin(atlas);
  Vertex vertex;
  vertex.half = {-1, -1};
  // Glyphs of this kind have no rounded corners, so the field carries their edge value.
  vertex.radius = edge;
  vertex.softness = softness;
  vertex.kind = DistanceKind;
  Quad(place, uv, vertex, color, color);
}

void DrawList::Triangles(std::span<const Corner> corners,
                         const std::shared_ptr<const Texture>& texture) {
  Begin(texture);
  // Corners left over after the last full three are ignored: 7 give two triangles.
  for (size_t i = 0; i + 2 < corners.size(); i += 3) {
    for (const Corner& corner : corners.subspan(i, 3)) {
      const Vector3 onCanvas = _toCanvas.Point({corner.at.x, corner.at.y, 0});
      Vertex vertex;
      vertex.at = {onCanvas.x, onCanvas.y};
      vertex.uv = corner.uv;
      vertex.kind = texture ? PictureKind : PlainKind;
      vertex.half = {-1, -1};
      vertex.color = corner.color;
      vertex.color.a *= _opacity;
      _indices.push_back(static_cast<uint32_t>(_vertices.size()));
      _vertices.push_back(vertex);
    }
    _commands.back().indexCount += 3;
  }
}

void DrawList::Line(Vector2 from, Vector2 to, float width, Color color) {
  const float length = Distance(from, to);
  // Equal ends have no direction, and the next step would divide by zero.
  if (length <= 0) return;
  const Vector2 along = (to - from) / length;
  const Matrix4 outer = _toCanvas;
  Matrix4 turned;
  turned.m[0] = along.x, turned.m[1] = along.y;
  turned.m[4] = -along.y, turned.m[5] = along.x;
  turned.m[12] = from.x, turned.m[13] = from.y;
  _toCanvas = outer * turned;
  // The box lies along the turned x axis and reaches half a width past both ends, which gives
  // round caps: length 10 and width 4 make it 14 long with radius 2.
  Box({-width / 2, -width / 2, length + width, width}, BoxStyle(color, width / 2));
  _toCanvas = outer;
}

void SetCanvasPainter(CanvasPainter painter) {
  Painter() = std::move(painter);
}
const CanvasPainter& GetCanvasPainter() {
  return Painter();
}

}  // namespace engine
