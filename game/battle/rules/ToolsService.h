// ToolsService checks a player's step against the map, and keeps the player's body on the cell where the player stands.
// In the prediction, it slides the step along whatever is in the way, and rewrites the command before it is sent. In
// the truth, it only checks that there is ground, and that a late command does not lead through a thing.
#pragma once

#include "game/battle/entities/PhysicScript.h"
#include "game/battle/lockstep/InputCmd.h"
#include "game/battle/world/Services.h"

namespace game {

class ToolsService : public ServiceHolder {
 public:
  FIELDS(ToolsService)

  // Transform returns where one tick of the command leads.
  static FPVec3 Transform(FPVec3 position, FP speed, const InputCmd& cmd);
  static FPVec3 Transform(FPVec3 position, FP speed, FP speedFactor, FP weightFactor, const InputCmd& cmd);
  static FPVec3 Rotate(const InputCmd& cmd);  // where one tick of the command makes the player face

  // TransformPrediction slides the step. It leaves the collider exactly as it was, because that belongs to the truth.
  void TransformPrediction(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor,
                           FP weightFactor, InputCmd& cmd);
  // PassBy is for a player who is held fast: it leads past something small, if there is a way.
  void PassBy(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor, FP weightFactor,
              InputCmd& cmd);
  // SqueezePast is for a player whom other figures hem in: it leads through them. If there is no way at all, the player
  // still turns.
  void SqueezePast(FPVec3 virtualPos, FPVec3 virtualRot, TSColliderQuad& collider, FP speed, FP speedFactor,
                   FP weightFactor, InputCmd& cmd);
  void TransformReconciliation(FPVec3 truthPos, FP speed, FP speedFactor, FP weightFactor, InputCmd& cmd);
  // LeadsIntoAThing checks a command that comes late and was meant for another place. The command may graze a thing,
  // but not lead into it.
  bool LeadsIntoAThing(FPVec3 from, FPVec3 to) const;

  bool SyncNowGrid(PhysicScript& script, FPVec3 position);  // true if the cell changed
  void ClearNowGrid(PhysicScript& script);
};

}  // namespace game
