#include "game/battle/hud/bag/PVPCastItemShopView.h"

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
  if (!shop || !shopThing || shop->goods.SID != shopThing->goods.SID) return;
  AudioController::Instance().SoundPlay("Sound/coin");
  UpdateThingData(shop);
}

// What can be paid for changes with it.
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
  constexpr TxT kPrice{19131}, kCarried{19132};
  const int stock = shopThing->shopData.Get(item.Id), carried = roleNet ? roleNet->castItemDic.Get(item.Id) : 0;
  const bool affordable = model::Player().GetAbsolutelyPbPoint() >= item.CastPb, hasRoom = carried < item.CarryLimit;
  const auto inkOf = [](bool fine) { return fine ? kit::Ink::Soft : kit::Ink::Short; };
  row["ItemIcon"].Icon(item.AtlasName, item.SpriteName);
  row["ItemName"].Text(item.Name);
  row["ItemDesc"].Text(Format(item.Desc, float(item.time) / 100, item.recover));
  row["PbCast"].Text(kPrice, item.CastPb).Tint(affordable ? kit::Ink::Amber : kit::Ink::Short);
  row["DescDefault"].Text(TxT::item_repertory);
  row["ItemNum"].Text(stock).Tint(inkOf(stock >= 1));
  row["Carried"].Text(kCarried, carried, item.CarryLimit).Tint(inkOf(hasRoom));
  row["BuyBtn"].Text(TxT::deal_buy).Enable(stock >= 1 && hasRoom && affordable).OnClick([this, id = item.Id] {
    Buy(id);
  });
}

void PVPCastItemShopView::Buy(int itemId) {
  HOOK(&PVPCastItemShopView::Buy, this, itemId);
  constexpr int kShopsPerSerial = 10000;
  if (!shopThing) return;
  RoleInputButton::SetBuyData(itemId, 1, shopThing->shopId + shopThing->goods.SID * kShopsPerSerial);
  RoleInputButton::SetButtonTouch(PVPKeyCode::Buy, true);
}

void PVPCastItemShopView::CloseButtonUpTouch() {
  HOOK(&PVPCastItemShopView::CloseButtonUpTouch, this);
  HudActions::Current().CloseList({});
}

TYPES(PVPCastItemShopView);

}  // namespace game
