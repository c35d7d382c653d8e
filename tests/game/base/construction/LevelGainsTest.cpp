#include "game/base/work/LevelGains.h"

#include "engine/assets/Resources.h"
#include "game/Common.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using LevelGainsTest = WorldTest;

TEST_F(LevelGainsTest, EveryLevelBringsAnotherFigure) {
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    const auto* next = StaticData::Current().StaticFix<BuildingLvFix>(level->NextBuildingLvID);
    if (!next) continue;
    const std::string words = WhatRisingBrings(*level);
    EXPECT_FALSE(words.empty() || words.find('{') != std::string::npos) << id << words;
    EXPECT_NE(words, WhatRisingBrings(*next)) << id;
  }
}

TEST_F(LevelGainsTest, TheTowerPromisesFuelOnlyWhereItDeliversMore) {
  const auto fuelAt = [](int level) {
    return rules::FuelADay(*StaticData::Current().StaticFix<TowerFixedData>(level));
  };
  int promises = 0;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    if (BuildType(row->BuildingId) != BuildType::SignalTower || row->NextBuildingLvID == 0) continue;
    const bool promised = WhatRisingBrings(*row).find("more fuel") != std::string::npos;
    EXPECT_EQ(promised, fuelAt(row->BuildingLv + 1) > fuelAt(row->BuildingLv)) << id;
    promises += promised;
  }
  EXPECT_GT(promises, 0);
}

}  // namespace
}  // namespace game
