/*
 * Reads the parts that many replies have in common, such as resources, items, arms and emblems,
 * files them in the model and then posts to the windows that show them. Handlers pass the whole
 * reply, and each reader picks out its own keys. Gains also take a second path: they are told at
 * once in the motel, and elsewhere they collect in GainsMeanwhile until Arrivals runs their
 * notice. OnBroughtHome hands an outing's haul to the same Arrivals, with words that are made
 * late, so that they fit what the player has read by then.
 */
#include "game/net/handlers/SharedReaders.h"

#include "game/audio/AudioController.h"
#include "game/core/GameSceneID.h"
#include "game/core/LevelScene.h"
#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/ReceivedItems.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/net/News.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

// An item that the static tables do not have is logged and left out, so the callers can rely on
// finding each returned item there.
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

// The notices of what was gained meanwhile go by themselves, so there is nothing to read. They are not for a player who
// has signed in since.
void TellOfGainsMeanwhile() {
  // The store is emptied before anything is told, so a second run finds nothing and repeats no
  // notice. It is emptied even if the gains turn out to belong to another player, and these are
  // then dropped.
  const GainsMeanwhile meanwhile = std::exchange(PerWorld<GainsMeanwhile>(), {});
  if (meanwhile.player != model::Login().UserID) return;
  for (const ItemInfo& gain : meanwhile.gains) TellOfGain(gain);
  for (const ItemInfo& find : meanwhile.fromDog) TellOfGain(find, true);
}

// AnnounceGain tells of a gain at once in the motel. Anywhere else the gain is kept until the hero is home.
void AnnounceGain(const ItemInfo& gain, bool isFromDog) {
  if (LevelScene::id() == int(GameSceneID::Main_Motel)) return TellOfGain(gain, isFromDog);
  GainsMeanwhile& meanwhile = PerWorld<GainsMeanwhile>();
  // Gains kept for another player are thrown away as a whole, so one store does not mix two
  // players.
  if (meanwhile.player != model::Login().UserID) meanwhile = {.player = model::Login().UserID};
  std::vector<ItemInfo>& kept = isFromDog ? meanwhile.fromDog : meanwhile.gains;
  kept.push_back(gain);
  // Merging after each gain keeps the list short on a long outing and brings stacks of the same
  // item together in the notice.
  kept = Stock::Merged(kept);
  // The arrival carries no gains itself. Its callback reads the store when it runs, so gains added
  // after this call are told too.
  kit::Arrivals::HandIn({.id = "gains", .passing = TellOfGainsMeanwhile});
}

// "item" and "items" change the depot, while "delta" leads only to notices. A gain that is listed
// in "delta" alone would be announced but not stored.
void TakeItems(const JsonObject& reply, bool isFromDog) {
  if (auto stack = reply.Find<ItemNet>("item")) model::Depot().UpdateItemDic(*stack);
  for (const ItemNet& stack : reply.Get<std::vector<ItemNet>>("items")) model::Depot().UpdateItemDic(stack);
  for (const ItemInfo& gain : Gains(reply, "delta")) AnnounceGain(gain, isFromDog);
}

// WordsOfTheLostBag says at home that a hero has lost the bag, and what the hero fell to, unless the player has read
// that on the way.
std::string WordsOfTheLostBag(const OutingEnd& end, int heroId, bool isOfAMatch) {
  constexpr TxT kMatchIsOver{20011}, kMatchEnded_f1{19154}, kWithoutTheBag_f1{21705};
  // The cause is left empty if the player has read it or if none is known. For a match that has
  // not been read, this decides between the plain line and the one with the cause; otherwise the
  // bag's line stands, with the cause added if there is one.
  const std::string cause = end.isRead ? "" : end.downfall;
  if (isOfAMatch && !end.isRead)
    return cause.empty() ? TxTExtensions::txt(kMatchIsOver) : TxTExtensions::txt_f(kMatchEnded_f1, cause);
  const auto* hero = GameData::Static().StaticFix<RoleFix>(heroId);
  // A hero without a row gets an empty name, and the sentence is still made.
  const std::string withoutTheBag = TxTExtensions::txt_f(kWithoutTheBag_f1, hero ? hero->defaultName : "");
  return cause.empty() ? withoutTheBag : withoutTheBag + ' ' + cause;
}

// The space is put in only between two texts that both have content, so "a" and "b" give "a b",
// while "a" and an empty text give "a".
std::string Joined(const std::string& one, const std::string& other) {
  return one.empty() || other.empty() ? one + other : one + ' ' + other;
}

// The raw object goes along with the typed record, because UpdateArmData takes both. The windows
// are told once, after the last arm.
void ApplyArms(const std::vector<JsonObject>& arms) {
  for (const JsonObject& arm : arms) model::Arms().UpdateArmData(arm.As<WeaponNet>(), arm);
  Post(EquipArmUI::UpdateArmData);
  Post(ArmDepot::UpdateDataAndShow);
}

}  // namespace

void AnalysisResouce(const JsonObject& reply) {
  HOOK_AS("NetBehaviour.AnalysisResouce", &AnalysisResouce, reply);
  auto resource = reply.Object("resource");
  // Without a "resource" part the windows are not refreshed either.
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
  // A reply may have both keys, and then both are applied. An empty "weapons" list changes no arm
  // but still refreshes the two windows.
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

// The panel is told even if EndJob has found no job to end.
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
  // A report that is not new is dropped before anything is handed in, so a repeated message does
  // not show the same haul twice.
  if (!News::IsNew(reply)) return;
  const auto news = reply.Get<std::string>("guid");
  const bool isLost = reply.Get<bool>("isLost");
  const ReceivedItems haul{Gains(reply, "items"), items::WornOut(reply.Get<std::vector<WeaponNet>>("wornOut"))};
  const bool isOfAMatch = reply.Get<bool>("isOfAMatch");
  // The outing's end is looked up at each call and not stored, because the player may read about
  // it between this message and the moment when the words are shown.
  const auto end = [outing = isOfAMatch ? "" : reply.Get<std::string>("outing")] { return OutingEnd::Of(outing); };
  // Everything is captured by value, since the words are made after this handler has returned and
  // its reply is gone.
  const auto words = [isLost, isOfAMatch, end, hero = reply.Get<int>("heroID"), remark = haul.remark] {
    constexpr TxT kTheBagIsSafe{21704};
    const std::string safe = end().isBagSafe ? TxTExtensions::txt(kTheBagIsSafe) : "";
    // The bag's line comes first, then the remark about worn-out arms. A bag that was not lost is
    // mentioned only if the outing's end says that it is safe.
    return Joined(isLost ? WordsOfTheLostBag(end(), hero, isOfAMatch) : safe, remark);
  };
  // The news counts as shown when the arrival is read, not when it is handed in. Until then its
  // GUID is not marked here.
  kit::Arrival arrival{.rank = kit::Rank::Haul, .id = news, .read = [news] { News::HaveShown(news); }};
  if (haul.items.empty()) {
    // A line that goes by itself is enough if the player has already read in this game how the bag was lost.
    arrival.words = [end, words] { return end().isRead ? "" : words(); };
    // The check is made again when the line goes out, because isRead may have changed since the
    // arrival was handed in.
    arrival.passing = [end, words] {
      if (end().isRead) Post(BuildMessageLog::ShowString, words());
    };
  } else {
    // With items the list opens even if the player has read the end on the way. Only the words get
    // shorter then, as the items still have to be shown.
    arrival.window = WindowID::GetItem;
    arrival.isList = true;
    arrival.open = [items = haul.items, words] { Post(ReceivedList::Add, ReceivedItems{items, words()}); };
  }
  kit::Arrivals::HandIn(std::move(arrival));
}

// OnUserBattleInfo says what a match has brought.
NET_HANDLER(OnUserBattleInfo, Untested) {
  // The readers skip the parts that the reply lacks, so a match that brought only items needs no
  // case of its own. The hero and the user's data are read from the top level of the same reply.
  AnalysisResouce(reply);
  AnalysisItems(reply);
  AnalysisArms(reply);
  model::Heroes().Analysis_Hero(reply);
  model::Player().UpdateUserPVPBack(reply.As<UserInfo>());
}

}  // namespace game
