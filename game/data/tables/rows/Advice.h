// Rows of the advice that the heroes and the avatar give.
#pragma once

#include <memory>
#include <vector>

#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/AdviceData.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

struct AdviceFix : StaticFix {
  int id = 0;
  std::string desc1{}, desc2{};  // title and text, in which {0} is a building that can be raised now
  int type = 0;                  // 1 general, 2 about one hero, 3 the avatar's
  int priority = 0;              // the smallest comes first
  int needWorker = 0;
  int needAbility = 0;        // the hero who gives it: 0 any, 1 the strongest, 2 the best worker
  std::string configValue{};  // "Kind-field-field,…"
  std::vector<std::shared_ptr<AdviceDataBase>> adviceList{};  // filled by StaticData::GetAdiveFix
  FIELDS(AdviceFix, id, desc1, desc2, type, priority, needWorker, needAbility, configValue, adviceList)

  int Index() const override { return id; }
};

struct MeetingWay {
  GoalWay way{};
  int place = 0;
  FIELDS(MeetingWay, way, place)
};

// MeetingFix is a tip of the morning meeting.
struct MeetingFix : StaticFix {
  int id = 0, type = 0;
  int conditionType = 0;   // the server gives the tip if this: 1 the door, 2 food, 3 water, 4 fuel, 5 the tower
  int conditionCount = 0;  // … is below this; the door counts in percent, food in suppers, a working tower as 1
  std::string note{}, dialogue{};
  int order = 0;
  // Where a press on the tip leads: to the first of these that is open, and on from where the player stands already.
  std::vector<MeetingWay> ways{};
  FIELDS(MeetingFix, id, type, conditionType, conditionCount, note, dialogue, order, ways)

  int Index() const override { return id; }
};

}  // namespace game
