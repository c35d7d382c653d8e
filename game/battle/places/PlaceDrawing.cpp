/*
 * Lays the areas of a plan into the world and gathers their signs into pieces. The constructor
 * locates all areas first and only then adds pieces, because each piece keeps a pointer into
 * `areas`, which must not grow or be reordered afterwards. A plan's rows run southwards while the
 * world's z grows northwards, so positions go through SpotOf and CellOf.
 */
#include "game/battle/places/PlaceDrawing.h"

namespace game {
namespace {

// Located reads the heading of an area: "area main at X Z" or "room N at X Z NAME".
PlaceArea Located(const PlanArea& area) {
  const PlanLine& line = area.heading;
  // In "room 3 at 10 20 Store", word 0 is the number, words 2 and 3 are the corner and the rest is
  // the name. For "area main" word 0 is no number, so it gets 0.
  return {area, line.key == "area" ? 0 : line.Int(0), line.Rest(4), {line.Int(2), line.Int(3)}};
}

// Cut wipes the piece out of `left`, if all of the piece is there.
bool Cut(PlanArea& left, const PlacePiece& piece) {
  // All cells are tested before any is wiped, so that a failed try leaves `left` whole for the
  // turned one.
  for (int row = 0; row < piece.size.y; ++row) {
    for (int column = 0; column < piece.size.x; ++column)
      if (left.At(piece.cell + Int2{column, row}) != piece.sign) return false;
  }
  for (int row = 0; row < piece.size.y; ++row)
    left.rows[piece.cell.y + row].replace(piece.cell.x, piece.size.x, piece.size.x, ' ');
  return true;
}

}  // namespace

PlaceDrawing::PlaceDrawing(Plan drawn) : plan(std::move(drawn)), legend(plan.Get("set")) {
  if (plan.areas.empty()) throw PlanError(plan.file + ": there is no area");
  std::ranges::transform(plan.areas, std::back_inserter(areas), Located);
  low = high = areas[0].corner;
  for (const PlaceArea& area : areas) {
    // Row 0 is the northernmost, so this is the top right cell: 10 by 5 cells with the corner {2,
    // 3} reach {11, 7}.
    const Int2 top = area.SpotOf({area.Width() - 1, 0});
    low = {std::min(low.x, area.corner.x), std::min(low.y, area.corner.y)};
    high = {std::max(high.x, top.x), std::max(high.y, top.y)};
    AddPieces(area);
  }
}

void PlaceDrawing::AddPieces(const PlaceArea& area) {
  // The pieces are cut from a copy, so the area keeps its signs for At. Wiped cells are spaces,
  // which keeps a large piece from being counted again at its other cells.
  PlanArea left = area;
  left.EachCell([&](Int2 cell, char sign) {
    using enum PlanSign::Role;
    const PlanSign& meaning = legend[sign];
    if (sign == ' ' || meaning.role == Floor || meaning.role == Wall) return;
    if (meaning.role == Nothing) area.Fail(cell, "is not in this set");
    PlacePiece piece{&area, sign, cell, meaning.size};
    if (!Cut(left, piece)) {
      // The second try swaps the sides: a sign of 2 by 1 may also be drawn as 1 by 2.
      piece = {&area, sign, cell, {meaning.size.y, meaning.size.x}, true};
      if (!Cut(left, piece)) area.Fail(cell, fmt::format("needs {} by {} cells", meaning.size.x, meaning.size.y));
    }
    pieces.push_back(piece);
  });
}

char PlaceDrawing::At(Int2 spot) const {
  // Where areas overlap, the first one in the plan with a sign there wins.
  for (const PlaceArea& area : areas)
    if (const char sign = area.At(area.CellOf(spot)); sign != ' ') return sign;
  return ' ';
}

std::vector<PlacePiece> PlaceDrawing::Marks(std::string_view meaning) const {
  // The marks are copies in reading order, but still point to this drawing's areas and must not
  // outlive it.
  std::vector<PlacePiece> marks = pieces;
  std::erase_if(marks, [&](const PlacePiece& piece) {
    return legend[piece.sign].role != PlanSign::Role::Mark || legend[piece.sign].how != meaning;
  });
  return marks;
}

}  // namespace game
