/*
 * Turns a drawn place into flat grounds and a list of models with their positions and turns. The
 * constructor lays the grounds, then a SceneryMaker goes through the cells, the pieces, the "put"
 * lines and the belt outside, and each of these adds to the same list through Add. Choices of
 * model, turn and strewing take no state from earlier calls: they ask ChanceAt with the spot and a
 * question. The order of the steps therefore affects the order of the list, but not what a spot
 * gets.
 */
#include "game/battle/places/PlaceScenery.h"

namespace game {
namespace {

// Strewing outside begins 3 cells from the edge and ends 16 cells from it. The larger of the two
// axis distances counts, so the belt has square corners.
constexpr int kNearestBeyond = 3, kFarthestBeyond = 16;
constexpr int kLandReach = 30, kRoomReach = 14;  // how far a ground goes on beyond its area
// Tiles lie at height 0, the land at -0.02 and the black under a room at half of that, so that
// without a sea no two flat surfaces share a height and flicker.
constexpr float kUnderFloors = -0.02f;

enum Question { kWhichModel, kWhichTurn, kWhetherStrewn };

class SceneryMaker {
 public:
  SceneryMaker(const PlaceDrawing& drawing, std::vector<PlaceScenery::Piece>& pieces)
      : drawing_(drawing), legend_(drawing.legend), pieces_(pieces) {}

  // A cell can give up to three pieces: the floor, the wall on it, and something strewn. The
  // strewing looks at the sign itself, not at the floor found under it.
  void AddCell(const PlaceArea& area, Int2 cell, char sign) {
    const Int2 spot = area.SpotOf(cell);
    const char floor = FloorUnder(area, cell);
    const bool hidesDash = floor == '-' && sign != '-';  // a dash would look out from under the thing
    if (floor) AddTile(area, cell, hidesDash ? '_' : floor, "", true);
    // With a sea level, '~' gets no tile, because the ground itself then lies at that level.
    if (legend_[sign].role == PlanSign::Role::Wall && !(sign == '~' && legend_.seaLevel))
      AddTile(area, cell, sign, sign == '#' && HidesGround(area, cell) ? "-low" : "", sign == '~');
    // The strewing of a set comes last in the list, and replaces the common one.
    for (auto strewing = legend_.strewn.rbegin(); strewing != legend_.strewn.rend(); ++strewing)
      if (strewing->floors.find(sign) != std::string::npos) return Strew(*strewing, spot, HeightOn(sign));
  }

  void AddPiece(const PlacePiece& piece) {
    const PlanSign& sign = legend_[piece.sign];
    if (sign.role != PlanSign::Role::Scenery) return;
    const std::string& model = Pick(sign.models, piece.Spot());
    // The model name "sign" is a placeholder: the first word of the plan's "sign" line takes its
    // place.
    Add(model == "sign" ? drawing_.plan.Get("sign").Word(0) : model, piece.Middle(),
        TurnOf(sign.how, piece.Spot()) + (piece.turned ? 90 : 0));
  }

  void AddPut(const PlanLine& line) {
    Vec3 at = drawing_.Point(line, 1);
    // The height comes from the cell nearest to the point, so a model put on '~' stands at sea
    // level.
    at.y = HeightOn(drawing_.At({RoundToInt(at.x), RoundToInt(at.z)}));
    Add(line.Word(0), at, line.Float(2));
  }

  void AddBeyond(Int2 low, Int2 high) {
    for (int x = low.x - kFarthestBeyond; x <= high.x + kFarthestBeyond; ++x) {
      for (int z = low.y - kFarthestBeyond; z <= high.y + kFarthestBeyond; ++z)
        if (std::max({low.x - x, x - high.x, low.y - z, z - high.y}) >= kNearestBeyond)
          Strew(legend_.beyond, {x, z}, HeightOn(' '));
    }
  }

 private:
  // The list must not be empty, because its size divides the chance. The result refers into the
  // list.
  static const std::string& Pick(const std::vector<std::string>& models, Int2 spot) {
    return models[ChanceAt(spot, kWhichModel) % models.size()];
  }

  // The step divides the full circle into equal choices. For "tile", a chance of 7 gives 7 % 4 = 3
  // steps, so 270 degrees. An unknown word has a step of 360, which leaves one choice: 0.
  static float TurnOf(const std::string& how, Int2 spot) {
    const int step = how == "soft" ? 1 : how == "tile" ? 90 : how == "either" ? 180 : 360;
    return float(ChanceAt(spot, kWhichTurn) % (360 / step) * step);
  }

  float HeightOn(char sign) const { return sign == '~' || sign == ' ' ? legend_.seaLevel.value_or(0) : 0; }

  // FloorUnder returns the nearest floor in the row, left first, then in the column; 0 for none.
  char FloorUnder(const PlaceArea& area, Int2 cell) const {
    const char sign = area.At(cell);
    if (legend_[sign].role == PlanSign::Role::Floor) return sign;
    // Blank and '~' cells have no floor, and neither has '#' unless there is a sea level.
    if (sign == ' ' || sign == '~' || (sign == '#' && !legend_.seaLevel)) return 0;
    if (const char floor = legend_[sign].size == Int2{1, 1} ? FloorAround(area, cell) : 0) return floor;
    for (const Int2 axis : {Int2{1, 0}, {0, 1}}) {
      const auto [before, toBefore] = FloorAlong(area, cell, Int2{} - axis);
      const auto [after, toAfter] = FloorAlong(area, cell, axis);
      // A side without a floor reports INT32_MAX, so the other side wins. With floors 3 cells
      // before and 2 after, the one after is taken; at equal distances it is the one before.
      if (before || after) return toBefore <= toAfter ? before : after;
    }
    return 0;
  }

  // FloorAround returns the floor that most of the four cells around have. Without it, a single square of one floor
  // would stick out into another. It returns 0 if two floors are equally frequent.
  char FloorAround(const PlaceArea& area, Int2 cell) const {
    std::string floors;
    for (const Int2 side : {Int2{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
      const char sign = area.At(cell + side);
      // A dash counts as '_', so a dashed floor and the plain floor beside it vote together.
      if (legend_[sign].role == PlanSign::Role::Floor) floors += sign == '-' ? '_' : sign;
    }
    const auto times = [&](char floor) { return std::ranges::count(floors, floor); };
    // A floor wins only if each other floor occurs less often: two of one and one each of two
    // others give the first, but two against two give 0.
    const auto isMost = [&](char floor) {
      return std::ranges::all_of(floors, [&](char other) { return other == floor || times(other) < times(floor); });
    };
    const auto most = std::ranges::find_if(floors, isMost);
    return most != floors.end() ? *most : 0;
  }

  // A '#' looks through its own kind, while another sign stops there and so takes no floor from
  // behind a wall. Nothing else limits the walk, so each row and column must come to one of the
  // signs tested here.
  std::pair<char, int> FloorAlong(const PlaceArea& area, Int2 cell, Int2 step) const {
    const char own = area.At(cell);
    for (int distance = 1;; ++distance) {
      const char sign = area.At(cell = cell + step);
      if (legend_[sign].role == PlanSign::Role::Floor) return {sign, distance};
      if (sign == ' ' || sign == '~' || (sign == '#' && own != '#')) return {0, INT32_MAX};
    }
  }

  // Looks at the two rows before the wall, which lie at greater z, and one column to each side. A
  // single free cell there is enough to ask for the low wall.
  bool HidesGround(const PlaceArea& area, Int2 cell) const {
    for (int column = -1; column <= 1; ++column) {
      for (int row = -2; row < 0; ++row)
        if (legend_[area.At(cell + Int2{column, row})].IsFree()) return true;
    }
    return false;
  }

  // ToNext returns the distance to the next cell with this sign. A dash of a dashed line may be one cell long, and the
  // next dash some cells away.
  static int ToNext(char sign, const PlaceArea& area, Int2 cell, Int2 step) {
    constexpr int kFarthest = 4;
    for (int distance = 1; distance <= kFarthest; ++distance)
      for (const int way : {distance, -distance})
        if (area.At(cell + Int2{step.x * way, step.y * way}) == sign) return distance;
    // One more than the farthest distance means none found, so two directions without a match are
    // equal.
    return kFarthest + 1;
  }

  void AddTile(const PlaceArea& area, Int2 cell, char sign, std::string_view variant, bool isFloor) {
    const PlanSign& meaning = legend_[sign];
    if (meaning.models[0] == "none") return;
    const Int2 spot = area.SpotOf(cell);
    // A run turns by 90 degrees only if its next cell is nearer along the column than along the
    // row. In a tie TurnOf gets "run", which it does not know, and returns 0.
    const float turn = meaning.how == "run" && ToNext(sign, area, cell, {0, 1}) < ToNext(sign, area, cell, {1, 0})
                           ? 90
                           : TurnOf(meaning.how, spot);
    Add(meaning.models[0] + std::string(variant), {float(spot.x), 0, float(spot.y)}, turn, isFloor);
  }

  void Strew(const Legend::Strewing& strewing, Int2 spot, float height) {
    // A value of 0 or less switches the strewing off, and also keeps the remainder from dividing
    // by zero.
    if (strewing.oneIn <= 0 || ChanceAt(spot, kWhetherStrewn) % strewing.oneIn != 0) return;
    const std::string& model = Pick(strewing.models, spot);
    Add(model, {float(spot.x), height, float(spot.y)}, TurnOf("soft", spot), model.starts_with("floors/"));
  }

  void Add(const std::string& model, Vec3 at, float turn, bool isFloor = false) {
    const bool ofTheYard = model.starts_with("pieces/") || model.starts_with("figures/");
    pieces_.push_back({ofTheYard ? model : "battles/" + model, at, turn, isFloor});
  }

  // The maker borrows all three, so it must not outlive the drawing or the list.
  const PlaceDrawing& drawing_;
  const Legend& legend_;
  std::vector<PlaceScenery::Piece>& pieces_;
};

// Both corner cells belong to the ground, hence the 1. From 0 to 9 with a reach of 30, the middle
// is 4.5 and the length 70.
PlaceScenery::Ground GroundUnder(Int2 low, Int2 high, int reach, std::string colour, float height) {
  return {std::move(colour),
          {(low.x + high.x) / 2.0f, height, (low.y + high.y) / 2.0f},
          {float(high.x - low.x + 1 + 2 * reach), float(high.y - low.y + 1 + 2 * reach)}};
}

// Row 0 is the one with the greatest z, so its last cell is the high corner.
Int2 TopOf(const PlaceArea& area) {
  return area.SpotOf({area.Width() - 1, 0});
}

}  // namespace

PlaceScenery::PlaceScenery(const PlaceDrawing& drawing) : hour(drawing.plan.Get("hour").Float(0)) {
  const PlaceArea& first = drawing.areas[0];
  // Unless the first area is an island, it alone sets the land and the belt outside, and later
  // areas do not stretch them.
  const Int2 low = first.IsIsland() ? drawing.low : first.corner, high = first.IsIsland() ? drawing.high : TopOf(first);
  const Legend& legend = drawing.legend;
  grounds.push_back(GroundUnder(low, high, kLandReach, legend.groundColour, legend.seaLevel.value_or(kUnderFloors)));

  SceneryMaker maker(drawing, pieces);
  for (const PlaceArea& area : drawing.areas) {
    if (area.IsRoom())
      grounds.push_back(GroundUnder(area.corner, TopOf(area), kRoomReach, "#000000", kUnderFloors / 2));
    area.EachCell([&](Int2 cell, char sign) { maker.AddCell(area, cell, sign); });
  }
  for (const PlacePiece& piece : drawing.pieces) maker.AddPiece(piece);
  for (const PlanLine& put : drawing.plan.All("put")) maker.AddPut(put);
  maker.AddBeyond(low, high);
}

}  // namespace game
