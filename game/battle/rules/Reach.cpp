#include "game/battle/rules/Reach.h"

#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

// The margin covers every place where a prompt is offered: all cells that the thing's trigger touches, and a point half
// a step ahead of the player.
constexpr FP kBeyondTheTrigger = FP::FromFloat(2.5);

}  // namespace

ThingStatePVP* FindThing(int SID) {
  return dynamic_cast<ThingStatePVP*>(BattleWorld::Current().goods->GetThingState(SID));
}

ThingStatePVP* ThingWithinReach(FPVec3 position, int SID) {
  ThingStatePVP* thing = FindThing(SID);
  if (!thing) return nullptr;
  FP extent = thing->distanceToAction;
  for (const auto& collider : thing->colliders)
    extent = std::max(extent, OnGround(collider->ScaledCenter()).Length() + collider->Shape().Reach());
  return ToolsUtil::ContainDistance(position, thing->quadTrans.position, extent + kBeyondTheTrigger) ? thing : nullptr;
}

}  // namespace game
