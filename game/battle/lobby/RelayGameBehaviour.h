// RelayGameBehaviour passes on what the relay's client reports to the components beside it: to the lobby before a
// match, and to the transport during the match.
#pragma once

#include "engine/relay/RelayClient.h"
#include "game/Common.h"

namespace game {

// IRelayReceiver is what the lobby and the transport implement to hear of the relay. The arguments are those of the
// client's own callbacks.
class IRelayReceiver {
 public:
  virtual void OnBVConnectedToMaster() {}
  virtual void OnBVDisconnectedFromRelay(int /*cause*/, const std::string& /*name*/) {}
  virtual void OnBVCustomAuthenticationFailed(const std::string& /*message*/) {}
  virtual void OnBVRelayRandomJoinFailed(int /*code*/, const std::string& /*message*/) {}
  virtual void OnBVRelayJoinRoomFailed(int /*code*/, const std::string& /*message*/) {}
  virtual void OnBVRelayCreateRoomFailed(int /*code*/, const std::string& /*message*/) {}
  virtual void OnBVCreatedRoom() { HOOK_INLINE(&IRelayReceiver::OnBVCreatedRoom, this); }
  virtual void OnBVJoinedRoom() {}
  virtual void OnBVRelayPlayerConnected(const RelayPlayer&) {}
  virtual void OnBVRelayPlayerDisconnected(const RelayPlayer&) {}
  virtual void OnBVRelayPlayerPropertiesChanged(const RelayPlayer&, const json::object& /*changed*/) {}
  virtual void OnBVRelayCustomRoomPropertiesChanged(const json::object& /*changed*/) {}

 protected:
  ~IRelayReceiver() = default;
};

class RelayGameBehaviour : public Component, public RelayListener {
 public:
  int disconnectCause = 0;  // the cause of the latest failure
  FIELDS(RelayGameBehaviour, disconnectCause)

  // GetDisconnectMessage returns the cause's name, or its number if it has none.
  static std::string GetDisconnectMessage(int cause);

  void OnCreated() override;
  void OnDestroyed() override;

  void OnConnectedToMaster() override;
  void OnFailedToConnect(RelayCause cause) override;
  void OnConnectionFail(RelayCause cause) override;
  void OnUserLimitReached() override;
  void OnAuthenticationFailed(const std::string& message) override;
  void OnDisconnected() override;
  void OnCreatedRoom() override;
  void OnCreateRoomFailed(int code, const std::string& message) override;
  void OnJoinedRoom() override;
  void OnJoinRoomFailed(int code, const std::string& message) override;
  void OnRandomJoinFailed(int code, const std::string& message) override;
  void OnPlayerConnected(const RelayPlayer& player) override;
  void OnPlayerDisconnected(const RelayPlayer& player) override;
  void OnPlayerPropertiesChanged(const RelayPlayer& player, const json::object& changed) override;
  void OnRoomPropertiesChanged(const json::object& changed) override;

 private:
  template <class... P, class... A>
  void Send(void (IRelayReceiver::*handler)(P...), const A&... arguments);
};

}  // namespace game
