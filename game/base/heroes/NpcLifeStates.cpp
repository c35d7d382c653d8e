#include "game/base/heroes/NpcLifeStates.h"

#include "engine/core/Random.h"
#include "game/base/heroes/NpcView.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

// HasRunOut counts `seconds` down. It is true from the frame after the one in which they have run out.
bool HasRunOut(float& seconds) {
  if (seconds <= 0) return true;
  seconds -= Clock::Delta();
  return false;
}

}  // namespace

void NpcAiStateThink::OnEnter() {
  HOOK_OVER(&NpcAiStateThink::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  Animate(NpcState::Idle);
  cd = Random::Value();
  Figure().ComeOut();
}

void NpcAiStateThink::OnUpdate() {
  HOOK_OVER(&NpcAiStateThink::OnUpdate, NpcAiStateAbstarct::OnUpdate, this);
  // In a lesson the heroes stay where the lesson has put them.
  if (IDExtensions::IsTeachMainBuild(GameScene::CurrentGSID())) return;
  if (HasRunOut(cd)) SwitchTo(Random::Range(0, 2) == 0 ? NpcAiState::Stay : NpcAiState::WalkAround);
}

void NpcAiStateStay::OnEnter() {
  HOOK_OVER(&NpcAiStateStay::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  cd = 2 * Random::Value();
  Animate(NpcState::Idle);
}

void NpcAiStateStay::OnUpdate() {
  HOOK_OVER(&NpcAiStateStay::OnUpdate, NpcAiStateAbstarct::OnUpdate, this);
  if (HasRunOut(cd)) SwitchTo(NpcAiState::Think);
}

void NpcAiStateWalkAround::OnEnter() {
  HOOK_OVER(&NpcAiStateWalkAround::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  targetPos = Legs().RandomTargetPos();
  Legs().Move(targetPos, Hero().walkSpeed);
  Legs().CanMove(targetPos) ? Animate(NpcState::Idle) : SwitchTo(NpcAiState::Think);
}

void NpcAiStateWalkAround::OnUpdate() {
  HOOK_OVER(&NpcAiStateWalkAround::OnUpdate, NpcAiStateAbstarct::OnUpdate, this);
  pos = TransformTool::GetWithoutYPos(Figure().Owner().Position());
  dis = Distance(pos, targetPos);
  if (IsOver(Legs().move->EndOfWay())) return SwitchTo(NpcAiState::Think);
  Animate(NpcState::Walk);
}

void NpcAiStateWalkAround::OnExit() {
  HOOK_OVER(&NpcAiStateWalkAround::OnExit, NpcAiStateAbstarct::OnExit, this);
  Legs().Stop();
}

void NpcAiStateTalkWithMainRole::OnEnter() {
  HOOK_OVER(&NpcAiStateTalkWithMainRole::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  Legs().SetAutoMove(false);
  talkCd = TalkTime;
  Animate(NpcState::Talk);
  Legs().NpcLookAt(Hero().currLookPos);

  const auto talk = StaticData::Current().GetTalkFix().Get(Hero().heroId);
  if (!talk || talk->talkList.empty()) return;
  const std::string& line = talk->talkList[size_t(Random::Range(0, int(talk->talkList.size())))];
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &Figure().Owner(), line);
}

void NpcAiStateTalkWithMainRole::OnUpdate() {
  HOOK_OVER(&NpcAiStateTalkWithMainRole::OnUpdate, NpcAiStateAbstarct::OnUpdate, this);
  if (HasRunOut(talkCd)) SwitchTo(NpcAiState::Think);
}

void NpcAiStateTalkWithMainRole::OnExit() {
  HOOK_OVER(&NpcAiStateTalkWithMainRole::OnExit, NpcAiStateAbstarct::OnExit, this);
  Legs().SetAutoMove(true);
}

void NpcAiStateSleep::OnEnter() {
  HOOK_OVER(&NpcAiStateSleep::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  Animate(NpcState::Idle);
  Figure().GoIndoors();
}

void NpcAiStateBorn::OnEnter() {
  HOOK_OVER(&NpcAiStateBorn::OnEnter, NpcAiStateAbstarct::OnEnter, this);
  Figure().GoIndoors();
  Animate(NpcState::Idle);
  cd = 3 + 3 * Random::Value();
}

void NpcAiStateBorn::OnUpdate() {
  HOOK_OVER(&NpcAiStateBorn::OnUpdate, NpcAiStateAbstarct::OnUpdate, this);
  if (HasRunOut(cd)) SwitchTo(NpcAiState::Think);
}

TYPES(NpcAiStateThink, NpcAiStateStay, NpcAiStateWalkAround, NpcAiStateTalkWithMainRole, NpcAiStateSleep,
      NpcAiStateBorn);

}  // namespace game
