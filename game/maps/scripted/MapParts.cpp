/*
 * Has the owner of a MapCanvasDontDestory kept across scenes once the component is created.
 */
#include "game/maps/scripted/MapParts.h"

namespace game {

void MapCanvasDontDestory::OnCreated() {
  HOOK_OVER(&MapCanvasDontDestory::OnCreated, Component::OnCreated, this);
  Owner().KeepAcrossScenes();
}

TYPES(SmallMapData, MapCanvasDontDestory, PathfinderDev, TileGridGraph, TileItem, TileGridItems);

}  // namespace game
