/*
 * Turns a font's letters into distance pictures in one atlas per font, and converts text between
 * UTF-8 and code points. A letter is made when first asked for: Letter renders it with FreeType,
 * ToDistances converts its coverage, and the result goes into the atlas while its measures stay in
 * Face's map. Measures are divided by LetterSize, so callers multiply them by their own font size.
 * Letter is const, yet it changes the cache, the atlas and FreeType's single glyph slot.
 */
#include "engine/ui/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <array>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/texture.h"

namespace engine {
namespace {

// Pixels per letter size in the atlas; the outlines' distances reach Spread pixels.
constexpr int LetterSize = 48;
// Label::Paint relies on Spread / LetterSize being 8 / 48, a sixth, for its outlines: change them
// together.
constexpr int Spread = 8;
constexpr int AtlasSize = 1024;

struct Library {
  FT_Library handle = nullptr;
  Library() {
    if (FT_Init_FreeType(&handle)) throw std::runtime_error("The font library does not start");
  }
  ~Library() { FT_Done_FreeType(handle); }
};

struct DefaultFont {
  std::shared_ptr<Font> font;
};

struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;
};

// From how much of each pixel a letter covers to how far each lies from its outline: 128 is on it,
// more is inside. The font library does the same from the curves, a hundred times slower.
Picture ToDistances(const FT_Bitmap& letter) {
  constexpr int Reach = 2 * Spread + 1;
  static const auto distances = [] {
    std::array<std::array<float, Reach>, Reach> all{};
    for (int y = 0; y < Reach; ++y) {
      for (int x = 0; x < Reach; ++x) {
        all[y][x] = std::hypot(static_cast<float>(x - Spread), static_cast<float>(y - Spread));
      }
    }
    return all;
  }();

  const int width = static_cast<int>(letter.width), height = static_cast<int>(letter.rows);
  const auto covered = [&](int x, int y) -> int {
    return x < 0 || y < 0 || x >= width || y >= height ? 0 : letter.buffer[y * letter.pitch + x];
  };
  Picture result{width + 2 * Spread, height + 2 * Spread, {}};
  const size_t size = static_cast<size_t>(result.width) * static_cast<size_t>(result.height);
  // Of every pixel to the outline, for those outside and for those inside.
  std::vector<float> outside(size, Spread), inside(size, Spread);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const int cover = covered(x, y);
      const bool isOnOutline =
          cover > 0 && (cover < 255 || !covered(x - 1, y) || !covered(x + 1, y) ||
                        !covered(x, y - 1) || !covered(x, y + 1));
      if (!isOnOutline) continue;
      // Coverage tells where in the pixel the outline runs: a full one gives -0.5, so the outline
      // lies half a pixel beyond its centre. A pixel 3 to the right is then 2.5 outside and
      // becomes 128.5 - 2.5 * 16 = 88.
      const float toOutline = 0.5f - static_cast<float>(cover) / 255;
      for (int row = 0; row < Reach; ++row) {
        // The result has a margin of Spread on each side, so the square around this pixel begins
        // at the pixel's own x and y there.
        float* const out = &outside[static_cast<size_t>((y + row) * result.width + x)];
        float* const in = &inside[static_cast<size_t>((y + row) * result.width + x)];
        for (int i = 0; i < Reach; ++i) {
          out[i] = std::min(out[i], distances[row][i] + toOutline);
          in[i] = std::min(in[i], distances[row][i] - toOutline);
        }
      }
    }
  }
  result.pixels.reserve(size);
  for (size_t i = 0; i < size; ++i) {
    const int x = static_cast<int>(i) % result.width, y = static_cast<int>(i) / result.width;
    const float depth = covered(x - Spread, y - Spread) >= 128 ? inside[i] : -outside[i];
    result.pixels.push_back(
        static_cast<uint8_t>(Clamp(128.5f + depth * 128 / Spread, 0.0f, 255.0f)));
  }
  return result;
}

}  // namespace

struct Font::Face {
  std::shared_ptr<Library> library;
  FT_Face face = nullptr;
  mutable std::unordered_map<char32_t, Glyph> glyphs;
  // Letters fill the atlas row by row.
  mutable int x = 1, y = 1, rowHeight = 0;

  // Runs before the library member is let go, which may be the last to keep FreeType open.
  ~Face() {
    if (face) FT_Done_Face(face);
  }
};

Font::Font(const std::string& file)
    : _face(std::make_unique<Face>()),
      _atlas(std::make_shared<Texture>(AtlasSize, AtlasSize, TextureFormat::Alpha)) {
  // Fonts that live at the same time share one library; the last to go closes it, and a later font
  // starts it anew.
  static std::weak_ptr<Library> shared;
  _face->library = shared.lock();
  if (!_face->library) shared = _face->library = std::make_shared<Library>();
  if (FT_New_Face(_face->library->handle, file.c_str(), 0, &_face->face)) {
    throw std::runtime_error("Not a font: " + file);
  }
  FT_Set_Pixel_Sizes(_face->face, 0, LetterSize);
  // FreeType counts these in 64ths of a pixel: a height of 4608 is 72 pixels, or 1.5 for a font
  // size of 1.
  constexpr float Unit = 1.0f / (64 * LetterSize);
  _lineHeight = static_cast<float>(_face->face->size->metrics.height) * Unit;
  if (!FT_Load_Char(_face->face, 'H', FT_LOAD_NO_HINTING)) {
    _capitalHeight = static_cast<float>(_face->face->glyph->metrics.horiBearingY) * Unit;
  }
}

Font::~Font() = default;

const std::shared_ptr<Font>& Font::Default() {
  std::shared_ptr<Font>& font = Application::Current().Module<DefaultFont>().font;
  if (!font) {
    font = Load<Font>("Fonts/Baloo2-Bold");
    if (!font) throw std::runtime_error("The default font is missing: Fonts/Baloo2-Bold");
  }
  return font;
}

// References into the map stay valid while letters are added, so a caller may keep one and ask for
// others.
const Glyph& Font::Letter(char32_t letter) const {
  const auto known = _face->glyphs.find(letter);
  if (known != _face->glyphs.end()) return known->second;

  FT_Face face = _face->face;
  const FT_UInt index = FT_Get_Char_Index(face, letter);
  // A lacking letter gets its own copy of the "?" glyph. "?" itself must not come this way, or a
  // font without it would recurse endlessly; it gets an empty glyph with no advance instead.
  if (index == 0 && letter != '?') return _face->glyphs.emplace(letter, Letter('?')).first->second;
  Glyph glyph;
  if (index != 0 && !FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING)) {
    constexpr float Unit = 1.0f / LetterSize;
    const FT_GlyphSlot slot = face->glyph;
    glyph.advance = static_cast<float>(slot->linearHoriAdvance) / 65536.0f * Unit;
    if (slot->outline.n_points > 0 && !FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) {
      const auto& [width, height, pixels] = ToDistances(slot->bitmap);
      // A free pixel stays between letters. One 64 wide still fits at x = 959, as 959 + 64 + 1 =
      // 1024; at 960 it starts a new row, below the tallest letter of this one.
      if (_face->x + width + 1 > AtlasSize) {
        _face->x = 1;
        _face->y += _face->rowHeight + 1;
        _face->rowHeight = 0;
      }
      if (width + 2 <= AtlasSize && _face->y + height + 1 <= AtlasSize) {
        _atlas->Write(_face->x, _face->y, width, height, pixels);
        constexpr float Texel = 1.0f / AtlasSize;
        glyph.uv = {static_cast<float>(_face->x) * Texel, static_cast<float>(_face->y) * Texel,
                    static_cast<float>(width) * Texel, static_cast<float>(height) * Texel};
        // Places start at the lower left, and height includes both margins: a letter 34 high that
        // stands on the baseline begins at 34 + 8 - 50 = -8 pixels.
        glyph.place = {static_cast<float>(slot->bitmap_left - Spread) * Unit,
                       static_cast<float>(slot->bitmap_top + Spread - height) * Unit,
                       static_cast<float>(width) * Unit, static_cast<float>(height) * Unit};
        _face->x += width + 1;
        _face->rowHeight = std::max(_face->rowHeight, height);
      } else {
        // The glyph keeps its advance but has no place, so the text shows a gap. It is cached like
        // the others, so the warning comes once per letter.
        LogWarning(Format("[Font] No room for the letter {0}", ToUtf8({&letter, 1})));
      }
    }
  }
  return _face->glyphs.emplace(letter, glyph).first->second;
}

float Font::Kerning(char32_t left, char32_t right) const {
  FT_Face face = _face->face;
  if (!FT_HAS_KERNING(face)) return 0;
  FT_Vector kerning{};
  FT_Get_Kerning(face, FT_Get_Char_Index(face, left), FT_Get_Char_Index(face, right),
                 FT_KERNING_UNFITTED, &kerning);
  return static_cast<float>(kerning.x) / (64.0f * LetterSize);
}

// The first byte gives the number of bytes that follow and the highest bits: E2 82 AC grows from
// 0x2 to 0x82 to 0x20AC. A byte that doesn't continue a letter is left to be read as the start of
// the next: C3 41 gives U+FFFD and "A".
std::u32string FromUtf8(std::string_view text) {
  std::u32string letters;
  letters.reserve(text.size());
  for (size_t i = 0; i < text.size();) {
    const auto first = static_cast<uint8_t>(text[i++]);
    const int more = first < 0x80 ? 0 : first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : 1;
    char32_t letter = more == 0 ? first : first & (0x3F >> more);
    bool valid = first < 0x80 || (first >= 0xC2 && first < 0xF5);
    for (int k = 0; valid && k < more; ++k) {
      valid = i < text.size() && (static_cast<uint8_t>(text[i]) & 0xC0) == 0x80;
      if (valid) letter = letter << 6 | (static_cast<uint8_t>(text[i++]) & 0x3F);
    }
    letters += valid ? letter : U'\uFFFD';
  }
  return letters;
}

// The size of the code point picks one to four bytes: 0xE9 is below 0x800 and becomes C3 A9.
std::string ToUtf8(std::u32string_view text) {
  std::string bytes;
  for (const char32_t letter : text) {
    if (letter < 0x80) {
      bytes += static_cast<char>(letter);
    } else if (letter < 0x800) {
      bytes += static_cast<char>(0xC0 | letter >> 6);
      bytes += static_cast<char>(0x80 | (letter & 0x3F));
    } else if (letter < 0x10000) {
      bytes += static_cast<char>(0xE0 | letter >> 12);
      bytes += static_cast<char>(0x80 | (letter >> 6 & 0x3F));
      bytes += static_cast<char>(0x80 | (letter & 0x3F));
    } else {
      bytes += static_cast<char>(0xF0 | letter >> 18);
      bytes += static_cast<char>(0x80 | (letter >> 12 & 0x3F));
      bytes += static_cast<char>(0x80 | (letter >> 6 & 0x3F));
      bytes += static_cast<char>(0x80 | (letter & 0x3F));
    }
  }
  return bytes;
}

}  // namespace engine
