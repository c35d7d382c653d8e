/*
 * Plays the server's part inside the client. A command passes from SendMessageToServer through
 * C2S_Input into the Packets queue, waits there until OnFrame finds its delay used up, and returns
 * through SendMessageToClient and S2C_Frame as a frame for the FrameService. DoStart has to run
 * first, because it sets world_, which the delivery needs. timeDelay_ measures the same trip from
 * sending to arrival, under the command's inputIndex.
 */
#include "game/battle/net/SimulateRelayLockstepNet.h"

#include "game/battle/lockstep/FrameService.h"
#include "game/battle/net/SimulateRelayLockstepNetGui.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/MsgCenter.h"

namespace game {

void SimulateRelayLockstepNet::DoStart() {
  HOOK(&SimulateRelayLockstepNet::DoStart, this);
  world_ = &BattleWorld::Current();
  Service<StateService>().IsOnLine = true;
  if (!GlobalConfig::Current().DEBUG_RELAY) return;
  simulateLag = true;
  SimulateRelayLockstepNetGui::OpenFor(*this);
}

void SimulateRelayLockstepNet::SendMessageToServer(const InputCmd& cmd) {
  HOOK(&SimulateRelayLockstepNet::SendMessageToServer, this, cmd);
  timeDelay_.StartTime(cmd.inputIndex);
  InputCmd copy;
  copy.Clone(cmd);
  // SendMessageToClient builds the purchase from these three fields, so a referee's copy has to
  // carry them.
  if (referee_) std::tie(copy.castId, copy.castNum, copy.shopId) = std::tie(cmd.castId, cmd.castNum, cmd.shopId);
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
  // With lag, the delay covers both ways: a latency of 500 and a jitter of 100 draw 1000 to about
  // 1100 ms. Without lag, ping_ is only the length of the engine's last frame, and OnFrame doesn't
  // wait for it.
  ping_ = simulateLag ? DrawDelay() : int(Clock::UnscaledDelta() * 1000);
  Packets.push_back({double(ping_), cmd});
}

void SimulateRelayLockstepNet::SendMessageToClient(const InputCmd& cmd) {
  HOOK(&SimulateRelayLockstepNet::SendMessageToClient, this, cmd);
  // The frame takes its number from the command's inputIndex, so every command makes exactly one
  // frame with one input.
  OutputFrame frame{.frameNum = cmd.inputIndex, .inputs = {cmd}};
  if (referee_ && cmd.HasBuy()) {
    const auto purchase = std::make_shared<BuyItemInfo>(cmd.inputIndex);
    purchase->actorNr = cmd.actorNr;
    purchase->status = BuyItemInfo::kPaid;
    purchase->itemID = cmd.castId;
    purchase->count = cmd.castNum;
    purchase->shopID = cmd.shopId;
    frame.AddSystemInput(purchase);
  }
  S2C_Frame(frame);
}

// PlayReferee answers the battle's reports after the tick, because they come from within it.
void SimulateRelayLockstepNet::PlayReferee() {
  referee_ = true;
  const auto confirmEnd = [this](const PlayerEndReport& end) {
    // `end` is captured by value, because the call runs later and the reported reference may be
    // gone by then.
    CallAfter(0, [this, end] { world_->stage->OnNetPlayerDead(end.actorNr, end.reason); });
  };
  world_->reports.OnLocalPlayerDead.Add({this, confirmEnd});
  world_->reports.OnLocalTimeOver.Add(
      {this, [this](int) { CallAfter(0, [this] { world_->stage->OnNetGameOver(); }); }});
}

void SimulateRelayLockstepNet::Disconnect() {
  constexpr int kToResult = 1;
  // The exchange lets only the first call through, so the result is shown once. Without a referee
  // the test stops before it, and IsConnected keeps its value.
  if (!referee_ || !std::exchange(IsConnected, false)) return;
  // The argument is false only if the match was not a failure and isGameOver is 1; every other
  // outcome sends true.
  MsgCenter::SendMsgEasy(UISettleAccounts::Show, world_->match.failure || world_->match.isGameOver != kToResult);
}

void SimulateRelayLockstepNet::S2C_Frame(const OutputFrame& frame) {
  HOOK(&SimulateRelayLockstepNet::S2C_Frame, this, frame);
  const BattleWorld::Scope scope(*world_);
  for (const InputCmd& cmd : frame.inputs)
    if (cmd.actorNr == world_->match.actorNr) timeDelay_.EndTime(cmd.inputIndex);
  Service<FrameService>().OfferOutput(frame);
}

void SimulateRelayLockstepNet::OnFrame() {
  HOOK_OVER(&SimulateRelayLockstepNet::OnFrame, Component::OnFrame, this);
  // After Disconnect the queue stands still: packets that are left in it are neither counted down
  // nor delivered.
  if (!IsConnected || !world_) return;
  timeDelay_.UpdateDelayVal();
  for (Packet& packet : Packets) packet.TimeTillArrival -= Clock::UnscaledDelta() * 1000;
  // Every packet counts down, but only the front one is tested, which keeps the order. If the
  // front has 80 ms left and the next one 0, both wait 80 ms. Switching simulateLag off empties
  // the whole queue at once.
  while (!Packets.empty() && (!simulateLag || Packets.front().TimeTillArrival <= 0)) {
    // The command is copied out first, because pop_front destroys the packet that holds it.
    const InputCmd cmd = Packets.front().Data;
    Packets.pop_front();
    SendMessageToClient(cmd);
  }
}

TYPES(SimulateRelayLockstepNet, SimulateRelayLockstepNet::Packet);
LIVE_FIELDS(SimulateRelayLockstepNet, ping_, timeDelay_, Packets);

}  // namespace game
