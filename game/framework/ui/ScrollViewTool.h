// ScrollViewTool is on the content of a scroll view. After a drag it moves the content slowly to the nearest whole row.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/Common.h"

namespace game {

class ScrollViewTool : public Component {
 public:
  int itemHigh = 0;                   // the height of a row with its gap; that of a cell, if the content is a grid
  int lockWhich = 0, disWhich = 0;    // the row in which the drag ended, and how far into it
  bool isUp = false, isDown = false;  // the content moves back to that row, or on to the next
  FIELDS(ScrollViewTool, itemHigh, lockWhich, disWhich, isUp, isDown, rectTrans, rect)

  void OnBeginDrag(const ui::Event& event);
  void OnEndDrag(const ui::Event& event);

  void OnStarted() override;
  void OnFrame() override;

 private:
  Ref<ui::Rectangle> rectTrans;
  Ref<ui::ScrollView> rect;
};

}  // namespace game
