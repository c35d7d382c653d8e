/*
 * Rolls one row of the loot table as often as asked and adds up the items in lists on the screen.
 * Start reads the row's id and the number of rolls, clears the last results and calls one of two
 * roll methods. Both begin with the safe list and keep a Rolled for the single roll, against which
 * the random items are checked; Put then merges the finds of all rolls. Everything draws from
 * randomService, which Start does not reset, so each extra or missing call changes the results
 * after it.
 */
#include "game/debug/rolls/BonusTest.h"

#include "engine/core/Format.h"
#include "engine/core/Strings.h"
#include "engine/scene/Template.h"
#include "game/data/loot/BonusUtil.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

std::string ItemName(const BonusConfigData& entry) {
  const Item_Fix* item = StaticData::Current().FindItem(entry.type, entry.id);
  return item ? item->itemName : "";
}

// SpreadWeights gives each entry its range of a weighted draw, and returns the sum of the weights.
int SpreadWeights(std::vector<BonusConfigData>& pool) {
  int sum = 0;
  for (BonusConfigData& entry : pool) {
    // Weights of 3, 5 and 2 give the ranges 1 to 3, 4 to 8 and 9 to 10, and the sum 10. An entry
    // of weight 0 ends before it starts, so no number falls on it.
    entry.minWeight = sum + 1;
    entry.maxWeight = sum += entry.weight;
  }
  return sum;
}

}  // namespace

void TestDataShow::Init(const BonusTestData& entry) {
  HOOK(&TestDataShow::Init, this, entry);
  data = entry;
  tpye->SetText(std::string(EnumName(entry.type)));
  id->SetText(std::to_string(entry.id));
  name->SetText(entry.name);
  num->SetText(std::to_string(entry.num));
}

void TestDataShow::Replace(int count) {
  HOOK(&TestDataShow::Replace, this, count);
  num->SetText(std::to_string(count));
}

void BonusTest::OnCreated() {
  bonusConfigFix = StaticData::Current().GetBonusConfigFixData();
}

void BonusTest::OnStarted() {
  const kit::Node page(this);
  page["GO"].OnClick(Act<&BonusTest::GO>(this));
  page["GO_New"].OnClick(Act<&BonusTest::GO_New>(this));
}

void BonusTest::GO() {
  HOOK(&BonusTest::GO, this);
  Start(&BonusTest::InitSearchList);
}

void BonusTest::GO_New() {
  HOOK(&BonusTest::GO_New, this);
  Start(&BonusTest::InitSearchList_NewMethod);
}

void BonusTest::Start(void (BonusTest::*roll)(int)) {
  random = 0;
  const auto bonusId = ParseInt(inputValue->GetText()), times = ParseInt(inputNumValue->GetText());
  // This asks whether the texts are numbers, not which: with 0 rolls the lists are just cleared.
  if (!bonusId || !times) return Log::Error("输入不合法");
  InitGrid();
  for (int i = 0; i < *times; ++i) (this->*roll)(*bonusId);
}

const BonusConfigFix* BonusTest::Row(int bonusId) const {
  const auto* found = bonusConfigFix.Find(bonusId);
  return found ? found->get() : nullptr;
}

// RollSafe finds an item twice if the safe list names it twice.
void BonusTest::RollSafe(const BonusConfigFix& bonus, Rolled& rolled,
                         const std::function<void(const BonusTestData&)>& add) {
  for (const BonusConfigData& entry : bonus.safeList) {
    // An entry without a known item is skipped before CountOf, so it takes no number from the
    // stream.
    if (!StaticData::Current().FindItem(entry.type, entry.id)) continue;
    rolled.push_back({entry.type, entry.id, ItemName(entry), CountOf(entry)});
    add(rolled.back());
  }
}

void BonusTest::InitSearchList(int bonusId) {
  HOOK(&BonusTest::InitSearchList, this, bonusId);
  const BonusConfigFix* bonus = Row(bonusId);
  if (!bonus) return randomCountTxt->SetText("没有这个奖励Id");
  Rolled rolled;
  RollSafe(*bonus, rolled,
           [this](const BonusTestData& item) { AddItem(item.type, item.id, item.name, item.num, true); });
  // The safe items of this roll have already been added, and they stay in the list when the method
  // returns here or below.
  if (bonus->randomList.empty()) return randomCountTxt->SetText("奖励池为空");
  // The + 1 is there to include RandomMax: 2 and 4 mean 2, 3 or 4 draws.
  const int draws = randomService.Int(bonus->RandomMin, bonus->RandomMax + 1);
  if (int(bonus->randomList.size()) < draws) return randomCountTxt->SetText("随机数大于奖励池长度");
  // Draw removes entries, so it gets a copy and the table's row stays whole for the next roll.
  std::vector<BonusConfigData> pool = bonus->randomList;
  random += draws;
  randomCountTxt->SetText(Format("RandomCount:{0}", random));
  for (int i = 0; i < draws; ++i) Draw(pool, bonusId, rolled);
}

// A number that falls on an empty entry, or on an item that this roll has already found, uses up the draw.
void BonusTest::Draw(std::vector<BonusConfigData>& pool, int bonusId, Rolled& rolled) {
  // The ranges are spread anew for each draw, since an entry may have left the pool and the others
  // must close the gap.
  const int drawn = randomService.Int(0, SpreadWeights(pool) + 1);
  for (auto entry = pool.begin(); entry != pool.end(); ++entry) {
    if (drawn < entry->minWeight || drawn > entry->maxWeight) continue;
    if (!entry->isEmpty) {
      // The ranges do not overlap, so no later entry can match: the draw ends without a find and
      // the entry stays in the pool.
      if (!StaticData::Current().FindItem(entry->type, entry->id)) continue;
      const BonusTestData item{entry->type, entry->id, ItemName(*entry), CountOf(*entry)};
      // The comparison ignores the count. Returning here skips the erase, so the entry can be hit
      // again by a later draw.
      if (std::ranges::count(rolled, item)) return Log::Error("{}WrongId!!!{}", bonusId, item.id);
      rolled.push_back(item);
      AddItem(item.type, item.id, item.name, item.num, false);
    }
    // The erase invalidates the loop's iterator, so the return has to follow at once.
    pool.erase(entry);
    return;
  }
}

void BonusTest::InitSearchList_NewMethod(int bonusId) {
  HOOK(&BonusTest::InitSearchList_NewMethod, this, bonusId);
  constexpr int kPercent = 100;
  const BonusConfigFix* bonus = Row(bonusId);
  if (!bonus) return;
  Rolled rolled;
  // Safe items go to the baodi list here, while safeList takes the entries that are cut off below.
  RollSafe(*bonus, rolled, [this](const BonusTestData& item) { Add(item.type, item.id, item.name, item.num); });

  std::vector<BonusConfigData> lucky;
  // Each entry is tried by itself, with its weight as a percentage: 30 passes on the numbers 1 to
  // 30, 100 always passes and 0 never does. Any number of entries can pass, even none.
  for (const BonusConfigData& entry : bonus->randomList)
    if (!entry.isEmpty && randomService.Int(1, kPercent + 1) <= entry.weight) lucky.push_back(entry);
  std::ranges::stable_sort(lucky, [](const auto& a, const auto& b) { return BonusWeightSort::Compare(a, b) < 0; });
  // The entries to keep are at the end of the sorted list. Five lucky ones and a RandomMax of 3
  // make tooMany 2, so 0 and 1 are cut off and 2 to 4 are kept. The inner min keeps the unsigned
  // subtraction from wrapping when fewer have passed, and a negative RandomMax counts as 0.
  const size_t tooMany = lucky.size() - std::min(lucky.size(), size_t(std::max(0, bonus->RandomMax)));
  for (size_t i = 0; i < tooMany; ++i) AddItem(lucky[i].type, lucky[i].id, ItemName(lucky[i]), 1, true);
  for (size_t i = tooMany; i < lucky.size(); ++i) {
    if (!StaticData::Current().FindItem(lucky[i].type, lucky[i].id)) continue;
    const BonusTestData item{lucky[i].type, lucky[i].id, ItemName(lucky[i]), CountOf(lucky[i])};
    if (std::ranges::count(rolled, item)) {
      Log::Error("{}邮!!!{}", bonusId, item.id);
      continue;
    }
    rolled.push_back(item);
    AddItem(item.type, item.id, item.name, item.num, false);
  }
}

void BonusTest::AddItem(ItemType type, int id, const std::string& name, int count, bool isSafe) {
  HOOK(&BonusTest::AddItem, this, type, id, name, count, isSafe);
  isSafe ? Put(safeList, safeGrid, {type, id, name, count}) : Put(randomList, randomGrid, {type, id, name, count});
}

void BonusTest::Add(ItemType type, int id, const std::string& name, int count) {
  HOOK(&BonusTest::Add, this, type, id, name, count);
  Put(baodiList, baodi, {type, id, name, count});
}

void BonusTest::Put(std::vector<BonusTestData>& list, const Ref<Object>& grid, BonusTestData entry) {
  // Entries match by type and id alone: 2 found earlier and 3 now become 5 on the same line.
  if (const auto known = std::ranges::find(list, entry); known != list.end()) {
    known->num += entry.num;
    return known->obj->Get<TestDataShow>()->Replace(known->num);
  }
  Object& line = Copy(*row, grid.Get());
  line.SetActive(true);
  // Init and push_back copy the entry, so obj must be set before them; Put and InitGrid find the
  // line again through the stored copy.
  entry.obj = &line;
  line.Get<TestDataShow>()->Init(entry);
  list.push_back(entry);
}

void BonusTest::InitGrid() {
  HOOK(&BonusTest::InitGrid, this);
  // Each list is emptied as its lines are destroyed, so that Put cannot find an entry whose line
  // is gone.
  for (auto* list : {&safeList, &randomList, &baodiList})
    for (const BonusTestData& entry : std::exchange(*list, {})) Destroy(entry.obj.Get());
}

TYPES(BonusTest, TestDataShow, BonusTestData);
LIVE_FIELDS(BonusTest, randomService, bonusConfigFix);

}  // namespace game
