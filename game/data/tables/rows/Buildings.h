// Rows of the building tables: one for each type, one for each level, and the values that only some buildings have.
#pragma once

#include <array>

#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/StaticFix.h"
#include "game/data/tables/rows/Table.h"

namespace game {

struct BuildingFix : StaticFix {
  int BuildingID = 0;  // a BuildType
  std::string BuildingName{}, Desc{}, InteractingDesc{};
  int BuildingLvID = 0;  // the first level
  int NumLimit = 0;
  int IsNotNeedBuild = 0;  // 0: on the motel's build list, 2: on the tutorial's, otherwise on none
  int CanBeMoved = 0, CanBeRemoved = 0, RadiationAction = 0, CanDestory = 0, LowestHP = 0;
  int RangeX = 0, RangeZ = 0, AnchorX = 0, AnchorZ = 0;  // the footprint, in cells
  int build1Type = 0, BuildMat1 = 0, BuildMat1Count = 0;
  int build2Type = 0, BuildMat2 = 0, BuildMat2Count = 0;
  int build3Type = 0, BuildMat3 = 0, BuildMat3Count = 0;
  int build4Type = 0, BuildMat4 = 0, BuildMat4Count = 0;
  int FuelConsume = 0;  // for each minute of work
  std::string Prefab{}, Atlas{}, Sprite{};
  int GUIIndex = 0;  // the place in the build list
  int isCounted = 0;
  FIELDS(BuildingFix, BuildingID, BuildingName, Desc, InteractingDesc, BuildingLvID, NumLimit, IsNotNeedBuild,
         CanBeMoved, CanBeRemoved, RadiationAction, CanDestory, LowestHP, RangeX, RangeZ, AnchorX, AnchorZ, build1Type,
         BuildMat1, BuildMat1Count, build2Type, BuildMat2, BuildMat2Count, build3Type, BuildMat3, BuildMat3Count,
         build4Type, BuildMat4, BuildMat4Count, FuelConsume, Prefab, Atlas, Sprite, GUIIndex, isCounted)

  int Index() const override { return BuildingID; }

  std::array<ItemInfo, 4> BuildMaterials() const {
    return {{{ItemType(build1Type), BuildMat1, BuildMat1Count},
             {ItemType(build2Type), BuildMat2, BuildMat2Count},
             {ItemType(build3Type), BuildMat3, BuildMat3Count},
             {ItemType(build4Type), BuildMat4, BuildMat4Count}}};
  }
};

struct BuildingLvFix : StaticFix {
  int BuildingLvID = 0, BuildingId = 0;
  std::string BuildingLvName{};
  int BuildingLv = 0;
  std::string Desc{};
  int PreBuildingLvID = 0, NextBuildingLvID = 0;  // 0 ends the chain
  int HP = 0, Defence = 0, EagerPoint = 0, MonsterCount = 0, MonsterAnger = 0, BasicDefenseAtk = 0;
  int LvUP1Type = 0, LvUPMat1 = 0, LvUPMat1Count = 0;
  int LvUP2Type = 0, LvUPMat2 = 0, LvUPMat2Count = 0;
  int LvUP3Type = 0, LvUPMat3 = 0, LvUPMat3Count = 0;
  int LvUP4Type = 0, LvUPMat4 = 0, LvUPMat4Count = 0;
  int HPPlus = 0;            // what rising to the next level adds
  float TimeSavingRate = 0;  // divides the time of training, treatment and reading
  int FixMat1Type = 0, FixMat1 = 0, FixMat1Hp = 0;
  int FixMat2Type = 0, FixMat2 = 0, FixMat2Hp = 0;
  int FixMat3Type = 0, FixMat3 = 0, FixMat3Hp = 0;
  int FixMat4Type = 0, FixMat4 = 0, FixMat4Hp = 0;
  int ProductSpeed = 0;  // divides the time of crafting and pumping
  int WorkerCount = 0, TaskWorkerCount = 0;
  int BuildPointPlus = 0, NeedBuildPoint = 0, Hope = 0;
  std::string Prefab{}, Atlas{}, Sprite{};
  std::string BuildIntroduce{}, LevelUpIntroduce{}, RepairIntroduce{}, TakeDownIntroduce{};
  int LeastWorkHP = 0, WorkPoint = 0;
  FIELDS(BuildingLvFix, BuildingLvID, BuildingId, BuildingLvName, BuildingLv, Desc, PreBuildingLvID, NextBuildingLvID,
         HP, Defence, EagerPoint, MonsterCount, MonsterAnger, BasicDefenseAtk, LvUP1Type, LvUPMat1, LvUPMat1Count,
         LvUP2Type, LvUPMat2, LvUPMat2Count, LvUP3Type, LvUPMat3, LvUPMat3Count, LvUP4Type, LvUPMat4, LvUPMat4Count,
         HPPlus, TimeSavingRate, FixMat1Type, FixMat1, FixMat1Hp, FixMat2Type, FixMat2, FixMat2Hp, FixMat3Type, FixMat3,
         FixMat3Hp, FixMat4Type, FixMat4, FixMat4Hp, ProductSpeed, WorkerCount, TaskWorkerCount, BuildPointPlus,
         NeedBuildPoint, Hope, Prefab, Atlas, Sprite, BuildIntroduce, LevelUpIntroduce, RepairIntroduce,
         TakeDownIntroduce, LeastWorkHP, WorkPoint)

  int Index() const override { return BuildingLvID; }

  // LevelUpMaterials returns the price of rising from this level to the next.
  std::array<ItemInfo, 4> LevelUpMaterials() const {
    return {{{ItemType(LvUP1Type), LvUPMat1, LvUPMat1Count},
             {ItemType(LvUP2Type), LvUPMat2, LvUPMat2Count},
             {ItemType(LvUP3Type), LvUPMat3, LvUPMat3Count},
             {ItemType(LvUP4Type), LvUPMat4, LvUPMat4Count}}};
  }

  // BuildingPoint returns the build points of this level and of the one before it. `levels` is this row's table.
  int BuildingPoint(const Table<BuildingLvFix>& levels) const;
};

struct BuildingLvSpecialFix : StaticFix {
  int BuildingLvID = 0, BuildingID = 0;
  std::string BuildingLvName{};
  int MaxFuel = 0, ConsumeFuel = 0, ConsumeFuelTime = 0;
  int ProductWaterConsumeFuel = 0, ProductWaterTimeInterval = 0;  // fuel and seconds of one step of pumping
  int RedarRaduis = 0, DispelRange = 0, RoomCount = 0;
  FIELDS(BuildingLvSpecialFix, BuildingLvID, BuildingID, BuildingLvName, MaxFuel, ConsumeFuel, ConsumeFuelTime,
         ProductWaterConsumeFuel, ProductWaterTimeInterval, RedarRaduis, DispelRange, RoomCount)

  int Index() const override { return BuildingLvID; }
};

struct BuildingEnhanceFixData : StaticFix {
  int id = 0, BuildingLevel = 0, TimeReduce = 0, WorkEfficiency = 0;
  FIELDS(BuildingEnhanceFixData, id, BuildingLevel, TimeReduce, WorkEfficiency)

  int Index() const override { return id; }
};

}  // namespace game
