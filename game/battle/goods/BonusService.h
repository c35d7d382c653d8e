// BonusService rolls a battle's loot on the goods stream and hands it out. What does not fit into a bag stays where it
// was.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/goods/LootThings.h"
#include "game/battle/world/Services.h"
#include "game/data/tables/rows/Table.h"

namespace game {

class BonusService : public ServiceHolder {
 public:
  FIELDS(BonusService)

  void DoInit(const ServiceTable& table) override;

  // SendBonusItem returns true if the bag has refused nothing. A find is rolled once, and keeps what was refused for
  // the next player.
  bool SendBonusItem(PlayerEntity& player, int bonusId, bool checkBattery = false);
  bool SendBonusItem(PlayerEntity& player, ThingStatePVPFind& find);
  void SendDeadDropBonus(PlayerEntity& looter, PlayerEntity& dead);  // gives all but rubbish
  void SendBonusEquip(PlayerEntity& player, int equipId, FP hp);
  void SendBonusArms(PlayerEntity& player, int weaponId);

  // InitSearchList and InitSearchList_NewMethod return nothing if there is no such row.
  std::optional<LootList> InitSearchList(int bonusId);
  std::optional<LootList> InitSearchList_NewMethod(int bonusId);
  LootList InitDeadList(PlayerEntity& dead);

  // GetPoolItem and GetAllPoolItem move items from the container with the serial number `sid` into the bag.
  void GetPoolItem(PlayerEntity& player, int sid, ItemType type, int id);
  void GetAllPoolItem(PlayerEntity& player, int sid);

 private:
  using Stacks = std::vector<SearchListData>;

  std::optional<Stacks> RollFind(PlayerEntity& player, int bonusId);
  // Grant returns the stacks that the bag has refused.
  Stacks Grant(PlayerEntity& player, Stacks stacks, bool checkBattery = false);
  bool TakeFrom(PlayerEntity& player, ThingStatePVPSearchList& container, Stacks taken);
  std::optional<LootList> Roll(decltype(loot::RollCapped)* roll, int bonusId);

  Table<BonusConfigFix> bonusConfigFix;
};

}  // namespace game
