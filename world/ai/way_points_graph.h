// Ways that a level's author laid out for characters, for where the straight one looks wrong.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "runtime/ecs/systems.h"

namespace world {

class ILocationViewHolder;

struct WayNode {
  // One way only.
  struct Connection {
    int id = 0;  // place of the target in the list of nodes
    float weight = 0;

    std::string ToString() const;
    friend bool operator==(const Connection&, const Connection&) = default;
  };

  int index = 0;  // only printed: the graph goes by the place in its list
  engine::Vector3 position;
  std::vector<Connection> connections;

  std::string ToString() const;
  friend bool operator==(const WayNode&, const WayNode&) = default;
};

// Names a point of one of several ways.
struct WayPoint {
  int32_t WayId = 0, PointId = 0;

  static const WayPoint Empty;

  int32_t GetHashCode() const { return PointId ^ (WayId * 397); }
  std::string ToString() const;
  friend bool operator==(const WayPoint&, const WayPoint&) = default;
};

inline constexpr WayPoint WayPoint::Empty{-1, -1};

// Stands in a level that has such ways.
class WayGraphView final : public engine::Component {
 public:
  std::vector<WayNode> nodes;
};

class IWayPointsGraph {
 public:
  virtual ~IWayPointsGraph() = default;
  virtual void Configure(std::vector<WayNode> nodes) = 0;
  // None without nodes.
  virtual std::optional<engine::Vector3> GetClosestPoint(engine::Vector3 position) const = 0;
  // The points to walk to, the end last. Nothing but the end if the graph would be a detour.
  virtual std::vector<engine::Vector3> CalculatePath(engine::Vector3 startPoint,
                                                     engine::Vector3 endPoint) const = 0;
};

class WayPointsGraph final : public IWayPointsGraph {
 public:
  void Configure(std::vector<WayNode> nodes) override { _nodes = std::move(nodes); }
  std::optional<engine::Vector3> GetClosestPoint(engine::Vector3 position) const override;
  std::vector<engine::Vector3> CalculatePath(engine::Vector3 startPoint,
                                             engine::Vector3 endPoint) const override;
  // The nearest to the start of those from which one walks on through it towards the end. Null when
  // there is none.
  const WayNode* TryFindClosestNode(engine::Vector3 start, engine::Vector3 end) const;

 private:
  int FindNode(engine::Vector2 near, engine::Vector2 towards) const;
  std::vector<engine::Vector3> FindPath(int from, int to) const;

  std::vector<WayNode> _nodes;
};

class WayGraphInitializeSystem final : public ecs::IInitializeSystem {
 public:
  WayGraphInitializeSystem(ILocationViewHolder& locationViewHolder, IWayPointsGraph& wayPointsGraph)
      : _locationViewHolder(locationViewHolder), _wayPointsGraph(wayPointsGraph) {}
  void Initialize() override;

 private:
  ILocationViewHolder& _locationViewHolder;
  IWayPointsGraph& _wayPointsGraph;
};

}  // namespace world
