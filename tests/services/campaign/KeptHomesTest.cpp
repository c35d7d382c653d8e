// Homes that earlier versions have saved: whoever comes back to one finds all that he had, and gets on.
#include <gmock/gmock.h>

#include "engine/core/Random.h"
#include "game/data/tables/rows/Account.h"
#include "tests/services/campaign/Chores.h"
#include "tests/support/KeptHomes.h"
#include "tests/support/engine/WorldTest.h"

namespace services {
namespace {

constexpr int kOvernight = 8 * 60 * 60;
constexpr ItemInfo kTicket{ItemType::Other, 3001};  // the shop has bought them back

class KeptHome : public engine::WorldTest, public testing::WithParamInterface<std::string> {
 protected:
  KeptHome() { engine::Random::Seed(1); }
  ~KeptHome() override {
    if (HasFailure()) std::cout << home.ledger.Text(design);
  }

  void ExpectNothingLost() {
    for (const Building& building : kept.buildings) {
      const Building* found = home.Motel().FindBuilding(building.buildingGUID);
      ASSERT_TRUE(found) << building.buildingGUID;
      EXPECT_EQ(found->buildingLvID, building.buildingLvID);
      EXPECT_GE(found->curHp, building.curHp);
    }
    for (const auto& [kind, count] : StockOf(kept))
      if (kind != std::pair(kTicket.itemType, kTicket.itemID))
        EXPECT_GE(home.Count({kind.first, kind.second}), count) << int(kind.first) << ' ' << kind.second;
    EXPECT_EQ(home.Motel().account.heroes.size(), kept.heroes.size());
  }

  const Design design{engine::Files::Package()};
  const Account kept = MoveInto(engine::Files::Persistent(), GetParam());
  Household home{
      engine::Files::Persistent(), design, {.speed = 0, .now = kept.clock + kOvernight, .tutorial = false}, kept.name};
};

TEST_P(KeptHome, LosesNothingAndPlaysOn) {
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty()) << "something was set aside";
  ExpectNothingLost();
  for (int day = 1; day <= 3; ++day) SpendADay(home, 1);
  EXPECT_EQ(home.Motel().account.day.dayCount, kept.day.dayCount + 3);
}

INSTANTIATE_TEST_SUITE_P(Each, KeptHome, testing::ValuesIn(KeptHomes()), [](const auto& home) {
  std::string name = std::filesystem::path(home.param).stem();
  std::ranges::replace(name, '-', '_');
  return name;
});

}  // namespace
}  // namespace services
