#include "game/offline/road/HousePicture.h"

#include <boost/json.hpp>

#include "game/offline/Offline.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {
namespace {

constexpr float kCellUnits = 56;
constexpr int kFirstLootRow = 1001;
constexpr const char* kContainerIcons[] = {"rubbish", "food", "bandage", "toolbox", "bag"};  // by StopPlan::kLootBoxes

// A place on a plan is a rectangle of cells, from the top left one.
Rect CellsOf(const PlanLine& line, size_t word) {
  const Vec2 first = line.Point(word), size = line.Point(word + 1);
  return {first.x, first.y, size.x, size.y};
}

struct Floor {
  Rect cells{};
  std::string picture{}, paper{};  // the paper is the colour of the wall behind
};

class HousePainter {
 public:
  HousePainter(const StopPlan& house, Object& picture) : house_(house), picture_(picture) {
    for (const PlanLine& line : house.plan.All("floor"))
      floors_.push_back({CellsOf(line, 0), line.Word(2), line.Word(3)});
  }

  void LayFloors() {
    for (const Floor& floor : floors_) Lay("HouseFloor", floor.cells, {{"picture", floor.picture}});
  }

  void BuildWalls() {
    for (const Rect wall : house_.Cover([](char sign) { return sign == '#'; }))
      Put("HouseWall", {wall.Center().x, 0, wall.Center().y}, {wall.width, wall.height});
    for (const Floor& floor : floors_) Paper(floor);
  }

  // The windows of the front have equal distances to the door.
  void BuildFront() {
    constexpr int kBetweenWindows = 4;
    const int width = house_.Area().Width();
    const Int2 door = house_.CellsOf("D").front();
    const float row = float(door.y);
    Lay("HouseFront", {0, row, float(width), 1});
    for (int column = door.x % kBetweenWindows; column < width - 1; column += kBetweenWindows)
      if (column > 0 && column != door.x) Lay("HouseWindow", {float(column), row, 1, 1});
    Lay("HouseDoor", {float(door.x), row, 1, 1});
  }

  void Light() {
    for (const Floor& floor : floors_) Lay("HouseLight", floor.cells);
  }

  void Furnish() {
    std::vector<Rect> furnished;
    for (const PlanLine& thing : house_.plan.All("furniture")) {
      furnished.push_back(CellsOf(thing, 1));
      Lay("HouseFurniture", furnished.back(), {{"thing", thing.Word(0)}});
    }
    for (const Int2 cell : house_.CellsOf("%"))
      if (std::ranges::none_of(furnished, [cell](Rect thing) {
            return thing.Contains({float(cell.x), float(cell.y)});
          }))
        house_.Area().Fail(cell, "nobody sees what blocks the way here: no line 'furniture' covers it");
  }

  void NameRooms() {
    for (const PlanLine& room : house_.plan.All("room"))
      Put("HouseRoom", house_.Place(room.Point(0))).Get<HouseMapMultLangueID>()->languageID = room.Int(1);
  }

  // PointGraph links only points that are as near as the first two, so the first two must be neighbours.
  void LayPoints() {
    std::vector<Int2> cells = house_.CellsOf(".@");
    const auto pair = std::adjacent_find(cells.begin(), cells.end(), [](Int2 a, Int2 b) {
      return b == a + Int2{1, 0};
    });
    std::rotate(cells.begin(), pair, cells.end());
    for (const Int2 cell : cells)
      Child(HouseMapData::_Key_AstarPoints).AddChild("Point").SetLocalPosition(OnCanvas(house_.Place(cell)));
    Child(HouseMapData::_Key_StartPositionName).SetLocalPosition(OnCanvas(house_.PlaceOf('@')));
  }

  void PutContainers() {
    Object& holder = Child("@Buttons");
    holder.SetAsLastSibling();
    for (const Int2 cell : house_.CellsOf(StopPlan::kLootBoxes)) {
      const size_t kind = StopPlan::kLootBoxes.find(house_.Area().At(cell));
      Object& container = Put("HouseContainer", house_.Place(cell), {}, {{"icon", kContainerIcons[kind]}}, &holder);
      container.Get<HouseMapUnit>()->offLineId = kFirstLootRow + int(kind);
    }
  }

 private:
  Object& Child(const char* name) const { return *picture_.FindChild(name); }

  Vec3 OnCanvas(Vec3 place) const {
    const Vec2 middle{float(house_.Area().Width() - 1) / 2, float(house_.Area().Depth() - 1) / 2};
    return Vec3{place.x - middle.x, place.z - middle.y, 0} * kCellUnits;
  }

  // Put builds a part around a place. A part that has a size of its own needs no `cells`.
  Object& Put(const std::string& part, Vec3 place, Vec2 cells = {}, boost::json::object node = {},
              Object* parent = nullptr) {
    const Vec3 at = OnCanvas(place);
    boost::json::object box{{"x", at.x}, {"y", at.y}};
    if (cells != Vec2{}) {
      box["width"] = cells.x * kCellUnits;
      box["height"] = cells.y * kCellUnits;
    }
    node["use"] = "Scene/Road/" + part;
    node["Rectangle"] = std::move(box);
    return Build(node, parent ? parent : &picture_);
  }

  void Lay(const std::string& part, Rect cells, boost::json::object node = {}) {
    Put(part, house_.Place(cells.Center() - Vec2{0.5f, 0.5f}), cells.Size(), std::move(node));
  }

  // The wall behind a floor is seen from the front, between its doorways.
  void Paper(const Floor& floor) {
    const int row = int(floor.cells.y) - 1, end = int(floor.cells.Max().x);
    for (int column = int(floor.cells.x); column < end; ++column) {
      const int from = column;
      while (column < end && house_.Area().At({column, row}) == '#') ++column;
      if (column > from)
        Lay("HousePaper", {float(from), float(row), float(column - from), 1}, {{"colour", floor.paper}});
    }
  }

  const StopPlan& house_;
  Object& picture_;
  std::vector<Floor> floors_;
};

}  // namespace

HouseMapData& DrawHouse(const std::string& planName, Object& parent) {
  const StopPlan house(planName);
  const float width = float(house.Area().Width()) * kCellUnits, height = float(house.Area().Depth()) * kCellUnits;
  Object& picture =
      Build({{"name", planName}, {"use", "Scene/Road/HouseMap"}, {"Rectangle", {{"width", width}, {"height", height}}}},
            &parent);
  HousePainter painter(house, picture);
  painter.LayFloors();
  painter.BuildWalls();
  painter.BuildFront();
  painter.Light();
  painter.Furnish();
  painter.NameRooms();
  painter.LayPoints();
  painter.PutContainers();
  HouseMapData& map = *picture.Get<HouseMapData>();
  map.titleID = house.plan.Get("name").Int(0);
  return map;
}

}  // namespace game::offline
