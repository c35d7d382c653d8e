// The fight of the prologue. The hero cannot lose it, and it lasts half a minute at most.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

class StoryMonster : public Component {
 public:
  int blows = 2;  // how many blows it takes to kill the monster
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

// StoryFight sends the small monsters and waits until all are dead, or the time is up. Then it sends the big one and
// counts a step of the story.
class StoryFight : public Component {
 public:
  FIELDS(StoryFight)

  void Begin();

 private:
  Routine Fight();
};

}  // namespace game
