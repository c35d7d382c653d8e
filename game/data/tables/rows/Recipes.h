// Rows of what the weapon works and the other workshops can make.
#pragma once

#include <array>

#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

struct ProductFix : StaticFix {
  int id = 0, EquipPoint = 0;
  int ProductType = 0, ProductID = 0, ProductCount = 0;
  int Mat1Type = 0, Mat1ID = 0, Mat1Count = 0;
  int Mat2Type = 0, Mat2ID = 0, Mat2Count = 0;
  int Mat3Type = 0, Mat3ID = 0, Mat3Count = 0;
  FIELDS(ProductFix, id, EquipPoint, ProductType, ProductID, ProductCount, Mat1Type, Mat1ID, Mat1Count, Mat2Type,
         Mat2ID, Mat2Count, Mat3Type, Mat3ID, Mat3Count)

  int Index() const override { return id; }

  std::array<ItemInfo, 3> Materials() const {
    return {{{ItemType(Mat1Type), Mat1ID, Mat1Count},
             {ItemType(Mat2Type), Mat2ID, Mat2Count},
             {ItemType(Mat3Type), Mat3ID, Mat3Count}}};
  }
};

struct EquipmentProductFix : ProductFix {
  FIELDS(EquipmentProductFix)
};

struct MedicineProductFix : ProductFix {
  FIELDS(MedicineProductFix)
};

struct WeaponFactoryFixedData : StaticFix {
  int Number = 0;
  std::string Name{};
  int ArmType = 0;  // an ArmWeaponType
  int Type = 0;     // the list that shows the recipe: 1 bats, 2 axes, 3 knives, 4 to 6 gear
  int EquipID = 0;
  int EquipLevel = 0;  // the level of the weapon works that it needs
  int EquipPoint = 0;  // the work that decides the time
  int Mat1Type = 0, Mat1ID = 0, Mat1Count = 0;
  int Mat2Type = 0, Mat2ID = 0, Mat2Count = 0;
  int Mat3Type = 0, Mat3ID = 0, Mat3Count = 0;
  std::string SkillDesc{};
  int WorkPoint = 0;  // the work that decides the cost in water
  FIELDS(WeaponFactoryFixedData, Number, Name, ArmType, Type, EquipID, EquipLevel, EquipPoint, Mat1Type, Mat1ID,
         Mat1Count, Mat2Type, Mat2ID, Mat2Count, Mat3Type, Mat3ID, Mat3Count, SkillDesc, WorkPoint)

  int Index() const override { return Number; }

  std::array<ItemInfo, 3> Materials() const {
    return {{{ItemType(Mat1Type), Mat1ID, Mat1Count},
             {ItemType(Mat2Type), Mat2ID, Mat2Count},
             {ItemType(Mat3Type), Mat3ID, Mat3Count}}};
  }
};

// WeaponQualityFixedData has the chances of the four rarities: row 1001 for a plain job, 1002 with the quality
// improver.
struct WeaponQualityFixedData : StaticFix {
  int Num = 0;
  std::string Condition{};
  int ChanceWhite = 0, ChanceGreen = 0, ChanceBlue = 0, ChancePurple = 0;
  int pbConsumeCount = 0;
  FIELDS(WeaponQualityFixedData, Num, Condition, ChanceWhite, ChanceGreen, ChanceBlue, ChancePurple, pbConsumeCount)

  int Index() const override { return Num; }
};

}  // namespace game
