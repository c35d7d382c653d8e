// Two components by which a scene gives a hint in the tutorial's log: TimeShow after a while, TriggerShow at a spot.
#pragma once

#include "engine/physics/Contacts.h"
#include "engine/scene/Routine.h"
#include "game/Common.h"

namespace game {

class TimeShow : public Component {
 public:
  float timeShow = 10, timeClose = 5;  // seconds until the hint, and seconds for which it is shown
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
  bool once = false;  // the hint has been given
  FIELDS(TriggerShow, timeClose, showTxtId, once)

  void OnStarted() override;
  void OnTriggerEnter(Collider* other) override;
};

}  // namespace game
