// The client's steps through day and night. The client fights the night itself and reports how the buildings fared. It
// repeats a step whose answer was lost, so each step is carried out only once, and answered as often as asked.
#include <climits>

#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/net/requests/DayRequests.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/News.h"
#include "services/motel/Notices.h"
#include "services/motel/handlers/NightReckoning.h"

namespace services {
namespace {

constexpr Code kNoRobotLeft{16801};
constexpr const char *kNightOver = "OnNightOver", *kMeeting = "OnMeeting";

using Condition = game::BuildingInfoPartNet;
using NightReport = game::SendDefenceModuleResultRequest;

// LastNight is the result of a night. `gateDestroyed` is set for every night that ends with the door down,
// `towerDestroyed` only for the night that broke the tower.
struct LastNight {
  int gateDestroyed = 0, towerDestroyed = 0, destroyedCount = 0, brokenCount = 0, usedFuel = 0;
  std::vector<std::string> hurt{};  // buildings other than the door
  FIELDS(LastNight, gateDestroyed, towerDestroyed, destroyedCount, brokenCount, usedFuel, hurt)
};

struct NightWatch {
  std::vector<Condition> atDusk{};
  int robots = 0;
  bool settled = false;
  FIELDS(NightWatch, atDusk, robots, settled)
};

std::vector<Condition> ConditionsOf(const Player& player) {
  std::vector<Condition> conditions;
  for (const Building& building : player.account.buildings) {
    if (building.Finished()) conditions.push_back({building.buildingGUID, building.curHp, int(building.status)});
  }
  return conditions;
}

void BeginWatch(Player& player, const Happening&) {
  player.State<LastNight>() = {};
  player.State<NightWatch>() = {.atDusk = ConditionsOf(player)};
}

json::object WithNightResult(Player& player, json::object message) {
  json::object result = WriteNested(player.State<LastNight>()).as_object();
  result["buildings"] = WriteNested(ConditionsOf(player));
  result["resource"] = player.ResourceRecord();
  message["nightResult"] = std::move(result);
  return message;
}

void TellOfNight(Player& player, bool isMissed = false) {
  json::object result = WriteNested(player.State<LastNight>()).as_object();
  result["isMissed"] = isMissed;
  ForgetUntold(player, kNightOver);
  TellUntilShown(player, kNightOver, std::move(result));
}

void CallTheMeeting(Player& player) {
  const LastNight& night = player.State<LastNight>();
  ForgetUntold(player, kMeeting);
  TellUntilShown(player, kMeeting, {{"gateDestroyed", night.gateDestroyed}, {"towerDestroyed", night.towerDestroyed}});
}

void Hurt(Player& player, Building* building, int damage) {
  if (!building || !building->Finished() || (damage = std::min(damage, building->curHp)) <= 0) return;
  player.Report(happened::kHurt, *building, damage);
  building->curHp -= damage;
  LastNight& result = player.State<LastNight>();
  result.destroyedCount += building->curHp == 0;
  if (!building->Is(BuildType::DefenseDoor)) result.hurt.push_back(building->buildingGUID);
  const bool works = game::rules::IsSound(building->curHp, player.LevelOf(*building));
  if (works || (building->status != BuildState::Normal && building->status != BuildState::Making)) return;
  building->status = BuildState::Broken;
  if (building->Is(BuildType::SignalTower)) result.towerDestroyed = 1;
  result.brokenCount += building->curHp > 0;
  player.Report(happened::kBroken, *building);
}

int HitPointsAtDusk(const Player& player, const Building& building) {
  const Condition* known = FindIn(player.State<NightWatch>().atDusk,
                                  [&](const Condition& other) { return other.buildingGUID == building.buildingGUID; });
  return known ? known->curHp : building.curHp;
}

void Settle(Player& player, int fuel) {
  const Building* door = player.FindFinished(BuildType::DefenseDoor);
  LastNight& result = player.State<LastNight>();
  result.usedFuel = std::max(0, std::min(fuel, player.account.resource.fuel));
  player.Pay(Fuel(result.usedFuel));
  result.gateDestroyed = door && door->curHp == 0;
  player.State<NightWatch>() = {.settled = true};
  Notify(player, Notice::NightOver, {result.gateDestroyed}, Shown::InTheLog);
  HoldPhase(player);
}

void SettleUnwatched(Player& player) {
  const NightCosts costs = ReckonNight(player);
  Hurt(player, player.FindFinished(BuildType::DefenseDoor), costs.doorDamage);
  for (const game::rules::YardDamage& damage : costs.yard)
    Hurt(player, player.FindBuilding(damage.guid), damage.hitPoints);
  Settle(player, costs.fuel);
}

bool IsFightOpen(const Player& player) {
  return IsNight(player) && !player.State<NightWatch>().settled;
}

// LeastDoorDamage is the least that a report must admit. Without fuel and without robots nothing can have killed a
// monster, so half of an unwatched night's damage is certain. With fuel, which may last for the whole night if the
// player is sparing, it is a fifth: monsters strike before the turret alone kills them.
int LeastDoorDamage(const Player& player) {
  if (player.State<NightWatch>().robots > 0) return 0;
  return player.account.resource.fuel > 0 ? ReckonNight(player, INT_MAX).doorDamage / 5
                                          : ReckonNight(player).doorDamage / 2;
}

// TakeReport takes hit points away and never adds any. It reckons from dusk, so that repairs finished since then keep
// their effect.
Code TakeReport(Player& player, const NightReport& report) {
  for (const Condition& told : report.buildings) {
    if (!player.FindBuilding(told.buildingGUID)) return Code::NoSuchBuilding;
  }
  if (report.buildings.size() > player.account.buildings.size()) return Code::BadRequest;
  const int leastDoorDamage = LeastDoorDamage(player);
  for (Building& building : player.account.buildings) {
    const Condition* told =
        FindIn(report.buildings, [&](const Condition& other) { return other.buildingGUID == building.buildingGUID; });
    const int damage = told ? HitPointsAtDusk(player, building) - std::max(0, told->curHp) : 0;
    Hurt(player, &building, std::max(damage, building.Is(BuildType::DefenseDoor) ? leastDoorDamage : 0));
  }
  Settle(player, report.usedFuel);
  return Code::Ok;
}

Answer DayState(Player& player) {
  json::object day = DayMessage(player).at("day").as_object();
  day["dailyFoodStatus"] = player.account.resource.hope == 0 ? 1 : 0;  // 1 while all starve
  return day;
}

Answer StartNight(Player& player, const game::StartNightRequest& request) {
  if (request.method < 0 || request.method > static_cast<int>(Supper::Nothing)) return Code::BadRequest;
  if (IsNight(player)) return player.WithStock(DayMessage(player));
  if (!player.account.day.pause) return Code::NotNow;
  if (const Code code = BeginNight(player, Supper(request.method)); code != Code::Ok) return code;
  return player.WithStock(DayMessage(player, true));
}

Answer SendRobot(Player& player) {
  if (!IsFightOpen(player)) return Code::NotNow;
  const int coolDown = std::max(1, player.design.Value<int>(Config::NightSweepingRobotCD));
  if (player.State<NightWatch>().robots++ > player.design.Value<int>(Config::NightStayingTime) / coolDown)
    return kNoRobotLeft;
  const Code code = player.Pay(Pb(player.design.Value<int>(Config::SweepingRobotPBCostAmount)));
  if (code != Code::Ok) return code;
  return player.WithStock();
}

Answer ReportNight(Player& player, const NightReport& report) {
  if (!IsNight(player)) return Code::NotNow;
  if (IsFightOpen(player)) {
    if (const Code code = TakeReport(player, report); code != Code::Ok) return code;
    TellOfNight(player);
  }
  return WithNightResult(player, DayMessage(player));
}

Answer SkipNight(Player& player) {
  if (!IsNight(player)) return Code::NotNow;
  if (IsFightOpen(player)) {
    SettleUnwatched(player);
    TellOfNight(player);
  }
  return WithNightResult(player, DayMessage(player));
}

// StartDay settles a fight that the player has left in the middle like a night without a watch, so leaving does not
// spare the door.
Answer StartDay(Player& player) {
  const bool wasNight = IsNight(player);
  if (IsFightOpen(player)) {
    SettleUnwatched(player);
    TellOfNight(player, true);
  }
  if (wasNight) {
    BeginDay(player, player.account.day.dayCount + 1);
    CallTheMeeting(player);
  }
  return WithNightResult(player, DayMessage(player, wasNight));
}

}  // namespace

FEATURE(Day) {
  feature.Serves("logic.commHandler.day", DayState);
  feature.Serves(StartNight);
  feature.Serves("logic.nightHandler.blowup", SendRobot);
  feature.Serves(ReportNight);
  feature.Serves("logic.nightHandler.skip", SkipNight);
  feature.Serves(kStartDayRoute, StartDay);
  feature.Keeps<LastNight>();
  feature.Keeps<NightWatch>();
  feature.Hears(happened::kNightBegan, BeginWatch);
}

}  // namespace services
