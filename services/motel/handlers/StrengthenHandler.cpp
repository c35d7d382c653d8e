// Making a building better without raising its level: strengthening the five facilities, and the door's weapon.
#include "game/data/rules/NightRules.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Defence.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/FacilityRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"

namespace services {
namespace {

using Strengthening = game::OfflineBuildingFixedData;
using game::rules::Refusal;

using game::rules::StrengthTerms;

const StrengthTerms* TermsOf(const Building* building) {
  return building && building->Finished() ? game::rules::StrengthTermsOf(building->buildingID) : nullptr;
}

ItemInfo Price(const StrengthTerms& terms, int amount) {
  return {ItemType::Resource, int(terms.currency), amount};
}

game::rules::Strength StrengthOf(const Player& player, const Building& building) {
  return {.isDesk = building.Is(BuildType::Desk),
          .grade = building.enhanceLevel,
          .progress = building.enhance,
          .limit = player.design.Get<Strengthening>(building.buildingID).GetLimitWithLv(building.enhanceLevel),
          .buildingLevel = player.LevelOf(building).BuildingLv,
          .towerLevel = player.TowerLevel()};
}

// AddShelf raises the desk by a whole grade, because each shelf of books is one.
Answer AddShelf(Player& player, Building& desk, Activity& today) {
  const auto& row = player.design.Get<Strengthening>(desk.buildingID);
  desk.enhance = row.GetLimitWithLv(++desk.enhanceLevel);
  ++today.accumulated;
  player.Report(happened::kStrengthened, desk);
  player.Report(happened::kStrengthRaised, desk, desk.enhanceLevel);
  return player.WithStock({{"building", WriteNested(desk)}, {"activity", WriteNested(today)}});
}

Answer Strengthen(Player& player, const game::EnhanceConstructionRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  const StrengthTerms* terms = TermsOf(building);
  if (!terms) return Code::NotForThisBuilding;
  const game::rules::Strength now = StrengthOf(player, *building);
  Activity& today = player.ActivityOf("", ActivityType(terms->activity));
  const int stepsADay = player.design.Value(terms->stepsADay);
  if (const auto no = game::rules::MayStrengthen(now, today.accumulated, stepsADay); no != Refusal::None)
    return Code(no);
  const auto& row = player.design.Get<Strengthening>(building->buildingID);
  const int level = building->enhanceLevel;
  const ItemInfo price = Price(*terms, game::rules::PriceOfStep(row, level));
  if (const Code code = player.Pay(price); code != Code::Ok) return code;
  if (now.isDesk) return AddShelf(player, *building, today);

  const game::rules::StepGain gain = game::rules::GainOfStep(row, now);
  building->enhance += gain.progress;
  building->enhanceValue += gain.value;
  ++today.accumulated;
  player.Report(happened::kStrengthened, *building);
  return player.WithStock({{"building", WriteNested(*building)}, {"activity", WriteNested(today)}});
}

Answer RaiseStrengthLevel(Player& player, const game::EnhanceUpgradeConstructionRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  const StrengthTerms* terms = TermsOf(building);
  if (!terms) return Code::NotForThisBuilding;
  const auto no = game::rules::MayRaiseGrade(StrengthOf(player, *building));
  if (no != Refusal::None) return Code(no);
  const auto& row = player.design.Get<Strengthening>(building->buildingID);
  const ItemInfo price = Price(*terms, game::rules::PriceOfGrade(row, building->enhanceLevel));
  if (const Code code = player.Pay(price); code != Code::Ok) return code;

  ++building->enhanceLevel;  // the progress stays: the limits of the levels add up
  player.Report(happened::kStrengthRaised, *building, building->enhanceLevel);
  return player.WithStock({{"building", WriteNested(*building)}});
}

void FinishDoorSkill(Player& player, const Timer& job) {
  Building& door = *player.FindBuilding(job.buildingGUID);
  door.skillLvID = job.Carried<int>();
  player.Mend(door, 0);
  player.Report(happened::kDoorArmed, door, player.design.Get<game::DefenseGateFix>(door.skillLvID).Level);
}

void TellDoorSkill(Player& player, const Timer& job) {
  if (const Building* door = player.FindBuilding(job.buildingGUID))
    player.Push("OnUpgradeBuildingSkillOK", {{"building", WriteNested(*door)}});
}

constexpr TimerKind kDoorSkill{.name = "DoorSkill",
                               .eventType = 4,
                               .blocksHeroes = true,
                               .isJob = true,
                               .isDoneToBuilding = true,
                               .ends = FinishDoorSkill,
                               .tells = TellDoorSkill};

Answer RaiseDoorSkill(Player& player, const game::DefenseDoorRequest& request) {
  Building* door = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckIdle(player, door); code != Code::Ok) return code;
  if (!door->Is(BuildType::DefenseDoor)) return Code::NotForThisBuilding;
  if (const Code code = CheckCrew(player, request.heroIdList); code != Code::Ok) return code;
  const int armed = game::rules::WeaponRowOf(door->buildingLvID, door->skillLvID);
  const auto* next = game::rules::NextWeapon(player.design.Get<game::DefenseGateFix>(armed),
                                             player.design.All<game::DefenseGateFix>());
  const auto no = game::rules::MayRaiseWeaponTo(next, player.LevelOf(*door).BuildingLv);
  if (no != Refusal::None) return Code(no);
  if (const Code code = player.Pay(game::rules::PriceOf(*next)); code != Code::Ok) return code;

  door->status = BuildState::LevelUping;
  const int seconds = WorkTime(player, *door, next->Workcount, request.heroIdList);
  Timer& job = StartJob(player, kDoorSkill, *door, seconds, request.heroIdList);
  job.Carry(next->id);
  return player.WithStock({{"building", WriteNested(*door)}, {"process", JobRecord(player, job)}});
}

}  // namespace

FEATURE(Strengthen) {
  feature.Serves(Strengthen);
  feature.Serves(RaiseStrengthLevel);
  feature.Serves(RaiseDoorSkill);
  feature.Runs(kDoorSkill);
}

}  // namespace services
