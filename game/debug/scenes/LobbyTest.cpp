/*
 * Opens a lobby scene that signs in by itself. OnCreated readies the windows, OnStarted shows the
 * login, sends it the message for its button and adds the login behaviour, and a good
 * OnGetUserInfo reply swaps the login for the lobby. ExitScene deletes the windows that OnCreated
 * made ready, so the two lists must stay alike.
 */
#include "game/debug/scenes/LobbyTest.h"

#include "game/account/LoginBehaviour.h"
#include "game/core/Application.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetClient.h"

namespace game {

void LobbyTest::OnCreated() {
  HOOK_OVER(&LobbyTest::OnCreated, GameScene::OnCreated, this);
  GameScene::OnCreated();
  GlobalConfig::Current().DEBUG_RELAY = true;  // also for the matches that start from this lobby
  Application().CanvasCheck();
  relayInfo = &model::Relay();
  UIWindows::ReadyWindows({WindowID::Login, WindowID::MsgTip, WindowID::Lobby});
}

void LobbyTest::OnStarted() {
  HOOK_OVER(&LobbyTest::OnStarted, GameScene::OnStarted, this);
  GameScene::OnStarted();
  // The scene registers before the login starts, so that it is there to receive the reply.
  NetClient::AddReceiver(Owner());
  MsgCenter::SendMsgEasy(UILogin::Show);
  MsgCenter::SendMsgEasy(UILogin::LoginButton, true);
  Owner().Add<LoginBehaviour>();
}

void LobbyTest::ExitScene() {
  HOOK_OVER(&LobbyTest::ExitScene, GameScene::ExitScene, this);
  GameScene::ExitScene();
  UIWindows::DeleteWindows({WindowID::Login, WindowID::MsgTip, WindowID::Lobby});
}

void LobbyTest::OnNetMessage(const NetMessage& message) {
  Deliver(this, message, {{"OnGetUserInfo", &LobbyTest::OnGetUserInfo}});
}

void LobbyTest::OnGetUserInfo(const NetMessage& message) {
  HOOK(&LobbyTest::OnGetUserInfo, this, message);
  // After a failed reply the login stays on the screen.
  if (!message.OK()) return;
  MsgCenter::SendMsgEasy(UILogin::Hide);
  MsgCenter::SendMsgEasy(UILobby::Show);
}

TYPES(LobbyTest);
LIVE_FIELDS(LobbyTest, relayInfo);

}  // namespace game
