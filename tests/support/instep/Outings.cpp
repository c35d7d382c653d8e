// The car, and how often which mission was played today.
#include "game/data/expeditions/DungeonInfo.h"
#include "game/data/expeditions/MarchMissionInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Car) {
  const auto& car = model::Dungeon().carData.carnet;
  if (car && step.WasTold("OnUpdateCar")) step.Record("car", WriteNested(*car), step.Told("OnUpdateCar", "/car"));
}

IN_STEP(MissionCounts) {
  if (!step.WasTold("OnUpdateMissionCount")) return;
  const json::value told = step.Told("OnUpdateMissionCount", "/missionCounts");
  for (const json::value& count : told.as_array()) {
    const auto due = FromJson<MissionCountNet>(count);
    step.Equal(fmt::format("mission {}", due.missionID), model::Missions().GetMissionCount(due.missionID).used,
               due.used);
  }
}

}  // namespace game
