// DayDial is the picture of the hour: a ring in the colour of day or night, around a small sky that the sun or the moon
// crosses.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/Common.h"

namespace game {

class DayDial : public Component {
 public:
  Ref<ui::Image> ring, sky;
  Ref<ui::Rectangle> sun, moon;
  Color ringByDay, ringByNight, skyAtTwilight, skyAtNoon, skyAtMidnight;
  FIELDS(DayDial, ring, sky, sun, moon, ringByDay, ringByNight, skyAtTwilight, skyAtNoon, skyAtMidnight)

  // `gone` is the share of this day or night that has passed.
  void Show(bool isNight, float gone);
};

}  // namespace game
