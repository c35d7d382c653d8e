// BonusTest rolls a row of the loot table many times and adds up the results: ./play --scene BonusTest
#pragma once

#include "engine/ui/Widgets.h"
#include "game/battle/geometry/RandomStream.h"
#include "game/data/tables/rows/Loot.h"
#include "game/data/tables/rows/Table.h"

namespace game {

// An item, and how often it was found.
struct BonusTestData {
  ItemType type{};
  int id = 0;
  std::string name{};
  int num = 0;
  Ref<Object> obj{};
  FIELDS(BonusTestData, type, id, name, num, obj)

  bool operator==(const BonusTestData& other) const { return type == other.type && id == other.id; }
};

// TestDataShow is a row of the result.
class TestDataShow : public Component {
 public:
  BonusTestData data;
  Ref<ui::Text> tpye, id, name, num;
  FIELDS(TestDataShow, data, tpye, id, name, num)

  void Init(const BonusTestData& entry);
  void Replace(int count);
};

class BonusTest : public Component {
 public:
  Ref<Object> row;  // the pattern of the rows
  Ref<ui::Button> go;
  Ref<ui::Text> randomCountTxt;
  Ref<ui::InputField> inputValue, inputNumValue;
  std::vector<BonusTestData> safeList, randomList, baodiList;
  Ref<Object> safeGrid, randomGrid, baodi;
  RandomStream randomService{10};
  int random = 0;  // the number of weighted draws since the start
  FIELDS(BonusTest, row, go, randomCountTxt, inputValue, inputNumValue, safeList, randomList, baodiList, safeGrid,
         randomGrid, baodi, random)

  void GO();      // rolls as containers are filled
  void GO_New();  // rolls each entry by its own chance, and keeps the best

  void InitSearchList(int bonusId);
  void InitSearchList_NewMethod(int bonusId);
  void AddItem(ItemType type, int id, const std::string& name, int count, bool isSafe);
  void Add(ItemType type, int id, const std::string& name, int count);
  void InitGrid();

  void OnCreated() override;
  void OnStarted() override;

 private:
  using Rolled = std::vector<BonusTestData>;  // the result of one roll

  void Start(void (BonusTest::*roll)(int));
  const BonusConfigFix* Row(int bonusId) const;
  int CountOf(const BonusConfigData& entry) { return randomService.Int(entry.minNum, entry.maxNum + 1); }
  void RollSafe(const BonusConfigFix& bonus, Rolled& rolled, const std::function<void(const BonusTestData&)>& add);
  void Draw(std::vector<BonusConfigData>& pool, int bonusId, Rolled& rolled);
  void Put(std::vector<BonusTestData>& list, const Ref<Object>& grid, BonusTestData entry);

  Table<BonusConfigFix> bonusConfigFix;
};

}  // namespace game
