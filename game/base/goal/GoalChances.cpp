#include "game/base/goal/GoalChances.h"

#include "game/base/goal/GoalStep.h"
#include "game/base/heroes/sheet/UsePill_View.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/work/PlanNeeds.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/Strengthening.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/CarRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Emblems.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Recipes.h"

namespace game {
namespace {

using Items = std::span<const ItemInfo>;
using Prices = std::vector<std::vector<ItemInfo>>;

int CountIn(Items items, const ItemInfo& kind) {
  int sum = 0;
  for (const ItemInfo& item : items)
    if (item.itemType == kind.itemType && item.itemID == kind.itemID) sum += item.itemCount;
  return sum;
}

int LeftAfter(const ItemInfo& payment, Items gifts) {
  return Stock::Spendable(payment.itemType, payment.itemID) + CountIn(gifts, payment) - payment.itemCount;
}

bool CanPay(Items price, Items gifts) {
  return std::ranges::all_of(Stock::Merged(price), [=](const ItemInfo& part) { return LeftAfter(part, gifts) >= 0; });
}

bool SparesWhatIsKept(Items price, const Means& means) {
  return std::ranges::all_of(Stock::Merged(price), [&](const ItemInfo& part) {
    const int kept = CountIn(means.kept, part);
    return kept == 0 || LeftAfter(part, means.gifts) >= kept;
  });
}

bool CanPay(Items price, const Means& means) {
  return CanPay(price, means.gifts) && SparesWhatIsKept(price, means);
}

// CanPayAny is false if one of the prices that the player can pay takes of what is kept, because the player may choose
// that one.
bool CanPayAny(Prices prices, const Means& means) {
  std::erase_if(prices, [&](const auto& price) { return !CanPay(price, means.gifts); });
  return !prices.empty() &&
         std::ranges::all_of(prices, [&](const auto& price) { return SparesWhatIsKept(price, means); });
}

// What has no materials cannot be made, only found.
template <class Recipe, class Test>
Prices PricesOf(Test isOpen) {
  Prices prices;
  for (const auto& [id, recipe] : StaticData::Current().AllStaticFix<Recipe>()) {
    const auto materials = Stock::Merged(recipe->Materials());
    if (isOpen(*recipe) && !materials.empty()) prices.push_back(materials);
  }
  return prices;
}

// PricesAt lists the materials of the medicine `pill` or, if it is 0, of each product. There is no list for a building
// that makes nothing of materials.
std::optional<Prices> PricesAt(const BuildingNet& workshop, int pill) {
  const int level = workshop.BuildingLv();
  switch (workshop.Kind()) {
    case BuildType::CraftsmanTable:
      return PricesOf<Item_17CoFix>([](const auto&) { return true; });
    case BuildType::Cook:
      return PricesOf<Item_20CoFoFix>([=](const auto& dish) { return dish.needLevel <= level; });
    case BuildType::BiochemicalTable:
      return PricesOf<Item_22DIYPiFix>([=](const auto& medicine) {
        const bool isMeant = pill == 0 || medicine.itemID == pill;
        return isMeant && medicine.CanBeMade == 1 && medicine.NeedBioLevel <= level;
      });
    case BuildType::WeaponFactory:
      return PricesOf<WeaponFactoryFixedData>([=](const auto& arm) { return arm.EquipLevel <= level; });
    default:
      return std::nullopt;
  }
}

bool CanMakeAt(const BuildingNet& workshop, int pill, const Means& means) {
  const auto prices = PricesAt(workshop, pill);
  return !prices || CanPayAny(*prices, means);
}

// EasiestOf returns the price of which the least is missing.
std::vector<ItemInfo> EasiestOf(const Prices& prices) {
  const auto missing = [](const auto& price) {
    int sum = 0;
    for (const ItemInfo& part : Stock::Missing(price)) sum += part.itemCount;
    return sum;
  };
  const auto easiest = std::ranges::min_element(prices, {}, missing);
  return easiest == prices.end() ? std::vector<ItemInfo>() : *easiest;
}

bool HasAnyHeroLeft(ActivityType activity) {
  return std::ranges::any_of(heroes::Recruited(),
                             [=](int hero) { return heroes::Record(hero).GetActivityCout(activity) > 0; });
}

bool CanWorkAt(const BuildingNet& place, const Means& means) {
  const rules::CareSession* session = rules::SessionAt(place.Kind());
  return session ? HasAnyHeroLeft(session->activity) : CanMakeAt(place, 0, means);
}

bool CanRaise(const BuildingNet& building, const Means& means) {
  BuildingCheck& check = BuildingCheck::Instance();
  return check.IsLevelCheck(building) == 0 && check.IsBuildPoint(building) &&
         CanPay(check.PriceOf(BuildFunc::LevelUp, building), means);
}

bool CanRepair(const BuildingNet& building, const Means& means) {
  const BuildingLvFix* level = building.Level();
  return level && BuildingCheck::Instance().IsNeedRepair(building) && CanPay(rules::RepairSets(*level, 1), means);
}

bool CanRaiseAnyEmblem() {
  const int score = Stock::Spendable(IdentityValueType::Score);
  for (const int hero : heroes::Recruited())
    for (const auto& [type, id] : model::Emblems().emblemDic.Get(hero)) {
      const EmblemFix* emblem = model::Heroes().GetHeroEmblem(hero, type);
      if (!emblem || emblem->ScoreConsume > score) continue;
      const float ability = heroes::Attribute(hero, HeroPROP(emblem->NeedAbilityType));
      if (rules::MayRaise(*emblem, heroes::Record(hero).bioLevel, ability) == rules::Refusal::None) return true;
    }
  return false;
}

bool CanImproveCar(const Means& means) {
  const CarNet car = model::Dungeon().carData.carnet.value_or(CarNet{});
  Prices prices;
  for (const int id : {car.tankLv, car.trunkLv, car.consumptionLv}) {
    const auto* part = StaticData::Current().StaticFix<CarAdaptFixedData>(id);
    if (part && rules::MayImprove(*part, model::Buildings().SignalTowerLevel()) == rules::Refusal::None)
      prices.push_back(Stock::Merged(rules::PriceOf(*part)));
  }
  return CanPayAny(prices, means);
}

bool HasAny(ItemType type) {
  return std::ranges::any_of(model::Depot().depotItemDic.Get(type).Values(), [](int count) { return count > 0; });
}

// `crop` is the type of what grows from the seed; 0 for any.
bool HasSeedFor(int crop) {
  for (const auto& [id, count] : model::Depot().depotItemDic.Get(ItemType::Seed)) {
    const auto* seed = StaticData::Current().StaticFix<Item_18SeFix>(id);
    if (count > 0 && seed && (crop == 0 || seed->FieldBonusType == crop)) return true;
  }
  return false;
}

bool CanFillTank(const BuildingNet& pump) {
  const auto* level = StaticData::Current().StaticFix<BuildingLvSpecialFix>(pump.buildingLvID);
  const DispelNet* tank = model::Dispel().allDispel.Find(pump.buildingGUID);
  const int room = level && tank ? level->MaxFuel - tank->fuel : 0;
  return room > 0 && Stock::Spendable(IdentityValueType::Energy) >= room;
}

bool CanPlayAnyDisc() {
  const int money = Stock::Unspent(IdentityValueType::PB);
  return std::ranges::any_of(StaticData::Current().AllStaticFix<DiscDataFix>().Values(),
                             [=](const auto& disc) { return disc->DiscCast > 0 && disc->DiscCast <= money; });
}

bool IsAnybodyFreeFor(const rules::CareSession& session) {
  return std::ranges::any_of(model::Heroes().GetFreeHeros(),
                             [&](int hero) { return heroes::Record(hero).GetActivityCout(session.activity) > 0; });
}

bool CanSeeTo(const BuildingNet& place, const Means& means) {
  switch (place.Kind()) {
    case BuildType::VegetationPool:
      return HasAny(ItemType::Seed) || !place.progressDict.Empty();
    case BuildType::SignalTower:
      return HasAny(ItemType::TowerCore);
    case BuildType::Car:
      return CanImproveCar(means);
    case BuildType::Cook:
      return CanMakeAt(place, 0, means);
    default:
      return true;
  }
}

bool CanFeedTheDog() {
  const MarchMissionInfo& missions = model::Missions();
  return missions.dogAtHome && !missions.isFed &&
         Stock::Spendable(IdentityValueType::Food) >= ConfigExtensions::Value<int>(Config::DogFeedConsume);
}

// `pill` is the medicine to hand out.
bool CanTake(const GoalStep& step, GoalWay way, int pill, const Means& means) {
  if (const auto* type = StaticData::Current().StaticFix<BuildingFix>(step.toBuild))
    return CanPay(type->BuildMaterials(), means);
  if (way == GoalWay::RaiseEmblems) return CanRaiseAnyEmblem();
  if (way == GoalWay::FeedDog) return CanFeedTheDog();
  if (way == GoalWay::GoOut && IsSettingOut()) return true;
  if (way == GoalWay::HandOut) {
    const auto* row = StaticData::Current().StaticFix<Item_22DIYPiFix>(pill);
    if (!row || !CanAnybodyTake(*row)) return false;
  }
  if (!step.building) return step.button || step.spot;
  const BuildingNet& place = *step.building;
  if (!place.IsFinished()) return false;
  switch (way) {
    case GoalWay::Visit:
      return CanSeeTo(place, means);
    case GoalWay::Work:
      return CanWorkAt(place, means);
    case GoalWay::HandOut:
      return CanMakeAt(place, pill, means);
    case GoalWay::Raise:
      return CanRaise(place, means);
    case GoalWay::Repair:
      return CanRepair(place, means);
    case GoalWay::Strengthen:
      return CanBeStrengthenedToday(place);
    case GoalWay::Hire:
      return HasAnyHeroLeft(ActivityType::Oem);
    case GoalWay::Crush:
      return HasAny(ItemType::Material_Rubbish);
    default:
      return false;
  }
}

std::vector<ItemInfo> PriceOf(const AchievementFixData& goal) {
  const GoalStep step = NextStepOf(&goal);
  if (const auto* type = StaticData::Current().StaticFix<BuildingFix>(step.toBuild))
    return Stock::Merged(type->BuildMaterials());
  BuildingCheck& check = BuildingCheck::Instance();
  const BuildingLvFix* level = step.building ? step.building->Level() : nullptr;
  if (!level || !step.building->IsFinished() || check.IsIdleCheck(*step.building) != 0) return {};
  switch (goal.way) {
    case GoalWay::Raise:
      return Stock::Merged(check.PriceOf(BuildFunc::LevelUp, *step.building));
    case GoalWay::Repair:
      return Stock::Merged(rules::RepairSets(*level, rules::SetsToMend(*level, step.building->curHp)));
    case GoalWay::Work:
    case GoalWay::HandOut:
      return EasiestAt(*step.building, goal.way == GoalWay::HandOut ? goal.countsID : 0);
    default:
      return {};
  }
}

}  // namespace

std::vector<ItemInfo> EasiestAt(const BuildingNet& workshop, int pill) {
  return EasiestOf(PricesAt(workshop, pill).value_or(Prices()));
}

bool CanGetOnWith(const AchievementFixData& goal, const Means& means) {
  return CanTake(NextStepOf(&goal), goal.way, goal.countsID, means);
}

bool CanGetOnWith(const Wanted& wish) {
  return CanTake(NextStepOf(wish), wish.way, 0, {});
}

bool CanBeginAt(const BuildingNet& place, const AchievementFixData& goal) {
  BuildingCheck& check = BuildingCheck::Instance();
  const bool isUpkeep = goal.way == GoalWay::Raise || goal.way == GoalWay::Repair;
  if (isUpkeep ? check.IsIdleCheck(place) : check.IsResumeCheck(place)) return false;
  if (const auto* session = goal.way == GoalWay::Work ? rules::SessionAt(place.Kind()) : nullptr)
    return place.progressDict.Empty() && IsAnybodyFreeFor(*session);  // who has paused a session keeps the place
  if (goal.way != GoalWay::Visit) return true;
  switch (place.Kind()) {
    case BuildType::VegetationPool:
      return place.progressDict.Empty() && HasSeedFor(goal.countsType);
    case BuildType::WaterPump:
      return CanFillTank(place);
    case BuildType::Gramophone:
      return CanPlayAnyDisc();
    case BuildType::SignalTower:
      return !model::Tower().HasCore();
    case BuildType::Car:
      return !model::Heroes().GetFreeHeros().empty();
    default:
      return true;
  }
}

std::vector<ItemInfo> PriceOfNextStep(const AchievementFixData& goal) {
  return WithMaterialsForParts(PriceOf(goal));
}

std::vector<ItemInfo> RewardOf(const AchievementFixData& goal) {
  StaticData& tables = StaticData::Current();
  const auto* mail = tables.StaticFix<MailFix>(goal.mailId);
  const auto* reward = mail ? tables.StaticFix<BounsDataFix>(mail->bonusId) : nullptr;
  std::vector<ItemInfo> items;
  if (reward)
    for (const BounsDataFix_Item& slot : reward->Slots()) items.push_back({slot.itemType, slot.itemID, slot.itemCount});
  return items;
}

}  // namespace game
