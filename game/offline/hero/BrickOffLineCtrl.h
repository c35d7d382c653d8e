// BrickOffLineCtrl is a thrown brick. Its object flies level and carries the trigger; only the child "bullet" rises and
// falls. The brick stuns or kills the first living NPC that it meets.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "engine/physics/Contacts.h"
#include "game/offline/Names.h"

namespace game::offline {

class BrickOffLineCtrl : public Component, public TriggerListener, public CollisionListener {
 public:
  int id = 0;
  Ref<PlayerOffLineView> master;
  Ref<Object> bulletObj, fly, hitRoot;
  Vec3 dir;
  float flySpeed = 0, vy = 5, g = -10, dmg = 0;
  bool needDes = false;  // the brick has landed
  bool initFinish = false;
  Ref<NPCOfflineView> target;
  FIELDS(BrickOffLineCtrl, id, master, bulletObj, fly, hitRoot, dir, flySpeed, vy, g, dmg, needDes, initFinish, target)

  void Init(int rowId, PlayerOffLineView* thrower);
  void Update_Show();
  void HitPlayer(NPCOfflineView* npc);
  void DestroyBrick();
  static Routine DesDo(Ref<Object> brick, float seconds);

  void OnFrame() override;
  void OnTriggerEnter(Collider* other) override;
  void OnCollisionEnter(const Collision&) override;
};

}  // namespace game::offline
