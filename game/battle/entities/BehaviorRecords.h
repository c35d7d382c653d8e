// The records of a player's state machine, as one pass sees it. The local player has them twice: predicted, and true.
#pragma once

#include <functional>

#include "engine/fixed/FP.h"
#include "game/Common.h"
#include "game/battle/entities/PlayerBehaviorState.h"

namespace game {

// BehaviorRequest collects the requests of one tick for a player's state. Rules never set the state: they ask for one
// by ChangeState, and the request with the highest priority wins.
class BehaviorRequest : public Hookable {
 public:
  explicit BehaviorRequest(PlayerBehaviorState state = PlayerBehaviorState::Idle_Normal) : state_(state) {}

  PlayerBehaviorState state() const { return state_; }
  void SetState(PlayerBehaviorState state);  // overrides whatever was asked for before
  void Clear();
  void Clone(const BehaviorRequest& other);

  void ChangeState(PlayerBehaviorState state);
  // ChangeStateAndCheckTrigger returns true if the change broke off a search or a pick-up.
  bool ChangeStateAndCheckTrigger(PlayerBehaviorState state);
  // LimitState returns the pending states that `state` cannot replace.
  static PlayerBehaviorState LimitState(PlayerBehaviorState state);

  FIELDS(BehaviorRequest, state_)

 private:
  PlayerBehaviorState state_;
};

struct BehaviorWorking : Hookable {
  PlayerBehaviorState enter{}, exit{};  // the changes of this tick, until the state's system has handled them
  FP stateTime{};                       // 0 in the tick of entry
  FP stateDelayTime{};                  // a timed state ends when its time is above this
  bool stateNodeExist = false;
  std::vector<FP> stateNodeTimes{};  // ascending; 0 once fired
  std::vector<std::function<void()>> stateNodeActions{};
  FIELDS(BehaviorWorking, enter, exit, stateTime, stateDelayTime, stateNodeExist, stateNodeTimes)

  void SetStateNode(const std::vector<FP>& times, const std::vector<std::function<void()>>& actions);
  void ExecuteStateNode();
  void Clone(const BehaviorWorking& other);  // copies all but the actions
};

enum class JoggingState { Normal, Jogging };
ENUM(JoggingState, Normal, Jogging)

// JoggingStateBase says whether the player is out of breath ("jogging"), and for how many more seconds.
struct JoggingStateBase {
  JoggingState joggingState{};
  FP joggingTime{};
  bool heard = false;  // the panting has begun
  FIELDS(JoggingStateBase, joggingState, joggingTime)

  void SetJoggingState(JoggingState state, FP time);
};

enum class LayDownStateType { Forward, Back };
ENUM(LayDownStateType, Forward, Back)

// LayDownStateBase, UseItemStateBase and CollectItemStateBase are for scripts; no rule reads them.
struct LayDownStateBase {
  LayDownStateType layDownType{};
  FIELDS(LayDownStateBase, layDownType)
};

struct UseItemStateBase {
  FP useTime{};
  FIELDS(UseItemStateBase, useTime)
};

struct CollectItemStateBase {
  FP collectTime{};
  FIELDS(CollectItemStateBase, collectTime)
};

enum class NormalAtkType { Fist_1, Fist_2, WeaponFist_1, WeaponFist_2 };
ENUM(NormalAtkType, Fist_1, Fist_2, WeaponFist_1, WeaponFist_2)

// MotionData is what a state needs to know between ticks. All its times are in seconds left.
struct MotionData : Hookable {
  JoggingStateBase jogging{};
  FP currVit{}, recoverVitCd{};
  FP moveSpeedFactor = 1;
  NormalAtkType fistAtkType = NormalAtkType::Fist_2;  // the last light swing
  FP atkSkillCd{}, throwStoneCd{};
  FP recoverHpTime{}, recoverVitTime{};                                    // while a bought tonic works
  bool isHurt = false, isDead = false, isStun = false, isLayDown = false;  // only scripts raise these
  int sID = 0;                                                             // the thing being searched or picked up
  int usePillsId = 0;
  LayDownStateBase layDown{};
  UseItemStateBase useItem{};
  CollectItemStateBase collectItem{};
  bool isList = false;
  FIELDS(MotionData, jogging, currVit, recoverVitCd, moveSpeedFactor, fistAtkType, atkSkillCd, throwStoneCd,
         recoverHpTime, recoverVitTime, isHurt, isDead, isStun, isLayDown, sID, usePillsId, layDown, useItem,
         collectItem, isList)

  bool IsJogging() const { return jogging.joggingState == JoggingState::Jogging; }
  void Clone(const MotionData& other);  // copies what is predicted: not the times of stones and tonics
};

struct PassData {
  BehaviorRequest currentRequest{}, nextRequest{};
  BehaviorWorking working{};
  MotionData motionData{};
  FIELDS(PassData, currentRequest, nextRequest, working, motionData)
};

}  // namespace game
