// How a player comes by what a plan takes: from the shelf, from the workshop, from the shops.
#pragma once

#include <span>

#include "tests/services/campaign/Household.h"

namespace services {

// What is short, down to raw materials where the workshop can make the rest.
Amounts Missing(Household& home, std::span<const ItemInfo> materials);
// Buys what is short, if that leaves so much PB, and has the parts made. False if it cannot be had today.
bool Procure(Household& home, std::span<const ItemInfo> materials, int leastPb);
// Up to so many, for PB. The result is how many came.
int Buy(Household& home, const ItemInfo& wanted, int leastPb);
// The worth of it all, in the tables' own measure.
int ValueOf(const Design& design, std::span<const ItemInfo> materials);

}  // namespace services
