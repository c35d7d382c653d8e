// LootHolder is what a box in the open and a container in a house have in common: a row of the thing table, and loot
// that is drawn only once. What has been taken stays in the list with a count of 0.
#pragma once

#include <optional>

#include "game/data/roles/HudSources.h"
#include "game/data/rules/LootRolls.h"
#include "game/data/tables/rows/Things.h"
#include "game/offline/Names.h"

namespace game::offline {

inline constexpr int kHaulRow = 91001, kDefaultDropRow = 91002;

class IContentBase {
 public:
  virtual ~IContentBase() = default;

  std::shared_ptr<LootList> itemDic;  // null counts as empty
};

class LootHolder : public IContentBase {
 public:
  bool isDesWhenEmpty = false;
  float searchSpeed = 0;  // seconds
  bool isEmpty = false;   // from the start, or once an NPC has searched it; the hero does not set it
  float stopDis = 0;
  std::string thingName;
  OffLineType searchType{};
  std::shared_ptr<Thing_OffLineFix> fix;

  float SearchSpeed() const { return searchSpeed; }

  std::optional<SearchListData> GetPoolItem(ItemType type, int id);
  void SetPoolItem(ItemType type, int id, int num);      // only onto a stack that was there
  std::vector<SearchListData> GetAllAndClearPoolItem();  // the best items first
  std::vector<SearchListData> GetAllAndItem();
  bool HoldsSomething() const;

  virtual void PostRows() = 0;  // to the HUD's item list
  virtual void OnCollectableDestroy() = 0;

 protected:
  bool TakeRow(int id);  // false if there is none
  void Fill(std::optional<LootList> loot);
  std::vector<RoleItemListPanelSetItemData> Rows();
};

}  // namespace game::offline
