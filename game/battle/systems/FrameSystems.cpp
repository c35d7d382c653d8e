/*
 * Turns frames that have come in into commands on the players, and checks the prediction once the
 * truth has run. An operate frame gives its players an OperateCmdComponent, a sync frame a
 * SyncCmdComponent, and a sync frame also steps the shared services. Finished frames are flagged
 * here and destroyed by the last of the three frame systems. After the truth pass the local
 * player's pose is recorded and then compared, and a mismatch starts a rollback.
 */
#include "game/battle/systems/FrameSystems.h"

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/Noise.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

// Runs once for each sync frame, so three waiting frames step every service three times in one
// pass.
void StepServices(BattleWorld& world) {
  Service<NoiseService>().UpdateNoise();
  Service<SoundService>().SoundVolumeUpdate();
  PVPBuffService& buffs = Service<PVPBuffService>();
  buffs.UpdateBuff_New();
  buffs.CheckBuffAdd();
  buffs.UpdateBattleBuff();
  buffs.UpdatePassiveSkill();
  Service<FlyItemService>().UpdateFlyItems_Lock();
  world.map->ResetSearch();
}

// A player holds one command component, and Replace overwrites it. If two frames wait, the command
// of the first is gone before the later systems run. The frames are still worked through; this
// just makes the backlog visible.
void WarnOfBacklog(size_t frames) {
  if (frames != 1) Log::Error("{} frames wait for one pass", frames);
}

}  // namespace

void FrameOperateSystem::Execute(const Batch& frames) {
  HOOK(&FrameOperateSystem::Execute, this, frames);
  BattleWorld& world = BattleWorld::Current();
  WarnOfBacklog(frames.size());
  for (FrameEntity* frame : frames) {
    Service<FrameService>().AsyncFrame();
    std::vector<InputCmd>& cmds = frame->Get<OperateCmdsComponent>().cmds;
    // The number is negated, so a frame numbered -5 gives a time of five ticks. Think comes before
    // the loop so that the commands are handed out as it leaves them.
    world.asyncCtrl.Think(-frame->Get<NumberComponent>().value * kTick, cmds);
    for (const InputCmd& cmd : cmds)
      if (PlayerEntity* player = world.contexts.player.GetEntityWithNumber(cmd.actorNr))
        player->Replace(OperateCmdComponent{cmd});
    frame->SetFlag<DestroyComponent>(true);
  }
}

void FrameSyncSystem::Execute(const Batch& frames) {
  HOOK(&FrameSyncSystem::Execute, this, frames);
  BattleWorld& world = BattleWorld::Current();
  WarnOfBacklog(frames.size());
  for (FrameEntity* frame : frames) {
    // Set before SyncFrame, Think and the services, so that whatever reads selfFrame meanwhile
    // sees the frame being worked on.
    const int number = Service<FrameService>().selfFrame = frame->Get<NumberComponent>().value;
    Service<FrameService>().SyncFrame();
    auto& [cmds, infos] = frame->Get<SyncCmdsComponent>();
    world.syncCtrl.Think(number * kTick, cmds);
    for (const InputCmd& cmd : cmds)
      if (PlayerEntity* player = world.contexts.player.GetEntityWithNumber(cmd.actorNr))
        player->Replace(SyncCmdComponent{number, cmd});

    StepServices(world);
    for (MonsterEntity* monster : world.contexts.monster.GetEntities()) monster->Replace(FrameNumberComponent{number});
    if (!infos.empty()) world.stage->SyncSystem(infos);
    frame->SetFlag<DestroyComponent>(true);
  }
}

void FrameDestroySystem::Execute(const Batch& frames) {
  HOOK(&FrameDestroySystem::Execute, this, frames);
  for (FrameEntity* frame : frames) Contexts::sharedInstance().frame.DestroyEntity(*frame);
}

void RecordPose(Turn& turn) {
  Service<LagService>().UpdateExtraCmd(turn.player, turn.cmd.Extra);
}

// A true result from ContrastMotion counts as agreement and ends the check.
void ContrastPrediction(Turn& turn) {
  PlayerEntity& player = turn.player;
  if (!player.isMain() || !turn.cmd.IsOwnTick() || Service<LagService>().ContrastMotion(turn.cmd)) return;

  // The figure glides from where it is shown now to the repaired prediction. Only the first mistake that a rollback
  // repairs sets this start.
  StateService& loop = Service<StateService>();
  const BattleWorld& world = BattleWorld::Current();
  const bool first = !std::exchange(loop.IsRollbacking, true);
  // The frame and time of the anchor are renewed at every mistake, but its value only at the
  // first. A second mistake during a rollback so restarts the glide without moving its start.
  const auto restart = [&](ViewAnchor& anchor, Vec3 shown) {
    anchor = {world.shownFrame, world.shownTime, true, anchor.isBehind,
              first ? FPVec3::FromFloat(shown) : anchor.value};
  };
  restart(player.Get<ABPositionComponent>(), player.view().position());
  restart(player.Get<ABRotationComponent>(), player.view().rotation());
  loop.IsNeedRollback = true;
  Service<LagService>().ResetPrediction(player);
}

}  // namespace game
