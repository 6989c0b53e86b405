// Pictures for materials, sprites and glyphs. They live in ordinary memory; the renderer keeps its
// own copy of those it draws, so textures can be made without a GPU.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/math.h"

namespace engine {

enum class TextureFormat : uint8_t {
  Rgba,   // four bytes per pixel, colour not multiplied by alpha
  Alpha,  // one byte: white with that alpha (glyph atlases)
};

class Texture : public std::enable_shared_from_this<Texture> {
 public:
  // Rows from the top down. Without pixels it starts transparent.
  Texture(int width, int height, TextureFormat format = TextureFormat::Rgba,
          std::vector<uint8_t> pixels = {});
  // Null when the file is missing or no picture (PNG, JPEG).
  static std::shared_ptr<Texture> FromFile(const std::string& path);

  int Width() const { return _width; }
  int Height() const { return _height; }
  TextureFormat Format() const { return _format; }
  std::span<const uint8_t> Pixels() const { return _pixels; }
  // Replaces a part; the renderer sees the change in the next frame.
  void Write(int x, int y, int width, int height, std::span<const uint8_t> pixels);

  // Repeated instead of stretched beyond 0..1.
  bool Repeats() const { return _repeats; }
  void Repeats(bool value) { _repeats = value; }
  // Grows with each Write.
  uint32_t Version() const { return _version; }

 private:
  int _width;
  int _height;
  TextureFormat _format;
  bool _repeats = false;
  uint32_t _version = 1;
  std::vector<uint8_t> _pixels;
};

// A part of a texture, to be shown as a picture.
struct Sprite {
  std::string name;
  std::shared_ptr<const Texture> texture;
  Rect uv{0, 0, 1, 1};  // counted from the upper left, as pixel rows are
  Vector4 border{0, 0, 0,
                 0};          // left, bottom, right, top pixels that keep their size when stretched
  float pixelsPerUnit = 100;  // in the world

  Vector2 Size() const;  // in pixels
};

}  // namespace engine
