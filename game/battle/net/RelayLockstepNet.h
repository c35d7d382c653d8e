// The network of a match that is played over the relay. Commands go up, one a tick; frames come down and are handed on
// in their order. A lost line is offered to be mended for as long as the match lasts.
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
  static constexpr int kOrder = -1;        // before the launcher, so that a frame is reconciled in the frame it arrives
  static constexpr int RECONNECT_MAX = 0;  // below 1: as often as the player likes

  // Also while the game server's line is merely lost: the relay takes him back without it.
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
  int confirmFrameNum = 0;  // up to which every frame has arrived
  int executeFrameNum = 0;  // the last one that was handed on
  int actorNr = 0;
  bool online = true;         // as the relay sees it
  std::vector<int> offlines;  // those whom it has lost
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
  std::deque<std::pair<double, std::string>> delayed_;  // lists of frames, and when a slow line lets them through
  Dictionary<int, OutputFrame> frames_;                 // received, and not yet handed on
  TimeDelay timeDelay_;
  bool leaving_ = false;
  bool lineLost_ = false;
  bool toldOfTheLoss_ = false;  // by a box that he has not closed yet
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  double nextAttempt_ = 0, nextBox_ = 0;
  double goneBy_ = kNever;  // the match that he has lost the line to
  LineNotice tryingAgain_;
};

}  // namespace game
