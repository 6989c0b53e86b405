/*
 * Breaks text into lines, shrinks it to fit its rectangle if allowed, and paints it glyph by glyph
 * from the font's atlas. Widths of lines are kept for a font size of 1 and scaled when used. Paint
 * keeps the broken lines and their size until the rectangle's size changes or TextChanged drops
 * them; PreferredSize keeps its own result likewise.
 */
#include "engine/ui/label.h"

#include "engine/gfx/draw_list.h"
#include "engine/texture.h"
#include "engine/ui/font.h"

namespace engine {

void Label::TextChanged() {
  // No rectangle has this size, so the next Paint breaks the lines again.
  _linesRoom = {-1, -1};
  _preferredSize.reset();
  ++TreeVersion();
}

void Label::Text(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  TextChanged();
}

void Label::Size(float size) {
  if (size == _size) return;
  _size = size;
  TextChanged();
}

// The default font is fetched at first need, also after a null font was set.
const std::shared_ptr<Font>& Label::Font() const {
  if (!_font) _font = engine::Font::Default();
  return _font;
}

void Label::Font(std::shared_ptr<engine::Font> font) {
  _font = std::move(font);
  TextChanged();
}

float Label::Width(std::u32string_view letters) const {
  float width = 0;
  for (size_t i = 0; i < letters.size(); ++i) {
    width += Font()->Letter(letters[i]).advance;
    if (i > 0) width += Font()->Kerning(letters[i - 1], letters[i]);
  }
  return width;
}

// Fills each line with words while they fit; width is for a font size of 1. A word wider than that
// stays whole on a line of its own. Empty text gives one empty line, and "a\n" gives two, which
// count towards the height.
std::vector<Label::Line> Label::Break(float width) const {
  std::vector<Line> lines;
  const std::u32string letters = FromUtf8(_text);
  size_t start = 0;
  while (start <= letters.size()) {
    const size_t end = std::min(letters.find(U'\n', start), letters.size());
    std::u32string line;
    for (size_t at = start; at <= end && at < letters.size() + 1;) {
      const size_t space = std::min(letters.find(U' ', at), end);
      const std::u32string word = letters.substr(at, space - at);
      const std::u32string longer = line.empty() ? word : line + U' ' + word;
      if (wraps && !line.empty() && Width(longer) > width) {
        lines.push_back({line, Width(line)});
        line = word;
      } else {
        line = longer;
      }
      at = space + 1;
    }
    lines.push_back({line, Width(line)});
    start = end + 1;
  }
  return lines;
}

Vector2 Label::PreferredSize() const {
  if (_preferredSize) return *_preferredSize;
  float width = 0;
  // Wide enough that only line feeds break.
  const std::vector<Line> lines = Break(1e9f);
  for (const Line& line : lines) width = std::max(width, line.width);
  const float height = static_cast<float>(lines.size()) * Font()->LineHeight();
  return _preferredSize.emplace(width * _size, height * _size);
}

void Label::Paint(DrawList& list, Rect rect) const {
  if (_text.empty()) return;
  const float lineHeight = Font()->LineHeight();
  if (_linesRoom != rect.Size()) {
    _linesRoom = rect.Size();
    // Each try breaks the text anew, since smaller letters put more words on a line: 40, 37.6,
    // 35.3 and so on. At smallestSize it stops even if the text still sticks out; zero there turns
    // shrinking off.
    for (_linesSize = _size;; _linesSize = std::max(_linesSize * 0.94f, smallestSize)) {
      _lines = Break(rect.width / _linesSize);
      float widest = 0;
      for (const Line& line : _lines) widest = std::max(widest, line.width);
      const float height = static_cast<float>(_lines.size()) * lineHeight * _linesSize;
      const bool fits = widest * _linesSize <= rect.width + 0.5f && height <= rect.height + 0.5f;
      if (smallestSize <= 0 || fits || _linesSize <= smallestSize) break;
    }
  }
  const float height = static_cast<float>(_lines.size()) * lineHeight * _linesSize;
  // The top of the text, as y grows upwards: 40 high in a rectangle of 100, centred, it is 30 + 40
  // = 70 above the bottom.
  const float top = rect.y + height + (rect.height - height) * alignment.y;
  const auto paint = [&](engine::Color color, float edge) {
    // Capitals stand in the middle of their line, whatever room the font leaves around them.
    float y = top - (lineHeight + Font()->CapitalHeight()) / 2 * _linesSize;
    for (const Line& line : _lines) {
      float x = rect.x + (rect.width - line.width * _linesSize) * alignment.x;
      char32_t previous = 0;
      for (const char32_t letter : line.letters) {
        if (previous) x += Font()->Kerning(previous, letter) * _linesSize;
        previous = letter;
        const Glyph& glyph = Font()->Letter(letter);
        if (glyph.place.width > 0) {
          list.DistanceGlyph({x + glyph.place.x * _linesSize, y + glyph.place.y * _linesSize,
                              glyph.place.width * _linesSize, glyph.place.height * _linesSize},
                             Font()->Atlas(), glyph.uv, color, edge);
        }
        x += glyph.advance * _linesSize;
      }
      y -= lineHeight * _linesSize;
    }
  };
  if (outline > 0) {
    // The atlas knows distances up to a sixth of the letters' size.
    const float reach = _linesSize / 6;
    // The atlas holds about 0.5 on the outline and 0 at full reach. At size 48 the reach is 8, so
    // an outline of 4 moves the edge to 0.25. The cap keeps it above 0, the value of empty places.
    paint(outlineColor, 0.5f - 0.5f * std::min(outline / reach, 0.95f));
  }
  // Painted last, so that the letters cover the inner part of their outline.
  paint(_color, 0.5f);
}

}  // namespace engine
