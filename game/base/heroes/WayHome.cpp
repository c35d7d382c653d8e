#include "game/base/heroes/WayHome.h"

#include "engine/input/Input.h"
#include "game/base/heroes/Departure.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"
#include "game/net/News.h"
#include "game/net/requests/KeptResult.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

// NoteWhetherPlayerReads notes in OutingEnd::isRead whether the player touches a key, the screen or the pointer on the
// way home. If not, the player may have looked away.
Routine NoteWhetherPlayerReads(std::string outing) {
  const Vec2 pointer = Input::PointerPosition();
  while (!UIWindows::IsVisible(WindowID::RoleState)) {
    if (!Input::KeyEvents().empty() || !Input::Touches().empty() || Input::PointerPosition() != pointer)
      co_return void(OutingEnd::Of(outing).isRead = true);
    AWAIT(NextFrame());
  }
}

}  // namespace

bool IsOnTheRoad() {
  const auto id = GameSceneID(LevelScene::id());
  return id == GameSceneID::MainBuild_OffLineMap || id == GameSceneID::PVE_Fuel_Beh || IDExtensions::IsOffLine(id);
}

void GoTo(GameSceneID scene) {
  if (GameScene* here = GameScene::scene()) here->ToScene(scene);
}

void TurnBack(TaskType outing) {
  Departure::CallOff(outing, model::Relay().roleId_pvpe);
}

void WelcomeHome(int heroId) {
  Post(BuildObj::SetPortal, true);
  if (heroId == 0) return;
  model::Heroes().StopNpcWork(heroId);
  Post(NpcEvent::StopNpcWork, heroId);
}

void TellHeroIsCarriedHome(const std::string& outing, TxT how) {
  constexpr TxT kCarriedHome_f1{22003};
  // Closes the menus, because the notice would appear below them, and the menu's way home leads nowhere any more. An
  // open question is closed too, because what it offers can no longer be done.
  Post(UIMsgBoxTip::Hide);
  for (const WindowID menu : {WindowID::Menu_Main, WindowID::Menu_Sys, WindowID::Menu_Key})
    UIWindows::CloseWindow(menu);
  const std::string cause = TxTExtensions::txt(how);
  const std::function<std::string()> onTheWay = [cause] {  // at home, OnBroughtHome tells it
    return UIWindows::IsVisible(WindowID::RoleState) ? "" : TxTExtensions::txt_f(kCarriedHome_f1, cause);
  };
  Post(UIMsgBoxTip::Show, onTheWay);
  OutingEnd::Of(outing) = {.downfall = cause};
  if (NetBehaviour* line = NetBehaviour::Instance()) line->Run(NoteWhetherPlayerReads(outing));
}

Until TimeToReportAgain() {
  const auto bursts = [] { return NetBehaviour::Instance() ? NetBehaviour::Instance()->Bursts() : 0; };
  return Until([bursts, before = bursts(), due = Clock::RealTime() + kReportAgainAfter] {
    return bursts() != before || Clock::RealTime() >= due;
  });
}

bool IsServerFault(int code) {
  constexpr int kServerError = 500, kNotSaved = 28801;
  return code == kServerError || code == kNotSaved;
}

std::string OutingIn(const NetMessage& answer) {
  return answer.message.Get<std::string>(answer.message.Has("islandGUID") ? "islandGUID" : "dungeonGUID");
}

bool IsSettled(const NetMessage& answer) {
  if (answer.code == NetCode::LINE_LOST || answer.code == kNotSignedIn) return false;
  Proceeds(answer, OnError::StopWithTip);
  if (IsServerFault(answer.code)) return false;
  ForgetResult(OutingIn(answer));
  return true;
}

}  // namespace game
