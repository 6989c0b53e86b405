// The active renderers and cameras of the running application, and what draws them.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/camera.h"
#include "engine/events.h"
#include "engine/gfx/render_queue.h"
#include "engine/render.h"

namespace engine {

class RenderWorld {
 public:
  // Draws the queue and the canvases with the world seen by the camera, which may be none.
  class IDrawer {
   public:
    virtual ~IDrawer() = default;
    virtual void Draw(RenderWorld& world, Camera* camera) = 0;
    virtual std::shared_ptr<Texture> Picture(RenderWorld& world, Camera& camera, Vector2 size) = 0;
  };

  RenderWorld();
  static RenderWorld& Current();

  void Add(Renderer& renderer);
  void Remove(Renderer& renderer);

  // Fills the queue with what the camera sees, and what throws shadows into the sphere that the sun
  // lights for it.
  void Collect(const Camera& camera, Vector3 shadowCenter, float shadowRadius);

  std::vector<Camera*> cameras;
  std::vector<VirtualCamera*> virtualCameras;
  std::map<std::string, std::shared_ptr<Mesh>, std::less<>> meshes;
  Lighting lighting;
  RenderCounters counters;
  RenderQueue queue;
  IDrawer* drawer = nullptr;

 private:
  void DrawFrame();
  void TellVisibility();

  std::vector<Renderer*> _renderers;
  std::vector<bool> _seen;  // beside the renderers
  std::vector<Ref<Renderer>> _left;
};

}  // namespace engine
