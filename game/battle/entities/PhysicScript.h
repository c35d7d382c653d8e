// PhysicScript is a player's body on the map.
#pragma once

#include "engine/core/Int2.h"
#include "game/battle/geometry/TSColliderQuad.h"

namespace game {

class GridNodePVP;

struct PhysicScript {
  static constexpr FP kRadius = FP::FromFloat(0.4f);  // of heroes whose row names no model

  TSTransformQuad quadTrans;
  std::shared_ptr<TSColliderQuad> quadCollider = std::make_shared<TSColliderQuadSphere>(quadTrans, kRadius);
  GridNodePVP* nowGrid = nullptr;  // the map's cell on which the collider is registered, or was last
  std::vector<Int2> path;          // a robot's path
  FIELDS(PhysicScript, quadTrans, quadCollider, path)
};

}  // namespace game
