/*
 * Draws the world and the canvases into frames of its own, then copies the result to the window or
 * reads it back as a texture. For the world, Collect fills a queue, two depth maps are drawn for
 * sun and sky, and the passes follow in a fixed order into a frame with several samples per pixel.
 * Smooth reduces that to the plain frame, over which screen canvases are drawn. Sort leaves a
 * pass's items in _order and their instances in a buffer, and DrawSorted relies on both. OpenGL's
 * state is shared by all steps, so each must set or restore what the next one needs.
 */
#include "engine/gfx/gpu_renderer.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstddef>
#include <cstring>
#include <epoxy/gl.h>
#include <tuple>

#include "engine/display.h"
#include "engine/gfx/gpu_context.h"
#include "engine/gfx/shaders.h"
#include "engine/transform.h"

namespace engine {

using namespace shaders;
using Variable = GpuProgram::Variable;

namespace {

// Texels along one side. For a lit ball of radius 10.5 a texel covers 21 / 2048, about 0.01 units.
constexpr int SunMapSize = 2048;
// Coarse, as light from the whole sky has no sharp shadows.
constexpr int SkyMapSize = 256;
constexpr int Samples = 4;
// Processors that draw by themselves do without, if this many frames took longer than this.
constexpr int PatientFrames = 30;
// 50 milliseconds, which is 20 frames a second.
constexpr int64_t SlowNanoseconds = 50'000'000;
constexpr int BoneTextureWidth = 768;

Vector3 Part(Color color) {
  return {color.r, color.g, color.b};
}
// As the shaders do it.
Vector3 Linear(Color color, float strength = 1) {
  // A cubic close to the sRGB curve: 0 stays 0, 1 stays 1, and 0.5 becomes about 0.215. The
  // strength is applied afterwards, so results may exceed 1.
  const auto part = [](float c) { return c * c * (c * 0.305306f + 0.682171f) + c * 0.012523f; };
  return Vector3{part(color.r), part(color.g), part(color.b)} * strength;
}

// Equal for what can be drawn in one go.
auto LookOf(const RenderQueue::Item& item, bool isShadow) {
  // In a depth map neither colour nor texture matters, so one-sided materials count as equal and
  // their items merge into one draw. Two-sided ones stay apart because DrawSorted switches culling
  // by material.
  return isShadow ? std::tuple(item.mesh, item.subMesh,
                               item.material->twoSided ? item.material : nullptr,
                               static_cast<const Texture*>(nullptr))
                  : std::tuple(item.mesh, item.subMesh, item.material, item.texture);
}

// The joined text lives until the program's constructor returns, which is enough, as OpenGL copies
// shader sources.
std::string Joined(std::string_view first, std::string_view second) {
  return std::string(first) += second;
}

}  // namespace

// Needs a current context, as the programs are already built in the initialisers.
GpuRenderer::GpuRenderer(GpuContext& context)
    : _context(context),
      _world(Joined(PlaceVertex, WorldVertex), Joined(Tone, WorldFragment)),
      _shadow(Joined(PlaceVertex, ShadowVertex), ShadowFragment),
      _background(BackgroundVertex, Joined(Tone, BackgroundFragment)),
      _canvas(CanvasVertex, CanvasFragment) {
  glGenBuffers(1, &_instances);
  // The core profile draws nothing without a vertex array bound, even when no attributes are read,
  // as for the background.
  glGenVertexArrays(1, &_emptyLayout);
  glGenTextures(1, &_bones);
  glBindTexture(GL_TEXTURE_2D, _bones);
  // The texels are numbers of matrices and must not be blended. The default filter would also
  // expect smaller levels, which this texture doesn't have.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);

  _sun = MakeDepthMap(SunMapSize);
  _sky = MakeDepthMap(SkyMapSize);

  glGenVertexArrays(1, &_canvasLayout);
  glGenBuffers(1, &_canvasVertices);
  glGenBuffers(1, &_canvasIndices);
  glBindVertexArray(_canvasLayout);
  glBindBuffer(GL_ARRAY_BUFFER, _canvasVertices);
  // The layout remembers this index buffer, so it is bound while the layout is. DrawCanvas then
  // reaches it by binding the layout alone.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _canvasIndices);
  using Vertex = DrawList::Vertex;
  // The position in this list is the attribute's number in the shader. Radius, softness, stroke
  // and kind are read as one group of four floats, so they must stay neighbours in this order in
  // Vertex.
  const std::pair<int, size_t> fields[] = {
      {2, offsetof(Vertex, at)},   {2, offsetof(Vertex, uv)},     {2, offsetof(Vertex, local)},
      {2, offsetof(Vertex, half)}, {4, offsetof(Vertex, radius)}, {4, offsetof(Vertex, color)}};
  for (GLuint i = 0; i < std::size(fields); ++i) {
    glEnableVertexAttribArray(i);
    glVertexAttribPointer(i, fields[i].first, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<void*>(fields[i].second));
  }
  glBindVertexArray(0);
}

// Leaves the new map's framebuffer and texture bound.
GpuRenderer::DepthMap GpuRenderer::MakeDepthMap(int size) {
  DepthMap map;
  map.size = size;
  glGenTextures(1, &map.texture);
  glBindTexture(GL_TEXTURE_2D, map.texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT,
               GL_UNSIGNED_INT, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  // Sampling now compares a given depth with the stored one and returns how much passes, instead
  // of the depth. With the linear filter neighbouring results are blended, which softens shadow
  // edges.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
  glGenFramebuffers(1, &map.frame);
  glBindFramebuffer(GL_FRAMEBUFFER, map.frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, map.texture, 0);
  const GLenum none = GL_NONE;
  // There is no colour attachment, so drawing and reading colour are turned off: OpenGL 3.3 would
  // otherwise call the framebuffer incomplete.
  glDrawBuffers(1, &none);
  glReadBuffer(GL_NONE);
  return map;
}

GpuRenderer::~GpuRenderer() {
  // The context goes next, and takes everything else with it.
  FreeFrame();
}

// OpenGL ignores the name 0 here, so an empty frame can be freed again. Resetting the sizes makes
// the next Resize build a new one.
void GpuRenderer::FreeFrame() {
  const GLuint frames[] = {_frame.smoothed, _frame.plain};
  const GLuint buffers[] = {_frame.smoothedColor, _frame.smoothedDepth};
  glDeleteFramebuffers(2, frames);
  glDeleteRenderbuffers(2, buffers);
  glDeleteTextures(1, &_frame.plainColor);
  _frame = {};
}

void GpuRenderer::Resize(int width, int height) {
  // The number of samples is therefore chosen anew only after a change of size or after FreeFrame.
  if (_frame.width == width && _frame.height == height) return;
  FreeFrame();
  _frame.width = width;
  _frame.height = height;
  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  // A driver that allows 2 gets 2 instead of 4. After enough slow frames it is 0, which means
  // ordinary storage without smoothing.
  const GLsizei samples = _slowFrames < PatientFrames ? std::min<GLint>(Samples, most) : 0;

  glGenFramebuffers(1, &_frame.smoothed);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame.smoothed);
  // Both buffers get the same number of samples; a framebuffer with mixed numbers would be
  // incomplete.
  const auto attach = [&](Handle& buffer, GLenum format, GLenum place) {
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
  };
  attach(_frame.smoothedColor, GL_RGBA8, GL_COLOR_ATTACHMENT0);
  // The stencil part is for DrawHidden.
  attach(_frame.smoothedDepth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
  // Asked while this framebuffer is still bound; the plain one is checked below.
  const bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;

  glGenFramebuffers(1, &_frame.plain);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame.plain);
  glGenTextures(1, &_frame.plainColor);
  glBindTexture(GL_TEXTURE_2D, _frame.plainColor);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _frame.plainColor, 0);
  if (!complete || glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    throw DisplayError("The graphics driver can't draw at this size");
  }
}

// A ball around everything that the camera sees near the ground. Its size depends only on the
// camera's angle.
GpuRenderer::Ball GpuRenderer::LitPart(const RenderWorld& world, const Camera& camera) const {
  // Heights between which the view is enclosed. Each corner of the screen gives one point for
  // either height, so eight in all.
  constexpr float Lowest = -0.5f, Highest = 4;
  const Vector2 size = FrameSize();
  const float reach = std::min(world.lighting.shadowDistance, camera.Far());
  std::array<Vector3, 8> corners;
  auto next = corners.begin();
  for (const Vector2 corner : {Vector2{0, 0}, {size.x, 0}, {0, size.y}, size}) {
    const Vector3 near = camera.ScreenToWorld({corner.x, corner.y, camera.Near()});
    const Vector3 far = camera.ScreenToWorld({corner.x, corner.y, reach});
    const auto atHeight = [&](float height, Vector3 otherwise) {
      // How far along the ray the height is met: from y 10 down to -10, height 4 lies at 0.3 and
      // -0.5 at 0.525. Rays that are level, rise or miss the height keep their near or far end, so
      // a division by zero here is never used.
      const float t = (height - near.y) / (far.y - near.y);
      return far.y < near.y && t > 0 && t < 1 ? near + (far - near) * t : otherwise;
    };
    *next++ = atHeight(Highest, near);
    *next++ = atHeight(Lowest, far);
  }
  Ball part;
  for (const Vector3 corner : corners) part.center += corner / static_cast<float>(corners.size());
  for (const Vector3 corner : corners) {
    part.radius = std::max(part.radius, Distance(part.center, corner));
  }
  // Rounded up to half units, 10.1 to 10.5, so that tiny differences between frames don't change
  // the size of a texel. The small addition keeps values that lie just around a half unit from
  // flipping between two results.
  part.radius = std::ceil(part.radius * 2 + 0.01f) / 2;
  return part;
}

// Expects _shadow in use and the queue sorted for Pass::Shadow. Leaves the map's framebuffer and
// viewport set.
void GpuRenderer::DrawDepth(DepthMap& map, const RenderQueue& queue, const Ball& part,
                            Quaternion direction) {
  // Moves in whole texels: else shadows would crawl as the view moves.
  const float texel = 2 * part.radius / static_cast<float>(map.size);
  // Turned into the light's own axes, where x and y run along the map's sides. Only these two are
  // snapped, as a shift in depth moves no texel sideways.
  Vector3 center = direction.Inverse() * part.center;
  center.x = std::floor(center.x / texel) * texel;
  center.y = std::floor(center.y / texel) * texel;
  constexpr float Depth = 60;
  Matrix4 projection;
  // A box without perspective: x and y reach 1 at the ball's radius. In depth it extends 60 units
  // further each way, so a radius of 10.5 gives a reach of 70.5.
  projection.m[0] = projection.m[5] = 1 / part.radius;
  projection.m[10] = 1 / (part.radius + Depth);
  map.toClip = projection * Matrix4::Place(direction * center, direction, Vector3::One()).Inverse();

  glBindFramebuffer(GL_FRAMEBUFFER, map.frame);
  glViewport(0, 0, map.size, map.size);
  // Clears only while depth writing is on, so passes that turn it off must turn it on again.
  glClear(GL_DEPTH_BUFFER_BIT);
  _shadow.Set(Variable::ViewProjection, map.toClip);
  DrawSorted(queue, Pass::Shadow, _shadow);
}

void GpuRenderer::UploadBones(const std::vector<Matrix4>& bones) {
  // A bone takes three texels, so 256 fit in a row.
  constexpr int PerRow = BoneTextureWidth / 3;
  // Rounded up: 300 bones need 2 rows. Without bones there is still one row, so the texture is
  // never empty.
  const int rows = std::max(1, (static_cast<int>(bones.size()) + PerRow - 1) / PerRow);
  _boneTexels.resize(static_cast<size_t>(rows) * BoneTextureWidth * 4);
  for (size_t i = 0; i < bones.size(); ++i) {
    for (size_t row = 0; row < 3; ++row) {
      for (size_t column = 0; column < 4; ++column) {
        // Each texel holds one row of the matrix, whose numbers are stored by columns; the fourth
        // row is left out. For bone 1, row 2, column 3 this copies m[14] to place 12 + 8 + 3 = 23.
        _boneTexels[i * 12 + row * 4 + column] = bones[i].m[column * 4 + row];
      }
    }
  }
  glActiveTexture(GL_TEXTURE0 + GpuProgram::BonesUnit);
  glBindTexture(GL_TEXTURE_2D, _bones);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, BoneTextureWidth, rows, 0, GL_RGBA, GL_FLOAT,
               _boneTexels.data());
  // Later texture bindings go to the active unit and expect it to be the picture's.
  glActiveTexture(GL_TEXTURE0 + GpuProgram::PictureUnit);
}

// Also puts the program in use, on which the callers' next calls of Set depend.
void GpuRenderer::SetLight(const GpuProgram& program, const Lighting& lighting) {
  program.Use();
  program.Set(Variable::Horizon, Part(lighting.horizon));
  program.Set(Variable::Zenith, Part(lighting.zenith));
}

void GpuRenderer::DrawBackground(const RenderWorld& world, const Camera& camera) {
  SetLight(_background, world.lighting);
  const Vector2 size = FrameSize();
  // Half the view's height at distance 1. For 60 degrees it is about 0.577, and at 16 to 9 half
  // the width is about 1.026, so forward plus or minus these vectors reaches the edges of the
  // view.
  const float height = std::tan(camera.FieldOfView() * DegreesToRadians / 2);
  const Transform& view = camera.Transform();
  _background.Set(Variable::Forward, view.Forward());
  _background.Set(Variable::Right, view.Right() * (height * size.x / size.y));
  _background.Set(Variable::Up, view.Up() * height);
  glBindVertexArray(_emptyLayout);
  // With the test off no depth is written either, so the world can be drawn over the background at
  // any distance.
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  // Three corners without any data: the vertex shader has to place them by their number.
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void GpuRenderer::DrawItems(const RenderQueue& queue, Pass pass, const GpuProgram& program) {
  Sort(queue, pass);
  DrawSorted(queue, pass, program);
}

void GpuRenderer::Sort(const RenderQueue& queue, Pass pass) {
  const auto& items = queue.items;
  _order.clear();
  for (uint32_t i = 0; i < items.size(); ++i) {
    const Material& material = *items[i].material;
    const bool isFound = pass == Pass::Behind || pass == Pass::Found;
    // Shadows don't ask for visibility, as a thing out of view can still throw one into it. An
    // opaque item with behind.a of 0 goes to Opaque only; with 0.5 it goes to Behind and Found
    // instead.
    const bool wanted =
        pass == Pass::Shadow ? items[i].castsShadow
        : material.surface != Surface::Opaque
            ? items[i].visible && pass == Pass::Transparent
            : items[i].visible && pass != Pass::Transparent && isFound == (material.behind.a > 0);
    if (wanted) _order.push_back(i);
  }
  // The old instances stay in the buffer, but DrawSorted finds an empty order and draws nothing.
  if (_order.empty()) return;
  // What is drawn alike goes together; the order of equal ones is that of the queue.
  const auto look = [&](uint32_t i) { return LookOf(items[i], pass == Pass::Shadow); };
  // Wide things such as the ground come last: most of them is covered by then.
  const auto width = [&](uint32_t i) {
    return items[i].mesh->LocalBounds().extents.SqrMagnitude();
  };
  std::ranges::sort(_order, [&](uint32_t a, uint32_t b) {
    // Blending needs the farthest first. Equal distances fall back to the queue's order, so the
    // result is the same in each frame.
    if (pass == Pass::Transparent) {
      const float distanceA = items[a].distance, distanceB = items[b].distance;
      return distanceA != distanceB ? distanceA > distanceB : a < b;
    }
    // Items of one look share a mesh and so have the same width: sorting by width first doesn't
    // tear them apart.
    const float widthA = width(a), widthB = width(b);
    if (widthA != widthB) return widthA < widthB;
    const auto lookA = look(a), lookB = look(b);
    return lookA != lookB ? lookA < lookB : a < b;
  });
  // Instances are copied in drawing order, so those of one run lie side by side and a position in
  // _order is also one in the buffer.
  _sorted.clear();
  for (const uint32_t i : _order) _sorted.push_back(queue.instances[items[i].instance]);
  glBindBuffer(GL_ARRAY_BUFFER, _instances);
  glBufferData(GL_ARRAY_BUFFER,
               static_cast<GLsizeiptr>(_sorted.size() * sizeof(RenderQueue::Instance)),
               _sorted.data(), GL_STREAM_DRAW);
}

// Must follow a Sort of the same queue and pass, with the program in use.
void GpuRenderer::DrawSorted(const RenderQueue& queue, Pass pass, const GpuProgram& program) {
  const auto& items = queue.items;
  for (size_t first = 0; first < _order.size();) {
    const auto look = LookOf(items[_order[first]], pass == Pass::Shadow);
    // Looks A, A, B become one draw of two instances and one of a single instance.
    size_t end = first + 1;
    while (end < _order.size() && LookOf(items[_order[end]], pass == Pass::Shadow) == look) ++end;
    const RenderQueue::Item& item = items[_order[first]];
    const SubMesh& part = item.mesh->SubMeshes()[item.subMesh];
    const auto count = static_cast<GLsizei>(end - first);
    if (part.indexCount > 0) {
      glBindVertexArray(_store.LayoutOf(*item.mesh));
      glBindBuffer(GL_ARRAY_BUFFER, _instances);
      for (int i = 0; i < GpuStore::InstancePlaces; ++i) {
        // OpenGL 3.3 can't start at a later instance, so the attributes are pointed at the run's
        // first one instead. The layout and the buffer must be bound before, as the pointer is
        // recorded with both.
        const size_t offset = first * sizeof(RenderQueue::Instance) + i * sizeof(Vector4);
        glVertexAttribPointer(GpuStore::FirstInstancePlace + i, 4, GL_FLOAT, GL_FALSE,
                              sizeof(RenderQueue::Instance), reinterpret_cast<void*>(offset));
      }
      if (pass != Pass::Shadow) {
        glBindTexture(GL_TEXTURE_2D, _store.CopyOf(item.texture));
        program.Set(
            Variable::Surface,
            Vector4{item.texture ? 1.0f : 0.0f, item.material->lit ? 1.0f : 0.0f,
                    item.material->gloss, item.material->surface == Surface::Glow ? 1.0f : 0.0f});
        // Uniforms keep their value between draws, so other passes must send zeros to get rid of
        // the last flat colour.
        const Color flat = pass == Pass::Behind ? item.material->behind : Color{0, 0, 0, 0};
        program.Set(Variable::FlatColor, Vector4{flat.r, flat.g, flat.b, flat.a});
      }
      item.material->twoSided ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
      // The last but one argument is an offset in bytes into the layout's index buffer, not an
      // address.
      glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part.indexCount), GL_UNSIGNED_INT,
                              reinterpret_cast<void*>(part.firstIndex * sizeof(uint32_t)), count);
      ++_counters.drawCalls;
      _counters.triangles += int64_t{count} * part.indexCount / 3;
    }
    first = end;
  }
}

// Blending, depth test and culling are the caller's to set; toScreen leads from canvas units to
// clip space.
void GpuRenderer::DrawCanvas(const CanvasLayer& layer, const Matrix4& toScreen) {
  const DrawList& list = layer.list;
  if (list.IsEmpty()) return;
  glBindVertexArray(_canvasLayout);
  glBindBuffer(GL_ARRAY_BUFFER, _canvasVertices);
  glBufferData(GL_ARRAY_BUFFER,
               static_cast<GLsizeiptr>(list.Vertices().size() * sizeof(DrawList::Vertex)),
               list.Vertices().data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER,
               static_cast<GLsizeiptr>(list.Indices().size() * sizeof(uint32_t)),
               list.Indices().data(), GL_STREAM_DRAW);
  _canvas.Use();
  _canvas.Set(Variable::ToScreen, toScreen);
  for (const DrawList::Command& command : list.Commands()) {
    if (command.indexCount == 0 || command.clip.width <= 0 || command.clip.height <= 0) continue;
    const Rect clip = command.clip;
    // Sent as edges: a clip at 10, 20 of size 100 by 50 becomes 10, 20, 110, 70. Being in canvas
    // units it also fits a tilted canvas, where an upright scissor rectangle would not.
    _canvas.Set(Variable::Clip, Vector4{clip.x, clip.y, clip.XMax(), clip.YMax()});
    glBindTexture(GL_TEXTURE_2D, _store.CopyOf(command.texture.get()));
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(command.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(command.firstIndex * sizeof(uint32_t)));
    ++_counters.drawCalls;
    _counters.triangles += command.indexCount / 3;
  }
}

void GpuRenderer::DrawWorld(RenderWorld& world, const Camera& camera, bool background) {
  const Lighting& lighting = world.lighting;
  const Ball part = LitPart(world, camera);
  // Gets the lit ball besides the camera, as the queue serves the depth maps as well as the view.
  world.Collect(camera, part.center, part.radius);
  UploadBones(world.queue.bones);

  glFrontFace(GL_CW);
  glCullFace(GL_BACK);
  // The last frame left blending on and the depth test off, so the state is set afresh.
  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  // Tall things beyond a map's box still throw their shadow into it.
  glEnable(GL_DEPTH_CLAMP);
  glEnable(GL_POLYGON_OFFSET_FILL);
  // Pushes stored depths slightly away from the light, more on steep faces; otherwise lit surfaces
  // would speckle themselves with shadow.
  glPolygonOffset(1.5f, 2);
  _shadow.Use();
  // One sort serves both maps, so no other may come between them.
  Sort(world.queue, Pass::Shadow);
  DrawDepth(_sun, world.queue, part, Quaternion::LookRotation(lighting.sunDirection));
  DrawDepth(_sky, world.queue, part, Quaternion::Euler(90, 0, 0));
  glDisable(GL_POLYGON_OFFSET_FILL);
  glDisable(GL_DEPTH_CLAMP);

  glBindFramebuffer(GL_FRAMEBUFFER, _frame.smoothed);
  glViewport(0, 0, _frame.width, _frame.height);
  if (background) DrawBackground(world, camera);

  glActiveTexture(GL_TEXTURE0 + GpuProgram::SunUnit);
  glBindTexture(GL_TEXTURE_2D, _sun.texture);
  glActiveTexture(GL_TEXTURE0 + GpuProgram::SkyUnit);
  glBindTexture(GL_TEXTURE_2D, _sky.texture);
  glActiveTexture(GL_TEXTURE0 + GpuProgram::PictureUnit);
  SetLight(_world, lighting);
  const Matrix4 viewProjection = ToClip(camera);
  _world.Set(Variable::ViewProjection, viewProjection);
  // Clip space runs from -1 to 1, textures and their depths from 0 to 1: -1 becomes 0, and 0
  // becomes 0.5.
  const Matrix4 toTexture = Matrix4::Place({0.5f, 0.5f, 0.5f}, {}, {0.5f, 0.5f, 0.5f});
  _world.Set(Variable::ToShadow, toTexture * _sun.toClip);
  _world.Set(Variable::ToCover, toTexture * _sky.toClip);
  _world.Set(Variable::ShadowTexel, 2 * part.radius / SunMapSize);
  _world.Set(Variable::Eye, camera.Transform().Position());
  _world.Set(Variable::ToSun, -lighting.sunDirection.Normalized());
  _world.Set(Variable::Sun, Linear(lighting.sun, lighting.sunStrength));
  _world.Set(Variable::Sky, Linear(lighting.sky, lighting.ambientStrength));
  _world.Set(Variable::Ground, Linear(lighting.ground, lighting.ambientStrength));
  // Start and one over the length: fog from 50 to 150 gives 0.01. The lower limit prevents a
  // division by zero when both are equal.
  _world.Set(Variable::Fog,
             Vector2{lighting.fogStart, 1 / std::max(0.01f, lighting.fogEnd - lighting.fogStart)});
  glEnable(GL_DEPTH_TEST);
  // First what may hide others, then the outlines of hidden things, then these things themselves.
  // Drawn earlier, they would already be in the depth buffer when DrawHidden compares against it.
  DrawItems(world.queue, Pass::Opaque, _world);
  DrawHidden(world.queue, camera);
  DrawItems(world.queue, Pass::Found, _world);
  glEnable(GL_BLEND);
  // Expects colours that are already multiplied by their alpha.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Transparent things are still hidden by what is in front, but don't hide each other.
  glDepthMask(GL_FALSE);
  DrawItems(world.queue, Pass::Transparent, _world);
  glDepthMask(GL_TRUE);
}

// An outline: the shape, a little swollen, without the shape itself.
void GpuRenderer::DrawHidden(const RenderQueue& queue, const Camera& camera) {
  glDepthMask(GL_FALSE);
  glEnable(GL_STENCIL_TEST);
  // The first round draws neither colour nor depth and only marks with 1 each pixel that the
  // shapes cover, hidden or not. The marks start from the 0 that Begin cleared to.
  glStencilFunc(GL_ALWAYS, 1, 1);
  glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  glDepthFunc(GL_ALWAYS);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  DrawItems(queue, Pass::Behind, _world);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);

  // Grass at one's feet, crates and the fence one leans on hide nothing that must be shown: only
  // what is well in front counts, and so reaches well above.
  constexpr float Near = 1.2f, Width = 0.025f;
  // Moves the shape 1.2 units towards the camera before its depth is compared. A fence 0.5 in
  // front then no longer counts as nearer, while a wall 3 in front does.
  _world.Set(Variable::Nearer, camera.Transform().Forward() * -Near);
  _world.Set(Variable::Swollen, Width);
  // Leaves out the marked pixels, so only the swollen rim remains; GL_GREATER then keeps it just
  // where something nearer was drawn.
  glStencilFunc(GL_NOTEQUAL, 1, 1);
  glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
  glDepthFunc(GL_GREATER);
  DrawItems(queue, Pass::Behind, _world);

  // The value would stay in the program and fatten what is drawn next.
  _world.Set(Variable::Swollen, 0);
  glDisable(GL_STENCIL_TEST);
  glDepthFunc(GL_LEQUAL);
  glDepthMask(GL_TRUE);
}

Matrix4 GpuRenderer::ToClip(const Camera& camera) const {
  return camera.Projection(FrameSize().x / FrameSize().y) * camera.View();
}

Vector2 GpuRenderer::FrameSize() const {
  return {static_cast<float>(_frame.width), static_cast<float>(_frame.height)};
}

void GpuRenderer::Begin(Vector2 size, float alpha) {
  Resize(static_cast<int>(size.x), static_cast<int>(size.y));
  glBindFramebuffer(GL_FRAMEBUFFER, _frame.smoothed);
  glViewport(0, 0, _frame.width, _frame.height);
  glClearColor(0, 0, 0, alpha);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  glActiveTexture(GL_TEXTURE0 + GpuProgram::PictureUnit);
}

// From several samples to one pixel each.
void GpuRenderer::Smooth() {
  // Copying from several samples to one makes OpenGL combine them; both areas must have the same
  // size for that. The plain frame stays bound for what is drawn on top.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.smoothed);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame.plain);
  glBlitFramebuffer(0, 0, _frame.width, _frame.height, 0, 0, _frame.width, _frame.height,
                    GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame.plain);
}

void GpuRenderer::Draw(RenderWorld& world, Camera* camera) {
  const auto begin = std::chrono::steady_clock::now();
  const Vector2 size = _context.Size();
  // A window without any area gets no frame: the painter isn't called and nothing is presented.
  if (size.x < 1 || size.y < 1) return;
  _counters = {};
  Begin(size, 1);

  if (GetCanvasPainter()) {
    GetCanvasPainter()(_layers);
  } else {
    _layers.clear();
  }
  // They usually come in order, and sorting takes memory.
  const auto order = [](const CanvasLayer& layer) {
    // False sorts before true, so canvases in the world come first whatever their order; the
    // stable sort keeps equal ones as given.
    return std::pair(!layer.inWorld, layer.order);
  };
  if (!std::ranges::is_sorted(_layers, {}, order)) std::ranges::stable_sort(_layers, {}, order);
  if (camera) {
    DrawWorld(world, *camera, true);
    // Things in front hide a canvas that stands in the world; it hides nothing itself.
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE);
    for (const CanvasLayer& layer : _layers) {
      if (layer.inWorld) DrawCanvas(layer, ToClip(*camera) * layer.toWorld);
    }
    glDepthMask(GL_TRUE);
  }
  // Screen canvases come after this, so they are drawn straight into the plain frame.
  Smooth();

  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // From pixels to clip space: at a width of 1920, x 0 becomes -1, 960 becomes 0 and 1920 becomes
  // 1.
  const Matrix4 toScreen = Matrix4::Place({-1, -1, 0}, {}, {2 / size.x, 2 / size.y, 1});
  for (const CanvasLayer& layer : _layers) {
    if (!layer.inWorld) DrawCanvas(layer, toScreen);
  }

  if (_context.HasWindow()) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.plain);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, _frame.width, _frame.height, 0, 0, _frame.width, _frame.height,
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  _store.ForgetUnused();
  _counters.renderTextures = 4;
  _counters.memoryBytes =
      _store.Bytes() + int64_t{4} * (SunMapSize * SunMapSize +
                                     int64_t{_frame.width} * _frame.height * (2 * Samples + 1));
  // Taken before Present, so waiting for the screen doesn't count as slowness.
  _counters.frameNanoseconds =
      std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::steady_clock::now() - begin)
          .count();
  world.counters = _counters;
  // Slow frames are counted in total, not in a row. The comparison holds just once, at the
  // thirtieth, and freeing the frame makes the next Resize build it without samples.
  if (_context.HasWindow() && _counters.frameNanoseconds > SlowNanoseconds &&
      ++_slowFrames == PatientFrames) {
    FreeFrame();
  }
  _context.Present();
}

// Shares its frame with Draw, so a different size makes both rebuild it in turn. The background is
// cleared to alpha 0 and no canvases are drawn.
std::shared_ptr<Texture> GpuRenderer::Picture(RenderWorld& world, Camera& camera, Vector2 size) {
  Begin(size, 0);
  DrawWorld(world, camera, false);
  Smooth();
  return Read(true);
}

std::shared_ptr<Texture> GpuRenderer::Read(bool seeThrough) {
  // No frame exists before the first drawing, nor right after Draw has freed a slow one.
  if (_frame.width == 0) return nullptr;
  const size_t row = size_t{4} * _frame.width;
  std::vector<uint8_t> upsideDown(row * _frame.height), pixels(upsideDown.size());
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame.plain);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, _frame.width, _frame.height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
  for (int y = 0; y < _frame.height; ++y) {
    // OpenGL delivers the lowest row first, while textures here count from the top.
    std::memcpy(&pixels[row * y], &upsideDown[row * (_frame.height - 1 - y)], row);
  }
  for (size_t i = 0; i < pixels.size(); i += 4) {
    uint8_t& alpha = pixels[i + 3];
    if (!seeThrough) alpha = 255;
    // Smoothed edges were mixed with black.
    for (size_t part = 0; part < 3 && alpha > 0 && alpha < 255; ++part) {
      // Divides the alpha out again: 100 at alpha 128 becomes 199. Alpha 0 is skipped, as it can't
      // divide, and 255 would change nothing.
      pixels[i + part] = static_cast<uint8_t>(std::min(255, pixels[i + part] * 255 / alpha));
    }
  }
  return std::make_shared<Texture>(_frame.width, _frame.height, TextureFormat::Rgba,
                                   std::move(pixels));
}

}  // namespace engine
