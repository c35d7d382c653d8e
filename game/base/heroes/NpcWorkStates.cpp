#include "game/base/heroes/NpcWorkStates.h"

#include "game/base/heroes/Lesson.h"
#include "game/base/heroes/NpcView.h"
#include "game/core/LevelScene.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

// Each STATE names a state, its weight, its animation after the arrival, and what else happens then.
#define NPC_WORK_STATES(STATE)           \
  STATE(WorkBuild, 6, Build, Stand)      \
  STATE(WorkLevelUp, 7, LevelUp, Stand)  \
  STATE(WorkRepair, 8, Repair, Stand)    \
  STATE(WorkTakeDown, 8, Working, Stand) \
  STATE(WorkMake, 8, Working, Stand)     \
  STATE(Train, 8, Train, Use)            \
  STATE(Treat, 8, Treatment, Use)        \
  STATE(Reading, 8, Reading, Use)        \
  STATE(GoMarch, 8, Idle, Portal)        \
  STATE(GoPVP, 8, Idle, Portal)          \
  STATE(GoPVE, 8, Idle, Portal)          \
  STATE(GoTargetPoint, 8, Idle, Lesson)

namespace game {
namespace {

constexpr std::pair<int, GameSceneID> kLessonOutings[] = {{7000, GameSceneID::TrainStation_PVE_Teach},
                                                          {7001, GameSceneID::TrainStation_PVE_Teach},
                                                          {7002, GameSceneID::Teach_PVE}};

void StartLessonOuting() {
  const ILessonCast* lesson = Provided<ILessonCast>();
  if (!lesson || !LevelScene::scene()) return;
  for (const auto& [mission, scene] : kLessonOutings) {
    if (mission == lesson->TargetMissionId()) return LevelScene::scene()->ToScene(scene);
  }
}

}  // namespace

#define STATE(Name, ...)                     \
  struct NpcAiState##Name : NpcAiStateWork { \
    using NpcAiStateWork::NpcAiStateWork;    \
    FIELDS(NpcAiState##Name)                 \
  };                                         \
  TYPES(NpcAiState##Name);
NPC_WORK_STATES(STATE)
#undef STATE

void NpcAiStateWork::AddAllTo(NpcAiFsmMgr& machine) {
#define STATE(Name, weight, animation, arrival) \
  machine.currNpcAiState_Dic.Add(               \
      NpcAiState::Name, std::make_shared<NpcAiState##Name>(&machine, weight, NpcState::animation, Arrival::arrival));
  NPC_WORK_STATES(STATE)
#undef STATE
}

void NpcAiStateWork::OnEnter() {
  HOOK_OVER(&NpcAiStateWork::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  Figure().ComeOut();
  if (DisCheck()) DoWork();
}

void NpcAiStateWork::OnUpdate() {
  HOOK_OVER(&NpcAiStateWork::OnUpdate, NpcAiStateAbstarct::OnUpdate, this);
  if (isInwork) return;
  if (DisCheck()) return DoWork();
  AiMove();  // before the question, because the order may have a new point
  // A hero who cannot get any nearer to the point works from there.
  if (IsOver(Legs().move->EndOfWay())) DoWork();
}

void NpcAiStateWork::OnExit() {
  HOOK_OVER(&NpcAiStateWork::OnExit, NpcAiStateAbstarct::OnExit, this);
  Legs().Stop();
  if (!std::exchange(isInwork, false) || arrival_ != Arrival::Use) return;
  Figure().Owner().SetPosition(stoodAt_);
  Legs().SetAutoMove(true);
}

bool NpcAiStateWork::DisCheck() {
  HOOK(&NpcAiStateWork::DisCheck, this);
  dis = (Figure().Owner().Position() - Hero().currPos).Flat().Length();
  return dis <= Legs().move->endDistance;
}

void NpcAiStateWork::AiMove() {
  HOOK(&NpcAiStateWork::AiMove, this);
  isInwork = false;
  Legs().Move(Hero().currPos, Hero().runSpeed);
  Animate(NpcState::Move);
}

void NpcAiStateWork::DoWork() {
  HOOK(&NpcAiStateWork::DoWork, this);
  isInwork = true;
  Legs().Stop();
  arrival_ == Arrival::Use ? TakeSeat() : Legs().NpcLookAt(Hero().currLookPos);
  Animate(animation_);
  if (arrival_ == Arrival::Portal || arrival_ == Arrival::Lesson) LeaveTheBase();
}

void NpcAiStateWork::TakeSeat() {
  stoodAt_ = Figure().Owner().Position();
  Legs().SetAutoMove(false);
  Figure().Owner().SetPosition(Hero().currUsePos);
  Legs().NpcLookAt(Hero().currUseLookPos);
}

void NpcAiStateWork::LeaveTheBase() {
  Figure().Owner().SetActive(false);
  arrival_ == Arrival::Lesson ? StartLessonOuting() : MsgCenter::SendMsgEasy(BuildObj::SetPortalMove, true);
}

}  // namespace game

#undef NPC_WORK_STATES
