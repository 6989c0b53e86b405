// Flat drawing for canvases: boxes, pictures and glyphs, collected in drawing order.
//
// Places are canvas units, y up, as in Rect. On a screen canvas a unit is a pixel and the origin
// the screen's lower left. Edges are anti-aliased at any scale, also on canvases that stand in the
// world. Texture coordinates count from the upper left.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/math.h"

namespace engine {

class Texture;
struct Sprite;

struct BoxStyle {
  Color top;           // a vertical gradient from top ...
  Color bottom;        // ... to bottom
  float radius = 0;    // of the corners; more than half the box's size makes it a pill or circle
  float softness = 0;  // width of a blurred edge, half of it outside the box: for shadows and glows
  float stroke = 0;    // when set only a line of this width is drawn, inside the edge

  BoxStyle() = default;
  BoxStyle(Color color, float radius = 0, float softness = 0, float stroke = 0)
      : top(color), bottom(color), radius(radius), softness(softness), stroke(stroke) {}
  BoxStyle(Color top, Color bottom, float radius) : top(top), bottom(bottom), radius(radius) {}
};

struct Corner {
  Vector2 at;
  Vector2 uv;
  Color color;
};

class DrawList {
 public:
  void Clear();
  bool IsEmpty() const { return _indices.empty(); }

  // From the coordinates of the following calls to the canvas; stays until changed.
  void Transform(const Matrix4& toCanvas) { _toCanvas = toCanvas; }
  const Matrix4& Transform() const { return _toCanvas; }
  // Multiplies the alpha of what follows; stays until changed.
  void Opacity(float opacity) { _opacity = opacity; }

  // Nothing is drawn outside the innermost clip. In canvas units whatever the transform; a clip
  // within another is cut by it.
  void PushClip(Rect canvasRect);
  void PopClip();
  Rect Clip() const;

  void Box(Rect place, const BoxStyle& style);
  // A blurred copy of the box below it: draw it before the box.
  void Shadow(Rect box, float radius, float blur, Color color, Vector2 offset = {0, -4});
  void Image(Rect place, const std::shared_ptr<const Texture>& texture, Rect uv = {0, 0, 1, 1},
             Color color = {}, float radius = 0);
  // Keeps the sprite's borders at their size (times the scale) and stretches the rest.
  void Image(Rect place, const Sprite& sprite, Color color = {}, float borderScale = 1);
  // From an atlas that holds coverage.
  void Glyph(Rect place, const std::shared_ptr<const Texture>& atlas, Rect uv, Color color);
  // From an atlas that holds distances: 0.5 is the outline, more is inside. A lower edge makes the
  // glyph fatter: draw it so first for an outline, with softness for a shadow or glow.
  void DistanceGlyph(Rect place, const std::shared_ptr<const Texture>& atlas, Rect uv, Color color,
                     float edge = 0.5f, float softness = 0);
  // Every three corners are a triangle; for radial fills and free shapes. Edges are not smoothed.
  void Triangles(std::span<const Corner> corners,
                 const std::shared_ptr<const Texture>& texture = nullptr);
  void Line(Vector2 from, Vector2 to, float width, Color color);

  // What follows is for the renderer.
  struct Vertex {
    Vector2 at;
    Vector2 uv;
    Vector2 local;     // from the box's centre
    Vector2 half;      // half the box's size; negative: no box
    float radius = 0;  // of a distance glyph: its edge
    float softness = 0;
    float stroke = 0;
    float kind = 0;
    Color color;
  };
  struct Command {
    std::shared_ptr<const Texture> texture;  // none: plain colour
    Rect clip;
    uint32_t firstIndex = 0;
    uint32_t indexCount = 0;
  };
  const std::vector<Vertex>& Vertices() const { return _vertices; }
  const std::vector<uint32_t>& Indices() const { return _indices; }
  const std::vector<Command>& Commands() const { return _commands; }

 private:
  void Begin(const std::shared_ptr<const Texture>& texture);
  void Quad(Rect place, Rect uv, Vertex vertex, Color top, Color bottom);

  Matrix4 _toCanvas;
  float _opacity = 1;
  std::vector<Rect> _clips;
  std::vector<Vertex> _vertices;
  std::vector<uint32_t> _indices;
  std::vector<Command> _commands;
};

// One canvas in one frame.
struct CanvasLayer {
  DrawList list;
  bool inWorld = false;
  Matrix4 toWorld;  // from canvas units, for a canvas in the world
  int order = 0;    // canvases on the screen lie over lower ones; equal ones in the order given
};

// Called once in every frame that is drawn, to hand over all canvases. The layers still hold the
// last frame: who clears and fills them again spares their memory.
using CanvasPainter = std::function<void(std::vector<CanvasLayer>& layers)>;
void SetCanvasPainter(CanvasPainter painter);
const CanvasPainter& GetCanvasPainter();

}  // namespace engine
