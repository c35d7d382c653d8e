// The types of the base that scenes, windows and scripts know by name.
#include "game/base/building/GameTrigger.h"
#include "game/base/day/DayMgr.h"
#include "game/base/day/SunRiseView.h"
#include "game/base/grid/BuildSceneMapGaEv.h"
#include "game/base/hero/CharactorStates.h"
#include "game/base/hero/CharactorView.h"
#include "game/base/heroes/DogMoveAI.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/scene/BuildObjView.h"
#include "game/base/scene/BuildScene.h"
#include "game/base/scene/BuildStore.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildHelper.h"

namespace game {

// Fills the table that the caller passes. The types are template arguments, so a class that is
// renamed or whose header is not included here stops the build, instead of failing later when its
// name is looked up.
void RegisterBaseTypes(TypeTable& types) {
  types.Add<BuildScene, GameBuildSceneData, BuildDiscPlayData, BuildStore, BuildTriggerShow, PortalTween,
            BuildObjView>();
  types.Add<BuildSceneMap, BuildSceneMapGaEv, GridNodeBuild, BuildGridNodeT, BuildGridNodeLandT, BuildMoveArrow>();
  types.Add<BuildCell, GameTrigger, Collider_ext, BuildCI, BuildHelper, BuildingCheck, EnumConversion>();
  types.Add<DayMgr, SunRiseView, NpcMgr, NpcView, DogMoveAI>();

  types.Add<CharactorView, TalkTrigger, RoleEffect, ItemInfoBase, ParticleState>();
  types.Add<RoleState, RoleStateInfo, RoleAnimTrigger, RoleIdleState, RoleMoveState, RoleCtrlState, RoleAttackType>();
  // The states declared in CharactorStates.h are added to the same table by a function of their
  // own. The lists above hold only the types around them, such as RoleState and RoleAnimTrigger.
  RegisterCharactorStates(types);
}

}  // namespace game
