#include "game/account/shops/Wares.h"

#include "game/audio/AudioController.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/depot/ShopItemNet.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Shops.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/ShopRequests.h"

namespace game {
namespace {

enum GoodsType { kAnItem = 1, kAnArm, kAResource };

// kBoons has the texts by ArmAbilityType, which begins at 1.
constexpr TxT kBoons[] = {TxT::equip_atkDmg_f1, TxT::equip_atkSpd_f1, TxT::equip_movSpd_f1,    TxT::equip_vitMax_f1,
                          TxT::equip_def_f1,    TxT::equip_hpMax_f1,  TxT::equip_srcAndHel_f1, TxT::equip_ctritical_f1};

std::string BoonText(ArmAbilityType type, int count, int percent) {
  if (type < ArmAbilityType::AtkDmg || int(type) > std::ssize(kBoons)) return {};
  return TxTExtensions::txt_f(kBoons[int(type) - 1], Format("+{0}", rules::WholePoints(count, percent)));
}

// LikeAnItems turns an arm's quality into an item's, whose colours the shops use: plain goods have quality 2 among
// items, and 1 among arms.
int LikeAnItems(int armQuality) {
  return armQuality + 1;
}

std::optional<Wares> ArmOnSale(const ShopItemFix& trade) {
  const auto* make = StaticData::Current().StaticFix<ShopWeaponFix>(trade.TradeID);
  const auto* arms = make ? StaticData::Current().GetArmFix().Find(ArmWeaponType(make->ArmType)) : nullptr;
  const auto arm = arms ? arms->Get(make->WeaponID) : nullptr;
  if (!arm) return std::nullopt;
  const std::string bearer = int(arm->Level) > 1 ? heroes::BearerOf(int(arm->Level)) + '\n' : "";
  return Wares{arm->Name, items::Coloured(arm->Name, LikeAnItems(make->QualityType)),
               bearer + BoonText(arm->AbilityType1, arm->AbilityCount1, make->AbilityCount1Percent) + '\n' +
                   BoonText(arm->AbilityType2, arm->AbilityCount2, make->AbilityCount2Percent),
               arm->AtlasName, arm->SpriteName};
}

ItemInfo PriceOf(const ShopItemFix& trade) {
  return {ItemType(trade.YitemType), trade.YitemID, trade.YitemCount};
}

}  // namespace

std::optional<Wares> WaresOf(const ShopItemFix& trade) {
  if (trade.GoodsType == kAnArm) return ArmOnSale(trade);
  const auto* item = Stock::RowOf({ItemType(trade.GetItemType), trade.GetItemID});
  if (!item || (trade.GoodsType != kAnItem && trade.GoodsType != kAResource)) return std::nullopt;
  return Wares{item->itemName, items::ColouredName(*item),
               trade.GoodsType == kAnItem ? trade.TradeDesc : Format("{0} +{1}", item->itemName, trade.GetItemCount),
               item->atlasName, item->iconName};
}

std::string PriceText(const ShopItemFix& trade) {
  return kit::Inked(std::to_string(trade.YitemCount), Stock::CanPay(PriceOf(trade)) ? kit::Ink::Plain : kit::Ink::Risk);
}

void ShopRow::Buy() {
  HOOK(&ShopRow::Buy, this);
  const auto* trade = StaticData::Current().StaticFix<ShopItemFix>(tradeID);
  const auto wares = trade ? WaresOf(*trade) : std::nullopt;
  if (!wares) return;
  const std::string goods = trade->GetItemCount == 1
                                ? wares->name
                                : TxTExtensions::txt_f(TxT::item_multiply_f2, wares->name, trade->GetItemCount);
  const ItemInfo price = PriceOf(*trade);
  const Action<> buy{this, [this, price, request = TradItemRequest{.shopID = shopID, .tradeID = tradeID, .count = 1}] {
                       RequestLock::Buy(&Owner(), {price}, request, [](const NetMessage& outcome) {
                         if (outcome.OK()) AudioController::Instance().SoundPlay("Sound/coin");
                       });
                     }};
  kit::AskToBuy(price, goods, buy);
}

void ShopRow::ShowLeft(const ShopItemNet& slot, kit::Node buy) const {
  constexpr TxT kNotInToday{23706};
  const bool isLeft = slot.leftCount > 0;
  const kit::Node row(this);
  row["txt_surplusNum_n"].Text(slot.isAbsent ? kNotInToday : TxT::deal_surplus);
  row["txt_surplusNum"].Show(!slot.isAbsent).Text(slot.leftCount).Tint(isLeft ? kit::Ink::Text : kit::Ink::Short);
  buy.Enable(isLeft);
}

TYPES(ShopRow, ShowWhichStore);

}  // namespace game
