#include "game/offline/road/HousePicture.h"

#include <boost/json.hpp>

#include "game/offline/Offline.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {
namespace {

constexpr float kCellUnits = 56;
constexpr int kFirstLootRow = 1001;
constexpr const char* kContainerIcons[] = {"rubbish", "food", "bandage", "toolbox", "bag"};  // by StopPlan::kLootBoxes

struct Floor {
  explicit Floor(const PlanLine& line)
      : first(line.Point(0)), size(line.Point(1)), picture(line.Word(2)), paper(line.Word(3)) {}

  Vec2 first, size;  // the top left cell, and how many there are
  std::string picture, paper;
};

class HousePainter {
 public:
  HousePainter(const StopPlan& house, Object& picture) : house_(house), picture_(picture) {}

  void Paint(std::string_view signs, const char* colour, float inset) {
    for (const Rect part : house_.Cover([&](char sign) { return StopPlan::IsOneOf(sign, signs); })) {
      const Vec3 middle = OnCanvas({part.x + part.width / 2, 0, part.y + part.height / 2});
      Build({{"Rectangle",
              {{"x", middle.x},
               {"y", middle.y},
               {"width", part.width * kCellUnits - 2 * inset},
               {"height", part.height * kCellUnits - 2 * inset}}},
             {"Image", {{"color", colour}, {"radius", inset * 2}, {"catchesPointers", false}}}},
            &picture_);
    }
  }

  // Lay puts a part over cells. It may draw more than them, such as what is high.
  void Lay(const char* part, Vec2 first, Vec2 size, boost::json::object node = {}) {
    const Vec3 at = OnCanvas(house_.Place(first + (size - Vec2{1, 1}) / 2));
    node["use"] = part;
    node["Rectangle"] = {{"x", at.x}, {"y", at.y}, {"width", size.x * kCellUnits}, {"height", size.y * kCellUnits}};
    Build(node, &picture_);
  }

  // The wall behind a floor is seen from the front, between its doorways.
  void Paper(const Floor& floor) {
    const int row = int(floor.first.y) - 1, end = int(floor.first.x + floor.size.x);
    for (int column = int(floor.first.x); column < end; ++column) {
      const int from = column;
      while (column < end && house_.Area().At({column, row}) == '#') ++column;
      if (column > from)
        Lay("Scene/Road/HousePaper", {float(from), float(row)}, {float(column - from), 1}, {{"colour", floor.paper}});
    }
  }

  // BuildFront puts the windows at equal distances to the door.
  void BuildFront() {
    constexpr int kBetweenWindows = 4;
    const int width = house_.Area().Width();
    const Int2 door = house_.CellsOf("D").front();
    Lay("Scene/Road/HouseFront", {0, float(door.y)}, {float(width), 1});
    for (int column = door.x % kBetweenWindows; column < width - 1; column += kBetweenWindows)
      if (column > 0 && column != door.x) Lay("Scene/Road/HouseWindow", {float(column), float(door.y)}, {1, 1});
    Lay("Scene/Road/HouseDoor", {float(door.x), float(door.y)}, {1, 1});
  }

  void Label(const PlanLine& room) {
    Put("Scene/Road/HouseRoom", house_.Place(room.Point(0)), picture_).Get<HouseMapMultLangueID>()->languageID =
        room.Int(1);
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
      Object& container =
          Put("Scene/Road/HouseContainer", house_.Place(cell), holder, {{"icon", kContainerIcons[kind]}});
      container.Get<HouseMapUnit>()->offLineId = kFirstLootRow + int(kind);
    }
  }

 private:
  Object& Child(const char* name) const { return *picture_.FindChild(name); }

  Vec3 OnCanvas(Vec3 place) const {
    const Vec2 middle{float(house_.Area().Width() - 1) / 2, float(house_.Area().Depth() - 1) / 2};
    return Vec3{place.x - middle.x, place.z - middle.y, 0} * kCellUnits;
  }

  Object& Put(const char* part, Vec3 place, Object& parent, boost::json::object node = {}) const {
    const Vec3 at = OnCanvas(place);
    node["use"] = part;
    node["Rectangle"] = {{"x", at.x}, {"y", at.y}};
    return Build(node, &parent);
  }

  const StopPlan& house_;
  Object& picture_;
};

}  // namespace

HouseMapData& DrawHouse(const std::string& planName, Object& parent) {
  const StopPlan house(planName);
  const float width = float(house.Area().Width()) * kCellUnits, height = float(house.Area().Depth()) * kCellUnits;
  Object& picture =
      Build({{"name", planName}, {"use", "Scene/Road/HouseMap"}, {"Rectangle", {{"width", width}, {"height", height}}}},
            &parent);
  HousePainter painter(house, picture);
  std::vector<Floor> floors;
  for (const PlanLine& line : house.plan.All("floor")) floors.emplace_back(line);
  for (const Floor& floor : floors)
    painter.Lay("Scene/Road/HouseFloor", floor.first, floor.size, {{"picture", floor.picture}});
  painter.Paint("#", "#CDB391", 0);
  for (const Floor& floor : floors) painter.Paper(floor);
  painter.BuildFront();
  for (const PlanLine& thing : house.plan.All("furniture"))
    painter.Lay("Scene/Road/HouseFurniture", thing.Point(1), thing.Point(2), {{"thing", thing.Word(0)}});
  for (const Floor& floor : floors) painter.Lay("Scene/Road/HouseLight", floor.first, floor.size);
  for (const PlanLine& room : house.plan.All("room")) painter.Label(room);
  painter.LayPoints();
  painter.PutContainers();
  HouseMapData& map = *picture.Get<HouseMapData>();
  map.titleID = house.plan.Get("name").Int(0);
  return map;
}

}  // namespace game::offline
