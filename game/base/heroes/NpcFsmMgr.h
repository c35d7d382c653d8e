// Chooses a hero's animation and what they hold. The machine decides nothing: the AI's states switch it. A state sets
// its trigger when it is entered, and again whenever it finds the animator showing something else.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

class NpcFsmMgr;
class NpcView;

// clang-format off
enum class NpcState { None, Idle, Move, Build, Repair, LevelUp, Walk, Treatment, Train, Cooking, Working, Talk, Reading };
ENUM(NpcState, None, Idle, Move, Build, Repair, LevelUp, Walk, Treatment, Train, Cooking, Working, Talk, Reading)

// The animator knows these two by their members' names: its triggers, and the tags of its states.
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
  int defaultCheckId = 0;               // so that no two heroes check in the same frame
  std::string animTrigger, animStr;
  Ref<Object> prop;  // shown while the state lasts
  FIELDS(NpcStateAbstact, currNpcFsmMgr, currAnimStateInfo, defaultCheckId, animTrigger, animStr, prop)

  NpcStateAbstact(NpcFsmMgr* machine, NpcAnimParameters trigger, NpcStateInfo tag);
  virtual ~NpcStateAbstact() = default;

  virtual void OnEnter();
  virtual void OnUpdate();
  virtual void OnExit();
  // False if the animator shows another tag. It looks in every tenth frame only.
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

  // False, and nothing changes, for the current state or one that is not in the table. States have no weights.
  bool ChangeFsmState(NpcState targetState, bool ignorWeight);
  void OnFsmUpdate();
};

}  // namespace game
