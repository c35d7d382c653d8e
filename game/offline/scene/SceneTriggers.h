// The places of a scene where something happens. Each is a component beside a trigger.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/offline/Names.h"

namespace game::offline {

// TruckDepotTrigger and PlayerExitTrigger only mark a place; the hero's view acts on them.
struct TruckDepotTrigger : Component {
  FIELDS(TruckDepotTrigger)
};

struct PlayerExitTrigger : Component {
  FIELDS(PlayerExitTrigger)
};

// OffLineDesTrigger removes NPCs with needDesInTrigger.
struct OffLineDesTrigger : Component, TriggerListener {
  FIELDS(OffLineDesTrigger)
  void OnTriggerEnter(Collider* other) override;
};

enum class OffLineLogShowType { Trigger, Time };
ENUM(OffLineLogShowType, Trigger, Time)

// OffLineLogTrigger shows one text of the teaching log, once: when the hero enters, or after a time.
struct OffLineLogTrigger : Component, TriggerListener {
  OffLineLogShowType type{};
  int showTxtId = 1001;
  float time = 10, cd = 0;
  bool once = false;
  FIELDS(OffLineLogTrigger, type, showTxtId, time, cd, once)

  void OnStarted() override { cd = time; }
  void OnFrame() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  void ShowOnce();
};

}  // namespace game::offline
