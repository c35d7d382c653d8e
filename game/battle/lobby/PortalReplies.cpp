// What the game server says about heroes who walk into the portal, and out of it.
#include "game/base/heroes/Outing.h"
#include "game/base/heroes/WayHome.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/core/LevelScene.h"
#include "game/data/expeditions/MarchMissionInfo.h"
#include "game/data/expeditions/PortalInfo.h"
#include "game/data/expeditions/RelayInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/MatchRequests.h"

namespace game {
namespace {

// Without a number the match is for one. Null if there is one that cannot be.
std::optional<uint8_t> PlayersIn(const JsonObject& reply) {
  const int players = reply.Find<int>("playerCount").value_or(1);
  if (players < 1 || players > UINT8_MAX) return std::nullopt;
  return uint8_t(players);
}

// The hero whom the reply names, or 0.
int HeroIn(const JsonObject& reply) {
  return model::Heroes().GetHeroIdFromGUID(reply.Get<std::string>("heroGUID"));
}

// When the server has called the match off by itself, its answer names nobody. Only one hero can be out for a match.
int WhoIsBack(const JsonObject& reply) {
  if (const int named = HeroIn(reply)) return named;
  for (const auto& [id, hero] : model::Heroes().allHeroNet)
    if (hero->currNpcState == NpcAiState::GoPVP) return id;
  return 0;
}

void ShowOut(int heroId) {
  const Vec3 portal = model::Portal().GetPortalHeroPos();
  const NpcMsgBase order{heroId, NpcAiState::GoPVP, portal, portal};
  Post(BuildObj::SetPortalMove, false);
  model::Heroes().SetHeroState(order);  // the motel may not be there yet
  Post(NpcEvent::SetNpcWork, order);
  model::Relay().role_pvpe = true;
  model::Relay().roleId_pvpe = heroId;
}

void ForgetWhoIsOut() {
  model::Relay().role_pvpe = false;
  model::Relay().roleId_pvpe = 0;
}

// The lobby reads the hero for its filter, so he is on record before it joins.
void EnterTheLobby(const JsonObject& outing) {
  constexpr int kNoSuchMatch = 903;
  const auto players = PlayersIn(outing);
  if (!players) return Post(UIMsgBoxTip::Show, kNoSuchMatch);

  const int heroId = HeroIn(outing);
  ShowOut(heroId);
  RelayInfo& match = model::Relay();
  // The board has chosen the place already; the loadout, which scripts open, has not.
  if (!IDExtensions::IsPVP(match.targetGSID))
    match.targetGSID = RelayGameUtil::MissionIDToGSID(outing.Get<int>("missionID"));
  RelayLobbyNet::CreateRelayLobbyNet().JoinRoom(*players, "");
  Post(UIRoleState_Panel::Refresh, heroId, TaskType::PVPTask);
}

}  // namespace

NET_HANDLER(PvpPortalStartResponse, StopWithTip) {
  AnalysisResouce(reply);
  if (reply.Has("heroGUID")) EnterTheLobby(reply);
}

// Who has been let out would stand at the portal for two minutes, and nobody would come.
ANSWER_LOST(PvpPortalStartResponse) {
  if (model::Relay().role_pvpe && model::Relay().roleId_pvpe == HeroIn(lost.message)) EnterTheLobby(lost.message);
}

NET_HANDLER(PvpPortalFinishResponse, Untested) {
  if (message.code == NetCode::LINE_LOST || !Proceeds(message, OnError::StopWithTip)) return;
  AnalysisResouce(reply);
  ForgetWhoIsOut();
  WelcomeHome(WhoIsBack(reply));
}

// He has been called back, and is still out.
ANSWER_LOST(PvpPortalFinishResponse) {
  if (model::Relay().role_pvpe) lost.message.As<PvpPortalFinishRequest>().Request();
}

NET_HANDLER(OnStartPvp, StopWithTip) {
  for (const MissionCountNet& count : reply.Get<std::vector<MissionCountNet>>("missionCounts"))
    model::Missions().AddMissionCount(count);
  AnalysisItems(reply);
  for (const HeroActivityNet& activity : reply.Get<std::vector<HeroActivityNet>>("activities"))
    model::Heroes().UpdateAccumulated(activity);
}

// With a name it comes after a sign-in. A game that does not know of him can go back neither into the lobby nor into
// that match, and he would be away for as long as the others play on.
NET_HANDLER(UpdatePvp_Join, Silent) {
  AnalysisResouce(reply);
  const int hero = HeroIn(reply);
  if (!hero) return;
  const bool isKnown = model::Relay().role_pvpe || !NetRequest::Awaited(PvpPortalStartRequest::kRoute.route).empty();
  ShowOut(hero);
  if (!isKnown) PvpPortalFinishRequest().Request();
}

NET_HANDLER(UpdatePvp_Leave, Silent) {
  AnalysisResouce(reply);
  const int hero = HeroIn(reply);
  if (hero && hero == model::Relay().roleId_pvpe) {
    // The server lets nobody wait in the lobby for ever: he stands at the portal still, and is called back.
    if (LevelScene::id() == int(GameSceneID::Main_Motel)) Outing::CallOff(TaskType::PVPTask, hero);
    ForgetWhoIsOut();
  }
  WelcomeHome(hero);
}

NET_HANDLER(UpdatePVPBuy, StopWithTip) {
  AnalysisResouce(reply);
  Post(PvP_CastItemPanel::UpdatePb);
}

}  // namespace game
