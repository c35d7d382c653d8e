// Campaigns are whole weeks at the motel, played through the servers' own routes. Each test prints its ledger, by which
// the tables are tuned: build/quick/services_tests --gtest_filter='*Campaign*'
//
// The limits catch a month that cannot be played, and what nobody needs. They lie well beyond what luck brings, so that
// any table may be changed: no price is tuned to keep a limit.
#include "engine/core/Files.h"
#include "engine/core/Random.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/Items.h"
#include "services/motel/Heroes.h"
#include "tests/services/campaign/Chores.h"
#include "tests/support/engine/WorldTest.h"

namespace services {
namespace {

class Campaign : public engine::WorldTest {
 protected:
  explicit Campaign(int seed = 1) : home(engine::Files::Persistent(), design, uint32_t(seed)) {
    engine::Random::Seed(uint64_t(seed));
  }
  ~Campaign() override { std::cout << home.ledger.Text(design) << home.ledger.Month(); }

  int DoorPercent(int day) { return home.ledger.pages.at(size_t(day - 1)).doorPercent; }
  // DayOfTower returns the first day that ended with a tower of that level; 0 if none did.
  int DayOfTower(int level) {
    for (const DayPage& page : home.ledger.pages)
      if (page.towerLevel >= level) return page.day;
    return 0;
  }

  const Design design{engine::Files::Package()};
  Household home;
};

class CampaignOfAMonth : public Campaign, public testing::WithParamInterface<int> {
 protected:
  CampaignOfAMonth() : Campaign(GetParam()) {}

  void SpendAMonth(int daysForAnOuting) {
    for (int day = 1; day <= 30; ++day) SpendADay(home, day % daysForAnOuting == 0 ? 1 : 0);
  }

  void ExpectAFairMonth() {
    for (int day = 1; day <= 30; ++day) EXPECT_GT(DoorPercent(day), 0) << "day " << day;
    const Ledger& ledger = home.ledger;
    std::cout << "After mending, the guests left " << ledger.LeftByGuests(0) << ", " << ledger.LeftByGuests(1)
              << " and " << ledger.LeftByGuests(2) << " PB in ten nights each\n";
    constexpr int kLuck = 60;  // three guests more or fewer in ten nights
    EXPECT_LE(ledger.LeftByGuests(0), ledger.LeftByGuests(1) + kLuck);
    EXPECT_LE(ledger.LeftByGuests(1), ledger.LeftByGuests(2) + kLuck);
    ExpectEverythingToBeOfUse();
    const int kits = home.Count({ItemType::Other, game::rules::kRepairKit});
    int damage = 0;
    for (int day = 21; day <= 30; ++day) damage += ledger.pages.at(size_t(day - 1)).doorDamage;
    const float aNight = float(damage) / 10 / kHitPointsOfAKit;
    std::cout << kits << " repair kits left, and " << aNight << " needed a night\n";
    EXPECT_LT(float(kits), 10 * aNight) << "repair kits are no concern";
    const float suppers = FoodInTheLarder() / float(FoodForTheNight(home.Motel()));
    std::cout << "The larder holds " << suppers << " suppers\n";
    EXPECT_LT(suppers, 20) << "food is no concern";
  }

  // FoodFrom returns the food that the kitchen makes of one piece, in the poorest dish that takes it.
  float FoodFrom(const ItemInfo& ingredient) {
    std::optional<float> least;
    for (const auto& [id, dish] : design.All<game::Item_20CoFoFix>()) {
      int pieces = 0;
      bool takesIt = false;
      for (const ItemInfo& part : dish->Materials()) {
        pieces += part.itemCount;
        takesIt |= part.itemType == ingredient.itemType && part.itemID == ingredient.itemID;
      }
      const float each = float(dish->FoodPlus) / float(pieces);
      if (takesIt) least = std::min(least.value_or(each), each);
    }
    return least.value_or(0);
  }

  float FoodInTheLarder() {
    float food = float(home.Count(Food(0)));
    for (const auto& [id, row] : design.All<game::Item_19OrMaFoFix>())
      food += FoodFrom({row->itemType, id}) * float(home.Count({row->itemType, id}));
    return food;
  }

  std::string NameOf(const ItemInfo& currency) {
    return currency.itemType == ItemType::Gas ? "Petrol"
                                              : design.FindItem(int(currency.itemType), currency.itemID)->itemName;
  }

  // UsedADay returns the average of the week around `day`.
  float UsedADay(const ItemInfo& currency, int day) {
    const int first = std::max(1, std::min(day - 3, 24)), last = first + 6;
    return float(home.ledger.Spent(currency, first, last)) / 7;
  }

  // LeftLying returns what has lain unused for three evenings, so the latest finds do not count.
  int LeftLying(const ItemInfo& currency, int day) {
    const auto evening = [&](int any) { return CountIn(home.ledger.pages.at(size_t(any - 1)).stock, currency); };
    return std::min({evening(day - 2), evening(day - 1), evening(day)});
  }

  void ExpectEverythingToBeOfUse() {
    for (const ItemInfo& currency : {Food(0), Water(0), Fuel(0), Pb(0)}) ExpectNotIdle(currency);
    ExpectSomethingShortNowAndThen();
  }

  // ExpectNotIdle finds what nobody needs: it lies idle while there is enough for ten days. A lucky drive, or saving up
  // for a building, brings that much for a day or two.
  void ExpectNotIdle(const ItemInfo& currency) {
    constexpr size_t kAWhile = 5;
    std::vector<int> idle;
    for (int day = 3; day <= 30; ++day)
      if (float(LeftLying(currency, day)) > 10 * UsedADay(currency, day)) idle.push_back(day);
    EXPECT_LE(idle.size(), kAWhile) << NameOf(currency) << " lies idle on days " << testing::PrintToString(idle);
  }

  // Something is short if it will be gone within a day. Luck brings up to six days on which nothing is.
  void ExpectSomethingShortNowAndThen() {
    constexpr int kTooLong = 10;
    for (int day = 3, plenty = 0; day <= 30; ++day) {
      const bool isShort = std::ranges::any_of(kCurrencies, [&](const ItemInfo& currency) {
        return float(CountIn(home.ledger.pages.at(size_t(day - 1)).stock, currency)) < UsedADay(currency, day);
      });
      plenty = isShort ? 0 : plenty + 1;
      EXPECT_LT(plenty, kTooLong) << "nothing is short up to day " << day;
    }
  }

  // The next goal is shown only when the reward of the one before has been taken. So a goal that takes weeks hides many
  // that the player has already reached.
  void ExpectNoGoalsToBeHeldBack() {
    constexpr int kAFew = 6;
    for (const DayPage& page : home.ledger.pages)
      EXPECT_LE(page.goalsHeldBack, kAFew) << "behind " << page.goalInFront << " on day " << page.day;
  }

  const std::array<ItemInfo, 5> kCurrencies{Food(0), Water(0), Fuel(0), Pb(0), Petrol(0)};
};

TEST_P(CampaignOfAMonth, LeadsADiligentPlayerToTheHighestTower) {
  SpendAMonth(1);
  for (int day = 31; day <= 35 && DayOfTower(5) == 0; ++day) SpendADay(home, 1);
  const int second = DayOfTower(2), third = DayOfTower(3), fourth = DayOfTower(4), fifth = DayOfTower(5);
  std::cout << "The tower's levels came on days " << second << ", " << third << ", " << fourth << " and " << fifth
            << "\n";
  // Levels that come later are too dear. If the last one comes sooner, there is nothing to build for in half of the
  // month.
  EXPECT_LE(second, 3);
  EXPECT_LE(third, 7);
  EXPECT_LE(fourth, 14);
  EXPECT_GE(fifth, 15);

  EXPECT_GE(DoorPercent(1), 90);
  EXPECT_LT(DoorPercent(1), 100);
  ExpectAFairMonth();
  ExpectNotIdle(Petrol(0));
  ExpectNoGoalsToBeHeldBack();
  for (const auto& [kind, count] : StockOf(home.Motel().account)) {
    const ItemInfo item{kind.first, kind.second};
    const bool isMaterial = kind.first >= ItemType::Material_Rubbish && kind.first <= ItemType::Components;
    if (!isMaterial || home.ledger.Earned(item) < 100) continue;  // of rare ones, luck decides how many are left
    EXPECT_GT(home.ledger.Spent(item), home.ledger.Earned(item) / 4)
        << design.FindItem(int(kind.first), kind.second)->itemName << " is not needed";
  }
}

TEST_P(CampaignOfAMonth, IsFairToAPlayerWhoGoesOutEveryOtherDay) {
  SpendAMonth(2);
  EXPECT_GE(DayOfTower(4), 1);
  ExpectAFairMonth();
}

TEST_P(CampaignOfAMonth, LeavesNothingIdleForAPlayerWhoGoesOutTwiceADay) {
  for (int day = 1; day <= 30; ++day) SpendADay(home, 2);
  ExpectEverythingToBeOfUse();
}

INSTANTIATE_TEST_SUITE_P(Seeds, CampaignOfAMonth, testing::Range(1, 4));

TEST_F(Campaign, ADoorThatIsNeitherMendedNorRaisedFallsWithinAWeek) {
  for (int day = 1; day <= 7; ++day) ComeThroughTheNight(home);
  EXPECT_GE(DoorPercent(2), 80);
  EXPECT_EQ(DoorPercent(7), 0);
}

// SpendAPoorDay is a day without an outing, with one round through the motel, and without buying fuel.
void SpendAPoorDay(Household& home, bool asleep) {
  TakeAllowances(home);
  LookAfterAll(home);
  ComeThroughTheNight(home, asleep);
}

TEST_P(CampaignOfAMonth, IsNoWorseForAPoorPlayerOnWatchThanAsleep) {
  const std::filesystem::path folder = engine::Files::Persistent() / "sleeper";
  std::filesystem::create_directory(folder);
  Household sleeper(folder, design, uint32_t(GetParam()));
  int onWatch = 0, asleep = 0, watchersGuests = 0, sleepersGuests = 0;
  for (int day = 1; day <= 30; ++day) {
    SpendAPoorDay(home, false);
    SpendAPoorDay(sleeper, true);
    onWatch += DoorPercent(day);
    asleep += sleeper.ledger.pages.at(size_t(day - 1)).doorPercent;
    watchersGuests += home.Page().guestFees;
    sleepersGuests += sleeper.Page().guestFees;
  }
  std::cout << sleeper.ledger.Text(design) << "The door stood at " << onWatch / 30 << "% after nights on watch and at "
            << asleep / 30 << "% after nights asleep; guests left " << watchersGuests << " and " << sleepersGuests
            << " PB\n";
  EXPECT_GE(onWatch, asleep);
  EXPECT_GE(watchersGuests, sleepersGuests);
  for (Household* motel : {&home, &sleeper})
    for (const Building& building : motel->Motel().account.buildings)
      EXPECT_TRUE(building.status != BuildState::Broken || building.Is(BuildType::DefenseDoor) ||
                  building.Is(BuildType::SignalTower))
          << motel->Motel().TypeOf(building).BuildingName;
}

TEST_F(Campaign, ARuinWithoutAnythingLeadsBackToAMotel) {
  for (int day = 1; day <= 8; ++day) SpendADay(home, 1);
  home.For("the ruin");
  home.Do([](Player& player) {
    Resources& resource = player.account.resource;
    resource.food = resource.water = resource.fuel = resource.pb = resource.score = 0;
    resource.gas = 0;
    player.account.items.clear();
    for (Building& building : player.account.buildings) player.Mend(building, -building.curHp);
    return Code::Ok;
  });
  for (int day = 9; day <= 20; ++day) SpendADay(home, 1);
  EXPECT_GT(DoorPercent(20), 30);
  EXPECT_GE(home.Count(Food(0)), FoodForTheNight(home.Motel()));
  for (const Building& building : home.Motel().account.buildings)
    EXPECT_NE(building.status, BuildState::Broken) << home.Motel().TypeOf(building).BuildingName;
}

}  // namespace
}  // namespace services
