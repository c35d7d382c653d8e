// Forward declarations of the classes of a stop, for headers that need only their names.
#pragma once

#include "game/Common.h"

namespace engine {
class Animator;
class CharacterController;
class Collider;
class NavAgent;
}  // namespace engine

namespace game {
class DungeonHeroNet;
class SoundPlayer;
}  // namespace game

namespace game::offline {

class BoxCollectionUnit;
class HouseMapAStarPlayer;
class HouseMapData;
class HouseMapUnit;
class HouseMapWayButton;
class IBattleAgent;
class ICollectableUnit;
class INpcContent;
class ISearchCollection;
class NPCOfflineView;
class NpcNormalData;
class OffLineAiFsmMgr;
class OffLineCharactorView;
class PVENPCTalk_OBJ;
class PlayerOffLineView;
class SearchDoorObj;
class UnitsBase;

}  // namespace game::offline
