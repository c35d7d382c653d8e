#include "game/battle/vision/SightRays.h"

namespace game {
namespace {

constexpr float kJustBefore = 0.01f;

// SideOf says on which side of the vector `a` the vector `b` lies.
template <class V>
auto SideOf(V a, V b) {
  return a.y * b.x - a.x * b.y;
}

}  // namespace

SightRays::SightRays(int radius, Vec2 step) : step_(step) {
  const auto eachOffset = [radius](FunctionRef<void(Int2)> visit) {
    for (int row = -radius; row <= radius; ++row)
      for (int col = -radius; col <= radius; ++col)
        if (col || row) visit({col, row});
  };
  eachOffset([&](Int2 offset) {
    if (std::max(std::abs(offset.x), std::abs(offset.y)) == radius)
      rays_.push_back({offset, InMetres(offset).Normalized(), InMetres(offset).Length()});
  });
  eachOffset([&](Int2 offset) { AddCell(offset, InMetres(offset).Length() < float(radius) * step.x); });
  for (RayAndPosition& ray : rays_) std::ranges::stable_sort(ray._rayCrossGrids, {}, &RayCrossGrid::distance);
}

// AddCell lists the rays that cross a cell: those that pass between the ends of the diagonal across their way. In half
// cells this test is exact, and a ray that only touches a corner does not count.
void SightRays::AddCell(Int2 offset, bool inRadius) {
  const Int2 across = offset.x * offset.y < 0 ? Int2{1, 1} : Int2{1, -1};
  const Int2 first = offset + offset - across, second = offset + offset + across;
  const bool onAnAxis = offset.x == 0 || offset.y == 0;
  Cell cell{offset};
  for (size_t i = 0; i < rays_.size(); ++i) {
    RayAndPosition& ray = rays_[i];
    if (SideOf(ray.target, first) * SideOf(ray.target, second) >= 0) continue;
    const Vec2 from = InMetres(first) / 2, diagonal = InMetres(across);
    const float distance = SideOf(from, diagonal) / SideOf(ray.direction, diagonal);
    if (distance <= 0) continue;  // the cell lies behind the ray's start
    ray._rayCrossGrids.push_back(CrossingOf(ray, offset));
    if (!onAnAxis || SideOf(ray.target, offset) == 0) cell.witnesses.push_back({i, distance});
  }
  if (inRadius) cells_.push_back(std::move(cell));
}

SightRays::RayCrossGrid SightRays::CrossingOf(const RayAndPosition& ray, Int2 cell) const {
  const auto toTheNearSide = [](int offset, float step, float direction) {
    return offset == 0 ? 0 : (float(std::abs(offset)) - 0.5f) * step / std::abs(direction);
  };
  const float entry =
      std::max(toTheNearSide(cell.x, step_.x, ray.direction.x), toTheNearSide(cell.y, step_.y, ray.direction.y));
  const Vec2 before = ray.direction * (entry - kJustBefore);
  return {cell, {RoundToInt(before.x / step_.x), RoundToInt(before.y / step_.y)}, entry};
}

void SightRays::Look(FunctionRef<bool(Int2)> blocks, FunctionRef<void(Int2)> see) {
  for (RayAndPosition& ray : rays_) {
    const auto wall = std::ranges::find_if(ray._rayCrossGrids, blocks, &RayCrossGrid::cell);
    const bool free = wall == ray._rayCrossGrids.end();
    ray.distance = free ? ray._rayDist : wall->distance;
    ray.end = free ? ray.target : wall->before;
  }
  see({0, 0});
  for (const Cell& cell : cells_) {
    const auto shows = [&](Witness each) {
      return each.distance < rays_[each.ray].distance || rays_[each.ray].end == cell.offset;
    };
    if (std::ranges::any_of(cell.witnesses, shows)) see(cell.offset);
  }
}

}  // namespace game
