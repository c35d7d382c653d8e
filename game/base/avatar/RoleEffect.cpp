/*
 * Starts, stops and changes the speed of groups of particle systems. InitAllParticle has to run
 * first: it fills the lists from the figure's nodes and then stops the groups other than the rain.
 * The method made for each group hands its list and kind to Drive, which applies the wanted state
 * to the systems one by one. While a list is empty, its method has no effect.
 */
#include "game/base/avatar/RoleEffect.h"

namespace game {

#define GROUP(list, Play, node, kind)                       \
  void RoleEffect::Play(ParticleState state, float speed) { \
    HOOK(&RoleEffect::Play, this, state, speed);            \
    Drive(list, Kind::kind, state, speed);                  \
  }
ROLE_EFFECTS(GROUP)
#undef GROUP

void RoleEffect::Drive(const Group& group, Kind kind, ParticleState state, float speed) {
  using enum ParticleState;
  for (const Ref<ParticleSystem>& system : group) {
    // An emitter is only enabled or disabled; its object stays as it is, and changes of speed are
    // ignored.
    if (kind == Kind::Emitter) {
      if (state == Play || state == Stop) system->SetEnabled(state == Play);
    } else if (state == Play) {
      SetActive(&system->Owner());
      // A system that is already playing is left alone, so repeated calls do not restart it.
      if (!system->IsPlaying()) system->Play();
    } else if (state == Stop) {
      SetActiveFalse(&system->Owner());
      system->Stop();
    } else if (state == SetSpeed && kind != Kind::Switch) {
      // For this kind a change of speed also switches the object on, without a prior Play.
      if (kind == Kind::LongAttack) SetActive(&system->Owner());
      // Factors add up by multiplication: SetSpeed with 2 and then 3 makes the speed six times as
      // high, and it takes a Release with each to undo it.
      system->speed *= speed;
    } else if (state == Release && kind != Kind::Switch && speed != 0) {
      system->speed /= speed;
    }
  }
}

void RoleEffect::InitAllParticle() {
  HOOK(&RoleEffect::InitAllParticle, this);
#define GROUP(list, Play, node, kind) list = InitParticle(node);
  ROLE_EFFECTS(GROUP)
#undef GROUP
  HideAllEffect();
}

// A figure without the node gets an empty group, so it need not have every effect.
RoleEffect::Group RoleEffect::InitParticle(const std::string& name) const {
  HOOK(&RoleEffect::InitParticle, this, name);
  const Object* node = Owner().FindChild("Effect/" + name);
  const auto systems = node ? ParticleSystem::Group(*node) : std::vector<ParticleSystem*>();
  return {systems.begin(), systems.end()};
}

// Stop does not use the speed; the 1 only fills the parameter.
#define STOP(list, Play, ...) Play(ParticleState::Stop, 1);

void RoleEffect::HideAllStateEffect() {
  HOOK(&RoleEffect::HideAllStateEffect, this);
  ROLE_STATE_EFFECTS(STOP)
}

void RoleEffect::HideAllEffect() {
  HOOK(&RoleEffect::HideAllEffect, this);
  HideAllStateEffect();
  ROLE_CONDITION_EFFECTS(STOP)
  InitNoiseObj();
}

void RoleEffect::InitNoiseObj() {
  HOOK(&RoleEffect::InitNoiseObj, this);
  ROLE_NOISE_EFFECTS(STOP)
}

#undef STOP

void RoleEffect::SetActive(Object* object) {
  HOOK(&RoleEffect::SetActive, this, object);
  object->SetActive(true);
}

void RoleEffect::SetActiveFalse(Object* object) {
  HOOK(&RoleEffect::SetActiveFalse, this, object);
  object->SetActive(false);
}

void RoleEffect::SetEffectScaleToZero() {
  HOOK(&RoleEffect::SetEffectScaleToZero, this);
}

void RoleEffect::SetEffectScaleToOne() {
  HOOK(&RoleEffect::SetEffectScaleToOne, this);
}

TYPES(RoleEffect, ParticleState);

}  // namespace game
