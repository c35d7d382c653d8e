/*
 * Runs a state machine over the states listed in the monster's clips, and passes changes on to its
 * view as animator parameters. ChangeAnimState checks whether a change is allowed, and Switch
 * carries it out. The canEnter flags are the lock between them: entering a locking state clears
 * them, and leaving a state sets them again.
 */
#include "game/battle/monsters/MonsAnimFsmManager.h"

#include "game/battle/monsters/Monster.h"

namespace game {

MonsAnimFsmManager::MonsAnimFsmManager(Monster& monster) : monster_(monster) {
  HOOK_NEW(monster);
  using enum MonsterState;
  using enum MonsterAnimParameters;
  constexpr MonsAnimFsm kStates[] = {{Idle, ToIdle},       {Move, ToMove},           {Hurt, ToHurt, true},
                                     {Dead, ToDead, true}, {Attack, ToAttack, true}, {Init, ToInit},
                                     {Run, ToRun},         {Walk, ToWalk},           {Eat, ToEat}};
  // A state that is not listed gets no entry, and a later change to it does nothing. The table's
  // order decides which state becomes fsms[0].
  for (const MonsAnimFsm& fsm : kStates)
    if (std::ranges::count(monster.clips.states, fsm.state) > 0) fsms.push_back(fsm);
  ChangeAnimState(HasAnimState(Init) ? Init : Idle);
}

void MonsAnimFsmManager::ChangeAnimState(MonsterState state, float animSpeed, bool forceEnter) {
  HOOK(&MonsAnimFsmManager::ChangeAnimState, this, state, animSpeed, forceEnter);
  // The current state is not entered again, even by force.
  MonsAnimFsm* next = state == currentState ? nullptr : GetAnimState(state);
  if (!next || !(forceEnter || next->canEnter)) return;
  // At the start the first state counts as the current one, although it has not been entered.
  MonsAnimFsm* last = currentState == MonsterState::None ? &fsms[0] : GetAnimState(currentState);
  if (last != next) Switch(*last, *next);
  currentState = state;
  monster_.stateNodeExist = false;
}

void MonsAnimFsmManager::Switch(MonsAnimFsm& from, MonsAnimFsm& to) {
  AnimOnLeave();
  monster_.View().SetAnimParameter(from.parameter, false);
  AnimOnEnter();
  // This must follow AnimOnLeave, which opens the states again. After Attack, canEnter is false
  // throughout, so a change needs forceEnter.
  for (MonsAnimFsm& fsm : fsms) fsm.canEnter &= !to.locks;
  monster_.View().SetAnimParameter(to.parameter, true);
}

bool MonsAnimFsmManager::HasAnimState(MonsterState state) const {
  HOOK(&MonsAnimFsmManager::HasAnimState, this, state);
  return std::ranges::count(fsms, state, &MonsAnimFsm::state) > 0;
}

MonsAnimFsm* MonsAnimFsmManager::GetAnimState(MonsterState state) {
  HOOK(&MonsAnimFsmManager::GetAnimState, this, state);
  const auto fsm = std::ranges::find(fsms, state, &MonsAnimFsm::state);
  return fsm == fsms.end() ? nullptr : &*fsm;
}

int MonsAnimFsmManager::GetFsmsCount() const {
  HOOK(&MonsAnimFsmManager::GetFsmsCount, this);
  return int(fsms.size());
}

void MonsAnimFsmManager::AnimOnEnter() {
  HOOK(&MonsAnimFsmManager::AnimOnEnter, this);
  monster_.View().SetAnimParameter(MonsterAnimParameters::CurrState, 0);
}

void MonsAnimFsmManager::AnimOnLeave() {
  HOOK(&MonsAnimFsmManager::AnimOnLeave, this);
  for (MonsAnimFsm& fsm : fsms) fsm.canEnter = true;
}

void MonsAnimFsmManager::OnUpdate() {
  HOOK(&MonsAnimFsmManager::OnUpdate, this);
}

TYPES(MonsAnimFsmManager, MonsAnimFsm, MonsterAnimParameters);

}  // namespace game
