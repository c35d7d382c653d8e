// RelayLockstepNet is the network of a match that is played over the relay. It sends the commands, one a tick, and
// hands the received frames on in their order. After the line is lost, it offers to restore it for as long as the match
// lasts.
#pragma once

#include <deque>

#include "game/battle/lobby/RelayGameBehaviour.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/net/FrameList.h"
#include "game/battle/net/SlowLine.h"
#include "game/battle/world/BattleWorld.h"
#include "game/net/LineNotice.h"

namespace game {

class RelayLockstepNet : public Component, public INetworkService, public IRelayReceiver, public SlowLine {
 public:
  // This component runs before the launcher, so that a frame is reconciled in the engine's frame in which it arrives.
  static constexpr int kOrder = -1;
  static constexpr int RECONNECT_MAX = 0;  // below 1: as often as the player likes

  // IsSignedIn is true also while the line to the game server is merely lost, because the relay takes the player back
  // without that line.
  static bool IsSignedIn();

  void DoInit(const ServiceTable& table) override;
  void DoStart() override;
  void DoDestroy() override;
  void SendMessageToServer(const InputCmd& cmd) override;
  int PingVal() const override;
  std::string Statistics() const override;
  int DelayVal() const override {
    HOOK_INLINE(&RelayLockstepNet::DelayVal, this);
    return timeDelay_.DelayVal;
  }
  void ReportLoaded() override;
  void Disconnect() override;

  void OnEvent(const RelayClient::Event& event);
  void S2C_Frame(const OutputFrame& frame);

  void OnBVDisconnectedFromRelay(int cause, const std::string& name) override;
  void OnBVRelayJoinRoomFailed(int code, const std::string& message) override;
  void OnBVJoinedRoom() override;
  void OnFrame() override;

  int reconnectCount = 0;
  int confirmFrameNum = 0;  // every frame up to this one has arrived
  int executeFrameNum = 0;  // the last frame that was handed on
  int actorNr = 0;
  bool online = true;         // whether the relay has a line to this player
  std::vector<int> offlines;  // the actors whose line the relay has lost
  FIELDS(RelayLockstepNet, reconnectCount, confirmFrameNum, executeFrameNum, actorNr, online, offlines, IsConnected)

 private:
  std::string GetInputContent(const InputCmd& cmd);
  void ShowRelayPanel();
  void OnLockstepFramesEvent(std::string_view content);
  void FillFrame(OutputFrame& frame) const;
  void CaptureFrame();
  void SetLine(int actor, bool isOnline);

  void RelayExtiGame();
  void TryReconnect();
  void Reconnect();
  void TellOfTheLoss();
  void WatchTheLine();
  void TakeTheNoticeAway();
  double WhenItIsGone() const;
  void GoHomeFromWhatIsOver();

  Ref<BattleWorld> world_;
  // `delayed_` holds lists of frames, each with the time when a simulated slow line lets it through.
  std::deque<std::pair<double, std::string>> delayed_;
  Dictionary<int, OutputFrame> frames_;  // frames that were received, but not yet handed on
  TimeDelay timeDelay_;
  bool leaving_ = false;
  bool lineLost_ = false;
  bool toldOfTheLoss_ = false;  // the box about the lost line is still open
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  double nextAttempt_ = 0, nextBox_ = 0;
  double goneBy_ = kNever;  // when a match whose line is lost cannot be rejoined any more
  LineNotice tryingAgain_;
};

}  // namespace game
