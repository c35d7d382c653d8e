#include "game/account/shops/StoreView.h"

#include "engine/ui/controls/Toggle.h"
#include "game/data/Model.h"
#include "game/data/depot/ShopInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Shops.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"

namespace game {

// A row of the first tab: goods for PB, or a recharge pack.
class StoreItem : public ShopRow {
 public:
  bool isRecharge = false;
  FIELDS(StoreItem, isRecharge)

  void InitRMBStore(int trade);
  void InitRechangeStore(int payID);

 private:
  void Click();
};

// A row of the second tab: goods for score.
class IntegralStoreItem : public ShopRow {
 public:
  FIELDS(IntegralStoreItem)

  void InitIntegralStore(int trade);
};

void StoreItem::InitRMBStore(int trade) {
  HOOK(&StoreItem::InitRMBStore, this, trade);
  isRecharge = false;
  shopID = GetShopItemsRequest::kMotelStore;
  tradeID = trade;
  const auto* row = StaticData::Current().StaticFix<ShopItemFix>(trade);
  const ShopInfo::Stock* stock = model::Shops().GetShopNetData(shopID);
  if (!row || !stock) return;
  const std::optional<Wares> wares = WaresOf(*row);
  const kit::Node card(this);
  items::ShowIcon(card["IntegralIcon_n"], ItemType(row->YitemType), row->YitemID);
  card["IntegralIcon_n"].Tint(Color::White());
  card["txt_HowMuch_n"].Text(PriceText(*row));
  card["txt_GoodsName_n"].Text(wares ? wares->colouredName : "");
  card["txt_ItemDesc"].Show().Text(wares ? wares->description : "");
  card["GoodsIcon_n"].Icon(wares ? wares->atlas : "", wares ? wares->icon : "");
  card["txt_GoodsNum_n"].Text(wares && row->GetItemCount > 1 ? std::to_string(row->GetItemCount) : "");
  card["Left_n"].Show();
  ShowLeft(wares ? stock->Get(trade) : ShopItemNet{},
           card["BuyButton"].Text(TxT::deal_buy).OnClick(Act<&StoreItem::Click>(this)));
}

void StoreItem::InitRechangeStore(int payID) {
  HOOK(&StoreItem::InitRechangeStore, this, payID);
  isRecharge = true;
  const auto* pack = StaticData::Current().StaticFix<RMBShopFix>(payID);
  if (!pack) return;
  const kit::Node card(this);
  card["txt_GoodsName_n"].Text(pack->PayName);
  card["GoodsIcon_n"].Icon(pack->PayAtlas, pack->PayIcon);
  card["txt_HowMuch_n"].Text(pack->Price);
  card["IntegralIcon_n"].Tint(kit::Ink::Risk);
  card["txt_ItemDesc"].Hide();
  card["txt_GoodsNum_n"].Text("");
  card["Left_n"].Hide();
  card["BuyButton"].Text(TxT::deal_buy).Enable(true).OnClick(Act<&StoreItem::Click>(this));
}

void StoreItem::Click() {
  isRecharge ? Log::Info("Rmb") : Buy();
}

void IntegralStoreItem::InitIntegralStore(int trade) {
  HOOK(&IntegralStoreItem::InitIntegralStore, this, trade);
  shopID = GetShopItemsRequest::kScoreStore;
  tradeID = trade;
  const auto* row = StaticData::Current().StaticFix<ShopItemFix>(trade);
  const ShopInfo::Stock* stock = model::Shops().GetShopNetData(shopID);
  if (!row || !stock) return;
  const std::optional<Wares> wares = WaresOf(*row);
  const kit::Node card(this);
  card["txt_GoodsNum_n"].Text(row->GetItemCount > 1 ? std::to_string(row->GetItemCount) : "");
  card["txt_HowMuch_n"].Text(PriceText(*row));
  items::ShowIcon(card["IntegralIcon_n"], ItemType(row->YitemType), row->YitemID);
  card["txt_GoodsName_n"].Text(wares ? wares->name : "");
  card["GoodsIcon_n"].Icon(wares ? wares->atlas : "", wares ? wares->icon : "");
  card["txt_ItemDesc"].Text(wares ? wares->description : "");
  const ShopItemNet slot = stock->Get(trade);
  ShowLeft(slot, card.OnClick(Act<&ShopRow::Buy>(this)));
  ShowLeft(slot, card["BuyButton"].Text(TxT::deal_buy).OnClick(Act<&ShopRow::Buy>(this)));
}

PanelTables StoreView::Tables() {
  constexpr TxT kForPb{23701}, kForScore{23702};
  return {
      .captions = {{"txt_Title", TxT::deal_survival}, {"txt_CashTgl", kForPb}, {"txt_IntegralTgl", kForScore}},
      .clicks = {{"CloseBtn", Act<&StoreView::CloseBtnCallBack>(this)}, {"ExchangeBtn", [this] { AskToExchange(); }}}};
}

void StoreView::OnCreated() {
  On<&UIPanel::OpenWindow>(CashStore::Show);
  On<&UIPanel::CloseWindow>(CashStore::Hide);
  On<&StoreView::ShowStore>(CashStore::ShowStore);
  On<&StoreView::UpdateStore>(CashStore::UpdateStore);
}

void StoreView::Initial() {
  HOOK_OVER(&StoreView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  constexpr TxT kGoodArm{23704};
  order_ = StaticData::Current().AllStaticFix<ShopItemFix>().Values();
  std::ranges::stable_sort(order_, {}, &ShopItemFix::ShopOrder);
  kit::Node(this)["ExchangeBtn"].Text(kGoodArm, ScoreExchangeRequest::kScore);
  AddToggleLisenter("CashTgl", Act<&StoreView::CashBuyItemTglCallBack>(this));
  AddToggleLisenter("IntegralTgl", Act<&StoreView::IntegralTglCallBack>(this));
}

void StoreView::Show() {
  HOOK_OVER(&StoreView::Show, UIPanel::Show, this);
  UIPanel::Show();
  ShowMoney();
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&StoreView::ShowMoney>(this));
}

void StoreView::FillAnew() {
  HOOK_OVER(&StoreView::FillAnew, UIPanel::FillAnew, this);
  ShowMoney();
  if (!shown_) return;
  if (*shown_ == ShowWhichStore::integralStore)
    InitIntegral();
  else
    isRecharge_ ? InitRechangeStore() : InitRmbStore();
}

void StoreView::Hide() {
  HOOK_OVER(&StoreView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&StoreView::ShowMoney>(this));
}

void StoreView::ShowMoney() {
  const kit::Node window(this);
  window["txt_CurrPBCount"].Text(Stock::Count(IdentityValueType::PB));
  window["txt_CurrScoreCount"].Text(Stock::Count(IdentityValueType::Score));
  window["ExchangeBtn"].Enable(Stock::Spendable(IdentityValueType::Score) >= ScoreExchangeRequest::kScore);
}

// A purchase for score also sends the message that opens the second tab, perhaps when the player has already left the
// tab or the store. So ShowStore ignores the message then.
void StoreView::ShowStore(ShowWhichStore store) {
  HOOK(&StoreView::ShowStore, this, store);
  const kit::Node window(this);
  const bool forScore = store == ShowWhichStore::integralStore;
  if (forScore && !(IsVisible() && window["IntegralTgl"].As<ui::Toggle>().IsOn())) return;
  const UIPanel* front = kit::WindowInFrontOfAllBut(*this);
  const bool isCovered = front && front->Fix()->UIType == WindowType::Normal && !kit::GameHearsKeys();
  if (!IsVisible() && isCovered) return;  // the player has opened another window since asking for the store
  const bool comesAnew = !IsVisible() || shown_ != store;
  shown_ = store;
  window["CashStore"].Show(!forScore);
  window["IntegralStore"].Show(forScore);
  forScore ? InitIntegral() : InitRmbStore();
  window[forScore ? "IntegralTgl" : "CashTgl"].As<ui::Toggle>().SetOn(true);
  if (!IsVisible()) OpenWindow();
  if (comesAnew) items::ScrollToTop(window[forScore ? "IntegralShelf_n" : "CashShelf_n"]);
}

// UpdateStore also comes after purchases in other windows, which take from the same shelves, perhaps before this window
// has asked for its stock.
void StoreView::UpdateStore(ShowWhichStore store) {
  HOOK(&StoreView::UpdateStore, this, store);
  if (store == ShowWhichStore::CashStore && IsVisible() && !isRecharge_) InitRmbStore();
}

// The score may have become too low since the button was lit. Then the main screen tells the player so.
void StoreView::AskToExchange() {
  constexpr TxT kForAGoodArm{23707};
  constexpr int kPrice = ScoreExchangeRequest::kScore;
  const Action<> exchange{this, [this] {
                            RequestLock::Around(
                                GetGameObject("ExchangeBtn"), [this] { SendMsgEasy(UIMainPanel::ScoreExchange); },
                                RequestLock::Holding({Stock::Of(IdentityValueType::Score, kPrice)}));
                          }};
  if (Stock::Spendable(IdentityValueType::Score) < kPrice) return exchange();
  kit::AskToCommit(TxTExtensions::txt_f(kForAGoodArm, kPrice), exchange);
}

void StoreView::CashBuyItemTglCallBack(bool isSellect) {
  HOOK(&StoreView::CashBuyItemTglCallBack, this, isSellect);
  if (isSellect) ShowStore(ShowWhichStore::CashStore);
}

// Only the server knows what is left for score. Its answer opens and fills the tab.
void StoreView::IntegralTglCallBack(bool isSellect) {
  HOOK(&StoreView::IntegralTglCallBack, this, isSellect);
  if (isSellect) GetShopItemsRequest{.shopID = integralStoreID}.Request();
}

void StoreView::BuyCashTglCallBack(bool isSellect) {
  HOOK(&StoreView::BuyCashTglCallBack, this, isSellect);
  if (isSellect) InitRechangeStore();
}

void StoreView::InitRmbStore() {
  HOOK(&StoreView::InitRmbStore, this);
  isRecharge_ = false;
  const kit::Node window(this);
  window["txt_StoreName"].Show().Text(TxT::tip_freshtime);
  const ShopInfo::Stock* stock = model::Shops().GetShopNetData(RmbStroeID);
  if (!stock) Log::Error("服务器商店数据错误");
  std::vector<int> trades;
  for (const auto& row : order_) {
    if (row->ShopID != RmbStroeID || !stock) continue;
    if (stock->Contains(row->TradeID))
      trades.push_back(row->TradeID);
    else
      Log::Error("服务器商店与本地商店数据不匹配：{}", row->TradeID);
  }
  window["CashBuyItem"].Repeat(trades, [](kit::Node card, int trade) { card.As<StoreItem>().InitRMBStore(trade); });
}

void StoreView::InitRechangeStore() {
  HOOK(&StoreView::InitRechangeStore, this);
  isRecharge_ = true;
  const kit::Node window(this);
  window["txt_StoreName"].Hide();  // recharge packs are no stock that is renewed
  const std::vector<int> packs = StaticData::Current().AllStaticFix<RMBShopFix>().Keys();
  window["CashBuyItem"].Repeat(packs, [](kit::Node card, int pack) { card.As<StoreItem>().InitRechangeStore(pack); });
}

void StoreView::InitIntegral() {
  HOOK(&StoreView::InitIntegral, this);
  const ShopInfo::Stock* stock = model::Shops().GetShopNetData(integralStoreID);
  kit::Node(this)["IntegralStoreItem"].Repeat(
      stock ? stock->Keys() : std::vector<int>(),
      [](kit::Node card, int trade) { card.As<IntegralStoreItem>().InitIntegralStore(trade); });
}

void StoreView::CloseBtnCallBack() {
  HOOK(&StoreView::CloseBtnCallBack, this);
  CloseWindow();
}

TYPES(StoreView, StoreItem, IntegralStoreItem);
LIVES(InTheMotel, Store);

}  // namespace game
