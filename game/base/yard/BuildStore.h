// Spots in the yard that react to the avatar.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/Common.h"

namespace game {

// BuildStore has the HUD offer the store while the avatar stands in its trigger.
class BuildStore : public Component, public TriggerListener {
 public:
  bool isOldManHere = false;
  FIELDS(BuildStore, isOldManHere)

  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
};

// BuildTriggerShow is a spot with a text. Scripts decide what happens there.
class BuildTriggerShow : public Component, public TriggerListener {
 public:
  float timeClose = 5;
  int showTxtId = 1001;
  FIELDS(BuildTriggerShow, timeClose, showTxtId)

  void OnStarted() override;
  void OnTriggerEnter(Collider* other) override;
};

}  // namespace game
