/*
 * Measures and places equal cells. Both tasks get the lines from CellsPerLine and the space they
 * fill from Extent, which count as if by rows and swap the coordinates for columns.
 */
#include "engine/ui/layout/GridLayout.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

float GridLayout::Measure(Axis axis, float width) {
  const int items = static_cast<int>(Items().size());
  // Without a count, rows ask for the width of all items side by side, and wrap later in the width
  // they get.
  const bool oneRow = count <= 0 && !byColumns && axis == kAcross;
  const int perLine = oneRow ? std::max(items, 1) : CellsPerLine({width, Box().Size().y});
  return On(Extent(items, perLine) + padding.Total(), axis);
}

void GridLayout::Arrange(Vec2 size) {
  const std::vector<Rectangle*> items = Items();
  const int total = static_cast<int>(items.size());
  const int perLine = CellsPerLine(size);
  const float spare = size.x - padding.Total().x - Extent(total, perLine).x;
  const Vec2 first = padding.Corner() + Vec2{spare * RoomBefore(align), 0};
  for (int i = 0; i < total; ++i) {
    Vec2 cell{static_cast<float>(i % perLine), static_cast<float>(i / perLine)};
    if (byColumns) std::swap(cell.x, cell.y);
    items[i]->PutAt(first + cell * (cellSize + spacing), cellSize);
  }
}

int GridLayout::CellsPerLine(Vec2 size) const {
  if (count > 0) return count;
  const Axis axis = byColumns ? kUp : kAcross;
  const float pitch = std::max(On(cellSize + spacing, axis), 1.f);
  // One spacing is added because the last cell has none after it: 3 cells of 96 with gaps of 4
  // take 296, and 300 / 100 gives 3. The 0.01 absorbs rounding errors.
  return std::max(1, static_cast<int>((On(size - padding.Total() + spacing, axis) + 0.01f) / pitch));
}

Vec2 GridLayout::Extent(int items, int perLine) const {
  if (items == 0) return {};
  Vec2 cells{static_cast<float>(std::min(items, perLine)), static_cast<float>((items + perLine - 1) / perLine)};
  if (byColumns) std::swap(cells.x, cells.y);
  return cells * (cellSize + spacing) - spacing;
}

TYPES(GridLayout);

}  // namespace engine::ui
