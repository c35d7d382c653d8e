// The session: it drains the clients' queues once a frame, leads the sign-in from the gate to the user info, gets a
// lost line back, and passes every other message to the handler that a feature has stated for it (NetHandler.h).
#pragma once

#include "game/net/LineNotice.h"
#include "game/net/NetReceiver.h"

namespace game {

class NetClient;

class NetBehaviour : public Component, public INetReceiver {
 public:
  static constexpr int kOrder = -900;  // after the central timer, before all that reads the model
  static constexpr int RETRY_WAIT = 2;
  static constexpr int MAX_RETRY = 5;

  // None before the first client is asked for.
  static NetBehaviour* Instance();
  // Adds the versions of the application and of its content, which the steps of the sign-in state.
  static JsonObject WithVersions(JsonObject body = {});
  // What the handshake of a connector is given.
  static JsonObject ConnectorUser();

  void OnNetMessage(const NetMessage& message) override;
  void HandleMessage(NetClient& client);

  // The sign-in.
  void OnNetHandShake(const NetMessage& message);
  void OnQueryConnector(const NetMessage& message);
  void ConnectConnector();
  void RegisterGameServerPushRoute();
  void OnConnectorLogin(const NetMessage& message);
  void OnGetUserInfo(const NetMessage& message);
  void PushEnd(const NetMessage& message);

  // A lost line is tried again after 2, 4, 6, 8, 10 and 12 s. Then the player is asked to sign in; but where he can do
  // without a line, it is tried every 12 s instead (`NoLine`).
  void OnNetStateChanged(const NetMessage& message);
  int GetReconnectWaitTime() const;
  void Reconnect();
  void HandleKick(int reason);
  bool IsSigningIn() const { return signingIn_; }
  // The player is told so, and nothing that he does here counts any more.
  bool IsOver() const { return wayOutShown_ || isThrownOut_; }
  // Tells the player why a request could not be sent. Once the session is over it offers the way out instead.
  void ReportNoLine();
  // The requests that went down with the line, until the burst after the reconnection is over. The server may have
  // carried them out.
  const std::vector<NetMessage>& Unanswered() const { return unanswered_; }
  // How many bursts are over: one for each line.
  int Bursts() const { return bursts_; }

  // The chat's sign-in, which its window begins.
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
  void OfferWayOut(int textID, Action<> wayOut);
  void ShowWayOut();
  Routine ShowWayOutOnceNobodyIsHurt();
  void TakeWayOut();

  bool signedIn_ = false;   // the game server has accepted us and not thrown us out, so a lost line is worth retrying
  bool signingIn_ = false;  // on a new line; until that is accepted, the server refuses all else
  int endText_ = 0;         // why the session is over
  Action<> wayOut_;         // and what follows, however its box is closed
  bool wayOutWaits_ = false;
  bool wayOutShown_ = false;
  bool isThrownOut_ = false;
  RoutineHandle nextAttempt_;
  LineNotice tryingAgain_;
  std::vector<NetMessage> unanswered_;
  int bursts_ = 0;
};

}  // namespace game
