// The two kinds of repair: at once with repair kits, or as a timed job with the level's own materials.
#include "game/data/tables/rows/Items.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/Routes.h"

namespace services {
namespace {

constexpr int kPercentKit = 1001, kPointKit = 1002;
constexpr auto kKitPercent = Config(100073), kKitPoints = Config(100064);
constexpr int kMostKits = 100;

struct RepairRequest {
  std::string buildingGUID{};
  std::vector<Stack> items{};
  FIELDS(RepairRequest, buildingGUID, items)
};

Code CheckRepairable(const Player& player, const Building* building) {
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  return building->curHp < player.LevelOf(*building).HP ? Code::Ok : Code::NothingToRepair;
}

int HitPointsFrom(const Design& design, const Stack& kits, int fullHitPoints) {
  if (kits.itemID == kPointKit) return design.Value(kKitPoints, 100) * kits.count;
  return design.Value(kKitPercent, 20) * kits.count * fullHitPoints / 100;
}

Answer Repair(Player& player, const RepairRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckRepairable(player, building); code != Code::Ok) return code;
  if (request.items.empty()) return Code::NotEnoughItems;

  int workPoints = 0;
  for (const Stack& kits : request.items) {
    const bool isKit =
        kits.itemType == int(ItemType::Other) && (kits.itemID == kPercentKit || kits.itemID == kPointKit);
    if (!isKit || kits.count <= 0 || kits.count > kMostKits) return Code::BadRequest;
    if (const Code code = player.Pay({ItemType::Other, kits.itemID, kits.count}); code != Code::Ok) return code;
    workPoints += player.design.Get<game::Item_50OtherFixData>(kits.itemID).WorkPoint * kits.count;
    player.Mend(*building, HitPointsFrom(player.design, kits, player.LevelOf(*building).HP));
  }
  if (const Code code = player.PayWaterFor(workPoints); code != Code::Ok) return code;
  return player.WithStock({{"building", WriteNested(*building)}});
}

// One of each material makes a set; as many sets are used as are needed and in stock.
Answer QuickRepair(Player& player, const BuildingRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckRepairable(player, building); code != Code::Ok) return code;
  const game::BuildingLvFix& level = player.LevelOf(*building);
  const int perSet = level.FixMat1Hp + level.FixMat2Hp + level.FixMat3Hp + level.FixMat4Hp;
  if (perSet <= 0) return Code::NotForThisBuilding;

  ItemInfo materials[] = {{ItemType(level.FixMat1Type), level.FixMat1},
                          {ItemType(level.FixMat2Type), level.FixMat2},
                          {ItemType(level.FixMat3Type), level.FixMat3},
                          {ItemType(level.FixMat4Type), level.FixMat4}};
  const int missing = level.HP - building->curHp;
  int sets = (missing + perSet - 1) / perSet;
  for (const ItemInfo& material : materials) {
    if (material.itemType != ItemType::None) sets = std::min(sets, player.Count(material));
  }
  for (ItemInfo& material : materials) material.itemCount = sets;
  if (sets <= 0 || player.Pay(materials) != Code::Ok) return Code::NotEnoughItems;

  const int gain = std::min(missing, sets * perSet);
  building->status = BuildState::Repairing;
  const Job& job = StartJob(player, *building, JobKind::QuickRepair, WorkTime(player, *building, gain), gain);
  return player.WithStock({{"building", WriteNested(*building)}, {"process", WriteNested(job)}});
}

}  // namespace

void AddRepairRoutes(Routes& routes) {
  routes.Add("logic.buildHandler.repaire", Repair);
  routes.Add("logic.buildHandler.quickRepaire", QuickRepair);
}

}  // namespace services
