// The things of a battle that belong to its place: the lighthouse, portals, shops, and what bars the way until it is
// broken.
#pragma once

#include "game/battle/goods/ThingState.h"
#include "game/data/tables/rows/Things.h"

namespace game {

class PlayerEntity;

// ThingStatePVPPharos is a lighthouse, which can be searched again and again.
class ThingStatePVPPharos : public ThingStatePVP {
 public:
  int thingBonusID = 0;
  int searchSpeed = 0;  // hundredths of a second
  // The fields from needBlockHpPericent to maxTime are for scripts.
  FP needBlockHpPericent, collectDo, nextDoTime;
  int reduceHpCd = 0, reduceHpNum = 0, collectReeduceHp = 0, maxHp = 0, maxTime = 0;
  FIELDS(ThingStatePVPPharos, thingBonusID, searchSpeed, needBlockHpPericent, collectDo, nextDoTime, reduceHpCd,
         reduceHpNum, collectReeduceHp, maxHp, maxTime)

  void InitPharos(const Thing_1PhFix& row);
};

class ThingStatePVPPortal : public ThingStatePVP {
 public:
  int id = 0;
  int roomID = 0;  // the room of this portal; below 1 is outdoors
  int targetID = 0;
  FPVec3 portalPosition;
  bool autoPortal = false;  // the portal has no button
  bool canPortal = false;   // with `autoPortal`: sends a player who steps on it
  bool lookLocal = false;   // a player who arrives faces the portal's way
  FIELDS(ThingStatePVPPortal, id, roomID, targetID, portalPosition, autoPortal, canPortal, lookLocal)

  void InitPortal(const Thing_7PoFix& row);
  void InitPortal(int portalId);
  void ResetPortal(int room, int target);
};

class ThingStatePVPShop : public ThingStatePVP {
 public:
  Dictionary<int, int> shopData;  // how many are left, by cast item
  int shopId = 0;
  float searchSpeed = 0;
  FIELDS(ThingStatePVPShop, shopData, shopId, searchSpeed)

  void InitShop(const Thing_12CastShopFix& row);
  void Hash(StateHash& hash) const override;
};

class ICanBreakbleThing {
 public:
  FP currHp;
  FIELDS(ICanBreakbleThing)

  virtual ~ICanBreakbleThing() = default;
  virtual FPVec3 currPos() const = 0;
  virtual void Hurt(PlayerEntity& attacker, FP damage) = 0;
};

// ThingStatePVPDropBox turns into another thing when it is broken.
class ThingStatePVPDropBox : public ThingStatePVP, public ICanBreakbleThing {
 public:
  GoodsType type{};
  int id = 0;
  FIELDS(ThingStatePVPDropBox, type, id)

  void InitDropBox(const Thing_10BoFix& row);
  FPVec3 currPos() const override { return quadTrans.position; }
  void Hurt(PlayerEntity& attacker, FP damage) override;
  void DesBox();
  void Hash(StateHash& hash) const override;
};

struct BurnData {
  bool inBurn = false;
  FP burnTime{};
  FP burnDmg{};  // damage in a second
  FIELDS(BurnData, inBurn, burnTime, burnDmg)
};

// ThingStatePVPThorn is a thorn bush. It withers in time, and can be burnt, or cut down at the cost of radiation.
class ThingStatePVPThorn : public ThingStatePVP, public ICanBreakbleThing {
 public:
  FP maxHp;
  FP currDeadTime;  // seconds left
  FP returnRadiation;
  BurnData burnData;
  FP burnPower = 1;
  FP defaultTime, defaultDmg;  // of a fire: its seconds, and its damage in a second
  bool needDes = false;
  FIELDS(ThingStatePVPThorn, maxHp, currDeadTime, returnRadiation, burnData, burnPower, defaultTime, defaultDmg,
         needDes)

  void InitThron(const Thing_9ThFix& row);
  FPVec3 currPos() const override { return quadTrans.position; }
  void Hurt(PlayerEntity& attacker, FP damage) override;
  void StartBurn(FP power);

  void TimeUpdate();
  void BurnUpdate();
  void BurnDo();
  void StopBurn();
  void DesThorn();
  void Hash(StateHash& hash) const override;
};

}  // namespace game
