// How the player of a campaign gets the materials for a plan: from the shelf, from the workshop, from the shops.
#pragma once

#include <span>

#include "tests/services/campaign/Household.h"

namespace services {

// Missing returns what is short, down to raw materials if the workshop can make the rest.
Amounts Missing(Household& home, std::span<const ItemInfo> materials);
// Procure buys what is short, if that leaves `leastPb`, and has the parts made. False if it cannot be had today.
bool Procure(Household& home, std::span<const ItemInfo> materials, int leastPb);
// Buy buys up to `wanted` for score or PB, and returns how many it has got.
int Buy(Household& home, const ItemInfo& wanted, int leastPb);
// ValueOf returns the value of all materials, in the tables' own measure.
int ValueOf(const Design& design, std::span<const ItemInfo> materials);

}  // namespace services
