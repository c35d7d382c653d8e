#include "game/battle/lockstep/Edges.h"

#include "game/battle/lockstep/CommandTrees.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/outings/RelayInfo.h"

namespace game {

void IInputService::DoInit(const ServiceTable& table) {
  HOOK(&IInputService::DoInit, this, table);
  actorNr = table.relayInfo->actorNr;
  for (const auto& role : table.relayInfo->roleNets) {
    ActorNrs.push_back(role->actorNr);
    if (role->roleControl == RoleControl::Manual) ActorNrs_Manual.push_back(role->actorNr);
  }
}

std::optional<InputCmd> IInputService::CaptureInput() {
  HOOK(&IInputService::CaptureInput, this);
  if (inPortal || offline_ == Leaving::Sent) return std::nullopt;
  InputCmd cmd{.actorNr = actorNr, .inputIndex = ++inputIndex};
  Capture(cmd);

  // A touch of the controls ends the local player's tree (the walk to an exit), except for the keys of a gait:
  // sprinting and sneaking say how to walk, not where.
  InputCmd order = cmd;
  for (const CmdKey gait : {CmdKey::GhostRun, CmdKey::Sneak}) order.Set(gait, false);
  const auto* tree = slef ? slef->Find<BehaviorComponent>() : nullptr;
  if (tree && tree->value->enabled && !order.IsEmpty()) tree->value->SetEnabled(false);
  if (offline_ == Leaving::Asked) cmd.Set(CmdKey::Off_Line);
  return cmd;
}

void IInputService::OfferInput(const InputCmd& cmd) {
  HOOK(&IInputService::OfferInput, this, cmd);
  Service<INetworkService>().SendMessageToServer(cmd);
  if (cmd.Has(CmdKey::Off_Line)) offline_ = Leaving::Sent;
}

void IInputService::OffLine() {
  HOOK(&IInputService::OffLine, this);
  if (offline_ == Leaving::No) offline_ = Leaving::Asked;
}

void IInputService::OnLineRestored() {
  HOOK(&IInputService::OnLineRestored, this);
  if (offline_ == Leaving::Sent) offline_ = Leaving::Asked;
  // CameraOpen unlocks the input of a player whose predicted step through a door was lost with the old line: the truth,
  // which would otherwise do it, may never hear of that step.
  if (inPortal && slef && !slef->truth().scoreData) BattleWorld::Current().stage->CameraOpen(slef->truth().roomId);
}

TYPES(StateService);

}  // namespace game
