// What the producing buildings have in common: their happenings and checks.
#pragma once

#include "services/motel/Feature.h"

namespace services {

namespace happened {

// These carry the item's type, id and amount. kCrafted names a dish too, although the kitchen hands out plain food.
inline constexpr const char *kCrafted = "Crafted", *kCrushed = "Crushed", *kSown = "Sown", *kHarvested = "Harvested";
inline constexpr const char* kCoreFitted = "CoreFitted";
// `id` is the arm's id, `type` its ArmWeaponType.
inline constexpr const char* kArmMade = "ArmMade";
inline constexpr const char* kRefuelled = "Refuelled";

}  // namespace happened

inline ItemInfo AsItem(const Stack& stack) {
  return {ItemType(stack.itemType), stack.itemID, stack.count};
}

// CheckIs returns Ok for a finished building of that type.
Code CheckIs(const Building* building, BuildType type);
// CheckWorkshop also refuses a broken building.
Code CheckWorkshop(const Building* building, BuildType type);
// SetWorking switches a sound building between working and idle. Any other state, such as broken, stays.
void SetWorking(Building& building, bool working);
void ReportItem(Player& player, const char* what, const ItemInfo& item, const std::string& buildingGUID);
// WholeOf returns the whole part of what has come in, and keeps the rest in `fraction` for the next time.
int WholeOf(float amount, float& fraction);

}  // namespace services
