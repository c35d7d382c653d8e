// Compares whether the dog is out, and on which errand.
#include "game/data/outings/MarchMissionInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Dog) {
  const bool out = step.WasTold("OnUpdateMarchMission");
  step.Equal("the dog is at home", model::Missions().dogAtHome, !out);
  json::array marches;
  for (const auto& [event, march] : model::Missions().allMarchMission) marches.push_back(WriteNested(march));
  step.Records("march", marches, out ? step.Told("OnUpdateMarchMission", "/missions") : json::value(json::array()),
               {"eventGUID"}, {"leftTime", "usedTime"});
}

}  // namespace game
