// The results of loot rolls, and the entries that use up a draw.
#include "game/Common.h"
#include "game/data/rules/LootRolls.h"

#include <deque>

#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

// Scripted draws stand in for chance, so a test fixes the result of a roll and also the number,
// order and range of its draws.
class LootRollsTest : public WorldTest {
 protected:
  using Stacks = std::vector<SearchListData>;
  static constexpr ItemType kKind = ItemType::Misc;

  // An item's quality is its id's first digit; ids from 90 on are in no table.
  Stacks Roll(decltype(loot::RollCapped)* roll, const BonusConfigFix& row, std::deque<int> draws) {
    // Look-ups share this one item and overwrite its quality, so a roll must read the quality
    // before it looks up the next id.
    Item_Fix item;
    const auto findItem = [&](ItemType, int id) {
      item.itemQuality = id / 10;
      return id < 90 ? &item : nullptr;
    };
    const LootList list = roll(row, findItem, [&](int least, int end) {
      // A roll that asks for more draws than the script holds throws here; one that asks for fewer
      // fails the check for leftovers below.
      const int drawn = draws.at(0);
      draws.pop_front();
      EXPECT_TRUE(least <= drawn && drawn < end) << drawn;
      return drawn;
    });
    EXPECT_TRUE(draws.empty());
    return loot::Remaining(list);
  }

  static BonusConfigData Entry(int id, int weight = 0) { return {kKind, id, 1, 9, 0, 0, weight}; }
  static BonusConfigData Nothing(int weight) { return {.weight = weight, .isEmpty = true}; }
};

TEST_F(LootRollsTest, TheCappedRollKeepsTheBestOfThoseThatWin) {
  BonusConfigFix row;
  row.safeList = {Entry(99), Entry(10)};
  row.randomList = {Entry(41, 20), Nothing(100), Entry(20, 50), Entry(98, 100), Entry(40, 80), Entry(50, 5)};
  row.RandomMax = 2;
  // The first 3 is the amount of the safe item 10. A chance equal to its weight wins, as 80 does
  // for item 40, while 6 against 5 loses. Items 40 and 41 beat item 20 by quality, and only then
  // are their amounts 4 and 5 drawn.
  EXPECT_EQ(Roll(loot::RollCapped, row, {3, 20, 50, 1, 80, 6, 4, 5}),
            (Stacks{{kKind, 10, 3}, {kKind, 40, 4}, {kKind, 41, 5}}));

  row.RandomMax = -1;
  // The chances are still drawn when no winner may be kept, but no amounts follow.
  EXPECT_EQ(Roll(loot::RollCapped, row, {3, 1, 1, 1, 1, 1}), (Stacks{{kKind, 10, 3}}));

  row.RandomMax = 1;
  row.randomList = {Entry(10, 100)};
  // Item 10 wins and its amount 9 is drawn, but the safe list has already given it, so the stack
  // stays at 3 and a complaint is logged.
  EXPECT_EQ(Roll(loot::RollCapped, row, {3, 100, 9}), (Stacks{{kKind, 10, 3}}));
  EXPECT_EQ(TakeComplaints(), std::vector<std::string>{"0WrongId!!!10"});
}

TEST_F(LootRollsTest, TheWeightedRollDrawsNothingTwice) {
  BonusConfigFix row;
  row.randomList = {Entry(10, 3), Nothing(2), Entry(99, 1), Entry(20, 7)};
  row.RandomMax = 5;
  // The 4 is the number of picks. Then 3 falls within item 10's weight and 8 is its amount; 2 hits
  // the empty entry, 1 the unknown id, and 2 item 20 with amount 9. Picked entries leave the pool.
  EXPECT_EQ(Roll(loot::RollWeighted, row, {4, 3, 8, 2, 1, 2, 9}), (Stacks{{kKind, 10, 8}, {kKind, 20, 9}}));
  // A count of 5 exceeds the row's four entries: the roll ends empty without another draw.
  EXPECT_EQ(Roll(loot::RollWeighted, row, {5}), Stacks{});
}

TEST_F(LootRollsTest, SlotsOfOneItemAddUpAndEmptySlotsAreNotAsked) {
  BounsDataFix row;
  row.item1Type = row.item2Type = row.item4Type = kKind;
  // Slot 2 has a kind but no count and slot 3 a count but no kind, so just slots 1 and 4 are
  // asked, and their 2 + 2 add up.
  row.item1Count = row.item3Count = row.item4Count = 2;
  int asked = 0;
  const LootList list = loot::RollSlots(row, [&](const BounsDataFix_Item&) { return ++asked > 0; });
  EXPECT_EQ(loot::Remaining(list), (Stacks{{kKind, 0, 4}}));
  EXPECT_EQ(asked, 2);
}

}  // namespace
}  // namespace game
