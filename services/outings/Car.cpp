/*
 * Improves the parts of a player's car in timed jobs. Improve checks the request, takes the
 * payment and starts a job that carries the part's number. When the job ends, FinishPart moves
 * that part to the next row of the car's table, and TellOfPart sends the new record. The state
 * holds row numbers and no values, so litres and grams are looked up in the design whenever they
 * are asked for.
 */
#include "services/outings/Car.h"

#include "game/data/rules/CarRules.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/net/requests/OutingRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

constexpr const char* kCarImproved = "CarImproved";  // `id` is the part's, the amount its new level

// The client counts the parts from 1: 1 is the tank, 2 the trunk, 3 the consumption, while 0 and 4
// give nullptr. Running jobs carry these numbers too, so the order of kParts must not change.
int Car::*PartOf(int attribute) {
  constexpr int Car::*kParts[] = {&Car::tankLv, &Car::trunkLv, &Car::consumptionLv};
  return attribute >= 1 && attribute <= int(std::size(kParts)) ? kParts[attribute - 1] : nullptr;
}

int ValueOf(const Design& design, int row) {
  return design.Get<game::CarAdaptFixedData>(row).value;
}

// Without a finished car, the record still has the levels, but its carGUID is empty.
json::value CarRecord(const Player& player) {
  const Building* car = player.FindFinished(BuildType::Car);
  json::value record = WriteNested(player.State<Car>());
  record.as_object()["carGUID"] = car ? car->buildingGUID : "";
  return record;
}

void PushCar(Player& player) {
  if (player.FindFinished(BuildType::Car)) player.Push("OnUpdateCar", {{"car", CarRecord(player)}});
}

void FinishPart(Player& player, const Timer& job) {
  // PartOf cannot return nullptr here, because Improve starts a job only for a number that it has
  // checked.
  int& part = player.State<Car>().*PartOf(job.Carried<int>());
  const auto& row = player.design.Get<game::CarAdaptFixedData>(part);
  // A row without a successor is the last one, and the part stays as it is.
  if (!row.nextID) return;
  // `part` refers to the player's state, while `row` is still the old row. From row 1001 with
  // level 1 and nextID 1002, the part becomes 1002 and the report below says level 2.
  part = row.nextID;
  player.Report({.what = kCarImproved, .id = job.Carried<int>(), .amount = row.level + 1});
  Notify(player, Notice::CarUpdate, {row.type, part});
}

void TellOfPart(Player& player, const Timer&) {
  player.Push("OnCarUpgradeOK", {{"car", CarRecord(player)}});
}

constexpr TimerKind kImproving{.name = "CarPart",
                               .eventType = 31,
                               .isJob = true,
                               .isDoneToBuilding = true,
                               .ends = FinishPart,
                               .tells = TellOfPart};

Answer Improve(Player& player, const game::CarUpdateRequest& request) {
  const Building* car = player.FindBuilding(request.carGUID);
  if (!car || !car->Is(BuildType::Car) || !car->Finished()) return Code::NoSuchBuilding;
  if (const Code code = CheckIdle(player, car); code != Code::Ok) return code;
  const auto part = PartOf(request.attribute);
  if (!part) return Code::BadRequest;
  const auto& row = player.design.Get<game::CarAdaptFixedData>(player.State<Car>().*part);
  if (const auto no = game::rules::MayImprove(row, player.TowerLevel()); no != game::rules::Refusal::None)
    return Code(no);
  // Payment is the last step that can refuse, so no price is taken for an improvement that does
  // not start.
  if (const Code code = player.Pay(game::rules::PriceOf(row)); code != Code::Ok) return code;

  Timer& job = StartJob(player, kImproving, *car, game::rules::SecondsToImprove(row));
  // FinishPart has only this number to tell which part the job is for.
  job.Carry(request.attribute);
  player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", json::array(1, JobRecord(player, job))}});
  return player.WithStock({{"car", CarRecord(player)}});
}

}  // namespace

int Car::Holds(const Design& design) const {
  return ValueOf(design, tankLv);
}
int Car::Carries(const Design& design) const {
  return ValueOf(design, trunkLv);
}
int Car::Burns(const Design& design) const {
  return ValueOf(design, consumptionLv);
}

// The levels are there even if the player has no car building, so a caller that needs a real car
// must look for the building itself.
const Car& CarOf(const Player& player) {
  return player.State<Car>();
}

FEATURE(Car) {
  feature.Keeps<Car>();
  feature.Serves(Improve);
  feature.Runs(kImproving);
  feature.AtLogin(PushCar);
}

}  // namespace services
