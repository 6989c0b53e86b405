// Draws the world and the canvases with OpenGL: the sun's shadows first, then the world with
// smoothed edges, then the canvases over it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/gfx/draw_list.h"
#include "engine/gfx/gpu_program.h"
#include "engine/gfx/gpu_store.h"
#include "engine/gfx/render_world.h"

namespace engine {

class GpuContext;

class GpuRenderer final : public RenderWorld::IDrawer {
 public:
  explicit GpuRenderer(GpuContext& context);
  ~GpuRenderer() override;

  void Draw(RenderWorld& world, Camera* camera) override;
  std::shared_ptr<Texture> Picture(RenderWorld& world, Camera& camera, Vector2 size) override;
  // The last frame.
  std::shared_ptr<Texture> Capture() { return Read(false); }

 private:
  using Handle = uint32_t;
  // Behind and Found draw what can be seen through other things: what is hidden of it, then itself.
  enum class Pass : uint8_t { Shadow, Opaque, Behind, Found, Transparent };

  // Where pictures are drawn to.
  struct Frame {
    int width = 0, height = 0;
    Handle smoothed = 0, smoothedColor = 0, smoothedDepth = 0;  // several samples a pixel
    Handle plain = 0, plainColor = 0;
  };
  // What a light from far away sees.
  struct DepthMap {
    int size = 0;
    Handle frame = 0, texture = 0;
    Matrix4 toClip;
  };
  struct Ball {
    Vector3 center;
    float radius = 0;
  };

  void Resize(int width, int height);
  void FreeFrame();

  static DepthMap MakeDepthMap(int size);
  Ball LitPart(const RenderWorld& world, const Camera& camera) const;
  // Of what is sorted for shadows.
  void DrawDepth(DepthMap& map, const RenderQueue& queue, const Ball& part, Quaternion direction);
  void UploadBones(const std::vector<Matrix4>& bones);
  // Into the frame, its edges smoothed.
  void DrawWorld(RenderWorld& world, const Camera& camera, bool background);
  void Begin(Vector2 size, float alpha);
  void Smooth();
  Matrix4 ToClip(const Camera& camera) const;
  Vector2 FrameSize() const;
  std::shared_ptr<Texture> Read(bool seeThrough);
  void DrawBackground(const RenderWorld& world, const Camera& camera);
  void DrawItems(const RenderQueue& queue, Pass pass, const GpuProgram& program);
  // Sends the items of a pass to the GPU, in the order in which they are drawn.
  void Sort(const RenderQueue& queue, Pass pass);
  void DrawSorted(const RenderQueue& queue, Pass pass, const GpuProgram& program);
  void DrawHidden(const RenderQueue& queue, const Camera& camera);
  void SetLight(const GpuProgram& program, const Lighting& lighting);
  void DrawCanvas(const CanvasLayer& layer, const Matrix4& toScreen);

  GpuContext& _context;
  GpuProgram _world, _shadow, _background, _canvas;
  GpuStore _store;
  Handle _instances = 0, _bones = 0, _emptyLayout = 0;
  Handle _canvasLayout = 0, _canvasVertices = 0, _canvasIndices = 0;
  DepthMap _sun, _sky;
  Frame _frame;
  std::vector<uint32_t> _order;
  std::vector<RenderQueue::Instance> _sorted;
  std::vector<float> _boneTexels;
  std::vector<CanvasLayer> _layers;
  RenderCounters _counters;
  int _slowFrames = 0;
};

}  // namespace engine
