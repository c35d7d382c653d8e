// CharactorFsmMgr chooses the avatar's animation. It changes its state only when it is told to. A state sets its
// animator trigger when it is entered, and again whenever FrameCheck finds the animator in another state.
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
  std::string infoStr;  // the tag that the animator's state should have; empty: any
  FIELDS(CharactorState_Abstract, currRoleFsm_Mgr, currAnimatorStateInfo, triggerStr, infoStr)

  CharactorState_Abstract(CharactorFsmMgr* machine, RoleAnimTrigger trigger, RoleStateInfo info);
  virtual ~CharactorState_Abstract() = default;

  virtual void OnEnter();
  virtual void OnUpdate();
  virtual void OnDataUpdate();
  virtual void OnExit();
  virtual void SetEffectSpeed(float speed);
  virtual void ReleaseEffectSpeed(float speed);

  // FrameCheck returns false if the animator's state has another tag. It looks in every tenth frame only.
  bool FrameCheck();

 protected:
  CharactorView& View() const;
};

class CharactorFsmMgr : public Entry {
 public:
  enum class CharactorAnimParameters { None, ToIdle, ToMove, CurrState };  // of the animator

  Ref<CharactorView> currView;
  RoleState currCharactorState_Enum = RoleState::Idle_Normal;
  std::shared_ptr<CharactorState_Abstract> currCharactorState;
  // The machine is made with the states for standing and walking; scripts may add more.
  Dictionary<RoleState, std::shared_ptr<CharactorState_Abstract>> currCharactorState_Dic;
  FIELDS(CharactorFsmMgr, currView, currCharactorState_Enum, currCharactorState, currCharactorState_Dic)

  explicit CharactorFsmMgr(CharactorView* view);

  // ChangeFsmState returns false and changes nothing if `target` is the current state or is not in the table.
  // `ignorWeight` has no effect, because states have no weights.
  bool ChangeFsmState(RoleState target, bool ignorWeight);
  void OnCharactorStateUpdate();
  void ClearAnim();
};

ENUM(CharactorFsmMgr::CharactorAnimParameters, None, ToIdle, ToMove, CurrState)

}  // namespace game
