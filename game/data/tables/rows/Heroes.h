// Rows about the four heroes: who they are, how they grow and what they say.
#pragma once

#include <vector>

#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

// Holds the fixed data of heroes: identity and starting figures, growth by level, spoken lines and
// states. The rows are plain data, and each gives its table a key through Index. That key is not
// always the column called id: BioLevelFix is found by its level, WorkLevelFixData by its id.
// Apart from IsWoman nothing is worked out here; units and list formats are left to the code that
// reads the rows.
struct RoleFix : StaticFix {
  int roleID = 0;
  bool defaultUnlockHero = false;
  std::string defaultName{};
  int roleIconID = 0;
  std::string atlasName{}, iconName{}, blackiconname{}, greeniconname{}, circleIconName{};
  std::string bigIconAtlasName{}, bigIconSpriteName{};
  std::string gender{};  // as it is shown, in the player's language
  int age = 0, Rid = 0;
  std::string story{}, brand{}, brandDesc{};
  int badge_0 = 0, badge_1 = 0, badge_2 = 0;
  int radiation = 0, hopePoint = 0;
  // Without a value from the table this is the enumerator with the value 0, as the braces
  // zero-initialise it.
  WeaponType weaponType{};
  int weaponID = 0;
  int physiquePoint = 0, powerPonint = 0, staminaPoint = 0, speedPoint = 0, fightArtPoint = 0;
  int healAtrPoint = 0, tametPoint = 0, visionPoint = 0, listenPoint = 0;
  int searchAbilityPoint = 0, eatAbilityPoint = 0, defineAbilityPoint = 0, makeAbilityPoint = 0;
  int consumeWaterPoint = 0, consumeFoodPoint = 0;  // for each minute of work
  int buildPoint = 0, miningPoint = 0;
  int defaultPosX = 0, defaultPosZ = 0;       // a cell of the motel's grid
  // A value of 250 stands for a speed of 2.5, so divide by 100f; an integer division would drop
  // the half.
  int buildWalkSpeed = 0, buildRunSpeed = 0;  // hundredths
  int maxWeight = 0, modelFixPVP = 0, modelFixPVE = 0;
  bool isWoman = false;
  // The list repeats the members by hand, so a new column has to be added both above and here.
  FIELDS(RoleFix, roleID, defaultUnlockHero, defaultName, roleIconID, atlasName, iconName, blackiconname, greeniconname,
         circleIconName, bigIconAtlasName, bigIconSpriteName, gender, age, Rid, story, brand, brandDesc, badge_0,
         badge_1, badge_2, radiation, hopePoint, weaponType, weaponID, physiquePoint, powerPonint, staminaPoint,
         speedPoint, fightArtPoint, healAtrPoint, tametPoint, visionPoint, listenPoint, searchAbilityPoint,
         eatAbilityPoint, defineAbilityPoint, makeAbilityPoint, consumeWaterPoint, consumeFoodPoint, buildPoint,
         miningPoint, defaultPosX, defaultPosZ, buildWalkSpeed, buildRunSpeed, maxWeight, modelFixPVP, modelFixPVE,
         isWoman)

  int Index() const override { return roleID; }
  // Either source is enough. The flag is needed because gender holds display text that changes
  // with the language, and only the exact text "F" counts: a row with isWoman false and gender "f"
  // gives false.
  bool IsWoman() const { return isWoman || gender == "F"; }
};

// Index gives BioLevel, so a hero's level can be used directly as the key. Two rows with the same
// BioLevel would share one key even if their ids differ.
struct BioLevelFix : StaticFix {
  int id = 0, BioLevel = 0;
  int PowerRecover = 0, PowerConsume = 0, WaterConsume = 0, FoodConsume = 0;
  float RadioationResist = 0;
  // These ten figures have the same names and order as those of PillEffectFixedData, which lets
  // the two be matched column by column.
  int Vit = 0, Pow = 0, Spd = 0, Atk = 0, Satk = 0, Crt = 0, Def = 0, Srch = 0, Heal = 0, Wrk = 0;
  int OutCount = 0;  // outings allowed
  FIELDS(BioLevelFix, id, BioLevel, PowerRecover, PowerConsume, WaterConsume, FoodConsume, RadioationResist, Vit, Pow,
         Spd, Atk, Satk, Crt, Def, Srch, Heal, Wrk, OutCount)

  int Index() const override { return BioLevel; }
};

// Unlike BioLevelFix, this row is keyed by id. To find a level, compare the level column rather
// than passing the level as the key.
struct WorkLevelFixData : StaticFix {
  int id = 0, level = 0, timePerCount = 0, levelupExp = 0;
  FIELDS(WorkLevelFixData, id, level, timePerCount, levelupExp)

  int Index() const override { return id; }
};

// BuildNpcTalkFix has ten lines of a hero or a guest. A guest uses the first five for greeting, the others for leaving.
struct BuildNpcTalkFix : StaticFix {
  // Heroes and guests share this key, so their ids must not overlap within the table.
  int roleId = 0;
  std::string wordStr0{}, wordStr1{}, wordStr2{}, wordStr3{}, wordStr4{}, wordStr5{}, wordStr6{}, wordStr7{},
      wordStr8{}, wordStr9{};
  // The list is empty until then; code that gets the row by another way should read the wordStr
  // members.
  std::vector<std::string> talkList{};  // filled by StaticData::GetTalkFix
  FIELDS(BuildNpcTalkFix, roleId, wordStr0, wordStr1, wordStr2, wordStr3, wordStr4, wordStr5, wordStr6, wordStr7,
         wordStr8, wordStr9, talkList)

  int Index() const override { return roleId; }
};

struct RoleStateFix : StaticFix {
  int ID = 0;
  // Both lists stay as raw text; the row neither splits nor checks them.
  std::string StateName{}, EnterConditonCheckList{}, ToEatList{};
  FIELDS(RoleStateFix, ID, StateName, EnterConditonCheckList, ToEatList)

  int Index() const override { return ID; }
};

}  // namespace game
