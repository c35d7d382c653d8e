#include "game/advice/BuildAdviceService.h"

#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Emblems.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Recipes.h"

namespace game {
namespace {

constexpr int kNoHero = 0;
// The values by which the table writes "yes" and "no" in conditions that ask for a state.
constexpr int kYes = 1, kNo = 2;

bool IsAsAsked(int state, bool fact) {
  return (state == kYes && fact) || (state == kNo && !fact);
}

template <class T>
T& Needed(T* found) {
  if (!found) throw std::out_of_range("the condition asks for something that is not there");
  return *found;
}

template <class Row>
const Row& Needed(int id) {
  return Needed(StaticData::Current().StaticFix<Row>(id));
}

template <class Test>
bool AnyBuilding(Test test) {
  for (const auto& [guid, building] : model::Buildings().allBuildings)
    if (test(*building)) return true;
  return false;
}

template <class Test>
bool AnyBuilding(BuildType type, Test test) {
  return AnyBuilding([&](const BuildingNet& building) { return building.Kind() == type && test(building); });
}

const BuildingNet& Tower(bool finished) {
  const BuildingNet* tower = nullptr;
  AnyBuilding(BuildType::SignalTower, [&](const BuildingNet& building) {
    if (!finished || building.IsFinished()) tower = &building;
    return tower != nullptr;
  });
  return Needed(tower);
}

int TowerLevel() {
  return Needed(Tower(false).Level()).BuildingLv;
}

// The highest level of the finished buildings of that type, or 0.
int HighestLevel(BuildType type) {
  int highest = 0;
  AnyBuilding(type, [&](const BuildingNet& building) {
    if (building.IsFinished()) highest = std::max(highest, building.BuildingLv());
    return false;
  });
  return highest;
}

bool HasFinished(BuildType type) {
  return AnyBuilding(type, [](const BuildingNet& building) { return building.IsFinished(); });
}

int Amount(IdentityValueType resource) {
  return Needed(model::Player().currAssestsData.Find(resource));
}

// InStock says whether the first `slots` materials of a recipe are in stock. Empty slots are skipped.
template <size_t N>
bool InStock(const std::array<ItemInfo, N>& materials, size_t slots = N) {
  return std::all_of(materials.begin(), materials.begin() + slots, [](const ItemInfo& need) {
    const bool isEmpty = need.itemType == ItemType::None || need.itemID == 0;
    return isEmpty ||
           BuildAdviceService::ItemCheck(JudgeType::GreaterThanOrEqual, need.itemType, need.itemID, need.itemCount);
  });
}

constexpr size_t kSlots = 3;  // of every recipe; a fourth slot does not count

template <class Row, class Test>
bool CanMakeAny(Test isAllowed) {
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<Row>())
    if (isAllowed(*row) && InStock(row->Materials(), kSlots)) return true;
  return false;
}

bool CanRise(const BuildingLvFix& level) {
  return rules::MayRise(level, TowerLevel(), model::Player().propBuild) == rules::Refusal::None &&
         InStock(level.LevelUpMaterials(), kSlots);
}

template <class Record, class Test>
bool AnyTraining(int heroId, TrainType type, Test test) {
  auto& ofHero = Needed(model::Trains().TrainDic_New().Find(heroId));
  for (const auto& [id, record] : Needed(ofHero.Find(type)))
    if (test(static_cast<const Record&>(*record))) return true;
  return false;
}

int LevelOf(int heroId) {
  return Needed(model::Heroes().Find(heroId)).bioLevel;
}

using Service = BuildAdviceService;
using Checker = bool (*)(const Service&, int heroId, const AdviceDataBase&);

template <auto kCheck, class Data>
bool CallFor(bool (Service::*)(const Data&) const, const Service& service, int, const AdviceDataBase& data) {
  return (service.*kCheck)(static_cast<const Data&>(data));
}

template <auto kCheck, class Data>
bool CallFor(bool (Service::*)(int, const Data&) const, const Service& service, int hero, const AdviceDataBase& data) {
  return hero != kNoHero && (service.*kCheck)(hero, static_cast<const Data&>(data));
}

template <auto kCheck>
bool Call(const Service& service, int heroId, const AdviceDataBase& data) {
  return CallFor<kCheck>(kCheck, service, heroId, data);
}

// Indexed by AdviceType.
constexpr Checker kCheckers[] = {
    nullptr,  // PASS never holds
    Call<&Service::DayCheckAdvice>,
    Call<&Service::ItemCheckTypeAllAdvice>,
    Call<&Service::ItemCheck_TypeOne>,
    Call<&Service::ItemCheck_Id>,
    Call<&Service::ItemCheck_DIYPill>,
    Call<&Service::RecipeCheck_Component>,
    Call<&Service::RecipeCheck_Food>,
    Call<&Service::RecipeCheck_Pill>,
    Call<&Service::RecipeCheck_Weapon>,
    Call<&Service::RecipeCheck_BuildUpdate>,
    Call<&Service::RecipeCheckTargetBuildUpdateAdvice>,
    Call<&Service::RecipeCheck_Emblem>,
    Call<&Service::RecipeCheck_Book>,
    Call<&Service::BuildNumCheckAdvice>,
    Call<&Service::BuildValueCheck_Hp>,
    Call<&Service::BuildValueCheck_OtherHP>,
    Call<&Service::BuildCheckAdvice>,
    Call<&Service::BuildStateCheckWorkAdvice>,
    nullptr,  // BuildStateCheck_HP never holds either
    Call<&Service::IslandNumCheckAdvice>,
    Call<&Service::ResourceCheckAdvice>,
    Call<&Service::WeaponNumCheck>,
    Call<&Service::RoleValueCheck>,
    Call<&Service::DogStateCheck>,
    Call<&Service::RecipeCheck_BioLv>,
    Call<&Service::RoleAllCheck_Radiation>,
    Call<&Service::RecipeCheck_Build>,
    Call<&Service::AssistCheck>,
    Call<&Service::AssistCdCheck>,
    Call<&Service::AssistDoCheck>,
    Call<&Service::RoleTrainCheck>,
    Call<&Service::RolePillCheck>,
    Call<&Service::RoleReadCheck>,
    Call<&Service::HavestCheck>,
    Call<&Service::QueueCheck>,
    Call<&Service::ReadingCheck>,
    Call<&Service::SignalTowerBuildingLvCheck>,
    Call<&Service::RoleAllAttributeCheck>,
};
static_assert(std::size(kCheckers) == size_t(AdviceType::RoleAllAttributeCheck) + 1);

bool Judge(const Service& service, int heroId, const AdviceDataBase& data) {
  const auto kind = size_t(data.type);
  return kind < std::size(kCheckers) && kCheckers[kind] && kCheckers[kind](service, heroId, data);
}

template <class T>
bool Compare(JudgeType type, T data, T judge) {
  switch (type) {
    case JudgeType::GreaterThan:
      return data > judge;
    case JudgeType::LessThan:
      return data < judge;
    case JudgeType::GreaterThanOrEqual:
      return data >= judge;
    case JudgeType::LessThanOrEqual:
      return data <= judge;
  }
  return false;
}

}  // namespace

BuildAdviceService::BuildAdviceService() {
  HOOK_NEW();
  npcMgr = NpcMgr::Instance();
}

bool BuildAdviceService::AcvanceCheck(int id) {
  HOOK(script::overload<bool(int)>(&BuildAdviceService::AcvanceCheck), this, id);
  return Holds(id, kNoHero);
}

bool BuildAdviceService::AcvanceCheck(int id, int roleId) {
  HOOK((script::overload<bool(int, int)>(&BuildAdviceService::AcvanceCheck)), this, id, roleId);
  return Holds(id, roleId);
}

bool BuildAdviceService::Holds(int id, int roleId) {
  const auto* advice = StaticData::Current().GetAdiveFix().Find(id);
  if (!advice) return false;
  UpdateInfo();
  if (!QueueCheck_First() && !RoleNumCheck(id)) return false;
  return std::ranges::all_of((*advice)->adviceList,
                             [&](const auto& data) { return roleId == kNoHero ? Check(*data) : Check(roleId, *data); });
}

void BuildAdviceService::UpdateInfo() {
  HOOK(&BuildAdviceService::UpdateInfo, this);
  npcMgr = &Needed(NpcMgr::Instance());
}

bool BuildAdviceService::QueueCheck_First() const {
  HOOK(&BuildAdviceService::QueueCheck_First, this);
  return model::Relay().role_pvpe;
}

bool BuildAdviceService::RoleNumCheck(int id) const {
  HOOK(&BuildAdviceService::RoleNumCheck, this, id);
  int idle = 0;
  for (const auto& [hero, figure] : npcMgr->currActiveNpc)
    idle += figure && figure->AiState() < NpcAiState::SaveStateStart;
  return idle > Needed(StaticData::Current().GetAdiveFix().Find(id))->needWorker;
}

bool BuildAdviceService::Check(const AdviceDataBase& data) const {
  HOOK(script::overload<bool(const AdviceDataBase&) const>(&BuildAdviceService::Check), this, data);
  return Judge(*this, kNoHero, data);
}

bool BuildAdviceService::Check(int id, const AdviceDataBase& data) const {
  HOOK((script::overload<bool(int, const AdviceDataBase&) const>(&BuildAdviceService::Check)), this, id, data);
  return Judge(*this, id, data);
}

bool BuildAdviceService::JudgeCheck(JudgeType type, int data, int judge) {
  HOOK((script::overload<bool(JudgeType, int, int)>(&BuildAdviceService::JudgeCheck)), type, data, judge);
  return Compare(type, data, judge);
}

bool BuildAdviceService::JudgeCheck(JudgeType type, float data, float judge) {
  HOOK((script::overload<bool(JudgeType, float, float)>(&BuildAdviceService::JudgeCheck)), type, data, judge);
  return Compare(type, data, judge);
}

bool BuildAdviceService::ItemCheck(JudgeType checkType, ItemType type, int itemId, int itemNum) {
  HOOK(&BuildAdviceService::ItemCheck, checkType, type, itemId, itemNum);
  const auto* kind = model::Depot().depotItemDic.Find(type);
  const int* count = kind ? kind->Find(itemId) : nullptr;
  return count && JudgeCheck(checkType, *count, itemNum);
}

bool BuildAdviceService::DayCheckAdvice(const DayCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::DayCheckAdvice, this, data);
  return JudgeCheck(data.judge, model::Player().leftTime, data.judgeValue);
}

bool BuildAdviceService::ItemCheckTypeAllAdvice(const ItemCheckTypeAllAdviceData& data) const {
  HOOK(&BuildAdviceService::ItemCheckTypeAllAdvice, this, data);
  const auto* kind = model::Depot().depotItemDic.Find(data.itemType);
  if (!kind) return false;
  int sum = 0;
  for (const auto& [id, count] : *kind) sum += count;
  return JudgeCheck(data.judge, sum, data.judgeValue);
}

bool BuildAdviceService::ItemCheck_TypeOne(const ItemCheckTypeOneAdviceData& data) const {
  HOOK(&BuildAdviceService::ItemCheck_TypeOne, this, data);
  const auto* kind = model::Depot().depotItemDic.Find(data.itemType);
  if (!kind) return false;
  for (const auto& [id, count] : *kind)
    if (JudgeCheck(data.judge, count, data.judgeValue)) return true;
  return false;
}

bool BuildAdviceService::ItemCheck_Id(const ItemCheckIdAdviceData& data) const {
  HOOK(&BuildAdviceService::ItemCheck_Id, this, data);
  return ItemCheck(data.judge, data.itemType, data.itemID, data.judgeValue);
}

bool BuildAdviceService::ItemCheck_DIYPill(const ItemCheckDIYPillAdviceData& data) const {
  HOOK(&BuildAdviceService::ItemCheck_DIYPill, this, data);
  constexpr int kNotCounted = 10001;
  int sum = 0;
  for (const auto& [id, count] : Needed(model::Depot().depotItemDic.Find(ItemType::DIYPill)))
    if (id != kNotCounted) sum += count;
  return JudgeCheck(data.judge, sum, data.judgeValue);
}

bool BuildAdviceService::RecipeCheck_Component(const RecipeCheckComponentAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Component, this, data);
  return CanMakeAny<Item_17CoFix>([](const Item_17CoFix&) { return true; });
}

bool BuildAdviceService::RecipeCheck_Food(const RecipeCheckFoodAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Food, this, data);
  if (!HasFinished(BuildType::Cook)) return false;
  const int level = HighestLevel(BuildType::Cook);
  return CanMakeAny<Item_20CoFoFix>([level](const Item_20CoFoFix& dish) { return dish.needLevel <= level; });
}

bool BuildAdviceService::RecipeCheck_Pill(const RecipeCheckPillAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Pill, this, data);
  if (!HasFinished(BuildType::BiochemicalTable)) return false;
  const int level = HighestLevel(BuildType::BiochemicalTable);
  return CanMakeAny<Item_22DIYPiFix>(
      [level](const Item_22DIYPiFix& pill) { return pill.CanBeMade == 1 && pill.NeedBioLevel <= level; });
}

bool BuildAdviceService::RecipeCheck_Weapon(const RecipeCheckWeaponAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Weapon, this, data);
  if (!HasFinished(BuildType::WeaponFactory)) return false;
  const int level = HighestLevel(BuildType::WeaponFactory);
  return CanMakeAny<WeaponFactoryFixedData>([level](const WeaponFactoryFixedData& arm) {
    return arm.ArmType == int(ArmWeaponType::Weapon) && arm.EquipLevel <= level;
  });
}

const BuildingNet* BuildAdviceService::BuildingToRaise() {
  const BuildingNet* found = nullptr;
  AnyBuilding([&found](const BuildingNet& building) {
    if (building.Kind() == BuildType::SignalTower || !CanRise(Needed(building.Level()))) return false;
    const bool isIdle = BuildingCheck::Instance().IsIdleCheck(building) == 0;
    if (isIdle || !found) found = &building;
    return isIdle;
  });
  return found;
}

bool BuildAdviceService::RecipeCheck_BuildUpdate(const RecipeCheckBuildUpdateAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_BuildUpdate, this, data);
  return BuildingToRaise() != nullptr;
}

bool BuildAdviceService::RecipeCheckTargetBuildUpdateAdvice(const RecipeCheckTargetBuildUpdateAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheckTargetBuildUpdateAdvice, this, data);
  return AnyBuilding(data.buildType, [&](const BuildingNet& building) {
    const BuildingLvFix* level = building.Level();
    return level && CanRise(*level);
  });
}

// Each book is sold once. The warehouse lists the books that can still be bought with a count of 0.
bool BuildAdviceService::RecipeCheck_Book(const RecipeCheckBookAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Book, this, data);
  const int level = Needed(Tower(true).Level()).BuildingLv;
  for (const auto& [id, count] : Needed(model::Depot().depotItemDic.Find(ItemType::Book))) {
    if (count >= 1) continue;
    const auto& book = Needed<Item_25BookFix>(id);
    if (level >= book.NeedBioLevel && Amount(IdentityValueType::PB) >= book.BookPrice) return true;
  }
  return false;
}

bool BuildAdviceService::RecipeCheck_Build(const RecipeCheck_BuildAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Build, this, data);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(data.buildType);
  return type && type->IsNotNeedBuild != 1 && InStock(type->BuildMaterials());
}

bool BuildAdviceService::BuildNumCheckAdvice(const BuildNumCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::BuildNumCheckAdvice, this, data);
  int count = 0;
  AnyBuilding(data.buildType, [&](const BuildingNet&) { return ++count < 0; });
  return JudgeCheck(data.judge, count, data.judgeValue);
}

bool BuildAdviceService::BuildValueCheck_Hp(const BuildValueCheckHpAdviceData& data) const {
  HOOK(&BuildAdviceService::BuildValueCheck_Hp, this, data);
  return AnyBuilding(data.buildType, [&](const BuildingNet& building) {
    return JudgeCheck(data.judge, building.CurrHpPercent(), data.judgeValue);
  });
}

bool BuildAdviceService::BuildValueCheck_OtherHP(const BuildValueCheckOtherHPAdviceData& data) const {
  HOOK(&BuildAdviceService::BuildValueCheck_OtherHP, this, data);
  return AnyBuilding([&](const BuildingNet& building) {
    const bool counts = building.Kind() != BuildType::SignalTower && building.Kind() != BuildType::DefenseDoor;
    return counts && JudgeCheck(data.judge, building.curHp, data.judgeValue);
  });
}

bool BuildAdviceService::BuildCheckAdvice(const BuildCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::BuildCheckAdvice, this, data);
  const BuildingLvFix& level = Needed(Tower(true).Level());
  return level.NextBuildingLvID >= 1 && JudgeCheck(data.judge, model::Player().propBuild, level.NeedBuildPoint);
}

bool BuildAdviceService::BuildStateCheckWorkAdvice(const BuildStateCheckWorkAdviceData& data) const {
  HOOK(&BuildAdviceService::BuildStateCheckWorkAdvice, this, data);
  return AnyBuilding(data.buildType, [&](const BuildingNet& building) { return building.State() == data.buildState; });
}

bool BuildAdviceService::IslandNumCheckAdvice(const IslandNumCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::IslandNumCheckAdvice, this, data);
  const int left =
      Needed<MarchMissionFix>(data.missionId).ticketNum - model::Missions().GetMissionCount(data.missionId).used;
  return JudgeCheck(data.judge, left, data.judgeValue);
}

bool BuildAdviceService::ResourceCheckAdvice(const ResourceCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::ResourceCheckAdvice, this, data);
  if (data.resourceType == IdentityValueType::Gas)
    return JudgeCheck(data.judge, model::Player().gas, float(data.judgeValue));
  return JudgeCheck(data.judge, Amount(data.resourceType), data.judgeValue);
}

bool BuildAdviceService::WeaponNumCheck(const WeaponNumCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::WeaponNumCheck, this, data);
  const auto& weapons = Needed(model::Arms().armDataDic.Find(ArmWeaponType::Weapon));
  return JudgeCheck(data.judge, int(weapons.Size()), data.judgeValue);
}

bool BuildAdviceService::DogStateCheck(const DogStateCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::DogStateCheck, this, data);
  return IsAsAsked(int(data.dogState), model::Missions().dogAtHome);
}

bool BuildAdviceService::RoleAllCheck_Radiation(const RoleAllCheck_RadiationAdviceData& data) const {
  HOOK(&BuildAdviceService::RoleAllCheck_Radiation, this, data);
  for (const auto& [id, hero] : model::Heroes().allHeroNet)
    if (Needed(hero->heroAttributePoint.Find(HeroPROP::RADIATION)) > 0) return true;
  return false;
}

// After helping another player, there must be enough left to help once more at the lowest tower level.
bool BuildAdviceService::AssistCheck(const AssistCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::AssistCheck, this, data);
  const auto* aid = StaticData::Current().StaticFix<AssistFix>(TowerLevel());
  if (!aid) return false;
  const auto& least = Needed<AssistFix>(1);
  return Amount(IdentityValueType::Food) - aid->foodNeed >= least.foodNeed &&
         Amount(IdentityValueType::Energy) - aid->energyNeed >= least.energyNeed;
}

bool BuildAdviceService::AssistCdCheck(const AssistCdCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::AssistCdCheck, this, data);
  return IsAsAsked(data.state, model::Player().isSalvation);
}

bool BuildAdviceService::AssistDoCheck(const AssistDoCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::AssistDoCheck, this, data);
  const PlayerInfo& player = model::Player();
  return IsAsAsked(data.state, player.SalvationNet && player.SalvationNet->dayCount == player.currDays);
}

bool BuildAdviceService::HavestCheck(const HavestCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::HavestCheck, this, data);
  return AnyBuilding(BuildType::VegetationPool, [](const BuildingNet& plot) {
    if (plot.State() != BuildState::Making) return false;
    for (const auto& [id, crop] : plot.progressDict)
      if (crop->buildLeftTime < 1) return true;
    return false;
  });
}

bool BuildAdviceService::QueueCheck(const QueueCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::QueueCheck, this, data);
  return IsAsAsked(data.state, QueueCheck_First());
}

bool BuildAdviceService::ReadingCheck(const ReadingCheckCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::ReadingCheck, this, data);
  bool anyReads = false;
  for (const auto& [hero, figure] : npcMgr->currActiveNpc)
    anyReads |= figure && figure->AiState() == NpcAiState::Reading;
  return IsAsAsked(data.state, anyReads);
}

bool BuildAdviceService::SignalTowerBuildingLvCheck(const SignalTowerBuildingLvCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::SignalTowerBuildingLvCheck, this, data);
  return JudgeCheck(data.judge, TowerLevel(), data.judgeValue);
}

bool BuildAdviceService::RoleAllAttributeCheck(const RoleAllAttributeCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::RoleAllAttributeCheck, this, data);
  for (const auto& [id, hero] : model::Heroes().allHeroNet)
    if (JudgeCheck(data.judge, hero->bioLevel, data.judgeValue)) return true;
  return false;
}

bool BuildAdviceService::RoleValueCheck(int id, const RoleValueCheck_AdviceData& data) const {
  HOOK(&BuildAdviceService::RoleValueCheck, this, id, data);
  const HeroAttribute* hero = model::Heroes().Find(id);
  return hero && JudgeCheck(data.judge, int(Needed(hero->heroAttributePoint.Find(data.prop))), data.judgeValue);
}

bool BuildAdviceService::RecipeCheck_BioLv(int id, const RecipeCheck_BioLvAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_BioLv, this, id, data);
  const HeroAttribute* hero = model::Heroes().Find(id);
  return hero && hero->bioLevel < TowerLevel();
}

bool BuildAdviceService::RecipeCheck_Emblem(int id, const RecipeCheckEmblemAdviceData& data) const {
  HOOK(&BuildAdviceService::RecipeCheck_Emblem, this, id, data);
  if (!model::Heroes().Find(id)) return false;
  const EmblemIndex& rows = StaticData::Current().GetEmblemFixData();
  for (const auto& [type, emblem] : Needed(model::Emblems().emblemDic.Find(id)))
    if (CheckUpdate(*Needed(Needed(rows.Find(type)).Find(emblem)), id)) return true;
  return false;
}

bool BuildAdviceService::CheckUpdate(const EmblemFix& fix, int roleId) {
  HOOK(&BuildAdviceService::CheckUpdate, fix, roleId);
  // EmblemLimitedType, HeroPROP and EmblemType have the same numbers for these ten attributes.
  const int needed = int(fix.NeedAbilityType);
  const float ability = needed == 0 ? 0 : GetRoleBaseValue(roleId, HeroPROP(needed), EmblemType(needed));
  return rules::MayRaise(fix, LevelOf(roleId), ability) == rules::Refusal::None &&
         Amount(IdentityValueType::Score) >= fix.ScoreConsume;
}

float BuildAdviceService::GetRoleBaseValue(int id, HeroPROP type, EmblemType emType) {
  HOOK(&BuildAdviceService::GetRoleBaseValue, id, type, emType);
  // Null for most attributes, which have a badge instead of an emblem.
  const EmblemFix* emblem = model::Heroes().GetHeroEmblem(id, emType);
  return Needed(Needed(model::Heroes().Find(id)).heroAttributePoint.Find(type)) - float(emblem ? emblem->Value1 : 0);
}

bool BuildAdviceService::RoleTrainCheck(int id, const RoleTrainCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::RoleTrainCheck, this, id, data);
  const int pool = HighestLevel(BuildType::Training);
  return pool >= 1 && AnyTraining<TrainData_Train>(id, TrainType::Train, [&](const TrainData_Train& known) {
           const auto& programme = Needed<TrainFix>(known.peListId);
           return rules::MayTrain(programme, pool, LevelOf(id), known.trainNum) == rules::Refusal::None;
         });
}

bool BuildAdviceService::RolePillCheck(int id, const RolePillCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::RolePillCheck, this, id, data);
  return AnyTraining<TrainData_Drug>(id, TrainType::EatHealthyProducts, [&](const TrainData_Drug& known) {
    const auto& pill = Needed<Item_22DIYPiFix>(known.pillId);
    return pill.NeedBioLevel <= LevelOf(id) && known.eatNum < pill.MaxEatCount;
  });
}

bool BuildAdviceService::RoleReadCheck(int id, const RoleReadCheckAdviceData& data) const {
  HOOK(&BuildAdviceService::RoleReadCheck, this, id, data);
  return AnyTraining<TrainData_Read>(id, TrainType::Read, [&](const TrainData_Read& known) {
    const auto& book = Needed<Item_25BookFix>(known.bookId);
    return ItemCheck(JudgeType::GreaterThanOrEqual, ItemType::Book, known.bookId, 1) &&
           rules::MayRead(book, LevelOf(id), known.readCompelete) == rules::Refusal::None;
  });
}

TYPES(BuildAdviceService);

}  // namespace game
