/*
 * Runs an NPC's life between fights as a state machine, using the states that SetAiNormalState has
 * built. The manager only runs the current state; the states themselves decide when to change.
 * Patrol gives way to Search or Follow, Search returns to Patrol when it has no box, and Follow
 * returns when followState is cleared. They share lifeData.currTargetPoint as the walking goal,
 * while nextPatrolPoint remembers where the patrol was to go on after a detour.
 */
#include "game/offline/Offline.h"
#include "game/offline/units/CharactorUnit.h"

namespace game::offline {
namespace {

// A character is followed to its place outdoors, any other object to its plain position.
Vec3 PlaceToFollowTo(const Object& leader) {
  const auto* person = leader.Get<OffLineCharactorView>();
  return person ? person->PlaceOutdoors() : leader.Position();
}

}  // namespace

void NormalOffLineAiMgr::SetAiNormalState(OffLineAiNormalState state) {
  HOOK(&NormalOffLineAiMgr::SetAiNormalState, this, state);
  using enum OffLineAiNormalState;
  if (state == Patrol) normalAiStateDic.Add(state, std::make_shared<PatrolNormalAiState>(this, state));
  if (state == Search) normalAiStateDic.Add(state, std::make_shared<SearchNormalAiState>(this, state));
  if (state == Talk) normalAiStateDic.Add(state, std::make_shared<TalkNormalAiState>(this, state));
  if (state == Follow) normalAiStateDic.Add(state, std::make_shared<FollowNormalAiState>(this, state));
}

bool NormalOffLineAiMgr::ChangeNormalAiState(OffLineAiNormalState target) {
  HOOK(&NormalOffLineAiMgr::ChangeNormalAiState, this, target);
  const auto* next = normalAiStateDic.Find(target);
  // The states here accept every change unless one overrides the check, so asking for the state
  // that is already running leaves and enters it again.
  if (!next || (currState && !currState->ChangeNormalAiState(target))) return false;
  if (currState) currState->OnExit();
  currState = *next;
  currState->OnEnter();
  return true;
}

void NormalOffLineAiMgr::OnNormalAiUpdate() {
  HOOK(&NormalOffLineAiMgr::OnNormalAiUpdate, this);
  // The state may replace currState during this call. It stays alive, because the dictionary owns
  // it too.
  if (currState) currState->OnExcute();
}

bool NormalOffLineAiMgr::OnNormalEnter(OffLineAiNormalState target) {
  HOOK(&NormalOffLineAiMgr::OnNormalEnter, this, target);
  return ChangeNormalAiState(target);
}

void NormalOffLineAiMgr::OnNormalExit() {
  HOOK(&NormalOffLineAiMgr::OnNormalExit, this);
  if (const auto left = std::exchange(currState, nullptr)) left->OnExit();
}

NormalOffLineAiState::NormalOffLineAiState(NormalOffLineAiMgr* manager, OffLineAiNormalState id)
    : normalAiMgr(manager), normalAiState(id) {}

bool NormalOffLineAiState::ChangeNormalAiState(OffLineAiNormalState target) {
  HOOK(&NormalOffLineAiState::ChangeNormalAiState, this, target);
  return true;
}

NPCOfflineView& NormalOffLineAiState::Npc() const {
  return *normalAiMgr->aiMgr->npcView;
}

NpcNormalData& NormalOffLineAiState::Models() const {
  return *Npc().normalModel;
}

bool NormalOffLineAiState::HasArrivedAt(Vec3 point) const {
  return LNPCDecisionTools::OverPathJudge(Npc().m_Agent.Get(), Npc().Position(), point, 0);
}

void NormalOffLineAiState::UpdateSearchInfo() {
  HOOK(&NormalOffLineAiState::UpdateSearchInfo, this);
  const auto& search = Models().searchInfo;
  // SearchNormalAiState::OnEnter takes its box from searchedUnit, so the lookup has to come before
  // the change of state.
  if (search && search->GetCollectableUnit(Npc().Position(), search->searchedUnit))
    normalAiMgr->ChangeNormalAiState(OffLineAiNormalState::Search);
}

void PatrolNormalAiState::OnEnter() {
  HOOK_OVER(&PatrolNormalAiState::OnEnter, BaseOffLineAiState::OnEnter, this);
  startTalk = false;
  // Search and Follow overwrite currTargetPoint, so the patrol takes its own goal back from
  // nextPatrolPoint.
  Npc().lifeData.currTargetPoint = Npc().lifeData.nextPatrolPoint;
}

void PatrolNormalAiState::OnExcute() {
  HOOK_OVER(&PatrolNormalAiState::OnExcute, BaseOffLineAiState::OnExcute, this);
  PatrolStateUpdate();
  // A change of state here does not stop the calls below. If a box and a leader turn up in the
  // same update, Follow is asked for last and replaces Search.
  UpdateSearchInfo();
  UpdateFollowInfo();
  AgentJudgeUpdate();
}

void PatrolNormalAiState::PatrolStateUpdate() {
  HOOK(&PatrolNormalAiState::PatrolStateUpdate, this);
  NpcPatrolNormalModel& patrol = *Models().patrolInfo;
  // While this flag is off the NPC neither walks nor starts its patrol talk. OnEndFollow turns it
  // off.
  if (!patrol.startFirstPatorl) return;
  SetPatrolTalk();
  OffLineNpcLifeCycleData& life = Npc().lifeData;
  // The steps run in order over many updates: walk to the point, wait there for stayTime, then
  // choose the next point.
  isPathfindState = !HasArrivedAt(life.currTargetPoint);
  if (isPathfindState) return Npc().ctrl.CtrlNormalMove(patrol.moveType);
  isStayState = CountDown(stayTime);
  if (isStayState) return;

  PatrolPointInfo next;
  if (patrol.GetNextPatrolPath(next)) {
    // Both points are set, so a detour can change the current one without losing the patrol's
    // place. The stayTime stored next belongs to the new point and is used up after arrival there.
    life.currTargetPoint = life.nextPatrolPoint = patrol.GetTargetPos(next);
    stayTime = next.stayTime;
  } else if (patrol.carrier) {
    patrol.carrier->AddNavObstacle();
  }
}

void PatrolNormalAiState::SetPatrolTalk() {
  HOOK(&PatrolNormalAiState::SetPatrolTalk, this);
  // The flag is set only if there is something to say, and the talk then starts once for each
  // entry into Patrol.
  if (Npc().talkData.patrolInfo && !std::exchange(startTalk, true)) Models().patrolInfo->DoPatrolTalkData();
}

void PatrolNormalAiState::UpdateFollowInfo() {
  HOOK(&PatrolNormalAiState::UpdateFollowInfo, this);
  const auto& follow = Models().followInfo;
  if (follow && follow->followState) normalAiMgr->ChangeNormalAiState(OffLineAiNormalState::Follow);
}

void PatrolNormalAiState::AgentJudgeUpdate() {
  HOOK(&PatrolNormalAiState::AgentJudgeUpdate, this);
  constexpr float kAtWall = 0.5f, kNoHeadway = 0.1f;
  timer += Clock::Delta();
  if (timer <= frequency) return;
  // Subtracting keeps the remainder, so the checks stay about half a second apart: a timer of 0.52
  // goes on from 0.02. The two records are written in turn and hold the latest two positions.
  timer -= frequency;
  (flagSwitch ? foreRecord : backRecord) = Npc().Position();
  flagSwitch = !flagSwitch;
  // The positions are recorded for every patrol, but only a random one that is walking may drop
  // its point.
  if (Models().patrolInfo->patrolType != NpcPatrolType::Random || isStayState || !isPathfindState) return;
  if (Distance(foreRecord, backRecord) >= kNoHeadway || !Npc().m_Agent) return;
  const std::optional<NavMeshHit> edge = Npc().m_Agent->FindClosestEdge();
  // With its own position as the goal the NPC counts as arrived, so PatrolStateUpdate waits out
  // stayTime and then chooses another point. This needs less than 0.1 metres of headway and a wall
  // closer than 0.5.
  if (edge && edge->distance < kAtWall) Npc().lifeData.currTargetPoint = Npc().Position();
}

void SearchNormalAiState::OnEnter() {
  HOOK_OVER(&SearchNormalAiState::OnEnter, BaseOffLineAiState::OnEnter, this);
  NpcSearchNormalModel& search = *Models().searchInfo;
  search.searchTargetUnit = search.searchedUnit;
  // A flag left over from an earlier search would empty the new box without searching it.
  Npc().lifeData.searchOver = false;
  if (search.searchTargetUnit) Npc().lifeData.currTargetPoint = search.searchTargetUnit->Pos()->Position();
}

void SearchNormalAiState::OnExcute() {
  HOOK_OVER(&SearchNormalAiState::OnExcute, BaseOffLineAiState::OnExcute, this);
  DoSearch();
  // Runs after DoSearch, so the NPC returns to Patrol in the same update in which the box is
  // emptied. It also covers a search entered without a box.
  OnSearchTargetIsNull();
}

void SearchNormalAiState::DoSearch() {
  HOOK(&SearchNormalAiState::DoSearch, this);
  NpcSearchNormalModel& search = *Models().searchInfo;
  ICollectableUnit* box = search.searchTargetUnit.Get();
  OffLineNpcLifeCycleData& life = Npc().lifeData;
  if (!box) return;
  if (!HasArrivedAt(life.currTargetPoint))
    return Npc().ctrl.CtrlNormalMove(Models().patrolInfo ? Models().patrolInfo->moveType : NpcMoveCtrlTypeEnum::Walk);
  // CtrlSearch is repeated on each update until searchOver is set. The exchange then uses the flag
  // up, and the box is emptied once.
  if (!std::exchange(life.searchOver, false)) return Npc().ctrl.CtrlSearch();

  box->isEmpty = true;
  box->OpenLid();
  search.RemoveCollectFromList(box);
  search.GetAllItem(box);
  // Clearing searchTargetUnit is the sign by which OnSearchTargetIsNull ends the search.
  search.searchedUnit = search.searchTargetUnit = nullptr;
}

void SearchNormalAiState::OnSearchTargetIsNull() {
  HOOK(&SearchNormalAiState::OnSearchTargetIsNull, this);
  if (Models().searchInfo->searchTargetUnit) return;
  Npc().CtrlIdle();
  Npc().Wishes().isSearch = false;
  normalAiMgr->ChangeNormalAiState(OffLineAiNormalState::Patrol);
}

void FollowNormalAiState::OnEnter() {
  HOOK_OVER(&FollowNormalAiState::OnEnter, BaseOffLineAiState::OnEnter, this);
  if (const Object* leader = Models().followInfo->followTargetPos.Get())
    Npc().lifeData.currTargetPoint = LNPCDecisionTools::GetRandomTargetPoint(PlaceToFollowTo(*leader));
}

// Without a character to follow, the NPC stands.
void FollowNormalAiState::OnExcute() {
  HOOK_OVER(&FollowNormalAiState::OnExcute, BaseOffLineAiState::OnExcute, this);
  const NpcFollowNormalModel& follow = *Models().followInfo;
  const Object* leader = follow.followTargetPos.Get();
  if (leader && !HasArrivedAt(PlaceToFollowTo(*leader))) {
    // A new point near the leader is drawn on every update, because the leader may move. Arrival
    // is judged by the leader's own place, not by this point.
    Npc().lifeData.currTargetPoint = LNPCDecisionTools::GetRandomTargetPoint(PlaceToFollowTo(*leader));
    Npc().ctrl.CtrlNormalMove(follow.moveType);
  }
  OnEndFollow();
  UpdateSearchInfo();
}

void FollowNormalAiState::OnEndFollow() {
  HOOK(&FollowNormalAiState::OnEndFollow, this);
  const NpcFollowNormalModel& follow = *Models().followInfo;
  if (follow.followState) return;
  if (Models().patrolInfo) Models().patrolInfo->startFirstPatorl = false;
  // If the NPC has no Patrol state, Follow must still be left. Otherwise this method would run
  // again on the next update and drop another gift.
  if (!normalAiMgr->ChangeNormalAiState(OffLineAiNormalState::Patrol)) normalAiMgr->OnNormalExit();
  const Object& body = Npc().Owner();
  // The gift lands just in front of the NPC; without a current scene none is dropped.
  if (OffLineScene* scene = OffLineScene::Current())
    scene->DropItem(follow.giftBoundsBox.Get(), body.Position() + body.Forward(), body.Rotation());
}

TYPES(TalkNormalAiState);
// NPCWeaponType is an alias of WeaponCommonType, so its name for scripts has to be given as text.
TYPES_BY([](TypeTable& types) { types.AddAs<NPCWeaponType>("NPCWeaponType"); });

}  // namespace game::offline
