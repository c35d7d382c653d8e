#include "game/offline/road/StopPlan.h"

namespace game::offline {

StopPlan::StopPlan(const std::string& name)
    : plan(Plan::Load("Plans/Road/" + name,
                      {.signs = fmt::format("{}{}{}{}^@$>DGZw123456789", kGround, kTall, kLow, kBoxes)})) {
  if (const PlanLine* at = plan.Find("at")) corner = {at->Float(0), 0, at->Float(1)};
  for (const PlanLine& put : plan.All("put"))
    for (size_t word = 1; word < put.words.size(); ++word) FindAskew(put, word);
}

void StopPlan::FindAskew(const PlanLine& put, size_t word) {
  constexpr float kRim = 0.2f;  // added to the distance between the middles of the outermost cells
  const std::vector<float> numbers = put.Numbers(word);
  if (numbers.size() < 3) return;
  const Vec3 middle = Place(put.Point(word));
  const Quat turn = Quat::Euler({0, numbers[2], 0});
  const std::vector<Int2> cells = ThingAt({RoundToInt(numbers[0]), RoundToInt(numbers[1])});
  if (cells.empty()) return;
  Bounds onPlan{Place(cells[0]), Place(cells[0])}, own;
  for (const Int2 cell : cells) {
    onPlan.Include(Place(cell));
    own.Include(turn.Inverse() * (Place(cell) - middle));
  }
  const Vec3 across = onPlan.max - onPlan.min + Vec3{1, 0, 1};
  const bool isStraight = RoundToInt(across.x * across.z) == int(cells.size());
  const bool isAlone = (own.max + own.min).Length() < 0.1f;
  if (isStraight || !isAlone) return;
  askew.push_back({middle, turn, own.max - own.min + Vec3{kRim, 0, kRim}});
  underAskew_.insert(underAskew_.end(), cells.begin(), cells.end());
}

// ThingAt returns all cells of the thing that covers `cell`.
std::vector<Int2> StopPlan::ThingAt(Int2 cell) const {
  const auto isPut = [this](Int2 place) { return Area().At(place) == '#'; };
  std::vector<Int2> cells;
  if (isPut(cell)) cells.push_back(cell);
  for (size_t i = 0; i < cells.size(); ++i) {
    const Int2 here = cells[i];
    for (const Int2 side : {Int2{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
      if (isPut(here + side) && std::ranges::count(cells, here + side) == 0) cells.push_back(here + side);
  }
  return cells;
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

// Cover makes a rectangle of each run of cells in a row. A run right below an equally wide rectangle makes that one
// longer.
std::vector<Rect> StopPlan::Cover(FunctionRef<bool(char)> chosen) const {
  std::vector<Rect> cover;
  for (int row = 0; row < Area().Depth(); ++row) {
    for (int column = 0; column < Area().Width(); ++column) {
      const int first = column;
      while (column < Area().Width() && chosen(Underfoot({column, row}))) ++column;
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
