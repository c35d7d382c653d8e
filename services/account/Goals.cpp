// The chain of achievements. All of them count from the first day, so that nothing a player does ahead of time is lost;
// the game leads him from one to the next.
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/requests/AccountRequests.h"
#include "services/account/Mailbox.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

using Goal = game::AchievementFixData;

constexpr Code kNotReachedYet{23802}, kRewardIsSent{23803};
constexpr const char* kLevel = "Level";  // in the column `counts`: see the row

struct GoalRecord {
  int achievementID = 0, progress = 0, achieved = 0, received = 0;
  FIELDS(GoalRecord, achievementID, progress, achieved, received)
};

struct GoalBook {
  std::vector<GoalRecord> records{};
  int startsAfter = 0;  // the `order` up to which all lie behind a player whose motel is not new
  FIELDS(GoalBook, records, startsAfter)
};

GoalRecord& RecordOf(Player& player, const Goal& goal) {
  GoalBook& book = player.State<GoalBook>();
  GoalRecord* known =
      FindIn(book.records, [&](const GoalRecord& record) { return record.achievementID == goal.achieveID; });
  if (known) return *known;
  const bool isBehind = goal.order <= book.startsAfter;
  return book.records.emplace_back(GoalRecord{goal.achieveID, isBehind ? goal.achieveCount : 0, isBehind, isBehind});
}

// False if nothing has changed.
bool Reach(Player& player, const Goal& goal, int progress) {
  GoalRecord& record = RecordOf(player, goal);
  progress = std::min(progress, goal.achieveCount);
  if (progress <= record.progress) return false;
  record.progress = progress;
  record.achieved = progress == goal.achieveCount;
  return true;
}

int HighestLevel(const Player& player, int buildingID) {
  int highest = 0;
  for (const Building& building : player.account.buildings) {
    if (building.buildingID == buildingID && building.Finished())
      highest = std::max(highest, player.LevelOf(building).BuildingLv);
  }
  return highest;
}

bool Counts(const Goal& goal, const Happening& happening) {
  return goal.counts == happening.what && (goal.countsType == 0 || goal.countsType == happening.type) &&
         (goal.countsID == 0 || (happening.id >= goal.countsID && happening.id <= goal.countsLastID));
}

// Items are counted one by one; anything else has happened once, whatever its amount says.
int StepsOf(const Happening& happening) {
  return happening.type == 0 ? 1 : happening.amount;
}

void CountTowardsGoals(Player& player, const Happening& happening) {
  const bool changesLevel = happening.what == happened::kBuilt || happening.what == happened::kRaised;
  json::array changed;
  for (const auto& [id, goal] : player.design.All<Goal>()) {
    const bool advanced =
        goal->counts == kLevel
            ? changesLevel && happening.id == goal->countsID &&
                  Reach(player, *goal, HighestLevel(player, goal->countsID))
            : Counts(*goal, happening) && Reach(player, *goal, RecordOf(player, *goal).progress + StepsOf(happening));
    if (advanced) changed.push_back(WriteNested(RecordOf(player, *goal)));
  }
  if (!changed.empty()) player.Push("OnUpdateAchievement", {{"achievements", changed}});
}

// What already stands counts as well.
void OpenBook(Player& player) {
  for (const auto& [id, goal] : player.design.All<Goal>()) {
    RecordOf(player, *goal);
    if (goal->counts == kLevel) Reach(player, *goal, HighestLevel(player, goal->countsID));
  }
}

// Also of goals that the table has been given since.
void PushBook(Player& player) {
  OpenBook(player);
  player.Push("OnUpdateAchievement", {{"achievements", WriteNested(player.State<GoalBook>().records)}});
}

Answer Claim(Player& player, const game::AchievementConfirmRequest& request) {
  const Goal* goal = player.design.Find<Goal>(request.achievementID);
  if (!goal) return Code::BadRequest;
  GoalRecord& record = RecordOf(player, *goal);
  if (!record.achieved) return kNotReachedYet;
  if (std::exchange(record.received, 1)) return kRewardIsSent;
  SendMail(player, goal->mailId);
  return json::object{{"achievementID", goal->achieveID}};
}

}  // namespace

FEATURE(Goals) {
  feature.Keeps<GoalBook>(OpenBook);
  feature.Serves(Claim);
  feature.Hears("", CountTowardsGoals);
  feature.AtLogin(PushBook);
}

}  // namespace services
