// VirtualScene asks for the new line. When the user info has come, it returns to the motel, or to the tutorial.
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

// After the long pause the server has the hero at home, but the player still expects the hero to set out.
void TellHeroHasNotSetOut() {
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
  UIWindows::ReadyWindow(WindowID::MsgTip);  // the former scene may have deleted the box
  TellHeroHasNotSetOut();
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

// The player who has closed the box with the refusal could do nothing in this empty scene, so the game goes to the
// login.
Routine VirtualScene::SignInAgainOnceRead() {
  AWAIT(Until([] { return !MsgBoxTipView::IsUp(); }));
  if (id() == sceneID) GameProcess::GameReLogin();
}

TYPES(VirtualScene);

}  // namespace game
