#include "game/battle/net/RelayLockstepNet.h"

#include "engine/core/Bytes.h"
#include "engine/core/Format.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/net/RelayLineTest.h"
#include "game/battle/net/SimulateRelayLockstepNetGui.h"
#include "game/core/Application.h"
#include "game/core/GlobalConfig.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

constexpr int kLineLost = 1022, kMatchGone = 1038;
constexpr TxT kTryingAgain{20090}, kOkLeadsBackIn_f1{20091};
constexpr const char* kMatchLine = "the line to the match";  // the subject of the message boxes about the line
constexpr double kBetweenAttempts = 1, kBetweenBoxes = 8;    // seconds
constexpr int kToResultScreen = 1, kToTheMotel = 2;          // values of `isGameOver`

std::string Int32Bytes(int value) {
  std::string bytes;
  AppendUint32(bytes, uint32_t(value));
  return bytes;
}

struct RelayTransportMaker : IRelayTransportMaker {
  INetworkService& AddTransport(Object& holder) override {
    holder.Add<RelayGameBehaviour>();
    return holder.Add<RelayLockstepNet>();
  }
  void AbandonMatch() override {
    PerWorld<RelayClient>().Disconnect();
    RelayGameUtil::SetRoleJoinRoom(false);
  }
};

}  // namespace

PROVIDES(IRelayTransportMaker, &PerWorld<RelayTransportMaker>());

bool RelayLockstepNet::IsSignedIn() {
  return NetClient::GetInstance(NetClientType::GameServer).LoginStep != ELoginStep::NotLogin;
}

void RelayLockstepNet::DoInit(const ServiceTable& table) {
  HOOK(&RelayLockstepNet::DoInit, this, table);
  if (!table.relayInfo) throw std::logic_error("a transport needs the record of its match");
  actorNr = table.relayInfo->actorNr;
  online = true;
}

// DoStart passes the battle's reports on at once, although they come from within a tick.
void RelayLockstepNet::DoStart() {
  HOOK(&RelayLockstepNet::DoStart, this);
  world_ = &BattleWorld::Current();
  reconnectCount = 0;
  Service<StateService>().IsOnLine = true;
  ShowRelayPanel();
  PerWorld<RelayClient>().OnEvent.Add(Act<&RelayLockstepNet::OnEvent>(this));
  world_->reports.OnLocalPlayerDead.Add(
      {this, [](const PlayerEndReport& report) { RelayGameUtil::OnLocalPlayerDead(report); }});
  world_->reports.OnLocalTimeOver.Add({this, [](int frameNum) { RelayGameUtil::OnLocalTimeOver(frameNum); }});
  world_->reports.SetPlayerRadiation.Add({this, [](int value) { RelayGameUtil::SetPlayerRadiation(value); }});
  // The line may have been lost while the place was being loaded, when this component did not listen yet.
  if (!PerWorld<RelayClient>().IsInRoom()) CallAfter(0, [this] { TryReconnect(); });
}

void RelayLockstepNet::DoDestroy() {
  HOOK(&RelayLockstepNet::DoDestroy, this);
  if (RelayClient* client = PerWorldIfMade<RelayClient>())
    client->OnEvent.Remove(Act<&RelayLockstepNet::OnEvent>(this));
}

int RelayLockstepNet::PingVal() const {
  HOOK_OVER(&RelayLockstepNet::PingVal, INetworkService::PingVal, this);
  return PerWorld<RelayClient>().RoundTripTime() + (simulateLag ? 2 * latency : 0);
}

std::string RelayLockstepNet::Statistics() const {
  const RelayClient& client = PerWorld<RelayClient>();
  return Format("  in {0} kB  out {1} kB", client.received / 1000, client.sent / 1000);
}

void RelayLockstepNet::ShowRelayPanel() {
  HOOK(&RelayLockstepNet::ShowRelayPanel, this);
  if (!GlobalConfig::Current().DEBUG_RELAY) return;
  SimulateRelayLockstepNetGui::OpenFor(*this);
  Owner().GetOrAdd<RelayLineTest>();
}

void RelayLockstepNet::ReportLoaded() {
  HOOK_OVER(&RelayLockstepNet::ReportLoaded, INetworkService::ReportLoaded, this);
  RelayGameUtil::SetLoadEnd();
}

void RelayLockstepNet::SendMessageToServer(const InputCmd& cmd) {
  HOOK(&RelayLockstepNet::SendMessageToServer, this, cmd);
  timeDelay_.StartTime(cmd.inputIndex);
  PerWorld<RelayClient>().Raise(int(RelayEvent::Command), GetInputContent(cmd));
}

std::string RelayLockstepNet::GetInputContent(const InputCmd& cmd) {
  HOOK(&RelayLockstepNet::GetInputContent, this, cmd);
  const std::vector<uint8_t> command = cmd.GetKeyBytes();
  RelayTable table{{1, Int32Bytes(confirmFrameNum)}, {2, {command.begin(), command.end()}}};
  if (cmd.HasBuy()) {
    table[3] = Int32Bytes(cmd.castId);
    table[4] = Int32Bytes(cmd.castNum);
    table[5] = Int32Bytes(cmd.shopId);
  }
  return WriteRelayTable(table);
}

void RelayLockstepNet::OnEvent(const RelayClient::Event& event) {
  HOOK(&RelayLockstepNet::OnEvent, this, event);
  if (event.first != int(RelayEvent::Frames)) return;
  if (IsConnected && (simulateLag || !delayed_.empty())) {
    const double due = Clock::RealTime() + (simulateLag ? DrawDelay() : 0) / 1000.0;
    return void(delayed_.emplace_back(due, event.second));
  }
  if (IsConnected) return OnLockstepFramesEvent(event.second);
  IsConnected = true;
  MsgCenter::SendMsgEasy(PVPSceneCheck::LockstepReady);
}

void RelayLockstepNet::OnLockstepFramesEvent(std::string_view content) {
  HOOK(&RelayLockstepNet::OnLockstepFramesEvent, this, content);
  FrameListReader reader;
  reader.lineChanged = [this](int actor, bool isOnline) { SetLine(actor, isOnline); };
  reader.disconnected = [this](int actor) { std::erase(offlines, actor); };
  std::optional<std::vector<OutputFrame>> received = reader.Read(content);
  if (!received) return Log::Warning("The relay sent a damaged list of frames");
  for (OutputFrame& frame : *received) {
    if (frame.frameNum <= confirmFrameNum) continue;
    FillFrame(frame);
    frames_.Set(frame.frameNum, std::move(frame));
  }
  while (frames_.Find(confirmFrameNum + 1)) ++confirmFrameNum;
  CaptureFrame();
}

void RelayLockstepNet::SetLine(int actor, bool isOnline) {
  std::erase(offlines, actor);
  if (!isOnline) offlines.push_back(actor);
  if (actor == actorNr) online = isOnline;
}

// FillFrame adds a command for each player whose command is missing, so that they stand still.
void RelayLockstepNet::FillFrame(OutputFrame& frame) const {
  HOOK(&RelayLockstepNet::FillFrame, this, frame);
  const BattleWorld::Scope scope(*world_);
  RelayLineTest* const chart = RelayLineTest::Instance();
  int player = 0;
  for (const int actor : Service<IInputService>().ActorNrs_Manual) {
    const bool present = std::any_of(frame.inputs.begin(), frame.inputs.end(),
                                     [actor](const InputCmd& cmd) { return cmd.actorNr == actor; });
    if (!present) frame.AddInput({.actorNr = actor, .inputIndex = frame.frameNum, .filler = true});
    if (chart) chart->AddValue(player++, present);
  }
}

void RelayLockstepNet::CaptureFrame() {
  HOOK(&RelayLockstepNet::CaptureFrame, this);
  while (OutputFrame* next = frames_.Find(executeFrameNum + 1)) {
    const OutputFrame frame = std::move(*next);
    frames_.Remove(++executeFrameNum);
    S2C_Frame(frame);
  }
}

void RelayLockstepNet::S2C_Frame(const OutputFrame& frame) {
  HOOK(&RelayLockstepNet::S2C_Frame, this, frame);
  const BattleWorld::Scope scope(*world_);
  for (const InputCmd& cmd : frame.inputs)
    if (cmd.actorNr == actorNr && cmd.IsOwnTick()) timeDelay_.EndTime(cmd.inputIndex);
  Service<FrameService>().OfferOutput(frame);
}

void RelayLockstepNet::OnFrame() {
  HOOK_OVER(&RelayLockstepNet::OnFrame, Component::OnFrame, this);
  for (; !delayed_.empty() && delayed_.front().first <= Clock::RealTime(); delayed_.pop_front())
    OnLockstepFramesEvent(delayed_.front().second);
  if (IsConnected) timeDelay_.UpdateDelayVal();
  if (lineLost_ || toldOfTheLoss_) WatchTheLine();
}

// WatchTheLine goes on trying whatever the player does, because the hero stands undefended until the line is back.
// After the player has closed the box, it does not open again for kBetweenBoxes seconds, so that the player can use the
// menu.
void RelayLockstepNet::WatchTheLine() {
  if (toldOfTheLoss_ && !MsgBoxTipView::IsUp()) {
    toldOfTheLoss_ = false;
    nextAttempt_ = 0;
    nextBox_ = Clock::RealTime() + kBetweenBoxes;
    tryingAgain_.Show(Owner(), kTryingAgain);
  }
  if (!lineLost_) return;
  if (Clock::RealTime() >= goneBy_) return GoHomeFromWhatIsOver();
  if (world_->services.GetService<IInputService>()->IsLeaving()) {
    model::Relay().isGameOver = kToTheMotel;
    Disconnect();
    // Without this, the relay would keep the player's place until the others have ended.
    return RelayGameUtil::SetRoleJoinRoom(false);
  }
  if (IsSignedIn() && Clock::RealTime() >= nextAttempt_) Reconnect();
}

// WhenItIsGone returns the time after which the match cannot be rejoined. If the player was alone among robots, the
// relay soon closes the empty room. Other players may play on for as long as a match can last.
double RelayLockstepNet::WhenItIsGone() const {
  constexpr double kUntilARoomWithoutPlayersGoes = 90, kLongestMatch = 1800;  // seconds
  const bool isAlone = world_->services.GetService<IInputService>()->ActorNrs_Manual.size() <= 1;
  return Clock::RealTime() + (isAlone ? kUntilARoomWithoutPlayersGoes : kLongestMatch);
}

void RelayLockstepNet::TellOfTheLoss() {
  tryingAgain_.Hide();
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOK, TxTExtensions::txt_f(kOkLeadsBackIn_f1, TxTExtensions::String(kLineLost)),
                         BoxDetails{.ok = Act<&RelayLockstepNet::Reconnect>(this), .about = kMatchLine});
  toldOfTheLoss_ = MsgBoxTipView::IsUp();
}

void RelayLockstepNet::TakeTheNoticeAway() {
  lineLost_ = toldOfTheLoss_ = false;
  tryingAgain_.Hide();
  UIWindows::CloseWindowsAbout(kMatchLine);
}

void RelayLockstepNet::Disconnect() {
  HOOK_OVER(&RelayLockstepNet::Disconnect, INetworkService::Disconnect, this);
  RelayClient& client = PerWorld<RelayClient>();
  if (client.state == RelayClient::State::Disconnected) return RelayExtiGame();
  client.Disconnect();
}

void RelayLockstepNet::OnBVDisconnectedFromRelay(int cause, const std::string& name) {
  HOOK(&RelayLockstepNet::OnBVDisconnectedFromRelay, this, cause, name);
  RelayExtiGame();
}

void RelayLockstepNet::RelayExtiGame() {
  HOOK(&RelayLockstepNet::RelayExtiGame, this);
  if (leaving_) return;
  const RelayInfo& match = model::Relay();
  if (match.isGameOver != kToResultScreen && match.isGameOver != kToTheMotel) return TryReconnect();
  leaving_ = true;
  TakeTheNoticeAway();
  Log::Info("GameOver");
  if (match.isGameOver == kToResultScreen)
    MsgCenter::SendMsgEasy(UISettleAccounts::Show, match.failure);
  else if (LevelScene* scene = LevelScene::scene())
    scene->ToScene(GameSceneID::Main_Motel);
  RelayGameUtil::OnRoomExit();
}

// TryReconnect opens no box for a player whom the game server has refused: the session then signs in again first, or
// says why it cannot and offers the way out.
void RelayLockstepNet::TryReconnect() {
  HOOK(&RelayLockstepNet::TryReconnect, this);
  if (RECONNECT_MAX < 1 || reconnectCount < RECONNECT_MAX) {
    if (goneBy_ == kNever) goneBy_ = WhenItIsGone();
    lineLost_ = true;
    nextAttempt_ = Clock::RealTime() + kBetweenAttempts;
    // A player who is in a doorway would otherwise keep a dark screen.
    MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Close);
    if (IsSignedIn() && !toldOfTheLoss_ && Clock::RealTime() >= nextBox_) TellOfTheLoss();
    return;
  }
  RelayGameUtil::OnRoomExit();
  Application().ReLogin();
}

void RelayLockstepNet::Reconnect() {
  HOOK(&RelayLockstepNet::Reconnect, this);
  if (!std::exchange(lineLost_, false)) return;
  ++reconnectCount;
  PerWorld<RelayClient>().ReconnectAndRejoin();
}

// If the room is gone, the match has gone on without the player for too long and is over, and trying again would never
// end.
void RelayLockstepNet::OnBVRelayJoinRoomFailed(int code, const std::string& message) {
  HOOK(&RelayLockstepNet::OnBVRelayJoinRoomFailed, this, code, message);
  code == RelayWire::kNoSuchRoom ? GoHomeFromWhatIsOver() : TryReconnect();
}

void RelayLockstepNet::GoHomeFromWhatIsOver() {
  model::Relay().isGameOver = kToTheMotel;
  TakeTheNoticeAway();  // must come first, or the next box would lie on top of it
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, kMatchGone, BoxDetails{.about = kit::kOnlyThatItHasEnded});
  Disconnect();
}

void RelayLockstepNet::OnBVJoinedRoom() {
  HOOK(&RelayLockstepNet::OnBVJoinedRoom, this);
  reconnectCount = 0;
  goneBy_ = kNever;
  TakeTheNoticeAway();
  const BattleWorld::Scope scope(*world_);
  Service<IInputService>().OnLineRestored();
}

const bool kRelayLockstepNetConstants = script::Expose<&RelayLockstepNet::RECONNECT_MAX>();
TYPES(RelayLockstepNet);
LIVE_FIELDS(RelayLockstepNet, frames_, timeDelay_);

}  // namespace game
