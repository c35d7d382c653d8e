// The shops' answers: their stock, what was bought, and what the player got for a thousand score.
#include "game/account/shops/Wares.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/ShopInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Arms.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/ShopRequests.h"

namespace game {
namespace {

constexpr int kNotEnoughPb = 582;
constexpr int kCashStore = GetShopItemsRequest::kMotelStore, kScoreStore = GetShopItemsRequest::kScoreStore;

void FileStock(const JsonObject& reply) {
  const int shopID = reply.Get<int>("shopID");
  for (const ShopItemNet& slot : reply.Get<std::vector<ShopItemNet>>("shopItems"))
    model::Shops().AddShopItem(shopID, slot);
}

}  // namespace

NET_HANDLER(OnUpdateShop, Silent) {
  FileStock(reply);
}

NET_HANDLER(GetShopItemsResponse, StopWithTip) {
  FileStock(reply);
  const int shopID = reply.Get<int>("shopID");
  if (shopID == kCashStore) Post(CashStore::ShowStore, ShowWhichStore::CashStore);
  if (shopID == kScoreStore) Post(CashStore::ShowStore, ShowWhichStore::integralStore);
}

NET_HANDLER(TradeItemResponse, Untested) {
  if (message.code == kNotEnoughPb) return Post(UIMsgBoxTip::Show, message.code, ShowStringType::PB);
  if (!Proceeds(message, OnError::StopWithTip)) return;
  const int shopID = reply.Get<int>("shopID");
  if (auto slot = reply.Find<ShopItemNet>("shopItem")) model::Shops().AddShopItem(shopID, *slot);
  if (auto stamina = reply.Find<StaminaNet>("stamina")) model::Player().UpdateStamina(*stamina);
  AnalysisResouce(reply);
  AnalysisItems(reply);
  AnalysisArms(reply);
  if (shopID == kScoreStore) Post(CashStore::ShowStore, ShowWhichStore::integralStore);
  if (shopID == kCashStore) Post(CashStore::UpdateStore, ShowWhichStore::CashStore);
}

NET_HANDLER(TradeTempResponse, StopWithTip) {
  constexpr TxT kIsYours{23705};
  AnalysisResouce(reply);
  AnalysisArms(reply);
  const auto arm = reply.Get<WeaponNet>("weapon");
  const auto* make = StaticData::Current().GetArmFix().Find(ArmWeaponType(arm.weaponType));
  const auto* grade = StaticData::Current().StaticFix<WeaponRandomValueData>(arm.quality);
  if (const auto row = make ? make->Get(arm.weaponID) : nullptr)
    Post(UIMsgBoxTip::Show, TxTExtensions::txt_f(kIsYours, row->Name, grade ? grade->QualityName : ""));
}

}  // namespace game
