// TeachStoryView is the prologue's story: a counter, and what happens at each of its numbers. Nearly every action
// counts a step when it is done, some of them at once. Then the actions of the next number run before the rest of the
// present number's.
#pragma once

#include "game/framework/MsgProcess.h"

namespace game {

class TeachStoryView : public MsgProcess {
 public:
  int questId = -1;  // -1 before the beginning
  FIELDS(TeachStoryView, questId)

  void OnCreated() override;

 private:
  void Begin();
  void Step() { StepBy(1); }
  void StepBy(int steps);
  void Play(int number);
};

}  // namespace game
