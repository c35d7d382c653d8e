// Another way over a house's map than the point graph: a tree of points below a child "StartPoint". The window does not
// start it; a map's own controls may, through a point's FindPath.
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
  Ref<HouseMapWayButton> button;  // the one that has asked for this point
  Ref<HouseMapWayPointMap> parent;
  FIELDS(HouseMapWayPoint, children, parentPoint, isStart, button, parent)

  ui::Rectangle* recttransform();
  void FindPath(HouseMapWayButton* asking);
  void EndMove();  // without a button the window closes
  void SetPointParent(HouseMapWayPoint* point);
  void SetParent(HouseMapWayPointMap* map);  // for all below it too
  void SetStartGame();
  HouseMapWayPoint* AddChildren();
};

class HouseMapWayPointMap : public Component {
 public:
  Dictionary<std::string, Ref<HouseMapWayPoint>> points;  // of two with one name the first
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
  void ShowMap(Component* icon);  // none keeps the last one
  void HideMap();
  void SetMapData(HouseMapData* map);

  void FindPath(HouseMapWayPoint* end);  // not while the icon walks
  void FindPoint();
  void StartMove();
  void Move();
  void EndMove();

  // For whoever draws a map.
  void CreatStartPoint();
  void Reset();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void Root(Object& start);
};

}  // namespace game::offline
