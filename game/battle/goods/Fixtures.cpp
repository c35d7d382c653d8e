/*
 * Fills the fixtures of a battle from their table rows and applies damage to the breakable ones.
 * Each setup from a row runs InitStatePVP before it copies its own columns. A box is replaced
 * within the hit that breaks it, whereas a thorn only sets needDes when its health or time runs
 * out, and DesThorn separately requests a delayed removal. Shops, boxes and thorns add their
 * changing values to the state hash.
 */
#include "game/battle/goods/Fixtures.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Parameters.h"

namespace game {

void ThingStatePVPPharos::InitPharos(const Thing_1PhFix& row) {
  HOOK(&ThingStatePVPPharos::InitPharos, this, row);
  InitStatePVP(row);
  thingBonusID = row.thingBonusID;
  searchSpeed = row.searchSpeed;
  // The row holds thousandths: 250 becomes 0.25.
  needBlockHpPericent = FP::FromFloat(row.needBlockHpPericent) / 1000;
  collectDo = FP::FromFloat(row.collectDo) / 1000;
  reduceHpCd = row.reduceHpCd;
  reduceHpNum = row.reduceHpNum;
  collectReeduceHp = row.collectReeduceHp;
  maxHp = row.maxHp;
  maxTime = row.maxTime;
}

void ThingStatePVPPortal::InitPortal(const Thing_7PoFix& row) {
  HOOK(script::overload<void(const Thing_7PoFix&)>(&ThingStatePVPPortal::InitPortal), this, row);
  InitStatePVP(row);
  InitPortal(row.id);
  ResetPortal(row.roomID, row.targetID);
}

void ThingStatePVPPortal::InitPortal(int portalId) {
  HOOK(script::overload<void(int)>(&ThingStatePVPPortal::InitPortal), this, portalId);
  id = portalId;
  // This is a copy, so the transform must be in place before the call, and moving it later leaves
  // portalPosition as it was.
  portalPosition = quadTrans.position;
}

// Changes where the portal leads but not its id or position, so it can be called again after the
// setup.
void ThingStatePVPPortal::ResetPortal(int room, int target) {
  HOOK(&ThingStatePVPPortal::ResetPortal, this, room, target);
  roomID = room;
  targetID = target;
}

void ThingStatePVPShop::InitShop(const Thing_12CastShopFix& row) {
  HOOK(&ThingStatePVPShop::InitShop, this, row);
  InitStatePVP(row);
  shopId = row.id;
  searchSpeed = float(row.searchSpeed) / RatioParameter;
  // Without this, a second setup would meet its own earlier entries and report them as duplicates.
  shopData.Clear();
  const std::pair<int, int> slots[] = {{row.item1Id, row.item1LimiteNum},
                                       {row.item2Id, row.item2LimiteNum},
                                       {row.item3Id, row.item3LimiteNum},
                                       {row.item4Id, row.item4LimiteNum},
                                       {row.item5Id, row.item5LimiteNum}};
  // An item or limit of zero marks an unused slot. An item listed twice is logged, and its limits
  // are not added up.
  for (const auto& [item, limit] : slots)
    if (item != 0 && limit != 0 && !shopData.Add(item, limit)) Log::Error("shop {} lists item {} twice", row.id, item);
}

void ThingStatePVPShop::Hash(StateHash& hash) const {
  // Only the counts change during play; the items themselves come from the row.
  for (const auto& [item, left] : shopData) hash.Add(left);
}

void ThingStatePVPDropBox::InitDropBox(const Thing_10BoFix& row) {
  HOOK(&ThingStatePVPDropBox::InitDropBox, this, row);
  InitStatePVP(row);
  currHp = row.maxHp;
  // type and id describe the thing that will appear when the box breaks, not the box; DesBox hands
  // them to the registry.
  type = GoodsType(row.thingType);
  id = row.thingId;
}

void ThingStatePVPDropBox::Hurt(PlayerEntity& attacker, FP damage) {
  HOOK(&ThingStatePVPDropBox::Hurt, this, attacker, damage);
  // A box that is already broken ignores further hits, so its contents cannot appear twice.
  if (currHp <= 0) return;
  currHp -= damage;
  currHp <= 0 ? DesBox() : PlayHurtAnim();
}

// DesBox removes the box before it adds what was inside, because the box frees its cell whatever else stands there.
void ThingStatePVPDropBox::DesBox() {
  HOOK(&ThingStatePVPDropBox::DesBox, this);
  registry->RemoveThingState(goods.SID);
  // The box's own members are still read here, so the object has to outlive its removal from the
  // registry.
  registry->AddThingStatePVP(id, type, quadTrans.position, quadTrans.forward());
}

void ThingStatePVPDropBox::Hash(StateHash& hash) const {
  hash.Add(currHp);
}

void ThingStatePVPThorn::InitThron(const Thing_9ThFix& row) {
  HOOK(&ThingStatePVPThorn::InitThron, this, row);
  InitStatePVP(row);
  burnData = {};
  maxHp = currHp = row.maxHp;
  currDeadTime = row.deadTime;
  returnRadiation = row.radiation;
  defaultTime = row.burningTime;
  defaultDmg = row.burningConsume;
}

void ThingStatePVPThorn::Hurt(PlayerEntity& attacker, FP damage) {
  HOOK(&ThingStatePVPThorn::Hurt, this, attacker, damage);
  // Once its health is gone, the bush may still stand until it is removed, but hits no longer cost
  // the attacker radiation. The hit that fells it still does.
  if (currHp <= 0) return;
  PlayHurtAnim();
  currHp -= damage;
  Service<HpService>().AddPlayerRadiation(attacker, returnRadiation);
  if (currHp <= 0) needDes = true;
}

void ThingStatePVPThorn::StartBurn(FP power) {
  HOOK(&ThingStatePVPThorn::StartBurn, this, power);
  burnPower = power;
  // Lighting a burning bush again restarts the full time and replaces the power; nothing adds up.
  burnData = {true, defaultTime, defaultDmg};
}

void ThingStatePVPThorn::TimeUpdate() {
  HOOK(&ThingStatePVPThorn::TimeUpdate, this);
  // The call that uses up the last of the time does not mark the bush; the next one does.
  if (currDeadTime > 0)
    currDeadTime -= kTick;
  else
    needDes = true;
}

void ThingStatePVPThorn::BurnUpdate() {
  HOOK(&ThingStatePVPThorn::BurnUpdate, this);
  if (!burnData.inBurn) return;
  if (burnData.burnTime > 0 && currHp > 0) BurnDo();
  // Tests the values that BurnDo has just changed, so the fire ends in the same tick in which its
  // time or the bush's health runs out.
  if (burnData.burnTime <= 0 || currHp <= 0) StopBurn();
}

void ThingStatePVPThorn::BurnDo() {
  HOOK(&ThingStatePVPThorn::BurnDo, this);
  burnData.burnTime -= kTick;
  // The damage is spread over the ticks: 10 a second at power 2 takes 20 health in a full second.
  // Unlike Hurt, it gives nobody radiation.
  currHp -= burnData.burnDmg * burnPower * kTick;
}

void ThingStatePVPThorn::StopBurn() {
  HOOK(&ThingStatePVPThorn::StopBurn, this);
  burnData.inBurn = false;
  burnData.burnTime = 0;
  // BurnDo does not mark the bush, so this is where one that burnt down gets marked. If only the
  // time ran out, it stays with the health it has left.
  if (currHp <= 0) needDes = true;
}

void ThingStatePVPThorn::DesThorn() {
  HOOK(&ThingStatePVPThorn::DesThorn, this);
  registry->RemoveThingStateDelay(goods.SID);
}

void ThingStatePVPThorn::Hash(StateHash& hash) const {
  hash.Add(currHp, currDeadTime, burnData.burnTime, burnPower, needDes);
}

TYPES(ThingStatePVPPharos, ThingStatePVPPortal, ThingStatePVPShop, ThingStatePVPDropBox, BurnData, ThingStatePVPThorn);
// currHp comes from ICanBreakbleThing and is in none of the FIELDS lists, so it is named here for
// both classes and the base.
LIVE_FIELDS(ThingStatePVPDropBox, currHp);
LIVE_FIELDS(ThingStatePVPThorn, currHp);
LIVE_FIELDS(ICanBreakbleThing, currHp);

}  // namespace game
