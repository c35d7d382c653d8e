// Small components that maps are authored with. The game reads none of their values; scripts may.
#pragma once

#include "engine/navigation/NavGrid.h"
#include "game/Common.h"

namespace game {

struct SmallMapData {
  Vec3 Position{}, Scale{}, RoomCameraOffset{}, RoomCameraRotation{};
  FIELDS(SmallMapData, Position, Scale, RoomCameraOffset, RoomCameraRotation)
};

// MapCanvasDontDestory keeps its object across scenes.
struct MapCanvasDontDestory : Component {
  void OnCreated() override;
  FIELDS(MapCanvasDontDestory)
};

struct PathfinderDev : NavGrid {
  FIELDS(PathfinderDev)
};

struct TileGridGraph : NavGrid {
  bool showCollision = false, showTile = false;
  FIELDS(TileGridGraph, showCollision, showTile)
};

struct TileItem {
  Ref<Object> tkey{};
  int tvalue = 0;
  FIELDS(TileItem, tkey, tvalue)
};

struct TileGridItems : Component {
  float emptyRate = 0;
  std::string tileRandomSpaceName;
  std::vector<TileItem> tileRandomItems;
  FIELDS(TileGridItems, emptyRate, tileRandomSpaceName, tileRandomItems)
};

}  // namespace game
