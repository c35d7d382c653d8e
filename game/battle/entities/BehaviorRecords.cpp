/*
 * Decides which requested state a player gets, and fires timed actions while a state lasts.
 * ChangeState asks the table in LimitState whether the pending state stands in the way of a new
 * one. SetStateNode stores times with their actions, and ExecuteStateNode, called as stateTime
 * grows, runs those that are due.
 */
#include "game/battle/entities/BehaviorRecords.h"

#include <bit>

namespace game {

void BehaviorRequest::SetState(PlayerBehaviorState state) {
  HOOK(&BehaviorRequest::SetState, this, state);
  state_ = state;
}

void BehaviorRequest::Clear() {
  HOOK(&BehaviorRequest::Clear, this);
  state_ = PlayerBehaviorState::None;
}

void BehaviorRequest::Clone(const BehaviorRequest& other) {
  HOOK(&BehaviorRequest::Clone, this, other);
  state_ = other.state_;
}

// A pending Attack_Light turns down Move_Normal, whose row holds Attack, but a pending Move_Normal
// gives way to Attack_Light. A pending None blocks nothing.
void BehaviorRequest::ChangeState(PlayerBehaviorState state) {
  HOOK(&BehaviorRequest::ChangeState, this, state);
  if (state != PlayerBehaviorState::None && !BelongTo(state_, LimitState(state))) state_ = state;
}

// Going from SearchItem to CollectItem counts as well; asking again for the pending state does
// not.
bool BehaviorRequest::ChangeStateAndCheckTrigger(PlayerBehaviorState state) {
  HOOK(&BehaviorRequest::ChangeStateAndCheckTrigger, this, state);
  const PlayerBehaviorState before = state_;
  ChangeState(state);
  return state_ != before && (before == PlayerBehaviorState::SearchItem || before == PlayerBehaviorState::CollectItem);
}

PlayerBehaviorState BehaviorRequest::LimitState(PlayerBehaviorState state) {
  HOOK(&BehaviorRequest::LimitState, state);
  using enum PlayerBehaviorState;
  constexpr auto kBusy = Attack | Defence | Passive | UseThings | Collect | AutoMove | UseItem | Push | ListItem;
  constexpr auto kHeld = Attack | ChangeWeapon | Passive | SetTrap | ThrowStone | Push | ListItem;
  constexpr auto kHandsFull = kHeld | MakeWeapon | RepairWeapon;
  constexpr std::pair<PlayerBehaviorState, PlayerBehaviorState> kBlockedBy[] = {
      {Idle, kBusy - Defence},
      {Move, kHeld | CollectItem},
      {Attack, kHandsFull},
      {Defence, kHandsFull | UseItem},
      {UseThings | Collect, kBusy - Collect},
      {AutoMove | Push, kBusy - (Collect | AutoMove | ListItem)},
      {UseItem | ListItem, kBusy - (Collect | ListItem)},
      {Hurt, Attack | Dead},
      {Stun, Dead | LayDown},
      {LayDown, Dead | Stun},
  };
  // None and combined sets are blocked by nothing.
  if (!std::has_single_bit(unsigned(state))) return None;
  for (const auto& [asked, blocking] : kBlockedBy)
    if (BelongTo(state, asked)) return blocking;
  // Dead has no row as a request, so it replaces whatever is pending.
  return None;
}

void BehaviorWorking::SetStateNode(const std::vector<FP>& times, const std::vector<std::function<void()>>& actions) {
  HOOK(&BehaviorWorking::SetStateNode, this, times, actions);
  stateNodeTimes = times;
  stateNodeActions = actions;
  stateNodeExist = true;
}

// With times 0.5 and 1.2, a stateTime of 0.6 fires the first node and zeroes its time; 1.3 skips
// that one and fires the second. A node set at 0 counts as fired and never runs.
void BehaviorWorking::ExecuteStateNode() {
  HOOK(&BehaviorWorking::ExecuteStateNode, this);
  for (size_t i = 0; stateNodeExist && i < stateNodeTimes.size() && stateTime >= stateNodeTimes[i]; ++i) {
    if (std::exchange(stateNodeTimes[i], 0) == 0) continue;
    // The flag is settled before the action runs, so that an action which sets new nodes can raise
    // it again.
    stateNodeExist = i + 1 < stateNodeTimes.size();
    if (i >= stateNodeActions.size()) continue;
    // The action is copied because it may replace the list that holds it.
    if (const auto action = stateNodeActions[i]) action();
  }
}

void BehaviorWorking::Clone(const BehaviorWorking& other) {
  HOOK(&BehaviorWorking::Clone, this, other);
  // The assignment below overwrites the actions too, so they are set aside first.
  auto actions = std::move(stateNodeActions);
  *this = other;
  stateNodeActions = std::move(actions);
}

void JoggingStateBase::SetJoggingState(JoggingState state, FP time) {
  HOOK(&JoggingStateBase::SetJoggingState, this, state, time);
  joggingState = state;
  joggingTime = time;
}

// Takes over everything, then puts back the target's own values; useItem, collectItem and isList
// are among those kept.
void MotionData::Clone(const MotionData& other) {
  HOOK(&MotionData::Clone, this, other);
  const MotionData kept = std::exchange(*this, other);
  throwStoneCd = kept.throwStoneCd;
  recoverHpTime = kept.recoverHpTime;
  recoverVitTime = kept.recoverVitTime;
  std::tie(useItem, collectItem, isList) = std::tie(kept.useItem, kept.collectItem, kept.isList);
}

const bool kBelongToExposed = script::Expose<&BelongTo>("PlayerBehaviorStateExtensions");

TYPES(PlayerBehaviorState, BehaviorRequest, BehaviorWorking, MotionData);

// With this pair, which is for scripts, the actions come only when the nodes are due.
struct LateActions {
  using Actions = std::vector<std::function<void()>>;

  // No actions are stored here, so the plain ExecuteStateNode would mark due nodes as fired
  // without doing anything. The two calls of this pair belong together.
  static void SetStateNode(BehaviorWorking& working, const std::vector<FP>& times) { working.SetStateNode(times, {}); }

  static void ExecuteStateNode(BehaviorWorking& working, const Actions& actions) {
    working.stateNodeActions = actions;
    working.ExecuteStateNode();
  }
};
const bool kLateActionsExposed =
    script::Expose<&LateActions::SetStateNode, &LateActions::ExecuteStateNode>("BehaviorWorking");

}  // namespace game
