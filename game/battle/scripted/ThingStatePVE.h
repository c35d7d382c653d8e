// ThingStatePVE is a thing for scenes that run on the engine's colliders instead of in lockstep. Each rolls its loot
// once, on the engine's generator. Only scripts make and read these things.
#pragma once

#include "game/battle/goods/GoodsPackages.h"
#include "game/data/rules/LootRolls.h"
#include "game/data/tables/rows/Things.h"

namespace game {

class ThingStatePVE : public ThingState {
 public:
  std::string thingName;
  std::string talkTitle;
  float distanceToAction = 0;
  bool inTrigger = false;  // the player stands in the thing's trigger
  Ref<SceneGoods> SG;      // that of the battle in which the thing was made
  FIELDS(ThingStatePVE, thingName, talkTitle, distanceToAction, inTrigger, SG)

  void InitStatePVE(const Thing_Fix& row);
  void InitGoods(const ThingGoods& identity) override;
  void Retire() override;

 private:
  void SetInside(bool inside);
};

class ThingStatePVEPick : public ThingStatePVE {
 public:
  int thingBonusID = 0;
  bool needHideBeenSearch = false;
  ItemGoodsPackage package;
  FIELDS(ThingStatePVEPick, thingBonusID, needHideBeenSearch, package)

  void InitPick(const Thing_4PiFix& row);
  void CreatePackage(int bonusId);
};

class ThingStatePVESearch : public ThingStatePVE {
 public:
  int thingBonusID = 0;
  float searchSpeed = 0;
  bool needHideBeenSearch = false;
  bool isEmpty = false;
  ItemGoodsPackage package;
  FIELDS(ThingStatePVESearch, thingBonusID, searchSpeed, needHideBeenSearch, isEmpty, package)

  void InitSearch(const Thing_5SeFix& row);
  void CreatePackage(int bonusId);
};

class ThingStatePVESearchList : public ThingStatePVE {
 public:
  int thingBonusConfigID = 0;
  float searchSpeed = 0;
  bool isEmpty = false;
  bool isDesWhenEmpty = false;
  ItemGoodsPackage package;
  FIELDS(ThingStatePVESearchList, thingBonusConfigID, searchSpeed, isEmpty, isDesWhenEmpty, package)

  void InitSearchList(const Thing_6SeLiFix& row);
  void CreatePackage(int bonusId);
};

class ThingStatePVEGarbageList : public ThingStatePVE {
 public:
  int thingBonusID = 0;
  float searchSpeed = 0;
  LootList searchListDic;
  bool isEmpty = false;
  bool isDesWhenEmpty = false;
  FIELDS(ThingStatePVEGarbageList, thingBonusID, searchSpeed, searchListDic, isEmpty, isDesWhenEmpty)

  void Init(const Thing_6SeLiFix& row);
  std::optional<LootList> InitSearchList_NewMethod(int bonusId);
};

}  // namespace game
