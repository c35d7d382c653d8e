#include "game/data/outings/DungeonInfo.h"

#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/PortalInfo.h"
#include "game/data/rules/Boot.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

void SetUp(DungeonHeroNet& hero, const JsonObject& reply) {
  const auto record = reply.Require<HeroNet>("hero");
  hero.RoleId = model::Heroes().GetHeroIdFromGUID(record.heroGUID);
  hero.InitAttribute(record.props, RoleControl::Manual);
  hero.InitEquip(reply.Get<std::vector<WeaponPvpNet>>("weapons"));
  hero.InitEmblemList(reply.Get<std::vector<TrainItemNet>>("trains"));
}

}  // namespace

void DungeonInfo::UpdateGas(float gas) {
  HOOK(&DungeonInfo::UpdateGas, this, gas);
  currGas = gas;
}

void DungeonInfo::UpdateCarData(const CarNet& car) {
  HOOK(script::overload<void(const CarNet&)>(&DungeonInfo::UpdateCarData), this, car);
  carData.CarGUID = car.carGUID;
  carData.carnet = car;
  carData.position = model::Portal().GetPortalHeroPos();
}

void DungeonInfo::UpdateCarData(const BuildingProcessNet& upgrade) {
  HOOK(script::overload<void(const BuildingProcessNet&)>(&DungeonInfo::UpdateCarData), this, upgrade);
  BuildingProcessNet& job = carData.progress ? *carData.progress : carData.progress.emplace();
  job.heroIdList = upgrade.heroIdList;
  job.usedTime = upgrade.usedTime;
  job.buildLeftTime = upgrade.buildLeftTime;
  job.processID = upgrade.processID;
  job.data = upgrade.data;
}

void DungeonInfo::CleanCarProgress(const std::optional<BuildingProcessNet>& upgrade) {
  HOOK(&DungeonInfo::CleanCarProgress, this, upgrade);
  carData.progress = upgrade;
}

void DungeonInfo::StartDungeon(const std::string& guid) {
  HOOK(&DungeonInfo::StartDungeon, this, guid);
  if (guid == dungeonGUID) return;
  dungeonGUID = guid;
  isFight = isSingle = isMap = false;
  heroNet = std::make_shared<DungeonHeroNet>();
  pointData = {};
  leftAtTheStop.clear();
  if (!carData.carnet) return;
  if (const auto* trunk = GameData::Static().StaticFix<CarAdaptFixedData>(carData.carnet->trunkLv))
    carMaxWeight = static_cast<float>(trunk->value);
}

void DungeonInfo::StartSingle(const std::string& guid) {
  HOOK(&DungeonInfo::StartSingle, this, guid);
  if (guid == dungeonGUID) return;
  isSingle = true;
  dungeonGUID = guid;
}

bool DungeonInfo::IsInPVE() const {
  HOOK(&DungeonInfo::IsInPVE, this);
  return !dungeonGUID.empty();
}

void DungeonInfo::FinishDungeon() {
  HOOK(&DungeonInfo::FinishDungeon, this);
  dungeonGUID.clear();
}

int DungeonInfo::GramsInTheBoot() const {
  HOOK(&DungeonInfo::GramsInTheBoot, this);
  int64_t grams = 0;
  for (const ItemNet& item : heroNet ? ItemsOf(heroNet->carTrunkItems) : std::vector<ItemNet>())
    if (const Item_Fix* row = GameData::Static().FindItem(ItemType(item.itemType), item.itemID))
      grams += int64_t{row->itemWeight} * item.count;
  return int(grams);
}

std::vector<ItemInfo> DungeonInfo::LeftByTheBoot(const std::vector<ItemNet>& bag) const {
  HOOK(&DungeonInfo::LeftByTheBoot, this, bag);
  if (isSingle || !IsInPVE()) return {};
  std::vector<ItemInfo> left;
  for (const ItemNet& item : bag) left.push_back({ItemType(item.itemType), item.itemID, item.count});
  const auto rowOf = [](const ItemInfo& item) { return GameData::Static().FindItem(item.itemType, item.itemID); };
  rules::LoadBoot(left, int(carMaxWeight) - GramsInTheBoot(), rowOf);
  return left;
}

void DungeonInfo::UpdateHero(const JsonObject& res) {
  HOOK(&DungeonInfo::UpdateHero, this, res);
  isFight = true;
  leftAtTheStop.clear();
  if (!heroNet) heroNet = std::make_shared<DungeonHeroNet>();
  SetUp(*heroNet, res);
  for (const JsonObject& arm : res.Objects("weapons")) model::Arms().UpdateArmData(arm.As<WeaponPvpNet>(), arm);
}

void DungeonInfo::UpdateHeroSingle(const JsonObject& res) {
  HOOK(&DungeonInfo::UpdateHeroSingle, this, res);
  heroNet = std::make_shared<DungeonHeroNet>();
  SetUp(*heroNet, res);
}

void DungeonInfo::SetWhichPoint(int which) {
  HOOK(&DungeonInfo::SetWhichPoint, this, which);
  pointData.whichPoint = which;
}

void DungeonInfo::SetDistance(int distance, int maxDistance) {
  HOOK(&DungeonInfo::SetDistance, this, distance, maxDistance);
  pointData.distance = distance;
  pointData.maxDis = maxDistance;
}

void DungeonInfo::NextPoint() {
  HOOK(&DungeonInfo::NextPoint, this);
  ++pointData.pointID;
}

// CarInfo is empty: CarNet and CarData say all about the car.
struct CarInfo {
  FIELDS(CarInfo)
};

// Scripts also read and change a PointData by these.
struct PointAccess {
  static int GetPointID(const PointData& point) { return point.pointID; }
  static int GetDistance(const PointData& point) { return point.distance; }
  static int GetMaxDistance(const PointData& point) { return point.maxDis; }
  static int GetWhichPoint(const PointData& point) { return point.whichPoint; }
  static void SetWhichPoint(PointData& point, int which) { point.whichPoint = which; }
  static void SetDistance(PointData& point, int distance, int longest) {
    point.distance = distance;
    point.maxDis = longest;
  }
  static void NextPoint(PointData& point) { ++point.pointID; }
};
using P = PointAccess;
const bool kPointAccessExposed = script::Expose<&P::GetPointID, &P::GetDistance, &P::GetMaxDistance, &P::GetWhichPoint,
                                                &P::SetWhichPoint, &P::SetDistance, &P::NextPoint>("PointData");
TYPES(DungeonInfo, CarNet, CarInfo);

}  // namespace game
