// CharacterController is the collider of a figure that the game moves by hand. It slides along walls and climbs what is
// flat enough. If something is put where it stands, its next move begins at the nearest free place beside it.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

namespace engine {

class CharacterController : public CapsuleCollider, public Mover {
 public:
  float slopeLimit = 45;  // degrees
  bool givesWay = false;  // the others walk through this one
  FIELDS(CharacterController, slopeLimit, givesWay)

  // Move and MoveWithGravity do nothing while the controller is switched off.
  void Move(Vec3 motion);
  void MoveWithGravity(Vec3 velocity);  // for one frame; the velocity's height is ignored

  bool IsGrounded() const { return grounded_; }  // after the last move

 private:
  Vec3 Resolve(Vec3 middle, const Shape& shape);
  std::optional<Vec3> NearestRoom(Vec3 middle, const Shape& shape) const;

  float fallSpeed_ = 0;
  bool grounded_ = false;
};

}  // namespace engine
