// Written text.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace engine {

class Font;

class Label : public Graphic, public ContentSize {
 public:
  Label() = default;
  explicit Label(std::string text, float size = 32) : _text(std::move(text)), _size(size) {}

  const std::string& Text() const { return _text; }
  void Text(std::string text);
  float Size() const { return _size; }
  void Size(float size);
  const std::shared_ptr<engine::Font>& Font() const;
  void Font(std::shared_ptr<engine::Font> font);

  // 0 left or bottom, 1 right or top.
  Vector2 alignment{0.5f, 0.5f};
  bool wraps = true;
  // Makes the letters smaller, down to this size, until all fit in.
  float smallestSize = 0;
  float outline = 0;  // width, in units of the canvas
  engine::Color outlineColor{0, 0, 0, 1};

  // On one line, but for the text's own line breaks.
  Vector2 PreferredSize() const override;
  void Paint(DrawList& list, Rect rect) const override;

 private:
  struct Line {
    std::u32string letters;
    float width = 0;  // for a size of 1
  };
  void TextChanged();
  std::vector<Line> Break(float width) const;
  float Width(std::u32string_view letters) const;

  std::string _text;
  float _size = 32;
  mutable std::shared_ptr<engine::Font> _font;
  // The lines of the last painting.
  mutable std::vector<Line> _lines;
  mutable float _linesSize = 0;
  mutable Vector2 _linesRoom{-1, -1};
  mutable std::optional<Vector2> _preferredSize;
};

}  // namespace engine
