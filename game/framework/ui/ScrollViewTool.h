// On the content of a scroll view: after a drag it creeps to the nearest whole row. A grid's cells say how high that
// is.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/Common.h"

namespace game {

class ScrollViewTool : public Component {
 public:
  int itemHigh = 0;                   // of a row and its gap
  int lockWhich = 0, disWhich = 0;    // the row in which the drag ended, and how far into it
  bool isUp = false, isDown = false;  // it creeps back to that row, or on to the next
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
