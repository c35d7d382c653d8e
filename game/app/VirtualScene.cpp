// Asks for the new line, and returns to the motel, or to the lessons, once the player is known again.
#include "game/app/VirtualScene.h"

#include "engine/relay/RelayClient.h"
#include "game/Common.h"
#include "game/account/LoginScene.h"
#include "game/app/GameProcess.h"
#include "game/app/MainOthers.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/Face.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/net/NetClient.h"
#include "game/net/handlers/TellAtHome.h"

namespace game {
namespace {

// He is free again, as the server has it, and the player has seen nothing of that.
void TellWhoHasNotSetOut() {
  constexpr TxT kHasNotSetOut{21718};
  const int heroId = std::exchange(PerWorld<LongPause>().aboutToSetOut, 0);
  if (const auto* hero = StaticData::Current().StaticFix<RoleFix>(heroId))
    TellAtHome(TxTExtensions::txt_f(kHasNotSetOut, hero->defaultName));
}

}  // namespace

Doing VirtualScene::Now() const {
  HOOK_OVER(&VirtualScene::Now, GameScene::Now, this);
  return Doing::SigningIn;
}

void VirtualScene::EntryScene() {
  HOOK_OVER(&VirtualScene::EntryScene, GameScene::EntryScene, this);
}

void VirtualScene::OnStarted() {
  HOOK_OVER(&VirtualScene::OnStarted, GameScene::OnStarted, this);
  GameScene::OnStarted();
  UIWindows::ReadyWindow(WindowID::MsgTip);  // the scene that was left may have deleted it
  TellWhoHasNotSetOut();
  NetClient::AddReceiver(Owner());
  RelayLobbyNet::ClearRelayLobbyNet();
  PerWorld<RelayClient>().Disconnect();
  Face::facade().SendNotice(ProcessID::Finish_Net_Virtual);
}

void VirtualScene::OnNetMessage(const NetMessage& message) {
  Deliver(this, message, {{"OnGetUserInfo", &VirtualScene::OnGetUserInfo}});
}

void VirtualScene::OnGetUserInfo(const NetMessage& message) {
  HOOK(&VirtualScene::OnGetUserInfo, this, message);
  if (message.OK()) {
    const std::optional<std::vector<int>> guides = LoginScene::GuidesIn(message.response);
    return ToScene(guides ? LoginScene::SceneOfGuide(LoginScene::NextGuide(*guides)) : GameSceneID::Main_Motel);
  }
  MainOthers::SendMsgEasy(UIMsgBoxTip::Show, message.code);
  Run(SignInAgainOnceRead());
}

// Once the player has closed the refusal, this empty scene would leave him nothing to press.
Routine VirtualScene::SignInAgainOnceRead() {
  AWAIT(Until([] { return !MsgBoxTipView::IsUp(); }));
  if (id() == sceneID) GameProcess::GameReLogin();
}

TYPES(VirtualScene);

}  // namespace game
