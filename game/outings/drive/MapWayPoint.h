// A place on the road map: where the car stands, or a stop that it can drive to.
#pragma once

#include "engine/ui/controls/Button.h"
#include "game/Common.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

inline constexpr TxT kKilometres{21708};

enum class WayEvent { None, CastOil, AddOil };
ENUM(WayEvent, None, CastOil, AddOil)

// The direction of a stop, seen from the car.
enum class Quadrant { None = -1, FirstQuadrant, BetaQuadrant, ThirdQuadrant, DeltaQuadrant };
ENUM(Quadrant, None, FirstQuadrant, BetaQuadrant, ThirdQuadrant, DeltaQuadrant)

struct MapWayPointData {
  int pointQuadrant = 0;
  int distance = 0, maxDis = 0;  // kilometres
  FIELDS(MapWayPointData, pointQuadrant, distance, maxDis)
};

class MapWayPoint;

// The road sign that says how far a stop is.
struct PVEMapsTextData : Hookable {
  Ref<Object> textBG, distance;
  std::weak_ptr<MapWayPoint> owner;
  FIELDS(PVEMapsTextData, textBG, distance)

  PVEMapsTextData(kit::Node background, kit::Node text);

  void Init();
  void Select();
  void Normal();
  void Show();
  void Hide();
  void SetOwner(const std::shared_ptr<MapWayPoint>& point);
  void SetDistance(const std::string& words);
  void ClickCallBack();
};

class MapWayPoint : public Hookable, public std::enable_shared_from_this<MapWayPoint> {
 public:
  using ClickEvent = std::function<void(const std::shared_ptr<MapWayPoint>&)>;

  Vec2 point;  // in shares of the map, from its lower left
  WayEvent wayEvent = WayEvent::CastOil;
  Quadrant quadrant = Quadrant::None;  // seen from `parent`
  bool alreadyWalk = false, click = false, isPlayerPoint = false;
  std::vector<std::shared_ptr<MapWayPoint>> nextPoints;
  std::vector<Vec2> wayToHear;  // from `parent` to here
  Ref<Object> pointButton;
  std::weak_ptr<MapWayPoint> parent;
  ClickEvent clickEvent;
  MapWayPointData data;
  std::shared_ptr<PVEMapsTextData> textData;
  int dis = 0;
  int boxes = 0;       // boxes left at the stop
  int pointIndex = 0;  // number of its route's line
  FIELDS(MapWayPoint, point, wayEvent, quadrant, alreadyWalk, click, isPlayerPoint, nextPoints, wayToHear, pointButton,
         data, dis, boxes, pointIndex)

  static std::shared_ptr<MapWayPoint> Make(Vec2 place, Object& button, const std::shared_ptr<MapWayPoint>& parent);

  void SetTextData(const std::shared_ptr<PVEMapsTextData>& label);
  void SetMapWayPointData(const MapWayPointData& facts) {
    HOOK_INLINE(&MapWayPoint::SetMapWayPointData, this, facts);
    data = facts;
  }
  void SetDistance(int kilometres);
  void SetBoxes(int left);
  void SetIsPlayerPoint(bool stands);
  void Dim();
  void OnClickBtn(bool wasSelected);
  void Mark(bool isChosen);  // with a ring around its pin
  void ChildrenClick(const std::shared_ptr<MapWayPoint>& chosen);
  void Click();  // the same as a click on the pin or on the sign

  // For scripts.
  void SetPoint(float x, float y);
  void Move(float dx, float dy);

 private:
  double clickedAt_ = -1;
};

}  // namespace game
