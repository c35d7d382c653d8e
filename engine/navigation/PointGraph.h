// PointGraph finds ways between the children of one object: children that lie within `maxDistance` of each other are
// linked. It suits small hand-made maps, also on a canvas.
#pragma once

#include <vector>

#include "engine/scene/Object.h"

namespace engine {

struct PointPath {
  std::vector<Ref<Object>> nodes{};  // from the one nearest to the start to the one nearest to the goal
  bool error = false;                // there is no way
  FIELDS(PointPath, nodes, error)
};

class PointGraph : public Component {
 public:
  float maxDistance = 0;  // in this object's own units
  FIELDS(PointGraph, maxDistance)

  // Call Scan after the children or `maxDistance` have changed.
  void Scan();

  // FindPath returns the shortest way between two points of the world.
  PointPath FindPath(Vec3 from, Vec3 to) const;

 private:
  struct Node {
    Ref<Object> object{};
    Vec3 position{};
    std::vector<size_t> links{};
  };

  size_t Nearest(Vec3 worldPoint) const;

  std::vector<Node> nodes_;
};

}  // namespace engine
