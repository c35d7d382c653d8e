// GameProcess drops the session's state and returns to an earlier scene.
#include "game/app/GameProcess.h"

#include "engine/relay/RelayClient.h"
#include "game/Common.h"
#include "game/app/SceneHelper.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/core/LevelScene.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/Face.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetClient.h"
#include "game/net/replay/NetVirtual.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/OutingRequests.h"

namespace game {
namespace {

void StartOver(GameSceneID target) {
  NetClient::Destroy();
  RelayLobbyNet::ClearRelayLobbyNet();
  // Otherwise the next player to sign in would look for a match in the former player's name.
  PerWorld<RelayClient>().Disconnect();
  GameData::Clear(target == GameSceneID::Launch);
  UIWindows::DeleteWindows_Except({});

  // The windows are gone, so the scene must be loaded anew even if it is already the target. During a switch there is
  // no scene.
  LevelScene* scene = LevelScene::scene();
  if (scene && LevelScene::id() != int(target)) return scene->ToScene(target);
  if (SceneHelper::Instance().ReloadScene(LevelScene::id(), int(target)) && scene) scene->ExitScene();
}

// The id of the hero whose departure is being counted down at the motel, or 0. The player hears in other ways of a
// match, and of a start that has already been requested.
int DepartingHero() {
  const RelayInfo& match = model::Relay();
  const DungeonInfo& outing = model::Dungeon();
  const bool waits = LevelScene::Here() == Doing::Day && (match.role_pvpe || outing.isSingle || outing.isMap);
  const auto isAsked = [](std::string_view route) { return !NetRequest::Awaited(route).empty(); };
  const bool hasStarted = isAsked(PVE_IslandStartRequest::kRoute.route) ||
                          isAsked(DungeonSingleStartRequest::kRoute.route) ||
                          isAsked(DungeonStartRequest::kRoute.route);
  return waits && !hasStarted ? match.roleId_pvpe : 0;
}

}  // namespace

void GameProcess::GameReLaunch() {
  HOOK(&GameProcess::GameReLaunch);
  StartOver(GameSceneID::Launch);
}

void GameProcess::GameReLogin() {
  HOOK(&GameProcess::GameReLogin);
  StartOver(GameSceneID::Login);
}

// CatchUp counts jobs and outings down by the missed seconds, and asks the server for the day, which may have turned.
void GameProcess::CatchUp(double away) {
  HOOK(&GameProcess::CatchUp, away);
  const int missed = RoundToInt(float(away) - Clock::Delta());
  if (missed < 1 || !CenterTimer::Instance()) return;
  for (int second = 0; second < missed; ++second) CenterTimer::Instance()->SecondUpdate();
  if (MarchMissionInfo& marches = model::Missions(); marches.missionRecordTimeBegin) marches.deltTime += float(missed);
  if (NetClient::IsHaveConnection(NetClientType::GameServer) && model::Player().recordTime)
    DayAndNightRequest().Request();
}

void GameProcess::OnPaused(bool pause) {
  HOOK_OVER(&GameProcess::OnPaused, Component::OnPaused, this, pause);
  if (backgroundTimeout <= 0.1f) return;
  returned_ = !pause;
  if (!pause) return;
  if (LevelScene::id() == int(GameSceneID::MainBuild_OffLineMap)) GameReLogin();
  if (!pausedAt_) pausedAt_ = Clock::RealTime();
}

// The return is handled in the next frame, because only then does the clock know how long the pause was.
void GameProcess::OnFrame() {
  if (!std::exchange(returned_, false)) return;
  const double away = Clock::RealTime() - std::exchange(pausedAt_, {}).value_or(Clock::RealTime());
  if (std::round(away * 1000) <= backgroundTimeout * 1000) return CatchUp(away);
  PerWorld<LongPause>().aboutToSetOut = DepartingHero();
  Face::facade().SendNotice(ProcessID::Start_Net_Virtual, NetLine::RealNet);
}

TYPES(GameProcess);

}  // namespace game
