// The client's steps through day and night. It fights the night itself and reports how the buildings fared.
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

struct StartNightRequest {
  int method = 0;
  FIELDS(StartNightRequest, method)
};

struct Damage {
  std::string buildingGUID{};
  int curHp = 0;
  FIELDS(Damage, buildingGUID, curHp)
};

struct NightReport {
  int usedFuel = 0;
  std::vector<Damage> buildings{};
  FIELDS(NightReport, usedFuel, buildings)
};

struct LastNight {
  int gateDestroyed = 0, towerDestroyed = 0, destroyedCount = 0, brokenCount = 0;
  FIELDS(LastNight, gateDestroyed, towerDestroyed, destroyedCount, brokenCount)
};

void ForgetLastNight(Player& player, const Happening&) {
  player.State<LastNight>() = {};
}

json::object WithNightResult(const Player& player, json::object message) {
  message["nightResult"] = WriteNested(player.State<LastNight>());
  return message;
}

Answer DayState(Player& player) {
  return DayMessage(player).at("day").as_object();
}

Answer StartNight(Player& player, const StartNightRequest& request) {
  if (request.method < 0 || request.method > static_cast<int>(Supper::Nothing)) return Code::BadRequest;
  if (IsNight(player) || !player.account.day.pause) return Code::NotNow;
  if (const Code code = BeginNight(player, Supper(request.method)); code != Code::Ok) return code;
  return player.WithStock(DayMessage(player, true));
}

// A report can only take hit points away.
void Hurt(Player& player, Building& building, int hitPoints) {
  if (!building.Finished() || hitPoints >= building.curHp) return;
  player.Report(happened::kHurt, building, building.curHp - std::max(0, hitPoints));
  building.curHp = std::max(0, hitPoints);
  const bool fallen = building.curHp == 0;
  if (building.status != BuildState::Normal || (!fallen && building.curHp >= player.LevelOf(building).LeastWorkHP))
    return;

  building.status = BuildState::Broken;
  player.Report(happened::kBroken, building);
  LastNight& result = player.State<LastNight>();
  ++result.brokenCount;
  if (fallen && building.Is(BuildType::DefenseDoor)) result.gateDestroyed = 1;
  if (fallen && building.Is(BuildType::SignalTower)) result.towerDestroyed = 1;
}

Answer ReportNight(Player& player, const NightReport& report) {
  if (!IsNight(player)) return Code::NotNow;
  std::vector<Building> reported;
  for (const Damage& damage : report.buildings) {
    Building* building = player.FindBuilding(damage.buildingGUID);
    if (!building) return Code::NoSuchBuilding;
    if (reported.size() == player.account.buildings.size()) return Code::BadRequest;
    Hurt(player, *building, damage.curHp);
    reported.push_back(*building);
  }
  player.Pay(Fuel(std::min(report.usedFuel, player.account.resource.fuel)));
  HoldPhase(player);

  json::object reply = WithNightResult(player, DayMessage(player));
  json::object& result = reply["nightResult"].as_object();
  result["buildings"] = WriteNested(reported);
  result["resource"] = player.ResourceRecord();
  return reply;
}

Answer SkipNight(Player& player) {
  if (!IsNight(player)) return Code::NotNow;
  HoldPhase(player);
  return WithNightResult(player, DayMessage(player));
}

// The night's end and the result window both ask; the second one is told of the same morning.
Answer StartDay(Player& player) {
  const bool wasNight = IsNight(player);
  if (wasNight) BeginDay(player, player.account.day.dayCount + 1);
  return WithNightResult(player, DayMessage(player, wasNight));
}

}  // namespace

FEATURE(Day) {
  feature.Serves("logic.commHandler.day", DayState);
  feature.Serves("logic.nightHandler.startNight", StartNight);
  feature.Serves("logic.nightHandler.result", ReportNight);
  feature.Serves("logic.nightHandler.skip", SkipNight);
  feature.Serves(kStartDayRoute, StartDay);
  feature.Keeps<LastNight>();
  feature.Hears(happened::kNightBegan, ForgetLastNight);
}

}  // namespace services
