// SimulateRelayLockstepNet is the relay of a battle that one person plays: every command comes back as a frame of its
// own. Testers can slow it down.
#pragma once

#include <deque>

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/net/SlowLine.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

class SimulateRelayLockstepNet : public Component, public INetworkService, public SlowLine {
 public:
  struct Packet {
    double TimeTillArrival = 0;  // milliseconds
    InputCmd Data{};
    FIELDS(Packet, TimeTillArrival, Data)
  };

  // This component runs before the launcher, so that a frame is reconciled in the engine's frame in which it arrives.
  static constexpr int kOrder = -1;

  void DoStart() override;
  void SendMessageToServer(const InputCmd& cmd) override;
  int PingVal() const override {
    HOOK_INLINE(&SimulateRelayLockstepNet::PingVal, this);
    return ping_;
  }
  int DelayVal() const override {
    HOOK_INLINE(&SimulateRelayLockstepNet::DelayVal, this);
    return timeDelay_.DelayVal;
  }

  void ReceiveMessage(int code, const InputCmd& cmd);       // only for code 0
  void ReceiveMessage(int code, const OutputFrame& frame);  // only for code 1
  void C2S_Input(const InputCmd& cmd);
  void SendMessageToClient(const InputCmd& cmd);
  void S2C_Frame(const OutputFrame& frame);

  // PlayReferee is for a sample match, which has no relay: it confirms purchases, free of charge, and the end.
  void PlayReferee();
  void Disconnect() override;

  void OnFrame() override;

  FIELDS(SimulateRelayLockstepNet, simulateLag, latency, jitter, IsConnected)

 private:
  Ref<BattleWorld> world_;
  std::deque<Packet> Packets;  // packets arrive in this order, whatever their delays
  int ping_ = 0;
  bool referee_ = false;
  TimeDelay timeDelay_;
};

}  // namespace game
