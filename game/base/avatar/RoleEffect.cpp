// A group starts, stops and changes its speed as a whole.
#include "game/base/avatar/RoleEffect.h"

namespace game {

void RoleEffect::InitAllParticle() {
  HOOK(&RoleEffect::InitAllParticle, this);
  const Object* node = Owner().FindChild("Effect/FX_Atk_Skill");
  const auto group = node ? ParticleSystem::Group(*node) : std::vector<ParticleSystem*>();
  roleEffect_Attack_BotnHand_Hard.assign(group.begin(), group.end());
  PlayRoleEffect_Attack_BotnHand_Hard(ParticleState::Stop, 1);
}

void RoleEffect::PlayRoleEffect_Attack_BotnHand_Hard(ParticleState state, float speed) {
  HOOK(&RoleEffect::PlayRoleEffect_Attack_BotnHand_Hard, this, state, speed);
  for (const Ref<ParticleSystem>& system : roleEffect_Attack_BotnHand_Hard) {
    if (state == ParticleState::Play || state == ParticleState::Stop) {
      system->Owner().SetActive(state == ParticleState::Play);
      state == ParticleState::Play ? system->Play() : system->Stop();
    }
    if (state == ParticleState::SetSpeed) system->speed *= speed;
    if (state == ParticleState::Release && speed != 0) system->speed /= speed;
  }
}

TYPES(RoleEffect, ParticleState);

}  // namespace game
