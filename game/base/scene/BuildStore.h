// Spots in the yard that react to the avatar.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/Common.h"

namespace game {

// The HUD offers the store while the avatar stands in its trigger.
class BuildStore : public Component, public TriggerListener {
 public:
  bool isOldManHere = false;
  FIELDS(BuildStore, isOldManHere)

  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
};

// A spot with a text; what happens there is up to scripts.
class BuildTriggerShow : public Component, public TriggerListener {
 public:
  float timeClose = 5;
  int showTxtId = 1001;
  FIELDS(BuildTriggerShow, timeClose, showTxtId)

  void OnStarted() override;
  void OnTriggerEnter(Collider* other) override;
};

}  // namespace game
