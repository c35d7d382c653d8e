// AnimatorBaseModel and its classes stand between a figure of the base and its animator: they turn "move", "attack" or
// "die" into the animator's parameters, and tell which state it is in. content/Animators/Monster.json is an animator
// that fits. Without an animator they do nothing.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

class AnimatorBaseModel : public Component {
 public:
  Ref<Animator> ani;
  bool canMove = true, canAttack = true;
  int canControlSwitch = 0;  // how many callers have taken control away and not given it back
  FIELDS(AnimatorBaseModel, ani, canMove, canAttack, canControlSwitch)

  virtual void Move();
  virtual void Prepare();
  virtual void Attack();
  virtual void Die();
  virtual void Hit();
  void AnimSpeed(float speed);

  virtual void CanNotControl();
  virtual void CanControl();
  void SetControlSwitch(bool b);
  // ForceChangePrepare goes through the control state back to the ready pose.
  virtual void ForceChangePrepare();
  Routine ChangeToPrepare();

  int CurrentHash() const;
  virtual bool MoveState() const;
  virtual bool PrepareState() const;
  virtual bool AttackState() const;
  bool CanMoveState() const;
  bool CanAttackState() const;
  bool CanControlSwitch() const;

  void OnCreated() override;

 protected:
  bool IsIn(std::string_view path) const { return ani && ani->CurrentState().path == path; }
  bool HasAnimator() const;  // logs it if there is no animator
  void StartAttack(int number);
  void SetAtFullSpeed(const std::string& parameter, float value);
  void SetControl(int value);
};

class AnimatorMonsterBaseModel : public AnimatorBaseModel {
 public:
  FIELDS(AnimatorMonsterBaseModel)

  void Attack() override;  // one of two attacks, by chance
  static int GetRandomNumber();
};

class AnimatorHeroBaseModel : public AnimatorBaseModel {
 public:
  FIELDS(AnimatorHeroBaseModel)

  void Skill();
  void Pick();
  virtual void ArmsAttack(int attackNumber);
  void Search(bool search);
  void Defence(bool def);
  void Arms(bool arms);
  void Speed(float speed);
  void Weakness(float weakness);
  float GetAnimFloat(const std::string& name) const;

  virtual bool SkillState() const;
  virtual bool PickState() const;
  virtual bool SearchState() const;
  bool AttackState() const override;  // true in any of the four states below
  bool ArmsAttackState_1_0() const;
  bool ArmsAttackState_2_0() const;
  bool ArmsAttackState_1_1() const;
  bool ArmsAttackState_2_1() const;

 private:
  void Trigger(const std::string& action);
};

}  // namespace game
