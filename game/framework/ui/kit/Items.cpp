#include "game/framework/ui/kit/Items.h"

#include "game/data/depot/Stock.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game::kit {
namespace {

constexpr TxT kSoManyShort{10001};

const Item_Fix* RowToShow(const ItemInfo& item) {
  const Item_Fix* row = Stock::RowOf(item);
  if (!row) Log::Warning("there is no item {} {} to show", EnumName(item.itemType), item.itemID);
  return row;
}

ui::SpritePtr IconOfItem(const Item_Fix* row) {
  return row ? UIPanel::Sprite(row->atlasName, row->iconName) : nullptr;
}

}  // namespace

std::string HeldOfNeeded(int held, int needed) {
  return fmt::format("<color={}>{}</color>/{}", held < needed ? "#FF0000" : "#00FF00", held, needed);
}

void CostRow::Show(const ItemInfo& need) {
  const int held = Stock::Spendable(need.itemType, need.itemID), lacking = need.itemCount - held;
  Show(need, held);
  if (lacking > 0) Node(shortage).Text(items::Short(need.itemType, need.itemID, lacking));
}

void CostRow::Show(const ItemInfo& need, int held) {
  const Item_Fix* row = RowToShow(need);
  const int lacking = need.itemCount - held;
  Node(icon).Icon(IconOfItem(row));
  Node(label).Text(row ? row->itemName : "");
  Node(count).Text(HeldOfNeeded(held, need.itemCount));
  Node(shortage).Text(lacking > 0 ? TxTExtensions::txt_f(kSoManyShort, lacking) : "");
  Node(this).Style(lacking > 0 ? "ShortCard" : "Card").Tip(row ? row->Desc : "");
}

void CostRow::HideShortage() const {
  Node(shortage).Text("");
  Node(this).Style("Card");
}

void CostRow::ShowAll(Node pattern, std::span<const ItemInfo> needs, bool marksShortage) {
  pattern.Repeat(Stock::Merged(needs), [marksShortage](Node row, const ItemInfo& need) {
    auto& cost = row.As<CostRow>();
    cost.Show(need);
    if (!marksShortage) cost.HideShortage();
  });
}

void ItemSlot::Show(const ItemInfo& item) {
  const Item_Fix* row = RowToShow(item);
  if (!row) return Clear();
  Show(Content{.icon = IconOfItem(row),
               .quality = row->itemQuality,
               .count = item.itemCount == 1 ? "" : std::to_string(item.itemCount),
               .tip = fmt::format("<b>{}</b>\n{}", row->itemName, Inked(row->Desc, Ink::Soft))});
}

// ShowReward names petrol, because a reward gives litres, but the row that both share is that of a can.
void ItemSlot::ShowReward(const ItemInfo& item) {
  Show(item);
  if (item.itemType == ItemType::Gas)
    Node(this).Tip(fmt::format("<b>{}</b>", TxTExtensions::txt(TxT::MsgBoxTitle_Oil)));
}

void ItemSlot::Show(const Content& content) {
  Node(icon).Icon(content.icon);
  if (quality) Node(quality).Show(content.icon != nullptr).Tint(ColorOfQuality(content.quality));
  Node(count).Text(content.count);
  Node(this).Tip(content.tip);
}

TYPES(CostRow, ItemSlot);

}  // namespace game::kit
