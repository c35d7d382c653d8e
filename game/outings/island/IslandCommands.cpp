/*
 * Takes one hero through an island outing, which runs as a local match on the player's device. The
 * server's start reply sends a notice with its data, from which PVE_Island_Start fills the match,
 * loads the scene and prepares PVE_IslandModel. The model holds the heartbeat and the final
 * report, both tied to the same islandGUID. Once the report is settled, its handler books the
 * results and sends the finish notice, which resets the match, returns to the motel and removes
 * the model.
 */
#include "game/outings/island/IslandCommands.h"

#include "game/base/heroes/WayHome.h"
#include "game/battle/LocalMatch.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/KeptResult.h"
#include "game/outings/island/PVEScene.h"

namespace game {
namespace {

std::shared_ptr<RelayRoleNet> RoleOf(const PVE_IslandStartNet& start) {
  auto role = std::make_shared<RelayRoleNet>();
  role->actorNr = 1;
  role->NickName = model::Player().nickName;
  role->RoleId = model::Heroes().GetHeroIdFromGUID(start.hero.heroGUID);
  // A level of 0 or less counts as 1.
  role->bioLevel = std::max(1, start.hero.level);
  role->InitAttribute(start.hero.props, RoleControl::Manual);
  role->InitEquip(start.weapons);
  role->InitEmblemList(start.trains);
  return role;
}

}  // namespace

void PVE_Island_Start::Execute(INotice& notice) {
  HOOK(&PVE_Island_Start::Execute, this, notice);
  const auto start = notice.Get<PVE_IslandStartNet>();
  PrepareLocalMatch(1);
  if (!start) return;
  const std::shared_ptr<RelayRoleNet> role = RoleOf(*start);
  RelayInfo& match = model::Relay();
  match.actorNr = role->actorNr;
  match.roleNets = {role};
  match.role_pvpe = true;
  match.roleId_pvpe = role->RoleId;
  const int mission = IDExtensions::GetMarchID(GameSceneID::PVE_Fuel_Beh);
  // The whole time is also the time left at the start. If the mission has no row, both keep their
  // earlier values.
  if (const auto* island = StaticData::Current().StaticFix<MarchMissionFix>(mission))
    match.limitedTime = match.surplusTime = island->CastTime;
  GoTo(GameSceneID::PVE_Fuel_Beh);

  PVE_IslandModel& run = Face::facade().ModifyModel<PVE_IslandModel>();
  run.heart.islandGUID = run.finish.islandGUID = start->islandGUID;
  const HeroAttribute* hero = model::Heroes().Find(role->RoleId);
  // The level in the hero list goes first; the role's own level serves only if the hero is not in
  // that list.
  run.heroLevel = hero ? hero->bioLevel : role->bioLevel;
}

void PVE_Island_Finish::Execute(INotice& notice) {
  HOOK(&PVE_Island_Finish::Execute, this, notice);
  model::Relay().Initialize();
  GoTo(GameSceneID::Main_Motel);
  Face::facade().RemoveModel(Face::facade().RetrieveModel<PVE_IslandModel>());
}

void PVE_IslandModel::OnRegister() {
  HOOK_OVER(&PVE_IslandModel::OnRegister, UIModel::OnRegister, this);
  UIModel::OnRegister();
  // Clears the requests so that no GUID or items of an earlier outing get into the next.
  heart = {};
  start = {};
  finish = {};
}

void PVE_IslandModel::HeartbeatRadiation(int radiation) {
  HOOK(&PVE_IslandModel::HeartbeatRadiation, this, radiation);
  heart.propRadiation = radiation;
  heart.Request(int(GameSceneID::PVE_Fuel_Beh));
}

void PVE_IslandModel::SetFinish(int method) {
  HOOK(&PVE_IslandModel::SetFinish, this, method);
  // Only stores the method. FinishRequest sends it but does not set it, so this has to be called
  // first.
  finish.finishMethod = method;
}

void PVE_IslandModel::FinishRequest(int radiation, int food, int water, int fuel, const std::vector<int>& allItem,
                                    int pb, int renown) {
  HOOK(&PVE_IslandModel::FinishRequest, this, radiation, food, water, fuel, allItem, pb, renown);
  finish.propRadiation = radiation;
  finish.food = food;
  finish.water = water;
  finish.fuel = fuel;
  finish.pb = pb;
  finish.reputation = renown;
  // The report may be sent more than once, and without this each repeat would add the same items
  // again.
  finish.items.clear();
  // allItem is a flat list with three numbers to an item. Seven numbers give two items and the
  // last number is dropped. Adding to i, rather than subtracting from size(), keeps an empty list
  // from wrapping round.
  for (size_t i = 0; i + 2 < allItem.size(); i += 3)
    finish.items.push_back({allItem[i], allItem[i + 1], allItem[i + 2]});
  finish.Request();
}

void PVE_IslandModel::KeepFinds(int method, int radiation, const std::vector<ItemNet>& finds) const {
  HOOK(&PVE_IslandModel::KeepFinds, this, method, radiation, finds);
  // Leaving with nothing found needs no kept result, so an earlier one is dropped. Any other
  // ending is kept, even without finds.
  if (method == PVEScene::kLeft && finds.empty()) return ForgetResult(finish.islandGUID);
  PVE_IslandFinishRequest end;
  end.islandGUID = finish.islandGUID;
  end.finishMethod = method;
  end.propRadiation = radiation;
  end.items = finds;
  KeepResult(end.islandGUID, PVE_IslandFinishRequest::kRoute, NetRequest::Json(end));
}

NET_HANDLER(PVE_IslandStartResponse, TipAndGoOn) {
  if (!message.OK()) return TurnBack(TaskType::PVETask);
  AnalysisResouce(reply);
  Post(UIRoleStatePanel::Hide);
  const auto start = reply.As<PVE_IslandStartNet>();
  Face::facade().SendNotice(ProcessID::Start_PVE_Island, start);
  if (start.missionCount) model::Missions().AddMissionCount(*start.missionCount);
}

NET_HANDLER(PVEHeartResponse, Silent) {}

// The scene repeats its report until the server has answered.
NET_HANDLER(PVE_IslandFinishResponse, Untested) {
  if (!IsSettled(message)) return;
  AnalysisResouce(reply);
  AnalysisHerosPVP(reply);
  AnalysisItems(reply);
  AnalysisArms(reply);
  const auto hero = reply.Find<HeroNet>("hero");
  // roleId_pvpe has to be read before the notice below, because PVE_Island_Finish initializes
  // model::Relay().
  WelcomeHome(hero ? model::Heroes().GetHeroIdFromGUID(hero->heroGUID) : model::Relay().roleId_pvpe);
  Face::facade().SendNotice(ProcessID::Finish_PVE_Island);
}

TYPES(PVE_Island_Start, PVE_Island_Finish, PVE_IslandStartNet, PVE_IslandModel);

}  // namespace game
