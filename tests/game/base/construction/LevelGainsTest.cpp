#include "game/base/work/LevelGains.h"

#include "engine/assets/Resources.h"
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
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

}  // namespace
}  // namespace game
