// MonsterFigure belongs to a monster's template. It has how this kind of monster walks and sounds, and how it shows a
// blow that it gives or takes.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

class MonsterFigure : public Component {
 public:
  std::string voice = "loomer";  // for the sounds Sound/<voice>_idle, _attack and _die
  float pace = 1;                // factor of the unit's speed
  float height = 2;              // metres above the ground at which its health bar hangs
  Ref<ParticleSystem> struck, claw, remains;
  FIELDS(MonsterFigure, voice, pace, height, struck, claw, remains)

  void Appear();
  void Strike();
  void Flinch();
  void Fall();

 private:
  void Say(const char* cry, float volume = 1) const;
};

}  // namespace game
