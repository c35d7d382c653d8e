#include "game/account/LoginScene.h"

#include "game/Common.h"
#include "game/account/Event_Teach.h"
#include "game/account/LoginBehaviour.h"
#include "game/audio/AudioController.h"
#include "game/core/Application.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxT.h"
#include "game/framework/EasyParam.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

constexpr int kMusicID = 1002;

constexpr std::pair<Event_Teach, GameSceneID> kTutorialScenes[] = {
    {Event_Teach::TeachBasement_Enter, GameSceneID::MainMotel_Empty},
    {Event_Teach::TeachBasement_ItemCheck, GameSceneID::Teach_Basement_ItemCheck},
    {Event_Teach::TeachBasement_WFCheck, GameSceneID::Teach_Basement_WFCheck},
    {Event_Teach::TeachBuild_BuildCheck, GameSceneID::MainBuild_Teach},
    {Event_Teach::TeachBuild_BuildCheck_2, GameSceneID::MainBuild_Teach_2},
    {Event_Teach::TeachBuild_BuildCheck_3, GameSceneID::MainBuild_Teach_3},
    {Event_Teach::TeachBuild_BuildCheck_4, GameSceneID::MainBuild_Teach_4},
    {Event_Teach::TeachBuild_BuildCheck_5, GameSceneID::MainBuild_Teach_5},
    {Event_Teach::TeachBuild_BuildCheck_6, GameSceneID::MainBuild_Teach_6},
    {Event_Teach::TeachBuild_BuildCheck_7, GameSceneID::MainBuild_Teach_7},
    {Event_Teach::TeachBuild_BuildCheck_8, GameSceneID::MainBuild_Teach_8},
};

bool IsGuide(int64_t id) {
  for (const EnumMember& member : EnumMemberList(Event_Teach{})) {
    if (!member.name.empty() && member.value == id) return true;
  }
  return false;
}

}  // namespace

std::optional<std::vector<int>> LoginScene::GuidesIn(const JsonObject& userInfo) {
  try {
    return userInfo.Find<std::vector<int>>("guides");
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

int LoginScene::NextGuide(const std::vector<int>& finished) {
  if (finished.empty()) {
    Log::Info("InTeach");
    return int(Event_Teach::TeachBasement_Enter);
  }
  const int64_t next = int64_t{*std::max_element(finished.begin(), finished.end())} + 1;
  if (!IsGuide(next)) {
    Log::Error("不存在的存贮进度：{}", next);
    return int(Event_Teach::Erro);
  }
  Log::Info("FinishTeach{}", next);
  return int(next);
}

GameSceneID LoginScene::SceneOfGuide(int guide) {
  for (const auto& [step, scene] : kTutorialScenes) {
    if (int(step) == guide) return scene;
  }
  return GameSceneID::Main_Motel;
}

void LoginScene::OnCreated() {
  HOOK_OVER(&LoginScene::OnCreated, GameScene::OnCreated, this);
  GameScene::OnCreated();
  Application().CanvasCheck();
}

void LoginScene::OnStarted() {
  HOOK_OVER(&LoginScene::OnStarted, GameScene::OnStarted, this);
  UIWindows::ReadyWindows({WindowID::Login, WindowID::MsgTip});
  NetClient::AddReceiver(Owner());
  MsgCenter::SendMsgEasy(UILogin::Show);
  LoadResult();
  GameScene::OnStarted();
}

void LoginScene::LoadResult() {
  HOOK(&LoginScene::LoadResult, this);
  MsgCenter::SendMsgEasy(UILogin::LoginButton, true);
  Owner().Add<LoginBehaviour>();
  AudioController::Instance().BGMPlay(kMusicID, "BGM_Free_2", 1.0f);
}

Doing LoginScene::Now() const {
  HOOK_OVER(&LoginScene::Now, GameScene::Now, this);
  return Doing::SigningIn;
}

void LoginScene::ExitScene() {
  HOOK_OVER(&LoginScene::ExitScene, GameScene::ExitScene, this);
  GameScene::ExitScene();
  UIWindows::CloseWindow(WindowID::MsgTip);  // the box may tell of a lost connection that is restored by now
}

void LoginScene::OnNetMessage(const NetMessage& message) {
  Deliver(this, message, {{"OnGetUserInfo", &LoginScene::OnGetUserInfo}});
}

void LoginScene::OnGetUserInfo(const NetMessage& message) {
  HOOK(&LoginScene::OnGetUserInfo, this, message);
  if (!message.OK()) return;
  const std::optional<std::vector<int>> guides = GuidesIn(message.response);
  model::Player().teachGuides = guides.value_or(std::vector<int>());
  if (guides) return GoToNextScene(NextGuide(*guides));
  MsgCenter::SendMsgEasy(UILogin::LoginButton, true);
  kit::Tell(TxT::Login_FailedToConnectAuthentication);
}

void LoginScene::GoToNextScene(int gsid) {
  HOOK(&LoginScene::GoToNextScene, this, gsid);
  ToScene(SceneOfGuide(gsid));
}

TYPES(LoginScene);

}  // namespace game
