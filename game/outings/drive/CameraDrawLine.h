// The moving part of a drive's road map. It offers up to four stops around the car, draws a winding route to each, and
// moves the car along the chosen one.
#pragma once

#include "game/offline/scene/OffLineSceneChoose.h"
#include "game/outings/drive/LineCanvas.h"
#include "game/outings/drive/MapWayPoint.h"

namespace game {

class CameraDrawLine : public Component {
 public:
  using Point = std::shared_ptr<MapWayPoint>;
  static constexpr Vec2 kMiddle{0.5f, 0.5f};

  std::vector<Point> points;  // the car's own place is the first
  Point playerPoint;
  float scale = 80;                                  // kilometres across the map
  float r1 = 100, r2 = 120, wayR1 = 15, wayR2 = 18;  // a step of a route is the leg's length times wayR / r
  Point cachePoint;                                  // where the car will drive
  Ref<Object> pointButton;                           // template of the pins
  std::vector<Ref<Object>> buttonPool, buttonCache;  // pins that are free, and those in use
  Ref<Object> center, car;
  Vec2 cacheStartPoint = kMiddle;  // where the next leg begins: off the middle, once the paper has reached its edge
  float carSpeed = 80;             // canvas units a second
  std::vector<std::shared_ptr<PVEMapsTextData>> textList;
  Ref<LineCanvas> lineCanvas;
  bool isBound = false;  // the paper can slide no further; for scripts
  int count = 0;         // legs that `Auto` has begun
  bool isMove = false;
  int waypoint = 0;  // of the route
  Vec2 CacheOffset;  // how far the car has moved in this frame
  FIELDS(CameraDrawLine, points, playerPoint, scale, r1, r2, wayR1, wayR2, cachePoint, pointButton, buttonPool,
         buttonCache, center, car, cacheStartPoint, carSpeed, lineCanvas, isBound, count, isMove, waypoint, CacheOffset)

  void InitMapBG(LineCanvas* canvas) {
    HOOK_INLINE(&CameraDrawLine::InitMapBG, this, canvas);
    lineCanvas = canvas;
  }
  void InitData(Object* button, const std::vector<std::shared_ptr<PVEMapsTextData>>& labels);
  void StartGame(Object* carIcon, Object* middle);
  void GetPoint();
  Vec2 RandomPoint(int kilometres) const;  // to the upper right
  std::vector<Vec2> WayToNext(Vec2 target, float kilometres) const;
  void DrawLine();
  void SelectNextPoint(const Point& chosen);
  // Clicks after Settle do not change the stop, because the server has been asked for it.
  void Settle(const Point& chosen) { asked_ = chosen; }
  void ChangeNextPoint();
  void Move();
  void NextPoint();
  void IsBound();
  void Auto();
  Object& GetFreeButton();
  void HideAllButton();
  Vec2 GetCavansPosition(float x, float y) const;

  void OnFrame() override { Move(); }

 private:
  void BeginAt(Vec2 place);
  void Offer(int quadrant, const offline::OffLineSceneData& scene, int draws);
  bool IsCrowded(Vec2 place) const;
  bool HidesHome(Vec2 place) const;
  bool CrossesLake(const std::vector<Vec2>& way) const;
  Vec2 AlongTheRoute(const Point& stop, float share) const;
  void PlaceSigns();
  void Arrive();
  void PutCar(Vec2 place);
  Vec2 CarPlace() const;

  Point asked_;
};

}  // namespace game
