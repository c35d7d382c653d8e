// Keeps what hangs over the yard from covering one another. Every frame, bars, signs and bubbles ask for their places,
// and whichever finds its place taken stands on top of what is there, or beside a plate of the main screen.
#pragma once

#include "engine/ui/Geometry.h"
#include "game/Common.h"

namespace game {

class Headroom {
 public:
  // Where the widget goes that wants to stand at this canvas point. Call it in OnLate.
  static Vec3 Claim(Object& widget, Vec3 wanted);

 private:
  std::vector<ui::Area> taken_;
  int64_t frame_ = -1;
};

// For the plates of the main screen. Their templates say so: "HudPlate": {}
class HudPlate : public Component {
 public:
  FIELDS(HudPlate)

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace game
