// The hero who is out on a car trip or a single run, and the car's trunk, which fills up on the way.
#pragma once

#include "game/data/expeditions/DungeonFinishData.h"
#include "game/data/roles/Fighter.h"

namespace game {

class DungeonHeroNet : public Fighter<float> {
 public:
  // In this order: the emblems raise what the attributes set.
  void InitAttribute(const std::vector<PropNet>& props, RoleControl type);
  void InitEquip(const std::vector<WeaponPvpNet>& arms);
  void InitEmblemList(const std::vector<TrainItemNet>& trains);

  // A change that would take a stack below 0 is logged and left out. A stack that reaches 0 goes.
  void UpdateCatTrunkItems(const ItemBag& deltaitems);
  // Turns the trunk into what is reported at the end.
  DungeonFinishData GetFinishNetData();

  std::string ToString() const;

  Dictionary<Prop_PVP, float> allRoleProps;
  ItemBag carTrunkItems;
  DungeonFinishData finishData;

  FIELDS(DungeonHeroNet, allRoleProps, carTrunkItems, finishData)
};

}  // namespace game
