/*
 * Asks for the owning object to be kept across scenes when the component is created.
 */
#include "game/maps/waypoints/MapParts.h"

namespace game {

void MapCanvasDontDestory::OnCreated() {
  HOOK(&MapCanvasDontDestory::OnCreated, this);
  Owner().KeepAcrossScenes();
}

TYPES(SmallMapData, MapCanvasDontDestory, PathfinderDev, TileGridGraph, TileItem, TileGridItems);

}  // namespace game
