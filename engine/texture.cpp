/*
 * Holds pixels in tightly packed rows and loads them from picture files through stb_image, which
 * is compiled privately into this unit. The constructor makes sure that the buffer matches size
 * and format, and writing relies on that when it computes offsets.
 */
#include "engine/texture.h"

#include <algorithm>
#include <stdexcept>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#pragma GCC diagnostic ignored "-Wunused-function"
#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#include <stb/stb_image.h>
#pragma GCC diagnostic pop

namespace engine {

namespace {

size_t BytesPerPixel(TextureFormat format) {
  return format == TextureFormat::Rgba ? 4 : 1;
}

}  // namespace

Texture::Texture(int width, int height, TextureFormat format, std::vector<uint8_t> pixels)
    : _width(width), _height(height), _format(format), _pixels(std::move(pixels)) {
  if (width <= 0 || height <= 0) throw std::invalid_argument("A texture needs a size");
  // The size_t comes first, so that the product isn't computed in int.
  const size_t size = BytesPerPixel(format) * width * height;
  if (_pixels.empty()) _pixels.resize(size);
  if (_pixels.size() != size) throw std::invalid_argument("The pixels don't fit the texture");
}

std::shared_ptr<Texture> Texture::FromFile(const std::string& path) {
  int width = 0, height = 0, channels = 0;
  // The 4 asks for RGBA whatever the file holds; channels only receives the file's own count. The
  // unique_ptr frees stb's buffer also when copying it throws.
  const std::unique_ptr<stbi_uc, void (*)(void*)> data(
      stbi_load(path.c_str(), &width, &height, &channels, 4), stbi_image_free);
  if (!data) return nullptr;
  return std::make_shared<Texture>(
      width, height, TextureFormat::Rgba,
      std::vector<uint8_t>(data.get(), data.get() + size_t{4} * width * height));
}

void Texture::Write(int x, int y, int width, int height, std::span<const uint8_t> pixels) {
  const size_t size = BytesPerPixel(_format);
  if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > _width || y + height > _height ||
      pixels.size() < size * width * height) {
    throw std::out_of_range("Written beyond the texture");
  }
  for (int row = 0; row < height; ++row) {
    // In an Rgba texture 10 wide, a write at x 2, y 3 starts at byte 4 * (3 * 10 + 2) = 128.
    std::copy_n(pixels.data() + size * width * row, size * width,
                _pixels.data() + size * (size_t{1} * (y + row) * _width + x));
  }
  ++_version;
}

Vector2 Sprite::Size() const {
  if (!texture) return {};
  // A uv width of 0.25 on a texture 256 wide gives 64 pixels.
  return {uv.width * static_cast<float>(texture->Width()),
          uv.height * static_cast<float>(texture->Height())};
}

}  // namespace engine
