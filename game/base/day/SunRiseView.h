// Keeps the Daylight on its object at the hour of the motel's clock.
#pragma once

#include "engine/render/Daylight.h"
#include "game/Common.h"

namespace game {

class SunRiseView : public Component {
 public:
  FIELDS(SunRiseView)

  // 0 to 24. The server's day runs from 7 to 20, and its night fills the rest.
  static float ClockHour();

  void Initial();
  void OnFrame() override;

 private:
  Ref<Daylight> light_;
};

}  // namespace game
