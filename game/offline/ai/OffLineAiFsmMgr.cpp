/*
 * Decides whether an NPC fights or goes about its normal life, and passes each update to the
 * manager in charge. The constructor copies the configured numbers into the view and gives the two
 * managers a state for each matching component. NpcAiUpdate scans triggerTargetList from time to
 * time, offers the characters through ChangeBattleState_CheckTrigger, and then runs one manager.
 * Targets are accepted in Engage, and currAiBaseState changes in ChangeBaseState, which both
 * directions of the switch go through.
 */
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr int kFramesPerScan = 5;

// AddStateOf gives the manager the state if the NPC has the component for it.
template <class Config, class Manager, class State>
void AddStateOf(NPCOfflineView& npc, Manager& manager, void (Manager::*add)(State), State state) {
  Config* config = npc.Owner().Get<Config>();
  if (!config) return;
  (manager.*add)(state);
  // For patrol, search and follow, ChargeData creates the model through view->normalModel. That
  // must therefore exist before an OffLineAiFsmMgr is built for such an NPC.
  config->ChargeData(&npc);
}

}  // namespace

void OffLineAiComponent::ChargeDate(NPCOfflineView* view) const {
  HOOK(&OffLineAiComponent::ChargeDate, this, view);
  view->needDesInTrigger = needDesInTrigger;
  OffLineCharactorData& data = view->Numbers();
  data.InitData_NPC(npcFixId);
  // These assignments come after InitData_NPC so that the component's own values win over whatever
  // the initial data put there.
  data.campValue = campValue;
  data.canAtkValue = canAtkValue;
  data.hatredValue = hatredValue;
  view->battleData.hurtValue = hurtValue;
  view->battleData.deadValue = deadValue;
}

bool BaseOffLineAiState::ChangeBaseState(OffLineAiBaseState mode) {
  HOOK(&BaseOffLineAiState::ChangeBaseState, this, mode);
  return true;
}

void BaseOffLineAiState::OnEnter() {
  HOOK(&BaseOffLineAiState::OnEnter, this);
}

void BaseOffLineAiState::OnExcute() {
  HOOK(&BaseOffLineAiState::OnExcute, this);
}

void BaseOffLineAiState::OnExit() {
  HOOK(&BaseOffLineAiState::OnExit, this);
}

int NpcAiSort::Compare(OffLineCharactorView* x, OffLineCharactorView* y) {
  HOOK(&NpcAiSort::Compare, x, y);
  const int first = x->Numbers().hatredValue, second = y->Numbers().hatredValue;
  // The result is 1, 0 or -1. For hatred 5 against 3 it is 1 - 0 = 1, for 3 against 5 it is 0 - 1
  // = -1. Unlike a plain subtraction of the two values, this cannot overflow.
  return (first > second) - (first < second);
}

OffLineAiFsmMgr::OffLineAiFsmMgr(NPCOfflineView* view)
    : npcView(view),
      normalAiMgr(std::make_shared<NormalOffLineAiMgr>(this)),
      battleAiMgr(std::make_shared<BattleOffLineAiMgr>(this)) {
  HOOK_NEW(view);
  if (const auto* config = view->Owner().Get<OffLineAiComponent>()) config->ChargeDate(view);
  if (const auto* config = view->Owner().Get<BattleComponent>()) config->ChargeData(view);
  AddNormalState();
  AddBattleState();
  view->battleData.originalPos = view->Position();
  if (OffLineScene* scene = OffLineScene::Current()) {
    timeCheck = scene->TRIGGERNUM();
    scene->NPCAIUPDATE();
  }
}

void OffLineAiFsmMgr::AddNormalState() {
  HOOK(&OffLineAiFsmMgr::AddNormalState, this);
  constexpr auto kAdd = &NormalOffLineAiMgr::SetAiNormalState;
  AddStateOf<FollowNormalComponent>(*npcView, *normalAiMgr, kAdd, OffLineAiNormalState::Follow);
  AddStateOf<PatrolNormalComponent>(*npcView, *normalAiMgr, kAdd, OffLineAiNormalState::Patrol);
  AddStateOf<SearchNormalComponent>(*npcView, *normalAiMgr, kAdd, OffLineAiNormalState::Search);
  AddStateOf<TalkNormalComponent>(*npcView, *normalAiMgr, kAdd, OffLineAiNormalState::Talk);
}

void OffLineAiFsmMgr::AddBattleState() {
  HOOK(&OffLineAiFsmMgr::AddBattleState, this);
  constexpr auto kAdd = &BattleOffLineAiMgr::SetAiBattleState;
  AddStateOf<AttackBattleComponent>(*npcView, *battleAiMgr, kAdd, OffLineAiBattleState::Attack);
  AddStateOf<BackOffBattleComponent>(*npcView, *battleAiMgr, kAdd, OffLineAiBattleState::BackOff);
  AddStateOf<ChaseBattleComponent>(*npcView, *battleAiMgr, kAdd, OffLineAiBattleState::Chase);
}

void OffLineAiFsmMgr::NpcAiUpdate() {
  HOOK(&OffLineAiFsmMgr::NpcAiUpdate, this);
  if (npcView->IsDead()) return;
  // timeCheck shifts the scan, so that NPCs with different numbers do not all scan in the same
  // frame. With timeCheck 2 the scan falls on frames 3, 8 and 13, since 3 + 2 = 5 is divisible by
  // 5. It runs before the update, so a fight that begins here is already updated in this frame.
  if ((Clock::FrameNumber() + timeCheck) % kFramesPerScan == 0) BattleCheck();
  if (currAiBaseState == OffLineAiBaseState::Battle)
    battleAiMgr->OnBattleAiUpdate();
  else
    normalAiMgr->OnNormalAiUpdate();
}

// BattleCheck offers the characters in sight from the least hated up, so that the most hated one remains. Equally hated
// ones come in a random order.
void OffLineAiFsmMgr::BattleCheck() {
  HOOK(&OffLineAiFsmMgr::BattleCheck, this);
  // A passive NPC does not look for a fight, but ChangeBattleState has no such check, so a caller
  // can still draw it into one.
  if (npcView->battleData.battleType == NPCBattleType::Passive) return;
  auto& seen = triggerTargetList;
  // The sort below dereferences each entry, so characters that are gone must be removed first,
  // along with the dead.
  std::erase_if(seen, [](const auto& each) { return !each || each->IsDead(); });
  // This is a shuffle from the back: with three entries, the last is swapped with one of the
  // three, then the second with one of the first two. It relies on Range leaving out its upper
  // bound, as i itself may lie past the end.
  for (int i = int(seen.size()); i > 1; --i) std::swap(seen[i - 1], seen[Random::Range(0, i)]);
  // The sort has to be stable, or the shuffled order among equally hated characters would not be
  // kept.
  std::stable_sort(seen.begin(), seen.end(),
                   [](const auto& x, const auto& y) { return NpcAiSort::Compare(x.Get(), y.Get()) < 0; });
  bool wonTie = false;
  // Take hatred 2, 5, 5 and no target, with Engage accepting each. The 2 becomes the target, the
  // first 5 replaces it, and the second 5 must win the draw in WinsTie. A won draw ends the loop,
  // so that further equals do not get to draw against the winner.
  for (size_t i = 0; i < seen.size() && !wonTie; ++i) ChangeBattleState_CheckTrigger(seen[i].Get(), wonTie);
}

bool OffLineAiFsmMgr::ChangeBattleState_CheckTrigger(OffLineCharactorView* candidate, bool& log) {
  HOOK(&OffLineAiFsmMgr::ChangeBattleState_CheckTrigger, this, candidate, log);
  log = false;
  if (OffLineCharactorView* target = npcView->battleData.target.Get()) {
    const int order = NpcAiSort::Compare(candidate, target);
    if (candidate == target || order < 0) return false;
    // log tells that the draw was won, not that the candidate was engaged: it stays true even if
    // Engage then refuses. A candidate who is hated more does not draw.
    if (order == 0 && !(log = WinsTie())) return false;
  }
  return Engage(candidate);
}

bool OffLineAiFsmMgr::WinsTie() const {
  // An equally hated candidate has an even chance, but none while the NPC is in its Attack state,
  // so an attack is not broken off for an equal.
  return npcView->battleData.battleType != NPCBattleType::Passive && !battleAiMgr->IsIn(OffLineAiBattleState::Attack) &&
         Random::Value() <= 0.5f;
}

bool OffLineAiFsmMgr::ChangeBattleState(OffLineCharactorView* candidate) {
  HOOK(&OffLineAiFsmMgr::ChangeBattleState, this, candidate);
  OffLineCharactorView* target = npcView->battleData.target.Get();
  if (npcView->IsDead()) return false;  // a war cry would replace the NPC's last words
  // Here an equal candidate does not replace the target, and there is no draw. Only a more hated
  // one does, or the first if there is no target.
  return (!target || NpcAiSort::Compare(candidate, target) > 0) && Engage(candidate);
}

// Engage ignores a character in a house. The character's object stands inside the walls, where an NPC's sight may still
// reach it.
bool OffLineAiFsmMgr::Engage(OffLineCharactorView* candidate) {
  if (candidate->IsIndoors()) return false;
  if (!LNPCGlobalInfo::Manager().CampValueCheck(npcView.Get(), candidate) || battleAiMgr->HoldsBack()) return false;
  const bool begins = ChangeBaseState(OffLineAiBaseState::Battle);
  // The test is on the state and not on begins, because ChangeBaseState returns false if the NPC
  // is fighting already. A change of target in mid-fight thus succeeds although Engage returns
  // false; true means that a fight has begun. If the battle manager refuses to start, the target
  // stays as it was.
  if (currAiBaseState == OffLineAiBaseState::Battle) npcView->battleData.target = candidate;
  return begins;
}

bool OffLineAiFsmMgr::ChangeNormalState() {
  HOOK(&OffLineAiFsmMgr::ChangeNormalState, this);
  if (!ChangeBaseState(OffLineAiBaseState::Normal)) return false;
  // The target is cleared after the change, so it is still set while OnBattleExit runs.
  npcView->battleData.target = nullptr;
  return true;
}

bool OffLineAiFsmMgr::ChangeBaseState(OffLineAiBaseState targetState) {
  HOOK(&OffLineAiFsmMgr::ChangeBaseState, this, targetState);
  if (targetState == currAiBaseState) return false;
  if (targetState == OffLineAiBaseState::Battle) {
    // The battle manager is asked before anything else is changed. If it refuses, the normal state
    // has not been left and no alert sounds.
    if (!battleAiMgr->OnBattleEnter(npcView->npcModel.defaultBattleState)) return false;
    normalAiMgr->OnNormalExit();
    npcView->Utter(npcView->alertSound);
  } else {
    normalAiMgr->OnNormalEnter(npcView->npcModel.defaultNormalState);  // without that state the NPC stands still
    battleAiMgr->OnBattleExit();
  }
  // The state changes last, so the enter and exit methods called above still see the old one.
  currAiBaseState = targetState;
  return true;
}

TYPES(OffLineAiComponent);

}  // namespace game::offline
