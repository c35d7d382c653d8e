// PlanNeeds says what the building plan or another price takes, down to the materials of the parts that the workshop
// still has to make.
#pragma once

#include "game/base/work/BuildingCheck.h"

namespace game {

// MaterialsForParts returns what the workshop takes for the parts among `needs`.
ChosenItems MaterialsForParts(const ChosenItems& needs);

// WithMaterialsForParts adds what the workshop takes for those parts of the price that are missing.
std::vector<ItemInfo> WithMaterialsForParts(std::vector<ItemInfo> price);

// ListOfLacks writes "Build points X24, Water X3"; nothing if nothing is lacking.
std::string ListOfLacks(int buildPoints, std::span<const ItemInfo> goods);

}  // namespace game
