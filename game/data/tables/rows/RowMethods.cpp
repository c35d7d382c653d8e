// The few methods of rows. They are here, with their hooks, so that the rows' headers stay plain.
#include "engine/core/Format.h"
#include "engine/script/Hook.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/data/tables/rows/Shops.h"

namespace game {
namespace {

// Levels count from 1, and the number of values sets the highest one. With five values, level 3
// reads the third, while levels 0 and 6 give 0 instead of reading outside the list.
int AtLevel(int level, std::initializer_list<int> values) {
  return level >= 1 && level <= int(values.size()) ? values.begin()[level - 1] : 0;
}

// The result is in hundredths; both base effect getters divide it by 100.
int BasicSpeed(const OfflineBuildingFixedData& row, int level) {
  return AtLevel(level, {row.BasicSpeed1, row.BasicSpeed2, row.BasicSpeed3, row.BasicSpeed4, row.BasicSpeed5});
}

}  // namespace

std::string Item_Fix::GetColorString(const std::string& name) const {
  HOOK(&Item_Fix::GetColorString, this, name);
  // The index is itemQuality, 0 to 6. Quality 3 gives "<color=#00FF00FF>" before the name, where
  // the last FF is the alpha added below.
  constexpr std::array kColours{"808080", "808080", "FFFFFF", "00FF00", "00A9FF", "FF00FF", "FFA400"};
  if (itemQuality < 0 || itemQuality >= int(kColours.size())) return name + "</color>";
  return std::string("<color=#") + kColours[itemQuality] + "FF>" + name + "</color>";
}

std::string Item_Fix::ToString() const {
  HOOK(&Item_Fix::ToString, this);
  return engine::Format(
      "<color=orange>{0}</color>\n<color=blue>类型 : {1}</color>\n<color=red>质量 : {2}</color>\n"
      "<color=grey>价值 : {3}</color>\n描述 : {4};\n<color=grey>重量 : {5}g</color>",
      itemName, itemType, itemQuality, GoodsValue, Desc, itemWeight);
}

// Adds the points of this level and of the one directly before it, not of the whole chain. With 30
// here and 20 in the previous row the result is 50, whatever came earlier. If PreBuildingLvID has
// no row, it counts as 0.
int BuildingLvFix::BuildingPoint(const Table<BuildingLvFix>& levels) const {
  HOOK(&BuildingLvFix::BuildingPoint, this, levels);
  const auto* previous = levels.Find(PreBuildingLvID);
  return BuildPointPlus + (previous ? (*previous)->BuildPointPlus : 0);
}

float ChargeShopFix::GetMoneyCount_f() const {
  HOOK(&ChargeShopFix::GetMoneyCount_f, this);
  // The cast comes before the division to keep the cents: 1999 gives about 19.99, where whole
  // numbers would give 19.
  return float(MoneyCount) / 100;
}

int OfflineBuildingFixedData::GetNeedItemWithLv(int level) const {
  HOOK(&OfflineBuildingFixedData::GetNeedItemWithLv, this, level);
  return AtLevel(level, {NeedItemCount1, NeedItemCount2, NeedItemCount3, NeedItemCount4, NeedItemCount5});
}

int OfflineBuildingFixedData::GetProgressEachEnhanceWithLv(int level) const {
  HOOK(&OfflineBuildingFixedData::GetProgressEachEnhanceWithLv, this, level);
  return AtLevel(level, {ProgressEachEnhance1, ProgressEachEnhance2, ProgressEachEnhance3, ProgressEachEnhance4,
                         ProgressEachEnhance5});
}

int OfflineBuildingFixedData::GetTransferWithLv(int level) const {
  return AtLevel(
      level, {TransferParameters1, TransferParameters2, TransferParameters3, TransferParameters4, TransferParameters5});
}

int OfflineBuildingFixedData::GetLimitWithLv(int level) const {
  HOOK(&OfflineBuildingFixedData::GetLimitWithLv, this, level);
  return AtLevel(level, {LimitLv1, LimitLv2, LimitLv3, LimitLv4, LimitLv5});
}

int OfflineBuildingFixedData::GetLevelUpItemWithLv(int level) const {
  HOOK(&OfflineBuildingFixedData::GetLevelUpItemWithLv, this, level);
  // There are only four values, one for each step between five levels, so level 5 gives 0.
  return AtLevel(level, {LevelUpItemNeed1, LevelUpItemNeed2, LevelUpItemNeed3, LevelUpItemNeed4});
}

int OfflineBuildingFixedData::GetBaseEffectWithLv(int level) const {
  HOOK(&OfflineBuildingFixedData::GetBaseEffectWithLv, this, level);
  // Whole-number division drops the fraction: a speed of 250 gives 2 here and 2.5 from
  // GetBaseEffectWithLv_f.
  return BasicSpeed(*this, level) / 100;
}

float OfflineBuildingFixedData::GetBaseEffectWithLv_f(int level) const {
  HOOK(&OfflineBuildingFixedData::GetBaseEffectWithLv_f, this, level);
  return float(BasicSpeed(*this, level)) / 100;
}

// Climbs from level 1 while the progress is above the current level's limit. With limits of 100
// and 300, a progress of 100 is still level 1, 101 is level 2 and 301 is at least level 3. The
// limits must rise with the level, because the first one not exceeded stops the climb. Level 5 is
// the cap, so LimitLv5 plays no part here.
int OfflineBuildingFixedData::GetEnhanceLvWithCurrEnhanceValue(int progress) const {
  HOOK(&OfflineBuildingFixedData::GetEnhanceLvWithCurrEnhanceValue, this, progress);
  int level = 1;
  while (level < 5 && progress > GetLimitWithLv(level)) ++level;
  return level;
}

}  // namespace game
