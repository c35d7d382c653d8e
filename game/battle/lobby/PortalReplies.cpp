// These handlers are for what the game server says about heroes who walk into the portal, and out of it.
#include "game/base/heroes/Departure.h"
#include "game/base/heroes/WayHome.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/core/LevelScene.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/PortalInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/MatchRequests.h"

namespace game {
namespace {

// PlayersIn returns 1 for a reply without a number, and nothing for a number that no match can have.
std::optional<uint8_t> PlayersIn(const JsonObject& reply) {
  const int players = reply.Find<int>("playerCount").value_or(1);
  if (players < 1 || players > UINT8_MAX) return std::nullopt;
  return uint8_t(players);
}

// HeroIn returns the id of the hero whom the reply names, or 0.
int HeroIn(const JsonObject& reply) {
  return model::Heroes().GetHeroIdFromGUID(reply.Get<std::string>("heroGUID"));
}

// ReturningHero also works for a reply that names no hero, which comes when the server has ended the match by itself.
// Only one hero can be away for a match.
int ReturningHero(const JsonObject& reply) {
  if (const int named = HeroIn(reply)) return named;
  for (const auto& [id, hero] : model::Heroes().allHeroNet)
    if (hero->currNpcState == NpcAiState::GoPVP) return id;
  return 0;
}

void ShowOut(int heroId) {
  const Vec3 portal = model::Portal().GetPortalHeroPos();
  const NpcMsgBase order{heroId, NpcAiState::GoPVP, portal, portal};
  Post(BuildObj::SetPortalMove, false);
  model::Heroes().SetHeroState(order);  // the motel's scene may not be loaded yet
  Post(NpcEvent::SetNpcWork, order);
  model::Relay().role_pvpe = true;
  model::Relay().roleId_pvpe = heroId;
}

void ForgetMatchHero() {
  model::Relay().role_pvpe = false;
  model::Relay().roleId_pvpe = 0;
}

// EnterTheLobby records the hero before it joins, because the lobby reads the hero for its filter.
void EnterTheLobby(const JsonObject& outing) {
  constexpr int kNoSuchMatch = 903;
  const auto players = PlayersIn(outing);
  if (!players) return Post(UIMsgBoxTip::Show, kNoSuchMatch);

  const int heroId = HeroIn(outing);
  ShowOut(heroId);
  RelayInfo& match = model::Relay();
  // The mission board has chosen the place already; the loadout window, which only scripts open, has not.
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

// The server may have let the hero go although its answer was lost. The client joins the lobby all the same, because
// the hero would otherwise stand at the portal for two minutes in vain.
ANSWER_LOST(PvpPortalStartResponse) {
  if (model::Relay().role_pvpe && model::Relay().roleId_pvpe == HeroIn(lost.message)) EnterTheLobby(lost.message);
}

NET_HANDLER(PvpPortalFinishResponse, Untested) {
  if (message.code == NetCode::LINE_LOST || !Proceeds(message, OnError::StopWithTip)) return;
  AnalysisResouce(reply);
  ForgetMatchHero();
  WelcomeHome(ReturningHero(reply));
}

// The player has called the hero back, but the hero is still out, so the request is sent again.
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

// If this message names a hero, it comes after a sign-in. A client that does not know of this outing can return neither
// to the lobby nor to the match, so it calls the hero back: otherwise the hero would be away until the other players
// have ended.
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
    // The server lets no hero wait in the lobby for ever. The hero still stands at the portal, and is called back.
    if (LevelScene::id() == int(GameSceneID::Main_Motel)) Departure::CallOff(TaskType::PVPTask, hero);
    ForgetMatchHero();
  }
  WelcomeHome(hero);
}

NET_HANDLER(UpdatePVPBuy, StopWithTip) {
  AnalysisResouce(reply);
  Post(PvP_CastItemPanel::UpdatePb);
}

}  // namespace game
