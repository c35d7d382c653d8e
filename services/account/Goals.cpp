// The chain of achievements. All goals count from the first day, so that nothing that the player does ahead of time is
// lost; the game leads from one to the next.
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/requests/AccountRequests.h"
#include "services/account/Mailbox.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

using Goal = game::AchievementFixData;

constexpr Code kNotReachedYet{23802}, kRewardIsSent{23803};
constexpr const char* kLevel = "Level";  // in the column `counts`: see the row

struct GoalRecord {
  int achievementID = 0, progress = 0, achieved = 0, received = 0;
  FIELDS(GoalRecord, achievementID, progress, achieved, received)
  bool operator==(const GoalRecord&) const = default;
};

struct GoalBook {
  std::vector<GoalRecord> records{};
  int startsAfter = 0;  // goals up to this `order` count as done; for motels that do not start new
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

// Reach raises a goal's progress, up to the table's target of today. The target may have been another when the record
// was written, so an achieved goal stays achieved. False if nothing has changed.
bool Reach(Player& player, const Goal& goal, int progress) {
  GoalRecord& record = RecordOf(player, goal);
  const GoalRecord before = record;
  record.progress =
      record.achieved ? goal.achieveCount : std::min(std::max(progress, before.progress), goal.achieveCount);
  record.achieved = record.progress == goal.achieveCount;
  return record != before;
}

int HighestLevel(const Player& player, int buildingID) {
  int highest = 0;
  for (const Building& building : player.account.buildings) {
    if (building.buildingID == buildingID && building.Finished())
      highest = std::max(highest, player.LevelOf(building).BuildingLv);
  }
  return highest;
}

int DosesTaken(const Player& player, const Goal& goal) {
  int doses = 0;
  for (const Hero& hero : player.account.heroes)
    for (int pill = goal.countsID; pill <= goal.countsLastID; ++pill)
      doses += TrainingSoFar(player, hero, game::TrainType::EatHealthyProducts, pill).level;
  return doses;
}

// ShownOf returns the progress that can be read from the motel itself, however it came about. Nothing for goals whose
// happenings must be counted.
std::optional<int> ShownOf(const Player& player, const Goal& goal) {
  if (goal.counts == kLevel) return HighestLevel(player, goal.countsID);
  if (goal.counts == happened::kPillTaken) return DosesTaken(player, goal);
  return std::nullopt;
}

bool Counts(const Goal& goal, const Happening& happening) {
  const bool changesLevel = happening.what == happened::kBuilt || happening.what == happened::kRaised;
  return (goal.counts == kLevel ? changesLevel : goal.counts == happening.what) &&
         (goal.countsType == 0 || goal.countsType == happening.type) &&
         (goal.countsID == 0 || (happening.id >= goal.countsID && happening.id <= goal.countsLastID));
}

// StepsOf counts items one by one. Any other happening counts once, whatever its amount.
int StepsOf(const Happening& happening) {
  return happening.type == 0 ? 1 : happening.amount;
}

void CountTowardsGoals(Player& player, const Happening& happening) {
  json::array changed;
  for (const auto& [id, goal] : player.design.All<Goal>()) {
    if (!Counts(*goal, happening)) continue;
    const int counted = RecordOf(player, *goal).progress + StepsOf(happening);
    if (Reach(player, *goal, ShownOf(player, *goal).value_or(counted)))
      changed.push_back(WriteNested(RecordOf(player, *goal)));
  }
  if (!changed.empty()) player.Push("OnUpdateAchievement", {{"achievements", changed}});
}

// OpenBook brings all goals up to date: what is already there counts as well, and the table may have changed since the
// last time.
void OpenBook(Player& player) {
  for (const auto& [id, goal] : player.design.All<Goal>()) Reach(player, *goal, ShownOf(player, *goal).value_or(0));
}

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
