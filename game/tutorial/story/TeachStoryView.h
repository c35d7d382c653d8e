// The prologue's story: a counter, and what happens at each of its numbers. Nearly everything that happens counts a
// step itself when it is done, some at once: then the next number's turn comes before the rest of the present one's.
#pragma once

#include "game/framework/MsgProcess.h"

namespace game {

class TeachStoryView : public MsgProcess {
 public:
  int questId = -1;  // not begun
  FIELDS(TeachStoryView, questId)

  void OnCreated() override;

 private:
  void Begin();
  void Step() { StepBy(1); }
  void StepBy(int steps);
  void Play(int number);
};

}  // namespace game
