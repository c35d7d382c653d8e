// ShopView is the window of any shop: it lists the stock of the shop with the given number. Only scripts open it.
#include "game/account/shops/Wares.h"
#include "game/data/Model.h"
#include "game/data/depot/ShopInfo.h"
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
};

class ShopView : public UIPanel {
 public:
  FIELDS(ShopView)

  PanelTables Tables() override;
  void OnCreated() override;
  void FillAnew() override;

 private:
  void ShowShop(int shopID);
  void Remove() { UIWindows::DeleteWindow(WindowID::Shop); }

  int shopID_ = 0;
};

void ShopItem::InitShopItem(int position, int shop, const ShopItemNet& slot) {
  HOOK(&ShopItem::InitShopItem, this, position, shop, slot);
  index = position;
  const auto* trade = StaticData::Current().StaticFix<ShopItemFix>(slot.tradeID);
  if (!trade || trade->ShopID != shop) return;
  shopID = shop;
  tradeID = slot.tradeID;
  const std::string count = trade->GetItemCount == 1 ? "" : Format("X{0}", trade->GetItemCount);
  const std::optional<Wares> wares = WaresOf(*trade);
  const kit::Node card(this);
  card["getCount"].Text(count);
  card["consumeCount"].Text(Format("X{0}", trade->YitemCount));
  items::ShowIcon(card["Price_n"], ItemType(trade->YitemType), trade->YitemID);
  card["IconImage"].Icon(wares ? wares->atlas : "", wares ? wares->icon : "");
  card["name"].Text(wares ? wares->name + " " + count : "");
  card["Desc_n"].Text(wares ? wares->description : "");
  ShowLeft(slot, card.OnClick(Act<&ShopRow::Buy>(this)));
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
  // A workshop's window, from whose plan the player may come, would cover the shop.
  if (!IsVisible()) kit::LeaveWindows();
  shopID_ = shopID;
  FillAnew();
  OpenWindow();
}

void ShopView::FillAnew() {
  HOOK_OVER(&ShopView::FillAnew, UIPanel::FillAnew, this);
  const ShopInfo::Stock* stock = model::Shops().GetShopNetData(shopID_);
  int position = 0;
  kit::Node(this)["Content_c/ShopInfoItem"].Repeat(
      stock ? stock->Values() : std::vector<ShopItemNet>(),
      [&](kit::Node card, const ShopItemNet& slot) { card.As<ShopItem>().InitShopItem(++position, shopID_, slot); });
}

TYPES(ShopView, ShopItem);
LIVES(InTheMotel, Shop);

}  // namespace game
