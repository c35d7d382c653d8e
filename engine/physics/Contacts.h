// What a component derives from to hear of the colliders on its own object. Only a pair with a mover in it is
// reported (see Body.h). A collider that is switched off or destroyed sends no exit.
#pragma once

#include "engine/core/Math.h"
#include "engine/physics/Collider.h"

namespace engine {

// For pairs in which at least one side is a trigger.
class TriggerListener {
 public:
  virtual ~TriggerListener() = default;
  virtual void OnTriggerEnter(Collider* /*other*/) {}
  virtual void OnTriggerStay(Collider* /*other*/) {}
  virtual void OnTriggerExit(Collider* /*other*/) {}
};

struct Collision {
  Ref<Collider> collider{};  // the other one
  Vec3 point{};
  Vec3 normal{};  // away from the other one
  FIELDS(Collision, collider, point, normal)
};

// For pairs of solid colliders.
class CollisionListener {
 public:
  virtual ~CollisionListener() = default;
  virtual void OnCollisionEnter(const Collision&) {}
  virtual void OnCollisionStay(const Collision&) {}
  virtual void OnCollisionExit(const Collision&) {}
};

// For the mouse pointer, as seen through the main camera.
class HoverListener {
 public:
  virtual ~HoverListener() = default;
  virtual void OnMouseEnter() {}
  virtual void OnMouseExit() {}
};

}  // namespace engine
