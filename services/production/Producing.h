// What the producing buildings have in common.
#pragma once

#include "services/motel/Feature.h"

namespace services {

namespace happened {

// With the item: type, id, amount. kCrafted names a dish too, although the kitchen hands out plain food.
inline constexpr const char *kCrafted = "Crafted", *kCrushed = "Crushed", *kSown = "Sown", *kHarvested = "Harvested";
inline constexpr const char* kCoreFitted = "CoreFitted";
// `id` is the arm's, `type` its ArmWeaponType.
inline constexpr const char* kArmMade = "ArmMade";
inline constexpr const char* kRefuelled = "Refuelled";

}  // namespace happened

inline ItemInfo AsItem(const Stack& stack) {
  return {ItemType(stack.itemType), stack.itemID, stack.count};
}

// Ok if it is a finished building of that type.
Code CheckIs(const Building* building, BuildType type);
// The same, and it is not broken.
Code CheckWorkshop(const Building* building, BuildType type);
// Whether it shows as working. Any other state, such as broken, goes before.
void SetWorking(Building& building, bool working);
void ReportItem(Player& player, const char* what, const ItemInfo& item, const std::string& buildingGUID);
// The whole part of what has come in; the rest stays in `fraction` for the next time.
int WholeOf(float amount, float& fraction);

}  // namespace services
