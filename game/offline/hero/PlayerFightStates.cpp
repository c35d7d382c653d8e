// The hero's states for striking, blocking, throwing, reeling and dying.
#include "game/audio/AudioController.h"
#include "game/base/heroes/WayHome.h"
#include "game/battle/views/Cues.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/Offline.h"
#include "game/offline/hero/PlayerOffLineMethodCtrl.h"
#include "game/offline/hero/PlayerStates.h"

namespace game::offline {
namespace {

constexpr float kBlowJolt = 0.16f;
constexpr float kLiesDead = 3;  // seconds until the stop ends

struct WeaponManner {
  WeaponSkillType skill{};
  std::optional<CharactorState> skillAnimation{};
  const char* hitSound = "Sound/hit_bat";
};

WeaponManner MannerOf(WeaponCommonType weapon) {
  switch (weapon) {
    case WeaponCommonType::Bat:
      return {WeaponSkillType::Bat, CharactorState::Atk_Bat_Skill};
    case WeaponCommonType::Axe:
      return {WeaponSkillType::Axe, CharactorState::Atk_Axe_Skill, "Sound/hit_axe"};
    case WeaponCommonType::Knife:
      return {WeaponSkillType::Knife, CharactorState::Atk_Knife_Skill, "Sound/hit_knife"};
    default:
      return {};
  }
}

}  // namespace

bool PlayerAttackState::ChangeBehaviourState(Behaviour target) {
  HOOK_OVER(&PlayerAttackState::ChangeBehaviourState, PlayerState::ChangeBehaviourState, this, target);
  return Overpowers(target);
}

void PlayerAttackState::Begin(float checkTime, float length) {
  inputInfo().ClearTargets();
  check = false;
  atkCheckTime = TimeAt(checkTime, dataInfo().spd_Atk);
  atkEndTime = TimeAt(length, dataInfo().spd_Atk);
  const bool aimsAtPoint = GlobalConfig::IsOnPhone();
  View().Face(aimsAtPoint ? inputInfo().atkVote : View().Position() + inputInfo().atkVote);
  View().ShowReach(atkCheckTime, m_State == Behaviour::Atk_Skill);
  method().UseVit(-dataInfo().useVit_AtkNormal);
}

void PlayerAttackState::Land(bool hit) {
  check = true;
  if (!hit) return;
  AudioController::Instance().SoundPlay(MannerOf(dataInfo().weaponType).hitSound);
  cue::Jolt(View().Owner().Forward() * kBlowJolt);
  SendMsgEasy(MainPVPView::Damage);
}

void PlayerAttackState::OnExit() {
  HOOK_OVER(&PlayerAttackState::OnExit, AbStractCharactorBehaviourState::OnExit, this);
  if (!std::exchange(check, false)) View().HideReach();
  View().m_Anim->speed = 1;
}

void PlayerAttackNormalState::OnEnter() {
  HOOK(&PlayerAttackNormalState::OnEnter, this);
  Begin(dataInfo().time_AtkCheck_Normal, dataInfo().time_Atk_Normal);
  View().PlaySwing();
}

void PlayerAttackNormalState::OnExcute() {
  HOOK(&PlayerAttackNormalState::OnExcute, this);
  CountDown(atkCheckTime);
  if (atkCheckTime <= 0 && !check) DoAttack();
  CountDown(atkEndTime);
  if (atkEndTime <= 0) End();
}

void PlayerAttackNormalState::DoAttack() {
  HOOK(&PlayerAttackNormalState::DoAttack, this);
  if (dataInfo().weaponType == WeaponCommonType::None) cue::Fist(View().Position());
  View().sound->Play_Weapon_Light();
  Land(LNPCGlobalInfo::Manager().Attack(&View()));
}

// A skill costs vitality in addition to that of a blow, and may leave less than 0.
void PlayerAttackSkillState::OnEnter() {
  HOOK(&PlayerAttackSkillState::OnEnter, this);
  OffLineCharactorData& data = dataInfo();
  Begin(data.time_AtkCheck_Skill, data.time_Atk_Skill);
  data.vit -= data.useVit_AtkSKill;
  data.cd_AtkSkill = data.time_Atk_Skill_CD;
  SendMsgEasy(PvP_RoleSkillPanel::SetAttackHightCD, FP::FromFloat(data.cd_AtkSkill));
  if (const auto animation = MannerOf(data.weaponType).skillAnimation) View().PlayBlow(*animation);
}

void PlayerAttackSkillState::OnExcute() {
  HOOK(&PlayerAttackSkillState::OnExcute, this);
  if (!CountDown(atkCheckTime) && !check) DoAttack();
  if (!CountDown(atkEndTime)) End();
}

void PlayerAttackSkillState::DoAttack() {
  HOOK(&PlayerAttackSkillState::DoAttack, this);
  View().sound->Play_Weapon_Skill();
  Land(LNPCGlobalInfo::Manager().SkillAttack(&View(), MannerOf(dataInfo().weaponType).skill));
}

bool PlayerDefenceState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerDefenceState::ChangeBehaviourState, this, target);
  using enum CharactorBehaviourState;
  const bool exhausted = dataInfo().vit <= 0;
  if (IsAnyOf(target, {Idle, Move, Treat})) return !exhausted;
  if (target == LayDown && exhausted) return true;
  if (IsAnyOf(target, {Stun, LayDown, Hurt})) return !CheckForward();
  return IsAnyOf(target, {OpenDoor, OpenDoorList, Depot, Die, StateEnd});
}

void PlayerDefenceState::OnEnter() {
  HOOK(&PlayerDefenceState::OnEnter, this);
  inputInfo().ClearTargets();
  Show(CharactorState::Defence);
}

void PlayerDefenceState::OnExcute() {
  HOOK(&PlayerDefenceState::OnExcute, this);
  DoDefence();
}

void PlayerDefenceState::DoDefence() {
  HOOK(&PlayerDefenceState::DoDefence, this);
  if (dataInfo().vit > 0) return View().Face(View().Position() + inputInfo().defVote);
  inputInfo().isLayDown_Forward = true;
  Request(Behaviour::LayDown);
}

bool PlayerDefenceState::CheckForward() {
  HOOK(&PlayerDefenceState::CheckForward, this);
  return true;
}

void PlayerThrowState::OnEnter() {
  HOOK(&PlayerThrowState::OnEnter, this);
  inputInfo().ClearTargets();
  throwTime = dataInfo().time_Throw;
  throwStone = false;
  Show(CharactorState::Throw);
  View().Face(View().Position() + inputInfo().throwDir);
}

void PlayerThrowState::OnExcute() {
  HOOK(&PlayerThrowState::OnExcute, this);
  if (!CountDown(throwTime)) End();
  if (throwTime <= time && !std::exchange(throwStone, true)) method().CreateBrick();
}

bool PlayerReactionState::ChangeBehaviourState(Behaviour target) {
  HOOK_OVER(&PlayerReactionState::ChangeBehaviourState, PlayerState::ChangeBehaviourState, this, target);
  return Overpowers(target);
}

void PlayerReactionState::OnEnter() {
  HOOK_OVER(&PlayerReactionState::OnEnter, AbStractCharactorBehaviourState::OnEnter, this);
  OffLineInputInfo& input = inputInfo();
  input.ClearTargets();
  if (m_State == Behaviour::LayDown) {
    hurtTime = dataInfo().time_LayDown;
    if (input.isLayDown_Forward || input.isLayDown_Back)
      Show(input.isLayDown_Forward ? CharactorState::LayDown_Forward : CharactorState::LayDown_Back);
  } else {
    const bool stunned = m_State == Behaviour::Stun;
    hurtTime = stunned ? dataInfo().time_Stun : dataInfo().time_Hurt;
    Show(stunned ? CharactorState::Stun : CharactorState::Hurt);
  }
}

void PlayerReactionState::OnExcute() {
  HOOK_OVER(&PlayerReactionState::OnExcute, AbStractCharactorBehaviourState::OnExcute, this);
  if (!CountDown(hurtTime)) End();
}

bool PlayerDeadState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerDeadState::ChangeBehaviourState, this, target);
  return false;
}

void PlayerDeadState::OnEnter() {
  HOOK(&PlayerDeadState::OnEnter, this);
  Hero().state = CharactorState::Die;
  CloseDepotPanel();
  View().ShowHpBar(false);
  Show(CharactorState::Die);
  View().sound->Stop_Move_Jogging();
  AudioController::Instance().SoundPlay("Sound/death");
  inputInfo().ClearTargets();
  constexpr TxT kFellToPeople{22009}, kFellToMonsters{22010};
  TellHeroIsCarriedHome(model::Dungeon().dungeonGUID, Hero().wasHurtByMonster ? kFellToMonsters : kFellToPeople);
  if (OffLineScene* scene = OffLineScene::Current()) scene->KeepFinds();  // from now on the bag is lost
  if (GameScene* scene = GameScene::scene()) scene->Run(BackScene());
}

void PlayerDeadState::CloseDepotPanel() {
  HOOK(&PlayerDeadState::CloseDepotPanel, this);
  UIWindows::CloseWindow(WindowID::PVP_RoleUseItemTipPanel);
  UIWindows::CloseWindow(WindowID::PVECarTrunkPanel);
}

Routine PlayerDeadState::BackScene() {
  HOOK_ROUTINE(&PlayerDeadState::BackScene);
  AWAIT(Seconds(kLiesDead));
  if (OffLineScene* scene = OffLineScene::Current()) scene->CloseScene(OffLineScene::kDied);
}

}  // namespace game::offline
