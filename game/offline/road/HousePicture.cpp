#include "game/offline/road/HousePicture.h"

#include <boost/json.hpp>

#include "game/offline/Offline.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {
namespace {

constexpr float kCellUnits = 56;
constexpr int kFirstLootRow = 1001;
constexpr const char* kContainerIcons[] = {"rubbish", "food", "bandage", "toolbox", "bag"};  // by StopPlan::kLootBoxes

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
  painter.Paint("#", "#D9D0BC", 0);
  painter.Paint("%", "$Line", 6);
  painter.Paint("D", "$DeepAmber", 0);
  for (const PlanLine& room : house.plan.All("room")) painter.Label(room);
  painter.LayPoints();
  painter.PutContainers();
  HouseMapData& map = *picture.Get<HouseMapData>();
  map.titleID = house.plan.Get("name").Int(0);
  return map;
}

}  // namespace game::offline
