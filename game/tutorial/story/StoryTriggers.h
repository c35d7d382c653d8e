// The spots of the prologue that wait for its hero, whose object is called "MainRole".
#pragma once

#include "engine/physics/Contacts.h"
#include "game/base/avatar/CharactorView.h"
#include "game/framework/MsgProcess.h"

namespace game {

enum class TriggerType {
  None,
  BreathlessTrigger,
  SneakTrigger,
  RunTrigger,
  BreathlessCollider,
  SneakCollider,
  RunCollider
};
ENUM(TriggerType, None, BreathlessTrigger, SneakTrigger, RunTrigger, BreathlessCollider, SneakCollider, RunCollider)

// TeachMoveTriggerView is a gate across the road. It is closed until its lesson begins, and counts the hero once.
class TeachMoveTriggerView : public MsgProcess, public TriggerListener {
 public:
  bool activeTrigger = false, finish = false;
  TriggerType type{};
  Ref<Collider> coll;
  bool isSimple = false;
  FIELDS(TeachMoveTriggerView, activeTrigger, finish, type, coll, isSimple)

  void Inital();
  void Inital(TriggerType kind);
  void OnCreated() override;
  void OnStarted() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  void ShowWay(bool shown);
  void Activate(TriggerType kind);
  void Deactivate(TriggerType kind);
};

// TeachGrassTriggerView is an item to pick up. The name of its object says which: "Item_1_2001_" is the item 2001 of
// type 1.
class TeachGrassTriggerView : public Component, public TriggerListener {
 public:
  ItemInfoBase itemInfo;
  bool isSimple = false;
  FIELDS(TeachGrassTriggerView, itemInfo, isSimple)

  void Inital();
  void OnStarted() override;
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;

 private:
  void Tell(const Collider& other);
};

}  // namespace game
