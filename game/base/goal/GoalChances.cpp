#include "game/base/goal/GoalChances.h"

#include "game/base/goal/GoalStep.h"
#include "game/base/heroes/sheet/UsePill_View.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/Strengthening.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Emblems.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Recipes.h"

namespace game {
namespace {

using Items = std::span<const ItemInfo>;

bool CanPay(Items price, Items gifts) {
  const auto isGiven = [gifts](const ItemInfo& missing) {
    int given = 0;
    for (const ItemInfo& gift : gifts)
      if (gift.itemType == missing.itemType && gift.itemID == missing.itemID) given += gift.itemCount;
    return given >= missing.itemCount;
  };
  return std::ranges::all_of(Stock::Missing(price), isGiven);
}

// What has no materials cannot be made, only found.
template <class Recipe, class Test>
bool CanMakeAny(Items gifts, Test isOpen) {
  for (const auto& [id, recipe] : StaticData::Current().AllStaticFix<Recipe>()) {
    const auto materials = recipe->Materials();
    if (isOpen(*recipe) && !Stock::Merged(materials).empty() && CanPay(materials, gifts)) return true;
  }
  return false;
}

// CanMakeAt asks for the medicine `pill` or, if it is 0, for anything.
bool CanMakeAt(const BuildingNet& workshop, int pill, Items gifts) {
  const int level = workshop.BuildingLv();
  switch (workshop.Kind()) {
    case BuildType::CraftsmanTable:
      return CanMakeAny<Item_17CoFix>(gifts, [](const auto&) { return true; });
    case BuildType::Cook:
      return CanMakeAny<Item_20CoFoFix>(gifts, [=](const auto& dish) { return dish.needLevel <= level; });
    case BuildType::BiochemicalTable:
      return CanMakeAny<Item_22DIYPiFix>(gifts, [=](const auto& medicine) {
        const bool isMeant = pill == 0 || medicine.itemID == pill;
        return isMeant && medicine.CanBeMade == 1 && medicine.NeedBioLevel <= level;
      });
    case BuildType::WeaponFactory:
      return CanMakeAny<WeaponFactoryFixedData>(gifts, [=](const auto& arm) { return arm.EquipLevel <= level; });
    default:
      return true;
  }
}

bool HasAnyHeroLeft(ActivityType activity) {
  return std::ranges::any_of(heroes::Recruited(),
                             [=](int hero) { return heroes::Record(hero).GetActivityCout(activity) > 0; });
}

bool CanWorkAt(const BuildingNet& place, Items gifts) {
  const rules::CareSession* session = rules::SessionAt(place.Kind());
  return session ? HasAnyHeroLeft(session->activity) : CanMakeAt(place, 0, gifts);
}

bool CanRaise(const BuildingNet& building, Items gifts) {
  BuildingCheck& check = BuildingCheck::Instance();
  return check.IsLevelCheck(building) == 0 && check.IsBuildPoint(building) &&
         CanPay(check.PriceOf(BuildFunc::LevelUp, building), gifts);
}

bool CanRepair(const BuildingNet& building) {
  const auto sets = BuildingCheck::Instance().GetRepairNum(building);
  return sets && sets->Get(BuildingCheck::kSetsAffordable) > 0;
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

bool CanImproveCar() {
  const CarNet car = model::Dungeon().carData.carnet.value_or(CarNet{});
  return std::ranges::any_of(std::array{car.tankLv, car.trunkLv, car.consumptionLv}, [](int id) {
    const auto* part = StaticData::Current().StaticFix<CarAdaptFixedData>(id);
    return part && rules::MayImprove(*part, model::Buildings().SignalTowerLevel()) == rules::Refusal::None &&
           Stock::CanPay(rules::PriceOf(*part));
  });
}

bool HasAny(ItemType type) {
  return std::ranges::any_of(model::Depot().depotItemDic.Get(type).Values(), [](int count) { return count > 0; });
}

bool CanSeeTo(const BuildingNet& place) {
  switch (place.Kind()) {
    case BuildType::VegetationPool:
      return HasAny(ItemType::Seed) || !place.progressDict.Empty();
    case BuildType::SignalTower:
      return HasAny(ItemType::TowerCore);
    case BuildType::Car:
      return CanImproveCar();
    case BuildType::Cook:
      return CanMakeAt(place, 0, {});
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
bool CanTake(const GoalStep& step, GoalWay way, int pill, Items gifts) {
  if (const auto* type = StaticData::Current().StaticFix<BuildingFix>(step.toBuild))
    return CanPay(type->BuildMaterials(), gifts);
  if (way == GoalWay::RaiseEmblems) return CanRaiseAnyEmblem();
  if (way == GoalWay::FeedDog) return CanFeedTheDog();
  if (way == GoalWay::HandOut) {
    const auto* row = StaticData::Current().StaticFix<Item_22DIYPiFix>(pill);
    if (!row || !CanAnybodyTake(*row)) return false;
  }
  if (!step.building) return step.button || step.spot;
  const BuildingNet& place = *step.building;
  if (!place.IsFinished()) return false;
  switch (way) {
    case GoalWay::Visit:
      return CanSeeTo(place);
    case GoalWay::Work:
      return CanWorkAt(place, gifts);
    case GoalWay::HandOut:
      return CanMakeAt(place, pill, gifts);
    case GoalWay::Raise:
      return CanRaise(place, gifts);
    case GoalWay::Repair:
      return CanRepair(place);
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

}  // namespace

bool CanGetOnWith(const AchievementFixData& goal, std::span<const ItemInfo> gifts) {
  return CanTake(NextStepOf(&goal), goal.way, goal.countsID, gifts);
}

bool CanGetOnWith(const Wanted& wish) {
  return CanTake(NextStepOf(wish), wish.way, 0, {});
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
