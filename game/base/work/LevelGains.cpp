#include "game/base/work/LevelGains.h"

#include "engine/core/Format.h"
#include "game/Common.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Recipes.h"

namespace game {
namespace {

template <class Row>
int RecipesUpTo(int level, int Row::*needed) {
  int count = 0;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<Row>()) count += (*row).*needed <= level;
  return count;
}

int MedicinesUpTo(int level) {
  int count = 0;
  for (const auto& [id, pill] : StaticData::Current().AllStaticFix<Item_22DIYPiFix>())
    count += pill->CanBeMade == 1 && pill->NeedBioLevel <= level;
  return count;
}

// Strengthening a pump multiplies the water that it brings up.
float FlowOf(const BuildingNet* pump) {
  const auto* row = pump ? StaticData::Current().StaticFix<OfflineBuildingFixedData>(pump->buildingID) : nullptr;
  return row ? rules::StrengthEffect(*row, pump->enhanceLevel, pump->enhanceValue) : 1;
}

float FigureOf(const BuildingLvFix& level, const BuildingNet* building) {
  const auto* special = StaticData::Current().StaticFix<BuildingLvSpecialFix>(level.BuildingLvID);
  switch (BuildType(level.BuildingId)) {
    case BuildType::SignalTower:
      return special ? float(special->RoomCount) : 0;
    case BuildType::RadiationMachine:
      return special ? float(special->DispelRange) : 0;
    case BuildType::WaterPump:
      return float(level.ProductSpeed) * FlowOf(building);
    case BuildType::Cook:
      return RecipesUpTo(level.BuildingLv, &Item_20CoFoFix::needLevel);
    case BuildType::WeaponFactory:
      return RecipesUpTo(level.BuildingLv, &WeaponFactoryFixedData::EquipLevel);
    case BuildType::BiochemicalTable:
      return MedicinesUpTo(level.BuildingLv);
    case BuildType::CraftsmanTable:
    case BuildType::CrushMachine:
      return PaceOfHiredWork(level.BuildingLv);
    case BuildType::VegetationPool:
      return level.BuildingLv;
    case BuildType::Training:
    case BuildType::TreatMent:
    case BuildType::Desk:
      return RoundToInt(100 / std::max(1.f, level.TimeSavingRate));
    case BuildType::Fence:
    case BuildType::Fence5:
    case BuildType::BigIronDoor:
    case BuildType::DefenseDoor:
      return level.HP;
    default:
      return 0;
  }
}

}  // namespace

std::string WhatRisingBrings(const BuildingLvFix& level, const BuildingNet* building) {
  const auto* next = StaticData::Current().StaticFix<BuildingLvFix>(level.NextBuildingLvID);
  if (!next) return "";
  return Format(level.LevelUpIntroduce, FigureOf(level, building), FigureOf(*next, building)) + "\n" +
         TxTExtensions::txt_f(TxT::build_degreeUp_f1, next->BuildPointPlus);
}

int PaceOfHiredWork(int buildingLevel) {
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<BuildingEnhanceFixData>())
    if (row->BuildingLevel == buildingLevel) return row->WorkEfficiency;
  return 0;
}

}  // namespace game
