// The twelve states in which a hero runs to the point of their order and stays there until told otherwise: at work, on
// a bed or a seat, or gone through the portal. They are one class; the table in the source file tells them apart.
#pragma once

#include "game/base/heroes/NpcAiFsmMgr.h"

namespace game {

class NpcAiStateWork : public NpcAiStateAbstarct {
 public:
  enum class Arrival { Stand, Use, Portal, Lesson };

  bool isInwork = false;  // has arrived
  float dis = 0;          // as DisCheck last measured it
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
  Vec3 stoodAt_;  // before taking the seat; the hero's `currPos` may be the next order's by then
};

}  // namespace game
