// The relay of a battle that one person plays: every command comes back as a frame of its own. Testers can make it a
// slow one.
#pragma once

#include <deque>

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/net/SlowLine.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

class SimulateRelayLockstepNet : public Component, public INetworkService, public SlowLine {
 public:
  static constexpr int kOrder = -1;  // before the launcher, so that a frame is reconciled in the frame it arrives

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

  void ReceiveMessage(int code, const InputCmd& cmd);       // acts on code 0
  void ReceiveMessage(int code, const OutputFrame& frame);  // and on code 1
  void C2S_Input(const InputCmd& cmd);
  void SendMessageToClient(const InputCmd& cmd);
  void S2C_Frame(const OutputFrame& frame);

  // For a sample match, where no relay has the last word: it confirms purchases, free of charge, and the end.
  void PlayReferee();
  void Disconnect() override;

  void OnFrame() override;

  FIELDS(SimulateRelayLockstepNet, simulateLag, latency, jitter, IsConnected)

 private:
  struct Packet {
    double TimeTillArrival = 0;  // milliseconds
    InputCmd Data{};
  };

  Ref<BattleWorld> world_;
  std::deque<Packet> Packets;  // none overtakes another
  int ping_ = 0;
  bool referee_ = false;
  TimeDelay timeDelay_;
};

}  // namespace game
