// Two ways for a scene to give a hint, which the tutorial's log then shows: after a while, or at a spot.
#pragma once

#include "engine/physics/Contacts.h"
#include "engine/scene/Routine.h"
#include "game/Common.h"

namespace game {

class TimeShow : public Component {
 public:
  float timeShow = 10, timeClose = 5;  // seconds before the hint, and for which it stays
  int showTxtId = 1001;
  FIELDS(TimeShow, timeShow, timeClose, showTxtId)

  void DoWork();
  Routine ShowUI(float seconds);
  void OnStarted() override { DoWork(); }
};

class TriggerShow : public Component, public TriggerListener {
 public:
  float timeClose = 5;
  int showTxtId = 1001;
  bool once = false;  // it has been given
  FIELDS(TriggerShow, timeClose, showTxtId, once)

  void OnStarted() override;
  void OnTriggerEnter(Collider* other) override;
};

}  // namespace game
