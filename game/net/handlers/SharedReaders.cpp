#include "game/net/handlers/SharedReaders.h"

#include "game/audio/AudioController.h"
#include "game/core/GameSceneID.h"
#include "game/core/LevelScene.h"
#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/net/NetBehaviour.h"
#include "game/net/News.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/TellAtHome.h"

namespace game {
namespace {

std::vector<ItemInfo> Gains(const JsonObject& reply, const std::string& key) {
  std::vector<ItemInfo> gains;
  for (const ItemNet& gain : reply.Get<std::vector<ItemNet>>(key)) {
    const ItemInfo stack{static_cast<ItemType>(gain.itemType), gain.itemID, gain.count};
    if (GameData::Static().FindItem(stack.itemType, stack.itemID))
      gains.push_back(stack);
    else
      Log::Error("item not exist :[{}--{}]", gain.itemType, gain.itemID);
  }
  return gains;
}

// AnnounceGain tells of a gain at once in the motel. Anywhere else the gain is kept until the hero is home.
void AnnounceGain(const ItemInfo& gain, bool isFromDog) {
  if (LevelScene::id() == int(GameSceneID::Main_Motel)) return TellOfGain(gain, isFromDog);
  GainsMeanwhile& meanwhile = PerWorld<GainsMeanwhile>();
  std::vector<ItemInfo>& kept = isFromDog ? meanwhile.fromDog : meanwhile.gains;
  kept.push_back(gain);
  kept = Stock::Merged(kept);
}

void TakeItems(const JsonObject& reply, bool isFromDog) {
  if (auto stack = reply.Find<ItemNet>("item")) model::Depot().UpdateItemDic(*stack);
  for (const ItemNet& stack : reply.Get<std::vector<ItemNet>>("items")) model::Depot().UpdateItemDic(stack);
  for (const ItemInfo& gain : Gains(reply, "delta")) AnnounceGain(gain, isFromDog);
}

// TellOfTheLostBag tells at home that a hero has lost the bag: in a box, or in a line that goes by itself if the player
// has already read in this game how it was lost.
Routine TellOfTheLostBag(std::string news, int heroId, bool isOfAMatch, std::string wornOut) {
  constexpr TxT kMatchIsOver{20011}, kMatchEnded_f1{19154}, kWithoutTheBag_f1{21705};
  AWAIT(Until([] { return UIWindows::IsVisible(WindowID::RoleState); }));
  const Downfall told = std::exchange(PerWorld<Downfall>(), {});
  const auto* hero = GameData::Static().StaticFix<RoleFix>(heroId);
  const std::string withoutTheBag = TxTExtensions::txt_f(kWithoutTheBag_f1, hero ? hero->defaultName : "");
  if (!wornOut.empty()) wornOut = ' ' + wornOut;
  if (told.isRead) {
    Post(BuildMessageLog::ShowString, withoutTheBag + wornOut);
    co_return News::HaveShown(news);
  }
  std::string words = isOfAMatch && told.words.empty() ? TxTExtensions::txt(kMatchIsOver)
                      : isOfAMatch                     ? TxTExtensions::txt_f(kMatchEnded_f1, told.words)
                                                       : withoutTheBag;
  if (!isOfAMatch && !told.words.empty()) words += ' ' + told.words;
  TellAtHome(words + wornOut, news);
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
  TakeItems(reply, false);
}

void AnalysisDogsFinds(const JsonObject& reply) {
  TakeItems(reply, true);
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

// OnBroughtHome ends an outing. At home the player sees the list of what the outing has brought, and is told if the bag
// was lost.
NET_HANDLER(OnBroughtHome, Silent) {
  if (!News::IsNew(reply)) return;
  const auto news = reply.Get<std::string>("guid");
  const Haul haul{news, Gains(reply, "items"), reply.Get<std::vector<WeaponNet>>("wornOut")};
  if (!haul.items.empty()) GameData::Dynamic().netClient.hauls.push_back(haul);
  const std::string wornOut = haul.items.empty() ? items::WornOut(haul.wornOut) : "";  // the list names them, too
  if (reply.Get<bool>("isLost"))
    NetBehaviour::Instance()->Run(
        TellOfTheLostBag(news, reply.Get<int>("heroID"), reply.Get<bool>("isOfAMatch"), wornOut));
}

// OnUserBattleInfo says what a match has brought.
NET_HANDLER(OnUserBattleInfo, Untested) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
  AnalysisArms(reply);
  model::Heroes().Analysis_Hero(reply);
  model::Player().UpdateUserPVPBack(reply.As<UserInfo>());
}

}  // namespace game
