// The fight of the prologue. It cannot be lost, and lasts half a minute at most.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

class StoryMonster : public Component {
 public:
  int blows = 2;  // that it takes
  float speed = 1.9f;
  FIELDS(StoryMonster, blows, speed)

  static void HitAllBefore(const Object& hero, int strength);
  bool IsAlive() const { return blows > 0; }

  void OnFrame() override;

 private:
  Vec3 AwayFromOthers() const;
  void Suffer(int strength);
  void Play(const char* state, bool on);

  double bitesAt_ = 0;
};

// Sends the small ones, waits until they have fallen, counts a step of the story and sends the big one.
class StoryFight : public Component {
 public:
  FIELDS(StoryFight)

  void Begin();

 private:
  Routine Fight();
};

}  // namespace game
