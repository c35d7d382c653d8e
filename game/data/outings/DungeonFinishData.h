// DungeonFinishData is what an outing brings home; ItemUtil turns the car's boot into it.
#pragma once

#include "game/data/depot/ItemBag.h"
#include "game/data/tables/rows/Outings.h"

namespace game {

namespace offline {
class PlayerOffLineView;
}

struct DungeonFinishData {
  int propRadiation = 0, food = 0;
  float gasoline = 0;
  int water = 0, fuel = 0, pb = 0, requtation = 0;
  std::vector<ItemNet> items{};  // what does not turn into a resource
  int score = 0;
  FIELDS(DungeonFinishData, propRadiation, food, gasoline, water, fuel, pb, requtation, items, score)
};

struct ItemUtil {
  // SetPlayerScore adds what the boot's content is worth to `haul`. The stacks of food, water, money and the like are
  // empty afterwards.
  static DungeonFinishData SetPlayerScore(ItemBag& carTrunkItems, DungeonFinishData haul = {});

  // ItemWeightCheck says whether the load would go over `max`. An unknown item never does.
  static bool ItemWeightCheck(float curr, float max, float weight);
  static bool ItemWeightCheck(float curr, float max, ItemType type, int id, int count);

  // SetItem puts items into the bag of a hero on the road, or takes them out of it. It returns false if the bag would
  // be too heavy, or has too few.
  static bool SetItem(offline::PlayerOffLineView* view, ItemType type, int id, int count, bool batteryCheck);

  FIELDS(ItemUtil)
};

}  // namespace game
