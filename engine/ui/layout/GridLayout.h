// GridLayout puts children into equal cells, from the top left: row by row, or column by column.
#pragma once
#include "engine/ui/layout/Layout.h"

namespace engine::ui {

class GridLayout final : public Layout {
 public:
  Vec2 cellSize{96, 96};
  Vec2 spacing{};
  int count = 0;           // Cells in a row, or in a column if `byColumns`. 0: as many as fit.
  bool byColumns = false;  // For lists that scroll sideways.
  Align align = Align::Left;
  FIELDS(GridLayout, cellSize, spacing, count, byColumns, align)

  float Measure(Axis axis, float width) override;
  void Arrange(Vec2 size) override;

 private:
  int CellsPerLine(Vec2 size) const;
  Vec2 Extent(int items, int perLine) const;
};

}  // namespace engine::ui
