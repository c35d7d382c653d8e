// Rows of the item tables, one for each kind, and the effects that pills have.
#pragma once

#include <array>

#include "game/data/tables/rows/Item_Fix.h"

namespace game {

// Describes items kind by kind: each row type adds its own columns to those of Item_Fix and
// inherits its key, itemID. The number in a row type's name is the ItemType value of its kind, as
// 22 for DIYPill. Since ids are unique only within a kind, a row must be looked up in the table of
// its kind. Recipe rows return their ingredient columns as ItemInfo through Materials, and the
// pill recipe also offers them through IProduct. The two effect tables at the end are separate
// rows, reached by an EffectID.
enum class RoleUseItemType { None, Heal, Eat };
ENUM(RoleUseItemType, None, Heal, Eat)

enum class RecoverItemType { None, Buff, Use };
ENUM(RecoverItemType, None, Buff, Use)

enum class RecoverType { None, Hp, Vit };
ENUM(RecoverType, None, Hp, Vit)

// The `detailedType` of a chip.
enum class Item_15DetauledType { None, Other, CarUp, Equip };
// Item_Fix keeps detailedType as an int, so it needs a cast to be compared with these: Equip is 3.
ENUM(Item_15DetauledType, None, Other, CarUp, Equip)

enum class Purpose { FixBuildPercent = 1001, FixBuildPoint };
// Only the first value is written out; FixBuildPoint follows as 1002.
ENUM(Purpose, FixBuildPercent, FixBuildPoint)

struct Item_1PiFix : Item_Fix {
  // This and the other enum columns start as None, so a column without a value reads as no action,
  // use or recovery.
  RoleUseItemType ActionType{};
  RecoverItemType useType{};
  int speed = 0, value = 0;
  RecoverType type{};
  int buffTime = 0, dotCd = 0, buffId = 0, EffectID = 0;
  // Only the columns that this kind adds are listed; the shared ones are in the list of Item_Fix.
  FIELDS(Item_1PiFix, ActionType, useType, speed, value, type, buffTime, dotCd, buffId, EffectID)
};

struct Item_2MiFix : Item_Fix {
  int splitBounsID = 0;
  FIELDS(Item_2MiFix, splitBounsID)
};

// This kind adds no columns. It still has a type of its own, so that its rows form a separate
// table and its ids may repeat those of another kind.
struct Item_3MaFix : Item_Fix {
  FIELDS(Item_3MaFix)
};

struct Item_4CoFix : Item_Fix {
  FIELDS(Item_4CoFix)
};

struct Item_5ToFix : Item_Fix {
  FIELDS(Item_5ToFix)
};

// Food, water, fuel, PB, renown, score and gas each have a row type with a single column of their
// own, the amount restored. The columns have different names, so code that handles them all must
// pick one by kind.
struct Item_6FoFix : Item_Fix {
  int RestoreFood = 0;
  FIELDS(Item_6FoFix, RestoreFood)
};

struct Item_7WaFix : Item_Fix {
  int RestoreWater = 0;
  FIELDS(Item_7WaFix, RestoreWater)
};

struct Item_9BaFix : Item_Fix {
  std::string badageDesc{};
  float hp = 0, ap = 0, apRecoverSpeed = 0, speed = 0;
  float attack_Min = 0, attack_Max = 0, attackSpeed = 0;
  int weaponID = 0;
  float pickSpeed = 0, searchSpeed = 0, searchAbility = 0, makeSpeed = 0;
  float healSpeed = 0, healRatio = 0, eatSpeed = 0, eatRatio = 0;
  FIELDS(Item_9BaFix, badageDesc, hp, ap, apRecoverSpeed, speed, attack_Min, attack_Max, attackSpeed, weaponID,
         pickSpeed, searchSpeed, searchAbility, makeSpeed, healSpeed, healRatio, eatSpeed, eatRatio)
};

struct Item_12FuFix : Item_Fix {
  int RestoreFuel = 0;
  FIELDS(Item_12FuFix, RestoreFuel)
};

struct Item_13MaBaFix : Item_Fix {
  FIELDS(Item_13MaBaFix)
};

struct Item_14RuFix : Item_Fix {
  int splitBounsID = 0, WorkPoint = 0, order = 0;
  FIELDS(Item_14RuFix, splitBounsID, WorkPoint, order)
};

struct Item_15ChFix : Item_Fix {
  int order = 0;
  FIELDS(Item_15ChFix, order)
};

struct Item_16RaMaFix : Item_Fix {
  int isShowInStuffList = 0, WorkPoint = 0;
  int needItem1Type = 0, needItem1 = 0, needCount1 = 0;
  int needItem2Type = 0, needItem2 = 0, needCount2 = 0;
  int needItem3Type = 0, needItem3 = 0, needCount3 = 0;
  int needItem4Type = 0, needItem4 = 0, needCount4 = 0;
  int EffectID = 0;
  FIELDS(Item_16RaMaFix, isShowInStuffList, WorkPoint, needItem1Type, needItem1, needCount1, needItem2Type, needItem2,
         needCount2, needItem3Type, needItem3, needCount3, needItem4Type, needItem4, needCount4, EffectID)

  std::array<ItemInfo, 4> Materials() const {
    // The array has four entries whatever the row holds, and an unused slot stays in it as {None,
    // 0, 0}, so callers must skip those. With 14, 5 and 3 in the first slot and zeros elsewhere,
    // the result is three of item 5 of kind Material_Rubbish and three empty entries. The cast
    // does not check the number: 40, which has no enumerator, passes through as it is.
    return {{{ItemType(needItem1Type), needItem1, needCount1},
             {ItemType(needItem2Type), needItem2, needCount2},
             {ItemType(needItem3Type), needItem3, needCount3},
             {ItemType(needItem4Type), needItem4, needCount4}}};
  }
};

struct Item_17CoFix : Item_Fix {
  int BuildingHPPlus = 0, isShowInStuffList = 0, WorkPoint = 0;
  int build1Type = 0, BuildMat1 = 0, BuildMat1Count = 0;
  int build2Type = 0, BuildMat2 = 0, BuildMat2Count = 0;
  int build3Type = 0, BuildMat3 = 0, BuildMat3Count = 0;
  int order = 0;
  FIELDS(Item_17CoFix, BuildingHPPlus, isShowInStuffList, WorkPoint, build1Type, BuildMat1, BuildMat1Count, build2Type,
         BuildMat2, BuildMat2Count, build3Type, BuildMat3, BuildMat3Count, order)

  std::array<ItemInfo, 3> Materials() const {
    // This recipe has three slots, so code that serves it and Item_16RaMaFix alike should loop
    // over the array's size, not a fixed four.
    return {{{ItemType(build1Type), BuildMat1, BuildMat1Count},
             {ItemType(build2Type), BuildMat2, BuildMat2Count},
             {ItemType(build3Type), BuildMat3, BuildMat3Count}}};
  }
};

struct Item_18SeFix : Item_Fix {
  int GrowTime = 0, GrowInterval = 0;
  // With FieldBonusAmount at 250, each interval yields a quarter of a unit, and four intervals
  // make a whole one. Add up the thousandths before dividing by 1000, or the small yields are
  // lost.
  int FieldBonusType = 0, FieldBonusID = 0, FieldBonusAmount = 0;  // the crop; thousandths for each GrowInterval
  FIELDS(Item_18SeFix, GrowTime, GrowInterval, FieldBonusType, FieldBonusID, FieldBonusAmount)
};

struct Item_19OrMaFoFix : Item_Fix {
  int order = 0;
  bool isVisible = false;
  int Countable = 0, FoodPlus = 0;
  FIELDS(Item_19OrMaFoFix, order, isVisible, Countable, FoodPlus)
};

struct Item_20CoFoFix : Item_Fix {
  int FoodPlus = 0, FoodType = 0;
  int Mat1Type = 0, Mat1 = 0, Mat1Count = 0;
  int Mat2Type = 0, Mat2 = 0, Mat2Count = 0;
  int Mat3Type = 0, Mat3 = 0, Mat3Count = 0;
  int Mat4Type = 0, Mat4 = 0, Mat4Count = 0;
  int HopeValueRecover = 0, WorkPoint = 0, FoodPoint = 0, needLevel = 0;
  FIELDS(Item_20CoFoFix, FoodPlus, FoodType, Mat1Type, Mat1, Mat1Count, Mat2Type, Mat2, Mat2Count, Mat3Type, Mat3,
         Mat3Count, Mat4Type, Mat4, Mat4Count, HopeValueRecover, WorkPoint, FoodPoint, needLevel)

  std::array<ItemInfo, 4> Materials() const {
    // The order of the slots is kept, so entry 0 is Mat1 and entry 3 is Mat4.
    return {{{ItemType(Mat1Type), Mat1, Mat1Count},
             {ItemType(Mat2Type), Mat2, Mat2Count},
             {ItemType(Mat3Type), Mat3, Mat3Count},
             {ItemType(Mat4Type), Mat4, Mat4Count}}};
  }
};

struct Item_21OrMaPiFix : Item_Fix {
  int order = 0;
  FIELDS(Item_21OrMaPiFix, order)
};

// IProduct is a recipe as the list of products to choose from reads it.
struct IProduct {
  // The destructor is virtual so that a recipe can be deleted through a pointer to IProduct.
  virtual ~IProduct() = default;
  virtual int I_ID() const = 0;
  virtual int I_WorkPoint() const = 0;
  // The kind comes back as an int and means something only together with I_ProductID, as ids
  // repeat between kinds.
  virtual int I_ProductType() const = 0;
  virtual int I_ProductID() const = 0;
  virtual int I_ProductCount() const = 0;
  // The interface has room for three ingredients, so a recipe with four slots cannot be shown
  // through it in full.
  virtual int I_Mat1Type() const = 0;
  virtual int I_Mat1ID() const = 0;
  virtual int I_Mat1Count() const = 0;
  virtual int I_Mat2Type() const = 0;
  virtual int I_Mat2ID() const = 0;
  virtual int I_Mat2Count() const = 0;
  virtual int I_Mat3Type() const = 0;
  virtual int I_Mat3ID() const = 0;
  virtual int I_Mat3Count() const = 0;
};

// The row has two bases, so its IProduct part lies at another address than its Item_Fix part.
// Convert between the two with a C++ cast by way of this type, never by reinterpreting the
// pointer.
struct Item_22DIYPiFix : Item_Fix, IProduct {
  int Mat1Type = 0, Mat1 = 0, Mat1Count = 0;
  int Mat2Type = 0, Mat2 = 0, Mat2Count = 0;
  int Mat3Type = 0, Mat3 = 0, Mat3Count = 0;
  int WorkPoint = 0, CanBeMade = 0, NeedBioLevel = 0;
  int EffectID = 0;  // looked up in ItemEffectFix, then in PillEffectFixedData
  int MaxEatCount = 0, PerEatCount = 0;
  std::string AbilityClassMessage{};
  int AbilityCountPerCourse = 0, order = 0, PillType = 0;
  FIELDS(Item_22DIYPiFix, Mat1Type, Mat1, Mat1Count, Mat2Type, Mat2, Mat2Count, Mat3Type, Mat3, Mat3Count, WorkPoint,
         CanBeMade, NeedBioLevel, EffectID, MaxEatCount, PerEatCount, AbilityClassMessage, AbilityCountPerCourse, order,
         PillType)

  std::array<ItemInfo, 3> Materials() const {
    // These are the same columns that the I_Mat functions return one by one; a change to the slots
    // has to be made in both.
    return {{{ItemType(Mat1Type), Mat1, Mat1Count},
             {ItemType(Mat2Type), Mat2, Mat2Count},
             {ItemType(Mat3Type), Mat3, Mat3Count}}};
  }

  // The recipe and the pill it makes are one row, so this and I_ProductID give the same number.
  int I_ID() const override { return itemID; }
  int I_WorkPoint() const override { return WorkPoint; }
  // The kind is read from the shared itemType column and not fixed at 22, so a row without it
  // reports 0, None.
  int I_ProductType() const override { return int(itemType); }
  int I_ProductID() const override { return itemID; }
  // The table has no column for the yield: one run of the recipe counts as one pill.
  int I_ProductCount() const override { return 1; }
  // The ingredient functions return the columns as they stand. An empty slot shows as type 0, id 0
  // and count 0, and the caller has to leave it out.
  int I_Mat1Type() const override { return Mat1Type; }
  int I_Mat1ID() const override { return Mat1; }
  int I_Mat1Count() const override { return Mat1Count; }
  int I_Mat2Type() const override { return Mat2Type; }
  int I_Mat2ID() const override { return Mat2; }
  int I_Mat2Count() const override { return Mat2Count; }
  int I_Mat3Type() const override { return Mat3Type; }
  int I_Mat3ID() const override { return Mat3; }
  int I_Mat3Count() const override { return Mat3Count; }
};

struct Item_23ReFix : Item_Fix {
  FIELDS(Item_23ReFix)
};

struct Item_24CDFix : Item_Fix {
  int TimeLasting = 0, TimePerPerrod = 0, HopePerPeriod = 0;
  FIELDS(Item_24CDFix, TimeLasting, TimePerPerrod, HopePerPeriod)
};

struct Item_25BookFix : Item_Fix {
  std::string AbilityDesc{};
  int NeedBioLevel = 0, AbilityClass = 0, MaxReadCount = 0, AddEnergy = 0;
  int WorkPoint = 0, Time = 0, BookPrice = 0;
  std::string coverAtlas{}, coverIcon{};
  FIELDS(Item_25BookFix, AbilityDesc, NeedBioLevel, AbilityClass, MaxReadCount, AddEnergy, WorkPoint, Time, BookPrice,
         coverAtlas, coverIcon)
};

struct Item_26PbFix : Item_Fix {
  int RestorePB = 0;
  FIELDS(Item_26PbFix, RestorePB)
};

struct Item_27RenownFix : Item_Fix {
  int RestoreRenown = 0;
  FIELDS(Item_27RenownFix, RestoreRenown)
};

struct Item_28ScoreFix : Item_Fix {
  int RestoreScore = 0;
  FIELDS(Item_28ScoreFix, RestoreScore)
};

struct Item_29GasolineFix : Item_Fix {
  int RestoreGasoline = 0;
  FIELDS(Item_29GasolineFix, RestoreGasoline)
};

struct Item_30ArmEmblem_FixedData : Item_Fix {
  int emblemType = 0, emblemLv = 0, canCompose = 0, nextID = 0;
  // The three columns name an item by kind, id and count, in the order of ItemInfo, but as plain
  // ints; the kind needs a cast to ItemType.
  int FusionItemType = 0, FusionItemID = 0, FusionItemCount = 0;
  FIELDS(Item_30ArmEmblem_FixedData, emblemType, emblemLv, canCompose, nextID, FusionItemType, FusionItemID,
         FusionItemCount)
};

struct Item_31ArmParts_FixedData : Item_Fix {
  int armPartsType = 0, armPartsLv = 0, canCompose = 0, nextID = 0;
  int FusionItemType = 0, FusionItemID = 0, FusionItemCount = 0;
  FIELDS(Item_31ArmParts_FixedData, armPartsType, armPartsLv, canCompose, nextID, FusionItemType, FusionItemID,
         FusionItemCount)
};

struct Item_32EnhanceParts_FixedData : Item_Fix {
  int enhancePartsType = 0;
  FIELDS(Item_32EnhanceParts_FixedData, enhancePartsType)
};

struct Item_33TowerCore_FixedData : Item_Fix {
  // The figures are added to the base and do not replace it: with 10 and 20, an output of 500
  // rises to between 550 and 600.
  int PowerMin = 0, PowerMax = 0;  // percent added to the output of the tower
  int Duration = 0, WorkPoint = 0;
  FIELDS(Item_33TowerCore_FixedData, PowerMin, PowerMax, Duration, WorkPoint)
};

struct Item_50OtherFixData : Item_Fix {
  int WorkPoint = 0;
  // The member hides the enum of the same name inside this struct, so the enum must be written
  // game::Purpose here. Dividing by 1000 gives the group: 1001 and 1002 both give 1 and are shown
  // together.
  int Purpose = 0;  // a game::Purpose; its thousands group the items in the construction views
  FIELDS(Item_50OtherFixData, WorkPoint, Purpose)
};

// The key is EffectID, which is also the key of PillEffectFixedData. The tables are separate, so
// an id says which effect is meant only together with its table.
struct ItemEffectFix : StaticFix {
  int EffectID = 0, isNeedControl = 0, EffectType = 0;
  std::string EffectName{};
  int CureCount = 0, AbilityClass = 0, AbilityNum = 0, BonusID = 0;
  std::string Description{};
  FIELDS(ItemEffectFix, EffectID, isNeedControl, EffectType, EffectName, CureCount, AbilityClass, AbilityNum, BonusID,
         Description)

  int Index() const override { return EffectID; }
};

struct PillEffectFixedData : StaticFix {
  int EffectID = 0;
  int EffectType = 0;  // 1 cures radiation, 2 raises attributes, 5 raises the bio level
  std::string EffectName{}, Description{};
  // One row can change several attributes at once, where ItemEffectFix has a single AbilityClass
  // with one AbilityNum. Columns left at 0 add nothing.
  int Vit = 0, Pow = 0, Spd = 0, Atk = 0, Satk = 0, Crt = 0, Def = 0, Srch = 0, Heal = 0, Wrk = 0;
  FIELDS(PillEffectFixedData, EffectID, EffectType, EffectName, Description, Vit, Pow, Spd, Atk, Satk, Crt, Def, Srch,
         Heal, Wrk)

  int Index() const override { return EffectID; }
};

}  // namespace game
