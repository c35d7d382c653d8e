// Rows of the emblems and badges: one for each level of each type.
#pragma once

#include "game/data/tables/rows/EmblemTypes.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

struct EmblemFix : StaticFix {
  int id = 0;
  std::string EmblemName{};
  game::EmblemType EmblemType{};
  int NeedBioLevel = 0;  // this and the other needs: for the step from this level to the next
  game::EmblemLevel EmblemLevel{};
  EmblemLimitedType NeedAbilityType{};
  int NeedAbilityCount = 0, ScoreConsume = 0;
  EmblemAbilityType AbilityType{};
  int Value1 = 0, Value2 = 0, Value3 = 0;
  EmblemPassiveSkillType PassiveSkillType{};
  int PassiveSkillValue = 0;  // percent; for the bag grams, for stones damage, for fire the whole factor (110)
  std::string Desc{};         // a pattern for the three values
  std::string AtlasName{}, SpriteName{};
  FIELDS(EmblemFix, id, EmblemName, EmblemType, NeedBioLevel, EmblemLevel, NeedAbilityType, NeedAbilityCount,
         ScoreConsume, AbilityType, Value1, Value2, Value3, PassiveSkillType, PassiveSkillValue, Desc, AtlasName,
         SpriteName)

  int Index() const override { return id; }
};

struct BadgeFixedData : StaticFix {
  int id = 0;
  std::string name{}, desc{};
  int type = 0;  // a BadgeType
  int level = 0, propType = 0, baseValue = 0, maxValue = 0;
  int enhanceItemType = 0, enhanceItemID = 0, enhanceItemCount = 0, enhanceValue = 0;
  int canUpgrade = 0, upgradeItemID = 0, upgradeItemType = 0, upgradeItemCount = 0;
  std::string bgAtlasName{}, bgIconName{}, atlasName{}, iconName{};
  FIELDS(BadgeFixedData, id, name, desc, type, level, propType, baseValue, maxValue, enhanceItemType, enhanceItemID,
         enhanceItemCount, enhanceValue, canUpgrade, upgradeItemID, upgradeItemType, upgradeItemCount, bgAtlasName,
         bgIconName, atlasName, iconName)

  int Index() const override { return id; }
};

}  // namespace game
