#include "game/offline/road/StopPlan.h"

namespace game::offline {

StopPlan::StopPlan(const std::string& name)
    : plan(Plan::Load("Plans/Road/" + name,
                      {.signs = fmt::format("{}{}{}{}^@$>DGZw123456789", kGround, kTall, kLow, kBoxes)})) {
  if (const PlanLine* at = plan.Find("at")) corner = {at->Float(0), 0, at->Float(1)};
}

std::vector<Int2> StopPlan::CellsOf(std::string_view signs) const {
  std::vector<Int2> cells;
  Area().EachCell([&](Int2 cell, char sign) {
    if (IsOneOf(sign, signs)) cells.push_back(cell);
  });
  return cells;
}

Vec3 StopPlan::PlaceOf(char sign) const {
  const std::vector<Int2> cells = CellsOf({&sign, 1});
  if (cells.empty()) Area().Fail({}, fmt::format("the sign {} is missing", sign));
  Vec3 sum;
  for (const Int2 cell : cells) sum = sum + Place(cell);
  return sum / float(cells.size());
}

// Each row's runs; one that lies exactly under an earlier rectangle makes that longer.
std::vector<Rect> StopPlan::Cover(FunctionRef<bool(char)> chosen) const {
  std::vector<Rect> cover;
  for (int row = 0; row < Area().Depth(); ++row) {
    for (int column = 0; column < Area().Width(); ++column) {
      const int first = column;
      while (column < Area().Width() && chosen(Area().At({column, row}))) ++column;
      if (column == first) continue;
      const Vec3 start = Place(Int2{first, row});
      const Rect run{start.x - 0.5f, start.z - 0.5f, float(column - first), 1};
      const auto above = std::find_if(cover.begin(), cover.end(), [&](const Rect& each) {
        return each.x == run.x && each.width == run.width && each.y == run.y + 1;
      });
      if (above == cover.end())
        cover.push_back(run);
      else
        *above = {run.x, run.y, run.width, above->height + 1};
    }
  }
  return cover;
}

}  // namespace game::offline
