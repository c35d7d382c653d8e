// What an expedition brings home, and how the car's trunk turns into it.
#pragma once

#include "game/data/depot/ItemBag.h"
#include "game/data/tables/rows/Expeditions.h"

namespace game {

namespace offline {
class PlayerOffLineView;
}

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

  // Whether the load would go over `max`. An unknown item never does.
  static bool ItemWeightCheck(float curr, float max, float weight);
  static bool ItemWeightCheck(float curr, float max, ItemType type, int id, int count);

  // Puts into the bag of a hero on the road, or takes out of it. False if it would be too heavy, or has too few.
  static bool SetItem(offline::PlayerOffLineView* view, ItemType type, int id, int count, bool batteryCheck);

  FIELDS(ItemUtil)
};

}  // namespace game
