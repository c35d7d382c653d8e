// The matrix of a grid, from the layout fields of its file.
#include "game/maps/grid/GraphTransform.h"

namespace game {
namespace {

constexpr float kMostCellsDeep = 1024;

// WholeCells rounds down, unless the length falls short of a whole cell only by a rounding error.
float WholeCells(float length, float cellSize) {
  const float cells = std::max(length, cellSize) / cellSize;
  const float ceiling = std::ceil(cells);
  return ceiling - cells < 1e-6f * ceiling ? ceiling : std::floor(cells);
}

Mat4 Skew(float angle) {
  if (angle == 0) return {};  // exactly the identity, which the two turns would not give
  return Mat4::Trs({}, Quat::Euler({0, -45, 0}), {std::cos(angle * kDegToRad), 1, 1}) *
         Mat4::Trs({}, Quat::Euler({0, 45, 0}), Vec3::One());
}

}  // namespace

GraphTransform::GraphTransform(const GridGraphData& graph) {
  const Vec2 size{std::abs(graph.unclampedSize.x), std::abs(graph.unclampedSize.y)};
  const float cell = std::max(graph.nodeSize, size.y / kMostCellsDeep);
  const Vec3 extent = Vec3{WholeCells(size.x, cell), 0, WholeCells(size.y, cell)} * cell;
  const Quat rotation = Quat::Euler(graph.rotation);
  const Mat4 skew = Skew(graph.isometricAngle);
  const Vec3 origin = (Mat4::Trs(graph.center, rotation, {graph.aspectRatio, 1, 1}) * skew).TransformPoint(-extent / 2);

  matrix_ = Mat4::Trs(origin, rotation, {cell * graph.aspectRatio, 1, cell}) * skew;
  inverse_ = matrix_.Inverse();
  const auto keeps = [this](int axis) { return (matrix_.Column(axis) - Mat4().Column(axis)).SqrLength() < 1e-10f; };
  onlyTranslation_ = keeps(0) && keeps(1) && keeps(2);
  translation_ = Int3::FromMetres(origin);
}

Vec3 GraphTransform::ToWorld(Vec3 point) const {
  return onlyTranslation_ ? point + matrix_.Column(3) : matrix_.TransformPoint(point);
}

Vec3 GraphTransform::ToGraph(Vec3 point) const {
  return onlyTranslation_ ? point - matrix_.Column(3) : inverse_.TransformPoint(point);
}

Int3 GraphTransform::ToWorld(Int3 point) const {
  return onlyTranslation_ ? point + translation_ : Int3::FromMetres(matrix_.TransformPoint(point.ToMetres()));
}

Int3 GraphTransform::ToGraph(Int3 point) const {
  return onlyTranslation_ ? point - translation_ : Int3::FromMetres(inverse_.TransformPoint(point.ToMetres()));
}

}  // namespace game
