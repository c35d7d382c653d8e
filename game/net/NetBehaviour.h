// NetBehaviour is the session. It drains the clients' queues once a frame, leads the sign-in from the gate to the user
// info, restores a lost line, and passes every other message to the feature's handler (NetHandler.h).
#pragma once

#include "game/net/LineNotice.h"
#include "game/net/NetReceiver.h"
#include "game/net/SessionEnd.h"

namespace game {

class NetClient;

class NetBehaviour : public Component, public INetReceiver {
 public:
  static constexpr int kOrder = -900;  // after the central timer, before everything that reads the model
  static constexpr int RETRY_WAIT = 2;
  static constexpr int MAX_RETRY = 5;

  // Instance is null until the first client is made.
  static NetBehaviour* Instance();
  // WithVersions adds the versions of the application and of its content. The handshakes and the login state them.
  static JsonObject WithVersions(JsonObject body = {});
  // The user data for the handshake with a connector.
  static JsonObject ConnectorUser();

  void OnNetMessage(const NetMessage& message) override;
  void HandleMessage(NetClient& client);

  // The sign-in to the game server.
  void OnNetHandShake(const NetMessage& message);
  void OnQueryConnector(const NetMessage& message);
  void ConnectConnector();
  void RegisterGameServerPushRoute();
  void OnConnectorLogin(const NetMessage& message);
  void OnGetUserInfo(const NetMessage& message);
  void PushEnd(const NetMessage& message);

  // A lost line is tried again after 2, 4, 6, 8, 10 and 12 s. Then the player is asked to sign in, or, where the game
  // can go on without a line (`NoLine`), the line is tried every 12 s.
  void OnNetStateChanged(const NetMessage& message);
  int GetReconnectWaitTime() const;
  void Reconnect();
  void HandleKick(int reason);
  bool IsSigningIn() const { return signingIn_; }
  bool IsOver() const { return end_.IsOver(); }
  // ReportNoLine tells the player why a request could not be sent. Once the session is over, it shows the box that
  // leads to a new sign-in.
  void ReportNoLine();
  // The requests whose answers were lost with the line, until the burst after the reconnection is over. The server may
  // have carried them out.
  const std::vector<NetMessage>& Unanswered() const { return unanswered_; }
  // The number of bursts that are over. Each line has one.
  int Bursts() const { return bursts_; }

  // The sign-in to the chat, which the chat's window begins.
  void OnChatNetHandshake(const NetMessage& message);
  void ConnectChatConnector();
  void RegisterChatPushRoute();
  void LoginChatConnector();
  void OnChatConnectorLogin(const NetMessage& message);
  void OnChat(const NetMessage& message);
  void OnChatNetStateChanged(const NetMessage& message);

  void TestMessageSample();

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

  int retry = 0;  // attempts since the last complete sign-in

  FIELDS(NetBehaviour, retry)

 private:
  void OnGateHandshake(const NetMessage& message);
  void OnConnectorHandshake(const NetMessage& message);
  void ScheduleReconnect();
  Routine ReconnectAfter(float seconds);
  void TryOnceMoreIfSafe();
  void StopReconnecting();

  bool signedIn_ = false;   // the server has accepted the login and not ended the session: a lost line is retried
  bool signingIn_ = false;  // on a new line; until the login is accepted, the server refuses all other requests
  SessionEnd end_{this};
  RoutineHandle nextAttempt_;
  LineNotice tryingAgain_;
  std::vector<NetMessage> unanswered_;
  int bursts_ = 0;
};

}  // namespace game
