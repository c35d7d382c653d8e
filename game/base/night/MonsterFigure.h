// On a monster's template: how this kind walks, sounds and shows a blow, given or taken.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

class MonsterFigure : public Component {
 public:
  std::string voice = "loomer";  // Sound/<voice>_idle, _attack and _die
  float pace = 1;                // a share of the unit's speed
  float height = 2;              // of its bar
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
