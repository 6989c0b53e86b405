// The active renderers and cameras of the running application, and what draws them.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/camera.h"
#include "engine/events.h"
#include "engine/gfx/render_queue.h"
#include "engine/moves.h"
#include "engine/render.h"

namespace engine {

struct RenderArea;

// A renderer and where it is.
struct RenderSpot : MoveWatcher {
  RenderSpot(MoveList& moves, Renderer& renderer, uint64_t order)
      : MoveWatcher(moves), renderer(renderer), order(order) {}

  Renderer& renderer;
  uint64_t order;  // of coming
  Bounds bounds;
  RenderArea* area = nullptr;
  uint64_t seenInFrame = 0;
};

// Renderers that stand near each other, and the box around them.
struct RenderArea {
  std::vector<RenderSpot*> spots;
  Bounds box;
  bool isBoxOld = false;
};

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
  struct Shared {
    std::shared_ptr<Mesh> mesh;
    const std::type_info* builder;  // none once it was told that there are several
  };
  std::map<std::string, Shared, std::less<>> meshes;
  Lighting lighting;
  RenderCounters counters;
  RenderQueue queue;
  IDrawer* drawer = nullptr;

 private:
  struct Found {
    RenderSpot* spot;
    bool byCamera, bySun;
  };

  void DrawFrame();
  void TellVisibility();
  void Show(RenderSpot& spot);
  RenderArea& AreaOf(const RenderSpot& spot);
  void Settle(RenderSpot& spot);
  static void Leave(RenderSpot& spot);

  MoveList _moves;
  std::map<uint64_t, std::unique_ptr<RenderSpot>> _spots;  // by their order
  uint64_t _lastOrder = 0;
  std::map<std::pair<int, int>, RenderArea> _areas;
  // Too wide for an area, or changing shape all the time: looked at one by one.
  RenderArea _single;
  std::vector<Found> _found;

  uint64_t _frame = 0;
  bool _isCollected = false, _isAllShown = false;
  std::vector<Ref<Renderer>> _shown, _changed;
};

}  // namespace engine
