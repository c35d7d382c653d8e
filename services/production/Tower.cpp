// The signal tower's fuel. The day's output comes each morning; a core adds a percentage of it, hour by hour.
#include "game/data/rules/Production.h"
#include "game/data/tables/rows/Defence.h"
#include "game/net/requests/FacilityRequests.h"
#include "services/motel/Notices.h"
#include "services/production/Producing.h"

namespace services {
namespace {

struct FittedCore {
  int itemID = 0;
  int power = 0;         // percent
  int secondsAfter = 0;  // what remains after the running hour
  float fraction = 0;
  FIELDS(FittedCore, itemID, power, secondsAfter, fraction)
};

struct TowersMorning {
  bool fuelWaits = false;  // the morning's fuel, until the broken tower works again
  FIELDS(TowersMorning, fuelWaits)
};

bool IsDown(const Player& player) {
  const Building* tower = player.FindFinished(BuildType::SignalTower);
  return !tower || IsBroken(player.design, *tower);
}

int DailyFuel(const Player& player) {
  const auto* output = player.design.Find<game::TowerFixedData>(player.TowerLevel());
  return output && !IsDown(player) ? game::rules::FuelADay(*output) : 0;
}

int LengthOfToday(const Player& player) {
  return player.design.Get<game::WeekFix>(1000 + player.account.day.day).Totaltime;
}

void EndCoreHour(Player& player, const Timer& ended);

constexpr TimerKind kCoreHour{.name = "CoreHour", .eventType = 21, .ends = EndCoreHour};

void StartCoreHour(Player& player, FittedCore core) {
  const int seconds = std::min(core.secondsAfter, std::max(1, LengthOfToday(player) / game::rules::kHoursOfADay));
  core.secondsAfter -= seconds;
  const Building& tower = *player.FindFinished(BuildType::SignalTower);
  StartTimer(player, kCoreHour, seconds, {.buildingGUID = tower.buildingGUID}).Carry(core);
}

json::object CoreMessage(const Player& player) {
  const Timer* hour = FindTimer(player, kCoreHour);
  const FittedCore core = hour ? hour->Carried<FittedCore>() : FittedCore{};
  const Stack item{int(ItemType::TowerCore), core.itemID, hour ? 1 : 0};
  return {
      {"core", json::object{{"item", WriteNested(item)}, {"leftTime", hour ? hour->leftTime + core.secondsAfter : 0}}}};
}

void PushCore(Player& player) {
  player.Push("OnUpdateTowerCore", CoreMessage(player));
}

void EndCoreHour(Player& player, const Timer& ended) {
  FittedCore core = ended.Carried<FittedCore>();
  const float shareOfADay = float(ended.usedTime) / float(LengthOfToday(player));
  player.Give(Fuel(WholeOf(float(DailyFuel(player) * core.power) / 100 * shareOfADay, core.fraction)));
  if (core.secondsAfter > 0) return StartCoreHour(player, core);
  PushCore(player);
}

// FitCore replaces an earlier core, whose remaining time is lost.
Answer FitCore(Player& player, const game::TowerCoreRequest& request) {
  const auto* row = player.design.Find<game::Item_33TowerCore_FixedData>(request.item.itemID);
  if (!row || ItemType(request.item.itemType) != ItemType::TowerCore || request.item.count != 1)
    return Code::BadRequest;
  if (IsDown(player)) return Code::TooDamagedToWorkIn;
  const ItemInfo core = AsItem(request.item);
  if (const Code code = player.Pay(core); code != Code::Ok) return code;
  if (const Timer* earlier = FindTimer(player, kCoreHour)) CancelTimer(player, Timer(*earlier));
  StartCoreHour(player, {row->itemID, player.Roll(row->PowerMin, row->PowerMax + 1), row->Duration});
  ReportItem(player, happened::kCoreFitted, core, "");

  json::object answer = CoreMessage(player);
  answer["item"] = WriteNested(Stack{request.item.itemType, core.itemID, player.Count(core)});
  return answer;
}

void DeliverTheDaysFuel(Player& player) {
  player.State<TowersMorning>().fuelWaits = IsDown(player);
  if (IsDown(player)) return;
  player.Give(Fuel(DailyFuel(player)));
  Notify(player, Notice::TowerFuel, {DailyFuel(player)});
}

// DeliverWhatWaits gives the morning's fuel once the tower has been repaired or raised.
void DeliverWhatWaits(Player& player, const Happening& work) {
  if (work.id == int(BuildType::SignalTower) && player.State<TowersMorning>().fuelWaits) DeliverTheDaysFuel(player);
}

// PutCoreIntoTower mends accounts of earlier versions, whose cores were in no building and paused while the tower was
// down.
bool PutCoreIntoTower(Player& player) {
  Timer* hour = FindTimer(player, kCoreHour);
  const Building* tower = player.FindFinished(BuildType::SignalTower);
  if (!hour || !hour->buildingGUID.empty() || !tower) return false;
  hour->buildingGUID = tower->buildingGUID;
  hour->paused = false;
  return true;
}

}  // namespace

FEATURE(Tower) {
  feature.Serves(FitCore);
  feature.Runs(kCoreHour);
  feature.AtLogin(PushCore);
  feature.EachMorning(DeliverTheDaysFuel);
  feature.Keeps<TowersMorning>();
  feature.Hears(happened::kRepaired, DeliverWhatWaits);
  feature.Hears(happened::kRaised, DeliverWhatWaits);
  feature.Mends(PutCoreIntoTower);
}

}  // namespace services
