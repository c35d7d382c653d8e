// NpcAiStateWork has the twelve states in which a hero runs to the point of an order and stays there until the next
// order: at work, on a bed or a seat, or gone through the portal. The table in the source file tells the states apart.
#pragma once

#include "game/base/heroes/NpcAiFsmMgr.h"

namespace game {

class NpcAiStateWork : public NpcAiStateAbstarct {
 public:
  enum class Arrival { Stand, Use, Portal, Lesson };

  bool isInwork = false;  // the hero has arrived
  float dis = 0;          // metres to the point, as DisCheck last measured them
  FIELDS(NpcAiStateWork, isInwork, dis)

  NpcAiStateWork(NpcAiFsmMgr* machine, int weight, NpcState animation, Arrival arrival)
      : NpcAiStateAbstarct(machine, weight), animation_(animation), arrival_(arrival) {}
  static void AddAllTo(NpcAiFsmMgr& machine);

  void OnEnter() override;
  void OnUpdate() override;
  void OnExit() override;

  bool DisCheck();
  void AiMove();
  void DoWork();

 private:
  void TakeSeat();
  void LeaveTheBase();

  NpcState animation_;
  Arrival arrival_;
  Vec3 stoodAt_;  // where the hero stood before taking the seat; `currPos` may already belong to the next order
};

}  // namespace game
