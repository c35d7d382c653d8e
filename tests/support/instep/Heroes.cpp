// Compares the heroes: their attributes, trainings, allowances and time limits.
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {
namespace {

template <class Record>
std::vector<Record> ToldList(const Comparison& step, std::string_view push, const std::string& key) {
  // Told would throw without the push. An empty list lets the section go on, with nothing due from
  // the server.
  if (!step.WasTold(push)) return {};
  // The empty path stands for the whole message, from which the list is then read by its key.
  return JsonObject(step.Told(push, "").as_object()).Get<std::vector<Record>>(key);
}

}  // namespace

IN_STEP(Attributes) {
  // The array is built anew so that it outlives the value that Told returns, which would be gone
  // before the first turn of the loop.
  for (const json::value& told : json::array(step.Told("OnUpdateHeros", "/heros").as_array())) {
    const JsonObject record(told.as_object());
    const HeroAttribute* hero = model::Heroes().FindByGUID(record.Get<std::string>("heroGUID"));
    // A hero unknown to the game is not reported here; the Roster section compares the same push
    // by heroGUID and does so.
    if (!hero) continue;
    step.Equal(fmt::format("radiation of {}", hero->heroId), hero->currRadiation, record.Get<int>("propRadiation"));
    for (const PropNet& attribute : record.Get<std::vector<PropNet>>("props")) {
      step.Equal(fmt::format("attribute {} of {}", attribute.id, hero->heroId),
                 hero->heroAttributePoint.Get(HeroPROP(attribute.id)), attribute.val);
    }
  }
}

// The server's list leads: for each training in it, the game's own record of the same hero, type
// and ID is fetched and compared. A training that only the game holds gives no line here.
IN_STEP(Training) {
  for (const TrainItemNet& due : ToldList<TrainItemNet>(step, "OnUpdateTrains", "trains")) {
    if (TrainType(due.trainType) == TrainType::EmblemUpdate) continue;  // compared in Equipment.cpp
    const TrainItemNet held = model::Trains().GetTrainNetData(due.heroGUID, due.trainType, due.trainID);
    step.Record("training", WriteNested(held), WriteNested(due));
  }
}

IN_STEP(Allowances) {
  for (const HeroActivityNet& due : ToldList<HeroActivityNet>(step, "OnUpdateHeroActivity", "activities")) {
    const HeroAttribute* hero = model::Heroes().FindByGUID(due.heroGUID);
    if (!hero || ActivityType(due.activityType) == ActivityType::Oem) continue;  // these seconds are not pushed
    step.Equal(fmt::format("activity {} of {}", due.activityType, hero->heroId),
               hero->heroActivityAccumulated.Get(ActivityType(due.activityType)), due.accumulated);
  }
}

IN_STEP(HeroLimits) {
  std::vector<HeroEatPillTimeLimitNet> held,
      due = ToldList<HeroEatPillTimeLimitNet>(step, "OnUpdateTimeLimit", "limits");
  // Limits that belong to no hero are dropped, since the game's side is gathered from the heroes'
  // limits alone and these could show up as missing.
  std::erase_if(due, [](const auto& limit) { return limit.heroGUID.empty(); });
  for (const auto& [hero, limits] : model::HeroLimits().allNetData) {
    for (const auto& [event, limit] : limits) held.push_back(limit);
  }
  // Unlike the trainings, limits are matched both ways, so one that only the game holds is
  // reported too. The two times run on separately on each side and are left out.
  step.Records("limit", WriteNested(held), WriteNested(due), {"eventGUID"}, {"leftTime", "usedTime"});
}

}  // namespace game
