#include "game/base/goal/GoalChances.h"

#include "game/base/goal/GoalStep.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/work/PlanNeeds.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/Strengthening.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/CarRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Emblems.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {
namespace {

using Price = std::vector<ItemInfo>;
using Prices = std::vector<Price>;  // of all that the player can choose from; what is free has an empty one

Prices FreeIf(bool isAllowed) {
  return Prices(isAllowed ? 1 : 0);
}

int CountIn(const Price& items, const ItemInfo& kind) {
  int sum = 0;
  for (const ItemInfo& item : items)
    if (item.itemType == kind.itemType && item.itemID == kind.itemID) sum += item.itemCount;
  return sum;
}

// Leaves says whether the player can pay the price and still has `rest`. Nobody is advised to run into debt.
bool Leaves(const Price& rest, const Price& price, const Means& means) {
  return std::ranges::all_of(Stock::Merged(price), [&](const ItemInfo& part) {
    const int held = Stock::Unspent(part.itemType, part.itemID) + CountIn(means.gifts, part);
    return held - part.itemCount >= CountIn(rest, part);
  });
}

template <class Recipe, class Test>
Prices ProductsOf(const BuildingNet& workshop, Test isOpen) {
  Prices prices;
  for (const auto& [id, recipe] : StaticData::Current().AllStaticFix<Recipe>()) {
    Price price = Stock::Merged(recipe->Materials());
    if (price.empty() || !isOpen(*recipe)) continue;  // what has no materials cannot be made, only found
    ArmWeaponType arm{};
    if constexpr (std::is_same_v<Recipe, WeaponFactoryFixedData>) arm = ArmWeaponType(recipe->ArmType);
    const int saved = heroes::SavedBy(rules::CraftOf(workshop.Kind(), arm));
    price = rules::UsedUp(std::move(price), saved);
    const int water = rules::WaterFor(recipe->WorkPoint, StaticData::Current().AllStaticFix<ConfigFix>(), saved);
    price.push_back(Stock::Of(IdentityValueType::Water, water));
    prices.push_back(std::move(price));
  }
  return prices;
}

bool HasAnyHeroLeft(ActivityType activity) {
  return std::ranges::any_of(heroes::Recruited(),
                             [=](int hero) { return heroes::Record(hero).GetActivityCout(activity) > 0; });
}

// `pill` is the only medicine that counts; 0 for any.
Prices WorkAt(const BuildingNet& place, int pill) {
  const int level = place.BuildingLv();
  if (const rules::CareSession* session = rules::SessionAt(place.Kind()))
    return FreeIf(HasAnyHeroLeft(session->activity));
  switch (place.Kind()) {
    case BuildType::CraftsmanTable:
      return ProductsOf<Item_17CoFix>(place, [](const auto&) { return true; });
    case BuildType::Cook:
      return ProductsOf<Item_20CoFoFix>(place, [=](const auto& dish) { return dish.needLevel <= level; });
    case BuildType::BiochemicalTable:
      return ProductsOf<Item_22DIYPiFix>(place, [=](const auto& medicine) {
        const bool isMeant = pill == 0 || medicine.itemID == pill;
        return isMeant && medicine.CanBeMade == 1 && medicine.NeedBioLevel <= level;
      });
    case BuildType::WeaponFactory:
      return ProductsOf<WeaponFactoryFixedData>(place, [=](const auto& arm) { return arm.EquipLevel <= level; });
    default:
      return FreeIf(true);
  }
}

// UsesOf lists the items that can be put into the building, one of each.
template <class Item, class Test>
Prices UsesOf(const BuildingNet& place, Test suits) {
  Prices prices;
  for (const auto& [id, item] : StaticData::Current().AllStaticFix<Item>())
    if (suits(*item))
      prices.push_back(BuildingCheck::Instance().PriceOf(BuildFunc::Make, place, {{id, {item->itemType, id, 1}}}));
  return prices;
}

Prices FuelFor(const BuildingNet& pump) {
  const auto* level = StaticData::Current().StaticFix<BuildingLvSpecialFix>(pump.buildingLvID);
  const DispelNet* tank = model::Dispel().allDispel.Find(pump.buildingGUID);
  const int room = level && tank ? level->MaxFuel - tank->fuel : 0;
  return room > 0 ? Prices{{Stock::Of(IdentityValueType::Energy, room)}} : Prices();
}

Prices DiscsToPlay() {
  Prices prices;
  for (const auto& [id, disc] : StaticData::Current().AllStaticFix<DiscDataFix>())
    if (disc->DiscCast > 0) prices.push_back({Stock::Of(IdentityValueType::PB, disc->DiscCast)});
  return prices;
}

Prices PartsOfTheCar() {
  const CarNet car = model::Dungeon().carData.carnet.value_or(CarNet{});
  Prices prices;
  for (const int id : {car.tankLv, car.trunkLv, car.consumptionLv}) {
    const auto* part = StaticData::Current().StaticFix<CarAdaptFixedData>(id);
    if (part && rules::MayImprove(*part, model::Buildings().SignalTowerLevel()) == rules::Refusal::None)
      prices.push_back(Stock::Merged(rules::PriceOf(*part)));
  }
  return prices;
}

// `crop` is the type of what is to grow; 0 for any.
Prices VisitTo(const BuildingNet& place, int crop) {
  switch (place.Kind()) {
    case BuildType::VegetationPool:
      if (!place.progressDict.Empty()) return {};
      return UsesOf<Item_18SeFix>(place, [=](const auto& seed) { return crop == 0 || seed.FieldBonusType == crop; });
    case BuildType::WaterPump:
      return FuelFor(place);
    case BuildType::Gramophone:
      return DiscsToPlay();
    case BuildType::SignalTower:
      return UsesOf<Item_33TowerCore_FixedData>(place, [](const auto&) { return !model::Tower().HasCore(); });
    case BuildType::Car:
      return PartsOfTheCar();
    default:
      return FreeIf(true);
  }
}

Prices EmblemsToRaise() {
  Prices prices;
  for (const int hero : heroes::Recruited())
    for (const auto& [type, id] : model::Emblems().emblemDic.Get(hero)) {
      const EmblemFix* emblem = model::Heroes().GetHeroEmblem(hero, type);
      if (!emblem) continue;
      const float ability = heroes::Attribute(hero, HeroPROP(emblem->NeedAbilityType));
      if (rules::MayRaise(*emblem, heroes::Record(hero).bioLevel, ability) == rules::Refusal::None)
        prices.push_back({Stock::Of(IdentityValueType::Score, emblem->ScoreConsume)});
    }
  return prices;
}

Prices MealForTheDog() {
  const MarchMissionInfo& missions = model::Missions();
  if (!missions.dogAtHome || missions.isFed) return {};
  return {{Stock::Of(IdentityValueType::Food, ConfigExtensions::Value<int>(Config::DogFeedConsume))}};
}

Prices PricesAt(const BuildingNet& place, const Wanted& wanted) {
  BuildingCheck& check = BuildingCheck::Instance();
  const auto repairWith = [&](int kit) {
    return check.PriceOf(BuildFunc::Repair, place, {{kit, {ItemType::Other, kit, 1}}});
  };
  if (!place.IsFinished()) return {};
  switch (wanted.way) {
    case GoalWay::Visit:
      return VisitTo(place, wanted.product);
    case GoalWay::Work:
    case GoalWay::HandOut:
      return WorkAt(place, wanted.product);
    case GoalWay::Raise:
      return {check.PriceOf(BuildFunc::LevelUp, place)};
    case GoalWay::Repair:
      if (!check.IsNeedRepair(place)) return {};
      return {repairWith(rules::kRepairKit), repairWith(rules::kRepairCrate)};
    case GoalWay::Strengthen:
      return FreeIf(CanBeStrengthenedToday(place));
    case GoalWay::Hire:
      return FreeIf(HasAnyHeroLeft(ActivityType::Oem));
    case GoalWay::Crush:
      return UsesOf<Item_14RuFix>(place, [](const auto&) { return true; });
    default:
      return {};
  }
}

Prices PricesOf(const GoalStep& step, const Wanted& wanted) {
  if (const auto* type = StaticData::Current().StaticFix<BuildingFix>(step.toBuild))
    return {Stock::Merged(type->BuildMaterials())};
  if (wanted.way == GoalWay::RaiseEmblems) return EmblemsToRaise();
  if (wanted.way == GoalWay::FeedDog) return MealForTheDog();
  if (wanted.way == GoalWay::GoOut && IsSettingOut()) return FreeIf(true);
  return step.building ? PricesAt(*step.building, wanted) : FreeIf(step.button || step.spot);
}

// IsForbidden is true for what the rules forbid to a player who could pay for it.
bool IsForbidden(const GoalStep& step, const Wanted& wanted) {
  if (wanted.way == GoalWay::HandOut) {
    const auto* pill = StaticData::Current().StaticFix<Item_22DIYPiFix>(wanted.product);
    return !pill || !heroes::CanAnybodyTake(*pill);
  }
  if (wanted.way != GoalWay::Raise || !step.building) return false;
  BuildingCheck& check = BuildingCheck::Instance();
  return check.IsLevelCheck(*step.building) != 0 || !check.IsBuildPoint(*step.building);
}

// EasiestOf returns the price of which the least is missing.
Price EasiestOf(const Prices& prices) {
  const auto missing = [](const Price& price) {
    int sum = 0;
    for (const ItemInfo& part : Stock::Missing(price)) sum += part.itemCount;
    return sum;
  };
  const auto easiest = std::ranges::min_element(prices, {}, missing);
  return easiest == prices.end() ? Price() : *easiest;
}

}  // namespace

// If one of the choices that the player can pay for takes of what is kept, the player may choose that one.
bool CanGetOnWith(const Wanted& wanted, const Means& means) {
  const GoalStep step = NextStepOf(wanted);
  if (IsForbidden(step, wanted)) return false;
  Prices prices = PricesOf(step, wanted);
  std::erase_if(prices, [&](const Price& price) { return !Leaves({}, price, means); });
  return !prices.empty() &&
         std::ranges::all_of(prices, [&](const Price& price) { return Leaves(means.kept, price, means); });
}

std::string WhatIsLackingAt(const BuildingNet& place, const Wanted& wanted) {
  constexpr TxT kOrTheLike_f1{23031};
  const Prices prices = PricesAt(place, wanted);
  const Price missing = Stock::Missing(EasiestOf(prices));
  const std::string list = items::ListOf(missing);
  const bool othersDo = std::ranges::any_of(prices, [&](const Price& other) {
    return std::ranges::any_of(missing, [&](const ItemInfo& part) { return CountIn(other, part) == 0; });
  });
  return othersDo ? TxTExtensions::txt_f(kOrTheLike_f1, list) : list;
}

std::vector<ItemInfo> PriceOfNextStep(const Wanted& wanted) {
  const GoalStep step = NextStepOf(wanted);
  if (step.building && BuildingCheck::Instance().IsIdleCheck(*step.building) != 0) return {};
  return WithMaterialsForParts(EasiestOf(PricesOf(step, wanted)));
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
