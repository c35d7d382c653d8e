/*
 * Runs a character's behaviour as one current state picked from a dictionary. Each update goes to
 * that state's OnExcute. A request for a change is put to the same state first, and only if it
 * agrees do OnExit, the swap and OnEnter follow. States reach the character's view, wishes and
 * numbers through the pointer that Add gives them.
 */
#include "game/offline/Offline.h"

namespace game::offline {

AbstractCharactorBehaviourFsmMgr::AbstractCharactorBehaviourFsmMgr(OffLineCharactorView* view) : currView(view) {}

void AbstractCharactorBehaviourFsmMgr::Add(Behaviour key,
                                           const std::shared_ptr<AbStractCharactorBehaviourState>& state) {
  // View, inputInfo, dataInfo and Request all go through this pointer, so a state is unusable
  // until it is set.
  state->currBehaviourFsmMgr = this;
  currStateDic.Add(key, state);
  if (!currState) currState = state;
}

void AbstractCharactorBehaviourFsmMgr::OnBehaviourUpdate() {
  HOOK(&AbstractCharactorBehaviourFsmMgr::OnBehaviourUpdate, this);
  if (currState) currState->OnExcute();
}

bool AbstractCharactorBehaviourFsmMgr::ChangeBehaviourState(Behaviour target) {
  HOOK(&AbstractCharactorBehaviourFsmMgr::ChangeBehaviourState, this, target);
  const auto* next = currStateDic.Find(target);
  // An unregistered target is refused before the state is asked, so `check` keeps its earlier
  // answer.
  if (!currState || !next) return false;
  check = currState->ChangeBehaviourState(target);
  if (!check) return false;
  currState->OnExit();
  currState = *next;
  currState->OnEnter();
  return true;
}

void AbStractCharactorBehaviourState::OnEnter() {
  HOOK(&AbStractCharactorBehaviourState::OnEnter, this);
}

void AbStractCharactorBehaviourState::OnExcute() {
  HOOK(&AbStractCharactorBehaviourState::OnExcute, this);
}

void AbStractCharactorBehaviourState::OnExit() {
  HOOK(&AbStractCharactorBehaviourState::OnExit, this);
}

bool AbStractCharactorBehaviourState::Overpowers(Behaviour target) {
  // Hurt is missing here but passes Interrupts, so a state that answers with this test alone plays
  // on through a plain hit.
  return IsAnyOf(target, {Behaviour::Stun, Behaviour::LayDown, Behaviour::Die, Behaviour::StateEnd});
}

bool AbStractCharactorBehaviourState::Interrupts(Behaviour target) {
  return target == Behaviour::Hurt || Overpowers(target);
}

OffLineCharactorView& AbStractCharactorBehaviourState::View() const {
  return *currBehaviourFsmMgr->currView;
}

OffLineInputInfo& AbStractCharactorBehaviourState::inputInfo() const {
  HOOK(&AbStractCharactorBehaviourState::inputInfo, this);
  return View().Wishes();
}

OffLineCharactorData& AbStractCharactorBehaviourState::dataInfo() const {
  HOOK(&AbStractCharactorBehaviourState::dataInfo, this);
  return View().Numbers();
}

void AbStractCharactorBehaviourState::Show(CharactorState state) const {
  View().m_AnimState->ChangeState(state);
}

}  // namespace game::offline
