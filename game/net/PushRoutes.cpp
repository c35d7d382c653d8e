// PushRoutes names the handler of each push of the game server. A new line knows no pushes, so they are registered at
// every handshake. A push whose handler no feature states is dropped.
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

// Connects the game server's pushes with NET_HANDLER functions by name.
// RegisterGameServerPushRoute walks a constant table and hands each pair of names to the game
// server's client. Both names are plain strings, so the compiler does not notice a misspelt one.
// Replies to requests, such as RepairBuildResponse, have no row here, because a request carries
// the name of its own callback.
struct PushRoute {
  const char* push = nullptr;
  // The row {"OnNightOver"} leaves this empty, so NET_HANDLER(OnNightOver) takes the push.
  // OnUpdateBuildings must state its handler, because that one is called UpdateBuildings.
  const char* handler = "";  // if empty, the handler is named like the push
};

// A new push needs a row here and a NET_HANDLER of the stated name; the loop below picks the row
// up by itself. Rows are registered from top to bottom. OnMusicOK has two of them: it is
// registered first with OnMusicOKReaspon and later with UpdateMusicOK.
constexpr PushRoute kPushRoutes[] = {
    {"OnMusicOK", "OnMusicOKReaspon"},
    {"UserBattleInfo", "OnUserBattleInfo"},
    {"OnUpdateItems", "UpdateItems"},
    {"OnBroughtHome"},
    {"OnNightOver"},
    {"OnMeeting"},
    {"OnUpdateBuildings", "UpdateBuildings"},
    {"OnUpdateArms", "OnUpdateArms"},
    {"OnUpdateBuildingProcesses", "UpdateBuildingProcesses"},
    {"OnUpdateHeros", "UpdateHeros"},
    {"OnQuickRepaireOK", "UpdateQuickRepaireOK"},
    {"OnUpdateDay", "OnUpdateDayData"},
    {"OnUpdateDispelFuel", "UpdateDispelFuel"},
    {"OnRadiationHurt", "UpdateRadiationHurt"},
    {"OnComposeOK", "UpdateOnComposeOK"},
    {"OnPump", "UpdatePumpOK"},
    {"OnOfflineTrainDone", "UpdateOfflineTrainDone"},
    {"OnPlantOK", "UpdateOnPlantOK"},
    {"OnUseItemOK", "UpdateOnTrainOK"},
    {"OnUpdateTrains", "UpdateTrain"},
    {"OnUpdateFuel", "UpdateFuel"},
    {"OnPushEnd", "PushEnd"},
    {"OnTimeTreasure", "UpdateTimeTreasure"},
    {"OnMarchMissionOK", "MarchMissionOK"},
    {"OnUpdateMarchMission", "UpdateMarchMission"},
    {"OnTimeLimitEnd", "TimeLimitEnd"},
    {"OnUpdateTimeLimit", "UpdateTimeLimit"},
    {"OnJoinPvp", "UpdatePvp_Join"},
    {"OnLeavePvp", "UpdatePvp_Leave"},
    {"OnUpdateEmails", "UpdateEmails"},
    {"OnMusicOK", "UpdateMusicOK"},
    {"OnUpdateWeapon", "UpdateEquips"},
    {"OnUpgradeBuildingSkillOK", "UpdateUpgradeBuildingSkillOK"},
    {"OnUpdateTip", "UpdateTip"},
    {"OnUpdateAchievement", "ShowAchievement"},
    {"OnUpdateMessage", "OnUpdateMessage"},
    {"OnPvpBuy", "UpdatePVPBuy"},
    {"OnUpdateUser", "UpdateResource"},
    {"OnUpdateProgress", "UpdateProgress"},
    {"OnUpdateGuest", "UpdateGuest"},
    {"OnHelped", "OnHelped"},
    {"OnUpdateSalvation", "OnUpdateSalvation"},
    {"OnUpdateMissionCount", "OnUpdateMissionCount"},
    {"OnUpdateAliveDays", "OnUpdateAliveDays"},
    {"OnUpdateStamina", "OnUpdateStamina"},
    {"OnUpdateCar", "OnUpdateCar"},
    {"OnCarUpgradeOK"},
    {"OnUpdateDungeon", "OnUpdateDungeon"},
    {"OnUpdateGasBonus", "OnUpdateGasBonus"},
    {"OnUpdateMissionHistory", "OnUpdateMissionHistory"},
    {"OnStartPvp", "OnStartPvp"},
    {"OnUpdateTowerFuel", "UpdateTowerFuel"},
    {"OnUpdateTowerCore", "UpdateTowerCore"},
    {"OnStartOffline"},
    {"OnOfflineDone"},
    {"OnUpdateHeroActivity"},
    {"OnHunger"},
    {"OnUpdateHunger"},
    {"OnUpdateDefenseGate"},
    {"OnUpdateOfflineHistory"},
    {"OnServiceNotice"},
    {"OnUpdateShop"},
};

}  // namespace

void NetBehaviour::RegisterGameServerPushRoute() {
  HOOK_AS("NetBehaviour.registerGameServerPushRoute", &NetBehaviour::RegisterGameServerPushRoute, this);
  // The client is looked up at each call and not kept. Only the game server's client gets these
  // rows, so pushes on a line of another type are not routed by this table.
  NetClient& client = NetClient::GetInstance(NetClientType::GameServer);
  for (const PushRoute& route : kPushRoutes) client.On(route.push, route.handler);
}

}  // namespace game
