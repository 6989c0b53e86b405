// Letters of one typeface, as distances to their outlines: sharp at every size.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/assets.h"
#include "engine/math.h"

namespace engine {

class Texture;

// For a font size of 1; places count from the pen on the baseline.
struct Glyph {
  Rect place;
  Rect uv;
  float advance = 0;
};

class Font {
 public:
  // Throws when the file is no font.
  explicit Font(const std::string& file);
  ~Font();

  // The one that texts use unless told otherwise.
  static const std::shared_ptr<Font>& Default();

  // A letter that the font lacks is shown as "?" or left out.
  const Glyph& Letter(char32_t letter) const;
  float Kerning(char32_t left, char32_t right) const;
  float CapitalHeight() const { return _capitalHeight; }
  float LineHeight() const { return _lineHeight; }
  const std::shared_ptr<Texture>& Atlas() const { return _atlas; }

 private:
  struct Face;
  std::unique_ptr<Face> _face;
  std::shared_ptr<Texture> _atlas;
  float _capitalHeight = 0, _lineHeight = 0;
};

template <>
struct AssetFormat<Font> {
  static constexpr std::string_view Extensions[] = {".ttf"};
  static std::shared_ptr<Font> Read(const std::filesystem::path& file) {
    return std::make_shared<Font>(file.string());
  }
};

// Wrong bytes become U+FFFD.
std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view text);

}  // namespace engine
