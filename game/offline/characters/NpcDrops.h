// The boxes that an NPC leaves: DropComponent makes one when the NPC dies, and CreateDropByTriggerComponent one as a
// gift when the character `triggerUnit`, usually the NPC itself, walks into a trigger.
#pragma once

#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class DropComponent : public Component, public INpcContent {
 public:
  int bonusID = kDefaultDropRow;  // not used if the NPC carries loot
  Ref<Object> bonusBox;           // the template
  int dropProbability = 100;      // percent
  FIELDS(DropComponent, isUnfixedContent, bonusID, bonusBox, dropProbability, itemDic)

  bool JudgeDropProbability() const;
  void SetReferenceConfigItem();
  void SetDefaultConfigItem();

  void OnStarted() override;
};

class CreateDropByTriggerComponent : public Component {
 public:
  Ref<Object> targetPosTrigger;
  Ref<Object> createPos;  // the trigger itself if there is none
  int bonusID = kDefaultDropRow;
  Ref<Object> giftBoundsBox;
  std::string triggerUnit = "self";
  bool firestEnter = true;
  Ref<NPCOfflineView> view;
  FIELDS(CreateDropByTriggerComponent, targetPosTrigger, createPos, bonusID, giftBoundsBox, triggerUnit, firestEnter,
         view)

  void SetReferenceConfigItem();
  void SetTrigger();
  void ClearTriggerAction();
  void OnTargetEnterTrigger(Collider* other);
  void CreateDrop();

  void OnStarted() override;
  void OnDestroyed() override { ClearTriggerAction(); }
};

}  // namespace game::offline
