/*
 * Holds the local player's sent commands until their true counterparts arrive, and compares the
 * two. The launcher adds a command through Record after predicting it, and during a rollback finds
 * it again through Recorded to refresh its `Extra`. For a true command, ContrastBehavior must run
 * before ContrastMotion, which erases the entry that both need. While IsNeedRollback is set, both
 * report disagreement for any command with an index other than 0. Apart from this, the latest true
 * pose of each role is kept for all players.
 */
#include "game/battle/lockstep/LagService.h"

#include "game/battle/lockstep/Edges.h"
#include "game/data/outings/RelayInfo.h"

namespace game {
namespace {

bool FollowsTruth(const PlayerEntity& player) {
  return !player.isMain() || Service<StateService>().IsNeedRollback;
}

}  // namespace

// Makes one zeroed entry for each role, to be found by the role's index.
void LagService::DoInit(const ServiceTable& table) {
  HOOK(&LagService::DoInit, this, table);
  roleLagCmds.assign(table.relayInfo->roleNets.size(), {});
}

// mainCmds is left out because it holds the local player's commands alone and so differs between
// clients.
void LagService::Hash(StateHash& hash) const {
  hash.Section("lagged poses");
  for (const ExtraCmd& extra : roleLagCmds) hash.Add(extra.state, extra.position, extra.rotation);
}

// Appending keeps the commands in the order sent, and ContrastBehavior relies on this when it
// takes the front as the oldest.
void LagService::Record(const InputCmd& cmd) {
  HOOK(&LagService::Record, this, cmd);
  mainCmds.push_back(cmd);
  timeDelay.StartTime(cmd.inputIndex);
}

// The pointer leads into mainCmds, so it must not be kept across a Record or a ContrastMotion.
InputCmd* LagService::Recorded(int inputIndex) {
  for (InputCmd& cmd : mainCmds)
    if (cmd.inputIndex == inputIndex) return &cmd;
  return nullptr;
}

bool LagService::ContrastBehavior(const InputCmd& cmd) {
  HOOK(&LagService::ContrastBehavior, this, cmd);
  // Own commands count from 1, so index 0 has no prediction that could be wrong.
  if (cmd.inputIndex == 0) return true;
  const InputCmd* predicted = Recorded(cmd.inputIndex);
  // A command older than all recorded ones is no error: a client that has rejoined replays what it did before.
  if (!predicted && !mainCmds.empty() && cmd.inputIndex > mainCmds.front().inputIndex)
    Log::Error("command {} was never predicted; {} to {} were", cmd.inputIndex, mainCmds.front().inputIndex,
               mainCmds.back().inputIndex);
  // With 11 to 14 recorded, command 9 passes without a log entry and command 16 is logged, but
  // both count as disagreement.
  return predicted && !Service<StateService>().IsNeedRollback && predicted->Extra.Equals_Behavior(cmd.Extra);
}

bool LagService::ContrastMotion(const InputCmd& cmd) {
  HOOK(&LagService::ContrastMotion, this, cmd);
  if (cmd.inputIndex == 0) return true;
  const InputCmd* predicted = Recorded(cmd.inputIndex);
  if (!predicted) return false;
  // The comparison must come before the erasing, which invalidates `predicted`.
  const bool equal = predicted->Extra.Equals_Motion(cmd.Extra);
  // With 5, 6 and 7 recorded, a true command 6 ends the timing of 5 and 6 and drops them. 7 stays,
  // so that a rollback can replay it. This happens whether or not the motion agreed.
  std::erase_if(mainCmds, [&](const InputCmd& kept) {
    if (kept.inputIndex <= cmd.inputIndex) timeDelay.EndTime(kept.inputIndex);
    return kept.inputIndex <= cmd.inputIndex;
  });
  return equal && !Service<StateService>().IsNeedRollback;
}

// The requests, the work, the motion, the position and the facing must all come from the truth
// together, because RollbackPredict replays the remaining commands on top of them.
void LagService::ResetPrediction(PlayerEntity& player) {
  HOOK(&LagService::ResetPrediction, this, player);
  PassData& predicted = player.Get<OperateDataComponent>();
  const PassData& truth = player.sync();
  predicted.currentRequest.Clone(truth.currentRequest);
  predicted.nextRequest.Clone(truth.nextRequest);
  predicted.working.Clone(truth.working);
  predicted.motionData.Clone(truth.motionData);
  player.Get<OPPositionComponent>().value = player.position();
  player.Get<OPRotationComponent>().value = player.facing();
}

// An index outside the list, as before DoInit, stores nothing. A dead player's entry stays as it
// was, and GetExtraCmd hides it behind a zeroed one.
void LagService::UpdateExtraCmd(PlayerEntity& player, const ExtraCmd& extra) {
  HOOK(&LagService::UpdateExtraCmd, this, player, extra);
  const size_t index = player.role().index;
  if (!player.isDead() && index < roleLagCmds.size()) roleLagCmds[index] = extra;
}

ExtraCmd LagService::GetExtraCmd(PlayerEntity& player) const {
  HOOK(&LagService::GetExtraCmd, this, player);
  const size_t index = player.role().index;
  return !player.isDead() && index < roleLagCmds.size() ? roleLagCmds[index] : ExtraCmd();
}

void LagService::ReplaceViewAnim(PlayerEntity& player, PlayerAnimState state) {
  HOOK(&LagService::ReplaceViewAnim, this, player, state);
  if (FollowsTruth(player)) player.Replace(ViewAnimComponent{state});
}

void LagService::ReplaceViewAnimSpeed(PlayerEntity& player, FP speed) {
  HOOK(&LagService::ReplaceViewAnimSpeed, this, player, speed);
  if (FollowsTruth(player)) player.Replace(ViewAnimSpeedComponent{speed.ToFloat()});
}

struct LagLimits {
  // UpdateExtraCmd overwrites a single entry for each role, so raising this number alone would
  // keep no more.
  static constexpr int LAGCOMPENSATION_COUNT = 1;  // how many true commands of each role are kept
};
const bool kLagLimitsExposed = script::Expose<&LagLimits::LAGCOMPENSATION_COUNT>("LagService");

}  // namespace game
