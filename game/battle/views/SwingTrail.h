// SwingTrail is the crescent that a blow leaves in the air. It is as long and as wide as the blow, so it also teaches
// the reach.
#pragma once

#include "engine/render/Renderer.h"
#include "game/Common.h"

namespace game {

class SwingTrail : public Renderer {
 public:
  struct Swing {
    float reach = 0;
    float angle = 0;    // degrees to either side
    float landsIn = 0;  // seconds
    bool backhand = false;
    bool strong = false;
  };

  Color strongColour = Color::Hex(0xFFB43C);
  bool warns = false;  // until the blow lands, a warning fills the ground that the blow will cover
  FIELDS(SwingTrail, strongColour, warns)

  void Sweep(const Swing& swing);
  void Cancel() { landing_ = -1; }

  void Submit(SceneList& list) override;

 private:
  Vec3 PointAt(float share, float distance, float height) const;
  void SubmitWarning(SceneList& list, float filled) const;

  Swing swing_;
  double landing_ = -1;
};

}  // namespace game
