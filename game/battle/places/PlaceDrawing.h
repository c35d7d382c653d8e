// PlaceDrawing is a battle's plan with its legend, laid into the world: the middle of every cell is on whole metres.
#pragma once

#include "game/battle/places/Legend.h"

namespace game {

struct PlaceArea : PlanArea {
  int number = 0;  // the number of a room or an island; 0 for the open ground
  std::string name{};
  Int2 corner{};  // the world's x and z of the bottom left cell

  bool IsRoom() const { return heading.key == "room"; }
  bool IsIsland() const { return heading.key == "island"; }
  Int2 SpotOf(Int2 cell) const { return corner + Int2{cell.x, Depth() - 1 - cell.y}; }
  Int2 CellOf(Int2 spot) const { return {spot.x - corner.x, Depth() - 1 - (spot.y - corner.y)}; }
  Vec3 InWorld(Vec2 point) const { return {corner.x + point.x, 0, corner.y + Depth() - 1 - point.y}; }
};

// PlacePiece is one thing, mark or piece of scenery, with all the cells that it takes.
struct PlacePiece {
  const PlaceArea* area = nullptr;
  char sign = 0;
  Int2 cell{};  // the top left cell
  Int2 size{};
  bool turned = false;  // turned by a quarter, to fit

  Int2 Spot() const { return area->SpotOf(cell); }
  Vec3 Middle() const { return area->InWorld({cell.x + (size.x - 1) / 2.0f, cell.y + (size.y - 1) / 2.0f}); }
};

class PlaceDrawing {
 public:
  explicit PlaceDrawing(Plan drawn);
  PlaceDrawing(const PlaceDrawing&) = delete;

  const Plan plan;
  const Legend legend;
  std::vector<PlaceArea> areas;    // at least one
  std::vector<PlacePiece> pieces;  // in reading order
  Int2 low, high;                  // the corners of all areas together

  // At returns the sign at the world's x and z. Between the areas it is a space.
  char At(Int2 spot) const;
  bool IsFree(Int2 spot) const { return legend[At(spot)].IsFree(); }

  Vec3 Point(const PlanLine& line, size_t index) const { return areas[0].InWorld(line.Point(index)); }
  std::vector<PlacePiece> Marks(std::string_view meaning) const;

 private:
  void AddPieces(const PlaceArea& area);
};

}  // namespace game
