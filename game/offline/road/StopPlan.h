// StopPlan is the plan of a place on the road, and what the plan's signs mean for walking.
// content/Plans/Road/legend.txt lists them.
#pragma once

#include "engine/core/Math.h"
#include "game/Common.h"
#include "game/maps/plans/Plan.h"

namespace game::offline {

struct StopPlan {
  static constexpr std::string_view kGround = ".,:=-_\"+", kWoods = "TY*", kFences = "|%!r";
  static constexpr std::string_view kTall = "TYM#", kLow = "*o~|%!r";  // a thrown brick flies over the low ones
  static constexpr std::string_view kLootBoxes = "sfmtl", kPrizes = "pkvc", kBoxes = "sfmtlbpkvc";

  // Askew is a car that stands askew. Its cells are only a rough outline: as walls they would form a stair, in which a
  // running hero is caught.
  struct Askew {
    Vec3 middle;
    Quat turn;
    Vec3 size;
  };

  Plan plan;
  Vec3 corner;  // middle of the bottom left cell
  std::vector<Askew> askew;

  explicit StopPlan(const std::string& name);

  static bool IsOneOf(char sign, std::string_view signs) { return signs.find(sign) != signs.npos; }
  static bool IsBlocked(char sign) { return sign == ' ' || IsOneOf(sign, kTall) || IsOneOf(sign, kLow); }

  const PlanArea& Area() const { return plan.areas.front(); }
  // Place returns the middle of a cell: x is its column, and z counts the rows from the bottom, both from `corner`.
  Vec3 Place(Vec2 point) const { return corner + Vec3{point.x, 0, float(Area().Depth() - 1) - point.y}; }
  Vec3 Place(Int2 cell) const { return Place(Vec2{float(cell.x), float(cell.y)}); }
  // Underfoot returns the cell's sign as far as walking is concerned. Around a thing that stands askew the corners of
  // the cells are free.
  char Underfoot(Int2 cell) const { return std::ranges::count(underAskew_, cell) > 0 ? kGround[0] : Area().At(cell); }
  std::vector<Int2> CellsOf(std::string_view signs) const;
  Vec3 PlaceOf(char sign) const;  // middle of all cells with the sign; at least one must have it
  // Cover returns a few rectangles, in x and z, that cover the chosen cells and no others. `chosen` gets the signs of
  // Underfoot.
  std::vector<Rect> Cover(FunctionRef<bool(char)> chosen) const;

 private:
  void FindAskew(const PlanLine& put, size_t word);
  std::vector<Int2> ThingAt(Int2 cell) const;

  std::vector<Int2> underAskew_;
};

}  // namespace game::offline
