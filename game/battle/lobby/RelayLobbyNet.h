// RelayLobbyNet takes the player from the portal into a match. It signs in at the relay, looks for a room for the same
// place and a hero of the same level, or opens one, and loads the place when the match begins. It exists only until
// then.
#pragma once

#include "game/battle/lobby/RelayGameBehaviour.h"

namespace game {

class RelayInfo;

class RelayLobbyNet : public Component, public IRelayReceiver {
 public:
  static constexpr const char* LOBBY_NAME = "mwLobby";
  // In milliseconds. With a PlayerTtl of -1, a player's place is kept until the match ends.
  static constexpr int PlayerTtl = -1, EmptyRoomTtl = 40000;
  static constexpr int MAX_AUTO_JOIN = 1;

  int autoJoinCount = 0;  // joins since the last JoinRoom that followed a connection by themselves
  std::string roomName;   // empty for any room that fits
  uint8_t playerCount = 0;
  FIELDS(RelayLobbyNet, autoJoinCount, roomName, playerCount)

  static RelayLobbyNet* Instance();
  static RelayLobbyNet& CreateRelayLobbyNet();
  static void ClearRelayLobbyNet();

  void JoinRoom(uint8_t players, const std::string& room);
  void Connect();
  void UpdatePlayerList();
  void ExitRoom();

  void OnBVConnectedToMaster() override;
  void OnBVDisconnectedFromRelay(int cause, const std::string& name) override;
  void OnBVCustomAuthenticationFailed(const std::string& message) override;
  void OnBVRelayRandomJoinFailed(int code, const std::string& message) override;
  void OnBVRelayJoinRoomFailed(int code, const std::string& message) override;
  void OnBVRelayCreateRoomFailed(int code, const std::string& message) override;
  void OnBVJoinedRoom() override;
  void OnBVLeftRoom() { HOOK_INLINE(&RelayLobbyNet::OnBVLeftRoom, this); }  // for scripts
  void OnBVRelayPlayerConnected(const RelayPlayer& player) override;
  void OnBVRelayPlayerDisconnected(const RelayPlayer& player) override;
  void OnBVRelayPlayerPropertiesChanged(const RelayPlayer& player, const json::object& changed) override;
  void OnBVRelayCustomRoomPropertiesChanged(const json::object& changed) override;
  void OnEvent(const RelayClient::Event& event);

  void OnCreated() override;

 private:
  void Join();
  void CreateRoom();
  void Refused();
  void BackToTheMotel();
  void BeginMatch(int seed);
};

}  // namespace game
