// The things of a battle that hold loot or lie on the ground. Their search times are in seconds, before the player's
// skill shortens them.
#pragma once

#include "game/battle/goods/ThingState.h"
#include "game/data/roles/Fighter.h"
#include "game/data/rules/LootRolls.h"
#include "game/data/tables/rows/Things.h"

namespace game {

class PlayerEntity;
struct WeaponCommonFix;

// ThingStatePVPFind gives one roll of a bonus row; see BonusService::SendBonusItem.
class ThingStatePVPFind : public ThingStatePVP {
 public:
  int thingBonusID = 0;
  bool needHideBeenSearch = false;
  bool isEmpty = false;
  std::vector<SearchListData> leftOver;  // what was too heavy for the player who found it
  FIELDS(ThingStatePVPFind, thingBonusID, needHideBeenSearch, isEmpty, leftOver)

  void Hash(StateHash& hash) const override;
};

class ThingStatePVPPick : public ThingStatePVPFind {
 public:
  FIELDS(ThingStatePVPPick)

  void InitPick(const Thing_4PiFix& row);
};

class ThingStatePVPSearch : public ThingStatePVPFind {
 public:
  FP searchSpeed;
  FIELDS(ThingStatePVPSearch, searchSpeed)

  void InitSearch(const Thing_5SeFix& row);
  bool IsWorthTaking() const override { return !isEmpty; }
};

// ThingStatePVPSearchList is a container, or the bag that a dead player leaves.
class ThingStatePVPSearchList : public ThingStatePVP {
 public:
  static constexpr int kNoLoot = 4444;

  int thingBonusID = 0;
  FP searchSpeed;
  LootList searchListDic;
  bool isEmpty = false;  // nothing was in it from the start
  bool isDesWhenEmpty = false;
  FIELDS(ThingStatePVPSearchList, thingBonusID, searchSpeed, searchListDic, isEmpty, isDesWhenEmpty)

  void InitSearchList(const Thing_6SeLiFix& row);
  void InitDeadList(PlayerEntity& dead);

  std::optional<SearchListData> GetPoolItem(ItemType type, int id);  // takes the whole stack
  void SetPoolItem(ItemType type, int id, int num);                  // puts a stack back
  std::vector<SearchListData> GetAllAndClearPoolItem();              // returns the best first
  std::vector<SearchListData> GetAllAndItem() const;

  bool IsWorthTaking() const override { return !isEmpty; }
  void Hash(StateHash& hash) const override;
};

// ThingStatePVPDeadDrop is a corpse that gives all at once. Only scripts lay one down.
class ThingStatePVPDeadDrop : public ThingStatePVP {
 public:
  FP searchSpeed;
  bool isEmpty = false;
  Ref<PlayerEntity> deadEntity;
  LootList deadDic;
  FIELDS(ThingStatePVPDeadDrop, searchSpeed, isEmpty, deadEntity, deadDic)

  void InitDeadDrop(const Thing_8DeFix& row);
  void InitDeadEntity(PlayerEntity& dead);

  std::optional<SearchListData> GetPoolItem(ItemType type, int id);
  std::vector<SearchListData> GetAllAndClearPoolItem();
  std::vector<SearchListData> GetAllAndItem() const;

  bool IsWorthTaking() const override { return !isEmpty; }
  void Hash(StateHash& hash) const override;
};

// ThingStatePVPArms is something to throw, or a melee weapon. The tables of both use the same ids.
class ThingStatePVPArms : public ThingStatePVP {
 public:
  int thingArmsID = 0;
  bool isThrown = false;
  std::optional<RoleNetEquipData> dropped;  // the weapon that a player has dropped, exactly as it was
  FIELDS(ThingStatePVPArms, thingArmsID, isThrown, dropped)

  void InitArms(const Thing_2ArFix& row);
  void SetWeapon(const WeaponCommonFix& row, RoleNetEquipData weapon);  // shows a weapon that a player has dropped
  void Hash(StateHash& hash) const override;
};

class ThingStatePVPEquip : public ThingStatePVP {
 public:
  int thingEquipID = 0;
  FP thingEquipHp;
  FIELDS(ThingStatePVPEquip, thingEquipID, thingEquipHp)

  void InitEquip(const Thing_3EqFix& row);
  void SetHp(FP hp);  // at most that of a new piece
  void Hash(StateHash& hash) const override;
};

// ThingStatePVPPickDrop is a dropped stack. It disappears after `liveTime`.
class ThingStatePVPPickDrop : public ThingStatePVP {
 public:
  ItemType type{};
  int id = 0, num = 0;
  FP liveTime;
  bool needDes = false;
  FIELDS(ThingStatePVPPickDrop, type, id, num, liveTime, needDes)

  void InitPickDrop(const Thing_11PiDrFix& row);
  void SetItem(int aid, int count);
  void SetItem(ItemType itemType, int itemId, int count);
  void UpdateTime();
  void Des();
  void Hash(StateHash& hash) const override;
};

// ThingStatePVPFlyItem is for scripts.
class ThingStatePVPFlyItem : public Component {
 public:
  FIELDS(ThingStatePVPFlyItem)
};

}  // namespace game
