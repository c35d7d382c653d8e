// The sign-in, from a name, a platform's login or the stored token to an open gate: directory, login server, server
// list, user id. From there the session goes on. It draws nothing; the login window and the message box listen.
#pragma once

#include "engine/http/Http.h"
#include "game/Common.h"
#include "game/net/NetReceiver.h"
#include "game/update/channels/SdkLoginListener.h"

namespace game {

class LoginBehaviour : public Component, public INetReceiver, public ISdkLoginListener {
 public:
  FIELDS(LoginBehaviour)

  // None outside the login scene.
  static LoginBehaviour* Instance();

  void OnSDKLoginSuccess(bool isLastLogin) override;
  void OnSDKLoginFail() override;
  // Signs in by the stored token, if there is one. The scripts decide when.
  void CheckLastLogin();

  void OnCreated() override;
  void OnStarted() override;
  void OnNetMessage(const NetMessage& message) override;

 private:
  enum class Server { Directory, Login };
  using Next = std::function<void()>;
  using Step = std::function<Next(const JsonObject& reply)>;  // reads the answer, and says how to go on

  Routine SendGetLogin(bool isLastLogin);
  Routine SendLogin(bool isLastLogin);
  void OnLoginSuccess();
  Routine SendGetServers();
  Routine SendGetUserServer();
  void OnGetServers();
  void OnLoginFail(const std::string& message);
  void AskForOwnMotel(const std::string& namesake);

  // Every step begins with this: a mistake in it, or in a script that replaces it, is reported and frees the buttons.
  void Begin(std::function<Routine()> step);
  Routine Guard(std::function<Routine()> step);
  // Asks, and hands a successful answer to `read`. One that cannot be read ends the sign-in like none at all.
  Routine Ask(Server server, std::string url, Http::Form query, Step read);
  bool IsOpen(const JsonObject& server);

  void OnNetHandShake(const NetMessage& message);
  void OnQueryConnector(const NetMessage& message);
  void OnConnectorLogin(const NetMessage& message);
  void OnGetUserInfo(const NetMessage& message);
  void OnNetStateChanged(const NetMessage& message);
  void OnNetClientError();

  std::string nameOfOwnMotel_;  // which the player has confirmed
};

}  // namespace game
