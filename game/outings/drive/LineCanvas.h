// The paper of the road map, with the routes to the next stops and the way that the car has come. As the car drives,
// the paper slides the other way.
#pragma once

#include "engine/ui/visuals/Visual.h"
#include "game/Common.h"

namespace game {

enum class PVEMapLineState { None, Normal, Click, oilShortage, oilShortageClick };
ENUM(PVEMapLineState, None, Normal, Click, oilShortage, oilShortageClick)

// A line through points: a road, a river or a stroke of the pencil. The routes to the next stops are moving dashes.
class RouteLine : public ui::Visual {
 public:
  std::vector<Vec2> points;  // from the middle of its rectangle
  float width = 0;
  Color edge = Color::Clear();  // on both sides of the line
  float edgeWidth = 0;
  bool isDashed = false;
  FIELDS(RouteLine, points, width, edge, edgeWidth, isDashed)

  void Draw(ui::Painter& painter, const ui::Area& area) override;

 private:
  void DrawWhole(ui::Painter& painter, Vec2 middle, float wide, Color ink) const;
  void DrawDashes(ui::Painter& painter, Vec2 middle) const;
};

class LineCanvas : public Component {
 public:
  static constexpr int kLineCount = 4;
  static constexpr Color kSelectColor = Color::Hex(0x00B2FF), kOilShortageColor = Color::Hex(0xE12B2B);

  std::vector<Ref<RouteLine>> lineList;
  std::shared_ptr<std::vector<PVEMapLineState>> stateList;  // shared with the panel, one for each line
  Ref<Object> Maps;                                         // the paper
  float HorizontalValue = 0, verticalValue = 0;             // how far it may slide
  Ref<ui::Rectangle> mask;                                  // the visible part of the paper
  FIELDS(LineCanvas, lineList, Maps, HorizontalValue, verticalValue, mask)

  void SetStateList(const std::shared_ptr<std::vector<PVEMapLineState>>& states);
  void SetMap(Object* background, ui::Rectangle* visible);
  // SetPosition appends the route's nth point, a place on the map. It does nothing if the line already has that point.
  void SetPosition(int line, int count, float x, float y);
  Vec2 ScreenPositionToWorldPosition(float x, float y) const;
  Vec2 PlaceOfHome() const;  // where the motel's name is printed, from the middle of the visible part
  bool IsInLake(Vec2 place) const;
  // PastHome bends a route around the motel's ring, so that no car seems to drive home first. A route that begins at
  // the motel stays as it is. Both are places on the map, as for SetPosition.
  std::vector<Vec2> PastHome(const std::vector<Vec2>& route) const;
  void DeletLine();
  void NewMap();
  void PutPaper(Vec2 place);
  Vec2 PaperPlace() const;

  // The routes that the car has driven are places on the paper. They are marked in pencil, each stop with a ring.
  using Routes = std::vector<std::vector<Vec2>>;
  void MarkDriven(const std::vector<Vec2>& route);  // in places on the map, as for SetPosition
  Vec2 EndOfTheWay() const;                         // after a leg: where the pencil stands on the map, and so the car
  void SetDriven(const Routes& routes);
  const Routes& Driven() const { return driven_; }

  void SetColor();
  void CleanColor();
  void CleanClick();

  // Move slides the paper after a leg, by shares of the map.
  void Move(float dx, float dy);

  void OnCreated() override;

 private:
  Vec2 PlaceOnMap(Vec2 canvasPlace) const;  // the inverse of ScreenPositionToWorldPosition

  std::vector<Ref<RouteLine>> roads_;  // the routes' dashes are the lane marks of these
  Routes driven_;
};

}  // namespace game
