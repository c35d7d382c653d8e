// Item_Fix is what every item row has, whatever its kind: how the item is shown, what it weighs and what it is worth.
#pragma once

#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

enum class ItemChangeRule {
  None,
  Misc,
  Spoils,
  Live_Water,
  Live_Fuel,
  Live_Food,
  Water,
  Fuel,
  Food,
  Live_Pb,
  Pb,
  Live_Renown,
  Renown,
  Live_Score,
  Score,
  Live_Gasoline,
  Gasoline
};
ENUM(ItemChangeRule, None, Misc, Spoils, Live_Water, Live_Fuel, Live_Food, Water, Fuel, Food, Live_Pb, Pb, Live_Renown,
     Renown, Live_Score, Score, Live_Gasoline, Gasoline)

enum class ItemIconType {
  None,
  IronPipe,
  Firstaidkit,
  Gland,
  Meat,
  Strengthening,
  Sharp,
  Stone,
  Herb,
  Sundrie,
  Gluing,
  Fiber,
  Painkiller
};
ENUM(ItemIconType, None, IronPipe, Firstaidkit, Gland, Meat, Strengthening, Sharp, Stone, Herb, Sundrie, Gluing, Fiber,
     Painkiller)

struct Item_Fix : StaticFix {
  int itemID = 0, absoluteId = 0;
  std::string itemName{};
  ItemType itemType{};
  int detailedType = 0;
  int patchType = 0;    // 1: listed by the repair-tool shop
  int itemQuality = 0;  // 0 to 6
  int GoodsValue = 0, ScoreValue = 0;
  std::string Desc{};
  ItemIconType iconType{};
  ItemChangeRule ChangeRule{};  // what the item becomes at the end of an outing
  int CrushPoint = 0, CrushBonusID = 0;
  int itemWeight = 0;  // grams
  std::string atlasName{}, iconName{};
  int time = 0;  // the time for using one
  int noDrop = 0;
  FIELDS(Item_Fix, itemID, absoluteId, itemName, itemType, detailedType, patchType, itemQuality, GoodsValue, ScoreValue,
         Desc, iconType, ChangeRule, CrushPoint, CrushBonusID, itemWeight, atlasName, iconName, time, noDrop)

  int Index() const override { return itemID; }

  // GetColorString writes `name` in the rich-text colour of this item's quality.
  std::string GetColorString(const std::string& name) const;
  std::string ToString() const;
};

}  // namespace game
