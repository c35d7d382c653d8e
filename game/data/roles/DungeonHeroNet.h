// DungeonHeroNet is the hero who is out on a drive or at a single stop, with the car's boot, which fills up on the way.
#pragma once

#include "game/data/outings/DungeonFinishData.h"
#include "game/data/roles/Fighter.h"

namespace game {

class DungeonHeroNet : public Fighter<float> {
 public:
  // Call these in this order, because the emblems raise what the attributes set.
  void InitAttribute(const std::vector<PropNet>& props, RoleControl type);
  void InitEquip(const std::vector<WeaponPvpNet>& arms);
  void InitEmblemList(const std::vector<TrainItemNet>& trains);

  // UpdateCatTrunkItems logs and leaves out a change that would take a stack below 0. A stack that reaches 0 is
  // removed.
  void UpdateCatTrunkItems(const ItemBag& deltaitems);
  // GetFinishNetData turns the boot's content into what is reported at the end.
  DungeonFinishData GetFinishNetData();

  std::string ToString() const;

  Dictionary<Prop_PVP, float> allRoleProps;
  ItemBag carTrunkItems;
  DungeonFinishData finishData;

  FIELDS(DungeonHeroNet, allRoleProps, carTrunkItems, finishData)
};

}  // namespace game
