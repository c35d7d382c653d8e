// Rows of the outings: the mission board, the portals, the car and the stops.
#pragma once

#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

enum class MissionCastType { None, Energy, Pb };
ENUM(MissionCastType, None, Energy, Pb)

enum class MissionActiveType { None, Normal, Teach };
ENUM(MissionActiveType, None, Normal, Teach)

// TaskType is the kind of a mission. For a hero's portrait, it is also what the hero waits for or does.
enum class TaskType {
  None,
  PVPTask,
  MarchTask,
  CaveTask,
  BaseBuildTask,
  PVETask,
  TeachPve = 9,
  OffLineMap = 1001,
  OffLine
};
ENUM(TaskType, None, PVPTask, MarchTask, CaveTask, BaseBuildTask, PVETask, TeachPve, OffLineMap, OffLine)

// PVEFinishStatus says how an outing ends.
enum class PVEFinishStatus { returnBuild = 1, PlayerDie, OffLine, Night };
ENUM(PVEFinishStatus, returnBuild, PlayerDie, OffLine, Night)

struct MarchMissionFix : StaticFix {
  int MissionID = 0, SceneID = 0, Time = 0;
  int BehaviorType = 0;  // a TaskType
  int MissionOrder = 0, IsOpen = 0;
  MissionCastType CastType{};
  int IsEnergyShow = 0, IsThornsShow = 0, ThornsShowTime = 0;
  std::string OutText{};
  int ticketNum = 0;  // how often a day the mission may be used
  int CastValue = 0, OutCount = 0;
  int CastTime = 0;  // the time limit in seconds
  std::string SceneIconAltas{}, SceneIconSprite{};
  int DangerValue = 0;  // the mission is on the board from this level of the signal tower
  std::string MarchName{}, MissionDesc{}, BonusDesc{};
  int Angle = 0, Radius = 0;
  std::string GamePlay{};  // tips, with "|" between them
  std::string GameDesc{};
  bool UseTicketCheck = false;
  ItemType TicketType{};
  int TicketId = 0, TicktNum = 0;
  std::string ConsumeDesc{};
  MissionActiveType MissionType{};
  FIELDS(MarchMissionFix, MissionID, SceneID, Time, BehaviorType, MissionOrder, IsOpen, CastType, IsEnergyShow,
         IsThornsShow, ThornsShowTime, OutText, ticketNum, CastValue, OutCount, CastTime, SceneIconAltas,
         SceneIconSprite, DangerValue, MarchName, MissionDesc, BonusDesc, Angle, Radius, GamePlay, GameDesc,
         UseTicketCheck, TicketType, TicketId, TicktNum, ConsumeDesc, MissionType)

  int Index() const override { return MissionID; }
};

struct MarchAreaFix : StaticFix {
  int AreaID = 0;
  std::string AreaName{};
  FIELDS(MarchAreaFix, AreaID, AreaName)

  int Index() const override { return AreaID; }
};

// PVEPortalFix says where a portal stands in the world. Heroes leave through the one of row 1001.
struct PVEPortalFix : StaticFix {
  int Number = 0, PosX = 0, PosZ = 0;
  FIELDS(PVEPortalFix, Number, PosX, PosZ)

  int Index() const override { return Number; }
};

// CarAdaptFixedData is one level of one part of the car. The costs are those of the step to the next level.
struct CarAdaptFixedData : StaticFix {
  int ID = 0;
  std::string name{};
  int type = 0, nextID = 0, level = 0;
  int value = 0;  // tank: litres; boot: grams; engine: litres for 100 km
  std::string desc{};
  int itemType = 0, itemID = 0, itemCount = 0;
  std::string upgradeDesc{};
  int necTowerLevel = 0;
  int necWorkPoint = 0;  // the cost in water
  FIELDS(CarAdaptFixedData, ID, name, type, nextID, level, value, desc, itemType, itemID, itemCount, upgradeDesc,
         necTowerLevel, necWorkPoint)

  int Index() const override { return ID; }
};

struct OffLineSceneFix : StaticFix {
  int ID = 0;  // a GameSceneID
  bool IsActive = false;
  std::string SceneName{}, SceneDesc{};
  int DisMin = 0, DisMax = 0;
  int Value_1 = 0, Value_2 = 0, Value_3 = 0, Value_4 = 0, Value_5 = 0;  // its weight as the first to the fifth stop
  int min = 0, max = 0;                                                 // the scene's range during a draw
  FIELDS(OffLineSceneFix, ID, IsActive, SceneName, SceneDesc, DisMin, DisMax, Value_1, Value_2, Value_3, Value_4,
         Value_5, min, max)

  int Index() const override { return ID; }
};

struct OffLineNPCFix : StaticFix {
  int NPCId = 0;
  float Hp = 0, Spd = 0, Atk = 0, Satk = 0, Crt = 0, Def = 0, Srch = 0, Heal = 0, Load = 0;
  float AtkCheckTime = 0, BaseAttackTime = 0;
  FIELDS(OffLineNPCFix, NPCId, Hp, Spd, Atk, Satk, Crt, Def, Srch, Heal, Load, AtkCheckTime, BaseAttackTime)

  int Index() const override { return NPCId; }
};

// OffLineNpcValueFix has factors for the people of a stop, by the bio level of the hero who comes there.
struct OffLineNpcValueFix : StaticFix {
  int BioLv = 0;
  float BloodValue = 0, AtkDmgValue = 0, AtkCdValue = 0, AtkSpdValue = 0;
  FIELDS(OffLineNpcValueFix, BioLv, BloodValue, AtkDmgValue, AtkCdValue, AtkSpdValue)

  int Index() const override { return BioLv; }
};

}  // namespace game
