// The road map under the car: the routes to the next stop, and the paper, which slides the other way when he drives.
#pragma once

#include "engine/ui/visuals/Visual.h"
#include "game/Common.h"

namespace game {

enum class PVEMapLineState { None, Normal, Click, oilShortage, oilShortageClick };
ENUM(PVEMapLineState, None, Normal, Click, oilShortage, oilShortageClick)

// Moving dashes along a route.
class RouteLine : public ui::Visual {
 public:
  std::vector<Vec2> points;  // from the middle of its rectangle
  float width = 0;
  FIELDS(RouteLine, width)

  void Draw(ui::Painter& painter, const ui::Area& area) override;
};

class LineCanvas : public Component {
 public:
  static constexpr int kLineCount = 4;
  static constexpr Color kSelectColor = Color::Hex(0x00B2FF), kOilShortageColor = Color::Hex(0xE12B2B);

  std::vector<Ref<RouteLine>> lineList;
  std::shared_ptr<std::vector<PVEMapLineState>> stateList;  // shared with the panel, one for each line
  Ref<Object> Maps;                                         // the paper
  float HorizontalValue = 0, verticalValue = 0;             // how far it may slide
  Ref<ui::Rectangle> mask;                                  // what is seen of it
  FIELDS(LineCanvas, lineList, Maps, HorizontalValue, verticalValue, mask)

  void SetStateList(const std::shared_ptr<std::vector<PVEMapLineState>>& states);
  void SetMap(Object* background, ui::Rectangle* visible);
  // Appends the route's nth point, a place on the map. One that the line has already changes nothing.
  void SetPosition(int line, int count, float x, float y);
  Vec2 ScreenPositionToWorldPosition(float x, float y) const;
  Vec2 PlaceOfHome() const;  // where its name is printed, from the middle of what is seen
  bool IsInLake(Vec2 place) const;
  void DeletLine();
  void NewMap();
  void PutPaper(Vec2 place);
  Vec2 PaperPlace() const;

  void SetColor();
  void CleanColor();
  void CleanClick();

  // After a leg, in shares of the map.
  void Move(float dx, float dy);

  void OnCreated() override;
};

}  // namespace game
