// What the game server says about heroes who walk into the portal, and out of it.
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/data/expeditions/MarchMissionInfo.h"
#include "game/data/expeditions/PortalInfo.h"
#include "game/data/expeditions/RelayInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/expeditions/records/WayHome.h"
#include "game/net/handlers/SharedReaders.h"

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

}  // namespace

// The lobby reads the hero for its filter, so he is on record before it joins.
NET_HANDLER(PvpPortalStartResponse, StopWithTip) {
  constexpr int kNoSuchMatch = 903;
  AnalysisResouce(reply);
  const auto guid = reply.Find<std::string>("heroGUID");
  if (!guid) return;
  const auto players = PlayersIn(reply);
  if (!players) return Post(UIMsgBoxTip::Show, kNoSuchMatch);

  const int heroId = model::Heroes().GetHeroIdFromGUID(*guid);
  const Vec3 portal = model::Portal().GetPortalHeroPos();
  Post(BuildObj::SetPortalMove, false);
  Post(NpcEvent::SetNpcWork, NpcMsgBase{heroId, NpcAiState::GoPVP, portal, portal});
  RelayInfo& match = model::Relay();
  match.role_pvpe = true;
  match.roleId_pvpe = heroId;
  // The board has chosen the place already; the loadout, which scripts open, has not.
  if (!IDExtensions::IsPVP(match.targetGSID))
    match.targetGSID = RelayGameUtil::MissionIDToGSID(reply.Get<int>("missionID"));
  RelayLobbyNet::CreateRelayLobbyNet().JoinRoom(*players, "");
  Post(UIRoleState_Panel::Refresh, heroId, TaskType::PVPTask);
}

NET_HANDLER(PvpPortalFinishResponse, StopWithTip) {
  AnalysisResouce(reply);
  model::Relay().role_pvpe = false;
  model::Relay().roleId_pvpe = 0;
  WelcomeHome(WhoIsBack(reply));
}

NET_HANDLER(OnStartPvp, StopWithTip) {
  for (const MissionCountNet& count : reply.Get<std::vector<MissionCountNet>>("missionCounts"))
    model::Missions().AddMissionCount(count);
  AnalysisItems(reply);
  for (const HeroActivityNet& activity : reply.Get<std::vector<HeroActivityNet>>("activities"))
    model::Heroes().UpdateAccumulated(activity);
}

NET_HANDLER(UpdatePvp_Join, Silent) {
  AnalysisResouce(reply);
}

NET_HANDLER(UpdatePvp_Leave, Silent) {
  AnalysisResouce(reply);
  WelcomeHome(HeroIn(reply));
}

NET_HANDLER(UpdatePVPBuy, StopWithTip) {
  AnalysisResouce(reply);
  Post(PvP_CastItemPanel::UpdatePb);
}

}  // namespace game
