// The avatar's states that do more than set a trigger, and the type registration by which scripts can make any state.
#include "game/base/avatar/CharactorStates.h"

#include "game/base/avatar/CharactorView.h"

namespace game {
namespace {

// One row of the table in which AttackAnimCheck looks up the state to enter for an attack kind and
// a weapon.
struct Swing {
  RoleAttackType attack;
  WeaponType weapon;
  RoleState state;
};

// Each pair of attack and weapon stands here at most once, so one lookup finds one state or none.
// Strong with Bat gives Attack_Bat_Hard, for example. Strong with Empty has no row, so that attack
// leaves the current state as it is.
constexpr Swing kSwings[] = {{RoleAttackType::Light, WeaponType::Empty, RoleState::Attack_Light},
                             {RoleAttackType::Light, WeaponType::Bat, RoleState::Attack_Bat_Light},
                             {RoleAttackType::Light, WeaponType::Axe, RoleState::Attack_Axe_Light},
                             {RoleAttackType::Light, WeaponType::Lance, RoleState::Attack_Lance_Light},
                             {RoleAttackType::Strong, WeaponType::Bat, RoleState::Attack_Bat_Hard},
                             {RoleAttackType::Strong, WeaponType::Axe, RoleState::Attack_Axe_Hard},
                             {RoleAttackType::Strong, WeaponType::Lance, RoleState::Attack_Lance_Hard}};

}  // namespace

void CharactorState_Idle::IdleStateCheck() {
  HOOK(&CharactorState_Idle::IdleStateCheck, this);
}

// The weapon is read from the view at the moment of the call, so a weapon taken since the attack
// began counts. While m_atkType is None, no row matches and nothing changes.
void CharactorState_Attack::AttackAnimCheck() {
  HOOK(&CharactorState_Attack::AttackAnimCheck, this);
  for (const Swing& swing : kSwings) {
    if (swing.attack == m_atkType && swing.weapon == View().weaponType)
      currRoleFsm_Mgr->ChangeFsmState(swing.state, false);
  }
}

void CharactorState_Attack_Light::SetAnimSpeed() {
  HOOK(&CharactorState_Attack_Light::SetAnimSpeed, this);
}

// The factor multiplies the speed that the group already has. ReleaseEffectSpeed must later get
// the same factor, once for each call made here, or the effect keeps a changed speed.
void CharactorState_Attack_Axe_Hard::SetEffectSpeed(float speed) {
  HOOK_OVER(&CharactorState_Attack_Axe_Hard::SetEffectSpeed, CharactorState_Abstract::SetEffectSpeed, this, speed);
  View().roleEffect->PlayRoleEffect_Attack_BotnHand_Hard(ParticleState::SetSpeed, speed);
}

void CharactorState_Attack_Axe_Hard::ReleaseEffectSpeed(float speed) {
  HOOK_OVER(&CharactorState_Attack_Axe_Hard::ReleaseEffectSpeed, CharactorState_Abstract::ReleaseEffectSpeed, this,
            speed);
  View().roleEffect->PlayRoleEffect_Attack_BotnHand_Hard(ParticleState::Release, speed);
}

void CharactorStateAbstact::OnEnter() {
  HOOK(&CharactorStateAbstact::OnEnter, this);
  currCharactorFsmMgr->ClearAnim();
}

void CharactorStateAbstact::OnUpdate() {
  HOOK(&CharactorStateAbstact::OnUpdate, this);
}

void CharactorStateAbstact::OnExit() {
  HOOK(&CharactorStateAbstact::OnExit, this);
}

// A name added to PLAIN_CHARACTOR_STATES is both declared in the header and registered here. A
// state with code or fields of its own must be added by hand to the TYPES list below.
#define STATE(Name) TYPES(CharactorState_##Name);
PLAIN_CHARACTOR_STATES(STATE)
#undef STATE
TYPES(CharactorState_Idle, CharactorState_Idle_HaveWeapon, CharactorState_Attack, CharactorState_Attack_Light,
      CharactorState_Attack_Axe_Hard, CharactorStateIdle, CharactorStateWalk);

}  // namespace game
