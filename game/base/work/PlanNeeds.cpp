#include "game/base/work/PlanNeeds.h"

#include "game/data/depot/Stock.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {

// Only components may be looked up among the workshop's recipes, because an item's id is unique only within its kind.
ChosenItems MaterialsForParts(const ChosenItems& needs) {
  ChosenItems parts;
  for (const auto& [key, need] : needs) {
    if (need.itemType == ItemType::Components) parts.Add(key, need);
  }
  return BuildingCheck::Instance().GetNeedMeterial(BuildType::CraftsmanTable, parts);
}

std::vector<ItemInfo> WithMaterialsForParts(std::vector<ItemInfo> price) {
  ChosenItems toMake;
  for (const ItemInfo& missing : Stock::Missing(price)) toMake.Add(int(toMake.Size()), missing);
  for (const ItemInfo& material : MaterialsForParts(toMake).Values()) price.push_back(material);
  return price;
}

std::string ListOfLacks(int buildPoints, std::span<const ItemInfo> goods) {
  constexpr TxT kBuildPoints{23010}, kComma{10519};
  const std::string items = items::ListOf(goods);
  if (buildPoints == 0) return items;
  const std::string points = TxTExtensions::txt_f(TxT::item_multiply_f2, TxTExtensions::txt(kBuildPoints), buildPoints);
  return items.empty() ? points : points + TxTExtensions::txt(kComma) + items;
}

}  // namespace game
