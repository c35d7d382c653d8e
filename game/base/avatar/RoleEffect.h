// The particle groups under a figure's child "Effect". The old man has none; a hero who fights has one for the heavy
// swing of his axe.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

enum class ParticleState { None, Play, Stop, SetSpeed, Release };
ENUM(ParticleState, None, Play, Stop, SetSpeed, Release)

class RoleEffect : public Component {
 public:
  std::vector<Ref<ParticleSystem>> roleEffect_Attack_BotnHand_Hard;
  FIELDS(RoleEffect, roleEffect_Attack_BotnHand_Hard)

  // Until this has run, no group has members.
  void InitAllParticle();
  // SetSpeed multiplies the group's speed, and Release divides it again.
  void PlayRoleEffect_Attack_BotnHand_Hard(ParticleState state, float speed);
};

}  // namespace game
