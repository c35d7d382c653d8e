// The kinds of repair: at once, with chosen repair kits or with the level's own materials, or as a timed job with the
// latter.
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/Items.h"
#include "game/net/requests/BuildingRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"

namespace services {
namespace {

namespace rules = game::rules;

constexpr int kMostKits = 100;

Code CheckRepairable(const Player& player, const Building* building) {
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  return building->curHp < player.LevelOf(*building).HP ? Code::Ok : Code::NothingToRepair;
}

void Restore(Player& player, Building& building, int hitPoints) {
  const int before = building.curHp;
  player.Mend(building, hitPoints);
  player.Report(happened::kRepaired, building, building.curHp - before);
}

void FinishRepair(Player& player, const Timer& job) {
  Restore(player, *player.FindBuilding(job.buildingGUID), job.Carried<int>());
}

void TellRepaired(Player& player, const Timer& job) {
  if (const Building* building = player.FindBuilding(job.buildingGUID))
    player.Push("OnQuickRepaireOK", player.WithStock({{"building", WriteNested(*building)}}));
}

constexpr TimerKind kQuickRepair{.name = "QuickRepair",
                                 .eventType = 5,
                                 .isJob = true,
                                 .isDoneToBuilding = true,
                                 .ends = FinishRepair,
                                 .tells = TellRepaired};

// RepairWholly takes the level's own materials in sets, with one of each.
Answer RepairWholly(Player& player, Building& building) {
  const game::BuildingLvFix& level = player.LevelOf(building);
  const int sets = rules::SetsToMend(level, building.curHp);
  if (sets == 0) return Code::NotForThisBuilding;
  if (player.Pay(rules::RepairSets(level, sets)) != Code::Ok) return Code::NotEnoughItems;
  Restore(player, building, sets * rules::HitPointsOfASet(level));
  return player.WithStock({{"building", WriteNested(building)}});
}

Answer Repair(Player& player, const game::AppointedPersonRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckRepairable(player, building); code != Code::Ok) return code;
  if (!request.items) return RepairWholly(player, *building);
  if (request.items->empty()) return Code::NotEnoughItems;

  const auto& config = player.design.All<game::ConfigFix>();
  int workPoints = 0;
  for (const Stack& kits : *request.items) {
    const bool isKit = kits.itemType == int(ItemType::Other) &&
                       (kits.itemID == rules::kRepairCrate || kits.itemID == rules::kRepairKit);
    if (!isKit || kits.count <= 0 || kits.count > kMostKits) return Code::BadRequest;
    if (const Code code = player.Pay({ItemType::Other, kits.itemID, kits.count}); code != Code::Ok) return code;
    workPoints += player.design.Get<game::Item_50OtherFixData>(kits.itemID).WorkPoint * kits.count;
    Restore(player, *building, rules::HitPointsFrom(kits.itemID, kits.count, player.LevelOf(*building), config));
  }
  if (const Code code = player.PayWaterFor(workPoints); code != Code::Ok) return code;
  return player.WithStock({{"building", WriteNested(*building)}});
}

// QuickRepair uses as many sets as are needed and in stock.
Answer QuickRepair(Player& player, const game::RepairBuilding& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckRepairable(player, building); code != Code::Ok) return code;
  const game::BuildingLvFix& level = player.LevelOf(*building);
  const int perSet = rules::HitPointsOfASet(level);
  if (perSet <= 0) return Code::NotForThisBuilding;

  int sets = rules::SetsToMend(level, building->curHp);
  for (const ItemInfo& material : rules::RepairSets(level, 1)) {
    if (material.itemType != ItemType::None) sets = std::min(sets, player.Count(material));
  }
  if (sets <= 0 || player.Pay(rules::RepairSets(level, sets)) != Code::Ok) return Code::NotEnoughItems;

  const int gain = std::min(level.HP - building->curHp, sets * perSet);
  building->status = BuildState::Repairing;
  Timer& job = StartJob(player, kQuickRepair, *building, WorkTime(player, *building, gain));
  job.Carry(gain);
  return player.WithStock({{"building", WriteNested(*building)}, {"process", JobRecord(player, job)}});
}

}  // namespace

FEATURE(Repair) {
  feature.Serves("logic.buildHandler.repaire", Repair);
  feature.Serves(QuickRepair);
  feature.Runs(kQuickRepair);
}

}  // namespace services
