// Chooses the avatar's animation. The machine decides nothing by itself; a state sets its trigger when it is entered,
// and again whenever it finds the animator showing something else.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"
#include "game/base/avatar/RoleStates.h"

namespace game {

class CharactorFsmMgr;
class CharactorView;

class CharactorState_Abstract : public Hookable {
 public:
  Ref<CharactorFsmMgr> currRoleFsm_Mgr;
  AnimatorStateInfo currAnimatorStateInfo;  // as FrameCheck last read it
  std::string triggerStr;
  std::string infoStr;  // the tag it expects; if empty, it expects none
  FIELDS(CharactorState_Abstract, currRoleFsm_Mgr, currAnimatorStateInfo, triggerStr, infoStr)

  CharactorState_Abstract(CharactorFsmMgr* machine, RoleAnimTrigger trigger, RoleStateInfo info);
  virtual ~CharactorState_Abstract() = default;

  virtual void OnEnter();
  virtual void OnUpdate();
  virtual void OnDataUpdate();
  virtual void OnExit();
  virtual void SetEffectSpeed(float speed);
  virtual void ReleaseEffectSpeed(float speed);

  // False if the animator shows another tag. It looks in every tenth frame only.
  bool FrameCheck();

 protected:
  CharactorView& View() const;
};

class CharactorFsmMgr : public Entry {
 public:
  Ref<CharactorView> currView;
  RoleState currCharactorState_Enum = RoleState::Idle_Normal;
  std::shared_ptr<CharactorState_Abstract> currCharactorState;
  // Standing and walking; scripts may add more.
  Dictionary<RoleState, std::shared_ptr<CharactorState_Abstract>> currCharactorState_Dic;
  FIELDS(CharactorFsmMgr, currView, currCharactorState_Enum, currCharactorState, currCharactorState_Dic)

  explicit CharactorFsmMgr(CharactorView* view);

  // False, and nothing changes, for the current state or one that is not in the table. States have no weights.
  bool ChangeFsmState(RoleState target, bool ignorWeight);
  void OnCharactorStateUpdate();
  void ClearAnim();
};

}  // namespace game
