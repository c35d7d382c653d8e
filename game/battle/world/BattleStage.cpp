/*
 * Advances the clocks and zones that the current place's mode uses, and passes the relay's
 * messages to their handlers. A purchase changes the shop's stock and the buyer's holdings before
 * the panels are told.
 */
#include "game/battle/world/BattleStage.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

constexpr int kShopCodeFactor = 10'000;
constexpr int kMostInOnePurchase = 1000;

}  // namespace

void BattleStage::SyncFrame() {
  const GameSceneID place = BattleWorld::Current().sceneId;
  LiveService& clocks = Service<LiveService>();
  if (IDExtensions::IsPharosPVP(place)) clocks.LiveTimeUpdate();
  // The fuel mode passes both this test and the next, so its elapsed time moves on before its
  // fuel.
  if (IDExtensions::IsFuelPVP(place) || IDExtensions::IsPlumbumPVP(place)) clocks.LiveTimeUpdate_Elapse();
  if (IDExtensions::IsFuelPVP(place)) clocks.LiveFuelUpdate();
  if (SafeZone* zone = IDExtensions::IsPVP(place) ? CurrentZone() : nullptr) {
    zone->PharosUpdate();
    zone->RadiationUpdate();
  }
}

void BattleStage::SyncSystem(const SystemInputs& infos) {
  for (const auto& info : infos) {
    // The handlers are virtual, so a derived stage receives them from here. An info of another
    // kind matches no cast and is passed over.
    if (const auto* dead = dynamic_cast<PlayerDeadInfo*>(info.get())) OnNetPlayerDead(dead->actorNr, dead->reason);
    if (dynamic_cast<GameOverInfo*>(info.get())) OnNetGameOver();
    if (const auto* purchase = dynamic_cast<BuyItemInfo*>(info.get())) SyncSystem_BuyItem(*purchase);
  }
}

// SyncSystem_BuyItem handles a purchase that the relay has been paid for, so the buyer gets the goods even if the shop
// is gone.
void BattleStage::SyncSystem_BuyItem(const BuyItemInfo& info) {
  // A negative count would raise the stock and take items from the buyer.
  if (info.status != BuyItemInfo::kPaid || info.count < 1 || info.count > kMostInOnePurchase) return;
  // The whole part of the division is the shop's thing number: 120003 belongs to thing 12.
  auto* shop = dynamic_cast<ThingStatePVPShop*>(FindThing(info.shopID / kShopCodeFactor));
  // The stock stops at 0: a purchase of 5 from a stock of 3 leaves 0, and the buyer still gets 5.
  if (int* stock = shop ? shop->shopData.Find(info.itemID) : nullptr) *stock = std::max(*stock - info.count, 0);

  PlayerEntity* buyer = Contexts::sharedInstance().player.GetEntityWithNumber(info.actorNr);
  int* held = buyer ? buyer->role().castItemDic.Find(info.itemID) : nullptr;
  // Only an entry that the buyer already holds is raised; otherwise it ends here, with the stock
  // already lowered.
  if (!held) return;
  *held += info.count;
  if (shop) Tell(*buyer, PvP_CastItemPanel::UpdateShop, shop);
  TellCastItems(*buyer);
}

}  // namespace game
