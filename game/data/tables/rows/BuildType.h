// The types of buildings, their states, and what can be done to them.
#pragma once

#include "engine/core/Type.h"

namespace game {

// The key of BuildingFix.
enum class BuildType {
  None,
  Fence = 1011,
  ThroughDoor,
  VegetationPool,
  BigIronDoor,
  CraftsmanTable,
  MixMachine,
  CrushMachine,
  Training,
  WaterPump,
  Cook,
  RadiationMachine,
  BiochemicalTable,
  TreatMent,
  SignalTower,
  Fence5,
  Desk,
  WeaponFactory,
  Gramophone,
  DefenseDoor,
  RepairToolShop,
  Car,
  WeaponCabinet,
  Rubbish1 = 1050,
  Rubbish2,
  Rubbish3,
  Rubbish4,
  TeachWaterPump,
  Rubbish5,
  Rubbish6
};
ENUM(BuildType, None, Fence, ThroughDoor, VegetationPool, BigIronDoor, CraftsmanTable, MixMachine, CrushMachine,
     Training, WaterPump, Cook, RadiationMachine, BiochemicalTable, TreatMent, SignalTower, Fence5, Desk, WeaponFactory,
     Gramophone, DefenseDoor, RepairToolShop, Car, WeaponCabinet, Rubbish1, Rubbish2, Rubbish3, Rubbish4,
     TeachWaterPump, Rubbish5, Rubbish6)

// A building is finished from Normal on.
enum class BuildState { WaitBuild, Building, Normal, Broken, LevelUping, Repairing, Making, Tearing, Destroy };
ENUM(BuildState, WaitBuild, Building, Normal, Broken, LevelUping, Repairing, Making, Tearing, Destroy)

enum class BuildFunc { None = -1, Build, Repair, LevelUp, TakeDown, Make, Move, Agent };
ENUM(BuildFunc, None, Build, Repair, LevelUp, TakeDown, Make, Move, Agent)

}  // namespace game
