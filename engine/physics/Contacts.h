// Components derive from these listeners to hear of the colliders on their own object. Only a pair with a mover in it
// is reported (see Body.h). A collider that is switched off or destroyed sends no exit.
#pragma once

#include "engine/core/Math.h"
#include "engine/physics/Collider.h"

namespace engine {

// TriggerListener hears of pairs in which at least one side is a trigger.
class TriggerListener {
 public:
  virtual ~TriggerListener() = default;
  virtual void OnTriggerEnter(Collider* /*other*/) {}
  virtual void OnTriggerStay(Collider* /*other*/) {}
  virtual void OnTriggerExit(Collider* /*other*/) {}
};

struct Collision {
  Ref<Collider> collider{};  // the other collider
  Vec3 point{};
  Vec3 normal{};  // away from the other collider
  FIELDS(Collision, collider, point, normal)
};

// CollisionListener hears of pairs of solid colliders.
class CollisionListener {
 public:
  virtual ~CollisionListener() = default;
  virtual void OnCollisionEnter(const Collision&) {}
  virtual void OnCollisionStay(const Collision&) {}
  virtual void OnCollisionExit(const Collision&) {}
};

// HoverListener hears of the mouse pointer, as seen through the main camera.
class HoverListener {
 public:
  virtual ~HoverListener() = default;
  virtual void OnMouseEnter() {}
  virtual void OnMouseExit() {}
};

}  // namespace engine
