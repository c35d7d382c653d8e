// Every tick runs in two passes: as a prediction of the local player's own command, and as the truth for all players'
// commands. Each system is written once, on a Turn, and stands in GameSystems under two names.
#pragma once

#include "engine/entity/Systems.h"
#include "game/battle/entities/Contexts.h"

namespace game {

enum class Pass { Prediction, Truth };

// A Turn is one player as one pass sees them.
struct Turn {
  Turn(PlayerEntity& who, Pass pass);

  PlayerEntity& player;
  const bool predicted;
  InputCmd& cmd;  // as the earlier systems have left it
  PassData& data;
  FPVec3& position;
  FPVec3& facing;
  BehaviorWorking& working = data.working;
  MotionData& motion = data.motionData;
  TruthData& truth = player.truth();  // a prediction only reads it

  PlayerBehaviorState State() const { return data.currentRequest.state(); }
  bool JustEntered() const { return working.stateTime == 0; }
  void EndState() { data.currentRequest.Clear(); }

  void HoldStill();  // strikes out the step and the turn
  void HoldStillButAimOnce();
  void AddVit(FP change);

  // Play, PlayAt and Fx reach the figure from one pass only: the local player's from the prediction, all others from
  // the truth.
  void Play(PlayerAnimState animation);
  void PlayAt(FP speed);
  void Fx(FxEnum effect, SetFxState command, FP speed = 0);
};

// PassSystem runs for each player who has a new command of its pass.
class PassSystem : public ReactiveSystem<PlayerEntity> {
 public:
  PassSystem(Contexts& contexts, Pass pass);

  bool Filter(PlayerEntity& player) override;
  void Execute(const Batch& players) override;

 protected:
  virtual bool Concerns(const Turn&) const { return true; }
  virtual void Step(Turn& turn) = 0;

  const Pass pass_;
};

// StepSystem is a system that consists of one function of the turn.
template <void kStep(Turn&)>
class StepSystem : public PassSystem {
 public:
  using PassSystem::PassSystem;

 private:
  void Step(Turn& turn) override { kStep(turn); }
};

// BehaviorSystem owns some states. It sees a player while one of them is current, and in the tick in which one is
// entered or left.
class BehaviorSystem : public PassSystem {
 public:
  BehaviorSystem(Contexts& contexts, Pass pass, PlayerBehaviorState states)
      : PassSystem(contexts, pass), states_(states) {}

  virtual void StateEnter(PlayerEntity& player);
  virtual void StateExit(PlayerEntity& player);
  virtual void StateUpdate(PlayerEntity& player);
  virtual void StateUpdateEnd(PlayerEntity& player);

 protected:
  bool Concerns(const Turn& turn) const override;
  void Step(Turn& turn) override;

  virtual void Enter(Turn& turn) = 0;
  virtual void Exit(Turn&, PlayerBehaviorState /*left*/) {}  // another state breaks this one off
  virtual void Update(Turn&) {}
  virtual void End(Turn& turn) { turn.EndState(); }  // the state's time is over

  // RunClock is for the Update of a timed state. It fires the nodes that are due, and ends the state when its time is
  // above its length. True if the state ended.
  bool RunClock(Turn& turn);
  static void At(Turn& turn, FP time, std::function<void()> action);

 private:
  const PlayerBehaviorState states_;
};

// Owning makes a behaviour that serves several states a system of its own for each.
template <class Behavior, PlayerBehaviorState kState>
struct Owning : Behavior {
  Owning(Contexts& contexts, Pass pass) : Behavior(contexts, pass, kState) {}
};

}  // namespace game

// NAMED_SYSTEM gives a system the name by which GameSystems and the scripts know it, with a hook on each of its steps.
#define SYSTEM_STEP(Name, Base, Result, step, Argument) \
  Result step(Argument argument) override {             \
    HOOK_INLINE(&Name::step, this, argument);           \
    return Base::step(argument);                        \
  }
#define NAMED_SYSTEM(Name, Base, pass, ...)                     \
  class Name final : public Base {                              \
   public:                                                      \
    explicit Name(Contexts& contexts) : Base(contexts, pass) {} \
    SYSTEM_STEP(Name, Base, bool, Filter, PlayerEntity&)        \
    SYSTEM_STEP(Name, Base, void, Execute, const Batch&)        \
    __VA_ARGS__                                                 \
  }
#define NAMED_BEHAVIOR(Name, Base, pass)                                         \
  NAMED_SYSTEM(Name, Base, pass,                                                 \
               SYSTEM_STEP(Name, Base, void, StateEnter, PlayerEntity&)          \
                   SYSTEM_STEP(Name, Base, void, StateExit, PlayerEntity&)       \
                       SYSTEM_STEP(Name, Base, void, StateUpdate, PlayerEntity&) \
                           SYSTEM_STEP(Name, Base, void, StateUpdateEnd, PlayerEntity&))

// IN_BOTH_PASSES(NAMED_BEHAVIOR, Move, MoveBehavior) makes OPMoveSystem and TSMoveSystem.
#define IN_BOTH_PASSES(NAMED, name, Base)          \
  NAMED(OP##name##System, Base, Pass::Prediction); \
  NAMED(TS##name##System, Base, Pass::Truth)
