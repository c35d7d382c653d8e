// NpcCtrl moves a hero's figure: it places a marker, and the NpcMoveAI on the figure follows the marker over the
// walking grid.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/navigation/PathFollower.h"
#include "engine/physics/CharacterController.h"
#include "game/Common.h"
#include "game/maps/grid/Int3.h"

namespace game {

class NpcView;

struct TransformTool {
  FIELDS(TransformTool)

  static Vec3 GetWithoutYPos(Vec3 position);
  static FPVec3 GetWithoutYPos(FPVec3 position);
  static Vec3 SetDepthYPos(Vec3 position);
};

class NpcMoveAI : public PathFollower {
 public:
  FIELDS(NpcMoveAI)

  // MakeMarker makes an empty object at the top of the scene, which is destroyed together with this NpcMoveAI.
  Object& MakeMarker(int number);
  void Follow(Object& marker, Vec3 goal, float newSpeed);
  void Face(Vec3 point);

  void OnDestroyed() override;

 private:
  Ref<Object> marker_;
};

class NpcCtrl : public Hookable {
 public:
  Ref<NpcView> npcBase;
  Ref<Object> trans;
  Ref<CharacterController> charactorCtrl;
  Ref<Animator> anim;
  Ref<Object> aimTrans;
  Int3 aimPoint;  // the last target, in millimetres
  Ref<NpcMoveAI> move;
  FIELDS(NpcCtrl, npcBase, trans, charactorCtrl, anim, aimTrans, aimPoint, move)

  explicit NpcCtrl(NpcView* figure);

  void SetAutoMove(bool automatic);
  // Move does nothing, not even to the speed, if the target is the last one again.
  void Move(Vec3 aimPosition, float moveSpeed);
  void Stop();  // also forgets the last target
  void NpcLookAt(Vec3 lookPos);
  Vec3 RandomTargetPos() const;
  bool CanMove(Vec3 aimPosition) const;
};

// A walkable point a few steps from `position`; outside the base, `position` itself.
Vec3 StrollFrom(Vec3 position);

}  // namespace game
