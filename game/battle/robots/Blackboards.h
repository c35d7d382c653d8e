// Blackboards are what the tasks of a robot's tree tell each other: one for each thing that the robot may be doing.
// Nothing resets them, so a hated player or a direction outlasts the branch that chose it.
#pragma once

#include "engine/tree/Variables.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/goods/Fixtures.h"
#include "game/battle/goods/ThingSpecial.h"
#include "game/battle/map/GridNodePVP.h"

namespace game {

// ActionType says which blackboard a task works on.
enum class ActionType { Null, Chase, Escape, Explore, Retreat };
ENUM(ActionType, Null, Chase, Escape, Explore, Retreat)

// All trees of a runner share one GlobalVar.
struct GlobalVar : Entry {
  FP time{};             // seconds of the battle at this tick
  bool operate = false;  // true for the local player's tree, which plays the prediction, not the truth
  FIELDS(GlobalVar, time, operate)
};

struct Blackboard : Entry {
  FPVec3 target{};
  bool fastMove = false;  // always false for exploring
  FIELDS(Blackboard, target, fastMove)
};

struct ChaseVar : Blackboard {
  Ref<PlayerEntity> hatedPlayer;
  std::vector<Ref<PlayerEntity>> hostilePlayers;
  bool updateTarget = false, lostPatrol = false;
  FIELDS(ChaseVar, hatedPlayer, hostilePlayers, updateTarget, lostPatrol)
};

struct EscapeVar : Blackboard {
  Ref<PlayerEntity> hatedPlayer;
  std::vector<GridNodePVP*> grids;  // the cells to which the robot could run
  bool outHide = false, inEscape = false;
  FIELDS(EscapeVar, hatedPlayer, outHide, inEscape)
};

// RouteBlackboard is for a robot that follows waypoint lines.
struct RouteBlackboard : Blackboard {
  Ref<Waypoint> point;
  int direction = 0;  // the way round a loop: 1 or -1 once chosen
  FIELDS(RouteBlackboard, point, direction)
};

struct ExploreVar : RouteBlackboard {
  int level = 2;  // the ring of the map, from its rim to its centre at 0
  Ref<TSPVP_LevelBoundary> boundary;
  Ref<ThingStatePVP> thing;
  int consumable = 0;  // the id of a pill
  FIELDS(ExploreVar, level, boundary, thing, consumable)
};

struct RetreatVar : RouteBlackboard {
  std::vector<Vec3> aims;         // the exits
  std::vector<Vec3> path;         // the corners that are still ahead
  Ref<ThingStatePVPPortal> door;  // the door to which the path leads, if no exit can be reached
  bool inRetreat = false;
  FIELDS(RetreatVar, aims, path, door, inRetreat)
};

// These enumerations name the blackboards' flags as a tree's file sets and tests them.
enum class ChaseVarPar { Null, Bool_UpdateTarget, Bool_LostPatrol, Bool_FastMove };
ENUM(ChaseVarPar, Null, Bool_UpdateTarget, Bool_LostPatrol, Bool_FastMove)
enum class EscapeVarPar { Null, Bool_OutHide, Bool_InEscape, Bool_FastMove };
ENUM(EscapeVarPar, Null, Bool_OutHide, Bool_InEscape, Bool_FastMove)
enum class ExploreVarPar { Null };
ENUM(ExploreVarPar, Null)
enum class RetreatVarPar { Null, Bool_InRetreat, Bool_FastMove };
ENUM(RetreatVarPar, Null, Bool_InRetreat, Bool_FastMove)

struct SharedGlobalVar : tree::SharedValue<Ref<GlobalVar>> {
  FIELDS(SharedGlobalVar, Value)
};
struct SharedChaseVar : tree::SharedValue<Ref<ChaseVar>> {
  FIELDS(SharedChaseVar, Value)
};
struct SharedEscapeVar : tree::SharedValue<Ref<EscapeVar>> {
  FIELDS(SharedEscapeVar, Value)
};
struct SharedExploreVar : tree::SharedValue<Ref<ExploreVar>> {
  FIELDS(SharedExploreVar, Value)
};
struct SharedRetreatVar : tree::SharedValue<Ref<RetreatVar>> {
  FIELDS(SharedRetreatVar, Value)
};
struct SharedPlayerEntity : tree::SharedValue<Ref<PlayerEntity>> {
  FIELDS(SharedPlayerEntity, Value)
};
struct SharedInputCmd : tree::SharedValue<InputCmd*> {
  FIELDS(SharedInputCmd, Value)
};

}  // namespace game
