// GraphTransform says where a grid lies in the world. In graph space a cell is one unit wide, and cell (x, z) spans x
// to x + 1.
#pragma once

#include "game/maps/grid/Int3.h"
#include "game/maps/grid/MapFile.h"

namespace game {

class GraphTransform {
 public:
  explicit GraphTransform(const GridGraphData& graph);

  Vec3 ToWorld(Vec3 point) const;
  Vec3 ToGraph(Vec3 point) const;
  Int3 ToWorld(Int3 point) const;
  Int3 ToGraph(Int3 point) const;

 private:
  Mat4 matrix_;
  Mat4 inverse_;
  bool onlyTranslation_ = false;  // then whole millimetres stay exact
  Int3 translation_;
};

}  // namespace game
