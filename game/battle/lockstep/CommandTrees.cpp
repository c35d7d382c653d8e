/*
 * Ticks the behaviour trees and turns what they decide into commands beside those of the players.
 * Think runs the trees first, then collects a command from each that may give one, and removes the
 * trees whose entity is dead or gone.
 */
#include "game/battle/lockstep/CommandTrees.h"

namespace game {
namespace {

// With `replaces`, the tree's command takes the place and index of the actor's own and keeps its
// Off_Line, GhostRun and Sneak keys. Otherwise, or if the actor has none, it is added under the
// tree's next index.
void TakeTreeCommand(BehaviorTree_Lockstep& mind, bool replaces, std::vector<InputCmd>& cmds) {
  const auto own =
      std::find_if(cmds.begin(), cmds.end(), [&](const InputCmd& cmd) { return cmd.actorNr == mind.Cmd.actorNr; });
  if (replaces && own != cmds.end()) {
    mind.Cmd.inputIndex = own->inputIndex;
    const InputCmd asked = *own;
    own->Clone(mind.Cmd);
    for (const CmdKey kept : {CmdKey::Off_Line, CmdKey::GhostRun, CmdKey::Sneak})
      if (asked.Has(kept)) own->Set(kept);
  } else {
    ++mind.Cmd.inputIndex;
    cmds.emplace_back().Clone(mind.Cmd);
  }
  mind.Cmd.Clear();
}

}  // namespace

void BehaviorController_Lockstep::AddBehavior(std::shared_ptr<BehaviorTree_Lockstep> mind) {
  HOOK(&BehaviorController_Lockstep::AddBehavior, this, mind);
  if (std::ranges::count(behaviors, mind) > 0) return;
  mind->ctrl = this;
  mind->SetGlobal(*Global);
  behaviors.push_back(std::move(mind));
}

void BehaviorController_Lockstep::RemoveBehavior(std::shared_ptr<BehaviorTree_Lockstep> mind) {
  HOOK(&BehaviorController_Lockstep::RemoveBehavior, this, mind);
  std::erase(behaviors, mind);
}

void BehaviorController_Lockstep::Think(FP time, std::vector<InputCmd>& cmds) {
  HOOK(&BehaviorController_Lockstep::Think, this, time, cmds);
  if (!enabled) return;
  Global->time = time;
  for (const auto& mind : behaviors) mind->DropClaim();
  Guarded("the behaviour trees", [this] { OnUpdate(); });  // a faulty tree must not stop the players' tick

  // Going backwards, a removal shifts just the trees already handled.
  for (size_t i = behaviors.size(); i-- > 0;) {
    BehaviorTree_Lockstep& mind = *behaviors[i];
    // In the truth pass a disabled tree still gives its command.
    if (mind.enabled || !Global->operate) TakeTreeCommand(mind, Global->operate, cmds);
    if (mind.entity && !mind.entity->isDead()) continue;
    mind.SetEnabled(false);
    mind.DropClaim();
    if (mind.entity && mind.entity->Has<BehaviorComponent>()) mind.entity->Remove<BehaviorComponent>();
    RemoveBehavior(behaviors[i]);
  }
}

}  // namespace game
