#include "game/framework/ui/kit/ItemLook.h"

#include "engine/ui/controls/ScrollView.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Loot.h"

namespace game::items {

void ShowIcon(kit::Node image, ItemType type, int itemID) {
  const Item_Fix* item = Stock::RowOf({type, itemID});
  image.Icon(item ? item->atlasName : "", item ? item->iconName : "");
}

std::string NameOf(ItemType type, int itemID) {
  const Item_Fix* item = Stock::RowOf({type, itemID});
  return item ? item->itemName : "";
}

std::string ListOf(std::span<const ItemInfo> items) {
  constexpr TxT kComma{10519};
  std::string list;
  for (const ItemInfo& item : items) {
    const std::string name = NameOf(item.itemType, item.itemID);
    const std::string before = list.empty() ? "" : TxTExtensions::txt(kComma);
    if (!name.empty()) list += before + TxTExtensions::txt_f(TxT::item_multiply_f2, name, item.itemCount);
  }
  return list;
}

std::string WornOut(std::span<const WeaponNet> arms) {
  constexpr TxT kComma{10519}, kWornOut_f1{13028};
  std::string names;
  for (const WeaponNet& arm : arms) {
    const Table<ArmCommonFix>* rows = StaticData::Current().GetArmFix().Find(ArmWeaponType(arm.weaponType));
    const auto row = rows ? rows->Get(arm.weaponID) : nullptr;
    if (row) names += (names.empty() ? "" : TxTExtensions::txt(kComma)) + row->Name;
  }
  return names.empty() ? "" : TxTExtensions::txt_f(kWornOut_f1, names);
}

std::string ColouredName(const Item_Fix& item) {
  return Coloured(item.itemName, item.itemQuality);
}

std::string Coloured(const std::string& name, int itemQuality) {
  return itemQuality <= kBestPlainQuality ? name : kit::Inked(name, kit::ColorOfQuality(itemQuality));
}

bool IsWeighed(ItemType type, int itemID) {
  const auto* ingredient = dynamic_cast<const Item_19OrMaFoFix*>(Stock::RowOf({type, itemID}));
  return ingredient && ingredient->Countable == 1;
}

std::string Amount(ItemType type, int itemID, int count) {
  if (!IsWeighed(type, itemID)) return std::to_string(count);
  return TxTExtensions::txt_f(TxT::RoleItemListGrid_KG, Format("{0:0.#}", count / 10.0));
}

std::string Kilograms(float grams) {
  return Format("{0:0.0}", grams / 1000);
}

std::string LoadText(float grams, float limit, float usualLimit) {
  constexpr const char *kOver = "FF9280FF", *kUnder = "A6D391FF", *kPlain = "F4EFE6FF", *kRaised = "FFC566FF";
  const char* load = grams > limit ? kOver : grams < limit ? kUnder : kPlain;
  return TxTExtensions::txt_f(TxT::RoleBag_Weight, load, usualLimit < limit ? kRaised : kPlain, Kilograms(grams),
                              Kilograms(limit));
}

std::string InStock(ItemType type, int itemID) {
  constexpr TxT kAndPromised{10530};
  const int promised = Stock::Promised(type, itemID);
  const std::string free = Amount(type, itemID, Stock::Unspent(type, itemID));
  return promised > 0 ? TxTExtensions::txt_f(kAndPromised, free, Amount(type, itemID, promised)) : free;
}

std::string Short(ItemType type, int itemID, int missing) {
  constexpr TxT kSoManyShort{10001}, kPromised{10531};
  const int promised = Stock::Promised(type, itemID);
  const bool isWhy = promised >= missing;
  return TxTExtensions::txt_f(isWhy ? kPromised : kSoManyShort, Amount(type, itemID, isWhy ? promised : missing));
}

std::string NeedColorTag(int held, int needed) {
  HOOK_AS("RoleGameInfoAboutPanelView.GetTextColor", &NeedColorTag, held, needed);
  return held < needed ? "<color=#EC3000FF>" : needed != 0 ? "<color=#67FF32FF>" : "<color=#FFFFFFFF>";
}

std::vector<ItemInfo> RecipeOf(const Item_Fix& item) {
  if (const auto* part = dynamic_cast<const Item_17CoFix*>(&item)) return Stock::Merged(part->Materials());
  if (const auto* dish = dynamic_cast<const Item_20CoFoFix*>(&item)) return Stock::Merged(dish->Materials());
  if (const auto* pill = dynamic_cast<const Item_22DIYPiFix*>(&item)) return Stock::Merged(pill->Materials());
  const auto* crushed = StaticData::Current().StaticFix<BonusCrushFix>(item.CrushBonusID);
  if (crushed && item.itemType == ItemType::Material_Rubbish) return Stock::Merged(crushed->Yield());
  return {};
}

void PutUpShelves(kit::Node shelf, int things) {
  constexpr int kThingsOnAShelf = 5, kShelvesInView = 5;
  shelf.Copies(std::max((things + kThingsOnAShelf - 1) / kThingsOnAShelf, kShelvesInView));
}

void ScrollToTop(kit::Node list) {
  auto& view = list.As<ui::ScrollView>();
  view.StopMovement();
  if (view.content) view.SetContentPosition({});
}

void ScrollTo(kit::Node row) {
  auto& view = *row.Get()->GetAbove<ui::ScrollView>();
  view.Box().ForceLayout();
  view.SetNormalizedPosition({0, 0});
  view.Reveal(row.As<ui::Rectangle>());
}

}  // namespace game::items
