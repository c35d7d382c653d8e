#include "game/base/night/AnimatorModels.h"

#include "engine/core/Random.h"

namespace game {

void AnimatorBaseModel::OnCreated() {
  ani = Owner().Get<Animator>();
  canMove = true;
}

bool AnimatorBaseModel::HasAnimator() const {
  if (!ani) Log::Info("Animator ani is null! ");
  return bool(ani);
}

void AnimatorBaseModel::SetAtFullSpeed(const std::string& parameter, float value) {
  if (!ani) return;
  ani->speed = 1;
  ani->SetFloat(parameter, value);
}

void AnimatorBaseModel::SetControl(int value) {
  if (ani && ani->HasState("Base.Control")) ani->SetInt("Control", value);
}

void AnimatorBaseModel::StartAttack(int number) {
  if (!CanAttackState() || !HasAnimator()) return;
  ani->SetBool("Move", false);
  ani->SetBool("Prepare", false);
  SetAtFullSpeed("Attack", float(number));
}

void AnimatorBaseModel::Move() {
  HOOK(&AnimatorBaseModel::Move, this);
  if (!HasAnimator()) return;
  if (PrepareState()) ani->SetBool("Prepare", false);
  ani->SetInt("Attack", 0);
  SetAtFullSpeed("Move", 1);
}

void AnimatorBaseModel::Prepare() {
  HOOK(&AnimatorBaseModel::Prepare, this);
  if (!HasAnimator()) return;
  ani->SetBool("Move", false);
  ani->SetInt("Attack", 0);
  ani->SetBool("Prepare", true);
}

void AnimatorBaseModel::Attack() {
  HOOK(&AnimatorBaseModel::Attack, this);
  StartAttack(1);
}

void AnimatorBaseModel::Die() {
  HOOK(&AnimatorBaseModel::Die, this);
  if (!HasAnimator()) return;
  ani->ResetTrigger("Hit");
  SetAtFullSpeed("Die", 1);
}

void AnimatorBaseModel::Hit() {
  HOOK(&AnimatorBaseModel::Hit, this);
  if (!IsIn("Base.Hit") && HasAnimator()) SetAtFullSpeed("Hit", 1);
}

void AnimatorBaseModel::AnimSpeed(float speed) {
  HOOK(&AnimatorBaseModel::AnimSpeed, this, speed);
  if (ani) ani->speed = speed;
}

void AnimatorBaseModel::CanNotControl() {
  HOOK(&AnimatorBaseModel::CanNotControl, this);
  SetControlSwitch(true);
  SetControl(1);
  if (ani) ani->ResetTrigger("Hit");
}

void AnimatorBaseModel::CanControl() {
  HOOK(&AnimatorBaseModel::CanControl, this);
  SetControlSwitch(false);
  SetControl(0);
  if (ani) ani->ResetTrigger("Hit");
}

void AnimatorBaseModel::SetControlSwitch(bool b) {
  HOOK(&AnimatorBaseModel::SetControlSwitch, this, b);
  canControlSwitch = std::max(0, canControlSwitch + (b ? 1 : -1));
}

void AnimatorBaseModel::ForceChangePrepare() {
  HOOK(&AnimatorBaseModel::ForceChangePrepare, this);
  SetControl(1);
  Run(ChangeToPrepare());
}

Routine AnimatorBaseModel::ChangeToPrepare() {
  HOOK_ROUTINE(&AnimatorBaseModel::ChangeToPrepare, this);
  AWAIT(EndOfFrame());
  SetControl(0);
}

int AnimatorBaseModel::CurrentHash() const {
  HOOK(&AnimatorBaseModel::CurrentHash, this);
  return ani ? ani->CurrentState().PathHash() : 0;
}

bool AnimatorBaseModel::MoveState() const {
  HOOK(&AnimatorBaseModel::MoveState, this);
  return IsIn("Base.Move");
}

bool AnimatorBaseModel::PrepareState() const {
  HOOK(&AnimatorBaseModel::PrepareState, this);
  return IsIn("Base.Prepare");
}

bool AnimatorBaseModel::AttackState() const {
  HOOK(&AnimatorBaseModel::AttackState, this);
  return IsIn("Base.Attack");
}

bool AnimatorBaseModel::CanMoveState() const {
  HOOK(&AnimatorBaseModel::CanMoveState, this);
  return canMove && CanControlSwitch() && (PrepareState() || MoveState());
}

bool AnimatorBaseModel::CanAttackState() const {
  HOOK(&AnimatorBaseModel::CanAttackState, this);
  return canAttack && CanControlSwitch();
}

bool AnimatorBaseModel::CanControlSwitch() const {
  HOOK(&AnimatorBaseModel::CanControlSwitch, this);
  return canControlSwitch == 0;
}

void AnimatorMonsterBaseModel::Attack() {
  HOOK_OVER(&AnimatorMonsterBaseModel::Attack, AnimatorBaseModel::Attack, this);
  if (!CanAttackState() || AttackState()) return;
  if (!ani) return Log::Warning("Animator ani is null!");
  StartAttack(1);
  ani->SetFloat("RollAtk", float(GetRandomNumber()));
}

int AnimatorMonsterBaseModel::GetRandomNumber() {
  HOOK(&AnimatorMonsterBaseModel::GetRandomNumber);
  return Random::Range(0, 2);
}

void AnimatorHeroBaseModel::Trigger(const std::string& action) {
  if (!ani) return;
  ani->ResetTrigger("Skill");
  ani->ResetTrigger("Pick");
  if (ani->GetInt("Control") == 1) SetControl(0);
  if (ani->HasState("Base." + action)) SetAtFullSpeed(action, 1);
}

void AnimatorHeroBaseModel::Skill() {
  HOOK(&AnimatorHeroBaseModel::Skill, this);
  Trigger("Skill");
}

void AnimatorHeroBaseModel::Pick() {
  HOOK(&AnimatorHeroBaseModel::Pick, this);
  Trigger("Pick");
}

void AnimatorHeroBaseModel::ArmsAttack(int attackNumber) {
  HOOK(&AnimatorHeroBaseModel::ArmsAttack, this, attackNumber);
  StartAttack(attackNumber);
}

void AnimatorHeroBaseModel::Search(bool search) {
  HOOK(&AnimatorHeroBaseModel::Search, this, search);
  SetAtFullSpeed("Search", search);
}

void AnimatorHeroBaseModel::Defence(bool def) {
  HOOK(&AnimatorHeroBaseModel::Defence, this, def);
  SetAtFullSpeed("Defence", def);
}

void AnimatorHeroBaseModel::Arms(bool arms) {
  HOOK(&AnimatorHeroBaseModel::Arms, this, arms);
  SetAtFullSpeed("Arms", arms);
}

void AnimatorHeroBaseModel::Speed(float speed) {
  HOOK(&AnimatorHeroBaseModel::Speed, this, speed);
  SetAtFullSpeed("Speed", speed);
}

void AnimatorHeroBaseModel::Weakness(float weakness) {
  HOOK(&AnimatorHeroBaseModel::Weakness, this, weakness);
  SetAtFullSpeed("Weakness", weakness);
}

float AnimatorHeroBaseModel::GetAnimFloat(const std::string& name) const {
  HOOK(&AnimatorHeroBaseModel::GetAnimFloat, this, name);
  return ani ? ani->GetFloat(name) : 0;
}

bool AnimatorHeroBaseModel::SkillState() const {
  HOOK(&AnimatorHeroBaseModel::SkillState, this);
  return IsIn("Base.Skill");
}

bool AnimatorHeroBaseModel::PickState() const {
  HOOK(&AnimatorHeroBaseModel::PickState, this);
  return IsIn("Base.Pick");
}

bool AnimatorHeroBaseModel::SearchState() const {
  HOOK(&AnimatorHeroBaseModel::SearchState, this);
  return IsIn("Base.Search");
}

bool AnimatorHeroBaseModel::AttackState() const {
  HOOK_OVER(&AnimatorHeroBaseModel::AttackState, AnimatorBaseModel::AttackState, this);
  return ArmsAttackState_1_0() || ArmsAttackState_2_0() || ArmsAttackState_1_1() || ArmsAttackState_2_1();
}

bool AnimatorHeroBaseModel::ArmsAttackState_1_0() const {
  HOOK(&AnimatorHeroBaseModel::ArmsAttackState_1_0, this);
  return IsIn("Base.Attack1Arms0");
}

bool AnimatorHeroBaseModel::ArmsAttackState_2_0() const {
  HOOK(&AnimatorHeroBaseModel::ArmsAttackState_2_0, this);
  return IsIn("Base.Attack2Arms0");
}

bool AnimatorHeroBaseModel::ArmsAttackState_1_1() const {
  HOOK(&AnimatorHeroBaseModel::ArmsAttackState_1_1, this);
  return IsIn("Base.Attack1Arms1");
}

bool AnimatorHeroBaseModel::ArmsAttackState_2_1() const {
  HOOK(&AnimatorHeroBaseModel::ArmsAttackState_2_1, this);
  return IsIn("Base.Attack2Arms1");
}

TYPES(AnimatorBaseModel, AnimatorMonsterBaseModel, AnimatorHeroBaseModel);

}  // namespace game
