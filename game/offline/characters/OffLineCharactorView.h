// OffLineCharactorView is what the hero and every NPC have in common. In each frame a controller fills the input
// record, the view requests one behaviour, the current behaviour acts, and the record is cleared.
#pragma once

#include "game/data/roles/HudSources.h"
#include "game/offline/characters/BehaviourMachine.h"
#include "game/offline/characters/OffLineEffectCtrl.h"

namespace game::offline {

class OffLineCharactorView : public Component, public IHpBar, protected MsgSender {
 public:
  bool useSmooth = true;
  Ref<Animator> m_Anim;
  Ref<CharacterController> m_Cc;
  OffLineCharactorModel m_Data;
  std::shared_ptr<AbStractCharactorState> m_AnimState;
  std::shared_ptr<AbstractCharactorBehaviourFsmMgr> m_BehaviourStateMgr;
  std::shared_ptr<OffLineEffectCtrl> effectCtrl;
  Ref<NavAgent> m_Agent;  // only plans the way; the behaviours move the object
  Ref<SoundPlayer> sound;
  FIELDS(OffLineCharactorView, useSmooth, m_Anim, m_Cc, m_Data, m_AnimState, m_BehaviourStateMgr, effectCtrl, HpBar,
         ScreenShow, HpBarTime, m_Agent, sound)

  OffLineCharactorData& Numbers() { return m_Data.data; }
  OffLineInputInfo& Wishes() { return m_Data.inputInfo; }
  Vec3 Position() const { return Owner().Position(); }
  bool IsIndoors() const { return bool(m_Data.inputInfo.door_currEnter); }  // where no NPC can attack the character
  Vec3 PlaceOutdoors() const;                                               // in a house, the place before its door
  Behaviour Doing() const;
  bool IsDead() const { return Doing() == Behaviour::Die; }
  bool Allows(Behaviour target) const { return m_BehaviourStateMgr->currState->ChangeBehaviourState(target); }
  bool Request(Behaviour target) { return m_BehaviourStateMgr->ChangeBehaviourState(target); }

  void Init(const OffLineCharactorModel& data, std::shared_ptr<AbStractCharactorState> animState,
            std::shared_ptr<AbstractCharactorBehaviourFsmMgr> behaviourMgr);
  virtual bool IsSpeaking() const { return false; }
  virtual void BeHurt(OffLineCharactorView* sender, float dmg, HurtSendType hurtType, bool crt) = 0;

  // For the behaviours.
  void Face(Vec3 point);  // without tilting
  void FollowAgent();     // half the way to the agent's place
  void StopAgent();
  void PlaySwing();  // the weapon's two swings in turn, at the attack speed
  void PlayBlow(CharactorState blow);
  void ShowReach(float landsIn, bool strong = false);  // draws the arc of a blow that lands in `landsIn` seconds
  void HideReach();                                    // for a blow that does not land
  void ShowHpBar(bool shown);

  Vec3 ScreenPoint() const override;
  float HpRate() const override;
  float VitRate() const override;
  float DisableHpRate() const override;
  BloodType GetBloodType() const override {
    HOOK_INLINE(&OffLineCharactorView::GetBloodType, this);
    return BloodType::Other;
  }

  void OnCreated() override;
  void OnStarted() override;
  void OnStep() override;
  void OnDestroyed() override;

 protected:
  struct Wound {
    float size = 0;
    bool critical = false;
  };

  // TakeBlow rolls for a critical blow, and subtracts from the hit points what the defence lets through.
  Wound TakeBlow(OffLineCharactorView& sender, float dmg);
  void ShowDamage(DamageInfoType type, float size);
};

}  // namespace game::offline
