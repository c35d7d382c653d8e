#include "game/offline/road/StopScenery.h"

namespace game::offline {
namespace {

constexpr int kDrawnBeyond = 14;  // metres
constexpr Int2 kSides[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

enum Question { kWhether, kWhich, kTurn, kSize, kAcross, kAlong, kShade };

float Between(float least, float most, Int2 cell, Question question) {
  return Lerp(least, most, float(ChanceAt(cell, question) % 1024) / 1023);
}

bool OneIn(int count, Int2 cell, Question question = kWhether) {
  return ChanceAt(cell, question) % count == 0;
}

// Shaded reads and returns "#RRGGBB".
std::string Shaded(const std::string& colour, float factor) {
  const auto channel = [&](int at) {
    return std::min(int(float(std::stoi(colour.substr(at, 2), nullptr, 16)) * factor), 255);
  };
  return fmt::format("#{:02X}{:02X}{:02X}", channel(1), channel(3), channel(5));
}

class StopPainter {
 public:
  StopPainter(const StopPlan& stop, Scenery& scenery) : stop_(stop), area_(stop.Area()), scenery_(scenery) {
    if (const PlanLine* track = stop.plan.Find("track")) track_ = track->Word(0);
  }

  void DrawLand() {
    const Vec3 middle = stop_.corner + Vec3{float(area_.Width()) / 2, -0.02f, float(area_.Depth()) / 2};
    scenery_.Add(Solid{.shape = SolidShape::plane, .at = middle, .size = {240, 1, 240}, .colour = land_});
  }

  void DrawCell(Int2 cell) {
    const char sign = SignAt(cell);
    if (StopPlan::IsOneOf(sign, StopPlan::kWoods)) return DrawWood(cell, sign);
    if (sign == '~') return DrawWater(cell);
    if (sign == 'M') return DrawMaize(cell);
    DrawGround(cell, StopPlan::IsOneOf(sign, StopPlan::kGround) ? sign : GroundUnder(cell));
    if (StopPlan::IsOneOf(sign, StopPlan::kFences)) DrawFence(cell, sign);
    if (sign == '^') Stand("road/cone", cell, 1, 1);
    if (sign == 'o') Stand("road/boulder", cell, 0.9f, 1.3f);
  }

  void DrawPut(const PlanLine& put) {
    const std::string& name = put.Word(0);
    for (size_t word = 1; word < put.words.size(); ++word) {
      const std::vector<float> numbers = put.Numbers(word);
      scenery_.Add(name.find('/') == name.npos ? "road/" + name : name, stop_.Place(put.Point(word)),
                   numbers.size() > 2 ? numbers[2] : 0);
    }
  }

  void DrawFrame(Rect around) {
    const auto line = [&](float x, float z, float width, float depth) {
      scenery_.Add(
          Solid{.shape = SolidShape::plane, .at = {x, 0.06f, z}, .size = {width, 1, depth}, .colour = "amber"});
    };
    for (const float z : {around.y, around.y + around.height}) line(around.x + around.width / 2, z, around.width, 0.1f);
    for (const float x : {around.x, around.x + around.width})
      line(x, around.y + around.height / 2, 0.1f, around.height);
  }

 private:
  // Beyond the plan the road, its rail and the river go on, and everything else is wood.
  char SignAt(Int2 cell) const {
    if (area_.Contains(cell)) return area_.At(cell);
    const Int2 edge{std::clamp(cell.x, 0, area_.Width() - 1), std::clamp(cell.y, 0, area_.Depth() - 1)};
    const char sign = area_.At(edge);
    if (sign == '~' || sign == 'Y') return sign;
    if (edge.y != cell.y) return OneIn(4, {cell.x / 6, cell.y / 6}) ? 'Y' : 'T';
    if (sign == 'r') return sign;
    if (sign != '!') return sign == '*' ? ',' : 'T';
    const bool hasDashes = area_.rows[cell.y].find('-') != std::string::npos;
    return hasDashes && (cell.x & 2) == 0 ? '-' : '=';
  }

  int SidesWith(Int2 cell, std::string_view signs) const {
    return int(std::count_if(std::begin(kSides), std::end(kSides),
                             [&](Int2 side) { return StopPlan::IsOneOf(SignAt(cell + side), signs); }));
  }

  bool IsAmong(Int2 cell, std::string_view signs) const { return SidesWith(cell, signs) == 4; }
  bool IsFree(Int2 cell) const { return !StopPlan::IsBlocked(SignAt(cell)); }

  // GroundUnder returns the nearest ground, left and right first. Under a thing nothing grows, and no dash of the road
  // is painted.
  char GroundUnder(Int2 cell) const {
    for (int distance = 1; distance < 6; ++distance) {
      for (const Int2 side : kSides) {
        const char sign = SignAt({cell.x + side.x * distance, cell.y + side.y * distance});
        if (StopPlan::IsOneOf(sign, StopPlan::kGround)) return sign == ',' ? '.' : sign == '-' ? '=' : sign;
      }
    }
    return '.';
  }

  void Square(Int2 cell, Vec2 size, float millimetres, std::string colour) {
    scenery_.Add(Solid{.shape = SolidShape::plane,
                       .at = stop_.Place(cell) + Vec3::Up() * (millimetres / 1000),
                       .size = {size.x, 1, size.y},
                       .colour = std::move(colour)});
  }

  // Between cells of the same kind the outline of a patch cannot be seen, and a square is cheaper.
  void Patch(Int2 cell, float width, float millimetres, std::string colour, bool amongItsLike = false) {
    if (amongItsLike) return Square(cell, {1, 1}, millimetres, std::move(colour));
    scenery_.Add(Solid{.shape = SolidShape::cone,
                       .at = stop_.Place(cell) + Vec3::Up() * (millimetres / 1000),
                       .turn = {0, Between(0, 360, cell, kTurn), 0},
                       .size = {width, 0.001f, width},
                       .sides = 7,
                       .colour = std::move(colour)});
  }

  void Stand(std::string_view model, Int2 cell, float least, float most, float off = 0) {
    const Vec3 shift{Between(-off, off, cell, kAcross), 0, Between(-off, off, cell, kAlong)};
    scenery_.Add(model, stop_.Place(cell) + shift, Between(0, 360, cell, kTurn), Between(least, most, cell, kSize));
  }

  void DrawGround(Int2 cell, char sign) {
    switch (sign) {
      case '.':
        if (!OneIn(20, cell)) return;
        return Patch(cell, Between(2.5f, 5.5f, cell, kSize), Between(0, 6, cell, kAlong),
                     Shaded(land_, OneIn(2, cell, kShade) ? 1.05f : 0.95f));
      case ',':
        return Stand(OneIn(3, cell, kWhich) ? "pieces/dead-grass" : "road/fern", cell, 0.6f, 1, 0.3f);
      case ':':
        Patch(cell, 1.9f, 18, track_, IsAmong(cell, ":"));
        if (OneIn(20, cell)) Patch(cell, 0.8f, 21, Shaded(track_, 0.93f));
        if (OneIn(40, cell, kWhich)) Stand("pieces/pebbles", cell, 0.7f, 1);
        return;
      case '_':
        Square(cell, {1, 1}, 40, "#9F9A8C");
        return Square(cell, {0.94f, 0.94f}, 46, Shaded("#BBB5A5", Between(0.96f, 1.04f, cell, kShade)));
      case '"':
        Square(cell, {1, 1}, 30, "#7D6650");
        scenery_.Add(
            Solid{.at = stop_.Place(cell) + Vec3::Up() * 0.06f, .size = {1, 0.12f, 0.5f}, .colour = "#8C735A"});
        if ((cell.x + cell.y) % 2 == 0) Stand("road/fern", cell, 0.4f, 0.55f);
        return;
      case '+':
        if (SidesWith(cell, "~") > 0) DrawWater(cell);
        return scenery_.Add("road/planks", stop_.Place(cell));
      default:
        return DrawRoad(cell, sign == '-');
    }
  }

  void DrawRoad(Int2 cell, bool withDash) {
    Square(cell, {1, 1}, 42, "asphalt");
    if (withDash) Square(cell, {1, 0.16f}, 52, "#D9D3C0");
    if (OneIn(25, cell) && IsAmong(cell, "=-")) Patch(cell, Between(0.8f, 1.6f, cell, kSize), 46, "#72797F");
  }

  void DrawWater(Int2 cell) {
    const bool deep = IsAmong(cell, "~+");
    if (!deep) Patch(cell, 2.7f, 24, "#B3AE92");
    Patch(cell, 1.8f, 30, "#7FA9A8", deep);
    if (deep) return Patch(cell, 1.9f, 36, "#67949B");
    if (SignAt(cell) == '~' && ChanceAt(cell, kWhether) % 10 < 3) Stand("road/reeds", cell, 0.8f, 1.1f, 0.3f);
  }

  void DrawMaize(Int2 cell) {
    Patch(cell, 1.7f, 20, "#8F7D58", IsAmong(cell, "M"));
    Stand("road/maize", cell, 0.9f, 1.1f);
  }

  void DrawFence(Int2 cell, char sign) {
    constexpr const char* kModels[] = {"road/picket-fence", "road/stone-wall", "road/barrier", "road/guard-rail"};
    const auto runs = [&](Int2 step) { return SignAt(cell + step) == sign || SignAt(cell - step) == sign; };
    scenery_.Add(kModels[StopPlan::kFences.find(sign)], stop_.Place(cell), runs({0, 1}) && !runs({1, 0}) ? 90 : 0);
  }

  void DrawWood(Int2 cell, char sign) {
    Patch(cell, 2.1f, 10, Shaded(land_, 0.84f), IsAmong(cell, StopPlan::kWoods));
    const bool lone = sign == 'Y' && SidesWith(cell, "TY") == 0;
    const bool onTheGrid = (cell.y & 1) == 0 && ((cell.x + cell.y / 2) & 1) == 0;
    if (lone || (sign != '*' && onTheGrid && !OneIn(7, cell))) return DrawTree(cell, sign);
    if (sign == '*' ||
        std::any_of(std::begin(kSides), std::end(kSides), [&](Int2 side) { return IsFree(cell + side); }))
      Stand("road/bush", cell, 0.8f, 1.25f);
  }

  // A tree that would hide a character stays small.
  void DrawTree(Int2 cell, char sign) {
    const char* pine = OneIn(2, cell, kWhich) ? "road/pine-1" : "road/pine-2";
    const char* leafy = OneIn(3, cell, kWhich) ? "road/oak" : "road/birch";
    bool inTheWay = cell.y >= area_.Depth();
    for (int north = 1; north <= 3; ++north) inTheWay |= IsFree({cell.x, cell.y - north});
    Stand(sign == 'T' ? pine : leafy, cell, inTheWay ? 0.5f : 0.75f, inTheWay ? 0.65f : 1.15f, 0.4f);
  }

  const StopPlan& stop_;
  const PlanArea& area_;
  Scenery& scenery_;
  std::string land_ = stop_.plan.Get("land").Word(0), track_ = "#C2B08E";
};

}  // namespace

void DrawStop(const StopPlan& stop, Scenery& scenery) {
  StopPainter painter(stop, scenery);
  painter.DrawLand();
  for (int row = -kDrawnBeyond; row < stop.Area().Depth() + kDrawnBeyond; ++row)
    for (int column = -kDrawnBeyond; column < stop.Area().Width() + kDrawnBeyond; ++column)
      painter.DrawCell({column, row});
  for (const PlanLine& put : stop.plan.All("put")) painter.DrawPut(put);
  for (const Rect goal : stop.Cover([](char sign) { return sign == 'G'; })) painter.DrawFrame(goal);
}

}  // namespace game::offline
