// StoreView is the motel's store: goods for PB, and on a second tab goods for score. Its list of recharge packs has no
// tab, and only scripts show it; ChargeShop sells them.
#pragma once

#include "game/account/shops/Wares.h"
#include "game/framework/ui/UIPanel.h"
#include "game/net/requests/ShopRequests.h"

namespace game {

class StoreView : public UIPanel {
 public:
  int RmbStroeID = GetShopItemsRequest::kMotelStore, integralStoreID = GetShopItemsRequest::kScoreStore;
  FIELDS(StoreView, RmbStroeID, integralStoreID)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;
  void FillAnew() override;
  void Hide() override;

  // CashBuyItemTglCallBack is called when a tab is chosen or left.
  void CashBuyItemTglCallBack(bool isSellect);
  void BuyCashTglCallBack(bool isSellect);
  void IntegralTglCallBack(bool isSellect);

  void InitRmbStore();
  void InitRechangeStore();
  void InitIntegral();
  void CloseBtnCallBack();

 private:
  void ShowStore(ShowWhichStore store);
  void UpdateStore(ShowWhichStore store);
  void ShowMoney();
  void AskToExchange();

  std::optional<ShowWhichStore> shown_;
  bool isRecharge_ = false;  // the first tab lists recharge packs
  std::vector<std::shared_ptr<ShopItemFix>> order_;
};

}  // namespace game
