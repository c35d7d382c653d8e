#include "game/data/roles/DungeonHeroNet.h"

#include "engine/script/ExposeAs.h"
#include "game/Common.h"

namespace game {

void DungeonHeroNet::InitAttribute(const std::vector<PropNet>& props, RoleControl type) {
  HOOK(&DungeonHeroNet::InitAttribute, this, props, type);
  allRoleProps = Prepare(props, type);
}

void DungeonHeroNet::InitEquip(const std::vector<WeaponPvpNet>& arms) {
  HOOK(&DungeonHeroNet::InitEquip, this, arms);
  Wear(arms);
}

void DungeonHeroNet::InitEmblemList(const std::vector<TrainItemNet>& trains) {
  HOOK(&DungeonHeroNet::InitEmblemList, this, trains);
  if (const int load = PutOnEmblems(trains)) allRoleProps[Prop_PVP::LOAD] += float(load);
}

void DungeonHeroNet::UpdateCatTrunkItems(const ItemBag& deltaitems) {
  HOOK(&DungeonHeroNet::UpdateCatTrunkItems, this, deltaitems);
  for (const auto& [type, changes] : deltaitems) {
    auto& stacks = carTrunkItems[type];
    for (const auto& [id, change] : changes) {
      if (stacks.Add(id, change)) continue;
      const int count = stacks[id].itemNum + change.itemNum;
      if (count < 0)
        Log::Error("DungeonInfo:ItemType:{}   ItemID:{}   the wrong data", EnumName(type), id);
      else if (count == 0)
        stacks.Remove(id);
      else
        stacks[id].ReplaceNum(count);
    }
  }
}

DungeonFinishData DungeonHeroNet::GetFinishNetData() {
  HOOK(&DungeonHeroNet::GetFinishNetData, this);
  ItemBag trunk = carTrunkItems;  // a copy, because the result may be asked for again and must then be the same
  return finishData = ItemUtil::SetPlayerScore(trunk, {.propRadiation = int(allRoleProps.Get(Prop_PVP::RADIATION))});
}

std::string DungeonHeroNet::ToString() const {
  HOOK(&DungeonHeroNet::ToString, this);
  return Describe(allRoleProps);
}

const bool kHeroFieldsExposed[] = {script::ExposeAs<&DungeonHeroNet::UI>("DungeonHeroNet", "get_roleNetUI"),
                                   script::ExposeAs<&DungeonHeroNet::RoleId>("DungeonHeroNet", "get_roleId")};
TYPES(DungeonHeroNet);

}  // namespace game
