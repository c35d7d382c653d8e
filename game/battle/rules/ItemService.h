// A player's bag. It has a stack for every item there is, and only weight limits it.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

// An item as the one number that fits a command: kind × N + id.
struct ItemDeserializationData {
  ItemType type{};
  int id = 0, num = 0, index = 0;
  FIELDS(ItemDeserializationData, type, id, num, index)

  static ItemDeserializationData Unpack(int index, int num = 0);
  static ItemDeserializationData Pack(ItemType type, int id, int num = 0);
};

// Of something that a player can carry; else 0.
int CountInBag(const PlayerEntity& player, ItemType type, int id);

class ItemService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // Adds, or with a negative count removes. All or nothing: false if it is too heavy or not there. With
  // `batteryCheck`, a battery counts towards the end of the match.
  bool SetItem(PlayerEntity& player, ItemType type, int id, int num, bool batteryCheck = false);
  // A stone too many falls to the ground.
  void SetArms(PlayerEntity& player, int num, int maxNum);
  // Whole stacks, by chance, land around the player.
  void RandomDropItem(PlayerEntity& player, int typeNum);
  // Takes it from the bag and lays it down near the player, where the stream says.
  bool DropItem(PlayerEntity& player, ItemType type, int id, int num, class RandomStream& chance);

  bool EatCheck(PlayerEntity& player, int pillId) const;
  FP GetEatTime(PlayerEntity& player, int pillId) const;
  FP SetSearchTime(PlayerEntity& player, int SID) const;

  // What so many are worth to the lessons' counters.
  int SetPveEnergy(int id, int num) const;
  int SetPveFood(int id, int num) const;
  int SetPveWater(int id, int num) const;

  // Turns the bag into the role's result. What the dead cannot bring home stays in it.
  void SetPlayerScore(PlayerEntity& player);
  void SetOffLineFinishItem();  // for scripts

  FP defaultLightMoveFactor, defaultPickTime, defaultEmptyTime;
  FIELDS(ItemService, defaultLightMoveFactor, defaultPickTime, defaultEmptyTime)
};

}  // namespace game
