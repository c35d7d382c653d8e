// What a thing that was found outside turns into when it comes home.
#pragma once

#include "game/data/tables/rows/Item_Fix.h"

namespace game::rules {

// For one piece: so much of a currency, or none of it if the thing stays what it is.
ItemInfo TurnsInto(const Item_Fix& item);
// The same, but what is of no use at home, like a key or a parcel, is sold on the way for its score.
ItemInfo WorthAtHome(const Item_Fix& item);

// What a stop on the road hands out for the hour there does not go home: its dressings.
inline constexpr int kFieldDressing = 4002;
constexpr bool StaysOnTheRoad(ItemType type, int id, int dressing = kFieldDressing) {
  return type == ItemType::Pills && id == dressing;
}

}  // namespace game::rules
