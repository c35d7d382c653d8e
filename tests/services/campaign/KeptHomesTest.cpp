// Homes that earlier versions have saved: a player who returns to one must find everything that was there, and be able
// to go on.
#include <gmock/gmock.h>

#include "engine/core/Random.h"
#include "game/data/rules/Names.h"
#include "game/data/tables/rows/Account.h"
#include "services/motel/Heroes.h"
#include "tests/services/campaign/Chores.h"
#include "tests/support/KeptHomes.h"
#include "tests/support/engine/WorldTest.h"

namespace services {
namespace {

// Added to the saved clock, this opens the home 28,800 seconds after it was kept, so the checks
// also cover what the player finds after a night away.
constexpr int kOvernight = 8 * 60 * 60;
constexpr ItemInfo kTicket{ItemType::Other, 3001};  // the shop has bought these back

class KeptHome : public engine::WorldTest, public testing::WithParamInterface<std::string> {
 protected:
  // A constructor's body runs after its members are initialised, so this seed fixes the draws from
  // here on, with the home already open.
  KeptHome() { engine::Random::Seed(1); }
  ~KeptHome() override {
    // The ledger is long, so it is printed only after a failed check, to show what the days played
    // had brought in and used up.
    if (HasFailure()) std::cout << home.ledger.Text(design);
  }

  // Compares the account as it was kept with the home as it was opened. Hit points and stocks may
  // have grown overnight, so they have only a lower bound, while building levels and the number of
  // heroes must match exactly. A missing building ends this method, but not the test that called
  // it.
  void ExpectNothingLost() {
    for (const Building& building : kept.buildings) {
      const Building* found = home.Motel().FindBuilding(building.buildingGUID);
      ASSERT_TRUE(found) << building.buildingGUID;
      EXPECT_EQ(found->buildingLvID, building.buildingLvID);
      EXPECT_GE(found->curHp, building.curHp);
      EXPECT_EQ(found->status == BuildState::Broken, IsBroken(design, *found)) << "by today's rule";
    }
    for (const auto& [kind, count] : StockOf(kept)) {
      if (kind == std::pair(kTicket.itemType, kTicket.itemID)) continue;
      EXPECT_GE(home.Count({kind.first, kind.second}), count) << int(kind.first) << ' ' << kind.second;
    }
    EXPECT_EQ(home.Motel().account.heroes.size(), kept.heroes.size());
  }

  // Goals that are reached can be claimed, and all pills that heroes have ever taken count.
  void ExpectGoalsToFollowTheTable() {
    // The goal book is read in its saved form, so the check covers what is written to disk.
    const json::value book = WriteAccount(home.Motel().account).at_pointer("/states/GoalBook/records");
    for (const json::value& record : book.as_array()) {
      const auto number = [&](const char* key) { return engine::JsonValue<int>(record.as_object(), key); };
      const auto& goal = design.Get<game::AchievementFixData>(number("achievementID"));
      // A goal counts as achieved exactly when its progress equals the table's count: with a count
      // of 5, progress 4 must be open and 5 achieved. The next check keeps progress from running
      // past the count.
      EXPECT_EQ(number("achieved"), number("progress") == goal.achieveCount) << goal.desc << number("progress");
      EXPECT_LE(number("progress"), goal.achieveCount) << goal.desc;
      if (goal.counts != "PillTaken") continue;
      // Progress stops at the goal's count: 12 doses taken against a goal of 10 must show 10.
      EXPECT_EQ(number("progress"), std::min(Serums(), goal.achieveCount));
    }
  }

  // Adds up the level that each hero has reached in this one training, which stands for the doses
  // taken.
  int Serums() {
    int doses = 0;
    for (const Hero& hero : home.Motel().account.heroes)
      doses += TrainingSoFar(home.Motel(), hero, game::TrainType::EatHealthyProducts, 10001).level;
    return doses;
  }

  const Design design{engine::Files::Package()};
  // The order of these members matters: the saved home must be moved into the folder before `home`
  // opens it, and `home` takes its clock and name from `kept`.
  const Account kept = MoveInto(engine::Files::Persistent(), GetParam());
  Household home{engine::Files::Persistent(),
                 design,
                 {.speed = 0, .now = kept.clock + kOvernight, .tutorial = false},
                 std::string(game::rules::Trimmed(kept.name))};
};

TEST_P(KeptHome, LosesNothingAndPlaysOn) {
  // Asked before any day is played, so that a complaint can only stem from opening the home.
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty()) << "something was set aside";
  ExpectNothingLost();
  ExpectGoalsToFollowTheTable();
  for (int day = 1; day <= 3; ++day) SpendADay(home, 1);
  EXPECT_EQ(home.Motel().account.day.dayCount, kept.day.dayCount + 3);
  ExpectGoalsToFollowTheTable();
  // This one must stop the test, because the message below reads the description through the same
  // pointer.
  ASSERT_TRUE(home.GoalInHand());
  EXPECT_FALSE(home.goalsReachedAt.contains(home.goals.front()))
      << "no reward was taken for " << home.GoalInHand()->desc;
}

INSTANTIATE_TEST_SUITE_P(Each, KeptHome, testing::ValuesIn(KeptHomes()), NameOfKeptHome);

}  // namespace
}  // namespace services
