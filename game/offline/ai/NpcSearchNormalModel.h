// NpcSearchNormalModel holds what a looting NPC remembers: the boxes that it may search, those that it sees, and its
// loot, which it drops when it dies.
#pragma once

#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class NpcSearchNormalModel : public Entry, public ISearchCollection, public INpcContent {
 public:
  std::vector<Ref<Object>> collectableList;
  Ref<Object> searchTriggerBox;
  Ref<NPCOfflineView> view;
  std::vector<Ref<ICollectableUnit>> collectList;
  std::vector<Ref<ICollectableUnit>> currCollectList;  // in sight, the earliest first
  FIELDS(NpcSearchNormalModel, collectableList, searchTriggerBox, view, collectList, currCollectList, searchedUnit,
         searchTargetUnit, isUnfixedContent, fixedContentID, itemDic)

  explicit NpcSearchNormalModel(NPCOfflineView* npc);

  void Initial();
  void InitialCollectableUnit();
  void InitialTrigger();
  void ClearSearch();

  void OnCollectBoxEnterTrigger(Collider* other);
  void OnCollectBoxExitTrigger(Collider* other);
  void AddCollectToList(ICollectableUnit* unit);
  void RemoveCollectFromList(ICollectableUnit* unit);
  bool GetCollectableUnit(Vec3 position, Ref<ICollectableUnit>& unit);  // the nearest
  void GetAllItem(ICollectableUnit* unit);
  bool SetItem(INpcContent* content, ItemType type, int id, int count);

  // These two choose a box in another way, through the NPC's child "SearchTrigger". Only scripts set that up.
  void GetSearchTrigger();
  void CollectableEnterTrigger(Collider* other);

  Object* Pos() const override;
  void OnTargetCollectUnitDestroy(ICollectableUnit* unit) override;
};

}  // namespace game::offline
