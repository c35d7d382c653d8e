// The buildings with their jobs, the heroes, and the day.
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Buildings) {
  json::array buildings, jobs;
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    buildings.push_back(WriteNested(*building));
    for (const auto& [id, job] : building->progressDict) jobs.push_back(WriteNested(*job));
  }
  step.Records("building", buildings, step.Told("OnUpdateBuildings", "/buildings"), {"buildingGUID"});
  step.Records("job", jobs, step.Told("OnUpdateBuildingProcesses", "/buildingProcesses"), {"buildingGUID", "processID"},
               {"buildLeftTime", "usedTime"});
}

IN_STEP(Roster) {
  json::array heroes;
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->heroGUID.empty()) continue;
    heroes.push_back(json::object{{"heroGUID", hero->heroGUID}, {"heroID", id}, {"level", hero->bioLevel}});
  }
  step.Records("hero", heroes, step.Told("OnUpdateHeros", "/heros"), {"heroGUID"});
}

// What a hero's portrait shows.
IN_STEP(Work) {
  const json::value jobs = step.Told("OnUpdateBuildingProcesses", "/buildingProcesses");
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->heroGUID.empty()) continue;
    const auto isTheirs = [&guid = hero->heroGUID](const json::value& job) {
      return std::ranges::count(job.at("heroIdList").as_array(), json::value(guid)) > 0;
    };
    step.Equal(fmt::format("hero {} has work", id), hero->processNet != nullptr,
               std::ranges::any_of(jobs.as_array(), isTheirs));
  }
}

IN_STEP(Day) {
  step.Equal("the day", model::Player().currDays, step.Told("OnUpdateDay", "/day/dayCount"));
  step.Equal("day or night", int(model::Player().dayType), step.Told("OnUpdateDay", "/day/dayOrNight"));
}

}  // namespace game
