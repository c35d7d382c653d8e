// The picture of the hour: a hand that goes round once a day, noon on top, and a small sky that sun or moon cross.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/Common.h"

namespace game {

class DayDial : public Component {
 public:
  Ref<Object> hand;
  Ref<ui::Image> sky;
  Ref<ui::Rectangle> sun, moon;
  Color skyAtTwilight, skyAtNoon, skyAtMidnight;
  FIELDS(DayDial, hand, sky, sun, moon, skyAtTwilight, skyAtNoon, skyAtMidnight)

  // `gone` is the share of this day or night that has passed.
  void Show(float hour, bool isNight, float gone);
};

}  // namespace game
