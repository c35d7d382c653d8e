// ShopView is the window of any shop: it lists the stock of the shop with the given number, and marks what the building
// plan lacks. The builder's yard opens it (content/scripts/Account/BuildersYard.lua).
#include "game/account/shops/Wares.h"
#include "game/base/construction/OpenPlan.h"
#include "game/data/Model.h"
#include "game/data/depot/ShopInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Shops.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

class ShopItem : public ShopRow {
 public:
  int index = 0;  // from 1
  FIELDS(ShopItem, index)

  void InitShopItem(int position, int shop, const ShopItemNet& slot);
  void MarkForThePlan(const std::vector<ItemInfo>& lacking) const;
};

class ShopView : public UIPanel {
 public:
  FIELDS(ShopView)

  PanelTables Tables() override;
  void OnCreated() override;
  void FillAnew() override;

 private:
  void ShowShop(int shopID);
  void RevealThePlan();
  void Remove() { UIWindows::DeleteWindow(WindowID::Shop); }

  int shopID_ = 0;
};

void ShopItem::InitShopItem(int position, int shop, const ShopItemNet& slot) {
  HOOK(&ShopItem::InitShopItem, this, position, shop, slot);
  constexpr TxT kPrice{23708};
  index = position;
  const auto* trade = StaticData::Current().StaticFix<ShopItemFix>(slot.tradeID);
  if (!trade || trade->ShopID != shop) return;
  shopID = shop;
  tradeID = slot.tradeID;
  const std::string count = trade->GetItemCount == 1 ? "" : Format("X{0}", trade->GetItemCount);
  const std::optional<Wares> wares = WaresOf(*trade);
  const kit::Node card(this);
  card["getCount"].Text(count);
  card["consumeCount"].Text("X" + PriceText(*trade));
  items::ShowIcon(card["Price_n"], ItemType(trade->YitemType), trade->YitemID);
  card["IconImage"].Icon(wares ? wares->atlas : "", wares ? wares->icon : "");
  card["name"].Text(wares ? wares->name + " " + count : "");
  card["Desc_n"].Text(wares ? wares->description : "");
  card["txt_Price_n"].Text(kPrice);
  ShowLeft(slot, card.OnClick(Act<&ShopRow::Buy>(this)));
  ShowLeft(slot, card["BuyButton"].Text(TxT::deal_buy).OnClick(Act<&ShopRow::Buy>(this)));
}

void ShopItem::MarkForThePlan(const std::vector<ItemInfo>& lacking) const {
  const auto* trade = StaticData::Current().StaticFix<ShopItemFix>(tradeID);
  const auto isSold = [trade](const ItemInfo& item) {
    return trade && int(item.itemType) == trade->GetItemType && item.itemID == trade->GetItemID;
  };
  const auto found = std::ranges::find_if(lacking, isSold);
  const bool isLacking = found != lacking.end();
  const kit::Node mark = kit::Node(this)["Plan_n"].Show(isLacking);
  if (isLacking) mark["txt_Lacking_n"].Text(items::Short(found->itemType, found->itemID, found->itemCount));
}

PanelTables ShopView::Tables() {
  constexpr TxT kStall{23703};
  return {.captions = {{"txt_Title", kStall}}, .clicks = {{"ClosePanel", [this] { SendMsgEasy(UIShop::Hide); }}}};
}

void ShopView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIShop::Show);
  On<&ShopView::ShowShop>(UIShop::Show);
  On<&UIPanel::CloseWindow>(UIShop::Hide);
  On<&ShopView::Remove>(UIShop::Delete);
}

void ShopView::ShowShop(int shopID) {
  HOOK(&ShopView::ShowShop, this, shopID);
  // The player may come from the building plan, over a workshop's window: both stay open behind the shop, as they are.
  if (!IsVisible()) Owner().SetAsLastSibling();
  shopID_ = shopID;
  FillAnew();
  OpenWindow();
  RevealThePlan();
}

// RevealThePlan scrolls to the first ware that the building plan lacks.
void ShopView::RevealThePlan() {
  for (const ShopItem* ware : Owner().GetAllBelow<ShopItem>())
    if (kit::Node(ware)["Plan_n"].Get()->IsActive()) return items::ScrollTo(kit::Node(ware));
}

void ShopView::FillAnew() {
  HOOK_OVER(&ShopView::FillAnew, UIPanel::FillAnew, this);
  const ShopInfo::Stock* stock = model::Shops().GetShopNetData(shopID_);
  const std::vector<ItemInfo> lacking = WhatThePlanLacks();
  kit::Node(this)["txt_CurrPBCount"].Text(Stock::Count(IdentityValueType::PB));
  int position = 0;
  kit::Node(this)["Content_c/ShopInfoItem"].Repeat(stock ? stock->Values() : std::vector<ShopItemNet>(),
                                                   [&](kit::Node card, const ShopItemNet& slot) {
                                                     auto& row = card.As<ShopItem>();
                                                     row.InitShopItem(++position, shopID_, slot);
                                                     row.MarkForThePlan(lacking);
                                                   });
}

TYPES(ShopView, ShopItem);
LIVES(InTheMotel, Shop);

}  // namespace game
