#include "game/battle/hud/bag/ItemCell.h"

#include "game/battle/hud/HudPanel.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Loot.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

void ItemCell::ShowStack(const Item_Fix& item, int count) {
  HOOK_AS("RoleItemListPanelGrid.SetRoleItemData", &ItemCell::ShowStack, this, item, count);
  const kit::Node cell(this);
  cell["ItemIcon"].Icon(item);
  cell["ItemName"].Text(items::ColouredName(item));
  cell["ItemQuality"].Show(item.itemQuality > items::kBestPlainQuality).Tint(kit::ColorOfQuality(item.itemQuality));
  cell["ItemCount"].Text(TxT::item_number_f1, count);
  const kit::Node weight = cell["ItemSumWeight"];
  item.itemWeight < 1 ? weight.Text("--")
                      : weight.Text(TxT::RoleItemListGrid_KG, items::Kilograms(float(item.itemWeight * count)));
  Describe(item);
}

void ItemCell::Describe(const Item_Fix& item) {
  const bool scrap = item.itemType == ItemType::Material_Rubbish || item.itemType == ItemType::RawMaterial ||
                     item.itemType == ItemType::Components;
  kit::Node(this)["ItemDesc"].Text(item.Desc);
  ShowItemSplit(scrap ? item.CrushBonusID : 0);
}

void ItemCell::ShowItemSplit(int bonusId) {
  HOOK(&ItemCell::ShowItemSplit, this, bonusId);
  constexpr TxT kBreaksDownInto{19114};
  std::vector<RoleCollectItemData> yields;
  if (const auto* row = StaticData::Current().StaticFix<BonusCrushFix>(bonusId))
    yields = {RoleCollectItemData::Of(row->item1Type, row->item1ID, row->item1Count),
              RoleCollectItemData::Of(row->item2Type, row->item2ID, row->item2Count),
              RoleCollectItemData::Of(row->item3Type, row->item3ID, row->item3Count)};
  yields.erase(std::ranges::find(yields, nullptr, &RoleCollectItemData::itemdata), yields.end());

  const kit::Node cell(this);
  cell["ItemDesc"].Show(yields.empty());
  cell["Splits"].Show(!yields.empty())["txt_Splits"].Text(kBreaksDownInto);
  cell["ItemSplit"].Repeat(yields, [](kit::Node slot, const RoleCollectItemData& yield) {
    slot["SplitItemIcon"].Icon(*yield.itemdata);
    slot["ItemSplitCount"].Text(TxT::item_number_f1, yield.num);
  });
}

void RoleCollectItemBagPanel_GridComponent::SetRoleCollectItemBagData(const Item_Fix* item, int num, int index) {
  HOOK(&RoleCollectItemBagPanel_GridComponent::SetRoleCollectItemBagData, this, item, num, index);
  which = index;
  ShowByScale(&Owner(), item != nullptr);
  if (item) ShowStack(*item, num);
}

void RoleCollectItemBagPanel_GridComponent::CleanData() {
  HOOK(&RoleCollectItemBagPanel_GridComponent::CleanData, this);
  SetRoleCollectItemBagData(nullptr, 0, -1);
}

RoleCollectItemData RoleCollectItemData::Of(ItemType type, int id, int count) {
  const auto* table = StaticData::Current().GetItemFixData().Find(type);
  return {table ? table->Get(id) : nullptr, count};
}

TYPES(ItemCell, RoleCollectItemBagPanel_GridComponent, RoleCollectItemData);

}  // namespace game
