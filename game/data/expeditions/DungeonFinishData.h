// What an expedition brings home, and how the car's trunk turns into it.
#pragma once

#include "game/data/depot/ItemBag.h"

namespace game {

enum class PVEFinishStatus { returnBuild = 1, PlayerDie, OffLine, Night };
ENUM(PVEFinishStatus, returnBuild, PlayerDie, OffLine, Night)

struct DungeonFinishData {
  int propRadiation = 0, food = 0;
  float gasoline = 0;
  int water = 0, fuel = 0, pb = 0, requtation = 0;
  std::vector<ItemNet> items{};  // those that stay items
  int score = 0;
  FIELDS(DungeonFinishData, propRadiation, food, gasoline, water, fuel, pb, requtation, items, score)
};

struct ItemUtil {
  // Adds what the trunk is worth to `haul`. Food, water, money and the like are used up by that: their stacks empty.
  static DungeonFinishData SetPlayerScore(ItemBag& carTrunkItems, DungeonFinishData haul = {});

  FIELDS(ItemUtil)
};

}  // namespace game
