// LoginBehaviour takes the sign-in from a name, a platform's login or the stored token to an open gate: directory,
// login server, server list, user id. The session goes on from there. LoginBehaviour draws nothing; the login window
// and the message box listen to it.
#pragma once

#include "engine/http/Http.h"
#include "game/Common.h"
#include "game/net/NetReceiver.h"
#include "game/update/channels/SdkLoginListener.h"

namespace game {

class LoginBehaviour : public Component, public INetReceiver, public ISdkLoginListener {
 public:
  FIELDS(LoginBehaviour)

  // Instance is null outside the login scene.
  static LoginBehaviour* Instance();

  void OnSDKLoginSuccess(bool isLastLogin) override;
  void OnSDKLoginFail() override;
  // CheckLastLogin signs in with the stored token, if there is one. Only scripts call it.
  void CheckLastLogin();

  void OnCreated() override;
  void OnStarted() override;
  void OnNetMessage(const NetMessage& message) override;

 private:
  enum class Server { Directory, Login };
  using Next = std::function<void()>;
  using Step = std::function<Next(const JsonObject& reply)>;  // reads the answer and returns how to go on

  Routine SendGetLogin(bool isLastLogin);
  Routine SendLogin(bool isLastLogin);
  void OnLoginSuccess();
  Routine SendGetServers();
  Routine SendGetUserServer();
  void OnGetServers();
  void OnLoginFail(const std::string& message);
  void AskForOwnMotel(const std::string& namesake);

  // Begin starts each step. An exception in a step, or in a script that replaces the step, is reported and frees the
  // buttons.
  void Begin(std::function<Routine()> step);
  Routine Guard(std::function<Routine()> step);
  // Ask sends the query and hands a successful answer to `read`. An answer that cannot be read ends the sign-in, like
  // no answer.
  Routine Ask(Server server, std::string url, Http::Form query, Step read);
  bool IsOpen(const JsonObject& server);

  void OnNetHandShake(const NetMessage& message);
  void OnQueryConnector(const NetMessage& message);
  void OnConnectorLogin(const NetMessage& message);
  void OnGetUserInfo(const NetMessage& message);
  void OnNetStateChanged(const NetMessage& message);
  void OnNetClientError();

  std::string nameOfOwnMotel_;  // the player has confirmed that this is a new name
};

}  // namespace game
