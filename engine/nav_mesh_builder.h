// The steps from triangles to a surface that can be walked on. Once everything is added it needs
// nothing from the scene, so that another thread may do the work.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/math.h"
#include "engine/navigation.h"

namespace engine {

class NavMeshBuilder {
 public:
  explicit NavMeshBuilder(const NavMeshSettings& settings) : _settings(settings) {}

  void Add(const NavMeshSource& source);
  void Add(const NavMeshModifierVolume& volume);

  // Null when nothing is left to walk on.
  std::shared_ptr<NavMeshData> Build() const;

 private:
  struct Volume {
    std::vector<Vector3> outline;
    float bottom, top;
    uint8_t areaId;

    Volume(std::vector<Vector3> corners, uint8_t areaId);
  };

  NavMeshSettings _settings;
  std::vector<Vector3> _vertices;
  std::vector<int> _triangles;
  std::vector<Volume> _obstacles, _areas;
};

}  // namespace engine
