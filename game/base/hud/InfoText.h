// InfoText is a line that tells of a gain: an item's name in the colour of its quality, and the count. It slides in
// from the right. Its template is UIPanel/Parts/InfoText_GetItem.
#pragma once

#include <string>

#include "engine/animation/Tween.h"
#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace engine::ui {
class Image;
class Rectangle;
class Text;
}  // namespace engine::ui

namespace game {

class InfoText : public Component {
 public:
  float loaclY = 0;  // the line's height when it last slid in, less its steps down since
  FIELDS(InfoText, m_showText, m_Bg, rt, loaclY)

  void InitItem(const ItemInfo& info);  // writes the line and slides it in
  void ShowInfo_Log(const std::string& text);

  void FlyTo_Item();  // slides in, and stays
  void FlyTo();       // slides in, and out again after a while
  void FlyUp();       // moves one line down, to make room

  void OnCreated() override;

 private:
  Tween SlideIn(const Tween& move);

  Ref<ui::Text> m_showText;
  Ref<ui::Image> m_Bg, icon_;
  Ref<ui::Rectangle> rt;
};

}  // namespace game
