// PVPCastItemShopView is the stall in a match. A purchase goes into the next command; the stock and the player's PB
// change when the purchase has been confirmed.
#pragma once

#include "game/battle/goods/Fixtures.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/RelayRoleNet.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class PVPCastItemShopView : public HudPanel {
 public:
  Ref<ThingStatePVPShop> shopThing;
  std::shared_ptr<RelayRoleNet> roleNet;
  FIELDS(PVPCastItemShopView, shopThing, roleNet)

  PanelTables Tables() override;
  void OnCreated() override;
  void UpdateThingData(ThingStatePVPShop* shop);
  void CloseButtonUpTouch();

 private:
  struct Chances {
    bool isInStock = false, hasRoom = false, isAffordable = false;
    bool AreGood() const { return isInStock && hasRoom && isAffordable; }
  };
  struct Order {
    int itemId = 0;
    double at = 0;
  };

  void Open(ThingStatePVPShop* shop);
  void InitRoleNet(std::shared_ptr<RelayRoleNet> role);
  void UpdateShop(ThingStatePVPShop* shop);
  void UpdatePb();
  void ShowOffer(kit::Node row, const PVPCastItemFix& item);
  int Carried(const PVPCastItemFix& item) const;
  Chances ChancesOf(const PVPCastItemFix& item, int count) const;
  int CountOrdered(int itemId);
  void Buy(int itemId);

  std::vector<Order> ordered_;  // orders that are not confirmed yet
};

}  // namespace game
