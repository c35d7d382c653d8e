// NpcVisualFieldTriggerModel is an NPC's sight. The NPC may fight, or speak to, a character that walks into the trigger
// on the NPC's object.
#pragma once

#include "game/offline/Names.h"

namespace game::offline {

class NpcVisualFieldTriggerModel : public Entry {
 public:
  Ref<NPCOfflineView> view;
  Ref<Object> visualFieldTriggerBox;
  FIELDS(NpcVisualFieldTriggerModel, view, visualFieldTriggerBox)

  explicit NpcVisualFieldTriggerModel(NPCOfflineView* npc);

  void GetVisualFieldTriggerWithColliderObj();
  void TargetEnterVisualFieldTrigger(Collider* other);
  void TargetExitVisualFieldTrigger(Collider* other);
  void SetVisualFieldTalkData(Collider* other);

  // For scripts that want another field of sight, on the NPC's child "VisualFieldTrigger".
  void GetVisualFieldTrigger();
  void GetOrAddTriggerColliderWithObj();
  void GetAndAddVisualFieldTrigger();

 private:
  void Watch(Object* field);

  std::vector<Subscription> watching_;
};

}  // namespace game::offline
