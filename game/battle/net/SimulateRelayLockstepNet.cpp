#include "game/battle/net/SimulateRelayLockstepNet.h"

#include "engine/core/Random.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/net/SimulateRelayLockstepNetGui.h"
#include "game/core/GlobalConfig.h"

namespace game {

void SimulateRelayLockstepNet::DoStart() {
  HOOK(&SimulateRelayLockstepNet::DoStart, this);
  world_ = &BattleWorld::Current();
  Service<StateService>().IsOnLine = true;
  if (GlobalConfig::Current().DEBUG_RELAY) SimulateRelayLockstepNetGui::OpenFor(*this);
}

void SimulateRelayLockstepNet::SendMessageToServer(const InputCmd& cmd) {
  HOOK(&SimulateRelayLockstepNet::SendMessageToServer, this, cmd);
  timeDelay_.StartTime(cmd.inputIndex);
  InputCmd copy;
  copy.Clone(cmd);
  C2S_Input(copy);
}

void SimulateRelayLockstepNet::ReceiveMessage(int code, const InputCmd& cmd) {
  HOOK(script::overload<void(int, const InputCmd&)>(&SimulateRelayLockstepNet::ReceiveMessage), this, code, cmd);
  if (code == 0) C2S_Input(cmd);
}

void SimulateRelayLockstepNet::ReceiveMessage(int code, const OutputFrame& frame) {
  HOOK(script::overload<void(int, const OutputFrame&)>(&SimulateRelayLockstepNet::ReceiveMessage), this, code, frame);
  if (code == 1) S2C_Frame(frame);
}

void SimulateRelayLockstepNet::C2S_Input(const InputCmd& cmd) {
  HOOK(&SimulateRelayLockstepNet::C2S_Input, this, cmd);
  ping_ = simulateLag ? 2 * latency + Random::Range(0, jitter) : int(Clock::UnscaledDelta() * 1000);
  Packets.push_back({double(ping_), cmd});
}

void SimulateRelayLockstepNet::SendMessageToClient(const InputCmd& cmd) {
  HOOK(&SimulateRelayLockstepNet::SendMessageToClient, this, cmd);
  S2C_Frame({.frameNum = cmd.inputIndex, .inputs = {cmd}});
}

void SimulateRelayLockstepNet::S2C_Frame(const OutputFrame& frame) {
  HOOK(&SimulateRelayLockstepNet::S2C_Frame, this, frame);
  const BattleWorld::Scope scope(*world_);
  for (const InputCmd& cmd : frame.inputs)
    if (cmd.actorNr == world_->match.actorNr) timeDelay_.EndTime(cmd.inputIndex);
  Service<FrameService>().OfferOutput(frame);
}

void SimulateRelayLockstepNet::OnFrame() {
  HOOK(&SimulateRelayLockstepNet::OnFrame, this);
  if (!IsConnected || !world_) return;
  timeDelay_.UpdateDelayVal();
  for (Packet& packet : Packets) packet.TimeTillArrival -= Clock::UnscaledDelta() * 1000;
  while (!Packets.empty() && (!simulateLag || Packets.front().TimeTillArrival <= 0)) {
    const InputCmd cmd = Packets.front().Data;
    Packets.pop_front();
    SendMessageToClient(cmd);
  }
}

TYPES(SimulateRelayLockstepNet);

}  // namespace game
