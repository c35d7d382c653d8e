// What comes up beside the game without covering it, and gives way to whatever matters more.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Rectangle;
}  // namespace engine::ui

namespace game {

// For advisers, small talk, notes, banners: for whatever comes up unasked. While an open window, an aside of a higher
// rank or something to KeepClear lies where it stands, it is not seen; afterwards it is back. Its template says so:
//   "Aside": {"rank": 2}
class Aside : public Component {
 public:
  int rank = 0;
  FIELDS(Aside, rank)

  // Whoever has little time to speak waits for this. A place beside it is given in its own sizes: {0, -1} is below it.
  bool HasRoom(Vec2 beside = {}) const;

  void OnCreated() override;
  void OnDestroyed() override;
  void OnLate() override;
};

// For what no aside may cover, such as the thing that it explains.
class KeepClear : public Component {
 public:
  FIELDS(KeepClear)

  void OnCreated() override;
  void OnDestroyed() override;
};

namespace kit {

// For a window's frame where somebody can be hurt meanwhile: into the corner that leaves the hero, his health and the
// thumbs' controls in view.
void LayBesideFight(ui::Rectangle& frame);

}  // namespace kit
}  // namespace game
