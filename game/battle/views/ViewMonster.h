// ViewMonster is the figure of a monster. It follows the simulation's Monster one tick behind, and plays the clip of
// the monster's state.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/ParticleSystem.h"
#include "game/base/avatar/RoleEffect.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/views/View.h"

namespace game {

enum class HideState { None, Show, Hide };
ENUM(HideState, None, Show, Hide)

class ViewMonster : public View, public IMonsterView, public IHpBar {
 public:
  Ref<MonsterEntity> entity;
  std::vector<Ref<ParticleSystem>> hitPs, roleEffect_Hurt;
  bool isChase = false;  // the figure is on its way to the latest tick's position
  double startTime = 0;
  FPVec3 oldPosition, oldRotation;
  float hpBarOffest = 1.5f;  // replaced by the height of the figure's child "Crown", if it has one
  HideState hideState{};
  FIELDS(ViewMonster, entity, hitPs, roleEffect_Hurt, isChase, startTime, oldPosition, oldRotation, hpBarOffest,
         hideState)

  void Link(Entry& monster) override;
  void Hide() override;  // sinks the figure into the ground

  void RePosRot() override;
  void SetAnimParameter(MonsterAnimParameters parameter, int value) override;
  void SetHpRate(float rate) override;
  void DoHitParticle() override;
  void PlayEffect_Hurt() override;  // lasts half a second; further hits do not prolong it
  void PlayEffect_Hurt(ParticleState state);
  void Effect_Hurt();
  std::vector<Ref<ParticleSystem>> InitParticle(const std::string& name) const;

  // SetRoleHide to SetActiveFalse are for scripts.
  void SetRoleHide(HideState state);
  void SetTargetLayer(int layer);
  void SetActive(Object* object);
  void SetActiveFalse(Object* object);

  IHpBar* Bar() override { return this; }
  Vec3 ScreenPoint() const override;
  float HpRate() const override;
  BloodType GetBloodType() const override {
    HOOK_INLINE(&ViewMonster::GetBloodType, this);
    return BloodType::Other;
  }
  bool IsHarmless() const override;  // while it eats, and if the local player has tamed it
  bool LayerHide() const override {
    HOOK_INLINE(&ViewMonster::LayerHide, this);
    return hideState == HideState::Hide;
  }
  void HpBarConstruct() override;
  void HpBarDestruct() override;

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void BeginBlow();
  Routine PlayHitLater();

  Ref<Animator> animator_;
  std::string trigger_;
  float hpRate_ = 1;
};

// MonsterVoice, on a monster's template, plays the monster's cries when it gives chase, strikes and dies.
class MonsterVoice : public Component {
 public:
  std::string voice;  // "skitter" has the sounds skitter_idle, skitter_attack and skitter_die
  FIELDS(MonsterVoice, voice)

  void OnStarted() override;

 private:
  void Answer(const AnimatorStateInfo& state);

  double quietUntil_ = 0;
};

}  // namespace game
