// BuildMakeItemListData is what a window posts with BuildItemListPanel::MeterialList to have the materials of a
// building job listed.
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
  std::string buildingGUID{};  // the building to be raised; if empty, the first of its type
  FIELDS(BuildMakeItemListData, buildMakeItemListType, buildingID, itemData, buildingGUID)

  // Each key in `itemData` is the item's id. If items of different kinds have the same id, the later one takes the next
  // free key.
  static BuildMakeItemListData Of(BuildMakeItemListType type, int buildingID, std::span<const ItemInfo> materials) {
    BuildMakeItemListData list{type, buildingID};
    for (const ItemInfo& material : materials)
      for (int key = material.itemID; !list.itemData.Add(key, material);) ++key;
    return list;
  }
};

}  // namespace game
