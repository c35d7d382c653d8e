// What a thing that was found on an outing turns into at the motel.
#pragma once

#include "game/data/tables/rows/Item_Fix.h"

namespace game::rules {

// TurnsInto returns the currency that one piece turns into; its count is 0 if the thing stays what it is.
ItemInfo TurnsInto(const Item_Fix& item);
// WorthAtHome also sells things that are of no use at the motel, like a key or a parcel, for their score.
ItemInfo WorthAtHome(const Item_Fix& item);

// StaysOnTheRoad: the dressings that a stop hands out are not brought home.
inline constexpr int kFieldDressing = 4002;
constexpr bool StaysOnTheRoad(ItemType type, int id, int dressing = kFieldDressing) {
  return type == ItemType::Pills && id == dressing;
}

}  // namespace game::rules
