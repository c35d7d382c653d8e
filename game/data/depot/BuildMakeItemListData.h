// What a window posts with BuildItemListPanel::MeterialList to have the materials of a building job listed.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

enum class BuildMakeItemListType { Build, LevelUp };
ENUM(BuildMakeItemListType, Build, LevelUp)

struct BuildMakeItemListData {
  BuildMakeItemListType buildMakeItemListType = BuildMakeItemListType::Build;
  int buildingID = 0;  // a BuildType
  Dictionary<int, ItemInfo> itemData{};
  FIELDS(BuildMakeItemListData, buildMakeItemListType, buildingID, itemData)
};

}  // namespace game
