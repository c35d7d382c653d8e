// GameTrigger passes the contacts of its object, and the mouse coming and going over it, on to its subscribers.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/Common.h"

namespace game {

class GameTrigger : public Component, public TriggerListener, public CollisionListener, public HoverListener {
 public:
  FIELDS(GameTrigger)

  Signal<Collider*, GameTrigger*> TriggerEnter, TriggerStay, TriggerExit;
  Signal<const Collision&, GameTrigger*> CollisionEnter, CollisionStay, CollisionExit;
  Signal<> MouseEnter, MouseExit;

  void OnTriggerEnter(Collider* other) override { TriggerEnter.Raise(other, this); }
  void OnTriggerStay(Collider* other) override { TriggerStay.Raise(other, this); }
  void OnTriggerExit(Collider* other) override { TriggerExit.Raise(other, this); }
  void OnCollisionEnter(const Collision& collision) override { CollisionEnter.Raise(collision, this); }
  void OnCollisionStay(const Collision& collision) override { CollisionStay.Raise(collision, this); }
  void OnCollisionExit(const Collision& collision) override { CollisionExit.Raise(collision, this); }
  void OnMouseEnter() override { MouseEnter.Raise(); }
  void OnMouseExit() override { MouseExit.Raise(); }
};

struct Collider_ext {
  FIELDS(Collider_ext)

  // SetEnable logs an error and does nothing if the collider is to be switched off while its object is inactive.
  static void SetEnable(Collider* c, bool enabled);
};

// IsPlayer is true for the avatar's own collider.
bool IsPlayer(const Collider* collider);

}  // namespace game
