// Checks a player's step against the map, and keeps their body on the cell where they stand. The prediction slides
// the step along whatever is in the way and rewrites the command before it is sent; the truth asks for ground, and that
// a late command leads through nothing.
#pragma once

#include "game/battle/entities/PhysicScript.h"
#include "game/battle/lockstep/InputCmd.h"
#include "game/battle/world/Services.h"

namespace game {

class ToolsService : public ServiceHolder {
 public:
  FIELDS(ToolsService)

  // Where one tick of the command leads.
  static FPVec3 Transform(FPVec3 position, FP speed, const InputCmd& cmd);
  static FPVec3 Transform(FPVec3 position, FP speed, FP speedFactor, FP weightFactor, const InputCmd& cmd);
  static FPVec3 Rotate(const InputCmd& cmd);  // and where it faces

  // Leaves the collider exactly as it was, for it belongs to the truth.
  void TransformPrediction(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor,
                           FP weightFactor, InputCmd& cmd);
  // The same for one who is held fast: past something small, if there is a way.
  void PassBy(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor, FP weightFactor,
              InputCmd& cmd);
  void TransformReconciliation(FPVec3 truthPos, FP speed, FP speedFactor, FP weightFactor, InputCmd& cmd);
  // A command that comes late was meant for another place. It may graze a thing, but not lead into it.
  bool LeadsIntoAThing(FPVec3 from, FPVec3 to) const;

  bool SyncNowGrid(PhysicScript& script, FPVec3 position);  // true if the cell changed
  void ClearNowGrid(PhysicScript& script);
};

}  // namespace game
