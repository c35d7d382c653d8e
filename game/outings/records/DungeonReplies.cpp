// The server's messages about stops and drives, which the messages call dungeons. The server keeps the trunk of a
// drive; the client's copy changes only with the server's answers.
#include "game/base/heroes/WayHome.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/PortalInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/net/NetBehaviour.h"
#include "game/net/News.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/handlers/TellAtHome.h"
#include "game/net/requests/KeptResult.h"
#include "game/net/requests/OutingRequests.h"
#include "game/offline/Offline.h"
#include "game/offline/scene/OffLineSceneChoose.h"

namespace game {
namespace {

using offline::OffLineScene;
using offline::PlayerOffLineView;

constexpr TxT kBootIsFull{21703}, kBootWasFull{21717};

PlayerOffLineView* HeroOnTheRoad() {
  const OffLineScene* scene = OffLineScene::Current();
  return scene ? scene->playerView.Get() : nullptr;
}

std::vector<ItemNet> Moved(const JsonObject& reply) {
  return reply.Get<std::vector<ItemNet>>("delta");
}

void ChangeTrunk(std::vector<ItemNet> items, int sign) {
  for (ItemNet& item : items) item.count *= sign;
  if (const auto& hero = model::Dungeon().heroNet) hero->UpdateCatTrunkItems(BagOf(items));
  Post(PVECarTrunkPanel::UpdateItemData);
}

void Load(PlayerOffLineView* hero, const std::vector<ItemNet>& items) {
  for (const ItemNet& item : items)
    if (hero) ItemUtil::SetItem(hero, ItemType(item.itemType), item.itemID, -item.count, false);
  ChangeTrunk(items, 1);
}

void Unload(PlayerOffLineView* hero, const std::vector<ItemNet>& items) {
  std::vector<ItemNet> refused;
  for (const ItemNet& item : items)
    if (!ItemUtil::SetItem(hero, ItemType(item.itemType), item.itemID, item.count, false)) refused.push_back(item);
  ChangeTrunk(items, -1);
  if (refused.empty()) return;
  DungeonPutItemRequest back;
  back.dungeonGUID = model::Dungeon().dungeonGUID;
  back.items = refused;
  NetRequest::Send(back, {DungeonPutItemRequest::kRoute.route, "DungeonReturnItemReponse"});
}

// Surplus returns what `bag` holds beyond what `other` holds.
std::vector<ItemNet> Surplus(const ItemBag& bag, const ItemBag& other) {
  std::vector<ItemNet> surplus = ItemsOf(bag);
  for (ItemNet& item : surplus) {
    const auto* stacks = other.Find(ItemType(item.itemType));
    if (const ItemNumData* stack = stacks ? stacks->Find(item.itemID) : nullptr) item.count -= stack->itemNum;
  }
  std::erase_if(surplus, [](const ItemNet& item) { return item.count <= 0; });
  return surplus;
}

// After a lost line the trunk of the server and that of the client may differ. SettleMoves moves the difference between
// the bag and the trunk.
void SettleMoves(PlayerOffLineView& hero, const ItemBag& there) {
  const auto& drive = model::Dungeon().heroNet;
  if (!drive || !(hero.checkItem || hero.setItem)) return;
  const std::vector<ItemNet> in = Surplus(there, drive->carTrunkItems), out = Surplus(drive->carTrunkItems, there);
  Load(&hero, in);
  Unload(&hero, out);
  hero.checkItem = hero.setItem = false;
}

void Close(const JsonObject& reply) {
  AnalysisItems(reply);
  AnalysisResouce(reply);
  model::Heroes().Analysis_Hero(reply);
  DungeonInfo& outing = model::Dungeon();
  const int named = model::Heroes().GetHeroIdFromGUID(reply.Get<std::string>("heroGUID"));
  WelcomeHome(named != 0 ? named : model::Relay().roleId_pvpe);
  outing.FinishDungeon();
  outing.isSingle = outing.isMap = false;
}

// WhatStayed returns what the boot could not take.
std::vector<ItemInfo> WhatStayed(const JsonObject& asked, const std::vector<ItemNet>& loaded) {
  std::vector<ItemInfo> stacks;
  for (const ItemNet& item : Surplus(BagOf(asked.Get<std::vector<ItemNet>>("items")), BagOf(loaded)))
    stacks.push_back({ItemType(item.itemType), item.itemID, item.count});
  return stacks;
}

void TellOfWhatStayed(const JsonObject& asked, const std::vector<ItemNet>& loaded) {
  const std::string names = items::ListOf(WhatStayed(asked, loaded));
  if (!names.empty()) Post(UIMsgBoxTip::Show, TxTExtensions::txt_f(kBootIsFull, names));
}

// A scene repeats its own report. ReportAgain repeats the report of an outing whose game was closed.
Routine ReportAgain(NetMessage refused) {
  AWAIT(RealSeconds(kReportAgainAfter));
  NetRequest::Request({.route = refused.route.c_str(), .back = refused.callbackName.c_str(), .quiet = true},
                      refused.message);
}

// EndAgain repeats the end of an outing that was reported before the sign-in was complete. No scene repeats that
// report.
Routine EndAgain(std::string outing, int status) {
  constexpr float kUntilSignedIn = 3;
  AWAIT(RealSeconds(kUntilSignedIn));
  if (model::Dungeon().dungeonGUID == outing) model::Dungeon().DungeoFinish(status);
}

}  // namespace

NET_HANDLER(DungeonStartResponse, TipAndGoOn) {
  if (!message.OK()) return TurnBack(TaskType::OffLineMap);
  offline::OffLineSceneChoose::singleton().InitOffLineGame();
  DungeonInfo& drive = model::Dungeon();
  drive.UpdateGas(reply.Get<float>("gas"));
  drive.StartDungeon(reply.Get<std::string>("dungeonGUID"));
  if (const HeroAttribute* hero = model::Heroes().FindByGUID(reply.Get<std::string>("heroGUID")))
    Post(BuildPVEMaps::selectRole, model::Heroes().allHeroNet[hero->heroId]);
  Post(BuildPVEMaps::StartPVE);
  GoTo(GameSceneID::MainBuild_OffLineMap);
}

NET_HANDLER(DungeonStartFightReponse, StopWithTip) {
  model::Dungeon().UpdateGas(reply.Get<float>("gas"));
  model::Dungeon().UpdateHero(reply);
  Post(BuildPVEMaps::StartFight);
}

// If the line was lost, SettleMoves finds out later whether the server has moved the things.
NET_HANDLER(DungeonPutItemReponse, TipAndGoOn) {
  PlayerOffLineView* hero = HeroOnTheRoad();
  if (hero) hero->checkItem = message.code == NetCode::LINE_LOST;
  if (!message.OK()) return;
  const std::vector<ItemNet> moved = Moved(reply);
  Load(hero, moved);
  TellOfWhatStayed(message.message, moved);
}

// Only the trunk changes, because these things had never reached the bag.
NET_HANDLER(DungeonReturnItemReponse, StopWithTip) {
  ChangeTrunk(Moved(reply), 1);
}

NET_HANDLER(DungeonRemoveItemReponse, TipAndGoOn) {
  PlayerOffLineView* hero = HeroOnTheRoad();
  if (hero) hero->setItem = message.code == NetCode::LINE_LOST;
  if (message.OK()) Unload(hero, Moved(reply));
}

// The scene repeats its report until it is answered, so the same stop may be answered twice.
NET_HANDLER(DungeonFinishFightReponse, Untested) {
  if (!IsSettled(message)) return;
  if (!message.OK()) {
    Close(reply);
    return GoTo(GameSceneID::Main_Motel);
  }
  DungeonInfo& drive = model::Dungeon();
  const int reason = std::exchange(drive.reason, 0);
  if (reason == 0) return;
  const std::vector<ItemNet> loaded = Moved(reply);
  ChangeTrunk(loaded, 1);
  model::Heroes().Analysis_Hero(reply);
  if (reason == OffLineScene::kLeftByExit) {
    drive.leftAtTheStop = WhatStayed(message.message, loaded);
    GoTo(GameSceneID::MainBuild_OffLineMap);
  } else if (reason == OffLineScene::kDied || reason == OffLineScene::kGivenUp) {
    drive.DungeoFinish(int(PVEFinishStatus::PlayerDie));
    GoTo(GameSceneID::Main_Motel);
  }
}

// If the line is lost, the drive counts as over. The burst after the reconnection either has the haul or names the
// drive again, which is then ended a second time.
NET_HANDLER(DungeonFinishResponse, Untested) {
  if (message.code == kNotSignedIn) {
    const JsonObject& asked = message.message;
    NetBehaviour::Instance()->Run(EndAgain(asked.Get<std::string>("dungeonGUID"), asked.Get<int>("status")));
  }
  if (IsServerFault(message.code) && !model::Dungeon().IsInPVE()) NetBehaviour::Instance()->Run(ReportAgain(message));
  const bool givenUp = message.code == NetCode::LINE_LOST && model::Dungeon().IsInPVE();
  if (!givenUp && !IsSettled(message)) return;
  Close(reply);
  Post(UIRoleStatePanel::Show);
  if (IsOnTheRoad()) return GoTo(GameSceneID::Main_Motel);
  UIWindows::CloseWindow(WindowID::PVEMapPanel);  // a map that is open in the motel shows the drive that has ended
}

NET_HANDLER(DungeonStartSingleFightReponse, TipAndGoOn) {
  if (!message.OK()) return TurnBack(TaskType::OffLine);
  MarchMissionInfo& missions = model::Missions();
  for (const MissionHistory& history : reply.Get<std::vector<MissionHistory>>("missionHistories"))
    missions.SetTeachCount(history.missionID, history.count);
  for (const JsonObject& arm : reply.Objects("weapons")) model::Arms().UpdateArmData(arm.As<WeaponNet>(), arm);
  model::Dungeon().StartSingle(reply.Get<std::string>("dungeonGUID"));
  const Vec3 portal = model::Portal().GetPortalHeroPos();
  Post(BuildObj::SetPortalMove, false);
  Post(NpcEvent::SetNpcWork, NpcMsgBase{reply.Require<HeroNet>("hero").heroID, NpcAiState::GoPVE, portal, portal});
  model::Dungeon().UpdateHeroSingle(reply);
  GoTo(GameSceneID(reply.Get<int>("sceneID")));
}

NET_HANDLER(DungeonFinishSingleResponse, Untested) {
  if (!IsSettled(message)) return;
  Close(reply);
  GoTo(GameSceneID::Main_Motel);
}

NET_HANDLER(DungeonUpdateReponse, Silent) {}

// The answer to a report from an earlier game, which was closed during the outing or before the answer came. Now the
// finds are booked, and the outing can be ended.
NET_HANDLER(KeptResultResponse, Untested) {
  if (IsServerFault(message.code)) NetBehaviour::Instance()->Run(ReportAgain(message));
  if (!IsSettled(message)) return;
  if (reply.Has("resource")) AnalysisItems(reply);  // what the player only put into the boot comes home with the car
  AnalysisResouce(reply);
  const auto brought = reply.Has("delta") ? Moved(reply) : message.message.Get<std::vector<ItemNet>>("items");
  const std::string stayed = message.OK() ? items::ListOf(WhatStayed(message.message, brought)) : "";
  if (!stayed.empty())
    TellAtHome(TxTExtensions::txt_f(kBootWasFull, stayed));
  else if (!brought.empty() && message.OK())
    OutingEnd::Of(OutingIn(message)).isBagSafe = true;  // the list of what comes home says so
  if (!reply.Get<bool>("isLate")) model::Dungeon().OffLineFinish(OutingIn(message), {});
}

// If the server has named the outing again, another report is under way; otherwise the finds are booked.
ANSWER_LOST(KeptResultResponse) {
  const auto isOfThisOuting = [outing = OutingIn(lost)](const JsonObject& asked) {
    return asked.Get<std::string>("dungeonGUID") == outing;
  };
  if (std::ranges::any_of(NetRequest::Awaited(lost.route), isOfThisOuting)) return;
  ForgetResult(OutingIn(lost));
  if (!lost.message.Get<std::vector<ItemNet>>("items").empty()) OutingEnd::Of(OutingIn(lost)).isBagSafe = true;
}

// OnUpdateDungeon names an outing that the client left open when it was closed or lost its line. An outing that is
// still being played is ended by its scene.
NET_HANDLER(OnUpdateDungeon, StopWithTip) {
  const std::string guid = reply.Get<std::string>("dungeonGUID");
  if (guid.empty()) return Log::Error("an unfinished outing without an id");
  const bool isOver = reply.Get<bool>("isOver");  // another client has ended it without knowing the finds
  ItemBag trunk = BagOf(reply.Get<std::vector<ItemNet>>("items"));
  if (PlayerOffLineView* hero = HeroOnTheRoad(); hero && !isOver) SettleMoves(*hero, trunk);
  if (model::Dungeon().IsInPVE() || LevelScene::id() == int(GameSceneID::PVE_Fuel_Beh)) return;
  if (SendKeptResult(guid, ItemsOf(trunk)) || isOver) return;
  model::Dungeon().OffLineFinish(guid, ItemUtil::SetPlayerScore(trunk));
}

}  // namespace game
