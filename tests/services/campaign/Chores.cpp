#include "tests/services/campaign/Chores.h"

#include <fmt/format.h>

#include "engine/core/Random.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/NightRules.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/rows/Defence.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/ArmRequests.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/FieldRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "game/net/requests/ItemRequests.h"
#include "game/net/requests/OutingRequests.h"
#include "services/motel/DayClock.h"
#include "services/motel/Gear.h"
#include "services/motel/Heroes.h"
#include "services/motel/Hunger.h"
#include "services/motel/handlers/NightReckoning.h"
#include "services/production/Armoury.h"
#include "services/production/Producing.h"
#include "tests/services/campaign/Building.h"
#include "tests/services/campaign/Fight.h"
#include "tests/services/campaign/Journeys.h"
#include "tests/services/campaign/Supplies.h"

namespace services {
namespace {

using engine::Random;

constexpr int kFirstDish = 1007;  // the id of the goal
constexpr int kDaysOfFood = 2, kEnoughOfACrop = 20, kLowDoor = 40, kLowWater = 60, kFuelForThePump = 20,
              kPbForTheDoor = 60, kEnoughKits = 30, kPlentyOfAMaterial = 150;

int FuelForTheNight(Household& home) {
  return TurretOf(home).totalConsume;
}

// NoteWhatIsHeldBack counts goals that were reached minutes ago, but are still behind the goal in hand.
void NoteWhatIsHeldBack(Household& home) {
  constexpr int kHardlyNoticed = 3;
  int finished = 0;
  for (const int goal : home.goals) {
    const auto reached = home.goalsReachedAt.find(goal);
    if (reached == home.goalsReachedAt.end()) continue;
    const int minutes = home.Minute() - reached->second;
    finished += minutes > kHardlyNoticed;
    home.Page().goalsWaitFor = std::max(home.Page().goalsWaitFor, minutes);
  }
  if (finished <= home.Page().goalsHeldBack) return;
  home.Page().goalsHeldBack = finished;
  home.Page().goalInFront = home.GoalInHand()->desc;
}

void OpenMailAndGoals(Household& home) {
  home.For("goals");
  for (auto pushes = home.TakePushes(); !pushes.empty(); pushes = home.TakePushes()) {
    for (const auto& [name, body] : pushes) {
      if (name == "OnUpdateEmails")
        for (const json::value& mail : body.at("emails").as_array())
          home.Ask(game::EmailReadRequest{.emailID = FromJson<int>(mail.at("emailID"))});
      if (name == "OnUpdateAchievement")
        for (const json::value& goal : body.at("achievements").as_array()) {
          const int id = FromJson<int>(goal.at("achievementID"));
          if (FromJson<int>(goal.at("achieved"))) home.goalsReachedAt.try_emplace(id, home.Minute());
          if (FromJson<int>(goal.at("received"))) std::erase(home.goals, id);
        }
    }
    // A notice sends the player to the list of goals for nights and guests, which come last in the strip.
    std::erase_if(home.goals, [&](int goal) {
      return home.design.Get<game::AchievementFixData>(goal).way == game::GoalWay::Wait &&
             home.goalsReachedAt.contains(goal) &&
             home.Ask(game::AchievementConfirmRequest{.achievementID = goal}) == Code::Ok;
    });
    // The next goal is shown when this one's reward has been taken.
    while (!home.goals.empty() && home.goalsReachedAt.contains(home.goals.front()) &&
           home.Ask(game::AchievementConfirmRequest{.achievementID = home.goals.front()}) == Code::Ok)
      home.goals.erase(home.goals.begin());
  }
  NoteWhatIsHeldBack(home);
}

// GoalAsksFor is for chores that the player does only when a goal asks for them.
bool GoalAsksFor(Household& home, std::string_view deed) {
  return home.GoalInHand() && home.GoalInHand()->counts == deed;
}

void ClearHeaps(Household& home) {
  home.For("clearing up");
  for (const Building& heap : std::vector(home.Motel().account.buildings)) {
    const bool isHeap = heap.buildingID >= int(BuildType::Rubbish1) && !heap.Is(BuildType::TeachWaterPump);
    if (isHeap) home.Ask("logic.buildHandler.tear", {{"buildingGUID", heap.buildingGUID}});
  }
}

void Crush(Household& home) {
  const auto crusher = home.Find(BuildType::CrushMachine);
  if (!crusher) return;
  home.For("the crusher");
  for (const auto& [id, rubbish] : home.design.All<game::Item_14RuFix>()) {
    const int count = std::min(home.Count({ItemType::Material_Rubbish, id}), (home.Count(Water(0)) - 20) / 2);
    if (count > 0)
      home.Ask(game::DeCompose{.buildingGUID = crusher->buildingGUID,
                               .items = {{int(ItemType::Material_Rubbish), id, count}}});
  }
}

// Mend adds `missing` hit points, with crates and kits from the shelf and then from the shop.
void Mend(Household& home, const Building& building, int missing) {
  const game::BuildingLvFix& level = home.Motel().LevelOf(building);
  std::vector<Stack> tools;
  for (const int tool : {game::rules::kRepairCrate, game::rules::kRepairKit}) {
    const int each = game::rules::HitPointsFrom(tool, 1, level, home.design.All<game::ConfigFix>());
    const int wanted = missing / std::max(1, each);
    const ItemInfo lacking{ItemType::Other, tool, wanted - home.Count({ItemType::Other, tool})};
    if (lacking.itemCount > 0) Buy(home, lacking, 0);
    const int used = std::min(wanted, home.Count(lacking));
    if (used > 0) tools.push_back({int(ItemType::Other), tool, used});
    missing -= used * each;
  }
  const game::AppointedPersonRequest repair{.buildingGUID = building.buildingGUID, .items = tools};
  if (!tools.empty()) home.Ask("logic.buildHandler.repaire", WriteNested(repair).as_object());
}

// MendAll first gets broken buildings to work again, then mends the door, and then all others.
void MendAll(Household& home) {
  home.For("repairs");
  std::vector<Building> buildings = home.Motel().account.buildings;
  std::erase_if(buildings, [](const Building& any) { return !any.Finished(); });
  for (const Building& building : buildings)
    if (building.status == BuildState::Broken)
      Mend(home, building, home.Motel().LevelOf(building).LeastWorkHP - building.curHp + kHitPointsOfAKit - 1);

  std::ranges::stable_sort(buildings, std::greater(),
                           [](const Building& any) { return any.Is(BuildType::DefenseDoor); });
  for (const Building& building : buildings) {
    const Building& now = *home.Motel().FindBuilding(building.buildingGUID);
    const int missing = home.Motel().LevelOf(now).HP - now.curHp;
    const bool isAskedFor = missing > 0 && GoalAsksFor(home, "Repaired");
    if (missing >= kHitPointsOfAKit || isAskedFor) Mend(home, Building(now), std::max(missing, kHitPointsOfAKit));
  }
}

int DoorPercent(Household& home) {
  const Building door = *home.Find(BuildType::DefenseDoor);
  return door.curHp * 100 / home.Motel().LevelOf(door).HP;
}

// TradeForKits trades materials for repair kits: those that the player has in plenty, or nearly all if the door needs
// kits. It trades no more than for kEnoughKits.
void TradeForKits(Household& home) {
  const bool inNeed = DoorPercent(home) < kLowDoor;
  if (!inNeed && home.Count({ItemType::Other, game::rules::kRepairKit}) >= kEnoughKits) return;
  const int plenty = inNeed ? 10 : kPlentyOfAMaterial;
  home.For("the repair shop");
  auto chips = home.design.All<game::Item_15ChFix>().Values();  // the largest stock first
  std::ranges::stable_sort(chips, std::greater(), [&](const auto& chip) {
    return home.Count({chip->itemType, chip->itemID});
  });
  for (const auto& chip : chips) {
    const int id = chip->itemID;
    const int surplus = home.Count({chip->itemType, id}) - plenty;
    const int lacking = kEnoughKits - home.Count({ItemType::Other, game::rules::kRepairKit});
    const int traded = std::min(surplus, lacking * home.design.Value<int>(Config::RepairToolCostMaterialCount));
    if (chip->patchType == 1 && traded > 0)
      home.Ask(game::RepairToolShopRequest{.items = {{int(chip->itemType), id, traded}}});
  }
}

// ImproveTheCar waits until there is little petrol, because the car cannot drive during the work.
void ImproveTheCar(Household& home) {
  constexpr int kEnoughForADrive = 12;
  const auto car = home.Find(BuildType::Car);
  if (!car || (home.Count(Petrol(0)) >= kEnoughForADrive && !GoalAsksFor(home, "CarImproved"))) return;
  home.For("the car");
  for (int part = 1; part <= 3; ++part)
    if (home.Ask(game::CarUpdateRequest{.carGUID = car->buildingGUID, .attribute = part}) == Code::Ok)
      home.Note("improved the car");
}

// ArmTheDoor raises the turret as far as the door's level allows.
void ArmTheDoor(Household& home) {
  home.For("the turret");
  const Building door = *home.Find(BuildType::DefenseDoor);
  const int armed = game::rules::WeaponRowOf(door.buildingLvID, door.skillLvID);
  const auto* next = home.design.Find<game::DefenseGateFix>(armed + 1);
  if (!next || home.Motel().LevelOf(door).BuildingLv < next->NeedBuildingLevel) return;
  const ItemInfo price[] = {{ItemType(next->Item1Type), next->Item1ID, next->Item1Count},
                            {ItemType(next->Item2Type), next->Item2ID, next->Item2Count}};
  for (const Hero& hero : std::vector(home.Motel().account.heroes)) {
    if (!home.IsFree(hero) || !Procure(home, price, 20)) continue;
    if (home.Ask(game::DefenseDoorRequest{.buildingGUID = door.buildingGUID, .heroIdList = {hero.heroGUID}}) ==
        Code::Ok)
      home.Note(fmt::format("armed the door to {}", next->Level));
    return;
  }
}

// Pump fills one tank, which lasts for more than a day. Without enough fuel, the player buys water.
void Pump(Household& home) {
  home.For("the pump");
  const bool isAsked = GoalAsksFor(home, happened::kRefuelled);
  if (home.Count(Water(0)) >= kLowWater && !isAsked) return;
  const int kept = isAsked ? 0 : FuelForTheNight(home);
  for (const Building& pump : std::vector(home.Motel().account.buildings)) {
    if (pump.Is(BuildType::WaterPump) && home.Count(Fuel(0)) >= kept + kFuelForThePump &&
        home.Ask(game::AddFuel{.buildingGUID = pump.buildingGUID}) == Code::Ok)
      return;
  }
  if (home.Count(Water(0)) < kLowWater) Buy(home, Water(kLowWater), kPbForTheDoor);
}

// Sow plants herbs, once there is enough to eat. If there are no seeds, the player buys potatoes.
void Sow(Household& home) {
  home.For("the farm");
  const bool isAsked = GoalAsksFor(home, happened::kHarvested);
  for (const Building& plot : std::vector(home.Motel().account.buildings)) {
    if (!plot.Is(BuildType::VegetationPool) || plot.status != BuildState::Normal) continue;
    int best = 0;
    for (const auto& [id, seed] : home.design.All<game::Item_18SeFix>()) {
      const ItemInfo crop{ItemType(seed->FieldBonusType), seed->FieldBonusID};
      const bool isEnough = isAsked ? crop.itemType != ItemType::OriginalMatOfFood : home.Count(crop) >= kEnoughOfACrop;
      if (!isEnough && home.Count({ItemType::Seed, id}) > (best ? home.Count({ItemType::Seed, best}) : 0)) best = id;
    }
    if (best == 0 && (isAsked || home.Count({ItemType::OriginalMatOfFood, 1001}) < kEnoughOfACrop) &&
        Buy(home, {ItemType::Seed, 1001, 1}, 0) > 0)
      best = 1001;
    if (best && home.Ask(game::PlantAddSeedsRequest{.buildingGUID = plot.buildingGUID, .seeds = {best}}) == Code::Ok)
      home.Ask(game::PlantSeedStartRequest{.buildingGUID = plot.buildingGUID});
  }
}

void FitACore(Household& home) {
  home.For("cores");
  const bool isAsked = GoalAsksFor(home, happened::kCoreFitted);
  if (isAsked) Buy(home, {ItemType::TowerCore, 1001, 1}, kPbForTheDoor);
  for (const auto& [id, core] : home.design.All<game::Item_33TowerCore_FixedData>())
    if ((home.Count(Fuel(0)) < 2 * FuelForTheNight(home) || isAsked) && home.Count({core->itemType, id}) > 0)
      home.Ask(game::TowerCoreRequest{.item = {int(core->itemType), id, 1}});
}

// SeeToTheArms makes a new arm when there is none: every outing takes one along, and wears it out.
void SeeToTheArms(Household& home) {
  home.For("arms and gear");
  for (const GearPiece& piece : std::vector(home.Motel().State<Gear>().pieces))
    if (home.Ask(game::ArmEquipEnhanceRequest{.armGUID = piece.armGUID, .times = 1}) != Code::Ok)
      home.Ask(game::ArmEquipUpgradeRequest{.armGUID = piece.armGUID});

  const auto works = home.Find(BuildType::WeaponFactory);
  const bool hasArms = !home.Motel().State<Armoury>().arms.empty();
  if (!works || (hasArms && !GoalAsksFor(home, happened::kArmMade))) return;
  const int level = home.Motel().LevelOf(*works).BuildingLv;
  const game::WeaponFactoryFixedData* best = nullptr;
  for (const auto& [id, recipe] : home.design.All<game::WeaponFactoryFixedData>())
    if (recipe->EquipLevel <= level && (!best || recipe->EquipLevel > best->EquipLevel) &&
        Missing(home, recipe->Materials()).empty())
      best = recipe.get();
  if (!best || !Procure(home, best->Materials(), 0)) return;
  home.Ask(game::WeaponFatoryRequset{
      .buildingGUID = works->buildingGUID, .weaponID = best->Number, .randomQualityID = game::rules::kPlainQuality});
}

// BrewAndTakePills makes one of each pill that a hero can take today.
void BrewAndTakePills(Household& home) {
  const auto laboratory = home.Find(BuildType::BiochemicalTable);
  if (!laboratory) return;
  home.For("the laboratory");
  auto pills = home.design.All<game::Item_22DIYPiFix>().Values();  // the serum first
  std::ranges::stable_sort(pills, std::greater(), [](const auto& pill) { return pill->WorkPoint; });
  for (const auto& pill : pills) {
    const int id = pill->itemID;
    const bool helps = pill->CanBeMade && pill->NeedBioLevel <= home.Motel().LevelOf(*laboratory).BuildingLv;
    if (helps && home.Count({pill->itemType, id}) == 0 && Procure(home, pill->Materials(), kPbForTheDoor))
      home.Ask(game::ProduceDrug{.buildingGUID = laboratory->buildingGUID, .items = {{int(pill->itemType), id, 1}}});
    for (const Hero& hero : std::vector(home.Motel().account.heroes))
      if (home.Count({pill->itemType, id}) > 0)
        home.Ask(game::UsePropRequest{.item = {int(pill->itemType), id, 1}, .heroGUID = hero.heroGUID});
  }
}

// Cook makes the best dishes first, until there is food for some days.
void Cook(Household& home) {
  const auto kitchen = home.Find(BuildType::Cook);
  if (!kitchen) return;
  home.For("the kitchen");
  auto dishes = home.design.All<game::Item_20CoFoFix>().Values();
  std::ranges::stable_sort(dishes, std::greater(), [](const auto& dish) { return dish->FoodPlus; });
  bool isNew = !home.goalsReachedAt.contains(kFirstDish);
  for (const auto& dish : dishes) {
    while ((isNew || home.Count(Food(0)) < kDaysOfFood * FoodForTheNight(home.Motel())) &&
           home.Ask(game::CookRequest{.buildingGUID = kitchen->buildingGUID,
                                      .items = {{int(ItemType::CookFood), dish->itemID, 1}}}) == Code::Ok)
      isNew = false;
  }
}

void FeedTheDog(Household& home) {
  home.For("the dog");
  if (home.Count(Food(0)) >= FoodForTheNight(home.Motel()) + 10) home.Ask(game::MarchStartRequest{});
}

// KeepHeroesBusy gives the heroes the day's free sessions, and then agent work. One hero stays free for an outing.
void KeepHeroesBusy(Household& home) {
  home.For("care and work");
  const Hero* traveller = Traveller(home);
  const std::string stays = traveller ? traveller->heroGUID : "";
  for (const Hero& hero : std::vector(home.Motel().account.heroes)) {
    if (hero.heroGUID == stays) continue;
    if (const auto desk = home.Find(BuildType::Desk))
      for (const auto& [id, book] : home.design.All<game::Item_25BookFix>())
        if (home.IsFree(hero) && home.Count({ItemType::Book, id}) > 0)
          home.Ask(game::ReadRequest{.buildingGUID = desk->buildingGUID, .heroGUID = hero.heroGUID, .bookID = id});
    for (const BuildType type : {BuildType::TreatMent, BuildType::Training, BuildType::Desk}) {
      const auto building = home.Find(type);
      const bool isWell = type == BuildType::TreatMent && GrowthOf(home.Motel(), hero).radiation == 0;
      if (building && !isWell && home.IsFree(hero))
        home.Ask(game::StartOfflineTrainRequest{.heroGUID = hero.heroGUID, .buildingGUID = building->buildingGUID});
    }
    if (home.IsFree(hero)) home.Ask(game::OemHandlerStartRequest{.heroGUID = hero.heroGUID});
  }
}

// RaiseEmblems uses score that the shop does not need. The server refuses emblems that ask for more than the hero's
// abilities.
void RaiseEmblems(Household& home) {
  constexpr int kScoreForTheShop = 100;
  home.For("emblems");
  for (const Hero& hero : std::vector(home.Motel().account.heroes))
    for (const auto& [id, emblem] : home.design.All<game::EmblemFix>())
      if (emblem->EmblemLevel == game::EmblemLevel::Level_Zero &&
          (home.Count(Score(0)) > kScoreForTheShop || GoalAsksFor(home, "EmblemRaised")))
        home.Ask(game::EmblemUpdateRequest{.heroGUID = hero.heroGUID, .emblemType = int(emblem->EmblemType)});
}

void PlayMusic(Household& home) {
  const auto gramophone = home.Find(BuildType::Gramophone);
  if (!gramophone || !GoalAsksFor(home, "DiscPlayed")) return;
  home.For("music");
  home.Ask(game::GramophoneResquest{.buildingGUID = gramophone->buildingGUID, .discID = 1003});
}

// Strengthen begins when a goal asks for it, and uses fuel that the night does not need. The desk takes PB, which the
// door needs more.
void Strengthen(Household& home) {
  constexpr int kFirstTimes = 1025;
  home.For("strengthening");
  if (std::ranges::count(home.goals, kFirstTimes) > 0 && !GoalAsksFor(home, happened::kStrengthened)) return;
  const auto canSpare = [&home](int fuel) { return home.Count(Fuel(0)) >= FuelForTheNight(home) + fuel; };
  for (const Building& building : std::vector(home.Motel().account.buildings)) {
    const auto* facility = home.design.Find<game::OfflineBuildingFixedData>(building.buildingID);
    if (!facility || (building.Is(BuildType::Desk) && home.Count(Pb(0)) < 200)) continue;
    while (canSpare(game::rules::PriceOfStep(*facility, building.enhanceLevel)) &&
           home.Ask(game::EnhanceConstructionRequest{.buildingGUID = building.buildingGUID}) == Code::Ok) {
    }
    if (canSpare(game::rules::PriceOfGrade(*facility, building.enhanceLevel)))
      home.Ask(game::EnhanceUpgradeConstructionRequest{.buildingGUID = building.buildingGUID});
  }
}

}  // namespace

void TakeAllowances(Household& home) {
  home.For("allowances");
  home.Ask(game::AliveDayRequest{.days = {home.Motel().account.day.dayCount}});
  home.Ask(game::ReceiveGasRequset{});
  if (home.Count(Pb(0)) < 50) home.Ask(game::PBOverdraftRequest{});
  const int supper = FoodForTheNight(home.Motel());
  if (home.Count(Food(0)) < supper)
    home.Ask(
        game::SeekSalvationRequest{.food = 1, .water = home.Count(Water(0)) < 20, .fuel = home.Count(Fuel(0)) < 10});
}

namespace {

// GoRound returns false if it has built nothing.
bool GoRound(Household& home) {
  bool hasBuilt = false;
  const auto build = [&hasBuilt](Household& motel) { hasBuilt = BuildOn(motel); };
  const auto see = [&home](auto... chores) {
    (void(home.IsDusk() || (OpenMailAndGoals(home), chores(home), false)), ...);
  };
  if (GoalAsksFor(home, "EmblemRaised")) RaiseEmblems(home);  // before the shop takes all of the score
  see(ClearHeaps, Crush, Pump, Sow, Cook, MendAll, TradeForKits, MendAll);
  if (DoorPercent(home) >= kLowDoor) see(build, ArmTheDoor, ImproveTheCar, SeeToTheArms);
  see(FeedTheDog, FitACore, BrewAndTakePills, RaiseEmblems, Strengthen, PlayMusic, KeepHeroesBusy);
  return hasBuilt;
}

}  // namespace

void LookAfterAll(Household& home) {
  for (bool goesOn = true; goesOn && !home.IsDusk();) {
    const game::AchievementFixData* goal = home.GoalInHand();
    goesOn = GoRound(home) || goal != home.GoalInHand();
  }
}

namespace {

// AwaitsASite is true while the goal in hand is about a building under construction. The player then delays the next
// outing.
bool AwaitsASite(Household& home) {
  const game::AchievementFixData* goal = home.GoalInHand();
  return goal && std::ranges::any_of(home.Motel().account.buildings, [goal](const Building& any) {
           return !any.Finished() && (any.buildingID == goal->place || any.buildingID == goal->countsID);
         });
}

}  // namespace

void ComeThroughTheNight(Household& home, bool asleep) {
  home.For("the night");
  home.Pass(home.Motel().account.day.leftTime);
  const bool hasFood = home.Count(Food(0)) >= FoodForTheNight(home.Motel());
  home.Ask(game::StartNightRequest{.method = int(hasFood ? Supper::Food : Supper::Bought)});
  if (!IsNight(home.Motel())) home.Ask(game::StartNightRequest{.method = int(Supper::Nothing)});
  home.Pass(home.design.Value(Config::NightStayingTime));
  const int doorBefore = home.Find(BuildType::DefenseDoor)->curHp;
  const game::SendDefenceModuleResultRequest fight = FightAtTheDoor(home);
  home.Page().burntAsleep = ReckonNight(home.Motel()).fuel;
  home.Page().burntOnWatch = fight.usedFuel;
  home.Page().supper = FoodForTheNight(home.Motel());
  asleep ? home.Ask(game::SkipNightRequest{}) : home.Ask(fight);
  const int damage = doorBefore - home.Find(BuildType::DefenseDoor)->curHp;

  home.Page().doorPercent = DoorPercent(home);
  home.Page().towerLevel = home.Motel().TowerLevel();
  home.Page().buildPoints = home.Motel().BuildPoints();
  home.Page().blocks = WhatTheTowerLacks(home);
  home.Page().goal = home.GoalInHand() ? home.GoalInHand()->desc : "none";
  home.Page().stock = StockOf(home.Motel().account);
  home.For("guests, tower");
  home.ledger.Begin(home.Motel().account.day.dayCount + 1);
  const int before = home.Count(Pb(0));
  home.Ask(game::StartDayRequest{});
  home.Page().guestFees = home.Count(Pb(0)) - before;
  home.Page().doorDamage = damage;
}

void SpendADay(Household& home, int outings) {
  TakeAllowances(home);
  LookAfterAll(home);
  for (; outings > 0; --outings) {
    for (; AwaitsASite(home) && !home.IsDusk(); LookAfterAll(home)) home.Pass(20);
    GoOut(home);
    LookAfterAll(home);
  }
  while (!home.IsDusk()) {
    LookAfterAll(home);
    home.Pass(std::min(60, home.Motel().account.day.leftTime));
  }
  ComeThroughTheNight(home);
}

}  // namespace services
