// HouseMapWayPointMap is another way over a house's map than the PointGraph: a tree of points below a child
// "StartPoint". HouseMapPanel does not use it; the controls of a map may, through HouseMapWayPoint::FindPath.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/offline/Names.h"

namespace game::offline {

class HouseMapWayPointMap;

class HouseMapWayPoint : public Component {
 public:
  std::vector<Ref<HouseMapWayPoint>> children;
  Ref<HouseMapWayPoint> parentPoint;
  bool isStart = false;
  Ref<HouseMapWayButton> button;  // the button that has asked for this point
  Ref<HouseMapWayPointMap> parent;
  FIELDS(HouseMapWayPoint, children, parentPoint, isStart, button, parent)

  ui::Rectangle* recttransform();
  void FindPath(HouseMapWayButton* asking);
  void EndMove();  // closes the window if there is no button
  void SetPointParent(HouseMapWayPoint* point);
  void SetParent(HouseMapWayPointMap* map);  // also for all points below this one
  void SetStartGame();
  HouseMapWayPoint* AddChildren();
};

class HouseMapWayPointMap : public Component {
 public:
  Dictionary<std::string, Ref<HouseMapWayPoint>> points;  // if two have the same name, the first
  Ref<HouseMapWayPoint> endPoint, currPoint, startPoint;
  Ref<ui::Rectangle> playerIcon;
  Ref<HouseMapData> mapData;
  std::vector<Ref<HouseMapWayPoint>> path;
  bool isMove = false;
  int speed = 5;  // canvas units a frame
  int pointIndex = 0;
  Vec2 moveDir;
  FIELDS(HouseMapWayPointMap, points, endPoint, currPoint, startPoint, playerIcon, mapData, path, isMove, speed,
         pointIndex, moveDir)

  void AddPoint(HouseMapWayPoint* point);
  HouseMapWayPoint* GetHouseMapWayPoint(const std::string& name);
  void ShowMap(Component* icon);  // null keeps the icon that was used last
  void HideMap();
  void SetMapData(HouseMapData* map);

  void FindPath(HouseMapWayPoint* end);  // ignored while the icon walks
  void FindPoint();
  void StartMove();
  void Move();
  void EndMove();

  // For drawing a new map; the game does not call these.
  void CreatStartPoint();
  void Reset();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void Root(Object& start);
};

}  // namespace game::offline
