// Rows of the things in battle scenes and at stops. Distances and search speeds are in hundredths.
#pragma once

#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

enum class OffLineType { SearchList = 1, Search, Pick, BrickPick };
ENUM(OffLineType, SearchList, Search, Pick, BrickPick)

enum class ObjInteractiveType { None, Collect, Search, Raise, PushAndPull, Pharos, Gun, Equib, List };
ENUM(ObjInteractiveType, None, Collect, Search, Raise, PushAndPull, Pharos, Gun, Equib, List)

struct Thing_Fix : StaticFix {
  int id = 0;
  std::string name{}, talkTitle{};
  int distanceToAction = 0;
  int modelFixCollider = 0, modelFixTrigger = 0;  // these and the template: for a thing that appears during the match
  std::string modelName{}, modelRoot{};
  FIELDS(Thing_Fix, id, name, talkTitle, distanceToAction, modelFixCollider, modelFixTrigger, modelName, modelRoot)

  int Index() const override { return id; }
};

// A lighthouse.
struct Thing_1PhFix : Thing_Fix {
  int thingBonusID = 0, searchSpeed = 0;
  float needBlockHpPericent = 0;
  int reduceHpCd = 0, reduceHpNum = 0, collectReeduceHp = 0;
  float collectDo = 0;
  int maxHp = 0, maxTime = 0;
  FIELDS(Thing_1PhFix, thingBonusID, searchSpeed, needBlockHpPericent, reduceHpCd, reduceHpNum, collectReeduceHp,
         collectDo, maxHp, maxTime)
};

// A weapon on the ground.
struct Thing_2ArFix : Thing_Fix {
  int thingArmsID = 0;
  FIELDS(Thing_2ArFix, thingArmsID)
};

// Gear on the ground.
struct Thing_3EqFix : Thing_Fix {
  int thingEquipID = 0;
  FIELDS(Thing_3EqFix, thingEquipID)
};

// A spot to pick something from.
struct Thing_4PiFix : Thing_Fix {
  int thingBonusID = 0;
  bool needHideBeenSearch = false;
  FIELDS(Thing_4PiFix, thingBonusID, needHideBeenSearch)
};

// A spot to search.
struct Thing_5SeFix : Thing_Fix {
  int thingBonusID = 0, searchSpeed = 0;
  bool needHideBeenSearch = false;
  FIELDS(Thing_5SeFix, thingBonusID, searchSpeed, needHideBeenSearch)
};

// A container.
struct Thing_6SeLiFix : Thing_Fix {
  int thingBonusConfigID = 0;  // 4444: it starts empty
  int searchSpeed = 0;
  bool needHideBeenSearch = false;
  FIELDS(Thing_6SeLiFix, thingBonusConfigID, searchSpeed, needHideBeenSearch)
};

// A portal.
struct Thing_7PoFix : Thing_Fix {
  int roomID = 0, targetID = 0;
  FIELDS(Thing_7PoFix, roomID, targetID)
};

// What the dead leave behind.
struct Thing_8DeFix : Thing_Fix {
  int searchSpeed = 0;
  FIELDS(Thing_8DeFix, searchSpeed)
};

// A thorn bush.
struct Thing_9ThFix : Thing_Fix {
  int maxHp = 0, deadTime = 0, radiation = 0, burningTime = 0, burningConsume = 0;
  FIELDS(Thing_9ThFix, maxHp, deadTime, radiation, burningTime, burningConsume)
};

// A box that gives another thing when it breaks.
struct Thing_10BoFix : Thing_Fix {
  int maxHp = 0, thingType = 0, thingId = 0;
  FIELDS(Thing_10BoFix, maxHp, thingType, thingId)
};

// A stack of items.
struct Thing_11PiDrFix : Thing_Fix {
  int itemAID = 0, itemNum = 0;
  FIELDS(Thing_11PiDrFix, itemAID, itemNum)
};

// A vending machine.
struct Thing_12CastShopFix : Thing_Fix {
  int searchSpeed = 0;
  int item1Id = 0, item2Id = 0, item3Id = 0, item4Id = 0, item5Id = 0;
  int item1LimiteNum = 0, item2LimiteNum = 0, item3LimiteNum = 0, item4LimiteNum = 0, item5LimiteNum = 0;
  FIELDS(Thing_12CastShopFix, searchSpeed, item1Id, item2Id, item3Id, item4Id, item5Id, item1LimiteNum, item2LimiteNum,
         item3LimiteNum, item4LimiteNum, item5LimiteNum)
};

// Something with a behaviour of its own, chosen by its id.
struct Thing_80SpFix : Thing_Fix {
  FIELDS(Thing_80SpFix)
};

// A thing to search at a stop.
struct Thing_OffLineFix : StaticFix {
  int id = 0;
  std::string name{};
  int distanceToAction = 0;
  OffLineType type{};
  int thingBonusConfigID = 0, searchSpeed = 0;
  bool needHideBeenSearch = false;
  ItemType keyType{};
  int keyID = 0, keyCount = 0;
  FIELDS(Thing_OffLineFix, id, name, distanceToAction, type, thingBonusConfigID, searchSpeed, needHideBeenSearch,
         keyType, keyID, keyCount)

  int Index() const override { return id; }
};

struct ObjFix : StaticFix {
  int OBJId = 0;
  std::string OBJName{};
  ObjInteractiveType interactiveType{};
  int OBJQuality = 0, OBJHp = 0, objDropPackageID_Normal = 0, objDropPackageID_Rare = 0;
  bool isDestoryBeenPick = false, canRushCollect = false;
  int ObjCollectBaseTime = 0, distanceToAction = 0, CommonSearchSpeed = 0;
  std::string ObjTalk{};
  int insObjId = 0;
  FIELDS(ObjFix, OBJId, OBJName, interactiveType, OBJQuality, OBJHp, objDropPackageID_Normal, objDropPackageID_Rare,
         isDestoryBeenPick, canRushCollect, ObjCollectBaseTime, distanceToAction, CommonSearchSpeed, ObjTalk, insObjId)

  int Index() const override { return OBJId; }
};

struct PharosObjFix : ObjFix {
  float needBlockHpPericent = 0;
  int reduceHpCd = 0, reduceHpNum = 0, collectReeduceHp = 0;
  float collectDo = 0;
  int maxTime = 0;
  FIELDS(PharosObjFix, needBlockHpPericent, reduceHpCd, reduceHpNum, collectReeduceHp, collectDo, maxTime)
};

struct PharosWorkFix : StaticFix {
  int id = 0, startTime = 0;
  float endPercent = 0, percentPerSecond = 0;
  FIELDS(PharosWorkFix, id, startTime, endPercent, percentPerSecond)

  int Index() const override { return id; }
};

}  // namespace game
