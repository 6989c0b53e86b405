/*
 * Keeps copies of meshes and textures on the graphics processor, found by the address of what they
 * were made from. A lookup compares a weak pointer and a version with the source; if either
 * differs, the data is converted and uploaded again under the same GL names. ForgetUnused deletes
 * the entries whose source has died and then counts the bytes anew. The code needs a current
 * OpenGL context, and an upload leaves its layout or texture bound.
 */
#include "engine/gfx/gpu_store.h"

#include <cmath>
#include <cstddef>
#include <epoxy/gl.h>
#include <vector>

#include "engine/texture.h"

namespace engine {
namespace {

// Its fields must agree with the field calls in LayoutOf and with the inputs of the shaders, so a
// change here needs all three.
struct PackedVertex {
  Vector3 position;
  uint32_t normal;  // 10 bits for each part
  uint8_t color[4];
  Vector2 uv;
  uint8_t bones[4];
};

// Rounds to the nearest step after clamping: 0.5 gives 128, 1.5 gives 255.
uint8_t ToByte(float value) {
  return static_cast<uint8_t>(std::lround(Clamp01(value) * 255));
}

// Each part becomes a signed number of 10 bits, x lowest: 1 gives 511, and -1 gives -511, which
// the mask cuts to 513. The top two bits stay 0.
uint32_t PackNormal(Vector3 normal) {
  const auto part = [](float value) {
    return static_cast<uint32_t>(std::lround(Clamp(value, -1.0f, 1.0f) * 511)) & 0x3ff;
  };
  return part(normal.x) | part(normal.y) << 10 | part(normal.z) << 20;
}

}  // namespace

GpuStore::GpuStore() {
  glGenTextures(1, &_white);
  glBindTexture(GL_TEXTURE_2D, _white);
  const uint32_t white = 0xffffffff;
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &white);
  // The default filter wants mipmaps; without them the texture would be incomplete and not read as
  // white.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

GpuStore::Handle GpuStore::LayoutOf(const Mesh& mesh) {
  MeshCopy& gpu = _meshes[&mesh];
  // Another mesh may have taken a dead one's address.
  const bool same = gpu.source.lock().get() == &mesh;
  if (same && gpu.version == mesh.Version()) return gpu.layout;
  // A renewed copy keeps its names, so a new mesh at a dead one's address takes over that one's
  // layout and buffers.
  if (!gpu.layout) {
    glGenVertexArrays(1, &gpu.layout);
    glGenBuffers(1, &gpu.vertices);
    glGenBuffers(1, &gpu.indices);
  }
  gpu.source = mesh.weak_from_this();
  gpu.version = mesh.Version();

  std::vector<PackedVertex> packed;
  packed.reserve(mesh.Vertices().size());
  for (const MeshVertex& v : mesh.Vertices()) {
    packed.push_back({v.position,
                      PackNormal(v.normal),
                      {ToByte(v.color.r), ToByte(v.color.g), ToByte(v.color.b), ToByte(v.color.a)},
                      v.uv,
                      {v.bone, v.secondBone, ToByte(v.secondWeight), 0}});
  }
  // The layout is bound first, because it records the index buffer bound below and the buffer that
  // each field reads from.
  glBindVertexArray(gpu.layout);
  glBindBuffer(GL_ARRAY_BUFFER, gpu.vertices);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(packed.size() * sizeof(PackedVertex)),
               packed.data(), GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gpu.indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER,
               static_cast<GLsizeiptr>(mesh.Indices().size() * sizeof(uint32_t)),
               mesh.Indices().data(), GL_STATIC_DRAW);
  const auto field = [](GLuint index, int size, GLenum type, bool toOne, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, type, toOne, sizeof(PackedVertex),
                          reinterpret_cast<void*>(offset));
  };
  field(0, 3, GL_FLOAT, false, offsetof(PackedVertex, position));
  field(1, 4, GL_INT_2_10_10_10_REV, true, offsetof(PackedVertex, normal));
  field(2, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedVertex, color));
  field(3, 2, GL_FLOAT, false, offsetof(PackedVertex, uv));
  // The bytes arrive as 0 to 1, which suits the weight; the shader multiplies the bone numbers by
  // 255 to get them back.
  field(4, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedVertex, bones));
  // Places 5 to 10 step once per instance instead of once per vertex. They get no pointer here, so
  // one has to be set before drawing.
  for (int i = 0; i < InstancePlaces; ++i) {
    glEnableVertexAttribArray(FirstInstancePlace + i);
    glVertexAttribDivisor(FirstInstancePlace + i, 1);
  }
  return gpu.layout;
}

GpuStore::Handle GpuStore::CopyOf(const Texture* texture) {
  if (!texture) return _white;
  TextureCopy& gpu = _textures[texture];
  const bool same = gpu.source.lock().get() == texture;
  if (same && gpu.version == texture->Version()) return gpu.texture;
  if (!gpu.texture) glGenTextures(1, &gpu.texture);
  gpu.source = texture->weak_from_this();
  gpu.version = texture->Version();

  const bool rgba = texture->Format() == TextureFormat::Rgba;
  const uint8_t* pixels = texture->Pixels().data();
  std::vector<uint8_t> multiplied;
  if (rgba) {
    // Multiplied by alpha, so that see-through pixels don't bleed their colour when smoothed.
    multiplied.assign(pixels, pixels + texture->Pixels().size());
    for (size_t i = 0; i < multiplied.size(); i += 4) {
      for (size_t part = 0; part < 3; ++part) {
        // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100.
        multiplied[i + part] = static_cast<uint8_t>((pixels[i + part] * pixels[i + 3] + 127) / 255);
      }
    }
    pixels = multiplied.data();
  }
  glBindTexture(GL_TEXTURE_2D, gpu.texture);
  // Rows follow each other without gaps. By default GL expects each to start at a multiple of 4
  // bytes, which would skew a one-byte format 5 pixels wide.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexImage2D(GL_TEXTURE_2D, 0, rgba ? GL_RGBA8 : GL_R8, texture->Width(), texture->Height(), 0,
               rgba ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE, pixels);
  if (rgba) {
    glGenerateMipmap(GL_TEXTURE_2D);
  } else {
    // The single channel is read as all four, so that shaders find it in alpha too.
    for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
      glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
    }
  }
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, rgba ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  const GLint wrap = texture->Repeats() ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  return gpu.texture;
}

void GpuStore::ForgetUnused() {
  std::erase_if(_meshes, [](const auto& entry) {
    const MeshCopy& mesh = entry.second;
    if (!mesh.source.expired()) return false;
    glDeleteVertexArrays(1, &mesh.layout);
    glDeleteBuffers(1, &mesh.vertices);
    glDeleteBuffers(1, &mesh.indices);
    return true;
  });
  std::erase_if(_textures, [](const auto& entry) {
    if (!entry.second.source.expired()) return false;
    glDeleteTextures(1, &entry.second.texture);
    return true;
  });
  // Counted after the erasing, since the keys are plain pointers that lead nowhere once a source
  // has died. Mipmaps and the white pixel are not included.
  _bytes = 0;
  for (const auto& [mesh, gpu] : _meshes) {
    _bytes += static_cast<int64_t>(mesh->Vertices().size() * sizeof(PackedVertex) +
                                   mesh->Indices().size() * sizeof(uint32_t));
  }
  for (const auto& [texture, gpu] : _textures) {
    _bytes += static_cast<int64_t>(texture->Pixels().size());
  }
}

}  // namespace engine
