/*
 * Brings the player from a connection to the relay into a room, and from the room into a match.
 * JoinRoom connects if necessary, and Join then looks for a random room or creates one. The
 * client's callbacks arrive through the RelayGameBehaviour on the same object, the room's events
 * straight from the client. While the player waits, changes in the room lead to a new count of the
 * seats. The Start event ends the lobby through BeginMatch, while a refusal or a lost connection
 * goes through BackToTheMotel, which calls the hero back.
 */
#include "game/battle/lobby/RelayLobbyNet.h"

#include "engine/core/Format.h"
#include "game/audio/AudioController.h"
#include "game/base/heroes/Departure.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/scene/BuildScene.h"
#include "game/battle/LocalMatch.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/core/Application.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/rules/Situations.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/MsgCenter.h"
#include "game/net/AppConfig.h"
#include "game/net/NetProtocol.h"
#include "game/net/Versions.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr int kConnectionLost = 1022, kNoWayIn = 1023, kSignInOver = 1024;

RelayClient& Client() {
  return PerWorld<RelayClient>();
}

// TellSeats tells both the lobby's window and the heroes' portraits how full the room is.
void TellSeats(IWaitingRoom::Seats seats) {
  MsgCenter::SendMsgEasy(UIRoleStatePanel::UpdateReadyCount, seats.ready, seats.all);
  MsgCenter::SendMsgEasy(UILobby::UpdateReadyCount, seats.ready, seats.all);
}

// AskToSignInAgain waits while the player is in danger, as in a night watch, and asks afterwards.
Routine AskToSignInAgain() {
  // The routine holds nothing of the lobby, so it can go on waiting after the lobby is destroyed.
  AWAIT(Until([] { return !AnswersFor(LevelScene::Here()).isDangerous; }));
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, kSignInOver, Action<>([] { Application().ReLogin(); }));
}

struct WaitingRoom final : IWaitingRoom {
  Seats CountSeats() const override {
    if (!Client().IsInRoom()) return {};
    const std::vector<RelayPlayer>& players = Client().Room().players;
    const auto ready = std::count_if(players.begin(), players.end(), RelayGameUtil::IsReady);
    // Robots count as ready, and the second number is the room's capacity, not the number present:
    // 2 ready players and 1 robot in a room for 8 give 3 of 8.
    return {int(ready) + RelayGameUtil::RobotCount(), Client().Room().maxPlayers};
  }
  void Disconnect() override { Client().Disconnect(); }
};

}  // namespace

PROVIDES(IWaitingRoom, &PerWorld<WaitingRoom>());

RelayLobbyNet* RelayLobbyNet::Instance() {
  HOOK_AS("RelayLobbyNet.get_instance", &RelayLobbyNet::Instance);
  return PerWorld<Ref<RelayLobbyNet>>().Get();
}

RelayLobbyNet& RelayLobbyNet::CreateRelayLobbyNet() {
  HOOK(&RelayLobbyNet::CreateRelayLobbyNet);
  if (RelayLobbyNet* lobby = Instance()) return *lobby;
  Object& holder = Object::Create("RelayLobbyNet");
  holder.KeepAcrossScenes();
  // RelayGameBehaviour reports to the receivers on its own object, so the lobby must sit on the
  // same holder to hear of the relay.
  holder.Add<RelayGameBehaviour>();
  RelayLobbyNet& lobby = holder.Add<RelayLobbyNet>();
  PerWorld<Ref<RelayLobbyNet>>() = &lobby;
  return lobby;
}

void RelayLobbyNet::ClearRelayLobbyNet() {
  HOOK(&RelayLobbyNet::ClearRelayLobbyNet);
  if (RelayLobbyNet* lobby = Instance()) Destroy(&lobby->Owner());
  PerWorld<Ref<RelayLobbyNet>>() = nullptr;
}

void RelayLobbyNet::OnCreated() {
  HOOK_OVER(&RelayLobbyNet::OnCreated, Component::OnCreated, this);
  Client().OnEvent.Add(Act<&RelayLobbyNet::OnEvent>(this));
}

// The fields are set first because Join and CreateRoom read them. An empty room name asks for a
// random match. Without a connection, Join follows later, from OnBVConnectedToMaster.
void RelayLobbyNet::JoinRoom(uint8_t players, const std::string& room) {
  HOOK(&RelayLobbyNet::JoinRoom, this, players, room);
  autoJoinCount = 0;
  playerCount = players;
  roomName = room;
  Client().IsConnected() ? Join() : Connect();
}

void RelayLobbyNet::Connect() {
  HOOK(&RelayLobbyNet::Connect, this);
  const AppConfig& config = AppConfig::Current();
  const LoginInfo& login = model::Login();
  const IVersions* versions = Provided<IVersions>();
  Client().nickname = login.Nickname;
  Client().Connect({{NetKey::USER_ID, login.UserID},
                    {NetKey::CHANNEL_ID, std::to_string(int(config.channelID))},
                    {NetKey::APP_ID, config.appID},
                    {NetKey::TOKEN, login.Token},
                    {NetKey::LOGIN_CHANNEL_ID, std::to_string(int(config.loginChannelID))},
                    {NetKey::APP_VERSION, versions ? versions->AppVersion() : ""}});
}

void RelayLobbyNet::OnBVConnectedToMaster() {
  HOOK(&RelayLobbyNet::OnBVConnectedToMaster, this);
  RelayGameUtil::SetReady(false);
  // JoinRoom sets the count back to 0, and an arrival below the limit adds one, so repeated
  // reconnections stop joining after MAX_AUTO_JOIN attempts.
  if (autoJoinCount >= MAX_AUTO_JOIN) return;
  ++autoJoinCount;
  MsgCenter::SendMsgEasy(UILobby::UnblockToPVP, false);
  Join();
}

void RelayLobbyNet::Join() {
  if (!roomName.empty()) return CreateRoom();
  const RelayInfo& match = model::Relay();
  // With scene 120 and level 3 the filter reads C0 = 120 AND C1 = 3. CreateRoom must list the same
  // two values under the same keys, or later players would not find the room.
  const std::string filter = Format("C0 = {0} AND C1 = {1}", int(match.targetGSID), match.RoleBioLv());
  Client().JoinRandomRoom(LOBBY_NAME, filter, playerCount);
}

void RelayLobbyNet::CreateRoom() {
  const RelayInfo& match = model::Relay();
  const RelayRoomOptions options{.maxPlayers = playerCount,
                                 .playerTtl = PlayerTtl,
                                 .emptyRoomTtl = EmptyRoomTtl,
                                 .publishUserIds = true,
                                 .plugins = {"Webhooks"},
                                 .listed = {"C0", "C1"}};
  Client().CreateRoom(roomName, LOBBY_NAME, options,
                      {{"C0", int(match.targetGSID)},
                       {"C1", match.RoleBioLv()},
                       {"mid", RelayGameUtil::GSIDToMissionID(match.targetGSID)}});
}

void RelayLobbyNet::OnBVRelayRandomJoinFailed(int code, const std::string& message) {
  HOOK(&RelayLobbyNet::OnBVRelayRandomJoinFailed, this, code, message);
  // The code is not examined: whatever kept the player out of a random room, a new one is tried.
  // If that fails too, Refused ends the attempt.
  CreateRoom();
}

void RelayLobbyNet::OnBVRelayJoinRoomFailed(int code, const std::string& message) {
  HOOK(&RelayLobbyNet::OnBVRelayJoinRoomFailed, this, code, message);
  Refused();
}

void RelayLobbyNet::OnBVRelayCreateRoomFailed(int code, const std::string& message) {
  HOOK(&RelayLobbyNet::OnBVRelayCreateRoomFailed, this, code, message);
  Refused();
}

// Leaves the connection as it is, so a later JoinRoom can go straight to Join if it still stands.
void RelayLobbyNet::Refused() {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, kNoWayIn);
  BackToTheMotel();
}

void RelayLobbyNet::BackToTheMotel() {
  MsgCenter::SendMsgEasy(UILobby::UnblockToPVP, true);
  RelayGameUtil::SetRoleJoinRoom(false);
  MsgCenter::SendMsgEasy(UIRoleStatePanel::Show);
}

void RelayLobbyNet::OnBVJoinedRoom() {
  HOOK(&RelayLobbyNet::OnBVJoinedRoom, this);
  MsgCenter::SendMsgEasy(UILobby::StartWaitTime, true);
  RelayGameUtil::SetRoleJoinRoom(true);
  UpdatePlayerList();
}

void RelayLobbyNet::OnBVRelayPlayerConnected(const RelayPlayer& player) {
  HOOK(&RelayLobbyNet::OnBVRelayPlayerConnected, this, player);
  UpdatePlayerList();
}

void RelayLobbyNet::OnBVRelayPlayerDisconnected(const RelayPlayer& player) {
  HOOK(&RelayLobbyNet::OnBVRelayPlayerDisconnected, this, player);
  UpdatePlayerList();
}

void RelayLobbyNet::OnBVRelayPlayerPropertiesChanged(const RelayPlayer& player, const json::object& changed) {
  HOOK(&RelayLobbyNet::OnBVRelayPlayerPropertiesChanged, this, player, changed);
  UpdatePlayerList();
}

void RelayLobbyNet::OnBVRelayCustomRoomPropertiesChanged(const json::object& changed) {
  HOOK(&RelayLobbyNet::OnBVRelayCustomRoomPropertiesChanged, this, changed);
  if (changed.contains("robotCount")) UpdatePlayerList();
}

void RelayLobbyNet::UpdatePlayerList() {
  HOOK(&RelayLobbyNet::UpdatePlayerList, this);
  TellSeats(PerWorld<WaitingRoom>().CountSeats());
}

void RelayLobbyNet::ExitRoom() {
  HOOK(&RelayLobbyNet::ExitRoom, this);
  // A second call does nothing. The flag is set before Disconnect, so that
  // OnBVDisconnectedFromRelay takes the end as intended and shows no message.
  if (model::Relay().isDisconnect) return;
  RelayGameUtil::SetDisconnect();
  Client().Disconnect();
  RelayGameUtil::SetRoleJoinRoom(false);
}

// SetDisconnect keeps the end of the connection, which follows, from showing a second message.
void RelayLobbyNet::OnBVCustomAuthenticationFailed(const std::string& message) {
  HOOK(&RelayLobbyNet::OnBVCustomAuthenticationFailed, this, message);
  RelayGameUtil::SetDisconnect();
  CenterTimer::RunRoutine(AskToSignInAgain());
}

void RelayLobbyNet::OnBVDisconnectedFromRelay(int cause, const std::string& name) {
  HOOK(&RelayLobbyNet::OnBVDisconnectedFromRelay, this, cause, name);
  RelayInfo& match = model::Relay();
  // The flags must be read before OnRoomExit initialises the match's state. Either one means that
  // the end was expected or is announced elsewhere, so kConnectionLost is left for the remaining
  // cases.
  if (!match.isGameOver && !match.isDisconnect) {
    match.isGameOver = 1;
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, kConnectionLost);
  }
  RelayGameUtil::OnRoomExit();
  MsgCenter::SendMsgEasy(UILobby::StartWaitTime, false);
  UpdatePlayerList();
  BackToTheMotel();
}

void RelayLobbyNet::OnEvent(const RelayClient::Event& event) {
  HOOK(&RelayLobbyNet::OnEvent, this, event);
  const auto& [code, content] = event;
  if (code == int(RelayEvent::Ready)) RelayGameUtil::SetReady(true);
  if (code == int(RelayEvent::GameOver)) {
    // Set before Disconnect, or OnBVDisconnectedFromRelay would show kConnectionLost in addition
    // to kNoWayIn.
    model::Relay().isGameOver = 1;
    Client().Disconnect();
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, kNoWayIn);  // the hero has been called back meanwhile
  }
  if (code == int(RelayEvent::Start)) BeginMatch(JsonObject::Parse(content).Require<int>("1"));
}

void RelayLobbyNet::BeginMatch(int seed) {
  RelayInfo& match = model::Relay();
  match.randomSeed = seed;
  match.actorNr = Client().LocalPlayer().actorNr;
  const auto fillSeats = [&] { match.roleNets = RelayGameUtil::GetPlayerRoleNets(seed, match.targetGSID); };
  // GetPlayerRoleNets throws if the place has too few spawns or a robot's record is missing. The
  // client then disconnects without setting isGameOver or isDisconnect, so the player is told of a
  // lost connection and the hero is called back.
  if (!Guarded("the participants of a match", fillSeats)) return Client().Disconnect();
  // Robots are included: 3 players and 2 robots start both counts at 5.
  match.maxRoleNum = match.currRoleNum = int(match.roleNets.size());
  // The match can start while no BuildScene is loaded, and then there is no grid to save.
  // Otherwise it is saved before ToScene leaves that scene.
  if (BuildScene* motel = BuildScene::Current(); motel && motel->npcMgr) motel->npcMgr->SaveNpcGrid();
  SetMatchClocks(match, match.targetGSID);
  AudioController::Instance().SoundPlay("Sound/wave_start");
  const GameSceneID place = match.targetGSID;
  if (GameScene* scene = GameScene::scene()) scene->ToScene(place);
  // This comes last because it destroys the object whose method is running. The client belongs to
  // the world and not to the holder, so the connection stays open for the match.
  ClearRelayLobbyNet();
}

const bool kRelayLobbyNetConstants = script::Expose<&RelayLobbyNet::LOBBY_NAME, &RelayLobbyNet::PlayerTtl,
                                                    &RelayLobbyNet::EmptyRoomTtl, &RelayLobbyNet::MAX_AUTO_JOIN>();
TYPES(RelayLobbyNet);

}  // namespace game
