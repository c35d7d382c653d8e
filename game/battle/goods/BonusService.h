// Rolls a battle's loot on the goods stream and hands it out. What does not fit into a bag stays where it was.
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

  // True if nothing was refused. A find is rolled once, and keeps what was refused for whoever comes next.
  bool SendBonusItem(PlayerEntity& player, int bonusId, bool checkBattery = false);
  bool SendBonusItem(PlayerEntity& player, ThingStatePVPFind& find);
  void SendDeadDropBonus(PlayerEntity& looter, PlayerEntity& dead);  // all but rubbish
  void SendBonusEquip(PlayerEntity& player, int equipId, FP hp);
  void SendBonusArms(PlayerEntity& player, int weaponId);

  // None without such a row.
  std::optional<LootList> InitSearchList(int bonusId);
  std::optional<LootList> InitSearchList_NewMethod(int bonusId);
  LootList InitDeadList(PlayerEntity& dead);

  // From the container with that SID into the bag.
  void GetPoolItem(PlayerEntity& player, int sid, ItemType type, int id);
  void GetAllPoolItem(PlayerEntity& player, int sid);

 private:
  using Stacks = std::vector<SearchListData>;

  std::optional<Stacks> RollFind(PlayerEntity& player, int bonusId);
  // Gives the stacks that were refused.
  Stacks Grant(PlayerEntity& player, Stacks stacks, bool checkBattery = false);
  bool TakeFrom(PlayerEntity& player, ThingStatePVPSearchList& container, Stacks taken);
  std::optional<LootList> Roll(decltype(loot::RollCapped)* roll, int bonusId);

  Table<BonusConfigFix> bonusConfigFix;
};

}  // namespace game
