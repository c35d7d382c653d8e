/*
 * Binds one player to the components of one pass and drives the systems over that binding. A
 * system wakes for a player with a new command, and builds one Turn to filter and another to step.
 * A behaviour's step then runs enter, exit and update in that order, again on Turns of their own.
 * What one stage leaves for the next therefore has to go into the player's components, to which a
 * Turn holds references.
 */
#include "game/battle/systems/Pass.h"

#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/HpService.h"

namespace game {

Turn::Turn(PlayerEntity& who, Pass pass)
    : player(who),
      predicted(pass == Pass::Prediction),
      cmd(predicted ? who.Get<OperateCmdComponent>().cmd : who.Get<SyncCmdComponent>().cmd),
      data(predicted ? who.Get<OperateDataComponent>() : who.sync()),
      position(predicted ? who.Get<OPPositionComponent>().value : who.Get<TSPositionComponent>().value),
      facing(predicted ? who.Get<OPRotationComponent>().value : who.Get<TSRotationComponent>().value) {}

void Turn::HoldStill() {
  cmd.ClearDirection();
  cmd.Set(CmdKey::Look, false);
  cmd.Set(CmdKey::Move, false);
}

void Turn::HoldStillButAimOnce() {
  // In the entering tick only the walking is struck out, so the command can still turn the player;
  // from the next tick on the direction goes too.
  JustEntered() ? cmd.Set(CmdKey::Move, false) : HoldStill();
}

void Turn::AddVit(FP change) {
  VitService& breath = Service<VitService>();
  predicted ? breath.AddCurrVit_OP(player, change) : breath.AddCurrVit_TS(player, change);
}

void Turn::Play(PlayerAnimState animation) {
  predicted ? player.Replace(ViewAnimComponent{animation}) : Service<LagService>().ReplaceViewAnim(player, animation);
}

void Turn::PlayAt(FP speed) {
  predicted ? player.Replace(ViewAnimSpeedComponent{speed.ToFloat()})
            : Service<LagService>().ReplaceViewAnimSpeed(player, speed);
}

void Turn::Fx(FxEnum effect, SetFxState command, FP speed) {
  if (predicted || !player.isMain()) player.view().SetFx(effect, command, speed.ToFloat());
}

PassSystem::PassSystem(Contexts& contexts, Pass pass)
    : ReactiveSystem(contexts.player, pass == Pass::Prediction ? PlayerEntity::kIndex<OperateCmdComponent>
                                                               : PlayerEntity::kIndex<SyncCmdComponent>),
      pass_(pass) {}

bool PassSystem::Filter(PlayerEntity& player) {
  // The component is asked for first, because building a predicted Turn already reads it.
  return (pass_ == Pass::Truth || player.Has<OperateDataComponent>()) && Concerns(Turn(player, pass_));
}

void PassSystem::Execute(const Batch& players) {
  for (PlayerEntity* player : players) {
    Turn turn(*player, pass_);
    Step(turn);
  }
}

bool BehaviorSystem::Concerns(const Turn& turn) const {
  // Promotion has already changed the current state, so the behaviour that was left is found by
  // the exit mark alone.
  return BelongTo(turn.State(), states_) || BelongTo(turn.working.enter, states_) ||
         BelongTo(turn.working.exit, states_);
}

void BehaviorSystem::Step(Turn& turn) {
  StateEnter(turn.player);
  StateExit(turn.player);
  StateUpdate(turn.player);
}

void BehaviorSystem::StateEnter(PlayerEntity& player) {
  Turn turn(player, pass_);
  if (!BelongTo(turn.working.enter, states_)) return;
  // The mark is used up before Enter runs, so that the same entry is not handled twice.
  turn.working.enter = PlayerBehaviorState::None;
  Enter(turn);
}

void BehaviorSystem::StateExit(PlayerEntity& player) {
  Turn turn(player, pass_);
  if (BelongTo(turn.working.exit, states_)) Exit(turn, std::exchange(turn.working.exit, PlayerBehaviorState::None));
}

void BehaviorSystem::StateUpdate(PlayerEntity& player) {
  Turn turn(player, pass_);
  // The state is read afresh, so an Enter that has ended it also decides whether Update still runs
  // in this tick.
  if (BelongTo(turn.State(), states_)) Update(turn);
}

void BehaviorSystem::StateUpdateEnd(PlayerEntity& player) {
  Turn turn(player, pass_);
  End(turn);
}

bool BehaviorSystem::RunClock(Turn& turn) {
  if (!turn.predicted) turn.working.ExecuteStateNode();
  // A time equal to the length still goes on: a state three ticks long, entered at time 0, ends at
  // the fourth tick after that.
  const bool over = turn.working.stateTime > turn.working.stateDelayTime;
  if (over) StateUpdateEnd(turn.player);
  return over;
}

// At does nothing in a prediction, because only the truth pass may change the world.
void BehaviorSystem::At(Turn& turn, FP time, std::function<void()> action) {
  if (!turn.predicted) turn.working.SetStateNode({time}, {std::move(action)});
}

}  // namespace game
