// Compares the squad's equipment and the heroes' emblems.
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Emblems.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Gear) {
  step.Records("piece", WriteNested(model::Player().armInfo.armequipDic.Values()), step.Told("OnUpdateArms", "/arms"),
               {"armGUID"});
}

IN_STEP(Emblems) {
  // Told returns a copy, and this variable keeps it alive while the loop runs over its array.
  const json::value trains = step.Told("OnUpdateTrains", "/trains");
  for (const json::value& train : trains.as_array()) {
    const auto record = FromJson<TrainItemNet>(train);
    const EmblemFix* emblem =
        model::Heroes().GetHeroEmblem(model::Heroes().GetHeroIdFromGUID(record.heroGUID), EmblemType(record.trainID));
    // Among the server's trainings, only those of emblems count here, and their trainID names the
    // emblem's type. An emblem that the game does not find is passed over without a difference.
    if (TrainType(record.trainType) == TrainType::EmblemUpdate && emblem)
      step.Equal("the level of the emblem " + emblem->EmblemName, int(emblem->EmblemLevel), record.level);
  }
}

}  // namespace game
