// The conditions for giving an advice. Each record lists its fields in the order of its entry in the table's cell.
#pragma once

#include "game/data/tables/rows/BuildState.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

// Holds the conditions of an advice as plain records, one class for each kind of test, with PASS
// as the only kind that has none. An entry of AdviceFix::configValue names its kind and then gives
// the field values, and the resulting records share the base AdviceDataBase so that one adviceList
// can mix them. The records carry only operands and no code that tests them. A reader therefore
// goes from the base's type to the matching derived class before it can use the fields.
enum class AdviceType {
  PASS,
  DayCheck,
  ItemCheck_TypeAll,
  ItemCheck_TypeOne,
  ItemCheck_Id,
  ItemCheck_DIYPill,
  RecipeCheck_Component,
  RecipeCheck_Food,
  RecipeCheck_Pill,
  RecipeCheck_Weapon,
  RecipeCheck_BuildUpdate,
  RecipeCheck_TargetBuildUpdate,
  RecipeCheck_Emblem,
  RecipeCheck_Book,
  BuildNumCheck,
  BuildValueCheck_Hp,
  BuildValueCheck_OtherHP,
  BuildCheck,
  BuildStateCheck_Work,
  BuildStateCheck_HP,
  IslandNumCheck,
  ResourceCheck,
  WeaponNumCheck,
  RoleValueCheck_,
  DogStateCheck,
  RecipeCheck_BioLv,
  RoleAllCheck_Radiation,
  RecipeCheck_Build,
  AssistCheck,
  AssistCdCheck,
  AssistDoCheck,
  RoleTrainCheck,
  RolePillCheck,
  RoleReadCheck,
  HavestCheck,
  QueueCheck,
  ReadingCheck,
  SignalTowerBuildingLvCheck,
  RoleAllAttributeCheck
};
// The names are repeated here by hand, so a new kind has to be added to both lists. It also needs
// a record below if it takes part in a mixed adviceList with its own class.
ENUM(AdviceType, PASS, DayCheck, ItemCheck_TypeAll, ItemCheck_TypeOne, ItemCheck_Id, ItemCheck_DIYPill,
     RecipeCheck_Component, RecipeCheck_Food, RecipeCheck_Pill, RecipeCheck_Weapon, RecipeCheck_BuildUpdate,
     RecipeCheck_TargetBuildUpdate, RecipeCheck_Emblem, RecipeCheck_Book, BuildNumCheck, BuildValueCheck_Hp,
     BuildValueCheck_OtherHP, BuildCheck, BuildStateCheck_Work, BuildStateCheck_HP, IslandNumCheck, ResourceCheck,
     WeaponNumCheck, RoleValueCheck_, DogStateCheck, RecipeCheck_BioLv, RoleAllCheck_Radiation, RecipeCheck_Build,
     AssistCheck, AssistCdCheck, AssistDoCheck, RoleTrainCheck, RolePillCheck, RoleReadCheck, HavestCheck, QueueCheck,
     ReadingCheck, SignalTowerBuildingLvCheck, RoleAllAttributeCheck)

enum class JudgeType { GreaterThan = 1, LessThan, GreaterThanOrEqual, LessThanOrEqual };
// Numbering starts at 1, so LessThan is 2, GreaterThanOrEqual 3 and LessThanOrEqual 4. A judge
// left at its default of 0 equals none of the four.
ENUM(JudgeType, GreaterThan, LessThan, GreaterThanOrEqual, LessThanOrEqual)

enum class DogAdviceState { InHome = 1, OutHome };
// InHome is 1 and OutHome is 2, so the default 0 of a dogState means neither.
ENUM(DogAdviceState, InHome, OutHome)

enum class BuildHpState {};
// An enumeration without members is legal and still has an int beneath it; a default value is 0,
// for which there is no name.
ENUM(BuildHpState)

struct AdviceDataBase {
  // The default is PASS, the enumerator with value 0. The derived records don't set their own
  // kind, so type has to be assigned by whoever creates one.
  AdviceType type{};
  // The base describes only type. Derived records list just the fields they add, which keeps those
  // lists equal to the values that follow the kind in an entry.
  FIELDS(AdviceDataBase, type)

  virtual ~AdviceDataBase() = default;
};

// The simplest comparison: an entry gives the judge first and the limit second, and FIELDS must
// keep that order. With LessThan and 5, for example, the condition is "less than 5", so 4 meets it
// and 5 does not.
struct DayCheckAdviceData : AdviceDataBase {
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(DayCheckAdviceData, judge, judgeValue)
};

struct ItemCheckTypeAllAdviceData : AdviceDataBase {
  ItemType itemType{};
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(ItemCheckTypeAllAdviceData, itemType, judge, judgeValue)
};

// The fields are the same as in ItemCheckTypeAllAdviceData, so only the kind or the class tells
// the two records apart.
struct ItemCheckTypeOneAdviceData : AdviceDataBase {
  ItemType itemType{};
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(ItemCheckTypeOneAdviceData, itemType, judge, judgeValue)
};

// Two values select the item here, its type and its id, so the judge is the third value of the
// entry and not the second.
struct ItemCheckIdAdviceData : AdviceDataBase {
  ItemType itemType{};
  int itemID = 0;
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(ItemCheckIdAdviceData, itemType, itemID, judge, judgeValue)
};

struct ItemCheckDIYPillAdviceData : AdviceDataBase {
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(ItemCheckDIYPillAdviceData, judge, judgeValue)
};

// Without fields of its own, an entry of this kind is complete with the kind alone. The class
// still exists so that the kind has a distinct record like the others.
struct RecipeCheckComponentAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckComponentAdviceData)
};

struct RecipeCheckFoodAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckFoodAdviceData)
};

struct RecipeCheckPillAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckPillAdviceData)
};

struct RecipeCheckWeaponAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckWeaponAdviceData)
};

struct RecipeCheckBuildUpdateAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckBuildUpdateAdviceData)
};

struct RecipeCheckTargetBuildUpdateAdviceData : AdviceDataBase {
  BuildType buildType{};
  // Describing buildType needs the complete enumeration, which is why this header includes
  // BuildType.h; the forward declaration in BuildState.h is not enough.
  FIELDS(RecipeCheckTargetBuildUpdateAdviceData, buildType)
};

struct RecipeCheckEmblemAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckEmblemAdviceData)
};

struct RecipeCheckBookAdviceData : AdviceDataBase {
  FIELDS(RecipeCheckBookAdviceData)
};

struct BuildNumCheckAdviceData : AdviceDataBase {
  BuildType buildType{};
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(BuildNumCheckAdviceData, buildType, judge, judgeValue)
};

struct BuildValueCheckHpAdviceData : AdviceDataBase {
  BuildType buildType{};
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(BuildValueCheckHpAdviceData, buildType, judge, judgeValue)
};

// Unlike BuildValueCheckHpAdviceData this has no buildType, so the judge comes first in the entry.
struct BuildValueCheckOtherHPAdviceData : AdviceDataBase {
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(BuildValueCheckOtherHPAdviceData, judge, judgeValue)
};

struct BuildCheckAdviceData : AdviceDataBase {
  // A judge without a judgeValue: the record supplies no number to compare with.
  JudgeType judge{};
  FIELDS(BuildCheckAdviceData, judge)
};

struct BuildStateCheckWorkAdviceData : AdviceDataBase {
  BuildType buildType{};
  // The default is WaitBuild, which is a real state, so a field that was never filled can't be
  // told from one that asks for WaitBuild.
  BuildState buildState{};
  FIELDS(BuildStateCheckWorkAdviceData, buildType, buildState)
};

// No entry of the table makes a BuildStateCheck_HPAdviceData.
struct BuildStateCheck_HPAdviceData : AdviceDataBase {
  BuildType buildType{};
  BuildHpState buildHpState{};
  FIELDS(BuildStateCheck_HPAdviceData, buildType, buildHpState)
};

struct IslandNumCheckAdviceData : AdviceDataBase {
  int missionId = 0;
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(IslandNumCheckAdviceData, missionId, judge, judgeValue)
};

struct ResourceCheckAdviceData : AdviceDataBase {
  IdentityValueType resourceType{};
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(ResourceCheckAdviceData, resourceType, judge, judgeValue)
};

struct WeaponNumCheckAdviceData : AdviceDataBase {
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(WeaponNumCheckAdviceData, judge, judgeValue)
};

struct RoleValueCheck_AdviceData : AdviceDataBase {
  HeroPROP prop{};
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(RoleValueCheck_AdviceData, prop, judge, judgeValue)
};

struct DogStateCheckAdviceData : AdviceDataBase {
  DogAdviceState dogState{};
  FIELDS(DogStateCheckAdviceData, dogState)
};

struct RecipeCheck_BioLvAdviceData : AdviceDataBase {
  FIELDS(RecipeCheck_BioLvAdviceData)
};

struct RoleAllCheck_RadiationAdviceData : AdviceDataBase {
  FIELDS(RoleAllCheck_RadiationAdviceData)
};

struct RecipeCheck_BuildAdviceData : AdviceDataBase {
  // A plain int, where the other records use BuildType. Comparing it with a BuildType takes an
  // explicit cast, because a scoped enumeration doesn't convert by itself.
  int buildType = 0;
  FIELDS(RecipeCheck_BuildAdviceData, buildType)
};

struct AssistCheckAdviceData : AdviceDataBase {
  FIELDS(AssistCheckAdviceData)
};

struct AssistCdCheckAdviceData : AdviceDataBase {
  // An int without named values, so nothing in the type limits what an entry may put here.
  int state = 0;
  FIELDS(AssistCdCheckAdviceData, state)
};

struct AssistDoCheckAdviceData : AdviceDataBase {
  int state = 0;
  FIELDS(AssistDoCheckAdviceData, state)
};

struct RoleTrainCheckAdviceData : AdviceDataBase {
  FIELDS(RoleTrainCheckAdviceData)
};

struct RolePillCheckAdviceData : AdviceDataBase {
  FIELDS(RolePillCheckAdviceData)
};

struct RoleReadCheckAdviceData : AdviceDataBase {
  FIELDS(RoleReadCheckAdviceData)
};

struct HavestCheckAdviceData : AdviceDataBase {
  FIELDS(HavestCheckAdviceData)
};

struct QueueCheckAdviceData : AdviceDataBase {
  int state = 0;
  FIELDS(QueueCheckAdviceData, state)
};

struct ReadingCheckCheckAdviceData : AdviceDataBase {
  int state = 0;
  FIELDS(ReadingCheckCheckAdviceData, state)
};

struct SignalTowerBuildingLvCheckAdviceData : AdviceDataBase {
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(SignalTowerBuildingLvCheckAdviceData, judge, judgeValue)
};

struct RoleAllAttributeCheckAdviceData : AdviceDataBase {
  JudgeType judge{};
  int judgeValue = 0;
  FIELDS(RoleAllAttributeCheckAdviceData, judge, judgeValue)
};

}  // namespace game
