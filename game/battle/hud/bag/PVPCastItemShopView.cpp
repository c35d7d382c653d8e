#include "game/battle/hud/bag/PVPCastItemShopView.h"

#include "engine/core/Clock.h"
#include "game/audio/AudioController.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

PanelTables PVPCastItemShopView::Tables() {
  constexpr TxT kStall{19128};
  return {.captions = {{"txt_Title", kStall}}, .clicks = {{"XBtn", [this] { CloseButtonUpTouch(); }}}};
}

void PVPCastItemShopView::OnCreated() {
  HOOK_OVER(&PVPCastItemShopView::OnCreated, Component::OnCreated, this);
  using Message = PvP_CastItemPanel;
  On<&PVPCastItemShopView::Open>(Message::Show);
  On<&UIPanel::CloseWindow>(Message::Hide);
  On<&PVPCastItemShopView::UpdateThingData>(Message::SetThing);
  On<&PVPCastItemShopView::InitRoleNet>(Message::InitRoleNet);
  On<&PVPCastItemShopView::UpdateShop>(Message::UpdateShop);
  On<&PVPCastItemShopView::UpdatePb>(Message::UpdatePb);
  for (const MsgId sharedWithPills : {Message::Show, Message::SetThing, Message::InitRoleNet})
    On<&PVPCastItemShopView::Ignore>(sharedWithPills);
}

void PVPCastItemShopView::Open(ThingStatePVPShop* shop) {
  HOOK(&PVPCastItemShopView::Open, this, shop);
  UpdateThingData(shop);
  OpenWindow();
}

void PVPCastItemShopView::InitRoleNet(std::shared_ptr<RelayRoleNet> role) {
  HOOK(&PVPCastItemShopView::InitRoleNet, this, role);
  roleNet = std::move(role);
}

void PVPCastItemShopView::UpdateShop(ThingStatePVPShop* shop) {
  HOOK(&PVPCastItemShopView::UpdateShop, this, shop);
  if (!ordered_.empty()) ordered_.erase(ordered_.begin());
  if (!shop || !shopThing || shop->goods.SID != shopThing->goods.SID) return;
  AudioController::Instance().SoundPlay("Sound/coin");
  UpdateThingData(shop);
}

// UpdatePb shows the offers anew, because the player's PB decide which ones can be paid for.
void PVPCastItemShopView::UpdatePb() {
  HOOK(&PVPCastItemShopView::UpdatePb, this);
  UpdateThingData(shopThing.Get());
}

void PVPCastItemShopView::UpdateThingData(ThingStatePVPShop* shop) {
  HOOK(&PVPCastItemShopView::UpdateThingData, this, shop);
  shopThing = shop;
  Child("PBTxt").Text(TxT::pvpShop_curPbCount, Stock::Count(IdentityValueType::PB));
  std::vector<const PVPCastItemFix*> offers;
  for (const int id : shop ? shop->shopData.Keys() : std::vector<int>{})
    if (const auto* item = StaticData::Current().StaticFix<PVPCastItemFix>(id)) offers.push_back(item);
  Child("ItemGrid").Repeat(offers, [this](kit::Node row, const PVPCastItemFix* item) { ShowOffer(row, *item); });
}

void PVPCastItemShopView::ShowOffer(kit::Node row, const PVPCastItemFix& item) {
  constexpr TxT kPrice{19131}, kCarried{19132}, kPriceOnCredit{19170};
  const Chances one = ChancesOf(item, 1);
  const auto inkOf = [](bool fine) { return fine ? kit::Ink::Soft : kit::Ink::Short; };
  row["ItemIcon"].Icon(item.AtlasName, item.SpriteName);
  row["ItemName"].Text(item.Name);
  row["ItemDesc"].Text(Format(item.Desc, float(item.time) / 100, item.recover));
  const bool onCredit = one.isAffordable && Stock::Unspent(IdentityValueType::PB) < item.CastPb;
  row["PbCast"]
      .Text(onCredit ? kPriceOnCredit : kPrice, item.CastPb)
      .Tint(one.isAffordable ? kit::Ink::Amber : kit::Ink::Short);
  row["DescDefault"].Text(TxT::item_repertory);
  row["ItemNum"].Text(shopThing->shopData.Get(item.Id)).Tint(inkOf(one.isInStock));
  row["Carried"].Text(kCarried, Carried(item), item.CarryLimit).Tint(inkOf(one.hasRoom));
  row["BuyBtn"].Text(TxT::deal_buy).Enable(one.AreGood()).OnClick([this, id = item.Id] { Buy(id); });
}

int PVPCastItemShopView::Carried(const PVPCastItemFix& item) const {
  return roleNet ? roleNet->castItemDic.Get(item.Id) : 0;
}

PVPCastItemShopView::Chances PVPCastItemShopView::ChancesOf(const PVPCastItemFix& item, int count) const {
  return {.isInStock = shopThing->shopData.Get(item.Id) >= count,
          .hasRoom = Carried(item) + count <= item.CarryLimit,
          .isAffordable = model::Player().GetAbsolutelyPbPoint() >= item.CastPb * count};
}

// CountOrdered forgets an order after kLongestAnswer seconds, because the server does not answer a purchase that it
// refuses.
int PVPCastItemShopView::CountOrdered(int itemId) {
  constexpr double kLongestAnswer = 3;  // seconds
  std::erase_if(ordered_, [](const Order& order) { return Clock::RealTime() - order.at > kLongestAnswer; });
  return int(std::ranges::count(ordered_, itemId, &Order::itemId));
}

// Buy counts the orders that are not confirmed yet, so that quick presses cannot buy more than the stall has, or more
// than the hero can carry.
void PVPCastItemShopView::Buy(int itemId) {
  HOOK(&PVPCastItemShopView::Buy, this, itemId);
  constexpr int kShopsPerSerial = 10000;
  const auto* item = StaticData::Current().StaticFix<PVPCastItemFix>(itemId);
  if (!shopThing || !item || !ChancesOf(*item, CountOrdered(itemId) + 1).AreGood()) return;
  ordered_.push_back({itemId, Clock::RealTime()});
  RoleInputButton::SetBuyData(itemId, 1, shopThing->shopId + shopThing->goods.SID * kShopsPerSerial);
  RoleInputButton::SetButtonTouch(PVPKeyCode::Buy, true);
}

void PVPCastItemShopView::CloseButtonUpTouch() {
  HOOK(&PVPCastItemShopView::CloseButtonUpTouch, this);
  HudActions::Current().CloseList({});
}

TYPES(PVPCastItemShopView);

}  // namespace game
