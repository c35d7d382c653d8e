// NpcFsmMgr chooses a hero's animation and what the figure holds. The states of NpcAiFsmMgr switch it. A state sets its
// animator trigger when it is entered, and again whenever FrameCheck finds the animator in another state.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

class NpcFsmMgr;
class NpcView;

// clang-format off
enum class NpcState { None, Idle, Move, Build, Repair, LevelUp, Walk, Treatment, Train, Cooking, Working, Talk, Reading };
ENUM(NpcState, None, Idle, Move, Build, Repair, LevelUp, Walk, Treatment, Train, Cooking, Working, Talk, Reading)

// NpcAnimParameters has the names of the animator's triggers, NpcStateInfo the tags of its states.
enum class NpcAnimParameters { None, IdleTrigger, MoveTrigger, BuildTrigger, LevelUpTrigger, RepairTrigger, WalkTrigger,
                               TreatmentTrigger, TrainingTrigger, CookingTrigger, TalkTrigger, WorkingTrigger, ReadingTrigger };
ENUM(NpcAnimParameters, None, IdleTrigger, MoveTrigger, BuildTrigger, LevelUpTrigger, RepairTrigger, WalkTrigger,
     TreatmentTrigger, TrainingTrigger, CookingTrigger, TalkTrigger, WorkingTrigger, ReadingTrigger)

enum class NpcStateInfo { None, Idle, Move, Build, LevelUp, Repair, Walk, Treatment, Train, Cooking, Talk, Working, Reading };
ENUM(NpcStateInfo, None, Idle, Move, Build, LevelUp, Repair, Walk, Treatment, Train, Cooking, Talk, Working, Reading)
// clang-format on

class NpcStateAbstact : public Hookable {
 public:
  Ref<NpcFsmMgr> currNpcFsmMgr;
  AnimatorStateInfo currAnimStateInfo;  // as FrameCheck last read it
  int defaultCheckId = 0;               // differs between heroes, so that no two check in the same frame
  std::string animTrigger, animStr;
  Ref<Object> prop;  // the object that the figure holds in this state
  FIELDS(NpcStateAbstact, currNpcFsmMgr, currAnimStateInfo, defaultCheckId, animTrigger, animStr, prop)

  NpcStateAbstact(NpcFsmMgr* machine, NpcAnimParameters trigger, NpcStateInfo tag);
  virtual ~NpcStateAbstact() = default;

  virtual void OnEnter();
  virtual void OnUpdate();
  virtual void OnExit();
  // FrameCheck returns false if the animator's state has another tag. It looks in every tenth frame only.
  bool FrameCheck();
  bool IsCheckFrame() const;

 private:
  Animator* FigureAnimator() const;
};

class NpcFsmMgr : public Entry {
 public:
  Ref<NpcView> currNpcView;
  NpcState currNpcState_Enum = NpcState::Idle;
  std::shared_ptr<NpcStateAbstact> currNpcState;
  Dictionary<NpcState, std::shared_ptr<NpcStateAbstact>> currNpcState_Dic;
  FIELDS(NpcFsmMgr, currNpcView, currNpcState_Enum, currNpcState, currNpcState_Dic)

  explicit NpcFsmMgr(NpcView* view);

  // ChangeFsmState returns false and changes nothing if the target is the current state or is not in the table.
  // `ignorWeight` has no effect, because states have no weights.
  bool ChangeFsmState(NpcState targetState, bool ignorWeight);
  void OnFsmUpdate();
};

}  // namespace game
