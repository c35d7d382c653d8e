// Compares the buildings with their jobs, the heroes, and the day.
#include "game/core/LevelScene.h"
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

// Work compares what the heroes' portraits show, and whether the heroes may be sent to work.
IN_STEP(Work) {
  const json::value jobs = step.Told("OnUpdateBuildingProcesses", "/buildingProcesses");
  const std::vector<int> free = model::Heroes().GetFreeHeros();
  const bool atHome = LevelScene::id() == int(GameSceneID::Main_Motel);  // elsewhere, one hero is out
  // A hero is also out if the game was closed during the match, which goes on without it.
  const json::value out = step.WasTold("OnJoinPvp") ? step.Told("OnJoinPvp", "/heroGUID") : json::value("");
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->heroGUID.empty()) continue;
    bool hasJob = false, works = false;
    for (const json::value& told : jobs.as_array()) {
      const auto job = JsonObject(told.as_object()).As<BuildingProcessNet>();
      if (std::ranges::count(job.heroIdList, hero->heroGUID) == 0) continue;
      hasJob = true;
      works = works || job.status == BuildingProcessNet::kRunning;
    }
    step.Equal(fmt::format("hero {} has a job", id), hero->processNet != nullptr, hasJob);
    const bool isOut = out.as_string() == hero->heroGUID;
    if (atHome) step.Equal(fmt::format("hero {} is free", id), std::ranges::count(free, id) > 0, !works && !isOut);
  }
}

IN_STEP(Day) {
  step.Equal("the day", model::Player().currDays, step.Told("OnUpdateDay", "/day/dayCount"));
  step.Equal("day or night", int(model::Player().dayType), step.Told("OnUpdateDay", "/day/dayOrNight"));
}

}  // namespace game
