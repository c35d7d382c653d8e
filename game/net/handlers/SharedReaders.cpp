#include "game/net/handlers/SharedReaders.h"

#include "game/audio/AudioController.h"
#include "game/core/GameSceneID.h"
#include "game/core/LevelScene.h"
#include "game/data/GameData.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

struct HaulsHeard {
  std::vector<std::string> guids;
};

// At once to whoever is at home, but what an outing has brought comes as a list of its own.
void AnnounceGain(const ItemNet& gain, std::vector<ItemInfo> GainsOnTheWay::*untold) {
  const ItemInfo stack{static_cast<ItemType>(gain.itemType), gain.itemID, gain.count};
  if (!GameData::Static().FindItem(stack.itemType, stack.itemID))
    return Log::Error("item not exist :[{}--{}]", gain.itemType, gain.itemID);
  const bool isAtHome = LevelScene::id() == int(GameSceneID::Main_Motel);
  if (isAtHome && untold == &GainsOnTheWay::meanwhile) return TellOfGain(stack);
  std::vector<ItemInfo>& kept = PerWorld<GainsOnTheWay>().*untold;
  kept.push_back(stack);
  kept = Stock::Merged(kept);
}

void ApplyArms(const std::vector<JsonObject>& arms) {
  for (const JsonObject& arm : arms) model::Arms().UpdateArmData(arm.As<WeaponNet>(), arm);
  Post(EquipArmUI::UpdateArmData);
  Post(ArmDepot::UpdateDataAndShow);
}

}  // namespace

void AnalysisResouce(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.AnalysisResouce", &AnalysisResouce, reply);
  auto resource = reply.Object("resource");
  if (!resource) return;
  model::Player().UpdateAssestsData(*resource);
  Post(UIMainPanel::UpdateAccountRelate);
  Post(UIMainPanel::UpdateBuildAndHope);
  Post(UIHotelProfile::Show, true);
  Post(UIRoleInfoPanel_New::UpdateScore);
  Post(ReliefPanel::InitData);
}

void AnalysisItems(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.AnalysisItems", &AnalysisItems, reply);
  if (auto stack = reply.Find<ItemNet>("item")) model::Depot().UpdateItemDic(*stack);
  for (const ItemNet& stack : reply.Get<std::vector<ItemNet>>("items")) model::Depot().UpdateItemDic(stack);
  for (const ItemNet& gain : reply.Get<std::vector<ItemNet>>("delta")) AnnounceGain(gain, &GainsOnTheWay::meanwhile);
}

void AnalysisArms(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.AnalysisArms", &AnalysisArms, reply);
  if (reply.Has("weapons")) ApplyArms(reply.Objects("weapons"));
  if (auto arm = reply.Object("weapon")) ApplyArms({*arm});
}

void AnalysisEmblem(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.AnalysisEmblem", &AnalysisEmblem, reply);
  auto train = reply.Object("train");
  if (!train) return;
  const auto record = train->As<TrainItemNet>();
  model::Emblems().UpdateEmblemData(record, *train);
  model::Emblems().UpdateBadgeData(record, *train);
  Post(UIRoleInfoPanel_New::UpdateData);
}

void AnalysisHerosPVP(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.AnalysisHerosPVP", &AnalysisHerosPVP, reply);
  model::Heroes().Analysis_Hero(reply);
}

void ClearHeroAttribute(BuildingNet& building, int processID) {
  HOOK_AS("NetBehaviour.ClearHeroAttribute", &ClearHeroAttribute, building, processID);
  EndJob(building.buildingGUID, processID);
  Post(UIRoleStatePanel::Show);
}

void RingAtHome() {
  if (LevelScene::id() == int(GameSceneID::Main_Motel) && model::Player().loadIsDone)
    AudioController::Instance().SoundPlay("Sound/notice", 0.5f);
}

void SetUIHide() {
  HOOK_AS("NetBehaviour.SetUIHide", &SetUIHide);
  Post(UIMake::Hide);
  Post(UIRoleSelect::Hide);
  Post(UIBuildInfo::Hide);
  Post(UICommonShuoMing::Hide);
  Post(UIWorkMainPanel::Hide);
  Post(UIRoleStatePanel::Show);
}

// It is told again after a sign-in if the server cannot know whether it has been heard.
NET_HANDLER(OnBroughtHome, Silent) {
  std::vector<std::string>& heard = PerWorld<HaulsHeard>().guids;
  const auto guid = reply.Get<std::string>("guid");
  if (std::ranges::count(heard, guid)) return;
  heard.push_back(guid);
  for (const ItemNet& gain : reply.Get<std::vector<ItemNet>>("items")) AnnounceGain(gain, &GainsOnTheWay::haul);
}

// What a match has brought.
NET_HANDLER(OnUserBattleInfo, Untested) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
  AnalysisArms(reply);
  model::Heroes().Analysis_Hero(reply);
  model::Player().UpdateUserPVPBack(reply.As<UserInfo>());
}

}  // namespace game
