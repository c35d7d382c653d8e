// The kinds of buildings.
#pragma once

#include "engine/core/Type.h"

namespace game {

// BuildType is the key of BuildingFix.
enum class BuildType {
  None,
  // The kinds count up from here to WeaponCabinet at 1032. Inserting one in between shifts all
  // later ids of the run, which then no longer match their BuildingFix rows.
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
  // This takes 1054, in the middle of the rubbish, so a range test from Rubbish1 to Rubbish6 would
  // include it.
  TeachWaterPump,
  Rubbish5,
  Rubbish6
};
ENUM(BuildType, None, Fence, ThroughDoor, VegetationPool, BigIronDoor, CraftsmanTable, MixMachine, CrushMachine,
     Training, WaterPump, Cook, RadiationMachine, BiochemicalTable, TreatMent, SignalTower, Fence5, Desk, WeaponFactory,
     Gramophone, DefenseDoor, RepairToolShop, Car, WeaponCabinet, Rubbish1, Rubbish2, Rubbish3, Rubbish4,
     TeachWaterPump, Rubbish5, Rubbish6)

}  // namespace game
