/*
 * Finds ways over a graph of nodes that the level provides. CalculatePath picks a node near each
 * end, has FindPath search the cheapest connection between them and adds the end point itself.
 * Whenever a part of this fails, or the result strays too far, the answer is the end point alone,
 * so the caller gets at least one point to walk to. WayGraphInitializeSystem fills the graph from
 * the location; until then it has no nodes and each way is a straight one.
 */
#include "world/ai/way_points_graph.h"

#include <algorithm>
#include <limits>

#include "engine/text.h"
#include "foundation/vectors.h"
#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace world {

using engine::Vector2;
using engine::Vector3;
using foundation::To2D;

namespace {

constexpr int None = -1;

// Squared steps forgive many short ones and punish a long one aside.
bool IsWayReliable(const std::vector<Vector3>& path, Vector3 startPoint, Vector3 endPoint) {
  // From (0, 0) to (10, 0) the limit is 2 * 100 = 200. By way of (5, 5) the sum is 50 + 50 = 100
  // and the way is kept; by way of (0, 10) it is 100 + 200 = 300 and it is refused. If start and
  // end coincide the limit is 0 and no way passes.
  float sum = 0;
  Vector2 previous = To2D(startPoint);
  for (const Vector3 point : path) {
    sum += (To2D(point) - previous).SqrMagnitude();
    previous = To2D(point);
  }
  return sum < 2 * (To2D(endPoint) - To2D(startPoint)).SqrMagnitude();
}

// The later one of equals.
template <class TFilter>
const WayNode* FindClosest(const std::vector<WayNode>& nodes, Vector3 position, TFilter counts) {
  const WayNode* closest = nullptr;
  float best = std::numeric_limits<float>::max();
  for (const WayNode& node : nodes) {
    // Squared distances order the nodes just as well and spare the root.
    const float distance = (node.position - position).SqrMagnitude();
    if (distance > best || !counts(node)) continue;
    best = distance;
    closest = &node;
  }
  return closest;
}

}  // namespace

std::string WayNode::Connection::ToString() const {
  return engine::Format("{id: {0}, weight: {1}}", id, weight);
}

std::string WayNode::ToString() const {
  std::string ways;
  for (const Connection& way : connections) ways += (ways.empty() ? "" : ",") + way.ToString();
  return engine::Format("{index: {0}, position: {1}, connections: [{2}]}", index, position, ways);
}

std::string WayPoint::ToString() const {
  return engine::Format("WayId: {0}, PointId: {1}", WayId, PointId);
}

std::optional<Vector3> WayPointsGraph::GetClosestPoint(Vector3 position) const {
  const WayNode* closest = FindClosest(_nodes, position, [](const WayNode&) { return true; });
  return closest ? std::optional(closest->position) : std::nullopt;
}

const WayNode* WayPointsGraph::TryFindClosestNode(Vector3 start, Vector3 end) const {
  // A cosine, about 75 degrees to either side. The node has to lie behind the start: going from
  // (0, 0, 0) to (10, 0, 0), a node at (-3, 0, 0) gives 1 and counts, one at (3, 0, 0) gives -1
  // and doesn't.
  constexpr float InLine = 0.25f;
  const Vector3 direction = (end - start).Normalized();
  return FindClosest(_nodes, start, [&](const WayNode& node) {
    return Dot((start - node.position).Normalized(), direction) >= InLine;
  });
}

std::vector<Vector3> WayPointsGraph::CalculatePath(Vector3 startPoint, Vector3 endPoint) const {
  const Vector2 direction = (To2D(endPoint) - To2D(startPoint)).Normalized();
  const int from = FindNode(To2D(startPoint), direction);
  // Seen from the end, looking back to the start. From (0, 0) to (10, 0) with nodes at (-1, 0),
  // (2, 0) and (8, 0), the way begins at (2, 0), as (-1, 0) lies behind, and leaves the graph at
  // (8, 0).
  const int to = FindNode(To2D(endPoint), -direction);
  if (from == None || to == None || from == to) return {endPoint};
  std::vector<Vector3> path = FindPath(from, to);
  path.push_back(endPoint);
  // A single point is the end just added: FindPath found nothing.
  if (path.size() == 1 || !IsWayReliable(path, startPoint, endPoint)) return {endPoint};
  return path;
}

// The nearest that doesn't lie in the other direction.
int WayPointsGraph::FindNode(Vector2 near, Vector2 towards) const {
  int found = None;
  float best = std::numeric_limits<float>::max();
  for (size_t i = 0; i < _nodes.size(); ++i) {
    const Vector2 way = To2D(_nodes[i].position) - near;
    // A node exactly to the side gives 0 and still counts. Of equally near ones the later wins.
    if (Dot(towards, way) < 0 || way.SqrMagnitude() > best) continue;
    best = way.SqrMagnitude();
    found = static_cast<int>(i);
  }
  return found;
}

// From the first node to the last. Empty when none leads there.
std::vector<Vector3> WayPointsGraph::FindPath(int from, int to) const {
  struct Node {
    float cost = std::numeric_limits<float>::max();
    int previous = None;
    bool isOpen = false;
  };
  std::vector<Node> nodes(_nodes.size());
  std::vector<int> open{from};
  nodes.at(from) = {0, None, true};
  while (!open.empty()) {
    const auto nearest = std::ranges::min_element(open, {}, [&](int i) { return nodes[i].cost; });
    const int current = *nearest;
    // The iterator is invalid after this, which is why the node was copied out first.
    open.erase(nearest);
    nodes[current].isOpen = false;
    // With no negative weights, nothing still open can make the way to the cheapest node any
    // cheaper.
    if (current == to) break;
    for (const auto& [id, weight] : _nodes[current].connections) {
      // A connection to an id outside the list throws here.
      Node& next = nodes.at(id);
      const float cost = nodes[current].cost + weight;
      // Of equal ways the later one. Not back along one that costs nothing: that never ends.
      if (cost > next.cost || (cost == next.cost && cost <= nodes[current].cost)) continue;
      // A node that is already open only gets its new cost and predecessor; a second entry would
      // have it looked at twice.
      if (!next.isOpen) open.push_back(id);
      next = {cost, current, true};
    }
  }
  std::vector<Vector3> path;
  // The target has no predecessor if it was never reached. The first node has none either, which
  // ends the walk back below; CalculatePath makes sure that the two differ.
  if (nodes.at(to).previous == None) return path;
  for (int i = to; i != None; i = nodes[i].previous) path.push_back(_nodes[i].position);
  std::ranges::reverse(path);
  return path;
}

void WayGraphInitializeSystem::Initialize() {
  const auto& location = _locationViewHolder.Value();
  // Without a location the graph keeps what it has.
  if (!location) return;
  for (const WayGraphView* view : location->All<WayGraphView>()) {
    // Configure replaces the nodes instead of adding to them, because connections count places
    // within their own list.
    _wayPointsGraph.Configure(view->nodes);
  }
}

BOUND_AS(WayPointsGraph, IWayPointsGraph)
BOUND_AS(WayGraphInitializeSystem, ecs::ISystem)

}  // namespace world
