/*
 * Runs an NPC's fight as a state machine over the shared NpcBattleData. The components first copy
 * their settings into that data with ChargeData, and SetAiBattleState builds the states the NPC
 * may enter. On each update OnBattleAiUpdate measures the distances, lets WantedState choose from
 * them, tries the change and runs the current state. The states act mainly by writing into the
 * NPC's Wishes, and a fight ends through ChangeNormalState.
 */
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr float kNearEnough = 1;  // metres from the target, or from home
constexpr float kPatience = 10;   // seconds that an NPC waits at the house that its target has entered

}  // namespace

// Multiplies the wind-up time by the hero's speed. At 0.35 seconds and a speed of 4 the result is
// 1.4 metres; without a hero the speed counts as 1, which gives 0.35.
float NpcBattleData::atkFix() const {
  HOOK_AS("NpcBattleData.get_atkFix", &NpcBattleData::atkFix, this);
  PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView();
  return selfMakeDmgTime * (hero ? hero->Numbers().spd_Move : 1);
}

void BattleComponent::ChargeData(NPCOfflineView* view) const {
  HOOK(&BattleComponent::ChargeData, this, view);
  view->battleData.battleType = battleType;
}

void AttackBattleComponent::ChargeData(NPCOfflineView* view) const {
  HOOK(&AttackBattleComponent::ChargeData, this, view);
  view->Numbers().weaponType = weaponType;
  view->effectCtrl->SetWeapon(weaponType);
  view->battleData.atkCheckDis = atkCheckDis;
  view->battleData.useWeaponSkill = useWeaponSkill;
}

void ChaseBattleComponent::ChargeData(NPCOfflineView* view) const {
  HOOK(&ChaseBattleComponent::ChargeData, this, view);
  // The cast limits the assignment to the ChaseSettings part, so the target, the distances and the
  // back-off settings in the same object stay as they are.
  static_cast<ChaseSettings&>(view->battleData) = *this;
}

void BackOffBattleComponent::ChargeData(NPCOfflineView* view) const {
  HOOK(&BackOffBattleComponent::ChargeData, this, view);
  NpcBattleData& data = view->battleData;
  static_cast<BackOffSettings&>(data) = *this;
  // Both the flag and the object are needed; otherwise home remains originalPos. The position is
  // read once, here, so a targetPos that moves later does not move the NPC's home.
  data.backTarget = backTargetPos && targetPos;
  data.backTargetPos = data.backTarget ? targetPos->Position() : Vec3{};
}

// A state that is not added here can never be entered, because ChangeBattleAiState looks it up in
// the dictionary. Values other than these three add nothing.
void BattleOffLineAiMgr::SetAiBattleState(OffLineAiBattleState state) {
  HOOK(&BattleOffLineAiMgr::SetAiBattleState, this, state);
  using enum OffLineAiBattleState;
  if (state == Chase) battleAiStateDic.Add(state, std::make_shared<ChaseBattleAiState>(this, state));
  if (state == Attack) battleAiStateDic.Add(state, std::make_shared<AttackBattleAiState>(this, state));
  if (state == BackOff) battleAiStateDic.Add(state, std::make_shared<BackOffAiState>(this, state));
}

bool BattleOffLineAiMgr::HoldsBack() const {
  NPCOfflineView& npc = *aiMgr->npcView;
  const NpcBattleData& data = npc.battleData;
  // The limit itself already lets the NPC fight: with atkCheckHpPercent at 10 it holds back at 11
  // percent, but not at 10.
  return data.battleType == NPCBattleType::Passive && data.atkCheckHp &&
         npc.Numbers().hpPercent() > data.atkCheckHpPercent;
}

bool BattleOffLineAiMgr::OnBattleEnter(OffLineAiBattleState targetState) {
  HOOK(&BattleOffLineAiMgr::OnBattleEnter, this, targetState);
  // Holding back is tested only on entry. A fight that has begun goes on even if the NPC's health
  // rises again.
  return !HoldsBack() && ChangeBattleAiState(targetState);
}

void BattleOffLineAiMgr::OnBattleExit() {
  HOOK(&BattleOffLineAiMgr::OnBattleExit, this);
  // currState is cleared before OnExit runs, so IsIn already answers false there and a second call
  // does nothing. The dictionary still owns the state, which can be entered again later.
  if (const auto left = std::exchange(currState, nullptr)) left->OnExit();
}

bool BattleOffLineAiMgr::ChangeBattleAiState(OffLineAiBattleState target) {
  HOOK(&BattleOffLineAiMgr::ChangeBattleAiState, this, target);
  const auto* next = battleAiStateDic.Find(target);
  // An unknown state or a refusal by the current state changes nothing. With no current state, any
  // state in the dictionary is accepted.
  if (!next || (currState && !currState->ChangeBattleAiState(target))) return false;
  if (currState) currState->OnExit();
  currState = *next;
  currState->OnEnter();
  return true;
}

void BattleOffLineAiMgr::OnBattleAiUpdate() {
  HOOK(&BattleOffLineAiMgr::OnBattleAiUpdate, this);
  NPCOfflineView& npc = *aiMgr->npcView;
  NpcBattleData& data = npc.battleData;
  // This must come before the measurements below, which read the target.
  if (!currState || !data.target || data.target->IsDead()) {
    aiMgr->ChangeNormalState();
    return;
  }
  data.originalDis = Distance(data.Home(), npc.Position());
  data.targetDis = Distance(data.target->Position(), npc.Position());
  // The count starts again whenever the target is outdoors: six seconds inside, a step out and
  // five more inside do not reach kPatience.
  data.secondsAtTheDoor = data.target->IsIndoors() ? data.secondsAtTheDoor + Clock::Delta() : 0;
  // The result is ignored on purpose of the design: a refusal, as when the wanted state is already
  // running, just leaves the current state to run below.
  ChangeBattleAiState(WantedState());
  currState->OnExcute();
}

OffLineAiBattleState BattleOffLineAiMgr::WantedState() const {
  NPCOfflineView& npc = *aiMgr->npcView;
  const NpcBattleData& data = npc.battleData;
  // Every limit is inclusive, and the wait at a house has no switch of its own. Without a BackOff
  // state the outcome is ignored and the NPC keeps fighting.
  const bool givesUp = (data.backCheckHp && npc.Numbers().hpPercent() <= data.backCheckHpPercent) ||
                       (data.checkTargetMaxDis && data.targetDis >= data.targetMaxDis) ||
                       (data.checkMaxDis && data.originalDis >= data.chaseMaxDis) || data.secondsAtTheDoor >= kPatience;
  if (givesUp && battleAiStateDic.Contains(OffLineAiBattleState::BackOff)) return OffLineAiBattleState::BackOff;
  // The reach is shortened by the ground the hero can cover during the wind-up, but never below
  // doAtkMinDis. With atkVoteDis 3, atkFix 1.4 and doAtkMinDis 1 the NPC strikes from 1.6 metres;
  // with atkVoteDis 2 the difference is 0.6, so 1 applies.
  const bool inReach = data.targetDis <= std::max(data.atkVoteDis - data.atkFix(), data.doAtkMinDis);
  return inReach ? OffLineAiBattleState::Attack : OffLineAiBattleState::Chase;
}

BattaleOffLineAiState::BattaleOffLineAiState(BattleOffLineAiMgr* manager, OffLineAiBattleState id)
    : battleAiMgr(manager), battleAiState(id) {}

bool BattaleOffLineAiState::ChangeBattleAiState(OffLineAiBattleState target) {
  HOOK(&BattaleOffLineAiState::ChangeBattleAiState, this, target);
  // Refusing the state that is already running keeps OnEnter, and the line the NPC says there,
  // from repeating on every update.
  return Npc().battleData.target && target != battleAiState && target != OffLineAiBattleState::None;
}

NPCOfflineView& BattaleOffLineAiState::Npc() const {
  return *battleAiMgr->aiMgr->npcView;
}

void BattaleOffLineAiState::SetPace(NPCChaseMoveType pace) const {
  // The flags are only ever raised here, never lowered, and the pace Move raises neither.
  Npc().Wishes().isWalk |= pace == NPCChaseMoveType::Walk;
  Npc().Wishes().isRun |= pace == NPCChaseMoveType::Run;
}

void ChaseBattleAiState::OnEnter() {
  HOOK_OVER(&ChaseBattleAiState::OnEnter, BaseOffLineAiState::OnEnter, this);
  Npc().Say(Npc().talkData.chaseInfo);
}

void ChaseBattleAiState::OnExcute() {
  HOOK_OVER(&ChaseBattleAiState::OnExcute, BaseOffLineAiState::OnExcute, this);
  const Vec3 prey = Npc().battleData.target->PlaceOutdoors();
  // Close to the prey no move is wished for, so the NPC stops instead of pushing into it.
  if (Distance(prey, Npc().Position()) > kNearEnough) Npc().Wishes().move = prey;
  SetPace(Npc().battleData.chaseWalkType);
}

void AttackBattleAiState::OnEnter() {
  HOOK_OVER(&AttackBattleAiState::OnEnter, BaseOffLineAiState::OnEnter, this);
  Npc().Say(Npc().talkData.attackInfo);
}

void AttackBattleAiState::OnExcute() {
  HOOK_OVER(&AttackBattleAiState::OnExcute, BaseOffLineAiState::OnExcute, this);
  Npc().Wishes().atkVote = Npc().battleData.target->Position();
  Npc().Wishes().isAtk_Normal = true;
}

bool BackOffAiState::ChangeBattleAiState(OffLineAiBattleState target) {
  HOOK_OVER(&BackOffAiState::ChangeBattleAiState, BattaleOffLineAiState::ChangeBattleAiState, this, target);
  // Refuses every state, so WantedState cannot pull the NPC back into the fight. OnBattleExit does
  // not ask for permission and can still end it.
  return false;
}

void BackOffAiState::OnEnter() {
  HOOK_OVER(&BackOffAiState::OnEnter, BaseOffLineAiState::OnEnter, this);
  Npc().Say(Npc().talkData.backoffInfo);
}

void BackOffAiState::OnExcute() {
  HOOK_OVER(&BackOffAiState::OnExcute, BaseOffLineAiState::OnExcute, this);
  const NpcBattleData& data = Npc().battleData;
  // OnBattleAiUpdate has measured originalDis from the same Home earlier in this update.
  if (data.originalDis > kNearEnough)
    Npc().Wishes().move = data.Home();
  else
    battleAiMgr->aiMgr->ChangeNormalState();
  SetPace(data.backOffWalkType);
}

TYPES(BattleComponent, AttackBattleComponent, ChaseBattleComponent, BackOffBattleComponent, NPCBattleType,
      NPCChaseMoveType);

}  // namespace game::offline
