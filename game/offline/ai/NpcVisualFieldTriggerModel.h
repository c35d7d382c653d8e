// An NPC's sight: whoever walks into the trigger on its object is somebody it may fight, or speak to.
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

  // For scripts that want a field of its own, on the child "VisualFieldTrigger".
  void GetVisualFieldTrigger();
  void GetOrAddTriggerColliderWithObj();
  void GetAndAddVisualFieldTrigger();

 private:
  void Watch(Object* field);

  std::vector<Subscription> watching_;
};

}  // namespace game::offline
