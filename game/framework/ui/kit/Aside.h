// Aside and KeepClear: what comes up beside the game without covering it, and what it must not hide.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Rectangle;
}  // namespace engine::ui

namespace game {

// Aside is for whatever comes up by itself: advisers, small talk, notes, banners. It is invisible while an open window,
// an aside of a higher rank or something with KeepClear lies in its place. Its template says so:
//   "Aside": {"rank": 2}
class Aside : public Component {
 public:
  int rank = 0;
  FIELDS(Aside, rank)

  // HasRoom says whether the aside would be seen now. An aside that is only shown for a short time waits for that.
  // `beside` moves the place by multiples of the aside's own size: {0, -1} is the place below it.
  bool HasRoom(Vec2 beside = {}) const;

  void OnCreated() override;
  void OnDestroyed() override;
  void OnEnabled() override;
  void OnLate() override;

 private:
  bool hadRoom_ = false;  // in the frame before
};

// KeepClear is for things that no aside may cover, such as the thing that the aside explains. A thing that makes room
// by itself for the notices of the main screen has a rank: only asides up to that rank mind it.
class KeepClear : public Component {
 public:
  int rank = 99;
  FIELDS(KeepClear, rank)

  void OnCreated() override;
  void OnDestroyed() override;
};

namespace kit {

// LayBesideFight puts a window's frame into the corner where it hides neither the hero, nor the hero's health, nor the
// controls for the thumbs. It is for windows that open while a hero can be hurt.
void LayBesideFight(ui::Rectangle& frame);

}  // namespace kit
}  // namespace game
