// ItemService is about a player's bag. The bag has a stack for every item there is, and only weight limits it.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

// ItemDeserializationData packs an item into one number, so that it fits into a command: `ItemPacking` × kind + id.
struct ItemDeserializationData {
  ItemType type{};
  int id = 0, num = 0, index = 0;
  FIELDS(ItemDeserializationData, type, id, num, index)

  static ItemDeserializationData Unpack(int index, int num = 0);
  static ItemDeserializationData Pack(ItemType type, int id, int num = 0);
};

// CountInBag returns 0 for an item that no player can carry.
int CountInBag(const PlayerEntity& player, ItemType type, int id);

class ItemService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // SetItem adds `num` items, or removes them if `num` is negative. It is all or nothing: false if they are too heavy
  // or not there. With `batteryCheck`, a battery counts towards the end of the match.
  bool SetItem(PlayerEntity& player, ItemType type, int id, int num, bool batteryCheck = false);
  // SetArms adds `num` stones. If the player then has more than `maxNum`, a stone falls to the ground.
  void SetArms(PlayerEntity& player, int num, int maxNum);
  // RandomDropItem drops `typeNum` whole stacks, chosen by chance, around the player.
  void RandomDropItem(PlayerEntity& player, int typeNum);
  // DropItem takes a stack from the bag and lays it down near the player, at a place drawn from `chance`.
  bool DropItem(PlayerEntity& player, ItemType type, int id, int num, class RandomStream& chance);

  bool EatCheck(PlayerEntity& player, int pillId) const;
  FP GetEatTime(PlayerEntity& player, int pillId) const;
  FP SetSearchTime(PlayerEntity& player, int SID) const;

  // SetPveEnergy, SetPveFood and SetPveWater return what `num` items add to the counters of a lesson.
  int SetPveEnergy(int id, int num) const;
  int SetPveFood(int id, int num) const;
  int SetPveWater(int id, int num) const;

  // SetPlayerScore turns the bag into the role's result. What a dead player cannot bring home stays in the bag.
  void SetPlayerScore(PlayerEntity& player);
  void SetOffLineFinishItem();  // for scripts

  FP defaultLightMoveFactor, defaultPickTime, defaultEmptyTime;
  FIELDS(ItemService, defaultLightMoveFactor, defaultPickTime, defaultEmptyTime)
};

}  // namespace game
