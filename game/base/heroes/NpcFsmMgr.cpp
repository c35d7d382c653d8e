#include "game/base/heroes/NpcFsmMgr.h"

#include "game/base/heroes/NpcView.h"

// Each STATE names a state's class, its key and tag, its trigger, and the prop that the figure holds in it.
#define NPC_ANIMATIONS(STATE)                                      \
  STATE(NpcStateIdle, Idle, IdleTrigger, nullptr)                  \
  STATE(NpcStateMove, Move, MoveTrigger, nullptr)                  \
  STATE(NpcStateBuild, Build, BuildTrigger, view->hammerObj)       \
  STATE(NpcStateLevelUp, LevelUp, LevelUpTrigger, view->hammerObj) \
  STATE(NpcStateRepair, Repair, RepairTrigger, view->hammerObj)    \
  STATE(NpcStateSlowlyMove, Walk, WalkTrigger, nullptr)            \
  STATE(NpcStateTreatment, Treatment, TreatmentTrigger, nullptr)   \
  STATE(NpcStateTrain, Train, TrainingTrigger, nullptr)            \
  STATE(NpcStateReading, Reading, ReadingTrigger, view->bookObj)   \
  STATE(NpcStateCooking, Cooking, CookingTrigger, nullptr)         \
  STATE(NpcStateWorking, Working, WorkingTrigger, nullptr)         \
  STATE(NpcStateTalk, Talk, TalkTrigger, nullptr)

namespace game {

#define STATE(Class, ...)                   \
  struct Class : NpcStateAbstact {          \
    using NpcStateAbstact::NpcStateAbstact; \
    FIELDS(Class)                           \
  };                                        \
  TYPES(Class);
NPC_ANIMATIONS(STATE)
#undef STATE

NpcStateAbstact::NpcStateAbstact(NpcFsmMgr* machine, NpcAnimParameters trigger, NpcStateInfo tag)
    : currNpcFsmMgr(machine),
      defaultCheckId(machine->currNpcView->currNpcId % 1000),
      animTrigger(EnumName(trigger)),
      animStr(EnumName(tag)) {}

Animator* NpcStateAbstact::FigureAnimator() const {
  return currNpcFsmMgr->currNpcView->ctrl->anim.Get();
}

void NpcStateAbstact::OnEnter() {
  HOOK(&NpcStateAbstact::OnEnter, this);
  if (prop) prop->SetActive(true);
  if (Animator* animator = FigureAnimator()) animator->SetTrigger(animTrigger);
}

void NpcStateAbstact::OnUpdate() {
  HOOK(&NpcStateAbstact::OnUpdate, this);
  if (!FrameCheck()) FigureAnimator()->SetTrigger(animTrigger);
}

void NpcStateAbstact::OnExit() {
  HOOK(&NpcStateAbstact::OnExit, this);
  if (prop) prop->SetActive(false);
  // A trigger that the animator has not used yet would otherwise play a state that has ended meanwhile.
  if (Animator* animator = FigureAnimator()) animator->ResetTrigger(animTrigger);
}

bool NpcStateAbstact::IsCheckFrame() const {
  HOOK_AS("NpcStateAbstact.get__FrameCheck", &NpcStateAbstact::IsCheckFrame, this);
  return (Clock::FrameNumber() + defaultCheckId) % 10 == 0;
}

bool NpcStateAbstact::FrameCheck() {
  HOOK(&NpcStateAbstact::FrameCheck, this);
  if (!IsCheckFrame() || animStr.empty() || !FigureAnimator()) return true;
  currAnimStateInfo = FigureAnimator()->CurrentState();
  return currAnimStateInfo.IsTag(animStr);
}

NpcFsmMgr::NpcFsmMgr(NpcView* view) : currNpcView(view) {
  HOOK_NEW(view);
#define STATE(Class, key, trigger, held)                                                                             \
  currNpcState_Dic.Add(NpcState::key, std::make_shared<Class>(this, NpcAnimParameters::trigger, NpcStateInfo::key)); \
  currNpcState_Dic[NpcState::key]->prop = held;
  NPC_ANIMATIONS(STATE)
#undef STATE
  currNpcState = currNpcState_Dic.Get(currNpcState_Enum);
}

bool NpcFsmMgr::ChangeFsmState(NpcState targetState, bool ignorWeight) {
  HOOK(&NpcFsmMgr::ChangeFsmState, this, targetState, ignorWeight);
  if (targetState == currNpcState_Enum || !currNpcState) return false;
  const auto next = currNpcState_Dic.Get(targetState);
  if (!next) return false;
  currNpcState->OnExit();
  currNpcState_Enum = targetState;
  currNpcState = next;
  next->OnEnter();
  return true;
}

void NpcFsmMgr::OnFsmUpdate() {
  HOOK(&NpcFsmMgr::OnFsmUpdate, this);
  if (currNpcState) currNpcState->OnUpdate();
}

TYPES(NpcState, NpcAnimParameters, NpcStateInfo);

}  // namespace game

#undef NPC_ANIMATIONS
