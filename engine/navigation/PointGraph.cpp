/*
 * Scan takes a snapshot of the children's local positions and links, and FindPath searches that
 * snapshot, so without a scan every search ends in an error. Links and search tables hold indices
 * into the same node list. World points are brought into local space first, so that all distances
 * share the units of the link limit.
 */
#include "engine/navigation/PointGraph.h"

#include <queue>

#include "engine/scene/TypeTable.h"

namespace engine {

void PointGraph::Scan() {
  nodes_.clear();
  for (Object* child : Owner().Children()) nodes_.push_back({child, child->LocalPosition()});
  for (size_t a = 0; a < nodes_.size(); ++a) {
    for (size_t b = 0; b < a; ++b) {
      if (Distance(nodes_[a].position, nodes_[b].position) > maxDistance) continue;
      nodes_[a].links.push_back(b);
      nodes_[b].links.push_back(a);
    }
  }
}

// The list must not be empty, or the index returned would point past its end; FindPath checks that
// first.
size_t PointGraph::Nearest(Vec3 worldPoint) const {
  const Vec3 point = Owner().ToLocal(worldPoint);
  const auto nearer = [point](const Node& a, const Node& b) {
    return Distance(a.position, point) < Distance(b.position, point);
  };
  return size_t(std::min_element(nodes_.begin(), nodes_.end(), nearer) - nodes_.begin());
}

// FindPath is Dijkstra's search, outwards from the goal, so that each node learns the next one on its way there.
PointPath PointGraph::FindPath(Vec3 from, Vec3 to) const {
  if (nodes_.empty()) return {.error = true};
  const size_t start = Nearest(from), goal = Nearest(to);
  std::vector<float> toGoal(nodes_.size(), INFINITY);
  std::vector<size_t> next(nodes_.size());
  using Candidate = std::pair<float, size_t>;
  std::priority_queue<Candidate, std::vector<Candidate>, std::greater<>> open;
  // A node may be queued several times. Outdated entries do no harm, as they improve no neighbour.
  // With nodes at 0, 3 and 5 and links up to 3, a search from 0 to 5 gives the lengths 5, 2 and 0.
  for (open.push({toGoal[goal] = 0, goal}); !open.empty() && open.top().second != start;) {
    const size_t node = open.top().second;
    open.pop();
    for (const size_t neighbour : nodes_[node].links) {
      const float length = toGoal[node] + Distance(nodes_[node].position, nodes_[neighbour].position);
      if (length >= toGoal[neighbour]) continue;
      next[neighbour] = node;
      open.push({toGoal[neighbour] = length, neighbour});
    }
  }
  if (open.empty()) return {.error = true};

  PointPath path{{nodes_[start].object}};
  for (size_t node = start; node != goal;) path.nodes.push_back(nodes_[node = next[node]].object);
  return path;
}

TYPES(PointGraph);

}  // namespace engine
