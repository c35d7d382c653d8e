// Rows of what the player earns and is told: achievements, rewards, mail, notices and relief.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

// GoalWay is what the player does for a goal: see to something at its `place` alone, let a hero work there, build that,
// raise or repair it, strengthen it or any other facility, let a hero work for hire there or at any other workshop,
// crush rubbish there, hand out the medicine `countsID` once it is made there, raise emblems, go on an outing, feed the
// dog, or let days and guests pass.
enum class GoalWay {
  Visit,
  Work,
  Build,
  Raise,
  Repair,
  Strengthen,
  Hire,
  Crush,
  HandOut,
  RaiseEmblems,
  GoOut,
  FeedDog,
  Wait
};
ENUM(GoalWay, Visit, Work, Build, Raise, Repair, Strengthen, Hire, Crush, HandOut, RaiseEmblems, GoOut, FeedDog, Wait)

struct AchievementFixData : StaticFix {
  int achieveID = 0;
  int achieveNum = 0;  // its icon's row
  int achieveCount = 0;
  std::string desc{};
  int mailId = 0, order = 0;
  std::string content{}, tutorial{};
  bool hasPos = false;
  float PosX = 0, PosZ = 0;  // a place in the motel, for a goal without a building
  int place = 0;             // the type of the goal's building
  GoalWay way{};
  int hasUIPos = 0;
  float PosUIX = 0, PosUIZ = 0;  // a spot on the main screen, for a goal with neither of these
  std::string ShowSceneID{};     // the missions in which the goal counts; "AUTO" for all
  // These are for the server. `counts` is the event that brings progress; `countsType` limits it to one kind,
  // `countsID` and `countsLastID` to a range of ids. For two values the server does not count events but reads the
  // present state: "Level" is the highest level of a building of the type `countsID`, "PillTaken" the doses taken.
  std::string counts{};
  int countsType = 0, countsID = 0, countsLastID = 0;
  FIELDS(AchievementFixData, achieveID, achieveNum, achieveCount, desc, mailId, order, content, tutorial, hasPos, PosX,
         PosZ, place, way, hasUIPos, PosUIX, PosUIZ, ShowSceneID, counts, countsType, countsID, countsLastID)

  int Index() const override { return achieveID; }
};

struct AchieveIconFixData : StaticFix {
  int achieveNum = 0;
  std::string achieveAtlas{}, achieveIcon{};
  FIELDS(AchieveIconFixData, achieveNum, achieveAtlas, achieveIcon)

  int Index() const override { return achieveNum; }
};

struct AliveDaysFixData : StaticFix {
  int aliveDays = 0, bounsId = 0;
  FIELDS(AliveDaysFixData, aliveDays, bounsId)

  int Index() const override { return aliveDays; }
};

struct MailFix : StaticFix {
  int mailId = 0, bonusId = 0, validPeriod = 0;
  std::string mailTitle{}, mailContent{};
  FIELDS(MailFix, mailId, bonusId, validPeriod, mailTitle, mailContent)

  int Index() const override { return mailId; }
};

// MessageCenterID says what a notice is about. The members are spelled as scripts know them.
enum class MessageCenterID {
  BuildOK = 1001,
  BuildingLevelUpOK,
  BuildingBackout,
  BuildindRepairOK,
  PVPBack,
  DogBack,
  MakeComponmentOK,
  ResolveRubbishOK,
  MakeEquipOK,
  ReadBookOK,
  TrainOK,
  DoingDrugOK,
  WearingBadges,
  HeroDoingLevelUpDrug,
  CropMaturity,
  CookingOK,
  WaterPumpOK,
  TreatOK,
  RadiationDrug,
  MakeDrug,
  PVEBack,
  FeedDog,
  Salvation,
  CarUpdate,
  DungeonBack,
  SessionOK,
  HireOK,
  DiscOK,
  NightOver,
  CropRipe,
  TurretOK,
  GuestsPaid,
  TowerFuel,
};
ENUM(MessageCenterID, BuildOK, BuildingLevelUpOK, BuildingBackout, BuildindRepairOK, PVPBack, DogBack, MakeComponmentOK,
     ResolveRubbishOK, MakeEquipOK, ReadBookOK, TrainOK, DoingDrugOK, WearingBadges, HeroDoingLevelUpDrug, CropMaturity,
     CookingOK, WaterPumpOK, TreatOK, RadiationDrug, MakeDrug, PVEBack, FeedDog, Salvation, CarUpdate, DungeonBack,
     SessionOK, HireOK, DiscOK, NightOver, CropRipe, TurretOK, GuestsPaid, TowerFuel)

// MessageCenterFix has the patterns of one kind of notice.
struct MessageCenterFix : StaticFix {
  int id = 0;
  std::string value{}, extraValue{};
  FIELDS(MessageCenterFix, id, value, extraValue)

  int Index() const override { return id; }
};

// AssistFix says what a call for relief asks for, and the renown for answering it.
struct AssistFix : StaticFix {
  int towerLevel = 0;
  int foodNeed = 0, foodBonus = 0, waterNeed = 0, waterBonus = 0, energyNeed = 0, energyBonus = 0;
  FIELDS(AssistFix, towerLevel, foodNeed, foodBonus, waterNeed, waterBonus, energyNeed, energyBonus)

  int Index() const override { return towerLevel; }
};

}  // namespace game
