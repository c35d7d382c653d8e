// RoleEffect drives the particle groups under a figure's child "Effect". Each group starts, stops and changes its speed
// as a whole. The avatar has no such groups; they are for figures that scripts bring.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

// Each GROUP names a group's list, its method, its node below "Effect" and its kind. HideAllStateEffect stops the
// groups of ROLE_STATE_EFFECTS, which belong to a movement.
#define ROLE_STATE_EFFECTS(GROUP)                                                                                    \
  GROUP(roleEffect_Move, PlayRoleEffect_Move, "FX_Move_Run", Switch)                                                 \
  GROUP(roleEffect_Move_Sprint, PlayRoleEffect_Move_Sprint, "FX_Move_Sprint", Switch)                                \
  GROUP(roleEffect_Attack_Fist, PlayRoleEffect_Attack_Fist, "FX_Atk01_Quan", Attack)                                 \
  GROUP(roleEffect_Attack_Fist_1, PlayRoleEffect_Attack_Fist_1, "FX_Atk02_Quan", Attack)                             \
  GROUP(roleEffect_Attack_SingleHand_Normal, PlayRoleEffect_Attack_SingleHand_Normal, "FX_Atk01_Dao", Attack)        \
  GROUP(roleEffect_Attack_SingleHand_Normal_1, PlayRoleEffect_Attack_SingleHand_Normal1, "FX_Atk02_Dao", Attack)     \
  GROUP(roleEffect_Attack_SingleHand_Hard, PlayRoleEffect_Attack_SingleHand_Hard, "FX_Atk_Skill_Bat", Attack)        \
  GROUP(roleEffect_Attack_BotnHand_Normal, PlayRoleEffect_Attack_BotnHand_Normal, "FX_Atk01_Fuzi", Attack)           \
  GROUP(roleEffect_Attack_BotnHand_Normal_1, PlayRoleEffect_Attack_BotnHand_Normal_1, "FX_Atk02_Fuzi", Attack)       \
  GROUP(roleEffect_Attack_BotnHand_Hard, PlayRoleEffect_Attack_BotnHand_Hard, "FX_Atk_Skill", Attack)                \
  GROUP(roleEffect_Attack_LongHandle_Normal, PlayRoleEffect_Attack_LongHandle_Normal, "FX_Attack_LongHandle_Normal", \
        LongAttack)                                                                                                  \
  GROUP(roleEffect_Attack_LongHandle_Hard, PlayRoleEffect_Attack_LongHandle_Hard, "FX_Attack_LongHandle_Hard",       \
        LongAttack)                                                                                                  \
  GROUP(roleEffect_LayDownForward, PlayRoleEffect_LayDownForward, "FX_LayDownForward", Switch)                       \
  GROUP(roleEffect_LatDownBack, PlayRoleEffect_LatDownBack, "FX_LatDownBack", Switch)                                \
  GROUP(roleEffect_Jogging, PlayRoleEffect_Jogging, "FX_Jogging", Switch)                                            \
  GROUP(roleEffect_Idle_Injury, PlayRoleEffect_Injury, "FX_Idle_Injury", Switch)                                     \
  GROUP(roleEffect_Stun, PlayRoleEffect_Stun, "FX_Stun", Switch)
#define ROLE_CONDITION_EFFECTS(GROUP)                                   \
  GROUP(roleEffect_Hurt, PlayRoleEffect_Hurt, "FX_Hurt", Switch)        \
  GROUP(roleEffect_Heal, PlayRoleEffect_Heal, "FX_Heal", Switch)        \
  GROUP(roleEffect_Str, PlayRoleEffect_Str, "FX_Str", Switch)           \
  GROUP(roleEffect_Define, PlayRoleEffect_Define, "FX_Defence", Switch) \
  GROUP(roleEffect_Radiation, PlayRoleEffect_Radiation, "eft_wl_skill_radiation", Switch)
#define ROLE_NOISE_EFFECTS(GROUP)                                             \
  GROUP(roleEffect_NoiseLv1, PlayRoleEffect_NoiseLv1, "FX_noise_lv1", Switch) \
  GROUP(roleEffect_NoiseLv2, PlayRoleEffect_NoiseLv2, "FX_noise_lv2", Switch) \
  GROUP(roleEffect_NoiseLv3, PlayRoleEffect_NoiseLv3, "FX_noise_lv3", Switch) \
  GROUP(roleEffect_NoiseLv4, PlayRoleEffect_NoiseLv4, "FX_noise_lv4", Switch) \
  GROUP(roleEffect_NoiseLv5, PlayRoleEffect_NoiseLv5, "FX_noise_lv5", Switch)
#define ROLE_EFFECTS(GROUP)     \
  ROLE_STATE_EFFECTS(GROUP)     \
  ROLE_CONDITION_EFFECTS(GROUP) \
  ROLE_NOISE_EFFECTS(GROUP) GROUP(roleEffect_Rain, PlayRoleEffect_Rain, "FX_Rain", Emitter)

namespace game {

enum class ParticleState { None, Play, Stop, SetSpeed, Release };
ENUM(ParticleState, None, Play, Stop, SetSpeed, Release)

class RoleEffect : public Component {
 public:
  using Group = std::vector<Ref<ParticleSystem>>;

  // Each group has a list and a method that drives it. ParticleState::SetSpeed multiplies the speed of an attack's
  // group by `speed`, and ParticleState::Release divides it by `speed` again.
#define GROUP(list, Play, ...) \
  Group list;                  \
  void Play(ParticleState state, float speed);
  ROLE_EFFECTS(GROUP)
#undef GROUP
  FIELDS(RoleEffect, roleEffect_Move, roleEffect_Move_Sprint, roleEffect_Attack_Fist, roleEffect_Attack_Fist_1,
         roleEffect_Attack_SingleHand_Normal, roleEffect_Attack_SingleHand_Normal_1, roleEffect_Attack_SingleHand_Hard,
         roleEffect_Attack_BotnHand_Normal, roleEffect_Attack_BotnHand_Normal_1, roleEffect_Attack_BotnHand_Hard,
         roleEffect_Attack_LongHandle_Normal, roleEffect_Attack_LongHandle_Hard, roleEffect_LayDownForward,
         roleEffect_LatDownBack, roleEffect_Jogging, roleEffect_Idle_Injury, roleEffect_Stun, roleEffect_Hurt,
         roleEffect_Heal, roleEffect_Str, roleEffect_Define, roleEffect_Radiation, roleEffect_NoiseLv1,
         roleEffect_NoiseLv2, roleEffect_NoiseLv3, roleEffect_NoiseLv4, roleEffect_NoiseLv5, roleEffect_Rain)

  // InitAllParticle fills all groups; they are empty before.
  void InitAllParticle();
  Group InitParticle(const std::string& name) const;

  void HideAllStateEffect();
  void HideAllEffect();  // all groups except the rain
  void InitNoiseObj();
  void SetActive(Object* object);
  void SetActiveFalse(Object* object);
  void SetEffectScaleToZero();
  void SetEffectScaleToOne();

 private:
  enum class Kind { Switch, Attack, LongAttack, Emitter };

  void Drive(const Group& group, Kind kind, ParticleState state, float speed);
};

}  // namespace game
