/*
 * Checks a dictionary whose walking order is that of its slots, since callers can come to depend
 * on that order. A removal leaves a gap, later additions fill the gaps from the newest to the
 * oldest, and only then does the dictionary grow at its end. The tests follow this through copies,
 * through changes made during a walk and through values that change the dictionary while they are
 * destroyed. A long random run is compared with std::map.
 */
#include "engine/core/Dictionary.h"

#include <gtest/gtest.h>

#include <map>
#include <random>

namespace engine {
namespace {

using Keys = std::vector<int>;

// Setting a key that exists keeps its place, and adding it again is refused. Removing 50 and then
// 40 frees slots 0 and 2, so 1 goes to slot 2, 2 to slot 0 and 3 to the end.
TEST(Dictionary, WalksInInsertionOrderAndReusesTheLastFreedSlotFirst) {
  Dictionary<int, int> numbers{{50, 0}, {10, 0}, {40, 0}, {20, 0}};
  numbers.Set(10, 1);
  EXPECT_FALSE(numbers.Add(40, 1));
  EXPECT_EQ(numbers.Keys(), (Keys{50, 10, 40, 20}));

  numbers.Remove(50);
  numbers.Remove(40);
  for (const int key : {1, 2, 3}) numbers.Add(key, 0);
  EXPECT_EQ(numbers.Keys(), (Keys{2, 10, 1, 20, 3}));

  // The gap left by 10 must be forgotten by Clear, or 7 and 8 could land out of order.
  numbers.Remove(10);
  numbers.Clear();
  for (const int key : {7, 8}) numbers.Add(key, 0);
  EXPECT_EQ(numbers.Keys(), (Keys{7, 8}));
}

// Removing 5 and then 1 leaves slot 0 as the newest gap and slot 4 as the older, so 7, 8 and 9 go
// to slot 0, slot 4 and the end. The copy must have the same gaps in the same order, and be
// untouched by what is added to the original.
TEST(Dictionary, ACopyHasTheGapsOfItsOriginal) {
  Dictionary<int, int> original;
  for (int key = 1; key <= 6; ++key) original.Add(key, -key);
  for (const int key : {5, 1}) original.Remove(key);
  Dictionary<int, int> copy = original;
  for (auto* numbers : {&original, &copy}) {
    for (const int key : {7, 8, 9}) numbers->Add(key, 0);
    EXPECT_EQ(numbers->Keys(), (Keys{7, 2, 3, 4, 8, 6, 9}));
    EXPECT_EQ(numbers->Get(6), -6);
  }
}

TEST(Dictionary, AWalkMeetsNewEntriesOnlyIfTheirSlotLiesAhead) {
  Dictionary<int, int> numbers{{1, 0}, {2, 0}, {3, 0}};
  Keys met;
  for (const auto& entry : numbers) {
    const int key = entry.first;
    met.push_back(key);
    if (key != 2) continue;
    numbers.Remove(1);
    numbers.Add(10, 0);  // into a slot that the walk has passed
    // The only gap is filled by now, so 11 goes to the end, where the walk still has to come. Then
    // the entry it stands on is removed, and it must go on from there.
    numbers.Add(11, 0);
    numbers.Remove(2);
  }
  EXPECT_EQ(met, (Keys{1, 2, 3, 11}));
}

TEST(Dictionary, ValuesKeepTheirAddressAndMayUseTheDictionaryAsTheyEnd) {
  Dictionary<std::string, std::shared_ptr<void>> things;
  const auto* first = &things["first"];
  // A shared_ptr made with a deleter runs it even for a null pointer, so this value adds an entry
  // in the middle of its own removal.
  things.Add("noisy", std::shared_ptr<void>(nullptr, [&](void*) { things.Add("last words", nullptr); }));
  for (int i = 0; i < 1000; ++i) things.Add(std::to_string(i), nullptr);
  things.Remove("noisy");
  EXPECT_EQ(things.Find("first"), first);
  // The new entry is at the end, so the slot of "noisy" was not handed out while its value was
  // ending.
  EXPECT_EQ(things.Keys().back(), "last words");
}

TEST(Dictionary, AgreesWithAStandardMapThroughRandomChanges) {
  std::mt19937 random(7);
  Dictionary<int, int> ours;
  std::map<int, int> theirs;
  for (int step = 0; step < 20000; ++step) {
    const int key = int(random() % 500);
    if (random() % 3 == 0)
      ASSERT_EQ(ours.Remove(key), theirs.erase(key) == 1);
    else
      ASSERT_EQ(ours.Add(key, step), theirs.emplace(key, step).second);
  }
  // Equal sizes make a walk over one side enough: if each of our keys is in the map, none of the
  // map's can be missing here.
  ASSERT_EQ(ours.Size(), theirs.size());
  for (const auto& [key, value] : ours) EXPECT_EQ(theirs.at(key), value);
}

}  // namespace
}  // namespace engine
