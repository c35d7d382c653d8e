// Keeps the Daylight on its object at the hour of the motel's clock.
#pragma once

#include "engine/render/Daylight.h"
#include "game/Common.h"

namespace game {

class SunRiseView : public Component {
 public:
  // The hours between which the server's day runs; its night fills the rest.
  float daybreak = 7;
  float nightfall = 20;
  FIELDS(SunRiseView, daybreak, nightfall)

  void Initial();
  void OnFrame() override;

 private:
  float ClockHour() const;

  Ref<Daylight> light_;
};

}  // namespace game
