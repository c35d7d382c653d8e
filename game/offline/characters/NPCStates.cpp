/*
 * Decides how an offline NPC stands, walks, searches, strikes, reacts to hits and dies, one state
 * at a time. A state's ChangeBehaviourState answers whether it gives way to a requested behaviour;
 * OnEnter sets timers and starts the show, OnExcute follows the input or counts the timers down,
 * and OnExit undoes what must not outlast the state. Input and numbers are shared through the
 * view. Death is final: it makes the drop, and a routine later removes the body or hands it to its
 * factory monitor.
 */
#include "game/offline/characters/NPCStates.h"

#include "game/offline/Offline.h"
#include "game/offline/characters/NpcDrops.h"
#include "game/offline/units/NpcUnitFactory.h"

namespace game::offline {
namespace {

constexpr float kSearchWithoutBox = 2;
constexpr float kBodyStays = 3;

// The first flag that is set wins, so jogging outranks running. With the default numbers an NPC
// that has both flags moves at 5 * 0.7 = 3.5.
std::pair<CharactorState, float> NpcGait(const OffLineInputInfo& input, const OffLineCharactorData& data) {
  if (input.isJogging) return {CharactorState::Move_Breathless, data.factor_MoveSpd_Breathless};
  if (input.isRun) return {CharactorState::Move_Run, data.factor_MoveSpd_Run};
  if (input.isWalk) return {CharactorState::Move_Walk, data.factor_MoveSpd_Walk};
  if (input.isSneak) return {CharactorState::Move_Sneak, data.factor_MoveSpd_Sneak};
  return {CharactorState::Move_Normal, data.factor_MoveSpd_Normal};
}

void SetSolid(NPCOfflineView& npc, bool solid) {
  npc.m_Cc->SetEnabled(solid);
  if (npc.m_Agent) npc.m_Agent->SetEnabled(solid);
}

}  // namespace

NPCBehaviourFsmMgr::NPCBehaviourFsmMgr(OffLineCharactorView* view) : AbstractCharactorBehaviourFsmMgr(view) {
  HOOK_NEW(view);
  Register<NPCIdleState, NPCPathfindingState, NPCSearchState, NPCAttackState, NPCDeadState, NPCStateEndState,
           NPCHurtState, NPCStunState, NPCLayDownState>();
}

// The cast is unchecked, so the manager must be built for a view that is an NPCOfflineView.
NPCOfflineView& NPCState::Npc() const {
  return static_cast<NPCOfflineView&>(View());
}

bool NPCIdleState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCIdleState::ChangeBehaviourState, this, target);
  return target != Behaviour::Idle;
}

void NPCIdleState::OnEnter() {
  HOOK(&NPCIdleState::OnEnter, this);
  View().StopAgent();
}

void NPCIdleState::OnExcute() {
  HOOK(&NPCIdleState::OnExcute, this);
  const OffLineInputInfo& input = inputInfo();
  using enum CharactorState;
  Show(input.isJogging ? Idle_Breathless : input.isSneak ? Idle_Sneak : Idle_Normal);
}

bool NPCPathfindingState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCPathfindingState::ChangeBehaviourState, this, target);
  using enum CharactorBehaviourState;
  // Idle has to wait until move is zero. The listed behaviours are refused while walking, and
  // everything else cuts in.
  return target == Idle ? !inputInfo().HasMove() : !IsAnyOf(target, {Move, OpenDoor, OpenDoorList, Depot});
}

void NPCPathfindingState::OnEnter() {
  HOOK(&NPCPathfindingState::OnEnter, this);
  NavAgent* agent = View().m_Agent.Get();
  if (!agent) return;
  agent->isStopped = false;
  agent->SetDestination(currTargetPos = inputInfo().move);
}

void NPCPathfindingState::OnExcute() {
  HOOK(&NPCPathfindingState::OnExcute, this);
  NavAgent* agent = View().m_Agent.Get();
  if (!agent) return;
  // A new path is asked for only when the target has changed, not in each frame.
  if (inputInfo().move != currTargetPos) agent->SetDestination(currTargetPos = inputInfo().move);
  const auto [animation, factor] = NpcGait(inputInfo(), dataInfo());
  Show(animation);
  agent->speed = dataInfo().spd_Move * factor;
  if (!agent->isStopped) View().FollowAgent();
}

void NPCPathfindingState::OnExit() {
  HOOK(&NPCPathfindingState::OnExit, this);
  View().StopAgent();
  if (View().m_Agent) View().m_Agent->ResetPath();
  currTargetPos = {};
}

bool NPCSearchState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCSearchState::ChangeBehaviourState, this, target);
  using enum CharactorBehaviourState;
  return Interrupts(target) || IsAnyOf(target, {Atk_Normal, Atk_Skill, Throw, Defence, SearchList});
}

void NPCSearchState::OnEnter() {
  HOOK(&NPCSearchState::OnEnter, this);
  // Cleared first and set only when the timer runs out, so a search that is cut short leaves it
  // false.
  Npc().lifeData.searchOver = false;
  const auto& search = Npc().normalModel->searchInfo;
  searchTimer = search && search->searchTargetUnit ? search->searchTargetUnit->SearchSpeed() : kSearchWithoutBox;
  View().StopAgent();
}

void NPCSearchState::OnExcute() {
  HOOK(&NPCSearchState::OnExcute, this);
  Show(CharactorState::Search);
  if (CountDown(searchTimer)) return;
  searchTimer = 0;
  Npc().lifeData.searchOver = true;
  End();
}

bool NPCAttackState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCAttackState::ChangeBehaviourState, this, target);
  return Overpowers(target);
}

void NPCAttackState::OnEnter() {
  HOOK(&NPCAttackState::OnEnter, this);
  // Both times shrink with the attack speed: 0.5 and 1 second become 0.25 and 0.5 at a speed of 2.
  // The blow's time must not be longer than the whole attack's, or the state can end before the
  // blow lands.
  atkCheckTime = TimeAt(dataInfo().time_AtkCheck_Normal, dataInfo().spd_Atk);
  atkEndTime = TimeAt(dataInfo().time_Atk_Normal, dataInfo().spd_Atk);
  View().Face(inputInfo().atkVote);
  // ShowReach reads normalAtk_No to choose the side and PlaySwing then flips it, so this order
  // keeps trail and animation on the same swing.
  View().ShowReach(atkCheckTime);
  View().PlaySwing();
}

void NPCAttackState::OnExcute() {
  HOOK(&NPCAttackState::OnExcute, this);
  CountDown(atkCheckTime);
  // The flag lets the blow land once, although the timer stays at or below zero in later frames.
  // This comes before the end timer, so the blow still lands if both run out in one frame.
  if (atkCheckTime <= 0 && !std::exchange(check, true)) {
    View().sound->Play_Weapon_Light();
    LNPCGlobalInfo::Manager().Attack(&View());
  }
  CountDown(atkEndTime);
  if (atkEndTime <= 0) End();
}

void NPCAttackState::OnExit() {
  HOOK(&NPCAttackState::OnExit, this);
  // An attack cut off before its blow takes back the reach display. The exchange also readies the
  // flag for the next attack.
  if (!std::exchange(check, false)) View().HideReach();
  // PlayBlow may have set the animator to the attack speed, which would otherwise carry over to
  // the next animation.
  View().m_Anim->speed = 1;
  dataInfo().cd_BaseAtk = dataInfo().baseAtkTime;
}

void NPCReactionState::OnExcute() {
  HOOK(&NPCReactionState::OnExcute, this);
  if (!CountDown(hurtTime)) End();
}

bool NPCHurtState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCHurtState::ChangeBehaviourState, this, target);
  return Overpowers(target);
}

void NPCHurtState::OnEnter() {
  HOOK(&NPCHurtState::OnEnter, this);
  hurtTime = dataInfo().time_Hurt;
  Show(CharactorState::Hurt);
  View().effectCtrl->SetFx(FxEnum::Stun, SetFxState::Play);
}

void NPCHurtState::OnExit() {
  HOOK(&NPCHurtState::OnExit, this);
  View().effectCtrl->SetFx(FxEnum::Stun, SetFxState::Stop);
}

bool NPCStunState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCStunState::ChangeBehaviourState, this, target);
  // The test is against kKey because the reported behaviour is Hurt for a stun as well, and a
  // second stun must not refill hurtTime.
  return target != kKey && Overpowers(target);
}

void NPCStunState::OnEnter() {
  HOOK(&NPCStunState::OnEnter, this);
  hurtTime = dataInfo().time_Stun;
  Show(CharactorState::Stun);
}

bool NPCLayDownState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCLayDownState::ChangeBehaviourState, this, target);
  return target != kKey && Overpowers(target);
}

void NPCLayDownState::OnEnter() {
  HOOK(&NPCLayDownState::OnEnter, this);
  hurtTime = dataInfo().time_LayDown;
  Show(CharactorState::LayDown_Forward);
}

bool NPCDeadState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCDeadState::ChangeBehaviourState, this, target);
  return false;
}

void NPCDeadState::OnEnter() {
  HOOK(&NPCDeadState::OnEnter, this);
  constexpr float kOverTheFallen = 0.6f;  // metres; the speech bubble stays below the last blows' numbers
  NPCOfflineView& npc = Npc();
  if (npc.talkMod) npc.talkMod->posOffset = kOverTheFallen;
  npc.Say(npc.talkData.deadInfo);
  npc.Utter(npc.deathSound);
  SetDrop();
  npc.ShowHpBar(false);
  npc.StopAgent();
  Show(CharactorState::Die);
  SetSolid(npc, false);
  OffLineScene* scene = OffLineScene::Current();
  if (!scene) return;
  scene->Run(DesBody(&npc));
  scene->DeadNpc();
}

// The chance applies to carried loot as well as to the bonusID row, because the roll comes before
// the choice between them.
void NPCDeadState::SetDrop() {
  HOOK(&NPCDeadState::SetDrop, this);
  Object& body = Npc().Owner();
  const auto* drop = body.Get<DropComponent>();
  OffLineScene* scene = OffLineScene::Current();
  if (!scene || !drop || !drop->JudgeDropProbability()) return;
  if (INpcContent* haul = Npc().lifeData.npcContent.Get())
    scene->DropItem(drop->bonusBox.Get(), &body, haul);
  else
    scene->DropItem(drop->bonusBox.Get(), &body, drop->bonusID);
}

// The NPC can be gone before the wait is over, so the routine holds a Ref and tests it before
// touching the body.
Routine NPCDeadState::DesBody(Ref<NPCOfflineView> view) {
  HOOK_ROUTINE(&NPCDeadState::DesBody, view);
  AWAIT(Seconds(kBodyStays));
  if (view) SetDestroyType(view.Get());
}

// Without a UnitFactoryMonitor the whole object is destroyed. With one it stays, so its speech is
// cleared and the collisions that OnEnter switched off come back.
void NPCDeadState::SetDestroyType(NPCOfflineView* view) {
  HOOK(&NPCDeadState::SetDestroyType, view);
  auto* monitor = view->Owner().Get<UnitFactoryMonitor>();
  if (!monitor) return Destroy(&view->Owner());
  if (view->talkMod) view->talkMod->ClearNpcTalkObj();
  monitor->SetDeadState();
  SetSolid(*view, true);
}

// It has to accept everything, because OnEnter requests Idle at once.
bool NPCStateEndState::ChangeBehaviourState(Behaviour target) {
  HOOK(&NPCStateEndState::ChangeBehaviourState, this, target);
  return true;
}

void NPCStateEndState::OnEnter() {
  HOOK(&NPCStateEndState::OnEnter, this);
  Request(Behaviour::Idle);
}

}  // namespace game::offline
